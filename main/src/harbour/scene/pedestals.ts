import { HANGING_GARDEN_FIXTURES } from "@brindova/content/expeditions/hanging-garden";
import { LANTERN_SHOAL_FIXTURES } from "@brindova/content/expeditions/lantern-shoal";
import { AFFINITY_PEDESTALS } from "@brindova/content/expeditions/observatory";
import type { CellPoint, ExpeditionStation } from "@brindova/content/expeditions/types";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";

/** What stands upright on an expedition, and is no wall to whoever walks there. */

const UPRIGHT = /^(?:garden|shoal|seed|bloom)-/;
/** In world units: nearer to its middle one stands in the stone. */
const INSIDE = 20;

const middles = (cells: readonly CellPoint[]) => cells.map(cellCenter);
const uprightOf = (stations: readonly ExpeditionStation[]) =>
  middles(stations.filter(({ id }) => UPRIGHT.test(id)).map(({ cell }) => cell));

/** Every layout of a place has them in the same cells. */
const PEDESTALS = {
  OBSERVATORY: middles(Object.values(AFFINITY_PEDESTALS)),
  LANTERN_SHOAL: uprightOf(LANTERN_SHOAL_FIXTURES[0].stations),
  HANGING_GARDEN: uprightOf(HANGING_GARDEN_FIXTURES[0].stations),
};

/** The one in which somebody stands. */
export function pedestalAt(
  { encounter }: Pick<GameState, "encounter">,
  place: Readonly<Point>,
): Point | undefined {
  if (!encounter) return undefined;
  return PEDESTALS[encounter.kind ?? "OBSERVATORY"].find((middle) => planeDistance(middle, place) < INSIDE);
}
