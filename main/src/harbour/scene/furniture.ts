import type { Point } from "@brindova/content/world-geography/units";
import { t } from "../../i18n";
import { TABLE_SEAT } from "../../scene/interactionSpots";
import { takeSpot } from "./seat";
import type { SceneState } from "./state";

export type Furniture = "bed" | "cabinet" | "table";

interface FurnitureUse {
  label: string;
  /** In the units of the house, as the others. */
  place: Point;
  reach: number;
  /** Where one walks to use it. */
  approach: Point;
  use(state: SceneState): void;
}

/** The three pieces of a house that one can walk up to. */
export const FURNITURE_USES: Readonly<Record<Furniture, FurnitureUse>> = {
  bed: {
    label: "Rest in bed",
    place: { x: 48, y: 48 },
    reach: 120,
    approach: { x: 96, y: 64 },
    use: ({ model }) => model.onSleepBed?.(),
  },
  cabinet: {
    label: "Open storage cabinet",
    place: { x: 32, y: 136 },
    reach: 112,
    approach: { x: 66, y: 136 },
    use: openCabinet,
  },
  table: {
    label: TABLE_SEAT.label,
    place: { x: 210, y: 118 },
    reach: 95,
    approach: { x: 210, y: 124 },
    use: (state) => takeSpot(state, TABLE_SEAT),
  },
};

/** A guest's own cabinet stands at their home, and not here. */
function openCabinet({ model }: SceneState): void {
  const { you, worldStructures } = model.snapshot?.game ?? {};
  const house = worldStructures?.find(({ id }) => id === you?.surface?.structureId);
  if (!house || house.ownerId === you?.id) model.onOpenCabinet?.();
  else model.hint?.(t("scene.theirCabinet", { name: house.ownerName }, "This cabinet belongs to {{name}}."));
}
