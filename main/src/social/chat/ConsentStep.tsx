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
  /** The player agrees to the rules. */
  isTicked: boolean;
  tick(on: boolean): void;
  /** What the button says. */
  enable: string;
  agree(): void;
}

/** Before the first word: who reads it, and by which rules. */
export function ConsentStep(props: ConsentStepProps) {
  const { label, summary, readers, busy, isTicked, tick, enable, agree } = props;
  const { t } = useI18n();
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
        <input type="checkbox" checked={isTicked} onChange={(event) => tick(event.target.checked)} />
        {t("guild.rulesAgree", {}, "I agree to the Community Rules")}
      </label>
      <div className="item-actions">
        <ChatOptionsButton />
        <HudButton look="primary" disabled={!isTicked || busy} onPress={agree}>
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
