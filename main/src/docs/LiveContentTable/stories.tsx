/*
 * Lists the quest definitions as leads, with a title, a source and a summary for each, in the
 * order the content gives them. The table holds no state and accepts no quest; the paragraph
 * passed as its child is fixed text, so a change to how the journal works has to be written in
 * here too.
 */
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { CardTable } from "../../ui/ContentTables";

export const Stories = () => (
  <CardTable
    title="Optional Quest Journal leads"
    subtitle="Read a lead before accepting it. Each story has its own prerequisites. Further chapters are planned."
    rows={QUEST_DEFINITIONS}
    columns={[
      ["Story", ({ title }) => <strong>{title}</strong>],
      ["Source", ({ sourceLabel }) => sourceLabel],
      ["What draws you in", ({ summary }) => summary],
    ]}
  >
    <p className="content-strip">
      Use the Journal’s own book beside the minimap. Accept without guidance, follow one next step, or set a
      story aside. In a connected active story, choose Ask for a hint to get a written clue for your current
      step. Building, crafting, travel and ordinary adventure rewards stay available without accepting a
      quest. Cave directions lead to the public entrance, and the interior remains yours to discover.
    </p>
  </CardTable>
);
