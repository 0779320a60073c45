import { nextControls, partName } from "@brindova/content/expeditions/hall-guide";
import { OBSERVATORY_BAY_CELLS, OBSERVATORY_ROOM } from "@brindova/content/expeditions/observatory";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Point } from "@brindova/content/world-geography/units";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameState } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { holdControlStatus } from "../../engine3d/observatory/status";
import type { Translate } from "../../i18n";
import { bayIndexOf, routeOf, starSequence } from "../context/bays";
import { toUse } from "./toUse";

/** What a player in the Observatory does now, called as it is called where it stands. */
export function observatoryStep(
  t: Translate,
  { encounter, targets, you }: GameState,
  own: Readonly<Point>,
  now: number,
): string | undefined {
  if (!encounter || encounter.closed || (encounter.kind ?? "OBSERVATORY") !== "OBSERVATORY") return undefined;
  if (!isInHall(own)) return t("action.enterObservatory", {}, "Enter Observatory");
  const { bayNames, bayDependencies } = routeOf(encounter);
  const withStatus = <Lever extends Encounter["finale"]>(lever: Lever) => ({
    ...lever,
    status: holdControlStatus(lever, now),
  });
  const bays = encounter.bays.map((bay, index) => ({
    ...withStatus(bay),
    dependencies: bayDependencies[index] ?? [],
  }));
  const next = nextControls({ ...encounter, bays, finale: withStatus(encounter.finale), targets });
  const at = bayOf(encounter, you.id, own);
  const [meant] = targets
    .filter(({ id }) => id !== "observatory-door" && next.includes(id) && bayIndexOf(id) === at)
    .sort((one, other) => planeDistance(one, own) - planeDistance(other, own));
  if (meant) {
    const { id, label } = meant;
    // Its name says what to do with it.
    if (id.startsWith("relay-")) return label;
    return at !== undefined && id.startsWith("ratchet-")
      ? t(
          "observatory.hint3",
          {},
          "Solo: use the ratchet, wait until charged, open the bypass, wait for STABLE, then use the release brake.",
        )
      : toUse(t, partName(label, at === undefined ? "" : bayNames[at]));
  }
  const lever = at === undefined ? encounter.finale : encounter.bays[at];
  if (lever.holdAt > 0) return holdControlStatus(lever, now).text;
  const stars = at !== undefined && !encounter.bays[at].ordered && starSequence(encounter, at);
  return stars ? `${t("observatory.starDiagram", {}, "Revealed star diagram")} · ${stars}` : undefined;
}

function isInHall({ x, y }: Readonly<Point>): boolean {
  const { x: west, y: north, height } = OBSERVATORY_ROOM;
  return x >= west * MAZE_CELL_SIZE && y <= (north + height) * MAZE_CELL_SIZE;
}

/** The one whose coupling the player carries, else the nearest that is not done. Then the dome is left. */
function bayOf({ bays }: Encounter, playerId: string, own: Readonly<Point>): number | undefined {
  const carried = bays.findIndex(({ carrier }) => carrier === playerId);
  if (carried >= 0) return carried;
  const away = (index: number) => planeDistance(cellCenter(OBSERVATORY_BAY_CELLS[index]), own);
  const [nearest] = [...bays.keys()]
    .filter((index) => !bays[index].fitted)
    .sort((one, other) => away(one) - away(other));
  return nearest;
}
