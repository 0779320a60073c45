import { Group } from "three";
import type { Caster } from "../ground/GroundShade";
import { paint } from "../light/paint";
import type { FrameNode, SceneFrame, Spot } from "../records";
import { Instances, ShapeStore } from "../shapes/Instances";
import { ANIMALS, animalFor } from "./animals";
import { lootShape } from "./loot";
import { nodeLook, nodeShape } from "./nodes";

type Loot = Spot & { id: string; kind: string; key: string };

const split = (shape: string) => shape.split("|") as [string, string, string];

/** What can be gathered, picked up or chased off. */
export class Things {
  readonly group = new Group();
  readonly #paint = paint();
  readonly #nodeShapes = new ShapeStore((shape) => nodeShape(...split(shape)));
  readonly #lootShapes = new ShapeStore((shape) => lootShape(...(shape.split("|") as [string, string])));
  readonly #animalShapes = new ShapeStore((shape) => ANIMALS[shape]?.());
  readonly #nodeCopies = new Instances(this.#paint, this.#nodeShapes.get);
  readonly #lootCopies = new Instances(this.#paint, this.#lootShapes.get);
  readonly #animalCopies = new Instances(this.#paint, this.#animalShapes.get);
  nodes: readonly FrameNode[] = [];
  loot: readonly Loot[] = [];
  #focus = "";

  constructor() {
    this.group.add(this.#nodeCopies.group, this.#lootCopies.group, this.#animalCopies.group);
  }

  update(frame: SceneFrame, heightAt: (x: number, z: number) => number): void {
    if (frame.nodes || frame.resourceFocus !== this.#focus) {
      this.#focus = frame.resourceFocus;
      this.nodes = frame.nodes ?? this.nodes;
      this.#nodeCopies.place(
        this.nodes.map(({ resource, sourceName, stage, variant, x, z, id }) => ({
          shape: `${resource}|${sourceName}|${stage}`,
          x,
          y: heightAt(x, z),
          z,
          turn: (variant ?? 0) * 1.9 + id.length,
          scale: 0.92 + ((variant ?? 0) % 4) * 0.06,
        })),
      );
    }
    if (frame.loot) {
      this.loot = frame.loot;
      this.#lootCopies.place(
        frame.loot.map(({ kind, key, x, z }) => ({ shape: `${kind}|${key}`, x, y: heightAt(x, z), z })),
      );
    }
    if (frame.critters) {
      this.#animalCopies.place(
        frame.critters.map(({ id, kind, x, z }) => ({
          shape: animalFor(kind),
          x,
          y: heightAt(x, z),
          z,
          turn: id.charCodeAt(id.length - 1),
        })),
      );
    }
  }

  casters(): Caster[] {
    return this.nodes.flatMap(({ resource, sourceName, stage, x, z }) => {
      const isTree =
        nodeLook(resource, sourceName).form === "tree" && stage !== "stump" && stage !== "depleted";
      return [{ x, z, radius: isTree ? 1.4 : 0.7, height: isTree ? 3.4 : 0.7 }];
    });
  }

  dispose(): void {
    for (const copies of [this.#nodeCopies, this.#lootCopies, this.#animalCopies]) copies.dispose();
    for (const shapes of [this.#nodeShapes, this.#lootShapes, this.#animalShapes]) shapes.dispose();
    this.#paint.dispose();
  }
}
