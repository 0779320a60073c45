/*
 * Plays random deeds of three neighbours against a server world in memory and balances their
 * goods. Goods are counted when the object is made and again in leave. What deeds throw away on
 * purpose is kept in #aside and added to the count, so both counts must agree. Deeds send their
 * commands through #order, which throws a Refusal when the server declines; #try logs it and
 * another deed is drawn, while any other error ends the run. Call step as often as wanted, then
 * leave once. The caller must have faked Date, because waiting moves the clock.
 */
import { randomUUID } from "node:crypto";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { HEART_COMPONENT_FIELDS, HEART_FAMILIES, HEART_WORKS } from "@brindova/content/heart-works";
import { projectSlotTarget } from "@brindova/content/home-projects/sites";
import { slotRotation } from "@brindova/content/home-projects/slots";
import type { Slot } from "@brindova/content/items/types";
import { PAVILION_COMPONENT_SLOTS } from "@brindova/content/pavilion";
import type { Point } from "@brindova/content/world-geography/units";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type { CommandKind } from "@brindova/protocol/commands";
import { structureDoor } from "@brindova/rules/game/collision";
import { refitSiteNear } from "@brindova/rules/house/refitSite";
import type { HouseRoom, HouseStair } from "@brindova/rules/house/rooms";
import { groundItemId } from "@brindova/rules/play/ground";
import { Refusal } from "@brindova/server/refusal";
import { HEAD_START, raise } from "@brindova/server/subjects/headStart";
import { standInside } from "@brindova/server/subjects/house/door";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { partsOf } from "@brindova/server/subjects/parts/parts";
import { goodsIn } from "@brindova/server/testing/goods";
import { act, emptyWorld, join, pass, restarted, seen, stand } from "@brindova/server/testing/worlds";
import { comeOut } from "@brindova/server/world/aside";
import type { LivePlayer } from "@brindova/server/world/players";
import type { PlacedStructure } from "@brindova/server/world/records";
import { vi } from "vitest";
import { Chance } from "./lives";

const PEOPLE = ["mara", "tom", "kai"];
const MONTH_MS = 31 * 86_400_000;
const BUILDINGS: readonly BuildingTemplateId[] = [
  ...(["CABIN", "WORKSHOP", "FARM_PLOT", "LANTERN", "FENCE_STONE"] as const),
  ...(["GREENHOUSE", "GARDEN_BED", "CHART_HOUSE", "PAVILION", "WAYBOARD"] as const),
];
const PLANS = ["CHART_HOUSE", "COMMUNITY_HALL", "HOME_LOOKOUT"] as const;
const FURNITURE = ["LANTERN", "BENCH", "FLOWERBOX", "DESK", "RUG"];
/** Fills a pack, and counts for nothing. */
const JUNK = { itemId: "STONE_HATCHET", qty: 1 } as const;

type Counts = Record<string, number>;
type Parts = readonly { id: string }[];

/**
 * Neighbours build, furnish, refit, plan together and take down, at random. Packs are full, months pass, and the server
 * starts anew. In the end they take down all that stands: what they began with must be there again.
 */
export class Builders {
  /** Who did what, or tried to. */
  readonly log: string[] = [];
  readonly #chance: Chance;
  #world = emptyWorld([...SUBJECTS, HEAD_START]);
  /**
   * The beds are put into the record directly, for the fittings that need a planter. Their ids are
   * random and do not follow from the seed.
   */
  #people = PEOPLE.map((name) => {
    const player = join(this.#world, name);
    const beds = [1, 2, 3].map(() => ({ id: randomUUID(), technique: "flowers", inputs: {} }) as const);
    player.record.garden = { ...player.record.garden, beds };
    return player;
  });
  /** What was put aside to make room, or is gone from the ground. */
  readonly #aside: Counts = {};
  /**
   * Fields are set up in the order they are written, so this must stay below the world, the people
   * and #aside, all of which the count needs. The constructor's body runs later still, so no field
   * up here can use #chance.
   */
  readonly #before = this.#count();

  constructor(seed: number) {
    this.#chance = new Chance(seed);
  }

  /** Something that can be done as things stand. */
  step(): void {
    // Refused deeds do not count as a step: person and deed are drawn anew until one succeeds.
    while (!this.#try(this.#chance.one(this.#people)));
    pass(this.#world, 1000);
    for (const player of this.#people) seen(this.#world, player);
  }

  #try(player: LivePlayer): boolean {
    // About one try in twenty is a turn, the others are deeds.
    const deeds = this.#chance.next() < 0.05 ? this.#turns : this.#deeds;
    const deed = this.#chance.one(Object.keys(deeds));
    this.log.push(`${player.account.username} ${deed}`);
    try {
      deeds[deed](player);
    } catch (error) {
      // Only a Refusal means that the deed was not possible just now. Anything else is a breakdown
      // and must reach the test.
      if (!(error instanceof Refusal)) throw error;
      this.log.push(`  ${error.message}`);
      return false;
    }
    return true;
  }

  /** Everybody takes down what they have. Answers with what is missing then, or too much. */
  leave(): Counts {
    for (const player of this.#people) {
      // Filtered into a list of its own, so cancelling may change the world's projects while this
      // loop runs.
      const plans = this.#world.record.projects.filter(({ ownerId }) => ownerId === player.account.id);
      for (const { id } of plans) this.#plan(player, id, { action: "cancel" });
      // Fittings go with the House, which keeps at least one.
      const isHouse = ({ templateId }: PlacedStructure) => Number(templateId === "CABIN");
      // Cabins come first: LANTERN, CABIN, BENCH becomes CABIN, LANTERN, BENCH. Sorting into a new
      // list also keeps the loop steady while buildings vanish.
      for (const { id } of this.#own(player).toSorted((a, b) => isHouse(b) - isHouse(a))) {
        // Something may have gone together with a house taken down before.
        if (this.#world.structure(id)) this.#takeDown(player, id);
      }
      // The pack is emptied before each claim so that there is room for it. What is thrown out
      // still counts through #aside.
      while (player.record.pendingClaims.length > 0) {
        this.#repack(player, () => null);
        this.#collect(player, "bag");
      }
    }
    const after = this.#count();
    // Ids from both counts are needed, or goods that are gone altogether, or new, would go
    // unnoticed. With 10 before and 7 after, the change is -3.
    const changes = Object.keys({ ...this.#before, ...after }).map((itemId) => {
      return [itemId, (after[itemId] ?? 0) - (this.#before[itemId] ?? 0)] as const;
    });
    return Object.fromEntries(changes.filter(([, change]) => change !== 0));
  }

  readonly #deeds: Readonly<Record<string, (player: LivePlayer) => void>> = {
    builds: (player) => {
      const hasHome = this.#world.homeOf(player.account.id) !== undefined;
      // Whoever has no home builds a cabin first, since many other deeds start at one.
      const template_id = hasHome ? this.#chance.one(BUILDINGS) : "CABIN";
      const { x: cell_x, y: cell_y } = this.#walkToSpotFor(player, template_id);
      const place = { island_id: player.record.homeId, cell_x, cell_y, rotation: 0, world: true };
      // Parts are looked up before the order goes out, so a missing one refuses the deed without
      // troubling the server. For other buildings the spreads below add nothing.
      const kinds = PAVILION_COMPONENT_SLOTS.map(({ item }) => item);
      this.#order(player, "BUILD_PLACE", {
        ...place,
        template_id,
        ...(template_id === "PAVILION" && { pavilion_components: this.#partsFor(player, kinds) }),
        ...(template_id === "WAYBOARD" && { wayboard_frame_id: this.#partsFor(player, ["FRAME"])[0] }),
      });
      stand(this.#world, player, this.#chance.one([1000, 15_000]));
    },
    "takes down": (player) => this.#takeDown(player, this.#chance.one(this.#own(player)).id),

    "adds a room": (player) => {
      const { revision, legalRooms } = this.#survey(player);
      this.#order(player, "HOME_VERTICAL_BUILD_ROOM", { revision, ...this.#chance.one(legalRooms) });
    },
    "adds stairs": (player) => {
      const { revision, legalStairs } = this.#survey(player);
      const { fromFloor: from_floor, toFloor: to_floor, ...place } = this.#chance.one(legalStairs);
      this.#order(player, "HOME_VERTICAL_BUILD_STAIR", { revision, from_floor, to_floor, ...place });
    },
    furnishes: (player) => {
      const { id: module_id, floor } = this.#chance.one(this.#floorsAround(player).rooms);
      const place = {
        x: this.#chance.one([48, 84, 172, 210]),
        y: this.#chance.one([40, 68, 96]),
        rotation: 0,
      };
      const template_id = this.#chance.one(FURNITURE);
      this.#order(player, "HOME_VERTICAL_FURNISH", { module_id, floor, template_id, ...place });
    },
    "clears something inside": (player) => {
      const { rooms, stairs, furnishings } = this.#floorsAround(player);
      // The keys are the very words that the command takes as target_kind.
      const things: Record<string, Parts> = { room: rooms, stair: stairs, furnishing: furnishings };
      const target_kind = this.#chance.one(Object.keys(things));
      const { id: target_id } = this.#chance.one(things[target_kind]);
      this.#order(player, "HOME_VERTICAL_DISMANTLE", { target_kind, target_id });
    },

    "mounts a heart": (player) => {
      const { id } = this.#walkHome(player);
      const heart = { island_id: id, template_id: "GROVE_HEART", cell_x: 6, cell_y: 1, rotation: 0 };
      this.#order(player, "BUILD_PLACE", heart);
    },
    "adds a fitting": (player) => {
      const house = this.#walkHome(player);
      const { structures } = this.#world;
      // The site is sought near the player, who must have been put at the door by #walkHome
      // before.
      const site = refitSiteNear({ house, floors: house.floors, structures, owner: player.record.position });
      const family = this.#chance.one(HEART_FAMILIES);
      const parts = this.#partsFor(player, HEART_WORKS[family].components);
      // The bed goes last, so it gets the field after those of the components. Below, the first id
      // is paired with the first field name, the second with the second, and so on.
      if (HEART_WORKS[family].planter) parts.push(this.#chance.one(player.record.garden.beds).id);
      const fields = parts.map((id, index) => [HEART_COMPONENT_FIELDS[index], id]);
      this.#refit(player, { family, site, ...Object.fromEntries(fields) });
    },
    "changes a fitting": (player) => {
      this.#walkHome(player);
      const { id } = this.#chance.one(player.record.heartWorks ?? []);
      // Parts and beds are drawn alike, whatever the fitting needs, so the server has unsuitable
      // ones to refuse.
      const specialist_part_id = this.#chance.one([...partsOf(player), ...player.record.garden.beds]).id;
      const branch = this.#chance.one(["base", "breadth", "depth"]);
      this.#refit(
        player,
        this.#chance.one([{ remove_id: id }, { fitting_id: id, branch, specialist_part_id }]),
      );
    },

    "opens a plan": (player) => {
      const template_id = this.#chance.one(PLANS);
      const { x, y } = this.#walkToSpotFor(player, template_id);
      const site = { x, y, rotation: 0 };
      this.#put(player, projectSlotTarget("", site, template_id));
      this.#order(player, "HOME_PROJECT", { action: "open", template_id, site });
    },
    "works on a plan": (player) => {
      const { id } = this.#chance.one(seen(this.#world, player).you.homeProjects ?? []);
      // The plan is read anew in each round, because every order may change its slots. A slot is
      // staged until it is ready and then fitted, and the loop ends when all are fitted. A refusal
      // leaves the deed midway, so half-filled plans remain for later deeds to finish or give up.
      for (;;) {
        const { slots, site } = seen(this.#world, player).you.homeProjects!.find((one) => one.id === id)!;
        const next = slots.find(({ fitted }) => !fitted);
        if (!next) break;
        const { id: slot, ready, parts } = next;
        const orientation = slotRotation(slot, site);
        // Without a part to offer this is undefined, and spreading it leaves component_id out.
        const part = parts[0] && { component_id: parts[0].id };
        this.#plan(
          player,
          id,
          ready ? { action: "fit", slot, orientation } : { action: "stage", slot, ...part },
        );
      }
      this.#plan(player, id, { action: "finish" });
    },
    "gives up a plan": (player) => {
      const { id } = this.#chance.one(seen(this.#world, player).you.homeProjects ?? []);
      this.#plan(player, id, { action: "cancel" });
    },

    "collects a claim": (player) => this.#collect(player, this.#chance.one(["bag", "storage"])),
  };

  /** What happens now and then. */
  readonly #turns: Readonly<Record<string, (player: LivePlayer) => void>> = {
    "fills the pack": (player) => this.#repack(player, (slot) => slot ?? JUNK),
    "empties the pack": (player) =>
      this.#repack(player, (slot) => (slot?.itemId === JUNK.itemId ? null : slot)),
    "waits a month": () => {
      // What lies on the ground is gone by then.
      for (const goods of this.#world.record.groundItems)
        this.#add(this.#aside, groundItemId(goods), goods.qty);
      // Emptied only after the loop has put the goods aside, since they could not be counted
      // afterwards.
      this.#world.record.groundItems = [];
      vi.setSystemTime(Date.now() + MONTH_MS);
    },
    "sees a new start": () => {
      this.#world = restarted(this.#world);
      // The new world has players of its own. The old objects belong to the world left behind, so
      // no deed may keep a player beyond this point.
      this.#people = this.#people.map(({ account }) => this.#world.enter(account));
    },
  };

  #takeDown(player: LivePlayer, id: string): void {
    this.#walkTo(player, this.#world.structure(id)!);
    this.#order(player, "BUILD_DISMANTLE", { structure_id: id });
    stand(this.#world, player, 6100, id);
    // A plain Error on purpose: a building that cannot be removed must end the run, and #try would
    // pass over a Refusal.
    if (this.#world.structure(id)) throw new Error(`It stands for ever: ${player.notice?.text}`);
  }

  #refit(player: LivePlayer, plan: object): void {
    // A refit takes two orders. The preview answers with a fingerprint, which the commit has to
    // show along with the same plan.
    const { refit } = this.#order(player, "HOME_REFIT", { ...plan, action: "preview" });
    const { fingerprint: preview } = refit as { fingerprint: string };
    this.#order(player, "HOME_REFIT", { ...plan, action: "commit", preview });
  }

  #plan(player: LivePlayer, project_id: string, wish: object): void {
    // Looked up right before the order, so that the revision is the current one even after several
    // orders in a row. The project must exist.
    const { revision, site, templateId } = this.#world.record.projects.find(({ id }) => id === project_id)!;
    this.#put(player, projectSlotTarget("", site, templateId));
    this.#order(player, "HOME_PROJECT", { project_id, revision, ...wish });
  }

  #collect(player: LivePlayer, destination: string): void {
    const { id: claim_id } = this.#chance.one(player.record.pendingClaims);
    this.#order(player, "PENDING_CLAIM_COLLECT", { claim_id, destination });
  }

  /**
   * Answers with the data of a command that went through. SERVER_BUSY counts as a breakdown and
   * ends the run, while every other failure becomes a Refusal and thereby a deed that was not
   * possible.
   */
  #order(player: LivePlayer, kind: CommandKind, payload: object): Readonly<Record<string, unknown>> {
    const { status, code, message = "", data = {} } = act(this.#world, player, kind, payload as never);
    if (code === "SERVER_BUSY") throw new Error(`${kind} failed.`);
    if (status !== "ok") throw new Refusal("INVALID_STATE", message);
    return data;
  }

  #own({ account }: LivePlayer): readonly PlacedStructure[] {
    return this.#world.ownedBy(account.id);
  }

  #put(player: LivePlayer, { x, y }: Point): void {
    // Whoever is inside must come out first, as the position set next is one outdoors.
    if (player.record.surface) comeOut(this.#world, player);
    player.record.position = { x, y };
  }

  /** Before its corner. */
  #walkTo(player: LivePlayer, { x, y }: Point): void {
    // Buildings are placed in tiles and players in world units; 16 units less on each axis puts
    // the player just outside the corner.
    this.#put(player, { x: x * TILE_SIZE - 16, y: y * TILE_SIZE - 16 });
  }

  #walkHome(player: LivePlayer): PlacedStructure {
    const house = this.#chance.one(this.#own(player).filter(({ templateId }) => templateId === "CABIN"));
    this.#put(player, structureDoor(house).door);
    return house;
  }

  #walkToSpotFor(player: LivePlayer, templateId: BuildingTemplateId): PlacedStructure {
    // Raised only to learn where there is room, and removed at once so that the real order finds
    // the spot free. The returned record still tells the place, though the building no longer
    // stands.
    const spot = raise(this.#world, player, templateId);
    if (!spot) throw new Refusal("INVALID_STATE", "There is no room.");
    this.#world.remove([spot]);
    this.#walkTo(player, spot);
    return spot;
  }

  #floorsAround(player: LivePlayer) {
    const { id: structureId, floors } = this.#walkHome(player);
    const inside = { homeId: player.record.homeId, structureId, buildingTemplate: "CABIN" } as const;
    // The player has to be brought to the house first, as #walkHome also picks which one it is.
    standInside(this.#world, player, inside);
    // A house without floors on record answers with empty lists, so callers need not ask.
    return floors ?? { rooms: [], stairs: [], furnishings: [] };
  }

  #survey(player: LivePlayer) {
    // The survey is made from inside. Its revision must go along with the order that builds the
    // room or the stairs.
    this.#floorsAround(player);
    const preview_floor = this.#chance.one([-2, -1, 1, 2]);
    const { survey } = this.#order(player, "HOME_VERTICAL_SURVEY", { preview_floor });
    return survey as { revision: number; legalRooms: HouseRoom[]; legalStairs: HouseStair[] };
  }

  /** One of each kind. */
  #partsFor(player: LivePlayer, kinds: readonly string[]): string[] {
    // A copy that shrinks with each find, so no part is given out twice: two of a kind with only
    // one at hand refuse the deed.
    const parts = [...partsOf(player)];
    return kinds.map((kind) => {
      const index = parts.findIndex(({ item }) => item === kind);
      if (index < 0) throw new Refusal("INVALID_STATE", `There is no ${kind}.`);
      return parts.splice(index, 1)[0].id;
    });
  }

  /** What is thrown out is put aside. */
  #repack({ record }: LivePlayer, change: (slot: Slot) => Slot): void {
    // A change may keep a slot, fill an empty one or clear it. Only cleared slots are put aside,
    // so goods swapped for others would be missing from the balance.
    const slots = record.bag.slots.map(change);
    for (const [index, slot] of record.bag.slots.entries()) {
      if (slot && !slots[index]) this.#add(this.#aside, slot.itemId, slot.qty);
    }
    record.bag = { ...record.bag, slots };
  }

  #count(): Counts {
    // Begins with a copy, as counting must not add to what was put aside.
    const counts = { ...this.#aside };
    for (const { what, qty } of goodsIn(this.#world.record)) this.#add(counts, what, qty);
    return counts;
  }

  /**
   * Both the world's goods and those put aside pass through here, so what is left out is left out
   * on both sides of the balance.
   */
  #add(counts: Counts, itemId: string, qty: number): void {
    // Crowns and scrolls are earned by building.
    if (itemId === JUNK.itemId || itemId === "Crowns" || itemId.startsWith("SCROLL_")) return;
    counts[itemId] = (counts[itemId] ?? 0) + qty;
  }
}
