import { told } from "../../i18n/told";
import type { JournalEntry } from "./entries";

/** What a story says, in the player's language. Its title has a translation of its own. */
export function entryIn(locale: string, entry: JournalEntry): JournalEntry {
  const say = (text: string) => told(locale, text);
  /** The Journal knows some lines as a whole, and of the others what they are put together from. */
  const sayRemarks = (line: string) => {
    const whole = say(line);
    return whole === line ? line.split(" · ").map(say).join(" · ") : whole;
  };
  const sayAny = (text: string | undefined) => text && say(text);
  return {
    ...entry,
    family: say(entry.family),
    sourceLabel: sayRemarks(entry.sourceLabel),
    summary: say(entry.summary),
    story: say(entry.story),
    why: say(entry.why),
    nextStep: say(entry.nextStep),
    where: sayAny(entry.where),
    guidanceNote: sayAny(entry.guidanceNote),
    readiness: entry.readiness.map(say),
    savedProgressText: say(entry.savedProgressText),
    rewardText: say(entry.rewardText),
    rewardStatus: sayAny(entry.rewardStatus),
    conclusionText: say(entry.conclusionText),
    objectives: entry.objectives.map((objective) => ({
      ...objective,
      title: say(objective.title),
      description: say(objective.description),
    })),
    choices: entry.choices.map((choice) => ({
      ...choice,
      prompt: say(choice.prompt),
      options: choice.options.map(({ id, label, description }) => {
        return { id, label: say(label), description: say(description) };
      }),
    })),
  };
}
