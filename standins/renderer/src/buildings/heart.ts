import { Sculpture, type Triple } from "../shapes/Sculpture";
import { darker, INK } from "./parts";

const { PI } = Math;

/** By the family of their power. */
const LIGHTS: Record<string, number> = {
  Grove: 0x8fdc7a,
  Gale: 0xbfe4ff,
  Glow: 0xffcf6e,
  Tide: 0x63d6dc,
  Stone: 0xd9b9a0,
};

export const heartLight = (family: string): number => LIGHTS[family] ?? 0xffe0a6;

export const heartCrystal = (light: number): Sculpture =>
  new Sculpture()
    .cone(0.42, 0.75, [0, 0, 0], light, { glow: 0.9, grain: 0.3 }, 6)
    .cone(0.42, 0.75, [0, 0, 0], darker(light, 0.85), { turn: [PI, 0, 0], glow: 0.9, grain: 0.3 }, 6);

/** Floats in a golden ring over the ridge, where one sees it from all sides. */
export function roofHeart(house: Sculpture, family: string, [x, y, z]: Triple): void {
  house
    .rod(0.09, 0.7, [x, y, z], INK.gold, {}, 6)
    .with(heartCrystal(heartLight(family)), [x, y + 1.5, z], 0, 1.2)
    .ring(0.75, 0.05, [x, y + 1.5, z], INK.gold, { turn: [1.2, 0, 0.2] }, 20);
}
