import { useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { ChatOptionsButton } from "./ChatActionDialog";

interface ConsentStepProps {
  label: string;
  /** Who can read what one writes. */
  summary: string;
  /** Who does so far, or what has yet to happen. */
  readers: string;
  busy: boolean;
  /** What the button says. */
  enable: string;
  agree(): void;
}

/** Before the first word: who reads it, and by which rules. */
export function ConsentStep({ label, summary, readers, busy, enable, agree }: ConsentStepProps) {
  const { t } = useI18n();
  const [isAgreed, setAgreed] = useState(false);
  return (
    <div className="chat-consent">
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, by keys as well */}
      <section aria-label={label} tabIndex={0}>
        <h3>{label}</h3>
        <p className="chat-readers">{readers}</p>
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
        <HudButton look="primary" disabled={!isAgreed || busy} onPress={agree}>
          {enable}
        </HudButton>
      </div>
    </div>
  );
}

const RULES =
  "Respect your fellow explorers. No harassment, hate, threats, spam or explicit content. You can block or report messages.";
const SCREENING =
  "Chat text screening currently supports English. Preset signals are available in your language.";
