/*
 * Puts together the whole figure of a character preset: skin, hair, face, clothes and the things
 * that belong to that character alone. presetFigure reads the preset's appearance, has the head
 * and outfit modules build the pieces, and then colours them from the option lists. The small
 * functions at the top add single accessories to a Flesh they are given, and OWN chooses among
 * them by character. The pieces stay separate Flesh objects because each group gets its colours in
 * another way.
 */
import {
  BODY_WEIGHT_OPTIONS,
  CHARACTER_PRESET_APPEARANCES,
  type CharacterId,
  HAIR_COLOR_OPTIONS,
  SKIN_TONE_OPTIONS,
} from "@brindova/content/characters";
import { CLOTH_OF } from "../../standins/renderer/src/people/signatures";
import { Flesh } from "./Flesh";
import { beard, brows, bunHair, buzzedHair, face, headSkin, longHair, partedHair } from "./head";
import { bareSkin, clothes, type Outfit } from "./outfits";

/**
 * The bib is held by the chest and the lower sheet by the hips, so the two move apart when the
 * body bends.
 */
const apron = (flesh: Flesh, colour: number) => {
  flesh.board([0, 1.17, 0.135], [0.2, 0.3, 0.02], "Chest", colour, 0, 0, 0.8);
  flesh.board([0, 0.86, 0.152], [0.27, 0.36, 0.02], "Hips", colour);
  flesh.both((side) => flesh.board([side * 0.075, 1.35, 0.122], [0.022, 0.15, 0.018], "Chest", colour));
};

const straps = (flesh: Flesh, colour: number) => {
  flesh.board([0, 1.14, 0.134], [0.2, 0.22, 0.02], "Chest", colour);
  flesh.both((side) => {
    flesh.board([side * 0.08, 1.31, 0.124], [0.036, 0.2, 0.02], "Chest", colour);
    // Negative z is the back of the body; these boards carry the straps over to it.
    flesh.board([side * 0.08, 1.26, -0.112], [0.036, 0.3, 0.02], "Chest", colour);
    flesh.ball([side * 0.08, 1.235, 0.148], [0.014, 0.014, 0.006], "Chest", 0xeabf5c, 6, 3);
  });
};

const knitHat = (flesh: Flesh, colour: number, rim: number) => {
  flesh.ball([0, 1.712, -0.008], [0.152, 0.104, 0.154], "Head", colour, 12, 6);
  flesh.ball([0, 1.69, -0.006], [0.151, 0.03, 0.154], "Head", rim, 12, 4);
  flesh.ball([0, 1.815, -0.012], [0.032, 0.03, 0.032], "Head", rim, 7, 4);
};

const spectacles = (flesh: Flesh, colour: number) => {
  flesh.both((side) => {
    // The sign of the turn changes with the side, which makes the two halves mirror each other.
    flesh.board([side * 0.05, 1.632, 0.142], [0.062, 0.007, 0.008], "Head", colour, 0, side * 0.3);
    flesh.board([side * 0.05, 1.578, 0.142], [0.062, 0.007, 0.008], "Head", colour, 0, side * 0.3);
    flesh.board([side * 0.081, 1.605, 0.132], [0.007, 0.054, 0.008], "Head", colour);
  });
  flesh.board([0, 1.612, 0.15], [0.03, 0.007, 0.008], "Head", colour);
};

const curls = (flesh: Flesh, colour: number) => {
  for (let curl = 0; curl < 16; curl++) {
    // Angle 0 points forward, along positive z, and the curls go once around the head.
    const angle = (curl / 16) * Math.PI * 2;
    // Even curls sit at 1.66 and odd ones at 1.73, which gives two staggered rows.
    const up = 1.66 + (curl % 2) * 0.07;
    // Keeps the lower row off the face. Only curl 0 is left out: curls 2 and 14 have a cosine of
    // 0.707, just under the limit, so 15 balls remain.
    if (Math.cos(angle) > 0.72 && curl % 2 === 0) continue;
    flesh.ball(
      [Math.sin(angle) * 0.128, up, Math.cos(angle) * 0.128 - 0.012],
      [0.04, 0.038, 0.04],
      "Head",
      colour,
      6,
      4,
    );
  }
};

/** What each preset wears over its outfit. */
const OWN: Partial<Record<CharacterId, (flesh: Flesh) => void>> = {
  mechanic: (flesh) => straps(flesh, 0xd29a3d),
  gardener: (flesh) => {
    // The knots go down from 1.4 to 1.14 and forward from 0.085 to 0.125, following the chest; the
    // ball after the loop ends the row.
    for (let knot = 0; knot < 6; knot++) {
      flesh.ball(
        [0.115, 1.4 - knot * 0.052, 0.085 + knot * 0.008],
        [0.03, 0.036, 0.03],
        "Chest",
        0xb8542a,
        7,
        4,
      );
    }
    flesh.ball([0.115, 1.1, 0.13], [0.02, 0.03, 0.02], "Chest", 0x6e9450, 6, 4);
  },
  potter: (flesh) => {
    apron(flesh, 0x3f74b5);
    flesh.board([0.062, 1.742, 0.06], [0.022, 0.016, 0.13], "Head", 0xc9ced4, 0.3, 0.3);
  },
  naturalist: (flesh) => spectacles(flesh, 0xd9a53f),
  baker: (flesh) => curls(flesh, 0xf3eee0),
  surveyor: (flesh) => curls(flesh, 0x1d1c21),
  boatwright: (flesh) => knitHat(flesh, 0xb5552f, 0x94431f),
  builder: (flesh) => {
    apron(flesh, 0x96633c);
    flesh.board([0.1, 0.9, 0.168], [0.025, 0.13, 0.02], "Hips", 0xcfa676, 0.1);
    flesh.ball([0, 1.452, 0.115], [0.05, 0.035, 0.028], "Head", 0x9b9690, 8, 4);
  },
  mapmaker: (flesh) => spectacles(flesh, 0x4a4e55),
  fisherman: (flesh) => straps(flesh, 0xe3b23c),
  beava: (flesh) => {
    knitHat(flesh, 0xc23a32, 0xf4ead4);
    // The hips alone hold this and the next ball, both behind the body, so they don't swing with
    // the legs.
    flesh.ball([0, 0.72, -0.27], [0.15, 0.24, 0.035], "Hips", 0x4c3528, 10, 7);
    flesh.ball([0, 0.94, -0.16], [0.07, 0.08, 0.07], "Hips", 0x6d4a35, 8, 5);
    flesh.board([0, 1.494, 0.134], [0.044, 0.034, 0.012], "Head", 0xffffff);
    flesh.ball([0, 1.555, 0.152], [0.035, 0.024, 0.022], "Head", 0x2a2022, 8, 4);
    flesh.both((side) =>
      flesh.ball([side * 0.125, 1.69, -0.01], [0.036, 0.04, 0.024], "Head", 0x6d4a35, 7, 4),
    );
    for (const up of [1.02, 1.16, 1.3]) flesh.board([0, up, 0.128], [0.3, 0.022, 0.02], "Chest", 0x2c2527);
  },
};

/** Nothing for the sailor, who wears the plain outfit. */
export function ownThings(id: CharacterId): Flesh {
  const flesh = new Flesh();
  // A character without an entry gets a Flesh with nothing added, so the caller needs no check.
  OWN[id]?.(flesh);
  return flesh;
}

/**
 * The keys have to match the hairStyle values of the presets. null stands for no hair and is
 * passed over in presetFigure.
 */
const HAIR = { bald: null, buzzed: buzzedHair, short: partedHair, buns: bunHair, long: longHair };

export interface PresetFigure {
  parts: readonly Flesh[];
  /**
   * Factor for width and depth; scaleY is the one for height. picture applies both after the pose.
   */
  scaleXZ: number;
  scaleY: number;
}

export function presetFigure(id: CharacterId): PresetFigure {
  const look = CHARACTER_PRESET_APPEARANCES[id];
  const female = look.sex === "female";
  // Turns "peasant" into "Peasant". The cast hides a mismatch from the compiler: a name that
  // WARDROBE lacks fails only when clothes calls it.
  const outfit = (look.outfit[0]!.toUpperCase() + look.outfit.slice(1)) as Outfit;
  const skin = bareSkin(outfit, female);
  // Works on `skin` itself, and before paintAll, so that the head gets the same tone as the hands.
  headSkin(skin, female);
  // A bald head or a missing beard leaves undefined here, which the flatMap below drops.
  const hair = [HAIR[look.hairStyle]?.(), look.facialHair === "beard" ? beard() : undefined, brows(female)];
  const dressed = clothes(outfit, female);
  // Object keys are strings, so Number turns each colour back into a number. Only the outfit is
  // dyed: the gardener's 0x6e9450 is also the Ranger's moss, yet it stays as it is because
  // ownThings fills a Flesh of its own.
  for (const [from, to] of Object.entries(CLOTH_OF[id])) dressed.dye(Number(from), to);
  const { scaleXZ, scaleY } = BODY_WEIGHT_OPTIONS.find((option) => option.id === look.weight)!;
  return {
    parts: [
      skin.paintAll(hexOf(SKIN_TONE_OPTIONS, look.skinTone)),
      ...hair.flatMap((part) => part?.paintAll(hexOf(HAIR_COLOR_OPTIONS, look.hairColor)) ?? []),
      face(female),
      dressed,
      ownThings(id),
    ],
    scaleXZ,
    scaleY,
  };
}

/**
 * Drops the leading sign and reads the rest in base 16, so "#ff8000" becomes 0xff8000. An id that
 * is not in the options throws.
 */
const hexOf = (options: readonly { id: string; hex: string }[], id: string): number =>
  Number.parseInt(options.find((option) => option.id === id)!.hex.slice(1), 16);
