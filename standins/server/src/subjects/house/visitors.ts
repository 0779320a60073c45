import type { HomePrivacy } from "@brindova/content/guilds";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { comeOut } from "../../world/aside";
import { areApart } from "../../world/blocks";
import { guildOf } from "../../world/guild";
import { ownerNameOf } from "../../world/names";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { SIGHT, target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { houseAround } from "../floors/home";
import { areFriends } from "../friends/friendships";

/** Whom players let into their houses. */

declare module "../../world/records" {
  interface PlayerRecord {
    /** The door is closed to visitors for now. */
    visitsPaused?: boolean;
  }
}

const LETS_IN: Readonly<
  Record<HomePrivacy, (world: World, owner: LivePlayer, guest: LivePlayer) => boolean>
> = {
  private: () => false,
  friends: areFriends,
  guild: (world, owner, guest) => {
    const guild = guildOf(world, owner.record);
    return guild !== undefined && guild === guildOf(world, guest.record);
  },
  public: () => true,
};

/** Where its owner changes that. */
const toOpen = (name: string) => `${name} can open it in the Guild panel, under Safe House privacy.`;

const CLOSED: Readonly<Record<HomePrivacy, (name: string) => string>> = {
  private: (name) => `Only ${name} may enter this House. ${toOpen(name)}`,
  friends: (name) => `Only friends of ${name} may enter this House. Become friends, and you can come in.`,
  guild: (name) => `Only the guild of ${name} may enter this House. ${toOpen(name)}`,
  // Open to everybody but those who are blocked, and they need not know.
  public: (name) => `Only ${name} may enter this House. ${toOpen(name)}`,
};

/**
 * Why a house stays closed to somebody, in a line for them. Owners may always enter; others while the owner plays, the
 * door is open, and no block stands between the two.
 */
export function closedTo(world: World, guest: LivePlayer, house: PlacedStructure): string | undefined {
  const { ownerId } = house;
  if (ownerId === guest.account.id) return undefined;
  const owner = world.playerWith(ownerId);
  const ownerName = ownerNameOf(world.nameOf, house);
  if (!owner || !isWelcome(world, owner, guest)) {
    return CLOSED[owner?.record.homePrivacy ?? "private"](ownerName);
  }
  if (!world.players.has(ownerId)) return `${ownerName} is away. One can visit while they play.`;
  return owner.record.visitsPaused
    ? `${ownerName} takes no visitors just now, and can let you in at the table inside.`
    : undefined;
}

function isWelcome(world: World, owner: LivePlayer, guest: LivePlayer): boolean {
  return !areApart(owner.record, guest.record) && LETS_IN[owner.record.homePrivacy](world, owner, guest);
}

/** A block, or the end of a friendship, counts inside too. Whoever came in may stay when the door closes. */
export function sendUnwelcomeOut(world: World): void {
  for (const visitor of world.players.values()) sendOutIfUnwelcome(world, visitor);
}

/** `forMs` is how long they read why. */
export function sendOutIfUnwelcome(world: World, visitor: LivePlayer, forMs?: number): void {
  const house = houseAround(world, visitor);
  const owner = house && world.playerWith(house.ownerId);
  if (owner && owner !== visitor && !isWelcome(world, owner, visitor)) sendOut(world, owner, visitor, forMs);
}

const houses = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "CABIN" && complete)
    .map((house) => ({ house, door: structureDoor(house).door })),
);

/** All doors around. Those that are closed to the player say why. */
export function doorTargets(world: World, player: LivePlayer): GameTarget[] {
  const { account, record } = player;
  return houses(world.structures)
    .filter(({ door }) => planeDistance(door, record.position) <= SIGHT)
    .map(({ house, door }) => {
      const label =
        house.ownerId === account.id ? "Your House" : `${ownerNameOf(world.nameOf, house)}’s House`;
      const state = closedTo(world, player, house);
      return { ...target(`world-cabin:${house.id}`, label, door), ...(state && { state }) };
    });
}

export function changeHomePrivacy(world: World, owner: LivePlayer, access: HomePrivacy): void {
  owner.record.homePrivacy = access;
  for (const { id, templateId } of world.builtBy(owner.account.id)) {
    if (templateId === "CABIN") sendVisitorsOut(world, owner, id);
  }
  owner.record.stateVersion++;
  world.changed();
}

function sendVisitorsOut(world: World, owner: LivePlayer, houseId: string): void {
  for (const visitor of world.players.values()) {
    if (visitor !== owner && visitor.record.surface?.structureId === houseId) sendOut(world, owner, visitor);
  }
}

function sendOut(world: World, owner: LivePlayer, visitor: LivePlayer, forMs?: number): void {
  comeOut(world, visitor);
  world.tell(visitor, `${owner.account.characterName} has changed who may visit.`, forMs);
}
