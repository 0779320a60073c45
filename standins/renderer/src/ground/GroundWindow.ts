/** Samples per side of a ground window, and cells between them. */
export const GRID = 129;
const CELLS = GRID - 1;
const COUNT = GRID * GRID;
export const PACKET_BYTES = COUNT * 16;

/** From so high up snow lies all year, thin at first. */
const SNOW_FROM_M = 92;
const SNOW_WITHIN_M = 30;

/** How far from the waterline the ground is softened, and how often. */
const SHORE_M = 14;
const SHORE_PASSES = 3;

export interface GroundHeader {
  packetVersion: number;
  gridSize: number;
  /** Half the window's side in metres. */
  halfSize: number;
  region: string;
  originSeq: number;
  originWX: number;
  originWY: number;
}

export interface GroundFactors {
  coastM: number;
  forest: number;
  river: number;
  snow: number;
  lava: number;
  clear: boolean;
  route: number;
  rock: number;
  sand: number;
  marsh: number;
}

/** One square of the world around the player, as the page has packed it. Positions are metres from its middle. */
export class GroundWindow {
  readonly header: GroundHeader;
  readonly half: number;
  readonly heightM = new Float32Array(COUNT);
  readonly coastM = new Float32Array(COUNT);
  readonly #bytes: Uint8Array;

  constructor(header: GroundHeader, buffer: ArrayBufferLike) {
    this.header = header;
    this.half = header.halfSize;
    const view = new DataView(buffer);
    this.#bytes = new Uint8Array(buffer);
    for (let cell = 0; cell < COUNT; cell++) {
      this.heightM[cell] = view.getInt32(cell * 4, true) / 100;
      this.coastM[cell] = view.getInt32(COUNT * 4 + cell * 4, true) / 10;
    }
    for (let pass = 0; pass < SHORE_PASSES; pass++) this.#softenShore();
  }

  /** A wide cell cuts small bays into steps. Where land meets sea, neighbours are blended into one line. */
  #softenShore(): void {
    const [height, coast] = [this.heightM.slice(), this.coastM.slice()];
    for (let row = 1; row < CELLS; row++) {
      for (let column = 1; column < CELLS; column++) {
        const cell = row * GRID + column;
        if (Math.abs(coast[cell]!) > SHORE_M) continue;
        this.heightM[cell] = blended(height, cell);
        this.coastM[cell] = blended(coast, cell);
      }
    }
  }

  get spacing(): number {
    return this.half / 64;
  }

  /** The height of the drawn ground, on the same two triangles per cell that the mesh has. */
  heightAt(x: number, z: number): number {
    const column = this.#along(x);
    const row = this.#along(z);
    const left = Math.min(CELLS - 1, Math.floor(column));
    const top = Math.min(CELLS - 1, Math.floor(row));
    const across = column - left;
    const down = row - top;
    const at = top * GRID + left;
    const a = this.heightM[at]!;
    const b = this.heightM[at + 1]!;
    const c = this.heightM[at + GRID]!;
    const d = this.heightM[at + GRID + 1]!;
    if (across + down <= 1) return a + (b - a) * across + (c - a) * down;
    return d + (c - d) * (1 - across) + (b - d) * (1 - down);
  }

  /** Rise over run around a point, 0 on level ground. */
  slopeAt(x: number, z: number): number {
    const step = this.spacing * 0.5;
    return (
      Math.hypot(
        this.heightAt(x + step, z) - this.heightAt(x - step, z),
        this.heightAt(x, z + step) - this.heightAt(x, z - step),
      ) /
      (2 * step)
    );
  }

  /** The cell nearest to a point. */
  cellAt(x: number, z: number): number {
    return Math.round(this.#along(z)) * GRID + Math.round(this.#along(x));
  }

  /** Whether there is lava anywhere. */
  get isFiery(): boolean {
    return this.#bytes.subarray(COUNT * 10, COUNT * 11).some((coldOrHot) => coldOrHot < 124);
  }

  /** Whether much of it is marsh anywhere. */
  get isMarshy(): boolean {
    for (let cell = 0; cell < COUNT; cell++) if (this.#bytes[COUNT * 12 + cell * 4 + 3]! > 100) return true;
    return false;
  }

  /** The share of water in a cell of the ground itself. */
  riverAt(cell: number): number {
    return this.#bytes[COUNT * 9 + cell]! / 255;
  }

  snowAt(x: number, z: number): number {
    return this.#snowOn(this.cellAt(x, z));
  }

  #snowOn(cell: number): number {
    const cold = (this.#bytes[COUNT * 10 + cell]! - 128) / 127;
    const high = Math.min(1, (this.heightM[cell]! - SNOW_FROM_M) / SNOW_WITHIN_M);
    return Math.max(0, cold, high);
  }

  factors(cell: number): GroundFactors {
    const bytes = this.#bytes;
    const coldOrHot = bytes[COUNT * 10 + cell]!;
    const surface = COUNT * 12 + cell * 4;
    return {
      coastM: this.coastM[cell]!,
      forest: bytes[COUNT * 8 + cell]! / 255,
      river: this.riverAt(cell),
      snow: this.#snowOn(cell),
      lava: Math.max(0, 127 - coldOrHot) / 127,
      clear: bytes[COUNT * 11 + cell] === 1,
      route: bytes[surface]! / 255,
      rock: bytes[surface + 1]! / 255,
      sand: bytes[surface + 2]! / 255,
      marsh: bytes[surface + 3]! / 255,
    };
  }

  #along(metres: number): number {
    return Math.min(CELLS, Math.max(0, (metres + this.half) / this.spacing));
  }
}

/** With the eight around it: a quarter itself, an eighth each side, a sixteenth each corner. */
function blended(values: Float32Array, cell: number): number {
  const across = (at: number) => values[at - 1]! + 2 * values[at]! + values[at + 1]!;
  return (across(cell - GRID) + 2 * across(cell) + across(cell + GRID)) / 16;
}

/** Nothing when the offer has another size or version than this renderer draws. */
export function readGround(headerText: string, buffer: ArrayBufferLike): GroundWindow | null {
  try {
    const header = JSON.parse(headerText) as GroundHeader;
    const fits =
      header.packetVersion === 1 &&
      header.gridSize === GRID &&
      header.halfSize > 0 &&
      buffer.byteLength === PACKET_BYTES;
    return fits ? new GroundWindow(header, buffer) : null;
  } catch {
    return null;
  }
}
