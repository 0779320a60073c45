import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { isHouseDoor, isUsable } from "@brindova/content/usables";
import { type Point, wrapWorldPoint } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { ChartThing } from "../../../maps/overview/chart";
import { doorwayTargetBox } from "../../../scene/reach";
import { lootRecords, nodeRecords } from "../../scene/finds";
import { ownCrew } from "../../scene/place";

/** What can be used on the home islands and ashore, as the chart shows it. */

/** `origin` is where the room lies in the world. */
export function chartThings(game: GameState, origin: Readonly<Point>): ChartThing[] {
  const found = new Map([
    ...nodeRecords(game).map(({ id, resource, variant }) => [id, nodePicture(resource, variant)] as const),
    ...lootRecords(game).map(({ id, kind, key }) => [id, `loot-${kind}-${key}`] as const),
  ]);
  const things = game.targets.flatMap((target): ChartThing | [] => {
    const picture = found.get(target.id) ?? pictureOf(target);
    if (!picture) return [];
    const { id, label, x, y, navigation } = target;
    const place = wrapWorldPoint(origin.x + x, origin.y + y);
    const door = isHouseDoor(target) ? doorOf(place) : undefined;
    return { id, label, picture, ...place, isGoal: navigation === "sea", door };
  });
  return [...things, ...cairnsOf(game, origin)];
}

const doorOf = (place: Point) => doorwayTargetBox(place, false);

/** A grown tree has three looks, a boulder two, and sea-glass one. */
const VARIANTS: Readonly<Record<string, number>> = { Vurozore: 3, Shorestone: 2, Vudadorov: 1 };

function nodePicture(resource: string, variant: number): string {
  return `resource-${resource}-${variant % (VARIANTS[resource] ?? 1)}`;
}

/** Nothing where something else shows it: buildings stand on their islands. */
function pictureOf({ id }: GameTarget): string | undefined {
  if (isUsable(id, "island-structure")) return undefined;
  const name = id.slice(id.indexOf(":") + 1);
  const node = nodeWith(name);
  return node?.resource === "Vudadorov" ? "loot-resource-Vudadorov" : `mechanism-${name}`;
}

const nodeWith = (name: string) =>
  HARBOUR_SHORE_LANDINGS.flatMap(({ nodes }) => nodes).find(({ id }) => id === name);

/** A cairn still stands there when it has been surveyed. */
function cairnsOf(game: GameState, origin: Readonly<Point>): ChartThing[] {
  const crew = ownCrew(game);
  const landing = HARBOUR_SHORE_LANDINGS.find(({ id }) => id === crew?.shoreDock?.landingId);
  if (!crew?.shoreDock || !landing) return [];
  const { clearing } = crew.shoreDock;
  return landing.nodes
    .filter(({ id, kind }) => kind === "survey" && !game.targets.some((target) => target.id.endsWith(id)))
    .map(({ id, dx, dy }) => ({
      id,
      picture: `mechanism-${id}`,
      ...wrapWorldPoint(origin.x + crew.x + clearing.x + dx, origin.y + crew.y + clearing.y + dy),
    }));
}
