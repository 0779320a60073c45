import { goodsOf } from "@brindova/rules/play/ground";
import { putAway } from "@brindova/rules/play/materials";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { layOnGround } from "../ground/things";

/** The fitting of what is taken down goes to its owner, or lies where it was. */
export function giveBack(world: World, structure: PlacedStructure): void {
  const { regionalFitting, ownerId } = structure;
  const owner = regionalFitting && world.playerWith(ownerId);
  if (!owner) return;
  const stored = putAway(world.goodsOf(owner), [{ itemId: regionalFitting, qty: 1 }]);
  if (stored) world.apply(owner, { changes: stored });
  else layOnGround(world, goodsOf(regionalFitting, 1), siteCenter(structure));
}
