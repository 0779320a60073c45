import type { Player } from "@brindova/protocol/gameState";
import type { Subject } from "../../world/subject";
import { type FittedPart, isRegular, partsAtHand } from "./parts";

declare module "../../world/records" {
  interface PlayerRecord {
    parts: FittedPart[];
  }
}

/** As many as the page is told of. */
const MOST = 192;

/** Frames, Footings and Lens Assemblies, each with an id by which it is fitted somewhere. */
export const PARTS: Subject = {
  newPlayer: () => ({ parts: [] }),
  you: (world, player) => {
    const regular = partsAtHand(world, player).filter(isRegular);
    // Plain ones are as good as each other: of too many the painted ones count.
    const painted = regular.filter(({ finish }) => finish);
    const plain = regular.filter(({ finish }) => !finish);
    const parts = regular.length > MOST ? [...painted, ...plain].slice(0, MOST) : regular;
    const components = parts.map(({ id, item, variant }) => ({ id, item, variant }));
    return {
      homeRefitParts: components.map((part, index) => {
        const { finish } = parts[index];
        return finish ? { ...part, finish } : part;
      }) as Player["homeRefitParts"],
      pavilionComponents: components,
    };
  },
};
