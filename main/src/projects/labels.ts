/*
 * Puts projects, slots, materials and directions into the player's language, and finds the picture
 * for a slot. useProjectLabels builds its functions around the current translator and hands over
 * English fallbacks from the tables here and in homeProjects. The functions below it use no hook,
 * so they can be called outside a component as well.
 */
import { projectBlueprintName } from "@brindova/content/home-projects/sites";
import { PROJECT_SLOTS, type ProjectSlotId } from "@brindova/content/home-projects/slots";
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { useI18n } from "../i18n";
import { nameOfItem } from "../i18n/item-names";
import { PROJECT_PIECE_ART, PROJECT_SLOT_LABELS } from "./homeProjects";

/** By rotation in degrees. */
export const FACING_NAMES: Readonly<Record<number, string>> = {
  0: "South",
  90: "West",
  180: "North",
  270: "East",
};

/** How projects, their places and their materials are called in the player's language. */
export function useProjectLabels() {
  // Handed back in the result too, so that a component needs only this one hook for its texts.
  const { t } = useI18n();
  // A project without a templateId is titled as a Chart House, in keeping with isChartHouse below.
  const title = ({ includesExpansion, upgradeHallId, templateId = "CHART_HOUSE" }: HomeProject) => {
    // The two expansion cases come before the template, or a hall with its expansion would be
    // titled by its template alone.
    if (includesExpansion) return t("project.expandedHallTitle", {}, "Hall with expansion");
    if (upgradeHallId) return t("project.hallExpansionTitle", {}, "Community Hall expansion");
    switch (templateId) {
      case "LOOKOUT_WALK":
        return t("project.lookoutWalk", {}, "Lookout Walk project");
      case "HOME_LOOKOUT":
        return t("project.homeLookout", {}, "Home Lookout project");
      case "COMMUNITY_HALL":
        return t("project.communityHallTitle", {}, "Community Hall project");
      default:
        return t("project.title", {}, "Chart House project");
    }
  };
  return {
    t,
    closeText: t("project.close", {}, "Close project"),
    title,
    /** As its owner calls it. */
    name: (project: HomeProject) => project.label ?? title(project),
    // The key is made from the slot's id, so each slot has a text of its own to translate.
    slot: (id: ProjectSlotId) => t(`project.slot.${id}`, {}, PROJECT_SLOT_LABELS[id]),
    material: (id: string) => nameOfItem(t, id),
    // Expects one of the four right angles that FACING_NAMES lists; 90, for one, falls back to
    // "West".
    turn: (rotation: number) => t(`project.direction.${rotation}`, {}, FACING_NAMES[rotation]),
    beneficiary: ({ beneficiaryKind, beneficiary: name }: HomeProject) =>
      beneficiaryKind === "NEIGHBOURHOOD"
        ? t("project.beneficiaryNeighbourhood", {}, "For neighbourhood")
        : t("project.beneficiary", { name }, "For {{name}}’s home"),
  };
}

/** Bindings are shown by the item itself. */
export function pieceArt(piece: ProjectSlotId | "house"): string | undefined {
  // The house is no slot and has no entry in the table. Slots go by their group, so all slots of
  // one group share a picture.
  const kind = piece === "house" ? piece : PROJECT_SLOTS[piece].group;
  return kind === "binding" ? undefined : PROJECT_PIECE_ART[kind];
}

export function isChartHouse({ templateId = "CHART_HOUSE" }: HomeProject): boolean {
  return templateId === "CHART_HOUSE";
}

export const blueprintName = ({ templateId }: HomeProject) => projectBlueprintName(templateId);
