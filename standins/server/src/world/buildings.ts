import { type MachineId, machinesOfBuilding } from "@brindova/content/machines";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import { type Names, ownerNameOf } from "./names";
import { nearest } from "./nearest";
import { type LivePlayer, outdoorPoint } from "./players";
import type { PlacedStructure } from "./records";
import { unsaved } from "./unsaved";
import { isPublic, type Moment, type World } from "./World";

/** What players are told of buildings. */

const MOST = 200;

/** The machines that stand in a finished building. The public ones have all; others begin with their first. */
export function machinesIn(structure: PlacedStructure): MachineId[] {
  if (structure.machines) return structure.machines;
  return machinesOfBuilding(structure.templateId)
    .filter(({ primary }) => primary || isPublic(structure))
    .map(({ id }) => id as MachineId);
}

interface Shown {
  centre: Point;
  record: WorldStructure;
  /** For its owner, if this is a house. */
  home?: WorldStructure;
  /** For those who have found it, if this is a World Gateway. */
  found?: WorldStructure;
}

const centreOf = ({ centre }: Shown): Point => centre;

/** Made once for each state of a building. */
const shownIn = unsaved(({ offers }: World) =>
  unsaved((nameOf: Names) =>
    unsaved((structure: PlacedStructure): Shown => {
      const record = recordOf(nameOf, structure);
      for (const { building } of offers.subjects) Object.assign(record, building?.(structure, nameOf));
      const isHouse = structure.templateId === "CABIN" && structure.complete;
      return {
        centre: siteCenter(structure),
        record,
        home: isHouse ? { ...record, isHome: true } : undefined,
        found: record.waygateName ? { ...record, waygateDiscovered: true } : undefined,
      };
    }),
  ),
);

const shownNow = unsaved(({ world }: Moment) => {
  const show = shownIn(world)(world.nameOf);
  return { town: world.town.map(show), others: world.record.structures.map(show) };
});

type PersonalView = (player: LivePlayer, record: WorldStructure) => Partial<WorldStructure>;

/** What of a building each player sees differently for a while, by its id. */
export const personalViewsOf = unsaved((_world: World) => new Map<string, PersonalView>());

/** The town and the World Gateways, however many others have built around, and of all others the nearest. */
export function buildingsFor(world: World, player: LivePlayer): WorldStructure[] {
  const { moment } = world;
  const views = personalViewsOf(world);
  const { town, others } = shownNow(moment);
  const place = outdoorPoint(player);
  const forAll = nearest(town, place, centreOf, MOST);
  const near = [...forAll, ...nearest(others, place, centreOf, MOST - forAll.length)];
  return near.map(({ record, home, found }) => {
    if (home && record.ownerId === player.account.id) return home;
    const view = views.get(record.id);
    if (view) return { ...record, ...view(player, record) };
    return found && player.record.waygates.includes(record.id) ? found : record;
  });
}

function recordOf(nameOf: Names, structure: PlacedStructure): WorldStructure {
  return {
    id: structure.id,
    templateId: structure.templateId as WorldStructure["templateId"],
    version: structure.version,
    x: structure.x,
    y: structure.y,
    rotation: structure.rotation as WorldStructure["rotation"],
    ownerId: structure.ownerId,
    ownerName: ownerNameOf(nameOf, structure),
    paid: structure.paid,
    paidStone: structure.paidStone,
    required: structure.required,
    workMs: Math.floor(structure.workMs),
    buildTimeMs: structure.buildTimeMs,
    complete: structure.complete,
  };
}
