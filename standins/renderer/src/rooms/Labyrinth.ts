/*
 * Turns a maze layout into three.js meshes: a lake around the maze, and square patches of rock,
 * floor and furnishings. For each patch, show compares a fingerprint from seenIn with the last
 * one, and dig runs again only where they differ; another cave clears the lot first. In dig a Rock
 * decides which cells are open, raises the closed ones, and the open ones get floor and objects.
 * Geometry is built with its floor at height 0, and the group carries it to the right level.
 */
import { backOfChest, CHEST_TO_ROCK_M } from "@brindova/content/tunnel-maze/chests";
import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import { Group, Mesh, type Vector3 } from "three";
import { INK, lamp } from "../buildings/parts";
import { air } from "../light/air";
import { chance } from "../light/noise";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { FrameMazeLayout } from "../records";
import { CELL_M, FLOOR_M } from "../scene";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { type CaveGround, decorAt, lanternAt, type PlacedDecor, stretchAt } from "./caves/decor";
import { type CaveFace, faceOf } from "./caves/faces";
import { sculptureOf } from "./caves/shapes";

/** Low enough for an eye above it to see the floor behind. */
const WALL_M = 0.62;

/** What a cell shows, as the layout numbers it. */
const CELL = {
  unseen: 0,
  floor: 1,
  rock: 2,
  face: 3,
  entrance: 4,
  vault: 5,
  cache: 6,
  sluice: 7,
  seam: 8,
} as const;
/**
 * Cells outside the maze are undefined and count as rock, so the edge needs no case of its own.
 */
const isRock = (cell: number | undefined) =>
  cell === undefined || cell === CELL.unseen || cell === CELL.rock || cell === CELL.face;

/** What nobody has seen yet. */
const UNLIT = 0x3d4a5c;
const RUBBLE = 0xa59b93;
const STEPPING_STONE = 0xc0ad90;

const CHALK_SEEN_M = 26;
const NOTHING = { width: 0, height: 0, chalkMarks: [] } as const;

/** Tunnels as far as they have been seen. */
export class Labyrinth {
  readonly group = new Group();
  readonly #paint = paint({ indoors: true, givesWay: true, lamplit: true });
  /** By their first cells. Each step reveals something, and only the patch in which it lies is dug again. */
  readonly #patches = new Map<string, { seen: string; mesh: Mesh }>();
  readonly #water = paint({ indoors: true, lamplit: true });
  /**
   * Without a geometry three.js gives the mesh an empty one, so #fillIn can dispose of it even
   * before the first show.
   */
  readonly #lake = new Mesh(undefined, this.#water);
  #layout: FrameMazeLayout | null = null;

  constructor() {
    this.group.position.y = FLOOR_M.labyrinth;
    this.group.add(this.#lake);
  }

  show(layout: FrameMazeLayout): void {
    const { width, height } = layout;
    // Before the first layout the left side is undefined, which differs from any width, so the
    // first call always builds the lake.
    const isOther = this.#layout?.width !== width || this.#layout.entranceId !== layout.entranceId;
    if (isOther) {
      // The fingerprints leave out the entrance, so patches kept from another cave could match and
      // stay in the wrong colours.
      this.#fillIn();
      const face = faceOf(layout.entranceId);
      this.#lake.geometry = lakeAround(layout, face).geometry();
      air.mist.value.set(face.mist);
    }
    this.#layout = layout;
    // Starts one cell outside the maze to include the shore. For a width of 9 the patches begin at
    // -1 and 6 and reach to cell 12; whatever lies past the edge is drawn as sinking rock.
    for (let y = -SHORE_CELLS; y < height + SHORE_CELLS; y += PATCH_CELLS) {
      for (let x = -SHORE_CELLS; x < width + SHORE_CELLS; x += PATCH_CELLS) this.#showPatch(layout, x, y);
    }
  }

  /** What explorers have chalked on the floor. */
  nameAll(labels: Labels, eye: Vector3): void {
    const { width, height, chalkMarks } = this.#layout ?? NOTHING;
    for (const { gx, gy, symbol } of chalkMarks) {
      // Taking away width and height centres the maze on the origin as long as a cell is 2 m wide.
      // The same sum places cells in dig, so the two must change together.
      const [x, z] = [(gx + 0.5) * CELL_M - width, (gy + 0.5) * CELL_M - height];
      if (Math.hypot(x - eye.x, z - eye.z) < CHALK_SEEN_M)
        labels.hang(symbol, x, FLOOR_M.labyrinth + 0.15, z, eye);
    }
  }

  dispose(): void {
    this.#fillIn();
    this.#paint.dispose();
    this.#water.dispose();
  }

  #showPatch(layout: FrameMazeLayout, x: number, y: number): void {
    // Chalk marks are no part of this text: they are hung as labels, and a new one digs nothing.
    const seen = seenIn(layout, x, y);
    const patch = this.#patches.get(`${x} ${y}`);
    if (patch?.seen === seen) return;
    const geometry = dig(layout, x, y).geometry();
    geometry.computeBoundingSphere();
    if (patch) {
      // three.js does not free the buffers of a geometry that is merely replaced. The mesh itself
      // stays, which keeps its place among the group's children.
      patch.mesh.geometry.dispose();
      Object.assign(patch, { seen });
      patch.mesh.geometry = geometry;
      return;
    }
    const mesh = new Mesh(geometry, this.#paint);
    this.#patches.set(`${x} ${y}`, { seen, mesh });
    this.group.add(mesh);
  }

  #fillIn(): void {
    // The lake's mesh stays in the group, and show must give it a new geometry afterwards.
    this.#lake.geometry.dispose();
    for (const { mesh } of this.#patches.values()) {
      mesh.geometry.dispose();
      mesh.removeFromParent();
    }
    this.#patches.clear();
  }
}

/** Around the maze its rock slopes down into a lake. */
const SHORE_CELLS = 1;
const LAKE_M = -0.9;
/** It reaches as far as one sees through the mist, in sheets of a few cells. */
const LAKE_CELLS = 21;
/**
 * A divisor of LAKE_CELLS, so that one sheet begins exactly at cell 0 and the sheets line up with
 * the maze.
 */
const SHEET_CELLS = 3;
const PATCH_CELLS = 7;

function lakeAround({ width, height }: FrameMazeLayout, { lake, glint }: CaveFace): Sculpture {
  const water = new Sculpture();
  for (let y = -LAKE_CELLS; y < height + LAKE_CELLS; y += SHEET_CELLS) {
    for (let x = -LAKE_CELLS; x < width + LAKE_CELLS; x += SHEET_CELLS) {
      // Only sheets wholly under the maze are left out. With a width of 10 the sheet from 9 to 12
      // stays and runs a little way under the rock, hidden below the floor.
      const isUnderRock = x >= 0 && y >= 0 && x + SHEET_CELLS <= width && y + SHEET_CELLS <= height;
      if (isUnderRock) continue;
      const half = (SHEET_CELLS * CELL_M) / 2;
      const at: Triple = [x * CELL_M - width + half, LAKE_M, y * CELL_M - height + half];
      water.sheet(square(at, 0, half), lake, { glow: 0.1, grain: 0.04 });
      water.sheet(gleam(at, x, y), glint, { glow: 0.6, grain: 0 });
    }
  }
  return water;
}

/** Light on the water. */
function gleam([x, y, z]: Triple, column: number, row: number): Triple[] {
  // A sliver 0.6 to 1.8 m long and 0.1 m wide, up to 2 m from the sheet's middle along each axis.
  // It lies 3 cm above the water so that the two do not flicker through each other.
  const long = 0.3 + chance(column, row, 21) * 0.6;
  const [east, south] = [x + chance(column, row, 22) * 4 - 2, z + chance(column, row, 23) * 4 - 2];
  return [
    [east - long, y + 0.03, south],
    [east, y + 0.03, south + 0.05],
    [east + long, y + 0.03, south],
    [east, y + 0.03, south - 0.05],
  ];
}

/** All that a patch is drawn from: its cells, those around them that shape its rock, and what stands there. */
function seenIn(layout: FrameMazeLayout, left: number, top: number): string {
  const { width, height, cells, seals, vault, opened } = layout;
  const seen: unknown[] = [];
  // Two cells beyond the patch count: its outermost rock has corners that touch cells one step
  // away, and whether such a cell is open dark depends on its own neighbours, one step further.
  // With a narrower margin a patch could keep a stale edge and gape against the next.
  for (let y = Math.max(0, top - 2); y <= Math.min(height - 1, top + PATCH_CELLS + 1); y++) {
    for (let x = Math.max(0, left - 2); x <= Math.min(width - 1, left + PATCH_CELLS + 1); x++) {
      const cell = y * width + x;
      seen.push(cells[cell]);
      if (opened.includes(cell)) seen.push("opened");
      if (vault.gx === x && vault.gy === y) seen.push(vault.unlocked, vault.claimed);
      for (const { gx, gy, sealId, pulled } of seals) if (gx === x && gy === y) seen.push(sealId, pulled);
    }
  }
  return seen.join();
}

type CellAt = (x: number, y: number) => number | undefined;

function dig(layout: FrameMazeLayout, left: number, top: number): Sculpture {
  const { width, height, cells, seals, vault, opened } = layout;
  const face = faceOf(layout.entranceId);
  const tunnel = new Sculpture();
  const cellAt: CellAt = (x, y) =>
    x < 0 || y < 0 || x >= width || y >= height ? undefined : cells[y * width + x];
  const middle = (x: number, y: number): Triple => [
    (x + 0.5) * CELL_M - width,
    0,
    (y + 0.5) * CELL_M - height,
  ];
  // Where the back of a chest goes and how far it turns. Chests are modelled with their backs
  // towards negative z, so rock to the north (0, -1) needs no turn and rock to the east (1, 0) a
  // quarter turn, -π/2. With no rock to lean on, the chest stands in the middle.
  const againstRock = (gx: number, gy: number): [at: Triple, turn: number] => {
    const [x, y, z] = middle(gx, gy);
    const back = backOfChest((east, south) => isRock(cellAt(gx + east, gy + south)));
    if (!back) return [[x, y, z], 0];
    const [east, south] = back;
    return [[x + east * CHEST_TO_ROCK_M, y, z + south * CHEST_TO_ROCK_M], Math.atan2(-east, -south)];
  };
  // The dark beside floor looks open, whatever it is: no passage looks like a wall. A closed seam ends the way.
  const isWay = (cell: number | undefined) => !isRock(cell) && cell !== CELL.seam;
  // An unseen cell with a way on one of its four sides stays open and dark; one that touches only
  // rock, a seam or other unseen cells rises as rock. This can change when a neighbour is
  // revealed.
  const isDark = (x: number, y: number) =>
    cellAt(x, y) === CELL.unseen && AROUND.some(([dx, dy]) => isWay(cellAt(x + dx, y + dy)));
  const rock = new Rock((x, y) => isDark(x, y) || !isRock(cellAt(x, y)), width, height, face);
  const ground: CaveGround = {
    isRock: (x, y) => isRock(cellAt(x, y)),
    isFloor: (x, y) => cellAt(x, y) === CELL.floor,
    isUnseen: (x, y) => cellAt(x, y) === CELL.unseen,
  };
  for (let y = top; y < top + PATCH_CELLS; y++) {
    for (let x = left; x < left + PATCH_CELLS; x++) {
      const cell = cellAt(x, y);
      if (!rock.isOpen(x, y)) {
        rock.raise(tunnel, x, y);
        continue;
      }
      const at = middle(x, y);
      // Cells outside the maze were raised as rock above, so undefined is tested here only for the
      // type checker.
      if (cell === CELL.unseen || cell === undefined) {
        tunnel.sheet(square(at, -0.02), UNLIT, { grain: 0 });
        continue;
      }
      const floor = face.floors[stretchAt(x, y)]!;
      // Open cells lie inside the maze, so x and y are never negative and the index is valid. With
      // three shades, cell (3, 2) gives 21 + 26 = 47 and takes shade 2.
      tunnel.sheet(square(at, 0), floor[(x * 7 + y * 13) % floor.length]!, { grain: 0.05 });
      const seal = seals.find(({ gx, gy }) => gx === x && gy === y);
      // A seal takes the place of decor, so nothing else is furnished where its lever stands.
      if (seal) tunnel.with(sealLever(seal.sealId, seal.pulled), at);
      else if (cell === CELL.floor) furnish(tunnel, at, decorAt(layout.entranceId, ground, x, y));
      const isOpened = opened.includes(y * width + x);
      // Most kinds of cell have no entry. Those whose look depends on what has been opened or
      // claimed are drawn below instead.
      FEATURES[cell]?.(tunnel, at);
      if (cell === CELL.vault) tunnel.with(strongbox(vault.unlocked, vault.claimed), ...againstRock(x, y));
      if (cell === CELL.cache) tunnel.with(coffer(isOpened), ...againstRock(x, y));
      if (cell === CELL.sluice) {
        // Rock to the north means that the passage runs along x, so the sluice, built for one
        // along z, is turned by a quarter.
        tunnel.with(isOpened ? OPEN_SLUICE : CLOSED_SLUICE, at, isRock(cellAt(x, y - 1)) ? Math.PI / 2 : 0);
      }
      const lantern = lanternAt(ground, x, y);
      if (lantern) tunnel.with(lamp([at[0] + lantern[0] * 0.86, 0.62, at[2] + lantern[1] * 0.86], 1.1));
    }
  }
  return tunnel;
}

/** From the middle of a cell to its rock, in metres. */
const TO_ROCK_M = 0.96;

/**
 * Decor with a back stands against its rock and faces away from it. Decor without one goes to the
 * south-eastern corner of the cell, where four cells meet.
 */
function furnish(tunnel: Sculpture, [x, y, z]: Triple, placed: readonly PlacedDecor[]): void {
  for (const { decor, back } of placed) {
    if (back) {
      const [east, south] = back;
      const foot: Triple = [x + east * TO_ROCK_M, y, z + south * TO_ROCK_M];
      tunnel.with(sculptureOf(decor), foot, Math.atan2(-east, -south));
    } else tunnel.with(sculptureOf(decor), [x + CELL_M / 2, y, z + CELL_M / 2]);
  }
}

/**
 * The corners run counterclockwise seen from above, so the sheet faces up. Keep this order.
 */
const square = ([x, y, z]: Triple, up: number, half = CELL_M / 2): Triple[] => [
  [x - half, y + up, z + half],
  [x + half, y + up, z + half],
  [x + half, y + up, z - half],
  [x - half, y + up, z - half],
];

/**
 * South, east, north, west: the same order as the edges between the corners in Rock.raise, which
 * pairs them by index.
 */
const AROUND = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
] as const;

/** One mass of rock with the tunnels cut into it: neighbours share their corners, so nothing gapes between them. */
class Rock {
  /** Floors, and the dark that leads on. */
  readonly isOpen: (x: number, y: number) => boolean;
  readonly #width: number;
  readonly #height: number;
  readonly #face: CaveFace;

  constructor(isOpen: (x: number, y: number) => boolean, width: number, height: number, face: CaveFace) {
    this.isOpen = isOpen;
    this.#width = width;
    this.#height = height;
    this.#face = face;
  }

  /** The top of one cell, and its faces towards the tunnels. */
  raise(tunnel: Sculpture, x: number, y: number): void {
    const corners = [
      [x, y + 1],
      [x + 1, y + 1],
      [x + 1, y],
      [x, y],
    ] as const;
    const tops = corners.map(([column, row]) => this.#crest(column, row));
    const [a, b, c, d] = tops as [Triple, Triple, Triple, Triple];
    const { top, rock } = this.#face;
    // Two triangles, because four crests of different heights rarely lie in one plane.
    tunnel.sheet([a, b, c], top, { grain: 0.3 }).sheet([a, c, d], top, { grain: 0.3 });
    const shade = rock[Math.floor(chance(x, y, 12) * rock.length)]!;
    AROUND.forEach(([dx, dy], side) => {
      // Sides towards other rock are hidden, so only those towards open cells get a wall, in two
      // bands with a ledge between them.
      if (!this.isOpen(x + dx, y + dy)) return;
      const [left, right] = [corners[side]!, corners[(side + 1) % 4]!];
      const [from, to] = [this.#foot(...left), this.#foot(...right)];
      const [high, next] = [tops[side]!, tops[(side + 1) % 4]!];
      const [low, after] = [between(from, high, left), between(to, next, right)];
      tunnel.sheet([from, to, after, low], shade, { grain: 0.2 });
      tunnel.sheet([low, after, next, high], shade, { grain: 0.24 });
    });
  }

  /**
   * Feet stay exactly on the grid, unlike the crests, so that walls meet the flat floor sheets
   * without a gap.
   */
  #foot(column: number, row: number): Triple {
    return [column * CELL_M - this.#width, 0, row * CELL_M - this.#height];
  }

  /** Where the rock's surface meets a corner of the grid: it leans back from tunnels, and rises away from them. */
  #crest(column: number, row: number): Triple {
    // Looks at the four cells that share this corner and adds up a push away from each open one.
    // With only the south-eastern one open the push is (-0.5, -0.5), which moves the crest 0.21 m
    // north and west; with both eastern ones open it is (-1, 0), 0.42 m west. Open cells opposite
    // each other cancel out.
    let [backX, backZ, open] = [0, 0, 0];
    for (const [dx, dy] of [
      [-1, -1],
      [0, -1],
      [0, 0],
      [-1, 0],
    ] as const) {
      if (!this.isOpen(column + dx, row + dy)) continue;
      open++;
      backX -= dx + 0.5;
      backZ -= dy + 0.5;
    }
    const [x, , z] = this.#foot(column, row);
    // Beside a tunnel a crest stands 0.62 to 0.82 m high, low enough to look over; elsewhere 0.92
    // to 1.82 m, and it strays up to 0.35 m sideways.
    const rise = open > 0 ? chance(column, row, 13) * 0.2 : 0.3 + chance(column, row, 13) * 0.9;
    const stray = open > 0 ? 0 : 0.7;
    // Corners beyond the maze's outline sink to -1.3 m, under the water at -0.9 m, so the rock's
    // outer edge is never seen.
    const isShore = column < 0 || row < 0 || column > this.#width || row > this.#height;
    return [
      x + backX * 0.42 + (chance(column, row, 14) - 0.5) * stray,
      isShore ? LAKE_M - 0.4 : WALL_M + rise,
      z + backZ * 0.42 + (chance(column, row, 15) - 0.5) * stray,
    ];
  }
}

/** A ledge half-way up, the same from both sides of a corner. */
function between(foot: Triple, crest: Triple, [column, row]: readonly [number, number]): Triple {
  // Drawn from the corner and not from the cell, so two walls that meet there share a ledge. For a
  // crest at 0.72 m and a part of 0.4 the ledge lies at 0.288 + 0.18 = 0.468 m.
  const part = 0.25 + chance(column, row, 16) * 0.3;
  const [x, y, z] = [0, 1, 2].map((axis) => foot[axis]! + (crest[axis]! - foot[axis]!) * part) as [
    number,
    number,
    number,
  ];
  return [x, y + 0.18, z];
}

const FEATURES: Record<number, (tunnel: Sculpture, at: Triple) => void> = {
  [CELL.entrance]: (tunnel, [x, , z]) => {
    tunnel
      .rod(0.82, 0.05, [x, 0.01, z], 0xffe2a0, { glow: 0.9 }, 16)
      .ring(0.82, 0.05, [x, 0.06, z], INK.gold, { turn: [Math.PI / 2, 0, 0] }, 18);
    for (let rung = 0; rung < 6; rung++)
      tunnel.box([0.6, 0.06, 0.06], [x, 0.4 + rung * 0.4, z - 0.75], INK.paleTimber);
    for (const side of [-0.32, 0.32]) tunnel.box([0.08, 2.7, 0.08], [x + side, 0, z - 0.78], INK.timber);
  },
  [CELL.vault]: (tunnel, [x, , z]) => {
    // The inner plate is 2 cm thicker, so it covers the gold except for a rim of 0.1 m.
    tunnel.box([1.9, 0.04, 1.9], [x, 0, z], INK.gold).box([1.7, 0.06, 1.7], [x, 0, z], 0xa58e5a);
  },
  [CELL.seam]: (tunnel, [x, , z]) => {
    // Five glowing cracks, 0.7, 1.1, 1.5, 0.7 and 1.1 m high, leaning left and right by turns in
    // front of the rubble.
    for (let crack = 0; crack < 5; crack++)
      tunnel.box([0.1, 0.7 + (crack % 3) * 0.4, 0.1], [x - 0.6 + crack * 0.3, 0.1, z], 0xb99cff, {
        glow: 1,
        turn: [0, 0, (crack % 2 ? 1 : -1) * 0.3],
      });
    tunnel.ball([1.7, 1.6, 0.9], [x, 0, z - 0.4], RUBBLE, { rough: 0.3 });
  },
};

function coffer(isOpened: boolean): Sculpture {
  const box = new Sculpture().box([0.85, 0.5, 0.55], [0, 0, 0], INK.timber);
  if (!isOpened) {
    return box
      .box([0.9, 0.1, 0.6], [0, 0.48, 0], INK.darkTimber)
      .box([0.12, 0.16, 0.06], [0, 0.4, 0.3], INK.iron);
  }
  // Empty, with its lid leaning back.
  return box
    .box([0.7, 0.02, 0.4], [0, 0.5, 0], 0x2a211c)
    .box([0.9, 0.6, 0.1], [0, 0.46, -0.36], INK.darkTimber, { turn: [-0.3, 0, 0] });
}

/** Across a passage that runs along z. It has no gate: stones lead through its water, which is gone once somebody has turned its wheel. */
const [CLOSED_SLUICE, OPEN_SLUICE] = [sluice(false), sluice(true)];

/**
 * Runs while the module loads, for the two constants above, so square and the colours used here
 * have to be defined before those.
 */
function sluice(isOpened: boolean): Sculpture {
  const gate = new Sculpture();
  if (!isOpened) {
    gate.sheet(square([0, 0.03, 0], 0), 0x5fb6c4, { glow: 0.2 });
    for (const along of [-0.68, 0, 0.68])
      gate.rod(0.3, 0.08, [along * 0.2, 0, along], STEPPING_STONE, { grain: 0.2 }, 7);
  }
  for (const side of [-0.92, 0.92]) gate.box([0.14, 1.4, 0.2], [side, 0, 0], INK.iron);
  // The wheel that one turns, at the side.
  const wheel = isOpened ? 0x7b9998 : INK.coral;
  return gate
    .rod(0.04, 0.3, [0.84, 1.05, 0], INK.iron, { turn: [Math.PI / 2, 0, 0] }, 5)
    .ring(0.28, 0.05, [0.84, 1.05, 0.3], wheel, {}, 12)
    .box([0.5, 0.05, 0.05], [0.84, 1.03, 0.3], wheel)
    .box([0.05, 0.5, 0.05], [0.84, 0.8, 0.3], wheel);
}

/** Each seal shines in its own colour until it is pulled; then it is as dull as on the maps. */
function sealLever(sealId: string, pulled: boolean): Sculpture {
  const seal = Object.values(MAZE_SEALS).find(({ id }) => id === sealId);
  // Drops the first character and reads the rest as hexadecimal: "#ffcc00" becomes 0xffcc00. An id
  // that is not in the table gets the dull colour but still glows until it is pulled.
  const light = pulled || !seal ? 0x7b9998 : Number.parseInt(seal.colorHex.slice(1), 16);
  const glow = pulled ? 0.2 : 1;
  const lever = new Sculpture()
    .rod(0.5, 0.28, [0, 0, 0], INK.stone, { grain: 0.2 }, 8)
    .ring(0.42, 0.04, [0, 0.3, 0], light, { turn: [Math.PI / 2, 0, 0], glow }, 16)
    .rod(0.05, 0.95, [0, 0.25, 0], INK.iron, { turn: [0, 0, pulled ? -0.8 : 0.5] }, 6)
    .ball([0.2, 0.2, 0.2], [pulled ? 0.68 : -0.46, pulled ? 0.82 : 0.98, 0], light, { glow }, 1);
  // Whoever has passed it finds it again by its light over the rock.
  return pulled ? lever : lever.cone(0.12, 7, [-0.46, 1.1, 0], light, { glow: 1 }, 5);
}

const LID = 0x9a6842;

function strongbox(unlocked: boolean, claimed: boolean): Sculpture {
  const box = new Sculpture()
    .box([1.25, 0.65, 0.85], [0, 0.05, 0], 0x8a5b38)
    .box([1.3, 0.1, 0.9], [0, 0.3, 0], INK.gold);
  for (const x of [-0.5, 0.5]) box.box([0.12, 0.7, 0.9], [x, 0.04, 0], INK.gold);
  // A locked box looks the same whether or not it counts as claimed.
  if (!unlocked) {
    return box
      .rod(0.43, 1.25, [0.625, 0.7, 0], LID, { turn: [0, 0, Math.PI / 2] }, 10)
      .box([0.24, 0.3, 0.08], [0, 0.5, 0.45], INK.iron);
  }
  // Open, with its lid leaning back. Empty it is dark inside.
  const leaning = { turn: [-0.3, 0, 0] as const };
  box
    .box([1.1, 0.05, 0.66], [0, 0.71, 0], 0x2a211c)
    .box([1.3, 0.8, 0.14], [0, 0.66, -0.46], LID, leaning)
    .box([1.34, 0.1, 0.18], [0, 1.36, -0.66], INK.gold, leaning);
  if (claimed) return box;
  // Its light rises over the rock: one sees from afar where to go.
  return box
    .ball([1.0, 0.3, 0.6], [0, 0.6, 0.1], 0xffdf7a, { glow: 0.9, rough: 0.3 })
    .cone(0.16, 9, [0, 0.8, 0], 0xffdf7a, { glow: 1 }, 6);
}
