import { randomUUID } from "node:crypto";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { isFarFromCove } from "@brindova/content/open-land";
import { randomSpawnPoint } from "@brindova/content/shorelines";
import { regionAt } from "@brindova/content/world-geography/coast";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { distanceToFootprint } from "@brindova/rules/game/beside";
import { structureDoor, walkableNear } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isClearOfScenery } from "@brindova/rules/locomotion/scenery-guards";
import { Refusal } from "../../refusal";
import { placeBeside } from "../../world/aside";
import { areApart } from "../../world/blocks";
import { isOutside, type LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { poseOf } from "../dragons/poses";

/**
 * Doors that stand open for five minutes between where a player was and their house, or the shore where everybody begins:
 * nobody without a house is stranded where others took them.
 */

const OPEN_MS = 5 * 60_000;
const ARCH_AWAY = 88;
const APPROACH = 44;
const ANGLES = 16;
/** Two arches side by side. */
const APART = 100;
/** Of the stone on which an arch stands. */
const STONE_M = 2.2;
/** From the middle of a dragon, which an arch would hide. */
const BESIDE_DRAGON = 110;
/** How far behind somebody a house would hide them. */
const BEHIND = [40, 80, 120];

interface Gate {
  arch: Point;
  /** Right before it. */
  approach: Point;
  angle: number;
}

export interface HomePortal {
  id: string;
  ownerId: string;
  creator: string;
  access: "private" | "public";
  openedAt: number;
  expiresAt: number;
  field: Gate;
  home: Gate;
}

export class Portals {
  readonly #open = new Map<string, HomePortal>();

  of(ownerId: string): HomePortal | undefined {
    const portal = this.#open.get(ownerId);
    if (!portal || portal.expiresAt > Date.now()) return portal;
    this.#open.delete(ownerId);
    return undefined;
  }

  summon(world: World, player: LivePlayer, access: HomePortal["access"]): HomePortal {
    const { account, record } = player;
    if (!isOutside(player)) throw new Refusal("INVALID_STATE", "Step outside to open a portal.");
    const house = world.homeOf(account.id);
    if (!house && !isFarFromCove(record.position)) {
      throw new Refusal("INVALID_STATE", "Build your House first.");
    }
    const dragons = STARTER_ISLAND_DRAGONS.map((dragon) => poseOf(world, dragon));
    const field = gateNear(world, record.position, { dragons });
    const end = house ? structureDoor(house).door : placeBeside(world, randomSpawnPoint());
    const home = field && gateNear(world, end, { dragons, otherArch: field.arch });
    if (!field || !home) throw new Refusal("INVALID_PLACEMENT", "There is no room for a portal here.");
    const now = Date.now();
    const portal: HomePortal = {
      id: randomUUID(),
      ownerId: account.id,
      creator: account.characterName,
      access,
      openedAt: now,
      expiresAt: now + OPEN_MS,
      field,
      home,
    };
    this.#open.set(account.id, portal);
    return portal;
  }

  dismiss(ownerId: string, portalId: string): void {
    if (this.of(ownerId)?.id !== portalId) throw new Refusal("NOT_FOUND", "That portal has closed.", 404);
    this.#open.delete(ownerId);
  }

  /** The owner's account is deleted, and the house with it. */
  forget(ownerId: string): void {
    this.#open.delete(ownerId);
  }

  /** What a player sees of them. */
  targetsFor(world: World, player: LivePlayer): GameTarget[] {
    return this.#visibleTo(world, player).flatMap((portal) =>
      (["field", "home"] as const).map((side) => targetOf(portal, side)),
    );
  }

  /** Where somebody comes out who steps into an arch. */
  cross(world: World, player: LivePlayer, id: string, side: string): Point {
    const { record } = player;
    const portal = this.#visibleTo(world, player).find((open) => open.id === id);
    const [from, to] = side === "home" ? [portal?.home, portal?.field] : [portal?.field, portal?.home];
    if (!from || !to) throw new Refusal("NOT_FOUND", "That portal has closed.", 404);
    if (!isOutside(player) || planeDistance(from.arch, record.position) > ARCH_AWAY * 1.5) {
      throw new Refusal("OUT_OF_REACH", "Walk up to the portal.");
    }
    return to.approach;
  }

  /** Public ones don't lead players to the home of somebody from whom a block keeps them apart. */
  #visibleTo({ record: { players } }: World, { account, record }: LivePlayer): HomePortal[] {
    const isOpenTo = ({ ownerId, access }: HomePortal) =>
      ownerId === account.id || (access === "public" && !areApart(players[ownerId], record));
    return [...this.#open.keys()].flatMap((ownerId) => this.of(ownerId) ?? []).filter(isOpenTo);
  }
}

function targetOf(portal: HomePortal, side: "field" | "home"): GameTarget {
  const { id, access, openedAt, expiresAt, creator } = portal;
  const { arch, approach, angle } = portal[side];
  return {
    id: `home-portal:${id}:${side}`,
    label: `${creator}’s Home Portal`,
    ...arch,
    action: "PORTAL",
    portal: { access, openedAt, expiresAt, side, creator, angle, approach, region: regionAt(arch.x, arch.y) },
  };
}

/**
 * A portal is seen over the shoulder of whoever opens it, so it stands where nothing is behind them: beside a house
 * and not before its door, and in no rock, tree or dragon, if that can be.
 */
export function gateNear(
  { structures }: Pick<World, "structures">,
  from: Point,
  { dragons = [], otherArch }: { dragons?: readonly Point[]; otherArch?: Point } = {},
): Gate | undefined {
  const isFree = walkableNear(structures, from);
  const beds = structures.filter(({ templateId }) => templateId === "FARM_PLOT");
  const isOffBeds = (arch: Point, awayM: number) =>
    beds.every((bed) => distanceToFootprint(arch, bed) > awayM * UNITS_PER_METRE);
  const gates = Array.from({ length: ANGLES }, (_, turn) => {
    const angle = (turn / ANGLES) * 2 * Math.PI;
    const at = (distance: number) => ({
      x: Math.round(from.x + distance * Math.sin(angle)),
      y: Math.round(from.y + distance * Math.cos(angle)),
    });
    const arch = at(ARCH_AWAY);
    const isSeen = BEHIND.every((distance) => isFree(at(-distance)));
    const isClear =
      dragons.every((dragon) => planeDistance(dragon, arch) >= BESIDE_DRAGON) &&
      isOffBeds(arch, STONE_M) &&
      isClearOfScenery(structures, arch, STONE_M);
    // Where a door has fields all around, the portal still opens.
    const worth = 4 * Number(isOffBeds(arch, 0)) + 2 * Number(isClear) + Number(isSeen);
    return { arch, approach: at(ARCH_AWAY - APPROACH), angle, worth };
  }).filter(({ arch, approach }) => {
    const isApart = !otherArch || planeDistance(arch, otherArch) >= APART;
    return isApart && isFree(arch) && isFree(approach);
  });
  const [gate] = gates.sort((one, other) => other.worth - one.worth);
  return gate && { arch: gate.arch, approach: gate.approach, angle: gate.angle };
}
