/*
 * Rebuilds ids and poses for the parts in a frame and returns those that no target offers.
 */
import { STONE_LANES } from "@brindova/content/expeditions/observatory-controls";
import type { FlatSpot, ObservatoryFrame } from "../frameTypes";
import { stoneSupportControlPose, tideFlowControlPose } from "./poses";
import { fromObservatoryLocal } from "./space";

export interface IdlePart extends FlatSpot {
  id: string;
  label?: string;
  pickY: number;
  pickZ: number;
}

/** What stands in the hall and on its terraces without being offered: it waits for something else, or is done. */
export function idleParts({ stations, tideFlow, stoneSupport, targets }: ObservatoryFrame): IdlePart[] {
  const offered = new Set(targets.map(({ id }) => id));
  // Compared by key, because an offered valve's id ends in "-0" or "-1" and the last filter would
  // not match it.
  const water = Object.entries(tideFlow?.controlPoints ?? {})
    .filter(([key]) => !tideFlow?.targets.some(({ control }) => control === key))
    .map(([key, { x, z }]) => {
      const id = `tide-${key}`;
      // The pose finds its height from a world point, so the local one is changed back.
      return { id, x, z, ...tideFlowControlPose(id, fromObservatoryLocal(x, z)) };
    });
  const stone = (stoneSupport?.lanes ?? []).flatMap(({ points }, index) =>
    Object.entries(points).map(([name, spot]) => {
      const id = `stone-${STONE_LANES[index]}:${name}`;
      return { id, ...spot, ...stoneSupportControlPose(id) };
    }),
  );
  return [...stations, ...water, ...stone].filter(({ id }) => !offered.has(id));
}
