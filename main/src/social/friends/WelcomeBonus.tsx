import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { useI18n, withPlainDigits } from "../../i18n";
import { StatusLine } from "../../ui/StatusLine";

type Referral = NonNullable<InvitationsDirectory["referral"]>;

/** What the player gets for having followed an invitation, or how much of it is earned. */
export function WelcomeBonus({ state, activeMs, requiredMs }: Referral) {
  const { t, locale } = useI18n();
  const percent = Math.min(100, Math.floor((activeMs / requiredMs) * 100)) / 100;
  return (
    <StatusLine>
      {state === "earned"
        ? t("invite.welcomeGranted", {}, "Your welcome bonus has been added to Materials.")
        : t(
            "invite.welcomeProgress",
            { percent: new Intl.NumberFormat(withPlainDigits(locale), { style: "percent" }).format(percent) },
            "Welcome bonus · {{percent}} of required active play after your introduction.",
          )}
    </StatusLine>
  );
}
