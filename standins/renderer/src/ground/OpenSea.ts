import { Group } from "three";
import { GRID, GroundWindow, PACKET_BYTES } from "./GroundWindow";
import { Sea } from "./Sea";

const DEEP_M = -6.32;
const FAR_FROM_COAST_M = 400;

interface Shoal {
  region: string;
  halfM: number;
  /** Of the sea's floor, from the surface; above it there is land. */
  heightAt(x: number, z: number): number;
}

const OPEN: Shoal = { region: "coastal-meadow", halfM: 480, heightAt: () => DEEP_M };

/** Water without any shore, or around a reef of its own. */
export class OpenSea {
  readonly group = new Group();
  readonly #sea: Sea;

  constructor({ region, halfM, heightAt }: Shoal = OPEN) {
    const buffer = new ArrayBuffer(PACKET_BYTES);
    const view = new DataView(buffer);
    const step = (2 * halfM) / (GRID - 1);
    for (let cell = 0; cell < GRID * GRID; cell++) {
      const height = heightAt((cell % GRID) * step - halfM, Math.floor(cell / GRID) * step - halfM);
      // A beach falls by a metre in some eight.
      const coastM = Math.max(-FAR_FROM_COAST_M, height <= DEEP_M ? -FAR_FROM_COAST_M : height * 8);
      view.setInt32(cell * 4, height * 100, true);
      view.setInt32((GRID * GRID + cell) * 4, coastM * 10, true);
    }
    const header = { packetVersion: 1, gridSize: GRID, halfSize: halfM, region, originSeq: 0 };
    this.#sea = new Sea(new GroundWindow({ ...header, originWX: 0, originWY: 0 }, buffer));
    this.group.add(this.#sea.group);
  }

  dispose(): void {
    this.#sea.dispose();
  }
}
