import type { Result } from "@brindova/content/result";
import { lacking, type Material } from "@brindova/rules/play/materials";
import { type Maker, type MakerOutcome, notOwn, useUp, usingUp } from "@brindova/rules/play/trade/maker";
import { keepWornPieces } from "@brindova/rules/play/trade/pieces";
import { Refusal } from "../refusal";
import { makerOf } from "./makers";
import type { LivePlayer } from "./players";
import type { Reply } from "./subject";
import type { World } from "./World";

/** What a rule has granted; its refusal becomes the answer, in the rule's own words. */
export function granted<Change extends object>(result: Result<Change>): { ok: true } & Change {
  if (!result.ok) throw new Refusal("INVALID_STATE", result.error || "That can't be done here.");
  return result;
}

/** An action's outcome as an answer. */
export function settle(world: World, player: LivePlayer, outcome: MakerOutcome): Reply {
  return { message: world.apply(player, granted(keepWornPieces(makerOf(world, player), outcome))) };
}

/** The same where goods are used up for good, as by eating and planting: what is gone is not bound to the player any more. */
export function spend(world: World, player: LivePlayer, outcome: MakerOutcome): Reply {
  return settle(world, player, usingUp(makerOf(world, player), outcome));
}

/** What is left when a player gives goods away. What came to them from others is for their own use. */
export function withoutOwn(maker: Maker, materials: readonly Material[]) {
  const used = useUp(maker, materials);
  if (!used.ok) throw granted(lacking(maker, used.missing));
  if (used.bound.size > 0) throw granted(notOwn(used.bound));
  return used;
}
