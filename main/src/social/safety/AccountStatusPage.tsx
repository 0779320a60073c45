import { useEffect, useRef } from "react";
import type { Credentials } from "../../network/standing";
import { AccountStanding } from "./AccountStanding";

/** For those who may not sign in: what was decided about their account. */
export default function AccountStatusPage({ credentials }: { credentials?: Credentials }) {
  const title = useRef<HTMLHeadingElement>(null);
  useEffect(() => title.current?.focus({ preventScroll: true }), []);
  return (
    <section className="account-status">
      <h1 ref={title} tabIndex={-1}>
        Account status and appeals
      </h1>
      <p>An administrator reviews any appeal you submit.</p>
      <AccountStanding signedIn={false} initialCredentials={credentials} />
    </section>
  );
}
