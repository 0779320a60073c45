/*
 * Frames the decisions for somebody who is signed out, with a heading and a word about who reviews
 * appeals. Credentials from a refused sign-in are passed on, so the decisions load at once;
 * without them AccountStanding asks for a sign-in.
 */
import { useEffect, useRef } from "react";
import { useI18n } from "../../i18n";
import type { Credentials } from "../../network/standing";
import { AccountStanding } from "./AccountStanding";

/** For those who may not sign in: what was decided about their account. */
export default function AccountStatusPage({ credentials }: { credentials?: Credentials }) {
  const { t } = useI18n();
  const title = useRef<HTMLHeadingElement>(null);
  // Runs once on mount. The heading can take this focus because of its tabIndex of -1, which keeps
  // it out of the tab order, and the page does not scroll to it.
  useEffect(() => title.current?.focus({ preventScroll: true }), []);
  return (
    <section className="account-status">
      <h1 ref={title} tabIndex={-1}>
        {t("settings.profileAppeals", {}, "Account status and appeals")}
      </h1>
      <p>{t("standing.reviewed", {}, "An administrator reviews any appeal you submit.")}</p>
      <AccountStanding signedIn={false} initialCredentials={credentials} />
    </section>
  );
}
