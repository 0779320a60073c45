import type { Player } from "@brindova/protocol/gameState";
import type { Subject } from "../subject";
import { type FittedPart, isRegular, partsOf } from "./parts";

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
  you: (_world, player) => {
    const parts = partsOf(player).filter(isRegular).slice(0, MOST);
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
