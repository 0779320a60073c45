/*
 * Draws the supplies of one project slot: the items still to be gathered, the finish of a frame
 * slot for the owner, and whatever the player put in. The slot and the pending flag come in as
 * props and are passed down to the two smaller components, which send their requests through
 * useProjectSend. Choices made here stay local until a button is pressed, and the slot itself is
 * never altered on this side.
 */
import { PAINT_FINISHES, type PaintFinish } from "@brindova/content/crafting/joinery";
import { useOwnGoods } from "../harbour/shell/useOwnGoods";
import { finishName } from "../inventory/crafting/joinery/plans";
import { PickField, usePick } from "../ui/choices";
import { HudButton } from "../ui/HudButton";
import { ItemChip } from "../ui/ItemChip";
import { projectRef } from "./homeProjects";
import { useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";
import type { SlotProps } from "./SlotSupply";
import { gatheringEstimate, groupOf } from "./slots";
import { useProjectSend } from "./useProject";

/** What is still to be gathered, and what the player gave. */
export function SuppliesReview({ project, slot, pending, toggle }: SlotProps) {
  const { t, material } = useProjectLabels();
  // The estimate is worked out from the whole project and the player's goods, without the slot, so
  // the list is the same whichever slot is open.
  const estimate = gatheringEstimate(project, useOwnGoods());
  return (
    <>
      {estimate.length > 0 && (
        <section>
          <h3>{t("project.materialSources", {}, "Gathering estimate")}</h3>
          <ul className="project-supplies">
            {estimate.map(({ itemId, qty }) => (
              <li key={itemId}>
                <ItemChip compact itemId={itemId} name={material(itemId)} count={qty} />
              </li>
            ))}
          </ul>
        </section>
      )}
      {project.owner && groupOf(slot) === "frame" && (
        <FrameFinish project={project} slot={slot} pending={pending} />
      )}
      <OwnSupplies project={project} slot={slot} pending={pending} />
      <div className="item-actions">{toggle}</div>
    </>
  );
}

/**
 * A withdrawal names one allocation by its id, not by its item, so two gifts of the same item stay
 * apart. One gift is shown as a chip, several as a picker.
 */
function OwnSupplies({ project, slot, pending }: Omit<SlotProps, "toggle">) {
  const { t, material } = useProjectLabels();
  const send = useProjectSend();
  const [gift, pickGift] = usePick(slot.own);
  // This return has to stay below the hooks, since React needs them called in the same order on
  // each render.
  if (!gift) return null;
  const item = material(gift.itemId);
  return (
    <div className="project-job">
      {slot.own.length > 1 ? (
        <PickField
          label={t("project.ownSupplies", {}, "Your supplies")}
          options={slot.own.map(({ id, itemId, qty }) => ({ id, label: `${material(itemId)} ×${qty}` }))}
          picked={gift.id}
          pick={pickGift}
        />
      ) : (
        <ItemChip itemId={gift.itemId} name={item} count={gift.qty} />
      )}
      <HudButton
        aria-label={t("project.withdrawItem", { item }, "Withdraw {{item}}")}
        disabled={pending}
        onPress={() => send({ action: "withdraw", ...projectRef(project), allocation_id: gift.id })}
      >
        {t("project.withdraw", {}, "Withdraw")}
      </HudButton>
    </div>
  );
}

/**
 * Option id that stands for no paint. It stays inside this component: it turns into undefined for
 * comparing and into null for sending.
 */
const NATURAL = "natural";
const PAINTS = Object.keys(PAINT_FINISHES) as PaintFinish[];

/**
 * The SEACLAY line appears only when the choice crosses between painted and natural: natural to a
 * paint shows +1, a paint to natural shows −1, and one paint to another shows nothing. A fitted
 * slot loses the button, and its picker is disabled.
 */
function FrameFinish({ project, slot, pending }: Omit<SlotProps, "toggle">) {
  const { t, material } = useProjectLabels();
  const send = useProjectSend();
  const finishes = [
    { id: NATURAL, label: t("project.naturalFinish", {}, "Natural") },
    ...PAINTS.map((id) => ({ id, label: finishName(t, id) })),
  ];
  // An unpainted slot has to be given as NATURAL here, because the options know no empty id.
  const [choice, choose] = usePick(finishes, slot.finish ?? NATURAL);
  // Turns the option id back into the form that slot.finish has, so the button below can compare
  // the two directly and stay disabled while nothing would change.
  const finish = choice && choice.id !== NATURAL ? (choice.id as PaintFinish) : undefined;
  // One of the three is enough: a ready part, a single supplied entry or a job. It changes only
  // the wording of the button, which then tells that pledges go back; the request is the same.
  const isBegun = slot.ready || slot.supplied.length > 0 || slot.job !== undefined;
  return (
    <div className="project-job">
      <PickField
        label={t("project.frameFinish", {}, "Frame finish")}
        options={finishes}
        picked={choice?.id}
        disabled={slot.fitted}
        pick={choose}
      />
      <ProjectArtwork piece={slot.id} finish={finish} />
      {Boolean(finish) !== Boolean(slot.finish) && (
        <p>
          {finish ? "+" : "−"}1 {material("SEACLAY")}
        </p>
      )}
      {!slot.fitted && (
        <HudButton
          disabled={pending || finish === slot.finish}
          onPress={() =>
            send({ action: "configure", ...projectRef(project), slot: slot.id, finish: finish ?? null })
          }
        >
          {isBegun
            ? t("project.requoteFinish", {}, "Return pledges and change")
            : t("project.applyFinish", {}, "Use finish")}
        </HudButton>
      )}
    </div>
  );
}
