/*
 * Gathers what a part needs before it can be fitted, in three ways side by side: materials given
 * one kind at a time, a part handed over ready made, or a job for a helper. All three send actions
 * for the same part and read their progress back from the slot, so nothing is counted here in
 * advance. A claimed job holds back both kinds of giving, and what has already been supplied
 * decides which kind of job can be asked for.
 */
import { resolveProjectSlot } from "@brindova/content/home-projects/slots";
import type { ProjectManifestMaterial } from "@brindova/content/home-projects/vocabulary";
import { materialKind } from "@brindova/content/recipes/lookup";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { type ReactNode, useState } from "react";
import { useGivingRefusal, useOwnGoods } from "../harbour/shell/useOwnGoods";
import { useGame, usePending } from "../harbour/shell/world";
import { toldHere } from "../i18n/told";
import { PickField, usePick } from "../ui/choices";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { ItemChip } from "../ui/ItemChip";
import { projectRef, slotRequirementProgress } from "./homeProjects";
import { useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";
import { useProjectSend } from "./useProject";

export interface SlotProps {
  project: HomeProject;
  slot: HomeProjectSlot;
  /** Also until one can have seen what came of the last press: the next part has its buttons in the same place. */
  pending: boolean;
  /** Leads to the supplies and back. */
  toggle: ReactNode;
}

/** A part that is not there yet: made from materials, or given ready. */
export function SlotSupply({ project, slot, pending, toggle }: SlotProps) {
  const { t, material } = useProjectLabels();
  const send = useProjectSend();
  const stock = useOwnGoods();
  const { you } = useGame();
  const isBusy = usePending();
  // Whoever gives one ingredient after another waits for nothing but a part that has just taken the place of another.
  const [isNew, setNew] = useState(pending);
  // Setting state while rendering is allowed here because the condition ends it: once false, isNew
  // isn't set again. Later gifts then wait for isBusy alone, without the added pause.
  if (isNew && !pending) setNew(false);
  const { job } = slot;
  const canSupply = project.rights.includes("SUPPLY");
  const isTaken = job?.state === "claimed";
  const ref = { ...projectRef(project), slot: slot.id };
  const needs = slotRequirementProgress(slot);
  // Asks about goods that are in the bag and still wanted, one of each, so that a refusal is
  // explained when it concerns this part and not for goods it has enough of.
  const carried = needs.filter(
    ({ itemId, qty, supplied }) => supplied < qty && countBagItem(you.bag, itemId) > 0,
  );
  // What others sold one can't be given, and isn't missing either.
  const refusal = useGivingRefusal()(carried.map(({ itemId }) => ({ itemId, qty: 1 })));
  return (
    <>
      <ul className="project-supplies" aria-label={t("project.ingredients", {}, "Ingredients")}>
        {needs.map(({ itemId, qty, supplied }) => {
          // With 8 of 10 supplied, 2 are left. A stock of 5 offers 2, a stock of 1 offers 1, and
          // an empty stock turns the label to "Missing" and the button off.
          const left = qty - supplied;
          const offer = Math.min(left, stock(itemId));
          const item = material(itemId);
          return (
            <li key={itemId}>
              <ItemChip itemId={itemId} name={item} count={supplied} need={qty} />
              <small>
                {materialKind(itemId) === "raw"
                  ? t("project.raw", {}, "Raw")
                  : t("project.refined", {}, "Refined")}
              </small>
              <meter aria-hidden="true" max={qty} value={supplied} />
              {left > 0 && canSupply && job?.mode !== "volunteer" ? (
                <HudButton
                  aria-label={t("project.supplyItem", { count: offer, item }, "Supply {{count}} {{item}}")}
                  disabled={isBusy || isNew || isTaken || offer < 1}
                  onPress={() =>
                    send({
                      action: "deposit",
                      ...ref,
                      qty: offer,
                      item_id: itemId as ProjectManifestMaterial,
                    })
                  }
                >
                  {offer > 0 ? `+${offer}` : t("project.missingStock", {}, "Missing")}
                </HudButton>
              ) : (
                left <= 0 && <GameIcon name="check" />
              )}
            </li>
          );
        })}
      </ul>
      {canSupply && refusal && <p>{refusal}</p>}
      {canSupply && <PreparedPart project={project} slot={slot} pending={pending} />}
      <JobRow project={project} slot={slot} pending={pending} />
      <div className="item-actions">{toggle}</div>
    </>
  );
}

/**
 * Offers a finished part in place of its materials: one of the player's listed parts, named by its
 * id, or a plain item from the stock without an id. Both buttons can show at once.
 */
function PreparedPart({ project, slot, pending }: Omit<SlotProps, "toggle">) {
  const { t, material } = useProjectLabels();
  const send = useProjectSend();
  const stock = useOwnGoods();
  const [part, pickPart] = usePick(slot.parts);
  const { itemId, fittedComponent } = resolveProjectSlot(slot.id, slot.finish);
  // A plain item must suit a part without a fitted component, and it is no longer offered once any
  // material has gone in.
  const canGivePlain = !fittedComponent && slot.supplied.length === 0 && stock(itemId) > 0;
  // Without a component nothing is spread into the action, so the plain item is sent with no
  // component_id at all.
  const supply = (component?: { component_id: string }) => (
    <HudButton
      look="primary"
      disabled={pending || slot.job?.state === "claimed"}
      onPress={() => send({ action: "stage", ...projectRef(project), slot: slot.id, ...component })}
    >
      <ProjectArtwork piece={slot.id} finish={slot.finish} />
      {t("project.supplyPrepared", { item: material(itemId) }, "Supply prepared {{item}}")}
    </HudButton>
  );
  // The number runs through the whole list and not through each kind, so a label keeps in step
  // with the part's place in it.
  const names = slot.parts.map(({ id, item }, index) => ({ id, label: `${material(item)} ${index + 1}` }));
  return (
    <>
      {names.length > 1 && (
        <PickField
          label={t("project.preparedPart", {}, "Your prepared part")}
          options={names}
          picked={part?.id}
          pick={pickPart}
        />
      )}
      {part && supply({ component_id: part.id })}
      {canGivePlain && supply()}
    </>
  );
}

/** A part that is asked of a helper. */
function JobRow({ project, slot, pending }: Omit<SlotProps, "toggle">) {
  const { t } = useProjectLabels();
  const send = useProjectSend();
  const { job } = slot;
  const ref = { ...projectRef(project), slot: slot.id };
  if (job) {
    // The recipe is resolved with the part's finish, as in PreparedPart, so the name shown is that
    // of the part as it is wanted.
    const { recipe } = resolveProjectSlot(slot.id, slot.finish);
    return (
      <div className="project-job">
        <p>
          <b>{toldHere(recipe.name)}</b>{" "}
          {job.state === "claimed"
            ? t("project.inWork", {}, "Being prepared")
            : t("project.jobWaiting", {}, "Component job open. Accept it in Chat or at a Hall board.")}
        </p>
        {project.owner && (
          <HudButton
            disabled={pending}
            onPress={() => send({ action: "cancel_job", ...ref, job_id: job.id })}
          >
            {t("project.cancelJob", {}, "Cancel job")}
          </HudButton>
        )}
      </div>
    );
  }
  // Others see a job that exists, but asking for one is left to the owner.
  if (!project.owner) return null;
  // The supplies decide the kind of job. With nothing given, a volunteer is asked; with the first
  // material in, the helper is to work from the supplied stock.
  const mode = slot.supplied.length > 0 ? "customer" : "volunteer";
  // A customer job waits for the full supply: with 4 of 10 given the button is off, and the other
  // 6 turn it on. A volunteer job doesn't look at this.
  const isShort = slotRequirementProgress(slot).some(({ qty, supplied }) => supplied < qty);
  return (
    <HudButton
      disabled={pending || (mode === "customer" && isShort)}
      onPress={() => send({ action: "request_job", ...ref, mode })}
    >
      {mode === "customer"
        ? t("project.askEscrow", {}, "Ask using supplied stock")
        : t("project.askVolunteer", {}, "Ask for a volunteer")}
    </HudButton>
  );
}
