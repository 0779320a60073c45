import { USUAL_REACH } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import { dismantleDurationMs, dismantleTargetId } from "@brindova/rules/game/dismantling";
import { refundSite, siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { harvestRipe } from "../farming/stations";
import { isLivingAtSea } from "../formation/atlas";
import { siteAtHome, takeDown as takeDownAtHome } from "../formation/plots";
import { harvestGrown } from "../garden/work";
import { layOnGround } from "../ground/things";
import { salvageToDepot } from "../guilds/chapterhouse";
import { requireOther } from "../hearts/works";
import { sendFittedHome } from "../trade/claims";
import { takeBoundBack } from "./boundMaterials";
import { materialsIn } from "./fitted";
import { paidByOwner, partsGiven } from "./gifts";
import { infrastructureOf } from "./infrastructure";
import { ownStructureBeside } from "./own";
import { isInTrust } from "./trust";

/** A slow page sends its steps in bursts. */
const MOST_SILENCE_MS = 3000;

/** Begins it. It goes on as long as the player's steps name the building, and letting go leaves it standing. */
export const dismantle: Command<"BUILD_DISMANTLE"> = (world, player, { structure_id: id }) => {
  if (isLivingAtSea(player)) {
    const site = { id, ...siteAtHome(world, player, id) };
    return holdOn(world, player, site, () => takeDownAtHome(world, player, id).message);
  }
  const structure = removable(world, player, id);
  const { templateId } = structure;
  const site = { id, templateId, place: siteCenter(structure) };
  return holdOn(world, player, site, () => takeDown(world, player, id));
};

interface HeldSite {
  id: string;
  templateId: string;
  place: Point;
}

/** `finish` takes it down and says so. */
function holdOn(
  world: World,
  player: LivePlayer,
  { id, templateId, place }: HeldSite,
  finish: () => string | undefined,
): Reply {
  const startedAt = Date.now();
  const durationMs = dismantleDurationMs(templateId);
  let workedMs = 0;
  let silentMs = 0;
  let lastStep = player.acknowledgedInput;
  player.work = {
    targetId: dismantleTargetId(id),
    power: "DISMANTLE",
    held: id,
    startedAt,
    endsAt: startedAt + durationMs,
    place,
    reach: USUAL_REACH,
    advance(ms) {
      workedMs += ms;
      silentMs = lastStep === player.acknowledgedInput ? silentMs + ms : 0;
      lastStep = player.acknowledgedInput;
      if (silentMs > MOST_SILENCE_MS) return true;
      if (workedMs < durationMs) return false;
      const word = wordOf(finish);
      // It may also tell of a harvest, and of what found no room.
      world.tell(player, word, Math.max(4000, 40 * word.length));
      return true;
    },
  };
  player.record.stateVersion++;
  return {};
}

/** The command was answered long ago, so a refusal is told like any news. */
function wordOf(finish: () => string | undefined): string {
  try {
    return finish() ?? "";
  } catch (error) {
    if (error instanceof Refusal) return error.message;
    throw error;
  }
}

function takeDown(world: World, player: LivePlayer, id: string): string {
  return clear(world, player, removable(world, player, id));
}

/** Gives back what is in a building, and removes it. */
function clear(world: World, player: LivePlayer, structure: PlacedStructure): string {
  const { record } = player;
  const { parts = [], templateId } = structure;
  if (templateId === "GUILD_CHAPTERHOUSE") {
    salvageToDepot(world, structure);
    world.remove([structure]);
    return "Dismantled the Chapterhouse. Half its materials are in the Guild Depot.";
  }
  // Without room for the harvest the bed stays.
  const harvested = harvestRipe(world, player, structure) ?? harvestGrown(world, player, structure);
  const { pendingClaims } = record;
  const { toGround, ...outcome } = refundSite(world.goodsOf(player), {
    ...structure,
    ...paidByOwner(structure),
  });
  const message = [harvested, world.apply(player, outcome)].filter(Boolean).join(" ");
  record.commissioned = infrastructureOf(world, player).commissioned;
  world.remove([structure]);
  // Not before: the cabinet closes with the last House.
  const from = { sourceKey: `building:${structure.id}`, reason: "fitting_removed" };
  const given = new Set(partsGiven(structure).map(({ id }) => id));
  const own = parts.filter(({ id }) => !given.has(id));
  sendFittedHome(world, player, { parts: own, goods: materialsIn(structure) }, from);
  for (const resource of ["Vurozore", "Shorestone", "Vudadorov"] as const) {
    const qty = toGround[resource];
    const bound = takeBoundBack(player, structure, resource, qty);
    if (qty > 0)
      layOnGround(world, { kind: "resource", resource, qty }, record.position, player.account.id, { bound });
  }
  // What stood in it or around it came back as well. It is not what the message has just said lies on the ground.
  return record.pendingClaims === pendingClaims ? message : `${message} The rest waits until you have room.`;
}

function removable(world: World, player: LivePlayer, id: string): PlacedStructure {
  const structure = ownStructureBeside(world, player, id);
  const isVisited = [...world.players.values()].some(({ record }) => record.surface?.structureId === id);
  if (isVisited) throw new Refusal("INVALID_STATE", "Visitors must leave first.");
  requireOther(player, structure);
  if (isInTrust(structure)) throw new Refusal("INVALID_STATE", "Protected by Public Trust.");
  return structure;
}
