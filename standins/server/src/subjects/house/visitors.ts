import type { HomePrivacy } from "@brindova/content/guilds";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { type LivePlayer, relocate } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { areFriends } from "../friends/friendships";
import { guildOf } from "../guilds/guild";
import { areApart } from "../safety/blocks";

/** Whom players let into their houses. */

declare module "../../world/records" {
  interface PlayerRecord {
    /** The door is closed to visitors for now. */
    visitsPaused?: boolean;
  }
}

const SIGHT = 900;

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

/** Owners may always; others while the owner plays, the door is open, and no block stands between the two. */
export function mayEnter(world: World, guest: LivePlayer, { ownerId }: PlacedStructure): boolean {
  if (ownerId === guest.account.id) return true;
  const owner = world.players.get(ownerId);
  return owner !== undefined && !owner.record.visitsPaused && isWelcome(world, owner, guest);
}

function isWelcome(world: World, owner: LivePlayer, guest: LivePlayer): boolean {
  if (areApart(owner.record, guest.record)) return false;
  return LETS_IN[owner.record.homePrivacy ?? "private"](world, owner, guest);
}

/** A block, or the end of a friendship, counts inside too. Whoever came in may stay when the door closes. */
export function sendUnwelcomeOut(world: World): void {
  for (const visitor of world.players.values()) {
    const house = world.structure(visitor.record.surface?.structureId ?? "");
    const owner = house?.templateId === "CABIN" ? world.players.get(house.ownerId) : undefined;
    if (owner && owner !== visitor && !isWelcome(world, owner, visitor)) sendOut(world, owner, visitor);
  }
}

const houses = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "CABIN" && complete)
    .map((house) => ({ house, door: structureDoor(house).door })),
);

/** The doors that are open to somebody. */
export function doorTargets(world: World, player: LivePlayer): GameTarget[] {
  const { account, record } = player;
  return houses(world.structures)
    .filter(
      ({ house, door }) => planeDistance(door, record.position) <= SIGHT && mayEnter(world, player, house),
    )
    .map(({ house, door }) => {
      const label = house.ownerId === account.id ? "Your House" : `${house.ownerName}’s House`;
      return target(`world-cabin:${house.id}`, label, door, "ENTER");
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

function sendOut(world: World, owner: LivePlayer, visitor: LivePlayer): void {
  const { outside, position } = visitor.record;
  relocate(visitor, outside ?? position);
  world.tell(visitor, `${owner.account.characterName} has changed who may visit.`);
}
