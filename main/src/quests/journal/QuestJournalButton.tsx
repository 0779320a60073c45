/*
 * Draws the control that opens the journal and shows its key, in capitals, in the tooltip and to
 * assistive technology. It answers presses only and sets up no key listener, so the letter passed
 * in must match the key in use.
 */
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { BookIcon } from "./BookIcon";

export function QuestJournalButton(props: { onOpen(): void; open?: boolean; letter?: string }) {
  const { onOpen, open = false, letter = "J" } = props;
  const { t } = useI18n();
  const title = t("quest.journalTitle", {}, "Quest Journal");
  return (
    <HudButton
      className="quest-journal-control"
      aria-label={title}
      title={`${title} (${letter.toUpperCase()})`}
      aria-haspopup="dialog"
      aria-keyshortcuts={letter.toUpperCase()}
      expanded={open}
      onPress={onOpen}
    >
      <BookIcon />
    </HudButton>
  );
}
