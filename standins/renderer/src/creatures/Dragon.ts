import { type BufferGeometry, Group, Mesh, type ShaderMaterial } from "three";
import { approach, approachAngle, EasedPoint } from "../eased";
import { DRAGONS, dragonBody, dragonHead, dragonTail, dragonWing } from "./dragonShapes";

interface Parts {
  body: BufferGeometry;
  head: BufferGeometry;
  tail: BufferGeometry;
  wings: readonly [BufferGeometry, BufferGeometry] | null;
}

const sewn = new Map<string, Parts>();

function partsOf(slug: string): Parts {
  let parts = sewn.get(slug);
  if (!parts) {
    const plan = DRAGONS[slug] ?? DRAGONS.tideglow!;
    parts = {
      body: dragonBody(plan).geometry(),
      head: dragonHead(plan).geometry(),
      tail: dragonTail(plan).geometry(),
      wings: plan.wings ? [dragonWing(plan, 1).geometry(), dragonWing(plan, -1).geometry()] : null,
    };
    sewn.set(slug, parts);
  }
  return parts;
}

export function disposeDragons(): void {
  for (const { body, head, tail, wings } of sewn.values()) {
    for (const geometry of [body, head, tail, ...(wings ?? [])]) geometry.dispose();
  }
  sewn.clear();
}

export interface DragonMood {
  x: number;
  y: number;
  z: number;
  yaw: number;
  /** Metres of air below it. */
  airM: number;
  state: string;
  celebrateSeq: number;
  scale: number;
}

const CELEBRATION_S = 2.6;
const RESTING = new Set(["bask_rest", "stalk_concealed"]);

/** One dragon: it breathes, looks about, beats its wings in the air and dances a little when it is pleased. */
export class Dragon {
  readonly group = new Group();
  readonly at = new EasedPoint();
  readonly #head: Mesh;
  readonly #tail: Mesh;
  readonly #wings: readonly Mesh[];
  #mood: DragonMood | null = null;
  #celebrated = 0;
  #joy = 0;
  #air = 0;
  #clock = Math.random() * 9;

  constructor(slug: string, paint: ShaderMaterial) {
    const { body, head, tail, wings } = partsOf(slug);
    const { bulk, long, legs } = DRAGONS[slug] ?? DRAGONS.tideglow!;
    const back = (legs === 0 ? 0.25 : 0.78) + 0.5 * bulk;
    this.#head = new Mesh(head, paint);
    this.#head.position.set(0, back, 0.78 * long);
    this.#tail = new Mesh(tail, paint);
    this.#tail.position.set(0, back + 0.1, -0.75 * long);
    this.#wings = (wings ?? []).map((wing, index) => {
      const mesh = new Mesh(wing, paint);
      mesh.position.set((index === 0 ? 1 : -1) * 0.32 * bulk, back + 0.34 * bulk, 0.3);
      return mesh;
    });
    this.group.add(new Mesh(body, paint), this.#head, this.#tail, ...this.#wings);
  }

  feel(mood: DragonMood, nowMs: number): void {
    if (this.#mood && mood.celebrateSeq > this.#celebrated) this.#joy = CELEBRATION_S;
    this.#celebrated = mood.celebrateSeq;
    if (!this.#mood) this.group.rotation.y = mood.yaw;
    this.#mood = mood;
    this.at.aim(mood.x, mood.y, mood.z, nowMs);
    this.group.scale.setScalar(mood.scale);
  }

  animate(nowMs: number, seconds: number): void {
    const mood = this.#mood;
    if (!mood) return;
    this.#clock += seconds;
    this.#joy = Math.max(0, this.#joy - seconds);
    this.at.glide(nowMs);
    const flies = mood.airM > 0.8 || this.#joy > 0;
    this.#air = approach(this.#air, flies ? 1 : 0, 4, seconds);
    const beat = this.#clock * (this.#joy > 0 ? 11 : 5.5);
    const hop = this.#joy > 0 ? Math.abs(Math.sin(this.#joy * 4)) * 0.8 : 0;
    const { group } = this;
    group.position.set(this.at.x, this.at.y + hop + this.#air * Math.sin(beat) * 0.12, this.at.z);
    group.rotation.y = approachAngle(
      group.rotation.y,
      mood.yaw + (this.#joy > 0 ? Math.sin(this.#joy * 3) : 0),
      4,
      seconds,
    );
    const calm = RESTING.has(mood.state) ? 0.5 : 0;
    this.#head.rotation.set(
      calm + Math.sin(this.#clock * 0.9) * 0.07,
      Math.sin(this.#clock * 0.43) * 0.34,
      0,
    );
    this.#tail.rotation.set(0.12 - this.#air * 0.12, Math.sin(this.#clock * 1.2) * 0.24, 0);
    this.#wings.forEach((wing, index) => {
      const side = index === 0 ? 1 : -1;
      const folded = 1 - this.#air;
      wing.rotation.set(0, side * folded * 1.12, side * (this.#air * Math.sin(beat) * 0.62 + folded * 0.5));
      wing.scale.set(1 - folded * 0.35, 1, 1 - folded * 0.2);
    });
  }
}
