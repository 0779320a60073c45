import { Group } from "three";
import { GRID, GroundWindow, PACKET_BYTES } from "./GroundWindow";
import { Sea } from "./Sea";

const DEPTH_CM = -632;

/** Water without any shore. */
export class OpenSea {
  readonly group = new Group();
  readonly #sea: Sea;

  constructor() {
    const buffer = new ArrayBuffer(PACKET_BYTES);
    const view = new DataView(buffer);
    for (let cell = 0; cell < GRID * GRID; cell++) {
      view.setInt32(cell * 4, DEPTH_CM, true);
      view.setInt32((GRID * GRID + cell) * 4, -4000, true);
    }
    const header = {
      packetVersion: 1,
      gridSize: GRID,
      halfSize: 480,
      region: "coastal-meadow",
      originSeq: 0,
    };
    this.#sea = new Sea(new GroundWindow({ ...header, originWX: 0, originWY: 0 }, buffer));
    this.group.add(this.#sea.group);
  }

  dispose(): void {
    this.#sea.dispose();
  }
}
