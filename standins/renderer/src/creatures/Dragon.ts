/*
 * Builds a dragon from separate meshes for body, head, tail and wings and moves them against each
 * other, so no skeleton is needed. The geometries are made once for each slug and shared by all
 * dragons that have it. feel takes in the latest mood and sets the aim; animate, called for each
 * drawn frame, eases towards it and does nothing until a first mood has come. Two eased values,
 * one for being in the air and one for how far the wings are spread, tie the motions together.
 */
import {
  AT_EASE,
  DRAGON_BEARINGS,
  FARTHEST_LOOK,
  FLIES_FROM_M,
  shoulderHeightM,
} from "@brindova/content/dragons/bodies";
import { type BufferGeometry, Group, Mesh, type ShaderMaterial } from "three";
import { approach, approachAngle, EasedPoint } from "../eased";
import {
  DRAGONS,
  type DragonPlan,
  dragonBody,
  dragonHead,
  dragonTail,
  dragonWing,
  friendshipCollar,
} from "./dragonShapes";
import { midStep, type Step, Walk } from "./gait";

interface Parts {
  /** By the step: at rest, and with either leg in front. */
  bodies: Readonly<Record<Step, BufferGeometry>>;
  head: BufferGeometry;
  tail: BufferGeometry;
  wings: readonly [BufferGeometry, BufferGeometry] | null;
  /** By the stage of a friendship, from the first. */
  collars: readonly BufferGeometry[];
}

const sewn = new Map<string, Parts>();

function partsOf(slug: string): Parts {
  let parts = sewn.get(slug);
  if (!parts) {
    // An unknown slug gets the tideglow's plan, but is stored under its own name.
    const plan = DRAGONS[slug] ?? DRAGONS.tideglow!;
    parts = {
      bodies: { 0: bodyAt(plan, 0), 1: bodyAt(plan, 1), [-1]: bodyAt(plan, -1) },
      head: dragonHead(plan).geometry(),
      tail: dragonTail(plan).geometry(),
      wings: plan.wings ? [dragonWing(plan, 1).geometry(), dragonWing(plan, -1).geometry()] : null,
      collars: [1, 2, 3].map((stage) => friendshipCollar(plan, stage).geometry()),
    };
    sewn.set(slug, parts);
  }
  return parts;
}

const bodyAt = (plan: DragonPlan, step: Step): BufferGeometry =>
  midStep(dragonBody(plan), { hip: 0.9, reach: 0.34, onTwo: plan.legs === 2 }, step).geometry();

export function disposeDragons(): void {
  // Emptying the map matters as much as freeing: the next dragon then sews new parts instead of
  // getting freed ones.
  for (const { bodies, head, tail, wings, collars } of sewn.values()) {
    for (const geometry of [...Object.values(bodies), head, tail, ...(wings ?? []), ...collars])
      geometry.dispose();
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
  /** How far a friendship has come, 0 to 3. */
  friendship: number;
  /** Where somebody stands who has come as it likes. */
  looksAt: { x: number; z: number } | null;
}

const CELEBRATION_S = 2.6;
const STRIDE_M = 2.2;

/** One dragon: it breathes, looks about, beats its wings in the air and dances a little when it is pleased. */
export class Dragon {
  readonly group = new Group();
  readonly at = new EasedPoint();
  readonly #bodies: Parts["bodies"];
  readonly #body: Mesh;
  readonly #head: Mesh;
  readonly #tail: Mesh;
  readonly #wings: readonly Mesh[];
  readonly #collar: Mesh;
  readonly #collars: readonly BufferGeometry[];
  #mood: DragonMood | null = null;
  #celebrated = 0;
  #joy = 0;
  #air = 0;
  #spread = 0;
  #duck = 0;
  readonly #walk = new Walk();
  /**
   * A random start keeps dragons that appear together from breathing and swaying in step.
   */
  #clock = Math.random() * 9;

  constructor(slug: string, paint: ShaderMaterial) {
    const { bodies, head, tail, wings, collars } = partsOf(slug);
    const plan = DRAGONS[slug] ?? DRAGONS.tideglow!;
    const { bulk, long } = plan;
    const back = shoulderHeightM(plan);
    this.#head = new Mesh(head, paint);
    // The front is towards positive z, which is also what a yaw of zero means. The places of head
    // and tail grow with the plan's length, so they stay at the ends of the body.
    this.#head.position.set(0, back, 0.78 * long);
    this.#tail = new Mesh(tail, paint);
    this.#tail.position.set(0, back + 0.1, -0.75 * long);
    this.#wings = (wings ?? []).map((wing, index) => {
      const mesh = new Mesh(wing, paint);
      // The first wing is on the side of positive x and the second mirrors it; animate relies on
      // the same order.
      mesh.position.set((index === 0 ? 1 : -1) * 0.32 * bulk, back + 0.34 * bulk, 0.3);
      return mesh;
    });
    this.#collars = collars;
    this.#collar = new Mesh(collars[0], paint);
    this.#collar.position.set(0, 0.2, 0.18);
    this.#collar.rotation.x = 0.75;
    // As a child of the head, the collar follows each nod and look by itself.
    this.#head.add(this.#collar);
    this.#bodies = bodies;
    this.#body = new Mesh(bodies[0], paint);
    this.group.add(this.#body, this.#head, this.#tail, ...this.#wings);
  }

  feel(mood: DragonMood, nowMs: number): void {
    // The first mood only notes the count, so a dragon that comes into sight with 5 celebrations
    // behind it does not dance; going from 5 to 6 later does start one.
    if (this.#mood && mood.celebrateSeq > this.#celebrated) this.#joy = CELEBRATION_S;
    this.#celebrated = mood.celebrateSeq;
    // At first sight it faces the right way at once, instead of turning there from zero.
    if (!this.#mood) this.group.rotation.y = mood.yaw;
    this.#mood = mood;
    this.at.aim(mood.x, mood.y, mood.z, nowMs);
    this.group.scale.setScalar(mood.scale);
    // A friendship of 0.4 rounds to 0 and asks for entry -1, which is undefined and hides the
    // collar; 1.5 rounds to 2 and picks the second.
    const collar = this.#collars[Math.min(3, Math.round(mood.friendship)) - 1];
    this.#collar.visible = collar !== undefined;
    if (collar) this.#collar.geometry = collar;
  }

  animate(nowMs: number, seconds: number): void {
    const mood = this.#mood;
    if (!mood) return;
    this.#clock += seconds;
    this.#joy = Math.max(0, this.#joy - seconds);
    const [fromX, fromZ] = [this.at.x, this.at.z];
    this.at.glide(nowMs);
    this.#walk.go(Math.hypot(this.at.x - fromX, this.at.z - fromZ));
    // High enough in the air it holds the resting body, so the legs do not walk on nothing.
    this.#body.geometry =
      this.#bodies[mood.airM < FLIES_FROM_M ? this.#walk.stepAt(STRIDE_M * mood.scale) : 0];
    const flies = mood.airM > FLIES_FROM_M || this.#joy > 0;
    this.#air = approach(this.#air, flies ? 1 : 0, 4, seconds);
    const beat = this.#clock * (this.#joy > 0 ? 11 : 5.5);
    // Since joy counts down to zero, the sine ends at zero too and the last hop lands softly. The
    // sway added to the yaw below ends the same way.
    const hop = this.#joy > 0 ? Math.abs(Math.sin(this.#joy * 4)) * 0.8 : 0;
    const { group } = this;
    const bearing = DRAGON_BEARINGS[mood.state] ?? AT_EASE;
    // Flying lifts a dragon out of any crouch. The result is multiplied by the scale when it is
    // placed, as the group's position is not scaled with the body.
    this.#duck = approach(this.#duck, flies ? 0 : bearing.duck, 3, seconds);
    this.#spread = approach(this.#spread, Math.max(this.#air, bearing.spread), 4, seconds);
    const bounce = hop + this.#air * Math.sin(beat) * 0.12;
    group.position.set(this.at.x, this.at.y + bounce - this.#duck * mood.scale, this.at.z);
    group.rotation.y = approachAngle(
      group.rotation.y,
      mood.yaw + (this.#joy > 0 ? Math.sin(this.#joy * 3) : 0),
      4,
      seconds,
    );
    const { rotation: head } = this.#head;
    head.x = approach(head.x, bearing.head + Math.sin(this.#clock * 0.9) * 0.07, 5, seconds);
    head.y = approach(head.y, this.#gaze(mood), 4, seconds);
    this.#tail.rotation.set(0.12 - this.#air * 0.12, Math.sin(this.#clock * 1.2) * 0.24, 0);
    this.#wings.forEach((wing, index) => {
      const side = index === 0 ? 1 : -1;
      // At rest a wing is turned back by 1.12 radians, tilted, and shrunk to 0.65 and 0.8 of its
      // size; fully spread, all of that is gone. The beat follows the air and not the spread, so
      // wings held open on the ground stay still.
      const folded = 1 - this.#spread;
      wing.rotation.set(0, side * folded * 1.12, side * (this.#air * Math.sin(beat) * 0.62 + folded * 0.5));
      wing.scale.set(1 - folded * 0.35, 1, 1 - folded * 0.2);
    });
  }

  /** Towards whoever is welcome, as far as the neck turns; else about. */
  #gaze({ looksAt }: DragonMood): number {
    if (!looksAt) return Math.sin(this.#clock * 0.43) * 0.34;
    // Measured from the body as it is turned now, not from the yaw it is heading for, so the head
    // makes up for a body still on its way.
    const turn = Math.atan2(looksAt.x - this.at.x, looksAt.z - this.at.z) - this.group.rotation.y;
    // Brings the angle to the shorter way round: a turn of 6 radians becomes -0.28. Without it the
    // neck would strain to the wrong side whenever the two angles lie on either side of half a
    // circle.
    const gap = Math.atan2(Math.sin(turn), Math.cos(turn));
    return Math.min(FARTHEST_LOOK, Math.max(-FARTHEST_LOOK, gap));
  }
}
