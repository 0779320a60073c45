/*
 * Carries out the commands for pieces made one at a time: setting gems, making named crafts,
 * wearing and dressing them, and showing charts at a machine. Work at a bench first passes
 * `requireMachine`; then the rules work out an outcome from the maker's state, and `settle`,
 * `spend` or `putUp` applies it. Wearing and dressing go straight to the rules with the id of the
 * piece.
 */
import { randomUUID } from "node:crypto";
import { CHART_DEMONSTRATIONS_BY_ID } from "@brindova/content/chart-demonstrations";
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { forDevelopers } from "@brindova/content/result";
import { performDemonstration } from "@brindova/rules/play/demonstrations";
import { nameOf } from "@brindova/rules/play/player";
import { dressPiece, makePiece } from "@brindova/rules/play/trade/creatorCrafts";
import { refitGem, setGem, unsetGem } from "@brindova/rules/play/trade/gems";
import { craftAndList } from "@brindova/rules/play/trade/listings";
import type { Appearance } from "@brindova/rules/play/trade/maker";
import { wearPiece } from "@brindova/rules/play/trade/pieces";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted, settle, spend } from "../../world/settle";
import type { Command, Commands } from "../../world/subject";
import type { World } from "../../world/World";
import { requireMachine } from "../crafting/machine";
import { requireWords } from "../standing/decisions";
import { heldAppearances } from "./appearances";
import { sendFinds } from "./claims";
import { putUp } from "./listings";

/** Gem settings, named pieces and charts: what is made one at a time. */

const create: Command<"CREATOR_CRAFT"> = (world, player, wish) => {
  const { structure_id: stationId, machine_id, blueprint_id, custom_name: customName } = wish;
  const { tier: stationTier } = requireMachine(world, player, stationId, machine_id);
  const blueprint = CREATOR_BLUEPRINTS.find(({ id }) => id === blueprint_id);
  // One test covers two cases: an unknown blueprint gives undefined, which equals no machine, and
  // a known one may belong elsewhere. Past this point the blueprint is certain to exist.
  if (blueprint?.requiredMachine !== machine_id) {
    throw new Refusal("INVALID_STATE", "That can't be made at this machine.");
  }
  // Others read it on the market.
  if (customName !== nameOf(blueprint.baseItemId)) requireWords(world, player.account.id);
  const maker = makerOf(world, player);
  // The time is read once, and the offer below reuses it, so a piece and its listing carry the
  // same moment but separate ids.
  const place = { id: randomUUID(), stationId, stationTier, now: Date.now() };
  const piece = { blueprint, customName, finishId: wish.finish_id };
  if (wish.list_on_market) {
    // Without a price of the player's own the blueprint's suggested one is asked. `??` replaces
    // only a missing price, so a 0 would still reach the rules.
    const offer = {
      id: randomUUID(),
      unitPrice: wish.list_price ?? blueprint.suggestedPrice,
      now: place.now,
    };
    // Making and listing form one outcome: if the price is refused, no materials are used up
    // either.
    return putUp(world, player, craftAndList(maker, piece, place, offer));
  }
  // Only a piece that its maker keeps gets this far. No product chosen gives null, which is turned
  // into undefined here.
  const appearance = appearanceOf(world, player, wish.licensed_product_id) ?? undefined;
  return settle(world, player, makePiece(maker, { ...piece, appearance, forSale: false }, place));
};

const demonstrate: Command<"CHART_DEMONSTRATION_COMPLETE"> = (world, player, wish) => {
  const { structure_id, machine_id, route_id, lesson_option } = wish;
  requireMachine(world, player, structure_id, machine_id);
  const route = CHART_DEMONSTRATIONS_BY_ID[route_id];
  if (route.requiredMachine !== machine_id) {
    throw new Refusal("INVALID_STATE", forDevelopers("That can't be shown at this machine."));
  }
  const built = world.builtBy(player.account.id).map(({ templateId }) => templateId);
  // The outcome is unwrapped before it is spent because `laid` is needed once more afterwards, and
  // is not there after each demonstration.
  const shown = granted(performDemonstration(world.goodsOf(player), route, lesson_option, built));
  const reply = spend(world, player, shown);
  if (shown.laid) sendFinds(world, player, [shown.laid]);
  return reply;
};

export const PIECE_COMMANDS: Commands = {
  // `look` is whatever remains of the payload once the ids are taken out, such as finish, cut and
  // motif.
  GEM_SET: (world, player, { structure_id: stationId, base_item_id, ...look }) => {
    requireMachine(world, player, stationId, "MACHINE_OPTICS");
    const bench = { id: randomUUID(), stationId, now: Date.now() };
    return settle(world, player, setGem(makerOf(world, player), base_item_id, look, bench));
  },
  GEM_REFIT: (world, player, { structure_id, setting_id, ...look }) => {
    requireMachine(world, player, structure_id, "MACHINE_OPTICS");
    return settle(world, player, refitGem(makerOf(world, player), setting_id, look, Date.now()));
  },
  GEM_UNSET: (world, player, { structure_id, setting_id }) => {
    requireMachine(world, player, structure_id, "MACHINE_OPTICS");
    return settle(world, player, unsetGem(makerOf(world, player), setting_id));
  },
  // Gem settings and configured crafts are worn by the same rule, which is given nothing but the
  // id to find the piece by.
  GEM_EQUIP: (world, player, { setting_id, equipped }) =>
    settle(world, player, wearPiece(makerOf(world, player), setting_id, equipped)),
  CONFIGURED_CRAFT_EQUIP: (world, player, { craft_id, equipped }) =>
    settle(world, player, wearPiece(makerOf(world, player), craft_id, equipped)),
  CONFIGURED_CRAFT_APPEARANCE: (world, player, { craft_id, product_id }) => {
    // A command without a product passes null on to `dressPiece`, while a product that is not held
    // ends here with a refusal.
    const appearance = appearanceOf(world, player, product_id);
    return settle(world, player, dressPiece(makerOf(world, player), craft_id, appearance, Date.now()));
  },
  CREATOR_CRAFT: create,
  CHART_DEMONSTRATION_COMPLETE: demonstrate,
};

/**
 * Null means that no appearance was asked for; an id that the player does not hold is refused, not
 * quietly dropped.
 */
function appearanceOf(world: World, player: LivePlayer, productId?: string | null): Appearance | null {
  if (!productId) return null;
  const appearance = heldAppearances(world, player).find((held) => held.productId === productId);
  if (!appearance) throw new Refusal("NOT_FOUND", "You don't hold that appearance.", 404);
  return appearance;
}
