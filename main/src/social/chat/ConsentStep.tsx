import { useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { agreeToRules, hasAgreedToRules } from "../chatRules";
import { ChatOptionsButton } from "./ChatActionDialog";

interface ConsentStepProps {
  label: string;
  /** Who will read what one writes. */
  summary: string;
  /** Who has agreed already and waits for the player. */
  waiting?: string;
  busy: boolean;
  /** What the button says. */
  enable: string;
  agree(): void;
}

/** Before the first word: who reads it, and by which rules. Whoever knows the rules from another conversation agrees at once. */
export function ConsentStep({ label, summary, waiting, busy, enable, agree }: ConsentStepProps) {
  const { t } = useI18n();
  const { id } = useShellServices().account;
  const [isAgreed, setAgreed] = useState(() => hasAgreedToRules(id));
  const enter = () => {
    agreeToRules(id);
    agree();
  };
  return (
    <div className="chat-consent">
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, by keys as well */}
      <section aria-label={label} tabIndex={0}>
        <h3>{label}</h3>
        {waiting !== undefined && (
          <p className="chat-waiting">{t("social.dmAwaited", { name: waiting }, DM_AWAITED)}</p>
        )}
        <p>{summary}</p>
        <p>{t("guild.rules", {}, RULES)}</p>
        <small>{t("social.screening.language", {}, SCREENING)}</small>
      </section>
      <label>
        <input type="checkbox" checked={isAgreed} onChange={(event) => setAgreed(event.target.checked)} />
        {t("guild.rulesAgree", {}, "I agree to the Community Rules")}
      </label>
      <div className="item-actions">
        <ChatOptionsButton />
        <HudButton look="primary" disabled={!isAgreed || busy} onPress={enter}>
          {enable}
        </HudButton>
      </div>
    </div>
  );
}

export const DM_AWAITED = "{{name}} wants to write to you, and waits for your answer.";
const RULES =
  "Respect your fellow explorers. No harassment, hate, threats, spam or explicit content. You can block or report messages.";
const SCREENING =
  "Chat text screening currently supports English. Preset signals are available in your language.";
