/*
 * Lets the player put up a building part by part, in a dialog with three views: the chosen part,
 * its supplies, and the helpers. The shelf keeps the id of the chosen part and the view, and reads
 * the part itself from the project on each render, so fresh game state shows through. Steps
 * changes the choice, and SlotView decides whether the part is supplied, fitted or reviewed. A
 * successful fit calls goOn to move ahead, and once every part is done the Finish button joins the
 * dialog.
 */
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import { useState } from "react";
import { useNotice, usePending } from "../harbour/shell/world";
import type { Translate } from "../i18n";
import { PickField } from "../ui/choices";
import { Dialog } from "../ui/Dialog";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { useUntilSeen } from "../ui/useUntilSeen";
import { PROJECT_PART_NAMES, projectRef } from "./homeProjects";
import { isChartHouse, useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";
import { SlotFitting } from "./SlotFitting";
import { type SlotProps, SlotSupply } from "./SlotSupply";
import { SuppliesReview } from "./SuppliesReview";
import { groupOf, isDone, slotGroups } from "./slots";
import { TeamPanel } from "./TeamPanel";
import { useProjectSend } from "./useProject";
import "./projects.css";

interface ProjectShelfProps {
  project: HomeProject;
  close(): void;
}

/** A building that is put up part by part. */
export function ProjectShelf({ project, close }: ProjectShelfProps) {
  const { t, title, beneficiary, closeText } = useProjectLabels();
  const notice = useNotice();
  const pending = useUntilSeen(usePending());
  const [view, show] = useState<"part" | "supplies" | "team">("part");
  const { slots, owner, rights, label } = project;
  // This runs once, when the shelf opens, and starts at the first part that isn't fitted, or at
  // the first part when none is left. Later moves come from pick and goOn.
  const [wish, choose] = useState(() => (slots.find(({ fitted }) => !fitted) ?? slots[0])?.id);
  // An id that the project no longer has falls back to the first part. With no parts at all this
  // is undefined, and the body stays empty.
  const slot = slots.find(({ id }) => id === wish) ?? slots[0];
  const pick = (next: HomeProjectSlot) => {
    choose(next.id);
    // Choosing a part also leaves the supplies view, so the new part opens on its own controls.
    show("part");
  };
  // The player may have chosen another part before the answer came.
  const goOn = () => {
    // The part just fitted is left out by identity, because the slots held by this closure may
    // still show it as unfinished. When no other part is open, the choice stays where it is.
    const open = slots.find((other) => other !== slot && !isDone(other));
    // The updater compares with the choice as it is now: if part 1 was fitted but the player has
    // meanwhile picked part 4, part 4 stays.
    if (open) choose((now) => (now === slot.id ? open.id : now));
  };
  // The length check matters because every is true for an empty list, which would offer to finish
  // a project without parts.
  const isReady = slots.length > 0 && slots.every(isDone);
  const isTeam = view === "team";
  return (
    <Dialog
      title={title(project)}
      shape="side"
      notice={notice}
      onClose={close}
      closeLabel={closeText}
      headButtons={
        (owner || rights.includes("SUGGEST")) && (
          <HudButton pressed={isTeam} onPress={() => show(isTeam ? "part" : "team")}>
            {isTeam ? t("project.parts", {}, "Parts") : t("project.team", {}, "Helpers")}
          </HudButton>
        )
      }
      actions={isReady && <Finish project={project} close={close} />}
    >
      <p>{[beneficiary(project), label].filter(Boolean).join(" · ")}</p>
      {isTeam ? (
        <TeamPanel project={project} isReady={isReady} close={close} />
      ) : (
        slot && (
          <>
            <Steps project={project} slot={slot} pick={pick} />
            <SlotView
              key={`${slot.id} ${project.site.rotation}`}
              project={project}
              slot={slot}
              pending={pending}
              goOn={goOn}
              isReviewing={view === "supplies"}
              review={() => show(view === "supplies" ? "part" : "supplies")}
            />
          </>
        )
      )}
    </Dialog>
  );
}

function Finish({ project, close }: ProjectShelfProps) {
  const { t } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  const { owner, authorized, rights, templateId = "CHART_HOUSE" } = project;
  // A helper needs both the authorized flag and the WORK right, while the owner needs neither.
  if (!owner && !(authorized && rights.includes("WORK"))) return null;
  const texts = {
    CHART_HOUSE: t("project.finish", {}, "Finish Chart House"),
    COMMUNITY_HALL: t("project.finishHall", {}, "Finish Community Hall"),
    LOOKOUT_WALK: t("project.finishLookoutWalk", {}, "Finish Lookout Walk"),
    HOME_LOOKOUT: t("project.finishHomeLookout", {}, "Finish Home Lookout"),
  };
  return (
    <HudButton
      look="primary"
      pending={pending}
      onPress={() => send({ action: "finish", ...projectRef(project) }, close)}
    >
      <ProjectArtwork piece={isChartHouse(project) ? "house" : "frame"} />
      {texts[templateId]}
    </HudButton>
  );
}

interface StepsProps {
  project: HomeProject;
  slot: HomeProjectSlot;
  pick(slot: HomeProjectSlot): void;
}

/**
 * Draws the choice of parts in one of two ways. A chart house gets one button for each part; other
 * buildings get one for each group, and below it a way to choose within the current group.
 */
function Steps({ project, slot, pick }: StepsProps) {
  const labels = useProjectLabels();
  const { t } = labels;
  const { slots, includesExpansion } = project;
  if (isChartHouse(project)) {
    return (
      <div className="project-steps">
        {slots.map((step) => (
          <HudButton key={step.id} pressed={step === slot} onPress={() => pick(step)}>
            <ProjectArtwork piece={step.id} finish={step.finish} />
            {isDone(step) && <GameIcon name="check" />}
            {labels.slot(step.id)}
          </HudButton>
        ))}
      </div>
    );
  }
  const groups = slotGroups(slots);
  const current = groups.find(({ group }) => group === groupOf(slot))?.slots ?? [];
  return (
    <>
      <div className="project-steps">
        {groups.map(({ group, slots: steps }) => {
          // Counts the finished parts for the label: two done out of four reads "2/4", and the
          // check mark appears at "4/4".
          const done = steps.filter(isDone).length;
          const name =
            group === "binding" && includesExpansion
              ? t("project.bindings", {}, "Bindings")
              : PROJECT_PART_NAMES[group](t);
          return (
            <HudButton
              key={group}
              pressed={group === groupOf(slot)}
              onPress={() => pick(steps.find((step) => !isDone(step)) ?? steps[0])}
            >
              <ProjectArtwork piece={steps[0].id} finish={steps[0].finish} />
              {done === steps.length && <GameIcon name="check" />}
              {`${name} ${done}/${steps.length}`}
            </HudButton>
          );
        })}
      </div>
      {includesExpansion ? (
        <>
          <PickField
            label={t("project.slotPicker", {}, "Choose slot")}
            options={current.map((step) => ({
              id: step.id,
              label: [labels.slot(step.id), stateOf(t, step)].filter(Boolean).join(" · "),
            }))}
            picked={slot.id}
            pick={(id) => pick(slots.find((step) => step.id === id) ?? slot)}
          />
          {!slots.every(isDone) && <p role="status">{newsOf(t, slots)}</p>}
        </>
      ) : (
        current.length > 1 && (
          <div className="project-steps">
            {current.map((step, index) => (
              <HudButton key={step.id} pressed={step === slot} onPress={() => pick(step)}>
                {isDone(step) && <GameIcon name="check" />}
                {`#${index + 1}`}
              </HudButton>
            ))}
          </div>
        )
      )}
    </>
  );
}

/**
 * The order of the tests decides: a part that is done may also be ready or have had a job, and the
 * furthest state wins. A part with none of these gets no text, and the caller's filter drops the
 * separator with it.
 */
function stateOf(t: Translate, slot: HomeProjectSlot): string | undefined {
  if (isDone(slot)) return t("project.stateFitted", {}, "Fitted");
  if (slot.ready) return t("project.stateReady", {}, "Ready");
  if (slot.job?.state === "open") return t("project.stateOpen", {}, "Open");
  return slot.job?.state === "claimed" ? t("project.stateClaimed", {}, "Claimed") : undefined;
}

function newsOf(t: Translate, slots: readonly HomeProjectSlot[]): string {
  // Open jobs come before prepared parts in the news. With two open jobs and one ready part it
  // reads "2 open jobs"; the ready part is mentioned once no job is open, and the hint about
  // supplies is what remains.
  const open = slots.filter(({ job }) => job?.state === "open").length;
  if (open > 0)
    return open === 1
      ? t("project.openJob", {}, "1 open job")
      : t("project.openJobs", { count: open }, "{{count}} open jobs");
  return slots.some(({ ready, fitted }) => ready && !fitted)
    ? t("project.reviewParts", {}, "Review prepared parts")
    : t("project.checkSupplies", {}, "Check supplies or wait");
}

/**
 * The toggle is left out because SlotView builds it from isReviewing and review and hands it on to
 * the view it shows.
 */
interface SlotViewProps extends Omit<SlotProps, "toggle"> {
  /** To the next part. */
  goOn(): void;
  /**
   * The shelf holds this, not SlotView, which is made anew whenever its key of part and site
   * rotation changes.
   */
  isReviewing: boolean;
  review(): void;
}

function SlotView({ project, slot, pending, goOn, isReviewing, review }: SlotViewProps) {
  const { t } = useProjectLabels();
  const { owner } = project;
  // A ready part can still be reviewed when it holds something of the player's own, or when the
  // owner looks at a frame part. Otherwise the toggle is false, which React draws as nothing.
  const canReview = !slot.ready || slot.own.length > 0 || (owner && groupOf(slot) === "frame");
  const toggle = canReview && (
    <HudButton pressed={isReviewing} onPress={review}>
      {isReviewing ? t("project.backToPart", {}, "Back to part") : t("project.supplies", {}, "Supplies")}
    </HudButton>
  );
  const shown = { project, slot, pending, toggle };
  // Asking canReview again keeps a player from being stuck in the supplies view, without a way
  // back, when the part becomes ready meanwhile.
  if (isReviewing && canReview) return <SuppliesReview {...shown} />;
  // Readiness leads from supplying to fitting. A fitted part that is still marked ready stays with
  // SlotFitting, which then shows that it is done.
  return slot.ready ? <SlotFitting {...shown} onFitted={goOn} /> : <SlotSupply {...shown} />;
}
