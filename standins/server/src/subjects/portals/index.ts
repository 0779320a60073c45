/*
 * Connects the portals of a world to the commands, targets and player state of the game. One
 * `Portals` is kept per world and every handler goes through it. Its refusals are thrown, so the
 * lines after a call, such as the count of `stateVersion`, run only when it succeeded.
 */
import { arriveAt } from "../../world/aside";
import type { LivePlayer } from "../../world/players";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { Portals } from "./Portals";

const portalsOf = unsaved((_world: World) => new Portals());

export const portalsSeenBy = (world: World, player: LivePlayer) => portalsOf(world).targetsFor(world, player);

/** The doors between a house and the wide world. */
export const PORTALS: Subject = {
  commands: {
    HOME_PORTAL_SUMMON: (world, player, { access }) => {
      const { id } = portalsOf(world).summon(world, player, access);
      player.record.stateVersion++;
      return { data: { portal_id: id } };
    },
    HOME_PORTAL_DISMISS: (world, player, { portal_id }) => {
      portalsOf(world).dismiss(player.account.id, portal_id);
      player.record.stateVersion++;
      return {};
    },
  },
  around: portalsSeenBy,
  use: {
    "home-portal": (world, player, id) => {
      // The id reads `portalId:side`. `cross` takes any side but `home` as the field, and the exit
      // below is chosen by the same test: entering at `home` comes out at `field`, anything else
      // at `home`.
      const [portalId, side = ""] = id.split(":");
      arriveAt(world, player, portalsOf(world).cross(world, player, portalId, side));
      world.changed();
      const exit = side === "home" ? "field" : "home";
      const portal_surface_epoch = player.record.surfaceEpoch;
      return { data: { portal_exit_id: `home-portal:${portalId}:${exit}`, portal_surface_epoch } };
    },
  },
  you: (world, { account }) => {
    const portal = portalsOf(world).of(account.id);
    if (!portal) return {};
    const { id, access, openedAt, expiresAt } = portal;
    return { homePortal: { id, access, openedAt, expiresAt } };
  },
  forget: (world, accountId) => portalsOf(world).forget(accountId),
};
