/*
 * Keeps one figure for each actor of the frame and draws it together with ground spots, wakes and
 * tools. First update matches members to the frame by id, picks their paint and chair and sets
 * where each is heading. Then animate glides them there, chooses a movement and fills the shared
 * copies. The steps that hide bodies, light lamps and hang names read the places animate has
 * reached, so they belong after it.
 */
import { normalizeAppearance } from "@brindova/content/characters";
import { Group, Matrix4, type ShaderMaterial, type Vector3 } from "three";
import { EasedPoint } from "../eased";
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { FrameActor, FrameNode, SceneFrame, Spot } from "../records";
import { CHAIRS, PILLOW } from "../rooms/House";
import { SEAT_TO_DECK_M } from "../rooms/Passage";
import { FLOOR_M, type SceneKind } from "../scene";
import { Copies } from "../shapes/Copies";
import { AFFINITY_INKS, NO_INK, softSpot, spotMaterial } from "./footing";
import { Person } from "./Person";
import { isLying, type MovementName } from "./poses";
import { Tools } from "./Tools";
import { Wakes } from "./Wakes";
import type { Wardrobe } from "./Wardrobe";

const MOST_SPOTS = 96;
const NAME_REACH_M = 32;
const NAME_UP_M = 1.98;
const LYING_NAME_UP_M = 0.9;
/** Further off than this a tool has to fly. */
const ARM_M = 2.2;

/**
 * What is remembered of an actor between frames: the latest record, the figure, and the eased
 * place it is drawn at.
 */
interface Member {
  actor: FrameActor;
  person: Person;
  at: EasedPoint;
  /** At the table of a house; -1 for whoever stands. */
  chair: number;
}

const BEFORE_CHEST_M = 0.44;
const CARRIED_UP_M = 0.98;

export interface Held extends Spot {
  /** Radians about the upright axis. */
  turn: number;
}

/** Everybody in sight, wherever the scene plays. */
export class Crowd {
  readonly group = new Group();
  readonly #wardrobe: Wardrobe;
  readonly #faceSeenM: number;
  readonly #members = new Map<string, Member>();
  /**
   * Kept from update, because animate is not told the scene and chooses movements by it.
   */
  #scene: SceneKind = "world";
  /**
   * One paint for each kind of light, shared by all figures. Each must be made for the wardrobe's
   * number of bones, since every figure hands over a matrix for each bone.
   */
  readonly #outdoorPaint: ShaderMaterial;
  readonly #indoorPaint: ShaderMaterial;
  readonly #cavePaint: ShaderMaterial;
  readonly #wakes = new Wakes();
  readonly #tools = new Tools();
  readonly #spots = new Copies(softSpot(), spotMaterial(), MOST_SPOTS);

  /** Nobody makes out a face from further away than `faceSeenM`. */
  constructor(wardrobe: Wardrobe, faceSeenM: number) {
    this.#faceSeenM = faceSeenM;
    this.#wardrobe = wardrobe;
    this.#outdoorPaint = paint({ bones: wardrobe.bones.length });
    this.#indoorPaint = paint({ bones: wardrobe.bones.length, indoors: true });
    this.#cavePaint = paint({ bones: wardrobe.bones.length, indoors: true, lamplit: true });
    this.#spots.mesh.renderOrder = 8;
    this.group.add(this.#spots.mesh, this.#wakes.mesh, this.#tools.group);
  }

  /** Where somebody is drawn now. */
  find(id: string): EasedPoint | null {
    return this.#members.get(id)?.at ?? null;
  }

  update(
    frame: SceneFrame,
    scene: SceneKind,
    nowMs: number,
    heightAt: (x: number, z: number) => number,
  ): void {
    this.#scene = scene;
    const material = this.#paintIn(scene);
    // Ids seen in this frame; whoever is missing from it at the end is removed.
    const present = new Set<string>();
    const carriers = carriersIn(frame);
    for (const actor of frame.actors) {
      present.add(actor.id);
      const member = this.#members.get(actor.id) ?? this.#welcome(actor);
      // This has to compare with the old record, so it stands before the record is replaced.
      // Getting into or out of bed is a jump, not a glide. A newcomer already holds this same
      // record and is not cut here.
      if (isLying(actor) !== isLying(member.actor)) {
        member.person.cut();
        member.at.cut();
      }
      member.actor = actor;
      // A chair is kept for as long as somebody sits, so nobody changes seats from frame to frame.
      // Standing up sets -1 and frees it for others.
      if (actor.pose !== "sit") member.chair = -1;
      else if (member.chair < 0) member.chair = this.#freeChair();
      member.person.carries = carriers.has(actor.id);
      member.person.dress(normalizeAppearance(actor.appearance, actor.characterId), material);
      // Needs the new record and the chair from above. It only sets the goal; the figure itself
      // moves in animate.
      const [x, y, z] = standingPlace(member, scene, heightAt);
      member.at.aim(x, y, z, nowMs);
    }
    // A Map allows the entry being visited to be deleted without disturbing the rest of the loop.
    for (const [id, member] of this.#members) {
      if (present.has(id)) continue;
      member.person.dispose();
      this.#members.delete(id);
    }
  }

  #paintIn(scene: SceneKind): ShaderMaterial {
    if (scene === "labyrinth") return this.#cavePaint;
    return scene === "world" || scene === "passage" ? this.#outdoorPaint : this.#indoorPaint;
  }

  /** Where somebody holds what they carry, in both arms. */
  armsOf = (id: string): Held | null => {
    const group = this.#members.get(id)?.person.group;
    if (!group) return null;
    const { position, rotation } = group;
    // Yaw 0 looks along +z, so sine goes to x and cosine to z. At a quarter turn the load is 0.44
    // further along x.
    return {
      x: position.x + Math.sin(rotation.y) * BEFORE_CHEST_M,
      y: position.y + CARRIED_UP_M,
      z: position.z + Math.cos(rotation.y) * BEFORE_CHEST_M,
      turn: rotation.y,
    };
  };

  shift(dx: number, dz: number): void {
    for (const { at } of this.#members.values()) at.shift(dx, dz);
  }

  cut(): void {
    for (const { at } of this.#members.values()) at.cut();
  }

  /** `workOf` knows what somebody gathers from. */
  animate(
    nowMs: number,
    seconds: number,
    groundAt: (x: number, z: number) => number,
    workOf: (actor: FrameActor) => FrameNode | null,
  ): void {
    // Spots, wakes and tools are gathered anew on each call: begin comes before the first figure,
    // end after the last.
    this.#spots.begin();
    this.#wakes.begin();
    this.#tools.begin();
    for (const { actor, person, at } of this.#members.values()) {
      at.glide(nowMs);
      person.group.position.set(at.x, at.y, at.z);
      const usual = movementOf(actor, this.#scene);
      // Work is looked up only in the open world and only for those who strike or stand idle.
      // Whoever walks or swims keeps their usual movement.
      const work = this.#scene === "world" && HANDS_FREE.has(usual) ? workOf(actor) : null;
      if (work) this.#letWork(person, work, seconds, groundAt);
      else {
        // Turning and moving come before stir, which reads the new heading and how far the
        // movement has got.
        person.turn(facingOf(actor, this.#scene), seconds);
        person.move(usual, seconds);
        if (this.#scene === "world" && (usual === "tend" || usual === "operate")) {
          this.#tools.stir(person, usual);
        }
      }
      // Only those who swim or tread water leave a wake. Adding the depth of the feet brings it
      // from the feet back up to the waterline.
      if (actor.pose in FEET_BELOW_WATER_M) {
        const turn = person.group.rotation.y;
        this.#wakes.add(at.x, at.y + feetBelowWater(actor), at.z, turn, actor.moving ? 1 : 0);
      }
      const ground = groundAt(at.x, at.z);
      const up = at.y - ground;
      // No spot for whoever lies, is more than 0.3 below the ground or more than 3 above it. This
      // skips the rest of the loop, so work that concerns everybody has to stand before it.
      if (up < -0.3 || up > 3 || isLying(actor)) continue;
      // The spot shrinks with height: 0.42 on the ground, 0.336 at 1 m and 0.168 at 3 m.
      const size = 0.42 * (1 - up * 0.2);
      PLACE.makeScale(size, 1, size).setPosition(at.x, ground + 0.035, at.z);
      this.#spots.put(PLACE, AFFINITY_INKS[actor.affinity ?? ""] ?? NO_INK);
    }
    this.#wakes.end();
    this.#tools.end();
    this.#spots.end();
  }

  /** Nobody sees their own body when looking out of it. */
  seeFrom(eye: Vector3, ownBody: string | null): void {
    // With null for the own body everybody is visible. The distance is taken from the drawn
    // position, which animate sets.
    for (const [id, { person }] of this.#members) {
      person.group.visible = id !== ownBody;
      person.showFace(eye.distanceTo(person.group.position) < this.#faceSeenM);
    }
  }

  /** In a cave everybody has a lamp, and the nearest are lit. The followed person's own is where the eye looks. */
  lightLamps(own: string): void {
    const lamps = air.friends.value;
    const viewTo = air.viewTo.value;
    const friends = [...this.#members].flatMap(([id, { at }]) => (id === own ? [] : at));
    // Sorting is needed only when there are more friends than lamps; otherwise each gets one in
    // any order.
    if (friends.length > lamps.length) {
      friends.sort((one, other) => viewTo.distanceToSquared(one) - viewTo.distanceToSquared(other));
    }
    // Lamps left over go to the place looked at, so none stays where a friend stood earlier. With
    // two friends and four lamps, the last two end up there.
    for (const [index, lamp] of lamps.entries()) {
      const at = friends[index];
      if (at) lamp.set(at.x, at.y + 1, at.z);
      else lamp.copy(viewTo);
    }
  }

  nameAll(labels: Labels, eye: Vector3, own: string): void {
    for (const [id, { actor, at }] of this.#members) {
      // The reach ignores height, and somebody exactly 32 m away is still named.
      if (id === own || Math.hypot(at.x - eye.x, at.z - eye.z) > NAME_REACH_M) continue;
      const up = isLying(actor) ? LYING_NAME_UP_M : actor.pose === "sit" ? 1.5 : NAME_UP_M;
      labels.hang(actor.displayName, at.x, at.y + up, at.z, eye);
    }
  }

  dispose(): void {
    // Figures are only taken out of the group here. The wardrobe was handed in and is not
    // released.
    for (const { person } of this.#members.values()) person.dispose();
    this.#wakes.dispose();
    this.#tools.dispose();
    this.#outdoorPaint.dispose();
    this.#indoorPaint.dispose();
    this.#cavePaint.dispose();
    this.#spots.dispose();
  }

  /** Of others nobody tells which way they face. */
  #letWork(
    person: Person,
    work: FrameNode,
    seconds: number,
    groundAt: (x: number, z: number) => number,
  ): void {
    // The position was set in animate just before, so distance and direction fit this frame.
    const { x, z } = person.group.position;
    const isFar = Math.hypot(work.x - x, work.z - z) > ARM_M;
    person.turn(Math.atan2(work.x - x, work.z - z), seconds);
    // The figure has to be turned and posed before the tool is added, because the tool is placed
    // by the hand's present matrix.
    person.move(isFar ? "throw" : "strike", seconds);
    this.#tools.add(person, isFar, work, groundAt(work.x, work.z));
  }

  /** Whoever finds none shares the first. */
  #freeChair(): number {
    // Whoever is asking still has -1, which matches no chair. With all chairs taken findIndex
    // gives -1, and the maximum makes that 0.
    const taken = [...this.#members.values()].map(({ chair }) => chair);
    return Math.max(
      0,
      CHAIRS.x.findIndex((_, chair) => !taken.includes(chair)),
    );
  }

  #welcome(actor: FrameActor): Member {
    const member = { actor, person: new Person(this.#wardrobe), at: new EasedPoint(), chair: -1 };
    // A newcomer faces the right way from the start instead of turning there from 0.
    member.person.group.rotation.y = (actor.yaw * Math.PI) / 180;
    this.#members.set(actor.id, member);
    this.group.add(member.person.group);
    return member;
  }
}

/** Who has a coupling or a seed of an expedition in their arms. */
function carriersIn({ observatory }: SceneFrame): ReadonlySet<string | null> {
  // Without an observatory the set is empty. A null carrier may get into it but equals no actor's
  // id.
  const { bays = [], site } = observatory ?? {};
  return new Set([...bays, ...(site?.seeds ?? [])].map(({ carrier }) => carrier));
}

/** A bed has its head in the north, and the chairs face the table there, wherever one came from. */
function facingOf(actor: FrameActor, scene: SceneKind): number {
  // Lying is asked first, so it decides the direction in every scene.
  if (isLying(actor)) return 0;
  return scene === "house" && actor.pose === "sit" ? Math.PI : (actor.yaw * Math.PI) / 180;
}

const PLACE = new Matrix4();
/**
 * Movements that may give way to gathering; strike is the usual one for interacting outdoors, idle
 * for standing still.
 */
const HANDS_FREE: ReadonlySet<MovementName> = new Set(["strike", "idle"]);

/** Whoever sits on a chair is a little in front of its middle. */
const SEAT_Z = CHAIRS.z + 0.2;
const BED_TOP_M = 0.84;

/** Head, shoulders and arms are seen above the water. */
const FEET_BELOW_WATER_M: Readonly<Record<string, number>> = { swim: 0.72, tread: 0.98 };

/** Anyone who treads water and moves is swimming. */
const feetBelowWater = ({ pose, moving }: FrameActor): number =>
  FEET_BELOW_WATER_M[moving ? "swim" : pose] ?? 0;

function standingPlace(
  { actor, chair }: Pick<Member, "actor" | "chair">,
  scene: SceneKind,
  heightAt: (x: number, z: number) => number,
): [x: number, y: number, z: number] {
  // What y means depends on the scene: in the house it counts from the floor, in the passage from
  // the seat, and in the other indoor scenes from heightAt.
  const { x, y, z, pose } = actor;
  const air = actor.airM ?? 0;
  if (scene === "house") {
    if (isLying(actor)) return [PILLOW[0], FLOOR_M.house + BED_TOP_M - 0.11, PILLOW[1] + 0.66];
    if (pose === "sit") return [CHAIRS.x[chair] ?? x, FLOOR_M.house, SEAT_Z];
    return [x, FLOOR_M.house + y, z];
  }
  if (scene === "passage") return [x, y - SEAT_TO_DECK_M, z];
  if (scene !== "world") return [x, heightAt(x, z) + y, z];
  // Outdoors y counts only for those aboard. Swimmers hang from the waterline: at waterline 0,
  // treading still puts the feet at -0.98 and swimming at -0.72. Everybody else stands on the
  // ground plus airM.
  const ground = heightAt(x, z);
  if (pose === "boarded") return [x, y, z];
  if (pose in FEET_BELOW_WATER_M) return [x, (actor.waterlineY ?? 0) - feetBelowWater(actor), z];
  return [x, ground + air, z];
}

function movementOf(actor: FrameActor, scene: SceneKind): MovementName {
  if (isLying(actor)) return "lie";
  // The order decides: poses of water, air and landing win over interacting, that over sitting,
  // and sitting over walking. Emotes show only on somebody who does none of these.
  const { pose, moving, gait, stance, emote, interacting, vz } = actor;
  if (pose === "swim") return "swim";
  if (pose === "tread") return moving ? "swim" : "tread";
  // Down to a vz of -1.5 one still rises, so the top of a jump does not yet look like a fall.
  if (pose === "airborne") return vz < -1.5 ? "fall" : "rise";
  if (pose === "land_roll") return "land";
  if (pose === "impact") return "impact";
  if (pose === "recovery") return "crouch";
  if (pose === "operate") return stance === "crouch" ? "tend" : "operate";
  // Under the open sky one fells, quarries and builds.
  if (interacting) return scene === "world" ? "strike" : "operate";
  if (pose === "sit" || pose === "boarded") return "sit";
  if (moving) {
    // Crouching wins over any gait, and wading is a walk even at a sprint. A gait that is neither
    // walk nor sprint becomes a jog.
    if (stance === "crouch") return "crouch";
    if (gait === "walk" || pose === "wade") return "walk";
    return gait === "sprint" ? "sprint" : "jog";
  }
  if (emote === "sit") return "sit";
  if (emote === "dance") return "dance";
  if (emote === "yes") return "greet";
  if (emote === "foldarms") return "foldArms";
  return "idle";
}
