import { TERRAIN_VERSION } from "../world-geography/units";
import {
  forEachChunkKey,
  TERRAIN_CHUNK_COLUMNS,
  TERRAIN_CHUNK_ROWS,
  TERRAIN_CHUNK_SIZE,
  terrainChunkKey,
  terrainChunkOf,
} from "./chunks";
import { landformBounds } from "./landform-bounds";
import type { Landform } from "./landform-kinds";
import { LANDFORMS } from "./landform-table";

/** The landforms of every chunk that has any, in table order. */
export const LANDFORM_CHUNK_INDEX: ReadonlyMap<string, readonly Landform[]> = indexLandforms();

/** More chunks than this, and the whole table is the shorter list. */
const MAX_BOX_CHUNKS = 256;
const NO_LANDFORMS: readonly Landform[] = Object.freeze([]);

interface ResidentChunk {
  key: string;
  version: number;
  cx: number;
  cy: number;
  profiles: readonly Landform[];
  byteSize: number;
}

/** The landforms near the points asked for last. Each thread has its own, and it never changes an answer. */
export class LandformChunkCache {
  /** The least recently used chunk comes first. */
  readonly resident = new Map<string, ResidentChunk>();
  residentBytes = 0;
  hits = 0;
  misses = 0;
  coarseFallbacks = 0;
  evictions = 0;
  readonly maxChunks: number;
  readonly maxBytes: number;
  /** The chunk asked for last and its answer: asking again changes nothing but a count. */
  #latestX = -1;
  #latestY = -1;
  #latest: readonly Landform[] = NO_LANDFORMS;

  constructor(maxChunks = 128, maxBytes = 1_048_576) {
    this.maxChunks = Math.max(1, maxChunks);
    this.maxBytes = Math.max(256, maxBytes);
  }

  /** The landforms that may touch the point. The list is shared: read it, never change it. */
  profilesAt(x: number, y: number): readonly Landform[] {
    const { cx, cy } = terrainChunkOf(x, y);
    if (cx !== this.#latestX || cy !== this.#latestY) return this.#lookUp(cx, cy);
    if (this.#latest === NO_LANDFORMS) this.coarseFallbacks++;
    else this.hits++;
    return this.#latest;
  }

  #lookUp(cx: number, cy: number): readonly Landform[] {
    this.#latestX = cx;
    this.#latestY = cy;
    this.#latest = this.#chunkAt(cx, cy);
    // A chunk that the budgets have no room for is gone again: the next call must miss it.
    if (this.#latest !== NO_LANDFORMS && this.resident.size === 0) this.#latestX = -1;
    return this.#latest;
  }

  #chunkAt(cx: number, cy: number): readonly Landform[] {
    const key = terrainChunkKey(cx, cy);
    const known = this.resident.get(key);
    if (known) {
      this.hits++;
      this.resident.delete(key);
      this.resident.set(key, known);
      return known.profiles;
    }
    const profiles = LANDFORM_CHUNK_INDEX.get(key);
    if (!profiles) {
      this.coarseFallbacks++;
      return NO_LANDFORMS;
    }
    this.misses++;
    const chunk = { key, version: TERRAIN_VERSION, cx, cy, profiles, byteSize: 128 + 96 * profiles.length };
    this.resident.set(key, chunk);
    this.residentBytes += chunk.byteSize;
    this.evictIfNeeded();
    return profiles;
  }

  /** The landforms that may touch the square [x, x + size] × [y, y + size]. */
  profilesInBounds(x: number, y: number, size: number): readonly Landform[] {
    const firstColumn = Math.floor(x / TERRAIN_CHUNK_SIZE);
    const firstRow = Math.floor(y / TERRAIN_CHUNK_SIZE);
    const columns = Math.min(
      TERRAIN_CHUNK_COLUMNS,
      Math.floor((x + size) / TERRAIN_CHUNK_SIZE) - firstColumn + 1,
    );
    const rows = Math.min(TERRAIN_CHUNK_ROWS, Math.floor((y + size) / TERRAIN_CHUNK_SIZE) - firstRow + 1);
    if (columns * rows > MAX_BOX_CHUNKS) {
      this.coarseFallbacks++;
      return LANDFORMS;
    }
    const found = new Set<Landform>();
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const { cx, cy } = terrainChunkOf(
          (firstColumn + column) * TERRAIN_CHUNK_SIZE,
          (firstRow + row) * TERRAIN_CHUNK_SIZE,
        );
        const inside = this.profilesAt(cx * TERRAIN_CHUNK_SIZE + 1, cy * TERRAIN_CHUNK_SIZE + 1);
        for (const landform of inside) found.add(landform);
      }
    }
    return found.size > 0 ? [...found] : NO_LANDFORMS;
  }

  evictIfNeeded(): void {
    for (const [key, chunk] of this.resident) {
      if (this.resident.size <= this.maxChunks && this.residentBytes <= this.maxBytes) return;
      this.resident.delete(key);
      this.residentBytes = Math.max(0, this.residentBytes - chunk.byteSize);
      this.evictions++;
    }
  }

  stats() {
    const { maxChunks, maxBytes, residentBytes, hits, misses, coarseFallbacks, evictions } = this;
    return {
      version: TERRAIN_VERSION,
      indexedSparseChunks: LANDFORM_CHUNK_INDEX.size,
      residentChunks: this.resident.size,
      residentBytes,
      maxChunks,
      maxBytes,
      hits,
      misses,
      coarseFallbacks,
      evictions,
    };
  }

  reset(): void {
    this.resident.clear();
    this.#latestX = -1;
    this.residentBytes = this.hits = this.misses = this.coarseFallbacks = this.evictions = 0;
  }
}

export const landformChunkCache = new LandformChunkCache();

function indexLandforms(): Map<string, Landform[]> {
  const index = new Map<string, Landform[]>();
  for (const landform of LANDFORMS) {
    forEachChunkKey(landformBounds(landform), (key) => {
      const known = index.get(key);
      if (!known) index.set(key, [landform]);
      else if (!known.includes(landform)) known.push(landform);
    });
  }
  return index;
}
