import type { Handlers } from "./handler";

/** The doors between a house and the wide world. */
export const HOME: Handlers = {
  HOME_PORTAL_SUMMON: (world, player, { access }) => {
    const { id } = world.portals.summon(world, player, access);
    player.record.stateVersion++;
    return { data: { portal_id: id } };
  },
  HOME_PORTAL_DISMISS: (world, player, { portal_id }) => {
    world.portals.dismiss(player.account.id, portal_id);
    player.record.stateVersion++;
    return {};
  },
};
