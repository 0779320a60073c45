/*
 * Builds the larger houses and halls, each as a sculpture that is measured from the building's
 * foot and passed through grounded() at the end. HOMES leads from a template id to its builder.
 * The cabin changes with storeys, tier, style and contribution, and the chapterhouse with its
 * guild's palette; the other three have one look. Floor heights here have to agree with the table
 * in floors.ts, by which feet are placed, and the exported measures let other code find the
 * barrel, the heart and the hall's board.
 */
import { defaultHouseAppearance } from "@brindova/content/house-styles";
import type { FrameStructure } from "../records";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { DOOR_FOUNDATION_M } from "./floors";
import { roofHeart } from "./heart";
import { chartRoom, guildRoom, livingRoom } from "./insides";
import {
  around,
  barrel,
  casement,
  chimney,
  darker,
  door,
  flag,
  frame,
  INK,
  lamp,
  saddle,
  trough,
  walls,
} from "./parts";

const TRIMS: Record<string, number> = { "sea-glass": 0x81a49a, oxblood: 0xa85c4d, ochre: 0xc5a877 };
const GUILD_COLOURS: Record<string, number> = {
  blue: 0x3f6fa8,
  red: 0xb5493f,
  green: 0x4f8a55,
  gold: 0xd9a53f,
  purple: 0x7a539c,
  teal: 0x3f8d8f,
};
/**
 * A missing palette and an unknown one both end at blue, so that entry has to stay in the table.
 */
const guildColour = (palette: string | undefined): number =>
  GUILD_COLOURS[palette ?? "blue"] ?? GUILD_COLOURS.blue!;

/** Each floor of a house, up and down. */
export const STOREY_M = 2.5;
/** Beside the door of a house, from its middle. */
export const HOUSE_BARREL_M = { x: 2.3, z: 2.7 };

/** The eaves, above the floor of the lowest storey. */
const eavesOf = ({ upperStoreys = 0 }: Pick<FrameStructure, "upperStoreys">): number =>
  (upperStoreys + 1) * STOREY_M + 0.3;

/** Where its heart stands on the ridge of a house. */
export const heartOnRoof = (house: Pick<FrameStructure, "upperStoreys">): Triple => [
  0.3,
  eavesOf(house) + 2.1,
  0,
];

/** A house whose owner has chosen nothing looks as its id says. */
export const houseLook = ({ id, houseAppearance }: Pick<FrameStructure, "id" | "houseAppearance">) =>
  houseAppearance ?? defaultHouseAppearance(id);

/**
 * Colours of wall, base and roof for one style, and whether timber framing is laid over the walls.
 */
interface HouseStyle {
  wall: number;
  foot: number;
  roof: number;
  beams: boolean;
}

/**
 * An unknown style falls back to "limewash-cottage" in cabin, so this key must not be renamed on
 * its own.
 */
const STYLES: Record<string, HouseStyle> = {
  "timber-gable": { wall: 0xb98558, foot: INK.stone, roof: 0x8a6a55, beams: true },
  "limewash-cottage": { wall: INK.lime, foot: INK.darkStone, roof: INK.slate, beams: false },
  "stone-crosswing": { wall: 0xc2b8a5, foot: INK.darkStone, roof: INK.tile, beams: true },
};

/**
 * Stacks the storeys first, then sets roof, chimney and heart by the height of the eaves, and adds
 * what the tier brings last. The additions are laid over the basic house and replace nothing in
 * it.
 */
function cabin(structure: FrameStructure): Sculpture {
  const { upperStoreys = 0, tier, contribution } = structure;
  const look = houseLook(structure);
  const house = new Sculpture();
  const style = STYLES[look.style] ?? STYLES["limewash-cottage"]!;
  const trim = TRIMS[look.finish] ?? TRIMS["sea-glass"]!;
  const size: Triple = [4.9, STOREY_M, 4.5];
  // The ground floor counts as storey 0, so the loop runs once even without upper storeys. With
  // two of them, the walls start at 0, 2.5 and 5.
  for (let storey = 0; storey <= upperStoreys; storey++) {
    const up = storey * STOREY_M;
    const wall = storey % 2 ? darker(style.wall, 1.05) : style.wall;
    walls(house, size, wall, style.foot, up);
    if (style.beams) frame(house, size, INK.darkTimber, up);
    const pane = casement(trim);
    // On the ground floor the door takes this place.
    if (storey > 0) house.with(pane, [0, up + 1.15, 2.25]);
    house.with(pane, [-1.6, up + 1.15, 2.25]).with(pane, [1.6, up + 1.15, 2.25]);
    // 2.45 and 2.25 are half the width and half the depth in size. They are written out, so a new
    // size needs new numbers here and for the door. The turns make the panes face outwards.
    house.with(pane, [2.45, up + 1.15, 0], Math.PI / 2).with(pane, [-2.45, up + 1.15, 0], -Math.PI / 2);
    house.with(pane, [0, up + 1.15, -2.25], Math.PI);
  }
  // 2.8 for a single storey and 5.3 for two. What sits on the roof is measured from here, so it
  // rises with the house.
  const top = eavesOf(structure);
  saddle(house, [size[0], 2.1, size[2]], top, style.roof, trim);
  house.with(casement(trim, 0.6, 0.6, false), [2.47, top + 0.5, 0], Math.PI / 2);
  house.with(door(trim), [0, 0.3, 2.25]);
  // This asks for the chosen style and not the fallback, so a house of unknown style gets the
  // porch, as a limewashed one does. The wing's roof is built like the main one and then given a
  // quarter turn, which brings its gable to the front.
  if (look.style === "stone-crosswing") {
    const wing = new Sculpture();
    saddle(wing, [2.6, 1.5, 2.2], top - 0.2, style.roof, trim, 0.35);
    house.with(wing, [0, 0, 1.6], Math.PI / 2);
  } else {
    house.box([1.9, 0.14, 1.1], [0, 2.62, 2.75], style.roof, { turn: [0.28, 0, 0] });
    for (const side of [-0.8, 0.8]) house.box([0.13, 2.3, 0.13], [side, 0.2, 3.05], INK.darkTimber);
  }
  chimney(house, [-1.5, top + 0.5, -0.7], 2.1);
  // The contribution is the family that colours the heart. heartOnRoof uses the same eaves, so
  // others who ask for its place get the one drawn here.
  if (contribution) roofHeart(house, contribution, heartOnRoof(structure));
  house.with(trough([-1.6, 0.98, 2.5], 1.2)).with(trough([1.6, 0.98, 2.5], 1.2));
  house.with(lamp([0.85, 1.7, 2.45])).with(barrel([HOUSE_BARREL_M.x, 0, HOUSE_BARREL_M.z]));
  house.with(livingRoom(trim));
  // Tiers add up: the third has the stone foot of the second as well as its loft.
  if (tier > 1) house.with(lodgeFoot(size, trim, top));
  if (tier > 2) house.with(manorLoft(style, trim, top));
  return house.grounded();
}

/** From the second tier on a house stands on visible stone, and has a second fire. */
function lodgeFoot([width, , depth]: Triple, trim: number, top: number): Sculpture {
  const foot = new Sculpture();
  // One pass makes a long and a short side and a corner pillar. The slabs reach from just inside
  // the wall to about 0.11 outside it, so the stone covers the wall's own base.
  for (const side of [-1, 1]) {
    foot.box([width + 0.3, 0.85, 0.16], [0, 0.25, (side * (depth + 0.06)) / 2], INK.stone, { grain: 0.2 });
    foot.box([0.16, 0.85, depth + 0.3], [(side * (width + 0.06)) / 2, 0.25, 0], INK.stone, { grain: 0.2 });
    // The pillars end at 2.4, where their lamps stand.
    foot.box([0.5, 2.2, 0.5], [side * 2.35, 0.2, 2.15], INK.stone, { grain: 0.2 });
    foot.with(lamp([side * 2.35, 2.4, 2.15], 1.2));
  }
  chimney(foot, [1.6, top + 0.5, -0.7], 2.4);
  return foot.with(flag([2.3, top + 0.4, 0], 2.6, trim));
}

/** The third tier has a loft with windows in the roof. */
function manorLoft({ wall, roof }: HouseStyle, trim: number, top: number): Sculpture {
  const loft = new Sculpture();
  for (const x of [-1.25, 1.25]) {
    // The front of a dormer comes to 1.25 + 0.65 = 1.9; its window is set at 1.92 so that the wall
    // doesn't swallow it.
    const dormer = new Sculpture().box([1.1, 1, 1.3], [0, 0, 0], wall);
    saddle(dormer, [1.3, 0.6, 1.1], 0.95, roof, trim, 0.15);
    loft.with(dormer, [x, top + 0.25, 1.25]).with(casement(trim, 0.6, 0.65, false), [x, top + 0.4, 1.92]);
  }
  return loft;
}

function chapterhouse({ guildPalette }: FrameStructure): Sculpture {
  const hall = new Sculpture();
  const colour = guildColour(guildPalette);
  const size: Triple = [8.6, 3.6, 5.6];
  walls(hall, size, INK.lime, INK.darkStone);
  frame(hall, size, INK.darkTimber);
  saddle(hall, [8.6, 2.9, 5.6], 3.9, colour, INK.gold, 0.6);
  // The inner windows end 1.35 from the middle, which leaves room for the door, 2 wide.
  for (const x of [-3.1, -1.7, 1.7, 3.1]) {
    hall.with(casement(INK.darkTimber, 0.7, 1.7, false), [x, 1.2, 2.8]);
    hall.with(casement(INK.darkTimber, 0.7, 1.7, false), [x, 1.2, -2.8], Math.PI);
  }
  hall.with(door(darker(colour, 0.8), 2, 2.6), [0, 0.3, 2.8]);
  // The tower stands on the north-western corner. From 0.3 it rises 7.4, which is the 7.7 where
  // its roof begins; the flag's pole starts higher, within the roof.
  const tower: Triple = [2.4, 7.4, 2.4];
  hall
    .box([2.7, 1.6, 2.7], [-3.5, -1.2, -2.2], INK.darkStone)
    .box(tower, [-3.5, 0.3, -2.2], INK.stone, { grain: 0.08 });
  hall.hip([3.2, 2.4, 3.2], [-3.5, 7.7, -2.2], colour, {}, 0.04);
  around(hall, new Sculpture().with(casement(INK.darkTimber, 0.7, 1.1, false), [0, 0, 0]), 4, 0.001);
  // One window for each face: 1.2 is half the tower's width, and the angle both moves the window
  // and turns it outwards. The second goes to -2.3, -2.2 and looks east.
  for (const turn of [0, 1, 2, 3]) {
    const angle = (turn * Math.PI) / 2;
    const at: Triple = [-3.5 + Math.sin(angle) * 1.2, 5.7, -2.2 + Math.cos(angle) * 1.2];
    hall.with(casement(INK.gold, 0.7, 1.1, false), at, angle);
  }
  hall.with(flag([-3.5, 9.9, -2.2], 1.9, colour));
  for (const x of [-1.9, 1.9]) {
    hall
      .box([0.75, 2.3, 0.06], [x * 0.72, 1.3, 3.0], colour, { sway: 0.04 })
      .box([0.3, 0.3, 0.08], [x * 0.72, 2.3, 3.01], INK.gold, { turn: [0, 0, 0.78] });
    hall.with(lamp([x, 2.2, 3.15], 1.3));
  }
  return hall.with(guildRoom(colour)).grounded();
}

/** On the post before the steps, so far from the middle. */
export const HALL_BOARD_M = 3.7;

function communityHall(): Sculpture {
  const hall = new Sculpture();
  // Starts at -1.5 and is 1.9 high, so it ends at 0.4, the floor height that floors.ts gives this
  // hall.
  hall.rod(4.0, 1.9, [0, -1.5, 0], INK.stone, { grain: 0.14 }, 8);
  // 0.39 is about an eighth of PI, half the step between eight corners. The roof parts take the
  // same turn, so their edges run parallel to the floor's.
  hall.rod(3.5, 0.06, [0, 0.4, 0], INK.paleTimber, { turn: [0, 0.39, 0], grain: 0.12 }, 8);
  // Everybody may come in from all sides, and sits around the fire.
  hall
    .rod(0.75, 0.34, [0, 0.44, 0], INK.darkStone, { grain: 0.2 }, 8)
    .ball([1, 0.5, 1], [0, 0.6, 0], 0xff9a4a, { glow: 1, rough: 0.3 });
  const bench = new Sculpture().box([1.9, 0.12, 0.5], [0, 0.84, 0], INK.timber);
  for (const x of [-0.7, 0.7]) bench.box([0.14, 0.42, 0.4], [x, 0.44, 0], INK.darkTimber);
  around(hall, bench, 4, 2.2, 0, Math.PI / 4);
  const post = new Sculpture().box([0.22, 2.8, 0.22], [0, 0.4, 0], INK.darkTimber).with(lamp([0, 2.1, 0.2]));
  // The distance equals HALL_BOARD_M, because the board hangs on one of these posts. Change both
  // together.
  around(hall, post, 8, 3.7);
  // What the neighbours plan hangs at the steps, and is read from both sides.
  hall
    .box([1, 0.66, 0.3], [0, 1.2, HALL_BOARD_M], INK.paleTimber)
    .box([0.3, 0.38, 0.36], [-0.24, 1.35, HALL_BOARD_M], INK.sail)
    .box([0.28, 0.3, 0.36], [0.22, 1.38, HALL_BOARD_M], INK.gold);
  hall.cone(4.5, 2.4, [0, 3.1, 0], INK.teal, { grain: 0.12, turn: [0, 0.39, 0] }, 8);
  hall.cone(4.55, 0.35, [0, 3.0, 0], INK.darkTimber, { turn: [0, 0.39, 0] }, 8);
  hall.rod(4.1, 0.1, [0, 3.02, 0], INK.timber, { turn: [0, 0.39, 0], grain: 0.1 }, 8);
  // The little turret ends at 5.7, where its own roof begins.
  hall.rod(0.85, 1.1, [0, 4.6, 0], INK.lime, {}, 8).cone(1.25, 1.3, [0, 5.7, 0], INK.teal, {}, 8);
  hall
    .ball([0.55, 0.6, 0.55], [0, 4.9, 0.75], INK.gold, { glow: 0.3 })
    .ball([0.25, 0.25, 0.25], [0, 6.95, 0], INK.gold);
  return hall.box([2.2, 0.25, 0.9], [0, 0, 4.0], INK.darkStone).grounded();
}

function chartHouse(): Sculpture {
  const tower = new Sculpture();
  // footOf may lift a house with a door up to DOOR_FOUNDATION_M above its lowest ground, so the
  // stone reaches just as far down. With less, the downhill side would hang in the air. The extra
  // 0.4 brings its top to the floor.
  tower.rod(2.6, DOOR_FOUNDATION_M + 0.4, [0, -DOOR_FOUNDATION_M, 0], INK.darkStone, { grain: 0.14 }, 8);
  tower.rod(2.15, 4.3, [0, 0.4, 0], INK.lime, { fade: 0.16 }, 8, 0.9);
  tower.rod(2.55, 0.2, [0, 4.6, 0], INK.darkTimber, {}, 8);
  const rail = new Sculpture()
    .box([0.08, 0.8, 0.08], [0, 4.8, 0], INK.timber)
    .box([1.9, 0.08, 0.08], [0, 5.55, 0], INK.timber);
  // Eight sides at a distance of 2.35 are about 1.95 long each, so rails of 1.9 nearly close the
  // ring. A wider balcony needs longer rails.
  around(tower, rail, 8, 2.35);
  tower.rod(1.45, 1.4, [0, 4.8, 0], INK.teal, {}, 8);
  // The dome is 3.1 across and the drum below it 2.9, so its edge covers the drum's.
  tower.ball([3.1, 2.2, 3.1], [0, 5.2, 0], INK.copper, { grain: 0.08 }, 3);
  tower.rod(0.2, 2.1, [0, 6.3, 0.6], INK.gold, { turn: [0.8, 0, 0] }, 8, 0.8);
  // Two mirrored pairs, in radians from the south, where the door is.
  for (const angle of [1.2, -1.2, 2.6, -2.6]) {
    tower.with(casement(INK.teal, 0.7, 1, false), [Math.sin(angle) * 2.02, 2, Math.cos(angle) * 2.02], angle);
  }
  tower.with(door(INK.teal), [0, 0.4, 1.93]);
  tower
    .box([1.5, 0.9, 0.08], [0, 3.3, 1.98], 0xf0dfb4)
    .box([1.1, 0.05, 0.1], [0, 3.7, 1.99], INK.coral, { turn: [0, 0, 0.3] });
  return tower
    .with(chartRoom())
    .with(lamp([0.95, 2.1, 2.2]))
    .grounded();
}

function market(): Sculpture {
  const stall = new Sculpture();
  // The planks end at 0.25, the height at which floors.ts puts feet in this building.
  stall
    .box([3.5, 1.2, 3.1], [0, -1.05, 0], INK.stone)
    .box([3.4, 0.1, 3.0], [0, 0.15, 0], INK.paleTimber, { grain: 0.16 });
  for (const x of [-1.6, 1.6]) {
    // The northern posts are 0.5 higher, as the awning falls towards the customers.
    for (const z of [-1.35, 1.35]) stall.box([0.15, z < 0 ? 2.9 : 2.4, 0.15], [x, 0.2, z], INK.darkTimber);
  }
  for (let stripe = 0; stripe < 8; stripe++) {
    const colour = stripe % 2 ? INK.sail : INK.coral;
    // The middle of a stripe: 3.5 divided by eight is 0.4375, so they run from -1.53 to 1.53.
    // Their width of 0.44 is a trace more and closes the seams.
    const x = -1.75 + (stripe + 0.5) * 0.4375;
    stall.box([0.44, 0.08, 3.5], [x, 2.78, 0.15], colour, { turn: [0.16, 0, 0] });
    stall.box([0.44, 0.3, 0.05], [x, 2.25, 1.85], colour, { sway: 0.05 });
  }
  stall.box([3.2, 0.9, 0.6], [0, 0.2, 1.1], INK.timber).box([3.4, 0.1, 0.8], [0, 1.1, 1.1], INK.paleTimber);
  const goods = [0xe5683f, 0x8fb548, 0xf2c14e];
  // One heap for each colour, 1.1 apart. Items 0 to 2 make a row of three, and 3 and 4 begin a
  // second row 0.24 nearer the customer. They start at 1.18, slightly sunk into a counter that
  // ends at 1.2.
  goods.forEach((colour, index) => {
    for (let item = 0; item < 5; item++) {
      const x = -1.1 + index * 1.1 + ((item % 3) - 1) * 0.24;
      stall.ball([0.25, 0.24, 0.25], [x, 1.18, 1.0 + (item < 3 ? 0 : 0.24)], colour, {}, 0);
    }
  });
  stall
    .box([3.2, 1.8, 0.15], [0, 0.2, -1.35], INK.plaster)
    .box([2.8, 0.07, 0.45], [0, 1.3, -1.1], INK.timber);
  stall.with(barrel([-1.2, 0.2, -0.7])).with(lamp([1.25, 1.75, 1.35]));
  return stall.grounded();
}

/**
 * floors.ts keys its floors by the same ids, so a building added here without an entry there is
 * placed by the ground at its middle and has no deck to stand on.
 */
export const HOMES: Record<string, (structure: FrameStructure) => Sculpture> = {
  CABIN: cabin,
  GUILD_CHAPTERHOUSE: chapterhouse,
  COMMUNITY_HALL: communityHall,
  CHART_HOUSE: chartHouse,
  MARKET_STORE: market,
};
