/*
 * Turns the nodes, loot and critters of a frame into placed copies of built shapes, and answers
 * questions about the nodes for walking, shadows and sight. What update takes in is kept, so that
 * a list missing from a later frame stays as it was and shift can place everything again after a
 * move of the origin. Between updates, animate opens the rings by distance and redraws the nodes
 * while one shakes. Shapes are asked for by string keys that the builders here take apart again,
 * so whoever writes a key and whoever reads it have to change together.
 */
import { isLowStage, type SolidThing, solidNode } from "@brindova/content/scenery/solids";
import type { Point } from "@brindova/content/world-geography/units";
import { Group, MathUtils } from "three";
import type { Caster } from "../ground/GroundShade";
import { air, secondsSince } from "../light/air";
import { paint } from "../light/paint";
import type { FrameActor, FrameNode, SceneFrame, Spot } from "../records";
import { exactPlace } from "../scenery/exactPlace";
import { SNOWY } from "../scenery/Scenery";
import { type Drawn, drawn, Instances, moved, type Placed, ShapeStore } from "../shapes/Instances";
import type { Sculpture } from "../shapes/Sculpture";
import { type Bulk, bulkOf } from "../Thinning";
import { ANIMALS, animalFor } from "./animals";
import { Chips } from "./Chips";
import { facedNode } from "./labour";
import { lootShape } from "./loot";
import { fullnessOf, gatherLights, gatherRing, lightsLeft, nodeLook, nodeShape } from "./nodes";

type HeightAt = (x: number, z: number) => number;
type Animal = Spot & { id: string; kind: string };
type Loot = Spot & { id: string; kind: string; key: string };

/** The last load is told when the work is already over. */
const LATELY_S = 1.5;
/** From so far on what can be gathered has a ring, which opens over the next steps. */
const RINGS_REACH_M = 15;
const RING_OPENS_M = 2;
/** What one gathers from is known by its foot where the rest thins out before the eye. */
const KEEP_M = 0.6;

const isTree = ({ resource, sourceName }: Pick<FrameNode, "resource" | "sourceName">): boolean =>
  nodeLook(resource, sourceName).form === "tree";

const split = (shape: string) => shape.split("|") as [string, string, string];

function wintryShape(shape: string): Sculpture {
  // A key such as "a|b|mature|snowy" splits into the look and an empty string, a key without the
  // ending into the look alone. That is why the test is for undefined: the empty string would
  // count as false.
  const [look, isSnowy] = shape.split("|snowy");
  const thing = nodeShape(...split(look!));
  return isSnowy === undefined ? thing : thing.snowed();
}

/** What somebody drops at sea floats: nobody would find it on the bottom. */
const AFLOAT_M = -0.08;

/** What can be gathered, picked up or chased off. */
export class Things {
  readonly group = new Group();
  readonly #paint = paint({ givesWay: true, isSlender: true, inShade: true });
  readonly #nodeShapes = new ShapeStore(wintryShape);
  readonly #lootShapes = new ShapeStore((shape) => lootShape(...(shape.split("|") as [string, string])));
  readonly #animalShapes = new ShapeStore((shape) => ANIMALS[shape]?.());
  readonly #nodeCopies = new Instances(this.#paint, this.#nodeShapes.get);
  /**
   * The key is the number of lit lights, with "far " before it where the player's level is too
   * low: "far 4" builds four silver ones.
   */
  readonly #lightShapes = new ShapeStore((shape) =>
    gatherLights(Number(shape.replace("far ", "")), shape.startsWith("far")),
  );
  readonly #lightCopies = new Instances(this.#paint, this.#lightShapes.get);
  readonly #ringShapes = new ShapeStore((shape) => gatherRing(shape === "far"));
  readonly #ringCopies = new Instances(this.#paint, this.#ringShapes.get);
  readonly #lootCopies = new Instances(this.#paint, this.#lootShapes.get);
  readonly #animalCopies = new Instances(this.#paint, this.#animalShapes.get);
  readonly #chips = new Chips();
  readonly #snowAt: (x: number, z: number) => number;
  nodes: readonly FrameNode[] = [];
  /** What of that could be in the way of the eye. */
  bulks: readonly Bulk[] = [];
  loot: readonly Loot[] = [];
  #animals: readonly Animal[] = [];
  /** Of the player: what asks for more has no gold around it. */
  #level = 1;
  #own = "";
  /** By the air's clock. */
  #ownWorkAt = Number.NaN;

  constructor(snowAt: (x: number, z: number) => number) {
    this.#snowAt = snowAt;
    this.group.add(
      this.#nodeCopies.group,
      this.#lightCopies.group,
      this.#ringCopies.group,
      this.#lootCopies.group,
      this.#animalCopies.group,
      this.#chips.group,
    );
  }

  /** What throws a shadow. */
  get solid(): Group {
    return this.#nodeCopies.group;
  }

  /** Of oneself one knows it; of others one sees what they have just taken. */
  workOf(actor: FrameActor): FrameNode | null {
    // For the player the answer ends here even when idle, since facedNode gives null to anyone who
    // is not at work.
    if (actor.id === this.#own || actor.interacting) return facedNode(actor, this.nodes);
    // This covers others not marked as working, for as long as the chips remember their last load.
    // Once they walk, that load no longer tells what they do.
    const taken = actor.moving ? undefined : this.#chips.takenBy(actor.id);
    if (!taken) return null;
    return this.nodes.find(({ id, harvestable }) => harvestable && id === taken) ?? null;
  }

  update(frame: SceneFrame, heightAt: HeightAt): void {
    const { nodes, loot, critters, characterLevel, actors, followActor } = frame;
    this.#own = followActor;
    // The time is renewed with each frame that shows the player at work. A load told 1 second
    // after the last such frame can still fly to the player; one told 2 seconds after it cannot,
    // because the player is then left out of the actors.
    if (actors.some(({ id, interacting }) => interacting && id === followActor))
      this.#ownWorkAt = air.seconds.value;
    const hasRisen = characterLevel !== this.#level;
    this.#level = characterLevel;
    // A new level changes which lights are gold. If the frame brings nodes, placing them below
    // redraws the lights anyway, and the rings follow by themselves because animate places them on
    // each call. The level has to be stored before either happens.
    if (hasRisen && !nodes) this.#placeLights(this.nodes, heightAt);
    if (nodes) {
      // Anyone who stands by while a friend works has taken nothing.
      const isIdle = !(secondsSince(this.#ownWorkAt) < LATELY_S);
      this.#chips.update(nodes, isIdle ? actors.filter(({ id }) => id !== followActor) : actors);
      this.#placeNodes(nodes, heightAt);
    }
    if (loot) this.#placeLoot(loot, heightAt);
    if (critters) this.#placeAnimals(critters, heightAt);
  }

  /** All positions have changed, and the ground may have too. */
  shift(dx: number, dz: number, heightAt: HeightAt): void {
    // The chips keep positions of their own for flying pieces and their takers, so they have to
    // move by the same amount as the nodes, or pieces would fly from the old place.
    this.#chips.shift(dx, dz);
    this.#placeNodes(moved(this.nodes, dx, dz), heightAt);
    this.#placeLoot(moved(this.loot, dx, dz), heightAt);
    this.#placeAnimals(moved(this.#animals, dx, dz), heightAt);
  }

  animate(feet: { x: number; z: number }, heightAt: HeightAt): void {
    this.#placeRings(feet, heightAt);
    // The answer is still true once after the last shake, and that extra redraw brings the node
    // back to its full size. At other times the copies stay as placed.
    if (this.#chips.animate(heightAt)) this.#drawNodes(heightAt);
  }

  /** What of all that one runs into. */
  solids(origin: Readonly<Point>): SolidThing[] {
    return this.nodes.flatMap((node) => {
      const { x, z } = exactPlace(node, origin);
      // An empty list drops the node from the result, both for low stages and where solidNode
      // knows no solid for the source.
      return isLowStage(node.stage) ? [] : (solidNode(node.sourceId, x, z) ?? []);
    });
  }

  casters(): Caster[] {
    return this.nodes.map(({ resource, sourceName, stage, x, z }) => {
      // Only a tree that still has its trunk and crown gets the wide radius; a stump gets the same
      // as a rock or a reed bed.
      const isStanding = isTree({ resource, sourceName }) && stage !== "stump" && stage !== "depleted";
      return { x, z, radius: isStanding ? 1.4 : 0.7 };
    });
  }

  dispose(): void {
    for (const part of [
      this.#nodeCopies,
      this.#lightCopies,
      this.#ringCopies,
      this.#lootCopies,
      this.#animalCopies,
      this.#nodeShapes,
      this.#lightShapes,
      this.#ringShapes,
      this.#lootShapes,
      this.#animalShapes,
    ])
      part.dispose();
    // These bring their own paint and shapes, apart from the paint that the copies above share.
    this.#chips.dispose();
    this.#paint.dispose();
  }

  #placeNodes(nodes: readonly FrameNode[], heightAt: HeightAt): void {
    // Has to come first, since the drawing and the bulks below read the nodes from the field and
    // not from the argument.
    this.nodes = nodes;
    this.#placeLights(nodes, heightAt);
    this.#drawNodes(heightAt);
    // Bulks are taken from the unshaken size, so a blow does not change what counts as being in
    // the way.
    this.bulks = this.drawnNodes(heightAt).map((node) => bulkOf(node, KEEP_M, node.isTree));
  }

  /** Every place where one gathers with its mesh, where it stands. */
  drawnNodes(heightAt: HeightAt): (Drawn & { id: string; isTree: boolean })[] {
    return drawn(
      this.nodes.map((node) => this.#placedNode(node, heightAt)),
      this.#nodeShapes,
    );
  }

  #drawNodes(heightAt: HeightAt): void {
    this.#nodeCopies.place(
      this.nodes.map((node) => {
        const placed = this.#placedNode(node, heightAt);
        // The shake is multiplied in at drawing only and never stored, so blows cannot add up to a
        // lasting change of size.
        return { ...placed, scale: placed.scale * this.#chips.shakeOf(node.id) };
      }),
    );
  }

  /**
   * Turn and size follow from the id and the variant alone, so a node looks the same each time it
   * is placed. Variant 5 gives a turn of 9.5 plus the id's length and a size of 0.92 + 1 * 0.06 =
   * 0.98, which fullness then lowers: at 0.84 it comes to about 0.82.
   */
  #placedNode(node: FrameNode, heightAt: HeightAt) {
    const { resource, sourceName, stage, variant = 0, x, z, id } = node;
    return {
      id,
      isTree: isTree(node),
      shape: `${resource}|${sourceName}|${stage}${this.#snowAt(x, z) > SNOWY ? "|snowy" : ""}`,
      x,
      y: heightAt(x, z),
      z,
      turn: variant * 1.9 + id.length,
      scale: (0.92 + (variant % 4) * 0.06) * fullnessOf(node),
    };
  }

  #placeLights(nodes: readonly FrameNode[], heightAt: HeightAt): void {
    // Spent nodes get no lights, which sets them apart from a node that still has little left.
    const full = nodes.filter(({ harvestable }) => harvestable);
    this.#lightCopies.place(
      full.map((node) => ({
        shape: `${node.sourceLevel > this.#level ? "far " : ""}${lightsLeft(node)}`,
        x: node.x,
        y: heightAt(node.x, node.z),
        z: node.z,
      })),
    );
  }

  /** Rings open as one comes near. */
  #placeRings(feet: { x: number; z: number }, heightAt: HeightAt): void {
    const near: Placed[] = [];
    for (const { harvestable, sourceLevel, x, z } of this.nodes) {
      // The value is the distance walked inside the reach: 15 m away or more gives 0 and no ring,
      // 14 m gives a half-open one, and from 13 m inwards it is fully open.
      const scale = MathUtils.smoothstep(RINGS_REACH_M - Math.hypot(x - feet.x, z - feet.z), 0, RING_OPENS_M);
      if (!harvestable || scale === 0) continue;
      near.push({ shape: sourceLevel > this.#level ? "far" : "", x, y: heightAt(x, z), z, scale });
    }
    this.#ringCopies.place(near);
  }

  #placeLoot(loot: readonly Loot[], heightAt: HeightAt): void {
    // The height is written into the kept loot, so readers of the public list find an item where
    // it is drawn. Over a sea floor at -3 it lies at -0.08; on land at 2 it lies at 2.
    this.loot = loot.map((item) => ({ ...item, y: Math.max(AFLOAT_M, heightAt(item.x, item.z)) }));
    this.#lootCopies.place(this.loot.map(({ kind, key, x, y, z }) => ({ shape: `${kind}|${key}`, x, y, z })));
  }

  #placeAnimals(animals: readonly Animal[], heightAt: HeightAt): void {
    // Kept only for shift. The turn below comes from the last character of the id, so an animal
    // faces the same way after each placing; an empty id would give no number.
    this.#animals = animals;
    this.#animalCopies.place(
      animals.map(({ id, kind, x, z }) => ({
        shape: animalFor(kind),
        x,
        y: heightAt(x, z),
        z,
        turn: id.charCodeAt(id.length - 1),
      })),
    );
  }
}
