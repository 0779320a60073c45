import { air } from "../light/air";
import { paint } from "../light/paint";
import { BURST_MS, pointer, ringOfLight, SIGN_SHAPES, sparks } from "../marks/signs";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";

export interface Apparatus {
  id: string;
  x: number;
  z: number;
}

const LIGHT = 0x7fe3e0;
/** Over the highest of them. */
const ARROW_M = 1.6;

/** Shows a newcomer what to work at, and answers: light bursts from it, and shows what it has woken. */
export class FirstSteps {
  readonly #paint = paint({ indoors: true });
  readonly #shapes = new ShapeStore((shape) => SIGN_SHAPES[shape]?.());
  readonly #copies = new Instances(this.#paint, this.#shapes.get);
  #next: Apparatus | undefined;
  #worked: { at: Apparatus; woken?: Apparatus; since: number } | null = null;

  get group() {
    return this.#copies.group;
  }

  /** `next` waits to be worked. Nothing does once all are done, and in the houses of others. */
  update(next: Apparatus | undefined, isDone: boolean): void {
    const before = this.#next;
    this.#next = next;
    if (!before || before.id === next?.id || !(next || isDone)) return;
    this.#worked = { at: before, woken: next, since: air.seconds.value };
  }

  animate(isCalm: boolean): void {
    const next = this.#next;
    const signs = next ? pointer(next, { y: ARROW_M, z: next.z }, isCalm) : [];
    this.#copies.place([...signs, ...this.#light(isCalm)]);
  }

  #light(isCalm: boolean): Placed[] {
    if (!this.#worked) return [];
    const { at, woken, since } = this.#worked;
    const part = ((air.seconds.value - since) * 1000) / BURST_MS;
    if (part < 0 || part >= 1) {
      this.#worked = null;
      return [];
    }
    const places = [at, woken].filter((place) => place !== undefined).map(({ x, z }) => ({ x, y: 0.1, z }));
    const rings = places.map((place) => ringOfLight(place, LIGHT, part * 0.4));
    return isCalm ? rings : [...rings, ...sparks({ x: at.x, y: 0.4, z: at.z }, LIGHT, part)];
  }

  dispose(): void {
    this.#copies.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}
