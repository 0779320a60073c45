import type { CropId } from "@brindova/content/farming/crops";
import { blade } from "../scenery/plants";
import type { Sculpture, Triple } from "../shapes/Sculpture";
import { darker } from "./parts";

/** A ripe plant: its height in metres, its leaves, and what it bears. */
interface Crop {
  tall: number;
  leaf: number;
  /** How far the leaves lean out, in metres. */
  spread: number;
  fruit: { colour: number; size: Triple; glow?: number };
  /** Where the fruits hang or lie: out from the stem, and up as a share of the height. */
  bears: readonly (readonly [out: number, up: number])[];
}

// biome-ignore format: a crop a line
const CROPS: Record<CropId, Crop> = {
  SEA_OAT:         { tall: 0.85, leaf: 0xb5b55c, spread: 0.12, fruit: { colour: 0xe3bd62, size: [0.11, 0.34, 0.11] },             bears: [[0.05, 0.8], [0.13, 0.62]] },
  MARSH_BERRY:     { tall: 0.5,  leaf: 0x5f9a4a, spread: 0.26, fruit: { colour: 0xd8384f, size: [0.15, 0.15, 0.15] },             bears: [[0.14, 0.72], [0.2, 0.35], [0.18, 0.6], [0.04, 0.95]] },
  CLIFF_ROOT:      { tall: 0.42, leaf: 0x4f8c54, spread: 0.2,  fruit: { colour: 0xc98a52, size: [0.3, 0.24, 0.3] },               bears: [[0, -0.1]] },
  VOLCANIC_PEPPER: { tall: 0.62, leaf: 0x4d8a3c, spread: 0.2,  fruit: { colour: 0xf04a22, size: [0.09, 0.27, 0.09] },             bears: [[0.15, 0.42], [0.17, 0.55], [0.14, 0.3]] },
  LUMINOUS_MELON:  { tall: 0.3,  leaf: 0x4c9a7c, spread: 0.34, fruit: { colour: 0x5fe3d2, size: [0.4, 0.34, 0.4], glow: 0.5 },    bears: [[0.08, 0]] },
  STARBLOOM_WHEAT: { tall: 1.05, leaf: 0xd0a544, spread: 0.1,  fruit: { colour: 0xffd75e, size: [0.14, 0.4, 0.14], glow: 0.35 },  bears: [[0.03, 0.85], [0.11, 0.66]] },
};

const GROWTH: Record<string, number> = { seedling: 0.25, growing: 0.55, ripening: 0.85, ready: 1 };

/** Sets one plant into the bed. Its fruits come late, and take their colour last. */
export function plantCrop(
  bed: Sculpture,
  cropId: string | undefined,
  stage: string | undefined,
  at: Triple,
): void {
  const crop: Crop | undefined = CROPS[cropId as CropId];
  const grown = GROWTH[stage ?? ""];
  if (!crop || !grown) return;
  const height = crop.tall * grown;
  const turn = at[0] * 2.1 + at[2] * 1.7;
  for (let leaf = 0; leaf < 4; leaf++) {
    const colour = leaf % 2 ? darker(crop.leaf, 0.85) : crop.leaf;
    blade(bed, at, leaf * 1.57 + turn, height, 0.17, crop.spread * grown + 0.03, colour);
  }
  if (grown <= 0.8) return;
  const { size, glow } = crop.fruit;
  const colour = grown === 1 ? crop.fruit.colour : darker(crop.leaf, 1.15);
  crop.bears.forEach(([out, up], fruit) => {
    const angle = turn + fruit * 2.3;
    const place: Triple = [at[0] + Math.sin(angle) * out, at[1] + height * up, at[2] + Math.cos(angle) * out];
    bed.ball(size, place, colour, glow && grown === 1 ? { glow } : { sway: 0.12 }, 0);
  });
}
