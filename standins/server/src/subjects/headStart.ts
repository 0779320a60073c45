import { randomUUID } from "node:crypto";
import { COMMISSIONED_DEPENDENCY_IDS } from "@brindova/content/buildings/hierarchy-data";
import { isModuleKind } from "@brindova/content/cabin";
import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { ITEM_IDS, SCROLL_IDS } from "@brindova/content/items/ids";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import { CABINET_MAX_SLOTS, type Inventory, type Slot } from "@brindova/content/items/types";
import { isScrollId } from "@brindova/content/scrolls/knowledge";
import { MAX_LEVEL } from "@brindova/content/stats/attributes";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { statsOf } from "@brindova/rules/play/player";
import { newSite } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../world/players";
import type { PlacedStructure, PlayerRecord } from "../world/records";
import type { Subject } from "../world/subject";
import type { World } from "../world/World";

/** In this order, as near to the start as there is room. */
const BUILDINGS: readonly BuildingTemplateId[] = ["CABIN", "LANTERN", "MAILBOX", "FARM_PLOT", "FARM_SILO"];
const CROWNS = 10_000;
const FARTHEST_TILES = 40;

/** A tool for makers, no part of the game: new players have everything, so that any screen can be tried at once. */
export const HEAD_START: Subject = {
  welcome: (world, player) => {
    const { record } = player;
    const charStats = { ...record.charStats, level: MAX_LEVEL, coins: CROWNS };
    const { maxHp, maxStamina } = statsOf({ ...world.goodsOf(player), charStats });
    Object.assign(record, {
      charStats: { ...charStats, hp: maxHp, stamina: maxStamina },
      ...fullStores(record.bag),
      commissioned: [...COMMISSIONED_DEPENDENCY_IDS],
      tutorial: { salvage: [0, 1, 2], relay: true, compass: true, complete: true },
    });
    for (const templateId of BUILDINGS) raise(world, player, templateId);
  },
};

/** What there is goes to the silo, the pack or the cabinet: a whole stack, and several of what doesn't stack. */
function fullStores(bag: Inventory): Pick<PlayerRecord, "bag" | "farmSilo" | "houseStorage"> {
  const counts = Object.fromEntries(FARM_ITEM_IDS.map((itemId) => [itemId, 20]));
  // What one builds with has to be carried.
  const carried: Slot[] = [
    ...SCROLL_IDS.map((itemId) => ({ itemId, qty: 1 })),
    ...Object.values(LEGACY_RESOURCE_ITEM_IDS).map((itemId) => ({ itemId, qty: 100 })),
  ];
  const stored = ITEM_IDS.filter((id) => !Object.hasOwn(counts, id) && !isScrollId(id)).flatMap((itemId) => {
    const stack: Slot = { itemId, qty: ITEM_CATALOG[itemId].maxStack };
    return isModuleKind(itemId) ? [stack, stack, stack, stack] : [stack];
  });
  return {
    bag: { ...bag, slots: bag.slots.map((slot) => slot ?? carried.pop() ?? null) },
    farmSilo: { counts },
    houseStorage: { slots: Array.from({ length: CABINET_MAX_SLOTS }, (_, index) => stored[index] ?? null) },
  };
}

/** Puts a finished building on the nearest free ground, if there is any. */
export function raise(
  world: World,
  { account, record }: LivePlayer,
  templateId: BuildingTemplateId,
): PlacedStructure | undefined {
  const [column, row] = [record.position.x, record.position.y].map((at) => Math.floor(at / TILE_SIZE));
  for (let away = 2; away <= FARTHEST_TILES; away++) {
    for (const [dx, dy] of ringOf(away)) {
      const place = { id: randomUUID(), templateId, x: column + dx, y: row + dy, rotation: 0 as const };
      const site = newSite(place, account.specialization);
      if (openLandPlacementError(world.structures, site)) continue;
      const { required, buildTimeMs } = site;
      const { Vurozore, Vudadorov, Shorestone } = required;
      const building: PlacedStructure = {
        ...site,
        paid: { Vurozore, Vudadorov },
        paidStone: Shorestone,
        workMs: buildTimeMs,
        complete: true,
        ownerId: account.id,
      };
      world.add(building);
      return building;
    }
  }
  return undefined;
}

/** The tiles that are so far away, in steps of two. */
function ringOf(away: number): [number, number][] {
  const ring: [number, number][] = [];
  for (let along = -away; along <= away; along += 2) {
    ring.push([along, away], [along, -away], [away, along], [-away, along]);
  }
  return ring;
}
