import {
  CULTIVATION_LESSON_PROMPTS,
  CULTIVATION_LESSONS,
  type GardenPrompt,
  hasCultivationFirstRank,
} from "@brindova/content/cultivation";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import type { CultivationProps } from "./station";

/** Questions whose clue holds the answer. The server judges it. */
export function CultivationLessons({ profile, pending, onAction }: CultivationProps) {
  return (
    <>
      {CULTIVATION_LESSONS.map((id) => {
        const prompt = CULTIVATION_LESSON_PROMPTS[id];
        if (profile.lessons.includes(id)) return <p key={id}>{prompt.name} ✓</p>;
        if (id === "reed" && !hasCultivationFirstRank(profile)) {
          return <p key={id}>Reed Bed lesson opens at Practised.</p>;
        }
        return (
          <Disclosure key={id} summary={prompt.name}>
            <Question
              prompt={prompt}
              pending={pending}
              answer={(option) => onAction({ action: "lesson", choice: `${id}:${option}` })}
            />
          </Disclosure>
        );
      })}
      <small>
        Sunfoil is learned by completing the four stops of the Shorestone circuit. First Observatory
        completion also teaches Coral Bell.
      </small>
    </>
  );
}

interface QuestionProps {
  prompt: GardenPrompt;
  pending: boolean;
  answer(option: string): void;
}

export function Question({ prompt: { clue, options }, pending, answer }: QuestionProps) {
  return (
    <>
      <p>{clue}</p>
      <div className="item-actions">
        {Object.entries(options).map(([option, label]) => (
          <HudButton key={option} pending={pending} onPress={() => answer(option)}>
            {label}
          </HudButton>
        ))}
      </div>
    </>
  );
}
