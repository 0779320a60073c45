/*
 * Describes lessons that are held at a machine and earn a chart scroll: what a player needs for
 * each, the question with its options, and the reward. The list of ids sets the order of
 * CHART_DEMONSTRATIONS, and its literal types oblige the table to have a row for each id.
 * chartDemonstrationsForMachine then picks from the ordered list, so its results keep that order.
 */
import type { BuildingTemplateId } from "./game/templates";
import type { MachineId } from "./machines";
import { type Ingredient, needs } from "./recipes/types";
import type { ScrollMilestone } from "./scrolls/types";
import { table } from "./table";

export interface LessonOption {
  id: string;
  label: string;
  summary: string;
}

/** A lesson at a machine that earns a chart scroll. */
export interface ChartDemonstration {
  /**
   * Repeats the key of the row in CHART_DEMONSTRATIONS_BY_ID; nothing in the types holds the two
   * together, so change both.
   */
  id: string;
  title: string;
  scrollId: string;
  /** A milestone that counts as having done it. */
  milestoneKey: ScrollMilestone;
  minLevel: number;
  requiredMachine: MachineId;
  /** The player has completed one of these. */
  requiredStructureTemplates: readonly BuildingTemplateId[];
  /**
   * Written by hand to match the templates above, under other names where these differ: TELESCOPE
   * appears as Lookout Tower and CABIN as House. Adding a template means rewording this too.
   */
  requiredStructureSummary: string;
  inputs: readonly Ingredient[];
  lessonSeed: string;
  lessonTitle: string;
  lessonPrompt: string;
  lessonOptions: readonly LessonOption[];
  /**
   * Has to equal the id of one of lessonOptions. The compiler cannot tell, since both are plain
   * strings, and without a match no option would be the valid one.
   */
  validOptionId: string;
  xpReward: number;
}

/**
 * The const assertion keeps the ids as literal types for ChartDemonstrationId; a shallow freeze is
 * enough, as the entries are strings.
 */
export const CHART_DEMONSTRATION_IDS = Object.freeze(["wakeglass_navigation", "deep_coast_loadout"] as const);

export type ChartDemonstrationId = (typeof CHART_DEMONSTRATION_IDS)[number];

export const CHART_DEMONSTRATIONS_BY_ID = table<Record<ChartDemonstrationId, ChartDemonstration>>({
  wakeglass_navigation: {
    id: "wakeglass_navigation",
    title: "Wakeglass Optical Navigation Demonstration",
    scrollId: "SCROLL_CHART_WAKEGLASS",
    milestoneKey: "OBSERVATORY_FIRST_COMPLETE",
    minLevel: 12,
    requiredMachine: "MACHINE_OPTICS",
    requiredStructureTemplates: ["LANTERN", "TELESCOPE", "CHART_HOUSE", "WAYBOARD"],
    requiredStructureSummary:
      "One completed navigation installation you built (Lantern, Lookout Tower, Chart House, or Wayboard)",
    inputs: needs({ LENSPANE: 2, TIMBER: 2, REEDBINDING: 1 }),
    lessonSeed: "wakeglass-optical-v1",
    lessonTitle: "Free Optical Configuration Lesson",
    lessonPrompt: "Which optical assembly holds a true coastal bearing without blinding nearby craft?",
    lessonOptions: [
      {
        id: "focused-beam-bearing",
        label: "Baffled Lenspane + Sighted Timber Bearing",
        summary: "Collimates two structural panes inside a braced timber housing with reed lashing.",
      },
      {
        id: "unbaffled-glare",
        label: "Unbaffled Open Mirror Ring",
        summary: "Scatters raw glare across the cove and loses its bearing line in coastal mist.",
      },
      {
        id: "unbraced-mast",
        label: "Unbraced Single-Pane Mast Cap",
        summary: "Flexes in harbour crosswinds and shifts calibration after every squall.",
      },
    ],
    validOptionId: "focused-beam-bearing",
    xpReward: 95,
  },
  deep_coast_loadout: {
    id: "deep_coast_loadout",
    title: "Deep Coast Route-Kit Planning Demonstration",
    scrollId: "SCROLL_CHART_DEEP_COAST",
    milestoneKey: "DEEP_COAST_FIRST_COMPLETE",
    minLevel: 15,
    requiredMachine: "MACHINE_WORKBENCH",
    requiredStructureTemplates: ["CABIN", "WORKSHOP", "BOATHOUSE"],
    requiredStructureSummary:
      "One completed personal homestead or craft structure (House, Workshop, or Boathouse)",
    inputs: needs({ SEASONED_PLANK: 3, REEDBINDING: 2, COASTAL_FIBER: 2, SEASALT_RATION: 1 }),
    lessonSeed: "deep-coast-loadout-v1",
    lessonTitle: "Free Payload & Accessibility Planning Lesson",
    lessonPrompt:
      "Which Deep Coast route-kit layout balances heavy coastal loads and safe stamina rest margins?",
    lessonOptions: [
      {
        id: "balanced-harness-rest",
        label: "Cross-Braced Frame + Accessible Handholds & Ration Margin",
        summary:
          "Distributes stone weight evenly across seasoned planks, reed lashing, and planned rest rations.",
      },
      {
        id: "overloaded-single-strap",
        label: "Single-Shoulder Overpacked Sling",
        summary: "Strains one side, blocks easy reach to straps, and leaves zero stamina margin.",
      },
      {
        id: "unmarked-rush-pack",
        label: "Unbraced Rush Bundle (No Provisions)",
        summary: "Drops rations and lashing for raw bulk, tiring the carrier before reaching deep coast.",
      },
    ],
    validOptionId: "balanced-harness-rest",
    xpReward: 120,
  },
});

/** In the order in which they are offered. */
export const CHART_DEMONSTRATIONS: readonly ChartDemonstration[] = Object.freeze(
  CHART_DEMONSTRATION_IDS.map((id) => CHART_DEMONSTRATIONS_BY_ID[id]),
);

export function chartDemonstrationsForMachine(machineId: string): ChartDemonstration[] {
  // Any string is accepted, and an unknown machine gives an empty list. MACHINE_OPTICS gives the
  // wakeglass lesson alone, MACHINE_WORKBENCH the deep coast one. The array is new on each call,
  // but its entries are shared with CHART_DEMONSTRATIONS.
  return CHART_DEMONSTRATIONS.filter(({ requiredMachine }) => requiredMachine === machineId);
}
