import { Group, Mesh, type Vector3 } from "three";
import { INK, lamp } from "../buildings/parts";
import { canvas, hull } from "../buildings/works";
import { OpenSea } from "../ground/OpenSea";
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { SceneFrame } from "../records";
import { Sculpture } from "../shapes/Sculpture";

/** How high the crew's seats are and where they stand along the deck; two to a row. */
const SEAT_ROWS: readonly (readonly [z: number, up: number])[] = [
  [-0.3, 0.98],
  [0.65, 0.98],
  [1.6, 0.98],
  [-1.25, 1.61],
  [-2.2, 1.72],
  [-3.15, 1.84],
  [2.55, 1.51],
  [3.5, 1.53],
];
const SEAT_THICK_M = 0.1;
export const SEAT_TO_DECK_M = 0.48;

/** The expedition cutter under way, with its crew on board and nothing but sea around. */
export class Passage {
  readonly group = new Group();
  readonly #sea = new OpenSea();
  readonly #paint = paint();
  readonly #boat = new Mesh(passageCutter().geometry(), this.#paint);
  #way: SceneFrame["cutterReturn"] = null;

  constructor() {
    this.group.add(this.#sea.group, this.#boat);
  }

  /** The boat is where the camera looks; the sea stays. */
  update({ cutterReturn }: SceneFrame): void {
    this.#way = cutterReturn;
  }

  animate(feet: { x: number; z: number }): void {
    this.#boat.position.set(feet.x, 0, feet.z);
    this.#boat.rotation.set(0, 0, 0.012 * Math.sin(air.seconds.value * 0.8));
  }

  nameAll(labels: Labels, eye: Vector3): void {
    if (this.#way) labels.hang("Home shore", this.#way.x, this.#way.y + 0.6, this.#way.z, eye, true);
  }

  dispose(): void {
    this.#sea.dispose();
    this.#boat.geometry.dispose();
    this.#paint.dispose();
  }
}

function passageCutter(): Sculpture {
  const boat = new Sculpture().with(hull(14, 0xf0e2c4, INK.coral), [0, -0.62, 0.2]);
  for (const [z, up] of SEAT_ROWS) {
    const deck = up - SEAT_TO_DECK_M;
    boat.box([2.7, Math.max(0.12, deck - 0.1), 0.96], [0, 0.1, z], INK.paleTimber, { grain: 0.1 });
    for (const x of [-0.75, 0.75]) {
      boat.box([0.8, SEAT_THICK_M, 0.4], [x, up - SEAT_THICK_M, z + 0.08], INK.timber);
      boat.box([0.1, SEAT_TO_DECK_M, 0.3], [x, deck, z + 0.1], INK.darkTimber);
      boat.box([0.66, 0.05, 0.34], [x, up, z + 0.08], INK.teal);
    }
  }
  boat.rod(0.15, 9.2, [0, 0.3, -0.78], INK.timber, {}, 8, 0.55);
  boat.rod(0.09, 4.9, [0, 3.5, -0.7], INK.timber, { turn: [Math.PI / 2, 0, 0.1] }, 6);
  const sail = [
    [0.05, 9, -0.7],
    [0.05, 3.7, -0.6],
    [0.7, 3.7, 4],
  ] as const;
  boat.with(canvas(sail, INK.sail));
  const jib = [
    [0, 8, -0.85],
    [0.5, 3.2, -1.2],
    [0, 2.2, -6.6],
  ] as const;
  boat.with(canvas(jib, INK.coral));
  return boat.rod(0.05, 1.3, [0, 1.3, 6.6], INK.iron).with(lamp([0, 2.5, 6.6], 1.6));
}
