/*
 * Lets the player pick one of their accepted jobs at a station, review its supplies and then
 * prepare it. The work takes two steps: a request for a quote, then a preparation that names the
 * quote's id. What the buttons offer follows from the quote found on the job at each render, so no
 * step is remembered here. Missing requirements or goods disable the buttons and are told as text.
 */
import { stationStatusText } from "@brindova/content/crafting-access";
import { resolveProjectSlot } from "@brindova/content/home-projects/slots";
import { getMachine } from "@brindova/content/machines";
import { useGivingRefusal } from "../harbour/shell/useOwnGoods";
import { useGame, useNotice, usePending } from "../harbour/shell/world";
import { machineName } from "../i18n/content-names";
import { toldHere } from "../i18n/told";
import { PickField, usePick } from "../ui/choices";
import { Dialog } from "../ui/Dialog";
import { HudButton } from "../ui/HudButton";
import { useUntilSeen } from "../ui/useUntilSeen";
import { type findStationProjectJobs, projectRef } from "./homeProjects";
import { JobTerms } from "./JobTerms";
import { useProjectLabels } from "./labels";
import { useProjectSend } from "./useProject";
import "./projects.css";

interface JobBenchProps {
  work: NonNullable<ReturnType<typeof findStationProjectJobs>>;
  /** To what is made here otherwise. */
  showRecipes(): void;
  close(): void;
}

/** The jobs that the player took on, at the machine where they are done. */
export function JobBench({ work, showRecipes, close }: JobBenchProps) {
  const labels = useProjectLabels();
  const { t } = labels;
  const { you, now } = useGame();
  const pending = useUntilSeen(usePending());
  const send = useProjectSend();
  const notice = useNotice();
  const refusalOf = useGivingRefusal();
  const { station } = work;
  // The picker works by `id`, so each entry gets its job's id on top. The options in the dialog
  // use the same id and have to stay in step with this.
  const [chosen, pickJob] = usePick(work.jobs.map((job) => ({ ...job, id: job.slot.job?.id ?? "" })));
  const job = chosen?.slot.job;
  // Renders nothing without a chosen job that has a claim. This return has to stay below all the
  // hooks, which must run in the same order on each render.
  if (!chosen || !job?.claimId) return null;
  const { project, slot } = chosen;
  const level = you.characterStats?.level ?? 1;
  const { recipe } = resolveProjectSlot(slot.id, slot.finish);
  const blocker = stationStatusText(
    recipe,
    level,
    you.knowledge ?? { learnedScrollIds: [] },
    station.machine_id,
  );
  const { quote } = job;
  // A quote belongs to one structure and one machine. One that was made at another workbench
  // doesn't count here, even if the machine is of the same kind.
  const isHere = quote?.structureId === station.structure_id && quote.machineId === station.machine_id;
  // A quote that expires exactly at `now` is already out. Without a valid one the dialog falls
  // back to the single review button, and the terms list the plain inputs.
  const valid = quote && isHere && quote.expiresAt > now ? quote : undefined;
  // The cast narrows the type for the message and checks nothing at run time.
  const machine_id = station.machine_id as "MACHINE_WORKBENCH" | "MACHINE_OPTICS";
  // `machine_id` comes after the spread of `station` so that the narrowed type wins; the value is
  // the same.
  const at = { ...projectRef(project), slot: slot.id, claim_id: job.claimId, ...station, machine_id };
  // Sends the request and keeps no answer: the quote is read from the job on a later render.
  const review = () => send({ action: "quote_job", ...at });
  // Volunteers give their own goods, so those are checked against the recipe. For other modes the
  // player's goods don't matter.
  const refusal = job.mode === "volunteer" ? refusalOf(recipe.inputs) : undefined;
  // Either reason is enough to block both review and preparation.
  const disabled = pending || (blocker ?? refusal) !== undefined;
  return (
    <Dialog
      label={t("project.stationJob", {}, "Accepted project job")}
      title={machineName(t, machine_id, getMachine(machine_id)?.name ?? "")}
      shape="side"
      notice={notice}
      onClose={close}
      closeLabel={t("project.backCoast", {}, "Back to coast")}
      headButtons={<HudButton onPress={showRecipes}>{t("project.stationRecipes", {}, "Recipes")}</HudButton>}
    >
      {work.jobs.length > 1 && (
        <PickField
          label={t("project.chooseJob", {}, "Choose a project job")}
          options={work.jobs.map((one) => ({
            id: one.slot.job?.id ?? "",
            label: `${labels.slot(one.slot.id)} · ${labels.name(one.project)} (${labels.beneficiary(one.project)})`,
          }))}
          picked={chosen.id}
          pick={pickJob}
        />
      )}
      <JobTerms project={project} slot={slot} atStation quote={valid} />
      {blocker && <p role="status">{toldHere(blocker)}</p>}
      {refusal && <p role="status">{refusal}</p>}
      <div className="item-actions">
        {valid ? (
          <>
            <HudButton
              look="primary"
              disabled={disabled}
              onPress={() => send({ action: "prepare", ...at, quote_id: valid.id }, close)}
            >
              {job.mode === "volunteer"
                ? t("project.prepareVolunteer", {}, "Use my supplies")
                : t("project.prepareReserved", {}, "Prepare for project")}
            </HudButton>
            <HudButton disabled={disabled} onPress={review}>
              {t("project.refreshReview", {}, "Refresh review")}
            </HudButton>
          </>
        ) : (
          <HudButton look="primary" disabled={disabled} onPress={review}>
            {t("project.reviewJobSupplies", {}, "Review supplies")}
          </HudButton>
        )}
      </div>
    </Dialog>
  );
}
