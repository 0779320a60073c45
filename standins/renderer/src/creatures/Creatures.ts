/*
 * Keeps one drawn body for each dragon and beast that a frame tells of, matched by id: a new id
 * gets a body, a known one is aimed at its new place, and one no longer told of is taken away.
 * That happens in update; animate then glides the bodies towards their aims and works out heading,
 * stride and lean from what it finds on the way. The danger signs and the air around dragons come
 * last in animate, since they read the places just reached. Names and taps use the same eased
 * places, not those in the frame.
 */
import { Group, Mesh, type Vector3 } from "three";
import { approach, approachAngle, EasedPoint } from "../eased";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { FrameNpc, SceneFrame, Spot } from "../records";
import { ShapeStore } from "../shapes/Instances";
import { Aura } from "./Aura";
import { beastFor, beastShape, striding } from "./beasts";
import { Dragon, disposeDragons } from "./Dragon";
import { dangerSigns, type Watcher } from "./danger";
import { Walk } from "./gait";
import type { Hunter } from "./Hunt";

interface Beast {
  sighting: Sighting;
  /** Since when it has been in its state, in milliseconds. */
  sinceMs: number;
  mesh: Mesh;
  at: EasedPoint;
  heading: number;
  walk: Walk;
}

interface Sighting extends Spot {
  id: string;
  shape: string;
  name: string;
  scale: number;
  state: string;
  /** Metres in which it notices somebody, for those that hunt in the open. */
  aggroM?: number;
  /** Metres in a second at its fastest. */
  speedMps?: number;
}

const NAME_REACH_M = 38;

/** How far a creature leans forward, in radians: it rears up before it bites. */
const LEAN: Record<string, number> = { windup: -0.6, lunge: 0.35 };

/** Dragons, predators and cave creatures: all that moves by itself and is no person. */
export class Creatures {
  readonly group = new Group();
  readonly #outdoorPaint = paint();
  readonly #indoorPaint = paint({ indoors: true });
  /**
   * A shape's key is its name, tier and step with single spaces between, so none of the three may
   * hold a space. Beasts without a tier keep the place empty: "wolf  1" splits into "wolf", "" and
   * "1". An unknown beast yields nothing, and the callers below then go without a new geometry.
   */
  readonly #shapes = new ShapeStore((shape) => {
    const [name = "", tier = "", step = ""] = shape.split(" ");
    const beast = beastShape(name, tier);
    return beast && striding(beast, name, Number(step));
  });
  readonly #dragons = new Map<string, Dragon>();
  readonly #dragonNames = new Map<string, string>();
  readonly #beasts = new Map<string, Beast>();
  readonly #aura = new Aura();
  readonly #signs = dangerSigns();
  #npcs: readonly FrameNpc[] = [];
  /** Nothing rears up for players who want little motion: the sign on the ground says enough. */
  #isCalm = false;
  /**
   * Kept from the last update, because animate is given only the time and still has to place signs
   * and motes.
   */
  #player = { x: 0, z: 0 };
  #heightAt: (x: number, z: number) => number = () => 0;

  constructor() {
    this.group.add(this.#aura.group, this.#signs.group);
  }

  update(
    frame: SceneFrame,
    hunters: readonly Hunter[],
    nowMs: number,
    floor: number,
    heightAt: (x: number, z: number) => number,
  ): void {
    this.#npcs = frame.npcs ?? [];
    this.#isCalm = frame.combatReducedMotion ?? false;
    this.#player = { x: frame.camX, z: frame.camZ };
    this.#heightAt = heightAt;
    this.#meetDragons(frame, nowMs, heightAt);
    const indoors = frame.inMaze || frame.inCabin;
    // Hunters and cave creatures are brought to one form here, so that the rest need not tell them
    // apart. Hunters stand on the drawn ground wherever they are; the hostile ones do so only
    // outdoors, while indoors their own height counts from the floor.
    const sightings: Sighting[] = [
      ...hunters
        .filter(({ retreated }) => !retreated)
        .map(({ x, z, model, tier, name, resolve, maxResolve, ...predator }) => ({
          ...predator,
          shape: `${beastFor(model, "wolf")} ${tier}`,
          name: `${name}\n${resolveMarks(resolve, maxResolve)}`,
          x,
          y: heightAt(x, z),
          z,
        })),
      ...(frame.hostileNpcs ?? []).map(({ id, species, state = "", x, y, z }) => ({
        id,
        shape: `${beastFor(species ?? "", "TUNNEL_NIBBLER")} `,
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
    // Dragons and beasts each ease on a point of their own, so both maps have to be moved, or one
    // kind would be left standing off from the other.
    for (const { at } of [...this.#dragons.values(), ...this.#beasts.values()]) at.shift(dx, dz);
  }

  cut(): void {
    for (const { at } of [...this.#dragons.values(), ...this.#beasts.values()]) at.cut();
  }

  animate(nowMs: number, seconds: number): void {
    for (const dragon of this.#dragons.values()) dragon.animate(nowMs, seconds);
    for (const beast of this.#beasts.values()) {
      const { at, mesh, walk } = beast;
      // Taken before the glide, since the way covered in this call is what drives both heading and
      // stride.
      const [fromX, fromZ] = [at.x, at.z];
      at.glide(nowMs);
      const went = Math.hypot(at.x - fromX, at.z - fromZ);
      // Below two millimetres the direction is mostly noise, so a beast that stands still keeps
      // facing where it last went.
      if (went > 0.002) beast.heading = Math.atan2(at.x - fromX, at.z - fromZ);
      const { state, speedMps = 3 } = beast.sighting;
      walk.go(went);
      const { shape, scale } = beast.sighting;
      // Bigger beasts take longer strides, so their legs change less often over the same ground.
      // If the store has nothing for the key, the mesh keeps the geometry it had.
      mesh.geometry = this.#shapes.get(`${shape} ${walk.stepAt(STRIDE_M * (scale || 1))}`) ?? mesh.geometry;
      mesh.rotation.y = approachAngle(mesh.rotation.y, beast.heading, 8, seconds);
      mesh.rotation.x = approach(mesh.rotation.x, this.#isCalm ? 0 : (LEAN[state] ?? 0), 14, seconds);
      // The first part is the bounce of walking, which fades with the pace; at 3 metres a second
      // it repeats about every 304 milliseconds. The second is a slow breath of about a centimetre
      // that goes on while standing.
      const bob =
        Math.abs(Math.sin((nowMs * speedMps) / 290)) * 0.09 * walk.pace + Math.sin(nowMs / 420) * 0.012;
      mesh.position.set(at.x, at.y + bob, at.z);
    }
    this.#signs.animate(this.#watchers(nowMs), this.#player, this.#heightAt);
    this.#aura.animate(this.#npcs, (id) => this.#dragons.get(id)?.group.position, this.#heightAt);
  }

  /** Where the hostile ones are drawn, for taps on them. */
  bodies(ids: ReadonlySet<string>): { id: string; x: number; y: number; z: number }[] {
    // The height is raised by 0.4 so that the point lies in the body instead of at its feet.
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
    for (const { at, mesh, sighting } of this.#beasts.values()) {
      const { name, state } = sighting;
      // The warning takes the place of the name and the marks until the state changes.
      const isAboutToBite = state === "windup";
      if (Math.hypot(at.x - eye.x, at.z - eye.z) < NAME_REACH_M)
        labels.hang(isAboutToBite ? "!" : name, at.x, at.y + 1.6 * mesh.scale.y, at.z, eye, isAboutToBite);
    }
  }

  dispose(): void {
    // Dragon geometries belong to the module and not to this object, so this frees them for
    // whoever else draws dragons too.
    disposeDragons();
    this.#aura.dispose();
    this.#signs.dispose();
    this.#shapes.dispose();
    this.#outdoorPaint.dispose();
    this.#indoorPaint.dispose();
  }

  #watchers(nowMs: number): Watcher[] {
    // windupMs is there only during a windup: one that began at 5000 gives 400 at 5400. In other
    // states the spread of false adds no field at all.
    return [...this.#beasts.values()].map(({ at, sighting: { aggroM, state }, sinceMs }) => ({
      x: at.x,
      y: at.y,
      z: at.z,
      aggroM,
      ...(state === "windup" && { windupMs: nowMs - sinceMs }),
    }));
  }

  #meetDragons(
    { dragon, npcs = [], uiLabels }: SceneFrame,
    nowMs: number,
    heightAt: (x: number, z: number) => number,
  ): void {
    const seen = new Set<string>();
    // The name is renewed with each frame, but the slug counts only when the body is made: a
    // dragon keeps its looks for as long as its id stays in sight.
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
    for (const npc of npcs) {
      const { playerX: x, playerZ: z, yawRad: yaw, bondStage, maxBondStage } = npc;
      const looksAt = npc.approachMet ? { x, z } : null;
      // Brings any number of stages onto 0 to 3: stage 2 of 4 gives 1.5, which the dragon rounds
      // to its second collar. The lower bound of 1 keeps a dragon with no stages from dividing by
      // zero.
      const friendship = (3 * bondStage) / Math.max(1, maxBondStage);
      // Later parts win in this spread, so the height and yaw worked out here replace whatever the
      // record carries under those names.
      const mood = { ...npc, ...standing(npc, heightAt), yaw, looksAt, friendship };
      meet(npc.id, npc.slug, npc.label).feel(mood, nowMs);
    }
    // The starter dragon also roams as one of the others: then that one is drawn.
    if (dragon && !npcs.some(({ slug }) => slug === "tideglow")) {
      const yaw = Math.atan2(dragon.playerX - dragon.x, dragon.playerZ - dragon.z);
      const friendship = dragon.affinity >= 1 ? 3 : dragon.affinity >= 0.5 ? 1 : 0;
      const own = { y: heightAt(dragon.x, dragon.z), yaw, airM: 0, scale: 1.15, friendship, looksAt: null };
      const mood = { ...dragon, ...own };
      meet(dragon.id, "tideglow", dragon.label || (uiLabels?.tideglowNameplate ?? "")).feel(mood, nowMs);
    }
    // Removing entries from a Map during its own loop is allowed, and the remaining ones are still
    // visited. The geometries stay, as other dragons of the same slug share them.
    for (const [id, { group }] of this.#dragons) {
      if (seen.has(id)) continue;
      group.removeFromParent();
      this.#dragons.delete(id);
      this.#dragonNames.delete(id);
    }
  }

  #meetBeasts(sightings: readonly Sighting[], nowMs: number, indoors: boolean): void {
    const seen = new Set(sightings.map(({ id }) => id));
    for (const sighting of sightings) {
      const { id, shape, x, y, z, scale } = sighting;
      let beast = this.#beasts.get(id);
      if (!beast) {
        // The paint is chosen once, when the mesh is made, and stays with the beast while its id
        // is seen.
        const skin = indoors ? this.#indoorPaint : this.#outdoorPaint;
        const mesh = new Mesh(this.#shapes.get(`${shape} 0`) ?? undefined, skin);
        // With this order the lean tips a beast about its own sideways axis, whatever its heading.
        // In the default order one that faces along x would roll onto its side instead.
        mesh.rotation.order = "YXZ";
        beast = { sighting, sinceMs: nowMs, mesh, at: new EasedPoint(), heading: 0, walk: new Walk() };
        this.#beasts.set(id, beast);
        this.group.add(mesh);
      }
      // This has to compare before the new sighting replaces the old one, or the time of a windup
      // would never start afresh.
      if (beast.sighting.state !== sighting.state) beast.sinceMs = nowMs;
      beast.sighting = sighting;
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

const STRIDE_M = 1.5;

const MOST_MARKS = 8;

/** How much courage a hunter has left, as marks under its name. */
export function resolveMarks(resolve: number, maxResolve: number): string {
  // Needs a resolve from 0 to maxResolve, because repeat throws on a negative count. Rounding up
  // leaves a mark while any courage remains: 5 of 20 shows two of eight marks, and 1 of 20 still
  // shows one. With a maximum of 0 the text is empty.
  const count = Math.min(MOST_MARKS, maxResolve);
  const left = Math.ceil((count * resolve) / Math.max(1, maxResolve));
  return "●".repeat(left) + "○".repeat(count - left);
}

/** Ground dragons stand on the drawn ground, the others keep their height above it. */
function standing(
  { x, z, altitudeM }: FrameNpc,
  heightAt: (x: number, z: number) => number,
): { y: number; airM: number } {
  // Only the air is held at zero: at an altitude of -0.2 the body is placed 0.2 below the ground
  // height, with no air under it.
  const airM = Math.max(0, altitudeM);
  return { y: heightAt(x, z) + altitudeM, airM };
}
