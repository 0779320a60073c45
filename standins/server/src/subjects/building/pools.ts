/*
 * Lets players supply a finished pavilion together, for its next level or for single machines. A
 * gift is limited by what the pool still takes, settled with the player's goods and recorded under
 * the giver; the handler then stores either the fuller pool or the finished result. Giving and
 * storing are separate steps, so whoever calls `give` must write its gifts and makers to the
 * pavilion. The same pools are also shown to everyone, and a deleted account is taken out of them
 * here.
 */
import type { BuildingUpgrade } from "@brindova/content/buildings/ladders";
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import { BUILDING_TEMPLATE_IDS } from "@brindova/content/game/templates";
import {
  getMachine,
  hasMachines,
  type MachineId,
  machinesOfBuilding,
  machineWorldPosition,
  rotateOffset,
} from "@brindova/content/machines";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import type { Material } from "@brindova/rules/play/materials";
import { giveToPool, isPoolFull, type Pool, poolLines } from "@brindova/rules/play/pooling";
import { siteCenter } from "@brindova/rules/play/sites";
import { withCredit } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import { machinesIn } from "../../world/buildings";
import { makerOf } from "../../world/makers";
import type { Names } from "../../world/names";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { granted } from "../../world/settle";
import { stationAt } from "../../world/stations";
import type { Command, Reply, Use } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { passParts } from "./boundMaterials";
import { buildIn, changed, type Gifts, partsGiven, withGift } from "./gifts";
import { withMaker } from "./trust";

/** What many give to a crafting pavilion: for its next level, and for the machines that it lacks. */

const LAST_LEVEL = 5;
const MOST_SHOWN = 20;
const PAVILIONS = BUILDING_TEMPLATE_IDS.filter(hasMachines);
/** The board stands at the open front. In world units from the middle. */
const BOARD = { x: 0, y: 40 };

export const giveToLevel: Command<"BUILDING_UPGRADE_CONTRIBUTE"> = (world, player, request) => {
  // `stationAt` is asked for a pavilion again in each handler, as the structure id comes from the
  // request.
  const pavilion = stationAt(world, player, request.structure_id, PAVILIONS);
  const next = nextUpgrade(pavilion.templateId, pavilion.tier ?? 1);
  if (!next) throw new Refusal("INVALID_STATE", "This pavilion has reached its last level.");
  const pool = { required: upgradeCostItems(next), paid: pavilion.levelPool?.paid ?? {} };
  const materials = materialsOf(request.contributions);
  const { gifts, makers, reply } = give(world, player, pavilion, pool, materials, pavilion.levelPool);
  // Fullness is judged with the amounts after this gift, since `pool` still holds those from
  // before it.
  if (!isPoolFull({ ...pool, paid: gifts.paid })) {
    world.rebuild(pavilion, { levelPool: gifts, ...makers });
    return reply;
  }
  // Reaching the level clears the machine pools as well, so their gifts are handed to `buildIn`
  // together with the level's. Otherwise the record of who gave to an unfinished machine would go
  // with the pool.
  const full = buildIn(pavilion, gifts, ...Object.values(pavilion.machinePools ?? {}));
  world.rebuild(pavilion, { ...levelled(pavilion, next), ...makers, ...full });
  return { message: `${next.name}: this pavilion has reached Level ${next.tier}!` };
};

/** A pavilion of the second level has all of its machines. */
function levelled({ templateId }: PlacedStructure, { tier }: BuildingUpgrade): Partial<PlacedStructure> {
  const machines = machinesOfBuilding(templateId).map(({ id }) => id as MachineId);
  // Undefined clears both kinds of pool: the level has been paid for, and no machine is missing
  // any more.
  return { tier, machines, levelPool: undefined, machinePools: undefined };
}

export const giveToMachine: Command<"MACHINE_CONTRIBUTE"> = (world, player, request) =>
  addToMachine(world, player, request.structure_id, request.machine_id, materialsOf(request.contributions));

/** One player gives all that is still missing. */
export const buildMachine: Command<"MACHINE_BUILD"> = (world, player, { structure_id, machine_id }) => {
  const pavilion = stationAt(world, player, structure_id, PAVILIONS);
  // Only the open remainder is asked for: with 10 needed and 4 paid, the line is 6. Whether the
  // player can supply it is settled in `give`, as for any other gift.
  const lines = poolLines(machinePool(pavilion, machine_id), () => 0);
  const missing = lines.map(({ itemId, left }) => ({ itemId, qty: left }));
  return addToMachine(world, player, structure_id, machine_id, missing);
};

function addToMachine(
  world: World,
  player: LivePlayer,
  structureId: string,
  id: MachineId,
  materials: readonly Material[],
): Reply {
  const pavilion = stationAt(world, player, structureId, PAVILIONS);
  const pool = machinePool(pavilion, id);
  // The pool of this machine is taken apart from the others, so that a finished machine can drop
  // its own and leave the rest as they are.
  const { [id]: before, ...others } = pavilion.machinePools ?? {};
  const { gifts, makers, reply } = give(world, player, pavilion, pool, materials, before);
  if (!isPoolFull({ ...pool, paid: gifts.paid })) {
    world.rebuild(pavilion, { machinePools: { ...others, [id]: gifts }, ...makers });
    return reply;
  }
  const machines = [...machinesIn(pavilion), id];
  world.rebuild(pavilion, { machines, machinePools: others, ...makers, ...buildIn(pavilion, gifts) });
  return { message: `${getMachine(id)?.name} is ready to use!` };
}

function machinePool(pavilion: PlacedStructure, id: MachineId): Pool {
  // Looking among the missing machines refuses one that already stands as well as one that this
  // kind of pavilion doesn't have.
  const machine = missingMachines(pavilion).find((missing) => missing.id === id);
  if (!machine) throw new Refusal("INVALID_STATE", "That machine has no open bay here.");
  return { required: priceOf(machine.cost), paid: pavilion.machinePools?.[id]?.paid ?? {} };
}

function priceOf({
  Vurozore,
  Shorestone,
  Vudadorov,
}: { [Material in "Vurozore" | "Shorestone" | "Vudadorov"]: number }) {
  const price = { VUROZORE: Vurozore, SHORESTONE: Shorestone, VUDADOROV: Vudadorov };
  // Materials that cost nothing are dropped, so 5, 0 and 2 become a price of two lines and not
  // three.
  return Object.fromEntries(Object.entries(price).filter(([, qty]) => qty > 0));
}

function missingMachines(pavilion: PlacedStructure) {
  const standing: readonly string[] = machinesIn(pavilion);
  return machinesOfBuilding(pavilion.templateId).filter(({ id }) => !standing.includes(id));
}

function give(
  world: World,
  player: LivePlayer,
  pavilion: PlacedStructure,
  pool: Pool,
  materials: readonly Material[],
  before?: Gifts,
) {
  // Makes the gift and changes the player's goods and record, but not the pavilion.
  // `returnedGifts` is read before anything changes, and the same amounts are used for the
  // settlement and for the deduction at the end.
  const { account, record } = player;
  const { returnedGifts } = record;
  const maker = makerOf(world, player);
  const outcome = granted(giveToPool(maker, pool, materials, returnedGifts));
  // Counts what was really given, not what was asked for, and without regard to kind: 3 of one
  // material and 2 of another are 5 units for the maker.
  const units = outcome.given.reduce((sum, { qty }) => sum + qty, 0);
  const message = world.apply(player, outcome);
  const { gifts, stewardship } = withGift(before, maker, world.goodsOf(player), { materials: outcome.given });
  // The credit is added to the stewardship that `withGift` returned. Using the maker's earlier one
  // would lose what that step changed.
  record.stewardship = withCredit({ ...maker, stewardship }, outcome.credit);
  if (returnedGifts) record.returnedGifts = changed(returnedGifts, outcome.given, -1);
  return { gifts, makers: withMaker(pavilion, account.id, units), reply: { message } };
}

function materialsOf(contributions: readonly { item_id: string; qty: number }[]): Material[] {
  return contributions.map(({ item_id: itemId, qty }) => ({ itemId, qty }));
}

/** What everybody is told of a pavilion's pools. */
export function poolsOf(
  pavilion: PlacedStructure,
  nameOf: Names,
): Pick<WorldStructure, "upgradeProgress" | "machineProgress"> {
  const { templateId, tier = 1, complete, makers = {}, levelPool, machinePools = {} } = pavilion;
  // Unfinished sites and buildings without machines have no pools to show, and the empty object
  // adds no keys to the view.
  if (!complete || !hasMachines(templateId)) return {};
  const next = nextUpgrade(templateId, tier);
  // Sorted before it is cut, so the largest givers are the ones shown. With 25 makers, 20 are
  // listed while `contributorCount` still says 25.
  const topContributors = Object.entries(makers)
    .map(([accountId, { units }]) => {
      return { accountId, name: nameOf(accountId) ?? "", totalUnits: Math.min(units, 1_000_000) };
    })
    .sort((a, b) => b.totalUnits - a.totalUnits)
    .slice(0, MOST_SHOWN);
  // At level 5 the target stays 5 instead of becoming 6, and where no upgrade follows the required
  // amounts are empty. The level counts everyone who has helped the pavilion, whereas each machine
  // counts only those who gave to its present pool.
  return {
    upgradeProgress: {
      targetTier: Math.min(LAST_LEVEL, tier + 1) as 2 | 3 | 4 | 5,
      paid: { ...levelPool?.paid },
      required: next ? upgradeCostItems(next) : {},
      contributorCount: Object.keys(makers).length,
      topContributors,
    },
    machineProgress: missingMachines(pavilion).map(({ id, cost }) => {
      const { paid, from = {} } = machinePools[id as MachineId] ?? {};
      return {
        machineId: id as MachineId,
        paid: { ...paid },
        required: priceOf(cost),
        contributorCount: Object.keys(from).length,
      };
    }),
  };
}

/** The boards of the pavilions, and their empty bays. */
export const poolTargets = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => complete && hasMachines(templateId))
    .flatMap((pavilion) => {
      const centre = siteCenter(pavilion);
      // The board turns with the building. Unrotated, with the middle at (100, 100), it is at
      // (100, 140).
      const { dx, dy } = rotateOffset(BOARD.x, BOARD.y, pavilion.rotation);
      const board = { x: centre.x + dx, y: centre.y + dy };
      return [
        target(`building-upgrade:${pavilion.id}`, "Pavilion board", board),
        ...missingMachines(pavilion).map((machine) =>
          target(
            `machine-site:${pavilion.id}:${machine.id}`,
            `${machine.name} bay`,
            machineWorldPosition(pavilion, machine),
          ),
        ),
      ];
    }),
);

export const openPools: Use = (world, player, id) => {
  // Serves both kinds of target: `a:b` for a machine bay and plain `a` for the board both give
  // `a`. Nothing is given yet; the call to `stationAt` is there for its check, and the reply just
  // opens the panel.
  const [structureId] = id.split(":");
  stationAt(world, player, structureId, PAVILIONS);
  return { data: { open_panel: "pavilion_upgrade", structure_id: structureId } };
};

/** A deleted account is no maker any more. What it owned goes to whoever else gave most to it. */
export function forgetMaker(world: World, accountId: string): void {
  for (const structure of world.structures) {
    passParts(world, { ownerId: accountId, parts: partsGiven(structure, accountId) }, structure.ownerId);
    // The account is taken out before the heir is chosen. If it owned the building and the others
    // gave 40 and 25 units, the one with 40 inherits.
    const { [accountId]: maker, ...makers } = structure.makers ?? {};
    const [heir] = Object.keys(makers).sort((a, b) => makers[b].units - makers[a].units);
    if (heir && structure.ownerId === accountId) {
      // The parts are passed on while the structure still names its former owner, and only then
      // does the rebuild put the heir in that place.
      passParts(world, structure, heir);
      world.rebuild(structure, { makers, ownerId: heir });
    } else if (maker) world.rebuild(structure, { makers });
  }
}
