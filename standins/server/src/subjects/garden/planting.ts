import { BED_INSTALLING_INPUTS } from "@brindova/content/cultivation";
import { installBed } from "@brindova/rules/play/garden/beds";
import { showFlower, takeFlowerBack } from "@brindova/rules/play/garden/flowers";
import type { OwnFlower, PlanterBed } from "@brindova/rules/play/garden/record";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import { granted } from "../../world/settle";
import type { World } from "../../world/World";
import { fitBound } from "../building/boundMaterials";

declare module "../../world/records" {
  interface PlacedStructure {
    /** What was set out here, to be taken back when it is taken up. */
    planted?: ({ bed: PlanterBed } | { flower: OwnFlower }) & {
      /** Whose it is. Missing for what belongs to the building's owner. */
      accountId?: string;
    };
  }
}

/** What becomes of the gardener's goods, and what the place remembers. */
interface Planted {
  goods: Partial<PlayerRecord>;
  site: Partial<PlacedStructure>;
}

export function plantBed(world: World, player: LivePlayer, bedId?: string): Planted {
  const { record } = player;
  const { changes, garden, bed } = granted(installBed(world.goodsOf(player), record.garden, bedId));
  return {
    goods: { ...changes, garden, ...fitBound(record, { ...record, ...changes }, BED_INSTALLING_INPUTS) },
    site: { garden: { technique: bed.technique }, planted: { bed } },
  };
}

export function plantFlower({ record }: LivePlayer, flowerId?: string): Planted {
  const { garden, flower } = granted(showFlower(record.garden, flowerId));
  return { goods: { garden }, site: { garden: { flower: flower.kind }, planted: { flower } } };
}

/** Beds and flowers go back to whoever planted them. Of somebody who has left the game, they stay with the place. */
export function takeUp({ record: { players } }: World, site: PlacedStructure): void {
  const { ownerId, planted } = site;
  const owner = players[planted?.accountId ?? ownerId] ?? players[ownerId];
  if (!owner) return;
  if (planted && "bed" in planted) {
    owner.garden = { ...owner.garden, beds: [...owner.garden.beds, planted.bed] };
  }
  if (planted && "flower" in planted) owner.garden = takeFlowerBack(owner.garden, planted.flower);
}
