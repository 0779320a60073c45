/*
 * Finds the sentence for whatever lies nearest to a tapped spot on a cave's floor. The chart is
 * wrapped as a CaveGround, from which lightAt and findsAt tell what stands in each of the nine
 * cells around the tap. Each sight is measured against its own size, the best one is kept, and
 * only its words are looked up.
 */
import type { CaveFindKind } from "@brindova/content/sea-caves/finds";
import { MAZE_CELL_SIZE, MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { type CaveGround, findsAt, lightAt } from "@brindova/content/tunnel-maze/finds";
import type { Point } from "@brindova/content/world-geography/units";
import { clamp, planeDistance } from "@brindova/rules/game/tiles";
import { mazeCellCentre, toMazeCell } from "@brindova/rules/labyrinth/grid";
import type { MazeChart } from "@brindova/rules/labyrinth/route";
import { t } from "../i18n";

/** The answer to a tap on what lies and grows in caves, which nobody can take. */

type Sight = CaveFindKind | "lantern" | "glowingStones";

/**
 * Functions, so that a text is translated when it is asked for and not when the module loads. The
 * Record type demands words for each kind of find.
 */
const WORDS: Readonly<Record<Sight, () => string>> = {
  anchor: () => t("scene.find.anchor", {}, "An old anchor. Its ship sailed on without it."),
  bones: () => t("scene.find.bones", {}, "The bones of a whale. The sea once reached in here."),
  chimes: () => t("scene.find.chimes", {}, "Wind chimes. The wind of the cave plays on them."),
  columns: () => t("scene.find.columns", {}, "Stone columns. Lava cooled into this shape."),
  coral: () => t("scene.find.coral", {}, "Coral. It is alive, and grows very slowly."),
  crystals: () => t("scene.find.crystals", {}, "Crystals. They grew here in the dark."),
  culvert: () => t("scene.find.culvert", {}, "An old drain. Somebody walled it up."),
  dripstones: () => t("scene.find.dripstones", {}, "Dripstones. They grow drop by drop."),
  embers: () => t("scene.find.embers", {}, "A crack in the rock. It still glows inside."),
  ferns: () => t("scene.find.ferns", {}, "Ferns. They need very little light."),
  glowingStones: () => t("scene.find.glowingStones", {}, "Glowing stones. They light the way."),
  hearth: () => t("scene.find.hearth", {}, "A cold campfire. Somebody rested here."),
  kelp: () => t("scene.find.kelp", {}, "Kelp. The tide brought it in."),
  lantern: () => t("scene.find.lantern", {}, "A lantern. It burns for all who come by."),
  lava: () => t("scene.find.lava", {}, "Lava. Its crust is thick enough to walk on."),
  mushrooms: () => t("scene.find.mushrooms", {}, "Cave mushrooms. Nobody may pick them."),
  nest: () => t("scene.find.nest", {}, "An empty nest. Its birds are out at sea."),
  nets: () => t("scene.find.nets", {}, "Old fishing nets. They are full of holes."),
  painting: () => t("scene.find.painting", {}, "An old painting: a sun, a boat and a fish."),
  pebbles: () => t("scene.find.pebbles", {}, "Pebbles. The sea made them round."),
  pennants: () => t("scene.find.pennants", {}, "Colourful pennants. There is always wind here."),
  pool: () => t("scene.find.pool", {}, "A shallow pool. You can walk through it."),
  roots: () => t("scene.find.roots", {}, "Roots. A tree stands high above you."),
  rose: () => t("scene.find.rose", {}, "A compass rose, laid of coloured stones."),
  shards: () => t("scene.find.shards", {}, "Broken pots. They are very old."),
  spring: () => t("scene.find.spring", {}, "A spring. Its water is clear and cold."),
  stars: () => t("scene.find.stars", {}, "Tiny lights in dark water, like stars."),
  staves: () => t("scene.find.staves", {}, "Broken barrels. They were emptied long ago."),
  sunlight: () => t("scene.find.sunlight", {}, "Daylight. It falls in through a hole high above."),
  wayfarer: () => t("scene.find.wayfarer", {}, "A traveller of stone, who holds a light for others."),
  wreck: () => t("scene.find.wreck", {}, "A wrecked boat. The sea carried it in here."),
};

/** In world units: so far beside it a tap still means it, and so far up it hides the floor behind it. */
const SIZES = {
  end: { reach: 18, tall: 12 },
  wall: { reach: 9, tall: 9 },
  hall: { reach: 24, tall: 0 },
  lantern: { reach: 8, tall: 20 },
  stones: { reach: 7, tall: 4 },
};
/** From the middle of a cell. */
const TO_FIND = 9;
/**
 * Measured along the light's `back`.
 */
const TO_LANTERN = 14;
/**
 * Used on both axes at once, so the stones lie about 12.7 from the middle.
 */
const TO_STONES = 9;

/**
 * A seal valve is floor to the cells beside it, though it gets no find of its own below.
 */
const FLOORS: readonly number[] = [MAZE_TILE.CORRIDOR, MAZE_TILE.CHAMBER_FLOOR, MAZE_TILE.SEAL_VALVE];

/** `place` is the floor that was tapped; nothing where there is only floor. */
export function findTapped(
  caveId: string,
  { width, height, tiles, fog }: MazeChart,
  place: Readonly<Point>,
): string | undefined {
  // Without the bounds, x = 8 on a chart 8 wide would read the first cell of the next row. Index
  // -1 reads undefined from the arrays instead.
  const cellAt = (x: number, y: number) => (x < 0 || y < 0 || x >= width || y >= height ? -1 : y * width + x);
  const isSeen = (x: number, y: number) => (fog[cellAt(x, y)] ?? 0) !== MAZE_FOG.UNEXPLORED;
  const ground: CaveGround = {
    // What has not been explored passes for rock, so the search below skips it; `isUnseen` still
    // lets the two be told apart.
    isRock: (x, y) => !isSeen(x, y) || tiles[cellAt(x, y)] === MAZE_TILE.SOLID_WALL,
    isFloor: (x, y) => isSeen(x, y) && FLOORS.includes(tiles[cellAt(x, y)]),
    isUnseen: (x, y) => !isSeen(x, y),
  };
  let nearest: { sight: Sight; share: number } | undefined;
  const consider = (sight: Sight, { x, y }: Point, { reach, tall }: { reach: number; tall: number }) => {
    // A sight is an upright line from its foot at y up to y - tall, and the tap is measured to the
    // nearest point of it. A lantern with its foot at y = 100 covers 80 to 100: a tap at y = 85, 4
    // beside it, is 4 away, which is a share of 0.5.
    const share = planeDistance(place, { x, y: clamp(place.y, y - tall, y) }) / reach;
    // Shares are compared, not distances: 9 from a hall's middle (9 / 24) beats 6 from a lantern
    // (6 / 8). The very edge still counts, and of two equal shares the first stays.
    if (share <= 1 && !(nearest && nearest.share <= share)) nearest = { sight, share };
  };
  const [column, row] = [toMazeCell(place.x), toMazeCell(place.y)];
  // The neighbours count too, as finds stand off the middle of their cell and can be meant by a
  // tap beyond its edge. Cells outside the chart do no harm: cellAt answers -1 for them.
  for (let y = row - 1; y <= row + 1; y++) {
    for (let x = column - 1; x <= column + 1; x++) {
      if (ground.isRock(x, y)) continue;
      const middle = mazeCellCentre(x, y);
      const beside = ([east, south]: readonly [number, number], away: number) => ({
        x: middle.x + east * away,
        y: middle.y + south * away,
      });
      // Asked before the check for floor, so a light is found on a seal valve too.
      const light = lightAt(ground, x, y);
      // A light with a back hangs on that side as a lantern; one without is a heap of stones.
      if (light?.back) consider("lantern", beside(light.back, TO_LANTERN), SIZES.lantern);
      else if (light) consider("glowingStones", beside([1, 1], TO_STONES), SIZES.stones);
      if (!ground.isFloor(x, y) || tiles[cellAt(x, y)] === MAZE_TILE.SEAL_VALVE) continue;
      for (const { find, place: where, back } of findsAt(caveId, ground, x, y)) {
        // A hall's find lies on the corner where four cells meet: from cell 4, 2 that is the point
        // 5, 3, counted in cells. The others stand towards their back.
        const at = where === "hall" ? beside([1, 1], MAZE_CELL_SIZE / 2) : beside(back, TO_FIND);
        consider(find[0], at, SIZES[where]);
      }
    }
  }
  return nearest && WORDS[nearest.sight]();
}
