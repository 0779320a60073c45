import { Group, Mesh, type Vector3 } from "three";
import { approach, approachAngle, EasedPoint } from "../eased";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { FrameNpc, SceneFrame, Spot } from "../records";
import { ShapeStore } from "../shapes/Instances";
import { BEASTS, beastFor } from "./beasts";
import { Dragon, disposeDragons } from "./Dragon";

interface Beast {
  mesh: Mesh;
  at: EasedPoint;
  name: string;
  heading: number;
  pace: number;
  state: string;
}

interface Sighting extends Spot {
  id: string;
  shape: string;
  name: string;
  scale: number;
  state: string;
}

const NAME_REACH_M = 38;

/** How far a creature leans forward, in radians: it rears up before it bites. */
const LEAN: Record<string, number> = { windup: -0.6, lunge: 0.35 };

/** Dragons, predators and cave creatures: all that moves by itself and is no person. */
export class Creatures {
  readonly group = new Group();
  readonly #outdoorPaint = paint();
  readonly #indoorPaint = paint({ indoors: true });
  readonly #shapes = new ShapeStore((shape) => BEASTS[shape]?.());
  readonly #dragons = new Map<string, Dragon>();
  readonly #dragonNames = new Map<string, string>();
  readonly #beasts = new Map<string, Beast>();

  update(frame: SceneFrame, nowMs: number, floor: number, heightAt: (x: number, z: number) => number): void {
    this.#meetDragons(frame, nowMs, heightAt);
    const indoors = frame.inMaze || frame.inCabin;
    const sightings: Sighting[] = [
      ...(frame.worldPredators ?? [])
        .filter(({ retreated }) => !retreated)
        .map(({ id, species, model, name, x, z, scale }) => ({
          id,
          shape: beastFor(`${species} ${model} ${name}`, "prowler"),
          name,
          x,
          y: heightAt(x, z),
          z,
          scale,
          state: "",
        })),
      ...(frame.hostileNpcs ?? []).map(({ id, species, state = "", x, y, z }) => ({
        id,
        shape: beastFor(species ?? "", "nibbler"),
        name: "",
        x,
        y: indoors ? floor + y : heightAt(x, z),
        z,
        scale: 1,
        state,
      })),
    ];
    this.#meetBeasts(sightings, nowMs, indoors);
  }

  shift(dx: number, dz: number): void {
    for (const { at } of [...this.#dragons.values(), ...this.#beasts.values()]) at.shift(dx, dz);
  }

  cut(): void {
    for (const { at } of [...this.#dragons.values(), ...this.#beasts.values()]) at.cut();
  }

  animate(nowMs: number, seconds: number): void {
    for (const dragon of this.#dragons.values()) dragon.animate(nowMs, seconds);
    for (const beast of this.#beasts.values()) {
      const { at, mesh } = beast;
      const [fromX, fromZ] = [at.x, at.z];
      at.glide(nowMs);
      const went = Math.hypot(at.x - fromX, at.z - fromZ);
      if (went > 0.002) beast.heading = Math.atan2(at.x - fromX, at.z - fromZ);
      beast.pace = Math.min(1, beast.pace * 0.92 + went * 4);
      mesh.rotation.y = approachAngle(mesh.rotation.y, beast.heading, 8, seconds);
      mesh.rotation.x = approach(mesh.rotation.x, LEAN[beast.state] ?? 0, 14, seconds);
      const bob = Math.abs(Math.sin(nowMs / 95)) * 0.09 * beast.pace + Math.sin(nowMs / 420) * 0.012;
      mesh.position.set(at.x, at.y + bob, at.z);
    }
  }

  /** Where the hostile ones are drawn, for taps on them. */
  bodies(ids: ReadonlySet<string>): { id: string; x: number; y: number; z: number }[] {
    return [...this.#beasts].flatMap(([id, { at }]) =>
      ids.has(id) ? [{ id, x: at.x, y: at.y + 0.4, z: at.z }] : [],
    );
  }

  nameAll(labels: Labels, eye: Vector3): void {
    for (const [id, { at, group }] of this.#dragons) {
      if (Math.hypot(at.x - eye.x, at.z - eye.z) < NAME_REACH_M) {
        labels.hang(
          this.#dragonNames.get(id) ?? "",
          at.x,
          group.position.y + 3.1 * group.scale.y,
          at.z,
          eye,
          true,
        );
      }
    }
    for (const { at, name, mesh, state } of this.#beasts.values()) {
      const isAboutToBite = state === "windup";
      if (Math.hypot(at.x - eye.x, at.z - eye.z) < NAME_REACH_M)
        labels.hang(isAboutToBite ? "!" : name, at.x, at.y + 1.6 * mesh.scale.y, at.z, eye, isAboutToBite);
    }
  }

  dispose(): void {
    disposeDragons();
    this.#shapes.dispose();
    this.#outdoorPaint.dispose();
    this.#indoorPaint.dispose();
  }

  #meetDragons(
    { dragon, npcs = [], uiLabels }: SceneFrame,
    nowMs: number,
    heightAt: (x: number, z: number) => number,
  ): void {
    const seen = new Set<string>();
    const meet = (id: string, slug: string, name: string) => {
      seen.add(id);
      this.#dragonNames.set(id, name);
      let body = this.#dragons.get(id);
      if (!body) {
        body = new Dragon(slug, this.#outdoorPaint);
        this.#dragons.set(id, body);
        this.group.add(body.group);
      }
      return body;
    };
    for (const npc of npcs)
      meet(npc.id, npc.slug, npc.label).feel({ ...npc, ...standing(npc, heightAt), yaw: npc.yawRad }, nowMs);
    // The starter dragon also roams as one of the others: then that one is drawn.
    if (dragon && !npcs.some(({ slug }) => slug === "tideglow")) {
      const yaw = Math.atan2(dragon.playerX - dragon.x, dragon.playerZ - dragon.z);
      const mood = { ...dragon, y: heightAt(dragon.x, dragon.z), yaw, airM: 0, scale: 1.15 };
      meet(dragon.id, "tideglow", dragon.label || (uiLabels?.tideglowNameplate ?? "")).feel(mood, nowMs);
    }
    for (const [id, { group }] of this.#dragons) {
      if (seen.has(id)) continue;
      group.removeFromParent();
      this.#dragons.delete(id);
      this.#dragonNames.delete(id);
    }
  }

  #meetBeasts(sightings: readonly Sighting[], nowMs: number, indoors: boolean): void {
    const seen = new Set(sightings.map(({ id }) => id));
    for (const { id, shape, name, x, y, z, scale, state } of sightings) {
      let beast = this.#beasts.get(id);
      if (!beast) {
        const mesh = new Mesh(
          this.#shapes.get(shape) ?? undefined,
          indoors ? this.#indoorPaint : this.#outdoorPaint,
        );
        mesh.rotation.order = "YXZ";
        beast = { mesh, at: new EasedPoint(), name, heading: 0, pace: 0, state };
        this.#beasts.set(id, beast);
        this.group.add(mesh);
      }
      beast.state = state;
      beast.mesh.scale.setScalar(scale || 1);
      beast.at.aim(x, y, z, nowMs);
    }
    for (const [id, { mesh }] of this.#beasts) {
      if (seen.has(id)) continue;
      mesh.removeFromParent();
      this.#beasts.delete(id);
    }
  }
}

/** Ground dragons stand on the drawn ground, the others keep their height above it. */
function standing(
  { x, z, altitudeM }: FrameNpc,
  heightAt: (x: number, z: number) => number,
): { y: number; airM: number } {
  const airM = Math.max(0, altitudeM);
  return { y: heightAt(x, z) + altitudeM, airM };
}
