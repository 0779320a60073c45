/*
 * Turns a seed into a complete labyrinth by trying several derived seeds until one layout passes
 * the checks. An attempt carves the passages, measures every cell's distance from the entrance,
 * and then places vault, seals, decoy, seam, sluices and creatures, in that order. One random
 * generator serves the carving, the seals and the creatures, so an added or moved draw changes
 * everything after it. A shared set of taken cells keeps the later features off the earlier ones.
 * The tiles are written into the carved array before the loops, dead ends and seal spacing are
 * counted.
 */
import { mulberry32 } from "@brindova/content/random";
import { MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import {
  type CritterSpeciesId,
  MAZE_MIN_SEAL_SPACING,
  MAZE_MIN_VAULT_DISTANCE,
  MAZE_SEAL_ORDER,
  MAZE_TIERS,
  type MazeSealId,
  type MazeTier,
  type MazeTierId,
} from "@brindova/content/tunnel-maze/tables";
import { type Carving, carveMaze, shuffle } from "./carve";
import { mazeDistanceField, mazeGraphMetrics, openNeighbours } from "./graph";
import { FOUR_NEIGHBOURS } from "./grid";
import { sha256 } from "./sha256";
import type { MazeCell } from "./sight";

/** Lays out a labyrinth from a seed. As in the carving, the order of the draws is a promise. */

export interface MazeSluice extends MazeCell {
  id: string;
  /** The side that lies nearer the entrance. */
  oneWayDir: "N" | "E" | "S" | "W";
}

/**
 * The list of seals follows `MAZE_SEAL_ORDER`, and the fingerprint depends on that order.
 */
export interface MazeSeal extends MazeCell {
  sealId: MazeSealId;
}

export interface MazeCritterSpawn extends MazeCell {
  id: string;
  species: CritterSpeciesId;
  /** The second wave wakes when the strongbox is taken. */
  spawnWave: "initial" | "escape";
}

export interface MazeMetrics {
  cycleCount: number;
  deadEndCount: number;
  /**
   * The shortest walk between two seals, or between a seal and the entrance or vault; 0 without
   * seals.
   */
  minSealDistance: number;
  /**
   * Equal to `maxShortestPath`, as the vault takes the farthest cell. It is measured before the
   * seam is stamped.
   */
  vaultDistance: number;
  maxShortestPath: number;
  openCellCount: number;
}

export interface MazeLayout {
  tier: MazeTierId;
  entranceId: string;
  /** Of the attempt that this layout comes from. */
  seed: number;
  width: number;
  height: number;
  cells: Uint8Array;
  entrance: MazeCell;
  spawn: MazeCell;
  vault: MazeCell;
  decoy: MazeCell;
  /** The entrance itself when there is no seam. */
  returnSeam: MazeCell;
  seals: MazeSeal[];
  sluices: MazeSluice[];
  chambers: MazeCell[];
  critters: MazeCritterSpawn[];
  metrics: MazeMetrics;
  fingerprint: string;
}

export type MazeVerdict = { ok: true } | { ok: false; reason: string };

/** An open cell with its distance from the entrance and its open neighbours. */
interface ReachedCell extends MazeCell {
  dist: number;
  deg: number;
}

/**
 * Bounds the work when no attempt passes; the best one is returned then.
 */
const ATTEMPTS = 48;
/**
 * Odd, so different attempts of one seed cannot meet on the same 32-bit value.
 */
const ATTEMPT_STRIDE = 0x9e3779b1;
const STARTER_SPECIES: readonly CritterSpeciesId[] = ["TUNNEL_NIBBLER", "CAVE_MITE"];
const ALL_SPECIES: readonly CritterSpeciesId[] = [...STARTER_SPECIES, "ROOT_MOLE", "PACK_SQUEAKER"];
const NONE: ReadonlySet<string> = new Set();

/** The first attempt that is good and new, else the best of all. */
export function generateTunnelMaze(
  seed: number,
  tierId: MazeTierId = "TIER_1",
  entranceId = "cove-north-ridge",
  recentFingerprints: ReadonlySet<string> = NONE,
): MazeLayout {
  const tier = MAZE_TIERS[tierId];
  let best: { layout: MazeLayout; score: number } | undefined;
  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    const layout = generateMazeLayout(seed, attempt, tier, entranceId);
    if (validateMazeLayout(layout, recentFingerprints).ok) return layout;
    // A layout seen lately loses 1000 points, so it competes as a last resort but is not ruled
    // out.
    const score = scoreLayout(layout, tier) - (recentFingerprints.has(layout.fingerprint) ? 1000 : 0);
    // Only a strictly higher score replaces the best, so of equals the earliest attempt stays and
    // the result is repeatable.
    if (!best || score > best.score) best = { layout, score };
  }
  return (best as { layout: MazeLayout }).layout;
}

export function generateMazeLayout(
  seed: number,
  attempt: number,
  tier: MazeTier,
  entranceId: string,
): MazeLayout {
  // `Math.imul` keeps the product to 32 bits and `>>> 0` makes the sum unsigned, so negative and
  // large seeds work too. Attempt 0 of seed 42 is 42 itself.
  const attemptSeed = (seed + Math.imul(attempt, ATTEMPT_STRIDE)) >>> 0;
  const random = mulberry32(attemptSeed);
  const carving = carveMaze(tier, random);
  const { width, height, cells, entrance, chambers } = carving;
  const field = mazeDistanceField(width, height, cells, entrance);
  const reached = reachList(carving, field);
  const maxShortestPath = reached[0]?.dist ?? 0;

  // The list starts with the farthest cell. If nothing can be reached, the vault falls on the
  // entrance, which the verdict does not count as reached.
  const vault = cellOf(reached[0]) ?? entrance;
  const seals = placeSeals(carving, reached, vault, random);
  // The seals are chosen before this set exists and avoid the vault and each other by themselves;
  // what follows asks the set.
  const used = new Set([entrance, vault, ...seals].map(keyOf));
  const take = (cell: MazeCell) => {
    used.add(keyOf(cell));
    return cell;
  };
  const isFree = (cell: MazeCell) => !used.has(keyOf(cell));
  // Prefers the farthest free dead end at ten steps or more, then the farthest free cell of any
  // kind.
  const decoy = take(
    cellOf(reached.find((cell) => cell.deg === 1 && cell.dist >= 10 && isFree(cell))) ??
      cellOf(reached.find(isFree)) ??
      entrance,
  );
  // Comes after the decoy is taken, so that the fallback cell of the seam cannot be the decoy's.
  const returnSeam = take(findSeam(carving, field, reached, isFree) ?? entrance);
  const sluices = placeSluices(tier, carving, field, reached, maxShortestPath, used);

  // Must come before the counts and the spawn: a seam cut through rock counts as open there, and
  // the spawn must see which cells bear a feature.
  stamp(carving, { seals, vault, decoy, returnSeam, sluices });
  // `reached` still holds the distances from before the stamping; the filter drops the cells that
  // now bear a feature.
  const critters = placeCritters(tier, reached.filter(isFree), maxShortestPath, random);
  const { cycleCount, deadEndCount, vertices } = mazeGraphMetrics(width, height, cells);
  const minSealDistance = sealSpacing(carving, seals, vault);
  return {
    tier: tier.id,
    entranceId,
    seed: attemptSeed,
    width,
    height,
    cells,
    entrance,
    spawn: findSpawn(carving),
    vault,
    decoy,
    returnSeam,
    seals,
    sluices,
    chambers,
    critters,
    metrics: {
      cycleCount,
      deadEndCount,
      minSealDistance,
      vaultDistance: maxShortestPath,
      maxShortestPath,
      openCellCount: vertices,
    },
    fingerprint: mazeLayoutFingerprint(width, height, cells, seals, vault),
  };
}

/**
 * Stops at the first rule broken. The counts are read from the metrics, while the ways to the
 * seals and the vault are searched afresh in the cells.
 */
export function validateMazeLayout(
  layout: MazeLayout,
  recentFingerprints: ReadonlySet<string> = NONE,
): MazeVerdict {
  const { width, height, cells, entrance, vault, seals, metrics } = layout;
  const { minCycles, minDeadEnds } = MAZE_TIERS[layout.tier];
  const { cycleCount, deadEndCount, vaultDistance, minSealDistance } = metrics;
  const fail = (reason: string): MazeVerdict => ({ ok: false, reason });
  if (seals.length !== MAZE_SEAL_ORDER.length) return fail("Expected 3 Seal Valves.");
  if (cycleCount < minCycles) return fail(`Cycles ${cycleCount} < ${minCycles}.`);
  if (deadEndCount < minDeadEnds) return fail(`Dead ends ${deadEndCount} < ${minDeadEnds}.`);
  if (vaultDistance < MAZE_MIN_VAULT_DISTANCE) {
    return fail(`Vault BFS ${vaultDistance} < ${MAZE_MIN_VAULT_DISTANCE}.`);
  }
  if (minSealDistance < MAZE_MIN_SEAL_SPACING) {
    return fail(`Seal spacing ${minSealDistance} < ${MAZE_MIN_SEAL_SPACING}.`);
  }
  if (recentFingerprints.has(layout.fingerprint)) {
    return fail("Duplicate maze fingerprint in recent history.");
  }
  const field = mazeDistanceField(width, height, cells, entrance);
  // Zero is the entrance itself and -1 a cell without a way, so both fail.
  const isReached = ({ gx, gy }: MazeCell) => field[gy * width + gx] > 0;
  const lost = seals.find((seal) => !isReached(seal));
  if (lost) return fail(`Unreachable seal ${lost.sealId}.`);
  return isReached(vault) ? { ok: true } : fail("Unreachable Deep Vault.");
}

/** Tells layouts apart by their passages, seals and vault. */
export function mazeLayoutFingerprint(
  width: number,
  height: number,
  cells: ArrayLike<number>,
  seals: readonly MazeSeal[],
  vault: MazeCell,
): string {
  const marks = seals.map(({ sealId, gx, gy }) => `${sealId}:${gx},${gy}`).join("|");
  // The size is part of the text because the same row of cells could be cut into other widths. A
  // 21 by 15 labyrinth with its vault at 19,13 starts with `21x15;19,13;`.
  const header = `${width}x${height};${vault.gx},${vault.gy};${marks};`;
  const bytes = new Uint8Array(header.length + cells.length);
  for (let index = 0; index < header.length; index++) bytes[index] = header.charCodeAt(index);
  for (let cell = 0; cell < cells.length; cell++) {
    // Open cells all become 1, so moving a decoy or a sluice from one open cell to another leaves
    // the fingerprint as it was.
    bytes[header.length + cell] = cells[cell] === MAZE_TILE.SOLID_WALL ? 0 : 1;
  }
  return sha256(bytes);
}

/**
 * Each count is capped at its minimum, so plenty of one thing cannot make up for a lack of
 * another: where 4 loops are asked for, 4 and 9 both give 80 points, and 3 give 60.
 */
function scoreLayout({ metrics }: MazeLayout, { minCycles, minDeadEnds }: MazeTier): number {
  return (
    20 * Math.min(minCycles, metrics.cycleCount) +
    20 * Math.min(minDeadEnds, metrics.deadEndCount) +
    8 * Math.min(MAZE_MIN_VAULT_DISTANCE, metrics.vaultDistance) +
    8 * Math.min(MAZE_MIN_SEAL_SPACING, metrics.minSealDistance)
  );
}

/** The farthest first, and of equals the one with fewer ways. */
function reachList({ width, height, cells }: Carving, field: Int16Array): ReachedCell[] {
  const reached: ReachedCell[] = [];
  for (let gy = 1; gy <= height - 2; gy++) {
    for (let gx = 1; gx <= width - 2; gx++) {
      // Zero is left out along with -1, so the entrance is never in the list.
      const dist = field[gy * width + gx];
      if (dist > 0) reached.push({ gx, gy, dist, deg: openNeighbours({ width, height, cells }, gx, gy) });
    }
  }
  // The sort is stable, so cells equal in both stay in row order and the list is the same on each
  // run. Distance 14 with one way comes before 14 with three, and both before 12.
  return reached.sort((a, b) => b.dist - a.dist || a.deg - b.deg);
}

/** Each seal as far as possible from the entrance, the vault and the other seals, with a little luck. */
function placeSeals(
  { width, height, cells }: Carving,
  reached: readonly ReachedCell[],
  vault: MazeCell,
  random: () => number,
): MazeSeal[] {
  const seals: MazeSeal[] = [];
  const candidates = reached.filter((cell) => cell.dist >= 8 && keyOf(cell) !== keyOf(vault));
  // Each candidate looked at costs a search of the whole labyrinth, so long lists are sampled: 200
  // candidates give a stride of 3 and 67 searches a seal.
  const stride = Math.max(1, Math.floor(candidates.length / 64));
  const isSeal = (cell: MazeCell) => seals.some((seal) => keyOf(seal) === keyOf(cell));
  for (const sealId of MAZE_SEAL_ORDER) {
    let best: ReachedCell | undefined;
    let bestScore = Number.NEGATIVE_INFINITY;
    for (let index = 0; index < candidates.length; index += stride) {
      const candidate = candidates[index];
      // Skipped before the draw; moving this below the score would shift every later random
      // number.
      if (isSeal(candidate)) continue;
      const field = mazeDistanceField(width, height, cells, candidate);
      const away = [vault, ...seals].map(({ gx, gy }) => field[gy * width + gx]);
      const least = Math.min(candidate.dist, ...away);
      // Dead end and luck add 6 at most, less than the 10 of a single step, so they decide only
      // between equal distances. Twelve steps with both in full give 126, thirteen with neither
      // 130.
      const score = least * 10 + (candidate.deg === 1 ? 4 : 0) + Math.floor(random() * 3);
      if (least < MAZE_MIN_SEAL_SPACING || score <= bestScore) continue;
      best = candidate;
      bestScore = score;
    }
    // When no sampled cell keeps the spacing, the farthest one left is taken all the same, and the
    // verdict judges the result. With no candidate left the seal is missing.
    const place = best ?? candidates.find((cell) => !isSeal(cell));
    if (place) seals.push({ sealId, gx: place.gx, gy: place.gy });
  }
  return seals;
}

/** A wall that joins a place near the entrance with one far away, else an open cell near it. */
function findSeam(
  { width, connectors }: Carving,
  field: Int16Array,
  reached: readonly ReachedCell[],
  isFree: (cell: MazeCell) => boolean,
): MazeCell | undefined {
  const shortcut = connectors.find(({ opened, sides }) => {
    if (opened) return false;
    // The sides come in no set order, so they are sorted by distance. Sides at 4 and 25 steps
    // qualify, 9 and 17 do not.
    const [near, far] = sides.map(({ gx, gy }) => field[gy * width + gx]).sort((a, b) => a - b);
    return near <= 9 && far >= 18;
  });
  // The fallback is an open cell, and of those within the range the farthest free one.
  return cellOf(shortcut ?? reached.find((cell) => cell.dist >= 6 && cell.dist <= 12 && isFree(cell)));
}

function placeSluices(
  tier: MazeTier,
  { width, cells }: Carving,
  field: Int16Array,
  reached: readonly ReachedCell[],
  longest: number,
  used: Set<string>,
): MazeSluice[] {
  const sluices: MazeSluice[] = [];
  for (const { gx, gy, dist, deg } of reached) {
    if (sluices.length >= tier.sluiceCount) break;
    // Two ways may also be a corner, which the direction test below passes over. With a longest
    // path of 30, sluices lie from 10 to 26 steps away.
    if (deg !== 2 || dist < 10 || dist > longest - 4 || used.has(keyOf({ gx, gy }))) continue;
    const at = (x: number, y: number) => (gy + y) * width + gx + x;
    const isOpen = (x: number, y: number) => cells[at(x, y)] !== MAZE_TILE.SOLID_WALL;
    let oneWayDir: MazeSluice["oneWayDir"];
    // At 15 steps, with 14 to the east and 16 to the west, the direction is `E`.
    if (isOpen(1, 0) && isOpen(-1, 0)) oneWayDir = field[at(1, 0)] < dist ? "E" : "W";
    else if (isOpen(0, 1) && isOpen(0, -1)) oneWayDir = field[at(0, 1)] < dist ? "S" : "N";
    else continue;
    sluices.push({ id: `sluice-${sluices.length + 1}`, gx, gy, oneWayDir });
    // Keeps the creatures off the sluice, since the same set filters their cells.
    used.add(keyOf({ gx, gy }));
  }
  return sluices;
}

/**
 * Writes into the carving's own array, which the layout then carries. A later tile replaces an
 * earlier one on the same cell.
 */
function stamp(
  { width, cells, entrance }: Carving,
  features: Pick<MazeLayout, "seals" | "vault" | "decoy" | "returnSeam" | "sluices">,
): void {
  const set = ({ gx, gy }: MazeCell, tile: number) => {
    cells[gy * width + gx] = tile;
  };
  set(entrance, MAZE_TILE.ENTRANCE);
  for (const seal of features.seals) set(seal, MAZE_TILE.SEAL_VALVE);
  set(features.vault, MAZE_TILE.VAULT_DOOR);
  set(features.decoy, MAZE_TILE.DECOY_CACHE);
  // A seam on the entrance means that there is none, and the entrance must keep its tile.
  if (keyOf(features.returnSeam) !== keyOf(entrance)) set(features.returnSeam, MAZE_TILE.RETURN_SEAM);
  for (const sluice of features.sluices) set(sluice, MAZE_TILE.SLUICE_GATE);
}

function findSpawn({ width, cells, entrance }: Carving): MazeCell {
  for (const [dx, dy] of FOUR_NEIGHBOURS) {
    const next = { gx: entrance.gx + dx, gy: entrance.gy + dy };
    const tile = cells[next.gy * width + next.gx];
    // Only plain floor will do, so nobody starts on a seal, a sluice or another feature.
    if (tile === MAZE_TILE.CORRIDOR || tile === MAZE_TILE.CHAMBER_FLOOR) return next;
  }
  return entrance;
}

function placeCritters(
  { id, critterCount, escapeCritterCount }: MazeTier,
  free: readonly ReachedCell[],
  longest: number,
  random: () => number,
): MazeCritterSpawn[] {
  const species = id === "TIER_1" ? STARTER_SPECIES : ALL_SPECIES;
  let first = shuffle(
    free.filter(({ dist }) => dist >= 5),
    random,
  );
  if (id === "TIER_1") first = spreadFromNearest(first, critterCount);
  // The upper bound is 18 or more: a longest path of 30 gives 26, one of 20 gives 18. This list is
  // drawn apart from the first, so both waves may name the same cell.
  const later = shuffle(
    free.filter(({ dist }) => dist >= 6 && dist <= Math.max(18, longest - 4)),
    random,
  );
  // Species take turns, the second wave starting one further on. With too few cells the slices are
  // simply shorter.
  return [
    ...first.slice(0, critterCount).map(({ gx, gy }, index) => ({
      id: `critter-init-${index + 1}`,
      species: species[index % species.length],
      gx,
      gy,
      spawnWave: "initial" as const,
    })),
    ...later.slice(0, escapeCritterCount).map(({ gx, gy }, index) => ({
      id: `critter-esc-${index + 1}`,
      species: species[(index + 1) % species.length],
      gx,
      gy,
      spawnWave: "escape" as const,
    })),
  ];
}

/** One creature close to the entrance, and the others not beside it: the first meeting is a single one. */
function spreadFromNearest(cells: ReachedCell[], wanted: number): ReachedCell[] {
  // `reduce` without a starting value throws on an empty list.
  if (cells.length === 0) return cells;
  const anchor = cells.reduce((nearest, cell) => (cell.dist < nearest.dist ? cell : nearest));
  const others = cells.filter((cell) => cell !== anchor);
  // Counted across the grid, not along the passages: from an anchor at 3,4 the cell 6,6 is 5 away
  // and stays, 5,6 is 4 away and goes.
  const spread = others.filter(({ gx, gy }) => Math.abs(gx - anchor.gx) + Math.abs(gy - anchor.gy) >= 5);
  // The anchor leads the list, so the later cut to the wanted number keeps it. Too few distant
  // cells bring all the others back.
  return [anchor, ...(spread.length + 1 >= wanted ? spread : others)];
}

function sealSpacing(
  { width, height, cells, entrance }: Carving,
  seals: MazeSeal[],
  vault: MazeCell,
): number {
  // `Math.min` of nothing is Infinity, which would earn the full score for spacing.
  if (seals.length === 0) return 0;
  const distances = seals.flatMap((seal, index) => {
    const field = mazeDistanceField(width, height, cells, seal);
    // Only the seals after this one are measured, so each pair counts once. An unreachable cell
    // gives -1 and drags the minimum below any spacing.
    return [entrance, vault, ...seals.slice(index + 1)].map(({ gx, gy }) => field[gy * width + gx]);
  });
  return Math.min(...distances);
}

/**
 * Drops the distance and degree, so that the layout holds bare coordinates, and passes undefined
 * on to the `??` chains.
 */
function cellOf(cell: MazeCell | undefined): MazeCell | undefined {
  return cell && { gx: cell.gx, gy: cell.gy };
}

/**
 * Sets compare objects by identity; a text makes two cells with the same coordinates equal.
 */
function keyOf({ gx, gy }: MazeCell): string {
  return `${gx},${gy}`;
}
