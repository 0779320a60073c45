import { dragonRoamPosition } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS, type WorldNpcDefinition } from "@brindova/content/dragons/roster";
import type { Point } from "@brindova/content/world-geography/units";
import type { NpcSpoor } from "@brindova/protocol/encounter";
import { isDryLand, restingPlaceOf } from "./rest";

/** The marks that lead to dragons. The newer a mark, the nearer its dragon. */

/** How often a dragon comes home, each time along another way. */
const OUTING_MS = 150_000;
const MARKS_OF_OUTING = 5;
/** The way home, as a share of the radius in which the dragon roams. */
const LONGEST_WAY = 0.6;
/** Each way home lies this far round from the last, so that none is like another for long. */
const TURN_RAD = 2.4;
const FARTHEST_BANK = 800;

type Spot = Point & { headingRad: number };

const [ROVER, ...RESTING] = STARTER_ISLAND_DRAGONS;

let known: { outing: number; marks: readonly NpcSpoor[] } = { outing: -1, marks: [] };

/** All that can be found at a time. `roamMs` is the first dragon's time on its loop. */
export function spoorAt(now: number, roamMs: number): NpcSpoor[] {
  const outing = Math.floor(now / OUTING_MS);
  if (known.outing !== outing) {
    const marks = RESTING.flatMap((dragon, index) =>
      [outing, outing - 1, outing - 2].flatMap((each) => wayHome(dragon, index, each)),
    );
    known = { outing, marks };
  }
  return [...roverTrail(now, roamMs), ...known.marks].filter(({ expiresAt }) => expiresAt > now);
}

function wayHome(dragon: WorldNpcDefinition, index: number, outing: number): NpcSpoor[] {
  const home = restingPlaceOf(dragon);
  const { territory, behavior } = dragon;
  const angle = (outing + index) * TURN_RAD;
  return Array.from({ length: MARKS_OF_OUTING }, (_, steps) => steps + 1).flatMap((steps) => {
    const distance = (steps / MARKS_OF_OUTING) * LONGEST_WAY * territory.roamRadiusWu;
    const spot = onLandBeside(home, angle, distance);
    if (!spot) return [];
    const { x, y } = spot;
    const headingRad = Math.atan2(home.x - x, home.y - y);
    return mark(dragon, { x, y, headingRad }, outing * OUTING_MS - steps * behavior.spoorIntervalMs);
  });
}

/** Water keeps no marks: a dragon that swims leaves them on the bank. */
function onLandBeside(home: Readonly<Point>, angle: number, distance: number): Point | undefined {
  for (let aside = 0; aside <= FARTHEST_BANK; aside += 40) {
    for (const across of [aside, -aside]) {
      const x = Math.round(home.x + Math.cos(angle) * distance - Math.sin(angle) * across);
      const y = Math.round(home.y + Math.sin(angle) * distance + Math.cos(angle) * across);
      if (isDryLand({ x, y })) return { x, y };
    }
  }
  return undefined;
}

/** The first dragon's marks lie where it walked last. */
function roverTrail(now: number, roamMs: number): NpcSpoor[] {
  const { spoorIntervalMs, spoorTtlMs } = ROVER.behavior;
  const newest = Math.floor(roamMs / spoorIntervalMs);
  return Array.from({ length: Math.floor(spoorTtlMs / spoorIntervalMs) }, (_, back) => {
    const passedAt = (newest - back) * spoorIntervalMs;
    const { x, y, yawRad } = dragonRoamPosition(passedAt);
    const left = mark(ROVER, { x, y, headingRad: yawRad }, Math.round(now - (roamMs - passedAt)));
    return { ...left, id: `${ROVER.slug}:${passedAt}` };
  });
}

function mark({ id, slug, behavior }: WorldNpcDefinition, spot: Spot, createdAt: number): NpcSpoor {
  return {
    id: `${slug}:${createdAt}`,
    npcId: id,
    kind: behavior.spoorKind as NpcSpoor["kind"],
    label: behavior.spoorLabel,
    ...spot,
    createdAt,
    expiresAt: createdAt + behavior.spoorTtlMs,
  };
}
