/*
 * Draws gems, raw materials, and gear that is an ordinary item with a badge. materialPicture sorts
 * an id into one of these or gives null, and MaterialArt turns its result into shapes. A base
 * leads to the base picture with a Badge on top; without one, a gem gets its cut and anything else
 * a drawing by its form. The gradient, the badge and the fills named "material" share the
 * `picture` id, so they must be given the same one.
 */
import { GEMS } from "@brindova/content/gems";
import type { ReactNode } from "react";
import { DrawingGroup } from "./DrawingGroup";
import { MaterialGradient } from "./gradients";
import { type Drawing, drawing, fill, line, oval, soft } from "./shapes";

/** Regional gear is drawn as an ordinary tool with a badge. */
export const ITEM_ART_BASE_ITEMS: Readonly<Record<string, string>> = {
  MARSHWOOD_AXE: "IRON_AXE",
  CLIFFWEAVE_PACK: "SEAFARER_PACK",
  BASALT_PICK: "STONE_CHISEL",
  REEF_SURVEY_LANTERN: "CAMP_LANTERN",
  AETHER_SPYGLASS: "SPYGLASS",
};

/**
 * "stone" is also what formDrawing draws when there is no form at all.
 */
type Form = "wood" | "fibre" | "stone" | "crystal";

// biome-ignore format: a material a line
export const ITEM_ART_MATERIAL_COLOURS: Readonly<Record<string, { colour: `#${string}`; form: Form }>> = {
  MARSH_TIMBER:       { colour: "#73927f", form: "wood" },
  CLIFF_CEDAR:        { colour: "#c39568", form: "wood" },
  CINDER_HARDWOOD:    { colour: "#ac715b", form: "wood" },
  GALE_PLUME:         { colour: "#e1d5ac", form: "fibre" },
  SILK_KELP:          { colour: "#70b49a", form: "fibre" },
  BOG_IRON_ORE:       { colour: "#bd805d", form: "stone" },
  HIGHLAND_GRANITE:   { colour: "#a9bec5", form: "stone" },
  BASALT_CORE:        { colour: "#63788b", form: "stone" },
  SUN_CORAL:          { colour: "#e4ac7d", form: "stone" },
  AMBER_RESIN:        { colour: "#edbb62", form: "crystal" },
  OBSIDIAN_SHARD:     { colour: "#777696", form: "crystal" },
  PRISM_GLASS:        { colour: "#a1bbec", form: "crystal" },
  STARLIGHT_QUARTZ:   { colour: "#d7cbea", form: "crystal" },
  AETHER_WAKEGLASS:   { colour: "#83d5d0", form: "crystal" },
};

/**
 * For badged gear and regional materials without a colour of their own: MARSHWOOD_AXE, for one,
 * has no entry above and gets this.
 */
const OTHER_COLOUR = "#91b7b0";

/**
 * Three svg paths on the 48 by 48 grid: the filled edge, the flat face in the middle, and the
 * lines between facets. A badge uses just the outline.
 */
interface Cut {
  outline: string;
  table: string;
  facets: string;
}

/**
 * Also the cut of every gem without an entry in GEM_CUTS, and of the badge on regional gear, which
 * has no gem.
 */
const DIAMOND_CUT: Cut = {
  outline: "M12 9h24l8 12-20 22L4 21z",
  table: "M16 13h16l4 8H12z",
  facets: "M4 21h40M16 13l-4 8 12 22 12-22-4-8M24 13v8",
};

const GEM_CUTS: Readonly<Record<string, Cut>> = {
  EMERALD: {
    outline: "M15 8h18l8 8v17l-8 8H15l-8-8V16z",
    table: "M18 15h12l4 4v11l-4 4H18l-4-4V19z",
    facets: "M15 8l3 7M33 8l-3 7M41 16l-7 3M41 33l-7-3M33 41l-3-7M15 41l3-7M7 33l7-3M7 16l7 3",
  },
  SAPPHIRE: {
    outline: "M17 4h14l8 9v22l-8 9H17l-8-9V13z",
    table: "M19 12h10l4 5v14l-4 5H19l-4-5V17z",
    facets: "M17 4l2 8M31 4l-2 8M39 13l-6 4M39 35l-6-4M31 44l-2-8M17 44l2-8M9 35l6-4M9 13l6 4",
  },
  RUBY: {
    outline: "M24 4l17 10v20L24 44 7 34V14z",
    table: "M24 14l9 5v10l-9 5-9-5V19z",
    facets: "M24 4v10M41 14l-8 5M41 34l-8-5M24 44V34M7 34l8-5M7 14l8 5",
  },
};

/** What the material branch draws of an item; nothing for an item of another kind. */
export interface MaterialPicture {
  colour: `#${string}`;
  /** The ordinary item under the badge. */
  base?: string;
  /**
   * The gem's id, which picks the cut. On a lantern it is set together with `base`, and then
   * shapes the badge.
   */
  gem?: string;
  form?: Form;
}

/**
 * With a gem EMERALD in GEMS, "EMERALD" gives that gem without a base, and "EMERALD_LANTERN" the
 * same gem over CAMP_LANTERN. MARSHWOOD_AXE gives the base IRON_AXE and no gem. `isMaterial` is
 * asked only when neither a gem nor a base was found.
 */
export function materialPicture(itemId: string, isMaterial: (id: string) => boolean): MaterialPicture | null {
  // Only an ending is cut off; an id without it stays whole, so a gem is found by its own id too.
  const gemId = itemId.replace(/_LANTERN$/, "");
  const gem = Object.values(GEMS).find(({ id }) => id === gemId);
  // hasOwn keeps names that every object inherits, such as "constructor", from counting as
  // entries. A base must never lead back to its own key, or ItemArt would render itself without
  // end.
  const own = Object.hasOwn(ITEM_ART_BASE_ITEMS, itemId) ? ITEM_ART_BASE_ITEMS[itemId] : undefined;
  if (!gem && !own && !isMaterial(itemId)) return null;
  const known = Object.hasOwn(ITEM_ART_MATERIAL_COLOURS, itemId) ? ITEM_ART_MATERIAL_COLOURS[itemId] : null;
  return {
    colour: (gem?.color ?? known?.colour ?? OTHER_COLOUR) as `#${string}`,
    base: own ?? (gem && itemId.endsWith("_LANTERN") ? "CAMP_LANTERN" : undefined),
    gem: gem?.id,
    form: known?.form,
  };
}

interface MaterialArtProps {
  itemId: string;
  picture: string;
  material: MaterialPicture;
  /** The picture of the item under the badge. */
  base: ReactNode;
}

export function MaterialArt({ itemId, picture, material, base }: MaterialArtProps) {
  // No gem, or a gem without a cut of its own, ends at the diamond.
  const cut = (material.gem && GEM_CUTS[material.gem]) || DIAMOND_CUT;
  return (
    <>
      <MaterialGradient colour={material.colour} picture={picture} />
      <ellipse cx="25" cy="41" rx="17" ry="3" fill="#0c252b" opacity="0.28" />
      {base}
      {material.base && <Badge outline={cut.outline} picture={picture} />}
      {!material.base && (
        <DrawingGroup
          drawing={material.gem ? gemDrawing(cut, material.colour) : formDrawing(itemId, material)}
          picture={picture}
        />
      )}
    </>
  );
}

/**
 * Scaled by 0.36, the 48 units become 17.28, so the badge fills the lower right corner, from 28 to
 * about 45 across and 27 to about 44 down. Strokes shrink as well: a width of 3 shows as 1.08.
 */
function Badge({ outline, picture }: { outline: string; picture: string }) {
  return (
    <g transform="translate(28 27) scale(0.36)" strokeLinejoin="round" strokeLinecap="round">
      <path d={outline} fill={`url(#resource-${picture})`} stroke="#ead5a0" strokeWidth="3" />
      <path d="M24 13v16M16 21h16" stroke="#efffff" strokeWidth="2.5" />
    </g>
  );
}

/**
 * Later shapes lie on top: the outline in the gradient, the table in the plain colour without an
 * edge, then facets and glints. Under the table the gradient would otherwise show through.
 */
function gemDrawing(cut: Cut, colour: `#${string}`): Drawing {
  return drawing(
    "#25484e",
    fill("material", cut.outline),
    soft(colour, cut.table),
    { path: cut.facets, stroke: "#e4fff6", width: 1.1, opacity: 0.65 },
    line("#ffffff", "M17 17l4-2M31 30l-3 3", 1.8),
  );
}

/**
 * Wood, fibre and stone are filled with the plain colour; crystal takes the "material" gradient,
 * which MaterialArt has defined from the same colour.
 */
function formDrawing(itemId: string, { colour, form }: MaterialPicture): Drawing {
  if (form === "wood") {
    return drawing(
      "#3d2b1e",
      fill(colour, "M6 31L31 9l9 11-25 21c-6 2-12-5-9-10z"),
      fill(colour, "M22 17l-5-8 5-3 5 7z"),
      fill("#ecd9b2", "M31 9c5-3 13 6 9 11-4 2-12-6-9-11z"),
      line("#a98b66", "M34 12c3 0 5 3 4 6"),
      line("#f6efd9", "M11 32l18-16M16 36l17-14"),
    );
  }
  if (form === "fibre") {
    const stalks = "M16 42L11 9M24 42V6M32 42l5-33";
    // GALE_PLUME gets open barbs drawn as strokes of width 2; other fibres get closed, filled
    // leaves.
    const open = itemId === "GALE_PLUME";
    const leaves = open
      ? line(
          colour,
          "M11 10l-6 5M12 16l-6 5M13 22l-6 4M24 8l-6 5M24 14l-6 5M24 8l6 5M24 14l6 5M37 10l6 5M36 16l6 5M35 22l6 4",
          2,
        )
      : fill(
          colour,
          "M12 12c-8 0-9 8-3 10 3-3 4-6 3-10zM24 9c-7 3-7 10 0 12 6-2 7-9 0-12zM36 12c8 0 9 8 3 10-3-3-4-6-3-10z",
        );
    // The band comes last because it has to cover the stalks and the leaves where they are tied.
    return drawing(
      "#3a4632",
      { path: stalks, stroke: colour, width: 3.4 },
      leaves,
      fill("#d6bd89", "M14 30h20v5H14z"),
    );
  }
  if (form === "crystal") {
    return drawing(
      "#2c3b4a",
      fill("material", "M8 40L5 24l6-8 6 8-1 16z"),
      fill("material", "M28 41l3-20 7-6 6 9-5 17z"),
      fill("material", "M15 42L13 15l9-11 9 11-2 27z"),
      line("#ffffff", "M22 4v15M13 15l9 4 9-4M22 19v22M11 16v9M38 15l-2 10"),
    );
  }
  // Reached by "stone" and by a missing form, so a new regional material shows as a rock until it
  // has an entry among the colours.
  return drawing(
    "#2d3a3f",
    fill(colour, "M5 32l4-15 12-9 14 3 8 13-3 13-13 5H12z"),
    line("#f4f7ee", "M21 9l4 11-9 8M25 20l14 4M11 19l5-5"),
    ...stoneMarks(itemId),
  );
}

/**
 * Gives an array because the caller spreads it into `drawing`. Several ovals joined in one path
 * make one shape: oval(17, 32, 3.6) starts at x 13.4 and runs 7.2 across and back.
 */
function stoneMarks(itemId: string) {
  if (itemId === "BOG_IRON_ORE") return [fill("#efb77c", `${oval(17, 32, 3.6)}${oval(31, 28, 3)}`)];
  if (itemId === "SUN_CORAL")
    return [fill("#996f55", `${oval(15, 26, 2.4)}${oval(27, 30, 2.8)}${oval(33, 20, 2.2)}`)];
  return [line("#e6eeee", "M15 34l8-2M29 32l6-3")];
}
