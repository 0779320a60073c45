/*
 * Lets three players do 1500 random deeds in one world and checks after each that the goods of the
 * whole world add up to the same as before. It also checks that nobody has more units bound than
 * they hold. The seed drives the test's own choices. Now and then the clock jumps ahead and the
 * world restarts from its record, so goods must survive saving and returning parcels too. The
 * deeds share `world`, `people`, `done` and `postage`, and refused commands are welcome as long as
 * they change nothing.
 */
import type { ItemId } from "@brindova/content/items/ids";
import { EQUIPMENT_SLOTS, type Slot, type SlotRef } from "@brindova/content/items/types";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { PARCEL_POSTAGE_CROWNS } from "@brindova/content/parcels";
import { mulberry32 } from "@brindova/content/random";
import {
  configuredCraftPriceBand,
  fairValuePriceBand,
  gemSettingPriceBand,
} from "@brindova/content/stewardship";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { bagOf, cabinetOf } from "@brindova/rules/inventory/fixtures";
import { siteCenter } from "@brindova/rules/play/sites";
import { ownedUnits } from "@brindova/rules/play/trade/maker";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Refusal } from "../../refusal";
import { counted, goodsIn } from "../../testing/goods";
import { act, emptyWorld, join, pass, restarted, stand } from "../../testing/worlds";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { sendBack, sendParcel, takeParcel } from "../mail/parcels";
import { shapeNewest } from "../parts/parts";

/** Whatever players do to each other and to their goods, nothing comes from nothing, and nothing is lost. */

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** By then a parcel that nobody took has come back. */
const EIGHT_DAYS = 8 * 24 * 3_600_000;

/** Fills a pack, so that what comes back has to wait. It counts for nothing. */
const JUNK = { itemId: "STONE_HATCHET", qty: 1 } as const;

/**
 * Buildings without machines count as having none. The cast lets a plain string be looked up in a
 * list of literal types.
 */
const benchOf = (machine: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ machines = [] }) => (machines as readonly string[]).includes(machine))!;
const OPTICS = benchOf("MACHINE_OPTICS");
const DRAFTING = benchOf("MACHINE_DRAFTING");
const MARKET = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MARKET_STORE")!;

/** Of what somebody bought, more than there is: then they can't sell what they make next. */
function usedButBound(world: World, player: LivePlayer): string[] {
  const { stewardship, pendingClaims } = player.record;
  const waiting = pendingClaims.flatMap(({ items }) => items);
  // What waits among the claims counts as held. With 3 frames bound, 2 owned and 1 waiting is
  // fine, while 2 in all would report FRAME.
  const held = (id: string) =>
    waiting.reduce(
      (sum, { itemId, qty }) => sum + (itemId === id ? qty : 0),
      ownedUnits(makerOf(world, player), id),
    );
  return Object.entries(stewardship.boundCounts).flatMap(([id, qty]) =>
    qty > held(id) && id !== JUNK.itemId ? [id] : [],
  );
}

/** Pack and cabinet. */
function repack({ record }: LivePlayer, change: (slot: Slot) => Slot): void {
  record.bag = { ...record.bag, slots: record.bag.slots.map(change) };
  record.houseStorage = { slots: record.houseStorage.slots.map(change) };
}

function traders() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const people = ["mara", "kai", "lio"].map((name) => join(world, name));
  // Raised only for their places: they are removed at once, and their coordinates are returned so
  // that a deed can build there again. The order is that of `people`, which the deed relies on.
  const greenhouses = people.map((player) => raise(world, player, "GREENHOUSE")!);
  world.remove(greenhouses);
  for (const player of people) raise(world, player, "BENCH");
  for (const player of people) {
    const { record } = player;
    record.bag = bagOf(
      {
        0: ["SPYGLASS", 1],
        1: ["SPYGLASS", 1],
        2: ["CAMP_LANTERN", 1],
        3: ["RUBY", 3],
        4: ["TIMBER", 40],
        5: ["REEDBINDING", 30],
        6: ["VUROZORE", 40],
        7: ["SHORESTONE", 30],
        8: ["EMERALD", 2],
        9: ["FRAME", 1],
        10: ["FRAME", 1],
        11: ["FRAME", 1],
        12: ["FRAME", 1],
        13: ["FOOTING", 1],
        14: ["LENSPANE", 2],
        15: ["THERMAL_HEARTH_BENCH", 1],
      },
      { pack: "ROPE_SATCHEL", offhand: "CAMP_LANTERN" },
    );
    record.houseStorage = cabinetOf({ 0: ["TIMBER", 90], 1: ["VUDADOROV", 20], 2: ["SPYGLASS", 1] }, 8);
    record.farmSilo = { counts: {} };
    // One of the four frames gets a look of its own, so that parts with a look travel among plain
    // ones.
    shapeNewest(player, "FRAME", 1, { finish: "ochre" });
    // Some of it was bought.
    const boundCounts = { FRAME: 3, FOOTING: 1, LENSPANE: 2, REEDBINDING: 10, VUROZORE: 40 };
    // Three of the four frames are bound and one is free, and 10 of the 30 reedbindings. The
    // vurozore is bound entirely, so each unit that is used up must lower its count.
    record.stewardship = { ...record.stewardship, boundCounts };
  }
  return { world, people, places: greenhouses.map(({ x, y }) => ({ cell_x: x, cell_y: y })) };
}

test.each([1, 2, 3, 4, 5, 6])("three players trade, lose and find things at random (%i)", (seed) => {
  // Keeps the log quiet and collects what is written to it. The loop below expects it to stay
  // empty.
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const { places, ...first } = traders();
  // Both are replaced when the world restarts, so the helpers and deeds read these variables at
  // each call instead of keeping what they held.
  let { world, people } = first;
  const chance = mulberry32(seed);
  const whole = (below: number) => Math.floor(chance() * below);
  // From an empty list this gives undefined, although the type does not say so. The deeds check
  // for it wherever a list can be empty.
  const one = <Thing>(things: readonly Thing[]): Thing => things[whole(things.length)];
  const done = new Map<string, number>();
  // Postage leaves the players for good. It is added up here so that the count of Crowns still
  // comes out even.
  let postage = 0;

  function go<Kind extends CommandKind>(player: LivePlayer, kind: Kind, payload: CommandPayloads[Kind]) {
    // Only what succeeded is counted. A refusal is no failure here, but the checks after the step
    // still apply to it.
    if (act(world, player, kind, payload).status === "ok") done.set(kind, (done.get(kind) ?? 0) + 1);
  }
  const at = ({ record }: LivePlayer, { x, y }: { x: number; y: number }) => {
    record.position = { x: (x + 1.5) * 32, y: (y + 1.5) * 32 };
  };
  // Seven times in ten a slot of the pack, otherwise one that is worn. It may well be empty, and
  // then the command has to cope with that.
  const slot = (): Exclude<SlotRef, { area: "storage" }> =>
    chance() < 0.7 ? { area: "bag", index: whole(16) } : { area: "equip", slot: one(EQUIPMENT_SLOTS) };
  const goHome = ({ account, record }: LivePlayer) => {
    const { id: structureId } = world.homeOf(account.id)!;
    const at = { homeId: record.homeId, structureId, floor: 0, x: 1, y: 1 };
    // Puts the player into their cabin without walking. Whoever calls this clears `surface`
    // afterwards, or the next deeds would happen indoors.
    record.surface = { ...at, kind: "cabin", buildingTemplate: "CABIN" };
  };
  const stored = (): Extract<SlotRef, { area: "storage" }> => ({ area: "storage", index: whole(8) });
  const itemAt = ({ record }: LivePlayer, ref: SlotRef) =>
    ref.area === "bag"
      ? record.bag.slots[ref.index]
      : ref.area === "equip"
        ? record.bag.equipment[ref.slot]
        : record.houseStorage.slots[ref.index];
  const look = () => ({
    finish: one(["RUBY", "EMERALD", "SEA_GLASS"] as const),
    cut: "compass" as const,
    motif: "tide" as const,
  });

  const deeds: readonly ((player: LivePlayer) => void)[] = [
    (player) => {
      goHome(player);
      const [room] = world.homeOf(player.account.id)!.floors?.rooms ?? [];
      const { data } = act(world, player, "HOME_VERTICAL_SURVEY", { preview_floor: 1 });
      const { legalRooms } = data!.survey as { legalRooms: CommandPayloads["HOME_VERTICAL_BUILD_ROOM"][] };
      // A room that exists is torn down, otherwise the first one that the survey allows is built,
      // so the deed goes back and forth between the two.
      if (room) go(player, "HOME_VERTICAL_DISMANTLE", { target_kind: "room", target_id: room.id });
      else go(player, "HOME_VERTICAL_BUILD_ROOM", legalRooms[0]);
      player.record.surface = undefined;
    },
    (player) => {
      const { id } = player.account;
      const place = places[people.indexOf(player)];
      // Half a cell short of the corner on both axes: for cell 5 that is 5 * 32 - 16 = 144.
      player.record.position = { x: place.cell_x * 32 - 16, y: place.cell_y * 32 - 16 };
      const greenhouse = world.ownedBy(id).find(({ templateId }) => templateId === "GREENHOUSE");
      if (greenhouse) {
        go(player, "BUILD_DISMANTLE", { structure_id: greenhouse.id });
        stand(world, player, 6100, greenhouse.id);
      } else {
        const wish = { ...place, template_id: "GREENHOUSE", rotation: 0, world: true } as const;
        go(player, "BUILD_PLACE", { ...wish, island_id: player.record.homeId });
        go(player, "INTERACT_STOP", {});
      }
      // Deeds that walk somewhere end here, so the next one begins at the market again.
      at(player, MARKET);
    },
    (player) => go(player, "INVENTORY_MOVE", { from: slot(), to: slot() }),
    (player) => go(player, "INVENTORY_SPLIT", { from: { area: "bag", index: whole(16) } }),
    (player) => go(player, "INVENTORY_EQUIP", { ref: slot() }),
    (player) => go(player, "DROP_ITEM", { from: slot(), qty: 1 + whole(5) }),
    (player) => go(player, "PICKUP_ITEM", { ground_id: one(world.record.groundItems)?.id ?? "none" }),
    (player) => {
      goHome(player);
      // One end is always in the cabinet and the other in the pack or worn, in either direction.
      const [from, to] = chance() < 0.5 ? [slot(), stored()] : [stored(), slot()];
      if (chance() < 0.5) go(player, "STORAGE_TRANSFER", { from, to });
      else go(player, "STORAGE_QUICK_TRANSFER", { from, qty: 1 + whole(9) });
      player.record.surface = undefined;
    },
    (player) => {
      const from = chance() < 0.5 ? slot() : stored();
      const item = itemAt(player, from);
      if (!item) return;
      const unit_price = fairValuePriceBand(item.itemId).minPrice;
      // Between one unit and the whole stack: a stack of 3 is listed as 1, 2 or 3. The lowest
      // price of the band keeps the offer within it.
      go(player, "MARKET_LIST", { from, qty: 1 + whole(item.qty), unit_price });
    },
    (player) => {
      const setting = one(player.record.gemSettings);
      if (!setting) return;
      const unit_price = gemSettingPriceBand(setting.baseItemId, setting.gemId).minPrice;
      go(player, "MARKET_LIST", { gem_setting_id: setting.id, unit_price });
    },
    (player) => {
      const craft = one(player.record.configuredCrafts);
      if (!craft) return;
      const unit_price = fairValuePriceBand(craft.baseItemId).minPrice;
      if (chance() < 0.5) go(player, "MARKET_LIST", { configured_craft_id: craft.id, unit_price });
      else go(player, "CONFIGURED_CRAFT_EQUIP", { craft_id: craft.id, equipped: !craft.equipped });
    },
    (player) => {
      const listing = one(world.record.listings);
      // One's own listing is cancelled and somebody else's bought. Without any listing neither
      // branch runs.
      if (listing?.sellerId === player.account.id) go(player, "MARKET_CANCEL", { listing_id: listing.id });
      else if (listing) {
        go(player, "MARKET_BUY_LISTING", { listing_id: listing.id, destination: one(["bag", "storage"]) });
      }
    },
    (player) => {
      at(player, OPTICS);
      const setting = one(player.record.gemSettings);
      // Without a setting, the building's id takes its place. Refitting and unsetting are then
      // tried with an id that is no setting's.
      const ids = { structure_id: OPTICS.id, setting_id: setting?.id ?? OPTICS.id };
      // One draw decides among four: below 0.4 sets a gem, below 0.6 refits, below 0.75 unsets,
      // and the rest wears it or takes it off. So 0.7 unsets.
      const wish = chance();
      if (wish < 0.4) {
        const base_item_id = one(["SPYGLASS", "CAMP_LANTERN"] as const);
        go(player, "GEM_SET", { structure_id: OPTICS.id, base_item_id, ...look() });
      } else if (wish < 0.6) go(player, "GEM_REFIT", { ...ids, ...look() });
      else if (wish < 0.75) go(player, "GEM_UNSET", ids);
      else if (setting) go(player, "GEM_EQUIP", { setting_id: setting.id, equipped: !setting.equipped });
      at(player, MARKET);
    },
    (player) => {
      const order = one(world.record.workOrders);
      // The order may be another player's, so cancelling what is not one's own is tried as well.
      if (order && chance() < 0.5) go(player, "WORK_ORDER_CANCEL", { order_id: order.id });
      else {
        const source_mode = one(["buyer_supplied", "maker_supplied"] as const);
        const { minPrice: reward_coins } = configuredCraftPriceBand("FRAME", 1, source_mode);
        go(player, "WORK_ORDER_POST", { recipe_id: "craft-frame", qty: 1, reward_coins, source_mode });
      }
    },
    (player) => {
      const bench = world.ownedBy(player.account.id).find(({ templateId }) => templateId === "BENCH")!;
      const structure_id = bench.id;
      player.record.position = siteCenter(bench);
      // The bench remembers the fitting, so this deed alternates between putting it in and taking
      // it out.
      if (bench.regionalFitting) go(player, "REGIONAL_UNFIT", { structure_id });
      else go(player, "REGIONAL_FIT", { structure_id, item_id: "THERMAL_HEARTH_BENCH" });
      at(player, MARKET);
    },
    (player) => {
      at(player, OPTICS);
      const contributions = [{ item_id: one(["VUROZORE", "SHORESTONE"] as const), qty: 1 }];
      // The material leaves the player for a building that belongs to none of them, and the count
      // must still find it.
      go(player, "BUILDING_UPGRADE_CONTRIBUTE", { structure_id: OPTICS.id, contributions });
      at(player, MARKET);
    },
    (player) => {
      const claim = one(player.record.pendingClaims);
      if (claim)
        go(player, "PENDING_CLAIM_COLLECT", { claim_id: claim.id, destination: one(["bag", "storage"]) });
    },
    (player) => {
      const mail = world.record.mail.find(
        ({ recipientId, parcel }) => recipientId === player.account.id && parcel.status === "pending",
      );
      // Mail is called directly and not through `act`, so a refusal arrives here as an exception.
      // Anything else thrown is a real fault and goes on.
      try {
        if (mail && chance() < 0.7) takeParcel(world, player, mail, one(["bag", "storage"]));
        else if (mail) sendBack(world, mail, "declined");
        else {
          const slotIndex = whole(10);
          const item = player.record.bag.slots[slotIndex];
          if (!item) return;
          const items = [{ source: "bag" as const, slotIndex, itemId: item.itemId as ItemId, qty: 1 }];
          const letter = { mailboxId: "", subject: "For you", body: "", codCoins: 0, items };
          // The recipient is drawn from all three, so it can be the sender.
          sendParcel(world, player, { ...letter, recipientUsername: one(people).account.username });
          // Reached only if `sendParcel` did not throw, so a refused parcel adds no postage.
          postage += PARCEL_POSTAGE_CROWNS;
        }
        done.set("mail", (done.get("mail") ?? 0) + 1);
      } catch (error) {
        // Refused: then nothing may have changed either.
        if (!(error instanceof Refusal)) throw error;
      }
    },
  ];

  // Making a piece turns some goods into others, so it happens before the first count and not
  // among the deeds.
  for (const player of people) {
    at(player, DRAFTING);
    const piece = { blueprint_id: "bp-artisan-hatchet", custom_name: "Tom", finish_id: "natural" } as const;
    const place = { structure_id: DRAFTING.id, machine_id: "MACHINE_DRAFTING" } as const;
    expect(act(world, player, "CREATOR_CRAFT", { ...place, ...piece }).status).toBe("ok");
    at(player, MARKET);
  }
  const everything = () => {
    // Junk is left out by its id, wherever a deed may have carried it before the packs were
    // cleared.
    const goods = goodsIn(world.record).filter(({ what }) => what !== JUNK.itemId);
    return counted([...goods, { what: "Crowns", qty: postage }]);
  };
  let before = everything();
  for (let step = 0; step < 1500; step++) {
    const deed = whole(deeds.length);
    const player = one(people);
    const isFull = chance() < 0.3;
    // Only empty slots are filled. In about three steps of ten nothing finds room, and what comes
    // back must wait among the claims.
    if (isFull) repack(player, (slot) => slot ?? JUNK);
    deeds[deed](player);
    if (isFull) repack(player, (slot) => (slot?.itemId === JUNK.itemId ? null : slot));
    if (step % 500 === 499) {
      // What lies outdoors is gone by then.
      world.record.groundItems = [];
      // Clearing the ground destroys goods on purpose, so the count is taken anew after it. It
      // comes before the jump in time and the restart, so that the check below covers both.
      before = everything();
      vi.setSystemTime(Date.now() + EIGHT_DAYS);
      // The clock alone moves nothing: the world has to run on for the overdue parcels to be sent
      // back.
      pass(world, 1000);
      world = restarted(world);
      // They enter again in the same order, so each keeps their place in `places`.
      people = people.map(({ account }) => world.enter(account));
    }
    // A fault of the server's own is no refusal.
    expect(complaints.mock.calls, `step ${step}: ${deeds[deed]}`).toEqual([]);
    const after = everything();
    expect(after, `step ${step}: ${deeds[deed]}`).toEqual(before);
    // All three are checked, because a purchase or a parcel also changes somebody who did not act.
    const bound = people.flatMap((player) => usedButBound(world, player));
    if (bound.length > 0) expect(bound, `step ${step}: ${deeds[deed]}`).toEqual([]);
  }
  // If nearly everything were refused, the counts would match without proving much. So more than
  // 25 different kinds of deed must have succeeded at least once.
  expect(done.size, [...done.keys()].join(" ")).toBeGreaterThan(25);
});
