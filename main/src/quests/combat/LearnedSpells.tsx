/*
 * Lists the spells that level and knowledge have unlocked, each with a button that makes it ready.
 * It returns bare list items, so the caller has to put the list around them, and nothing appears
 * when no spell is unlocked.
 */
import type { Knowledge } from "@brindova/content/scrolls/knowledge";
import {
  isThrowAbilityUnlocked,
  THROW_ABILITIES,
  THROW_ABILITY_IDS,
} from "@brindova/content/throw-abilities";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { ReadyRangedButton } from "../../scene/ranged/ReadyRangedButton";

interface LearnedSpellsProps {
  level: number;
  knowledge: Knowledge;
}

/** Spells take no item: here they are made ready. */
export function LearnedSpells({ level, knowledge }: LearnedSpellsProps) {
  const { locale } = useI18n();
  return THROW_ABILITY_IDS.filter(
    (id) => THROW_ABILITIES[id].kind === "spell" && isThrowAbilityUnlocked(id, level, knowledge),
  ).map((id) => {
    const { name, summary } = THROW_ABILITIES[id];
    return (
      <li key={id} className="inv-folio-entry ranged-folio">
        <b>{told(locale, name)}</b>
        <small>{told(locale, summary)}</small>
        <ReadyRangedButton action={id} />
      </li>
    );
  });
}
