/*
 * Draws a fight from the frame's records: the beast and its controls, things in flight, rime,
 * bursts where blows landed, and the marks on the ground before a strike. update stores the
 * records, aims the beast and sets the ground marks; animate then rebuilds the list of everything
 * else, so whatever has run out is simply not placed again. Only the beast is eased between
 * updates. Flights and bursts are worked out from their starting times instead.
 */
import { NIBBLER_STAKES } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { Group, Mesh, PlaneGeometry, RingGeometry, ShaderMaterial, type Vector3 } from "three";
import { EasedPoint } from "../eased";
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { DriftlineFrame, SceneFrame, Spot } from "../records";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { DRIFTLINE } from "./driftlineShapes";

const BURST_MS = 450;
const LABEL_REACH_M = 26;

/** Fights: the great beast with its controls, what is thrown, and where blows have landed. */
export class Driftline {
  readonly group = new Group();
  readonly #shapes = new ShapeStore((shape) => DRIFTLINE[shape]?.());
  readonly #paint = paint();
  readonly #copies = new Instances(this.#paint, this.#shapes.get);
  readonly #beast = new EasedPoint();
  readonly #warning = warningMaterial();
  /**
   * The plane is laid flat and pushed forward so that it begins at its own origin and reaches to z
   * = 1. It can then be put at the start of a charge and stretched by its length alone.
   */
  readonly #lane = new Mesh(
    new PlaneGeometry(1, 1).rotateX(-Math.PI / 2).translate(0, 0, 0.5),
    this.#warning,
  );
  /**
   * Shares its material with the lane, so both have the same inner value; that works because a
   * tell has one kind and only one of the two is seen at a time.
   */
  readonly #circle = new Mesh(new RingGeometry(0, 1, 40, 8).rotateX(-Math.PI / 2), this.#warning);
  #frame: DriftlineFrame | undefined;
  #strikes: SceneFrame["npcStrikes"] = [];
  #sign: SceneFrame["coastalEncounterSign"];
  #heading = 0;

  constructor() {
    this.group.add(this.#copies.group, this.#lane, this.#circle);
  }

  update(frame: SceneFrame, nowMs: number, floor: number): void {
    this.#frame = frame.driftline;
    // The floor is added to copies, as adding it to the frame's own records would raise them again
    // if they came a second time.
    this.#strikes = (frame.npcStrikes ?? []).map((strike) => ({ ...strike, y: strike.y + floor }));
    this.#sign = frame.coastalEncounterSign;
    const beast = this.#frame?.breaker?.beast;
    if (beast) this.#beast.aim(beast.x, beast.y, beast.z, nowMs);
    this.#warn();
  }

  shift(dx: number, dz: number): void {
    this.#beast.shift(dx, dz);
  }

  animate(nowMs: number): void {
    const placed: Placed[] = [];
    const { breaker, ranged, now = 0 } = this.#frame ?? {};
    if (breaker) {
      const [fromX, fromZ] = [this.#beast.x, this.#beast.z];
      this.#beast.glide(nowMs);
      // Smaller moves leave the heading as it was, or a beast at rest would twitch about.
      if (Math.hypot(this.#beast.x - fromX, this.#beast.z - fromZ) > 0.01) {
        this.#heading = Math.atan2(this.#beast.x - fromX, this.#beast.z - fromZ);
      }
      const isOpen = breaker.phase === "exposed";
      const heave = breaker.phase === "resting" ? -0.9 : 0.25 * Math.abs(Math.sin(air.seconds.value * 1.7));
      const { x, y, z } = this.#beast;
      placed.push({ shape: isOpen ? "beast open" : "beast", x, y: y + heave, z, turn: this.#heading });
      for (const { control, active, ...spot } of breaker.controls) {
        // An active control without a shape of its own for that falls back to its plain one, and a
        // control with no shape at all is left out.
        const shape = active && `${control} on` in DRIFTLINE ? `${control} on` : control;
        if (shape in DRIFTLINE) placed.push({ ...at(spot), shape });
      }
    }
    for (const { action, from, to, at: start, flightMs, lift } of ranged?.flights ?? []) {
      const part = (now - start) / Math.max(1, flightMs);
      if (part < 0 || part > 1) continue;
      // A flat curve that starts and ends 1.2 above the line and is highest halfway: with a lift
      // of 3 it reaches 4.2 there, as 4 × 0.5 × 0.5 is 1.
      const up = 1.2 + 4 * lift * part * (1 - part);
      const turn = Math.atan2(to.x - from.x, to.z - from.z);
      placed.push({
        shape: action,
        x: mix(from.x, to.x, part),
        y: mix(from.y, to.y, part) + up,
        z: mix(from.z, to.z, part),
        turn,
      });
    }
    for (const { until, ...spot } of ranged?.rime ?? [])
      if (until > now) placed.push({ ...at(spot), shape: "rime" });
    // The time is renamed because at is also the helper used two lines on, which keeps only the
    // coordinates of a spot.
    for (const { at: struck, ...spot } of this.#strikes ?? []) {
      // Without a driftline there is no time in the frame, so the clock of the machine stands in.
      // A burst grows as it ages, from 0.6 through 1.3 at 225 milliseconds to just under 2, and is
      // then gone.
      const age = (now || Date.now()) - struck;
      if (age < BURST_MS)
        placed.push({ ...at(spot), y: spot.y + 0.6, shape: "burst", scale: 0.6 + (age / BURST_MS) * 1.4 });
    }
    if (breaker) placed.push({ ...at(breaker.den), shape: "den" });
    if (this.#sign) placed.push({ ...at(this.#sign), shape: "sign" }, ...stakesAround(this.#sign.boundary));
    this.#copies.place(placed);
  }

  nameAll(labels: Labels, eye: Vector3): void {
    const { breaker } = this.#frame ?? {};
    if (this.#sign) labels.hang(this.#sign.name, this.#sign.x, this.#sign.y + 2, this.#sign.z, eye);
    for (const { label, x, y, z } of breaker?.controls ?? []) {
      if (Math.hypot(x - eye.x, z - eye.z) < LABEL_REACH_M) labels.hang(label, x, y + 2.8, z, eye, true);
    }
  }

  dispose(): void {
    this.#copies.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
    this.#warning.dispose();
    this.#lane.geometry.dispose();
    this.#circle.geometry.dispose();
  }

  /** The ground where the beast is about to strike. */
  #warn(): void {
    const tell = this.#frame?.breaker?.tell;
    // Without a tell both comparisons are false, so the marks vanish before the early return.
    this.#lane.visible = tell?.kind === "charge";
    this.#circle.visible = tell?.kind === "undertow";
    if (!tell) return;
    const { from, to, width, inner, outer } = tell;
    // Close to the beast the water is quiet.
    this.#warning.uniforms.inner!.value = this.#circle.visible ? inner / Math.max(1, outer) : -1;
    // The lane lies level, so it takes the higher of its two ends; at the lower one it would sink
    // into rising ground. The 0.12 keeps it clear of the surface.
    this.#lane.position.set(from.x, Math.max(from.y, to.y) + 0.12, from.z);
    this.#lane.rotation.y = Math.atan2(to.x - from.x, to.z - from.z);
    // Width and outer are in world units and get divided, while the spots are already in metres.
    // The width counts to either side of the middle, hence the doubling.
    this.#lane.scale.set((width * 2) / UNITS_PER_METRE, 1, Math.hypot(to.x - from.x, to.z - from.z));
    this.#circle.position.set(from.x, from.y + 0.12, from.z);
    this.#circle.scale.setScalar(outer / UNITS_PER_METRE);
  }
}

/** The frame names the easternmost point of the creature's ground, where the first one stands. */
function stakesAround(east: Spot): Placed[] {
  const [first] = NIBBLER_STAKES;
  // Only the distances from the first stake are used, so the ring can stand anywhere. The y of the
  // map becomes z here. The turns go once round backwards: of eight stakes, the third would be
  // turned by a quarter circle.
  return NIBBLER_STAKES.map(({ x, y }, index) => ({
    shape: "stake",
    x: east.x + (x - first!.x) / UNITS_PER_METRE,
    y: east.y,
    z: east.z + (y - first!.y) / UNITS_PER_METRE,
    turn: (-index / NIBBLER_STAKES.length) * Math.PI * 2,
  }));
}

const at = ({ x, y, z }: Spot): Spot => ({ x, y, z });
const mix = (from: number, to: number, part: number) => from + (to - from) * part;

function warningMaterial(): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { seconds: air.seconds, inner: { value: -1 } },
    vertexShader: /* glsl */ `
      varying float far;
      void main() {
        far = length(position.xz);
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      uniform float seconds, inner;
      varying float far;
      void main() {
        vec4 danger = vec4(1.0, 0.36, 0.2, 0.3 + 0.14 * sin(seconds * 9.0));
        gl_FragColor = far < inner ? vec4(0.5, 1.0, 0.7, 0.2) : danger;
      }`,
    transparent: true,
    depthWrite: false,
    side: 2,
  });
}
