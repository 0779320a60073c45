/*
 * Lists the cultivation lessons, each as learned, not yet open, or a question to answer. Question
 * draws a clue with one button per option and reports the chosen key; what is done with it is up
 * to the caller. The lessons turn it into a lesson action here, and the steps of a reed bed use
 * the same component for tending.
 */
import {
  CULTIVATION_LESSON_PROMPTS,
  CULTIVATION_LESSONS,
  type GardenPrompt,
  hasCultivationFirstRank,
} from "@brindova/content/cultivation";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import type { CultivationProps } from "./station";

/** Questions whose clue holds the answer. The server judges it. */
export function CultivationLessons({ profile, pending, onAction }: CultivationProps) {
  const { t, locale } = useI18n();
  return (
    <>
      {CULTIVATION_LESSONS.map((id) => {
        const prompt = CULTIVATION_LESSON_PROMPTS[id];
        // Tested before the rank, so a reed lesson already learned shows its tick whatever the
        // rank check says.
        if (profile.lessons.includes(id)) return <p key={id}>{told(locale, prompt.name)} ✓</p>;
        // Only the reed lesson waits for the first rank; the others can be answered from the
        // start.
        if (id === "reed" && !hasCultivationFirstRank(profile)) {
          return <p key={id}>{t("garden.reedLessonLater", {}, "Reed Bed lesson opens at Practised.")}</p>;
        }
        return (
          <Disclosure key={id} summary={told(locale, prompt.name)}>
            <Question
              prompt={prompt}
              pending={pending}
              answer={(option) => onAction({ action: "lesson", choice: `${id}:${option}` })}
            />
          </Disclosure>
        );
      })}
      <small>
        {t(
          "garden.findPatterns",
          {},
          "Sunfoil is learned by completing the four stops of the Shorestone circuit. First Observatory completion also teaches Coral Bell.",
        )}
      </small>
    </>
  );
}

interface QuestionProps {
  prompt: GardenPrompt;
  pending: boolean;
  /**
   * Receives the option's key, not its label, so the answer is the same in each language.
   */
  answer(option: string): void;
}

export function Question({ prompt: { clue, options }, pending, answer }: QuestionProps) {
  const { locale } = useI18n();
  return (
    <>
      <p>{told(locale, clue)}</p>
      <div className="item-actions">
        {Object.entries(options).map(([option, label]) => (
          <HudButton key={option} pending={pending} onPress={() => answer(option)}>
            {told(locale, label)}
          </HudButton>
        ))}
      </div>
    </>
  );
}
