/*
 * Lets the player choose among the component jobs of a hall and shows the chosen one as a card
 * with its terms, inputs and finished part. BoardJobs keeps the choice and hands the whole job to
 * JobCard, which works out the recipe from the slot. Acting on the job is left to JobAction, and
 * finding the site to the guide callback.
 */
import { resolveProjectSlot } from "@brindova/content/home-projects/slots";
import { getMachine } from "@brindova/content/machines";
import { useI18n } from "../../i18n";
import { machineName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemChip } from "../../ui/ItemChip";
import { JobAction } from "../JobAction";
import { useProjectLabels } from "../labels";
import { ProjectArtwork } from "../ProjectArtwork";
import type { BoardJob } from "./boardProjects";

interface BoardJobsProps {
  jobs: readonly BoardJob[];
  /**
   * Takes the id of the project, not that of the job, since a site belongs to the project.
   */
  guide(projectId: string): void;
}

/** Parts that somebody is to prepare for a project. */
export function BoardJobs({ jobs, guide }: BoardJobsProps) {
  const labels = useProjectLabels();
  const { t } = labels;
  // The first job marked as the player's own is given as the preferred choice: if the second and
  // third of three are theirs, it is the second. With none, undefined is passed.
  const [chosen, pick] = usePick(jobs, jobs.find(({ job }) => job.mine)?.id);
  // An empty list leaves nothing chosen, and the card below could not be drawn without a job.
  if (!chosen) {
    return <p>{t("hall.boardEmpty", {}, "No authorized component jobs are posted here yet.")}</p>;
  }
  const unpinned = t("hall.unpinned", {}, "unpinned");
  return (
    <>
      {jobs.length > 1 && (
        <PickField
          label={t("hall.chooseJob", {}, "Choose a posted job")}
          options={jobs.map(({ id, project, slot, pinned }) => ({
            id,
            label: `${labels.name(project)} · ${labels.slot(slot.id)}${pinned ? "" : ` (${unpinned})`}`,
          }))}
          picked={chosen.id}
          pick={pick}
        />
      )}
      <JobCard {...chosen} guide={guide} />
    </>
  );
}

/**
 * Any mode other than "customer" gets the volunteer wording, in which the stock is the player's
 * own and unused inputs return to them.
 */
function JobCard({ project, slot, job, pinned, guide }: BoardJob & Pick<BoardJobsProps, "guide">) {
  const { t, name, material, beneficiary } = useProjectLabels();
  // Needed only for the arrow, which has to point from the inputs to the finished part in either
  // writing direction.
  const { rtl } = useI18n();
  // Slot and finish are resolved together, and the artwork below gets the same pair, so the inputs
  // and the picture belong to the same part.
  const { recipe } = resolveProjectSlot(slot.id, slot.finish);
  // A recipe may name no machine. If none is found, the title leaves out the brackets.
  const machine = getMachine(recipe.requiredMachine ?? "");
  return (
    <section className="project-terms">
      <b>{`${name(project)} · ${toldHere(recipe.name)}${machine ? ` (${machineName(t, machine.id, machine.name)})` : ""}`}</b>
      <p>
        {[
          pinned
            ? t("hall.onBoard", {}, "Posted on this board")
            : t("hall.notPostedYet", {}, "Authorized nearby job · open Post to pin here"),
          beneficiary(project),
          job.mode === "customer"
            ? t("project.termsEscrow", {}, "Project stock. Unused inputs return to contributors.")
            : t("project.termsVolunteer", {}, "Your stock. Unused inputs return to you."),
        ].join(" · ")}
      </p>
      <div className="project-job">
        {recipe.inputs.map(({ itemId, qty }) => (
          <ItemChip key={itemId} itemId={itemId} name={material(itemId)} count={qty} compact />
        ))}
        <span aria-hidden="true">{rtl ? "←" : "→"}</span>
        <ProjectArtwork piece={slot.id} finish={slot.finish} />
      </div>
      <div className="item-actions">
        <JobAction project={project} slot={slot} job={job} />
        <HudButton onPress={() => guide(project.id)}>{t("project.findSite", {}, "Find site")}</HudButton>
      </div>
    </section>
  );
}
