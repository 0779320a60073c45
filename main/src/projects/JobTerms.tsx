/*
 * Lays out a job's terms: a heading, the inputs with their amounts, the resulting piece and a
 * sentence on whose stock is used. With a quote, the amounts come from its lines; without one,
 * from the slot's own inputs for the chosen finish. It sends nothing itself, and a caller can add
 * controls through `children`.
 */
import { projectSlotInputs, resolveProjectSlot } from "@brindova/content/home-projects/slots";
import { getMachine } from "@brindova/content/machines";
import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";
import type { ReactNode } from "react";
import { useI18n } from "../i18n";
import { machineName } from "../i18n/content-names";
import { toldHere } from "../i18n/told";
import { finishName } from "../inventory/crafting/joinery/plans";
import { ItemChip } from "../ui/ItemChip";
import { useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";

interface JobTermsProps {
  project: HomeProject;
  slot: HomeProjectSlot;
  /** At the machine one reads for whom it is, elsewhere at which machine it is made. */
  atStation?: boolean;
  /**
   * Shown as given, without a look at its expiry, so the caller has to hold back a quote that no
   * longer counts.
   */
  quote?: NonNullable<HomeProjectSlot["job"]>["quote"];
  children?: ReactNode;
}

/** What a job takes, what comes of it, and whose stock it uses. */
export function JobTerms({ project, slot, atStation = false, quote, children }: JobTermsProps) {
  const { t, material, beneficiary } = useProjectLabels();
  const { rtl } = useI18n();
  const { recipe } = resolveProjectSlot(slot.id, slot.finish);
  const isVolunteer = slot.job?.mode === "volunteer";
  const machine = getMachine(recipe.requiredMachine ?? "");
  // Without a known machine this is undefined, and the heading leaves the part out together with
  // its separator.
  const place = atStation ? beneficiary(project) : machine && machineName(t, machine.id, machine.name);
  // Tells where a volunteer's goods come from. A line with 2 in the backpack and 3 in the cabinet
  // gives "Backpack ×2 · Cabinet ×3", and a share of 0 is left out. Without a quote, or for other
  // modes, the text is empty.
  const shares = (itemId: string) => {
    const line = isVolunteer ? quote?.lines.find((one) => one.itemId === itemId) : undefined;
    if (!line) return "";
    const { backpack, cabinet } = line;
    return [
      backpack > 0 && t("project.backpackShare", { count: backpack }, "Backpack ×{{count}}"),
      cabinet > 0 && t("project.cabinetShare", { count: cabinet }, "Cabinet ×{{count}}"),
    ]
      .filter(Boolean)
      .join(" · ");
  };
  return (
    <section className="project-terms">
      <b>
        {[toldHere(recipe.name), slot.finish && finishName(t, slot.finish), place]
          .filter(Boolean)
          .join(" · ")}
      </b>
      <ul className="project-supplies">
        {(quote?.lines ?? projectSlotInputs(slot.id, slot.finish)).map(({ itemId, qty }) => (
          <li key={itemId}>
            <ItemChip compact itemId={itemId} name={material(itemId)} count={qty} />
            <small>{shares(itemId)}</small>
          </li>
        ))}
        <li>
          <span aria-hidden="true">{rtl ? "←" : "→"}</span>{" "}
          <ProjectArtwork piece={slot.id} finish={slot.finish} />
        </li>
      </ul>
      <p>
        {isVolunteer
          ? t("project.termsVolunteer", {}, "Your stock. Unused inputs return to you.")
          : t("project.termsEscrow", {}, "Project stock. Unused inputs return to contributors.")}
      </p>
      {children}
    </section>
  );
}
