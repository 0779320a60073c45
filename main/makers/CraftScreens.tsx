/*
 * Renders the crafting, cultivation and fitting screens from fixed sample data, with handlers that
 * do nothing, so no action alters that data. The workbench and the fittings go through
 * GoodsScreen, while cultivation opens its own dialog. Only the state of the cultivation and the
 * fitting target come from outside.
 */
import type { CultivationProfile } from "@brindova/protocol/families/cultivation";
import { CultivationDialog } from "../src/inventory/cultivation/CultivationDialog";
import type { CultivationProps } from "../src/inventory/cultivation/station";
import type { RegionalFittingShelfProps } from "../src/inventory/fittings/RegionalFittingShelf";
import { GoodsScreen } from "./GoodsScreen";

const ignore = () => {};
/**
 * Spread into both joinery and technical, which add their own view. The cast to never turns off
 * type checking for the footing, so a change in the shape of parts is not noticed there.
 */
const shelf = {
  pending: false,
  send: ignore,
  parts: [
    { id: "frame-1", item: "FRAME", variant: "straight" } as const,
    { id: "footing-1", item: "FOOTING", variant: "stone" } as never,
  ],
};

/** A Timber Workbench, as a skilled joiner sees it. */
export function WorkbenchScreen() {
  return (
    <GoodsScreen
      tab="craft"
      onlineMode
      craft={{
        onCraft: ignore,
        onCraftQuote: ignore,
        onCreatorCraft: ignore,
        activeMachine: "MACHINE_WORKBENCH",
        stationTier: 2,
        joinery: {
          ...shelf,
          view: {
            rank: 2,
            lessons: ["painted", "bowed"],
            toolkit: { id: "kit", cap: 2 },
            accomplishments: ["first-preparation", "first-component", "first-installed-output"],
            configuredFrames: [{ id: "1", shape: "bowed", finish: "ochre" }],
          },
        },
        technical: { ...shelf, practice: "masonry", view: { rank: 1, accomplishments: ["first-component"] } },
      }}
    />
  );
}

/**
 * Kept outside the component, so the dialog gets the same object on each render.
 */
const profile: CultivationProfile = {
  lessons: ["planting", "hybrids"],
  patterns: ["sea-aster", "sunfoil"],
  placedCount: 2,
  accomplishments: { "first-preparation": "1", "first-component": "2", "first-installed-output": "3" },
  beds: [{ id: "bed", technique: "flowers", inputs: { TIMBER: 2 } }],
  flowers: [
    { id: "1", kind: "sea-aster" },
    { id: "2", kind: "sunfoil" },
  ],
  expertise: { rank: 1, accomplishments: [] },
};

export function CultivationScreen({ cultivation }: Pick<CultivationProps["structure"], "cultivation">) {
  // The id is fixed; another stage is shown by passing a different cultivation.
  const structure = { id: "bench", cultivation };
  return (
    <CultivationDialog
      profile={profile}
      structure={structure}
      pending={false}
      onAction={ignore}
      onClose={ignore}
    />
  );
}

/** A plot under a windbreak, or a lookout. */
export function FittingScreen({ target }: Pick<RegionalFittingShelfProps, "target">) {
  const fitting = { target, onFit: ignore, onUnfit: ignore, onSurvey: ignore };
  // The target's template picks the tab: FARM_PLOT opens farm_plot, anything else fittings.
  return <GoodsScreen tab={target.templateId === "FARM_PLOT" ? "farm_plot" : "fittings"} fitting={fitting} />;
}
