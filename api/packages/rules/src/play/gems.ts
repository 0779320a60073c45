import { GEM_IDS, GEMS, type GemId, RARE_FIND_SCALE, rareFindChancePpm } from "@brindova/content/gems";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { addToCabinet } from "../inventory/cabinet";
import { type GroundGoods, goodsOf } from "./ground";
import { carryCapacityOf, type Done, type Player } from "./player";

/** The gem that a harvest turns up, if it does. `draw` gives numbers from 0 to below 1. */
export function rareFind(sourceLevel: number, draw: () => number): GemId | undefined {
  if (draw() * RARE_FIND_SCALE >= rareFindChancePpm(sourceLevel)) return undefined;
  let left = draw() * 100;
  return GEM_IDS.find((id) => {
    left -= GEMS[id].share;
    return left < 0;
  });
}

export interface KeptGem extends Pick<Done, "changes"> {
  destination: "bag" | "cabinet" | "ground";
  laid?: GroundGoods;
}

/** Into the pack, or the cabinet of a finished house, or to the finder's feet. */
export function keepGem(player: Player, gem: GemId): KeptGem {
  const { bag, houseStorage, hasHome } = player;
  const packed = addItemWithinCarryCapacity(bag, gem, 1, carryCapacityOf(player));
  if (packed.added === 1) return { changes: { bag: packed.inventory }, destination: "bag" };
  const shelved = hasHome ? addToCabinet(houseStorage, gem, 1) : undefined;
  if (shelved?.added === 1) return { changes: { houseStorage: shelved.storage }, destination: "cabinet" };
  return { laid: goodsOf(gem, 1), destination: "ground" };
}
