import { CylinderGeometry, GreaterDepth, Group, Mesh, RingGeometry } from "three";
import { footOf } from "../buildings/floors";
import { INK } from "../buildings/parts";
import { projectSite } from "../buildings/projectSite";
import { buildingShape, buildingSite } from "../buildings/templates";
import { canvas, hull } from "../buildings/works";
import { air } from "../light/air";
import { dimByNight, paint } from "../light/paint";
import { shine } from "../light/shine";
import type { FrameStructure, HomeProjectFittings, PavilionLayout, SceneFrame, Spot } from "../records";
import { type Drawn, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";

const OVER_SEA = 11;
/** How high a column of light is over what is sought. It counts as nearer to the eye, so that this does not hide it. */
const COLUMN_M = 7;
const COLUMN = { high: COLUMN_M, nearerM: 3.5 };

/** How strong a column of light is at a height, and where it shows through a house: not before the door. */
const RISING = "(1.0 - up) * (0.8 + 0.2 * sin(seconds * 3.0))";
const RISING_THROUGH = `${RISING} * smoothstep(0.2, 0.32, up)`;

/** Signs that are only there for the player: where a walk ends, what is sought, what would be built. */
export class Marks {
  readonly group = new Group();
  readonly #goal = new Mesh(new RingGeometry(0.42, 0.56, 28).rotateX(-Math.PI / 2), shine(0xfff2c4, 0.85));
  readonly #focus = new Mesh(
    new CylinderGeometry(0.55, 0.9, COLUMN_M, 18, 1, true).translate(0, COLUMN_M / 2, 0),
    shine(0xffdf8a, 0.5, { ...COLUMN, fade: RISING }),
  );
  /** What of it lies behind a house: faint, so that nobody takes it for a part of that. */
  readonly #hiddenFocus = new Mesh(
    this.#focus.geometry,
    shine(0xffdf8a, 0.3, { ...COLUMN, fade: RISING_THROUGH }),
  );
  /** Of a Pavilion that is about to be built. */
  #layout: PavilionLayout | undefined;
  readonly #shapes = new ShapeStore((shape) => ghostShape(shape, this.#layout));
  readonly #allowed = paint({ opacity: 0.62 });
  readonly #refused = paint({ opacity: 0.62 });
  readonly #planned = paint({ opacity: 0.5 });
  readonly #sails = paint({ givesWay: true, inShade: true });
  readonly #ghost = new Mesh(undefined, this.#allowed);
  readonly #plan = new Mesh(undefined, this.#planned);
  /** Drawn first and not seen: of a see-through building one sees only the near side, so that its door is no riddle. */
  readonly #nearSide = paint({ opacity: 0.62 });
  readonly #ghostSide = new Mesh(undefined, this.#nearSide);
  readonly #planSide = new Mesh(undefined, this.#nearSide);
  readonly #cutter = new Mesh(cutterShape().geometry(), this.#sails);

  constructor() {
    this.#allowed.uniforms.tint!.value = [0.75, 1.25, 0.85];
    this.#refused.uniforms.tint!.value = [1.45, 0.6, 0.55];
    this.#planned.uniforms.tint!.value = [0.8, 1.05, 1.4];
    this.#hiddenFocus.material.depthFunc = GreaterDepth;
    this.#focus.add(this.#hiddenFocus);
    // After the sea, which would wipe out what is see-through before it.
    for (const sign of [this.#goal, this.#focus, this.#hiddenFocus, this.#ghost, this.#plan])
      sign.renderOrder = OVER_SEA;
    this.#nearSide.colorWrite = false;
    this.#nearSide.depthWrite = true;
    this.#ghostSide.renderOrder = this.#planSide.renderOrder = OVER_SEA - 0.5;
    this.#ghost.add(this.#ghostSide);
    this.#plan.add(this.#planSide);
    this.group.add(this.#goal, this.#focus, this.#ghost, this.#plan, this.#cutter);
  }

  /** `floor` is where the scene's heights begin. */
  update(
    frame: SceneFrame,
    sought: { x: number; z: number } | undefined,
    floor: number,
    heightAt: (x: number, z: number) => number,
  ): void {
    const outdoors = !frame.inCabin && !frame.inMaze && !frame.inObservatory && !frame.inPassage;
    const { walkDest, preview, homeProjectPlan: plan, cutterBerth } = frame;
    place(
      this.#goal,
      walkDest && {
        ...walkDest,
        y: outdoors ? Math.max(0, heightAt(walkDest.x, walkDest.z)) : floorHeight(walkDest, floor),
      },
      0.07,
    );
    place(
      this.#focus,
      outdoors && sought ? { ...sought, y: Math.max(0, heightAt(sought.x, sought.z)) } : null,
    );

    this.#ghost.visible = outdoors && preview !== null;
    if (preview) {
      this.#ghost.material = preview.valid ? this.#allowed : this.#refused;
      this.#layout = preview.pavilion?.layout;
      this.#ghost.geometry = this.#shapes.get(preview.templateId) ?? this.#ghost.geometry;
      this.#ghost.position.set(preview.x, footOf(preview, heightAt) + 0.06, preview.z);
      this.#ghost.rotation.y = (-preview.rotation * Math.PI) / 180;
    }
    this.#plan.visible = outdoors && plan !== null;
    if (plan) {
      this.#plan.geometry = this.#shapes.get(planKey(plan)) ?? this.#plan.geometry;
      this.#plan.position.set(plan.x, footOf(plan, heightAt), plan.z);
      this.#plan.rotation.y = (-plan.rotation * Math.PI) / 180;
    }
    this.#ghostSide.geometry = this.#ghost.geometry;
    this.#planSide.geometry = this.#plan.geometry;
    place(this.#cutter, outdoors ? cutterBerth : null);
    if (cutterBerth) this.#cutter.rotation.y = cutterBerth.yaw;
  }

  /** The boat at its berth. */
  get cutter(): Drawn | null {
    const { visible, geometry: mesh, position, rotation } = this.#cutter;
    const { x, y, z } = position;
    return visible ? { mesh, x, y, z, turn: rotation.y } : null;
  }

  animate(): void {
    const beat = air.seconds.value;
    dimByNight(this.#sails);
    const size = 1 + 0.12 * Math.sin(beat * 4);
    this.#goal.scale.set(size, 1, size);
    this.#cutter.rotation.z = 0.03 * Math.sin(beat * 0.9);
    this.#cutter.rotation.x = 0.015 * Math.sin(beat * 1.3);
  }

  dispose(): void {
    this.#shapes.dispose();
    for (const mesh of [this.#goal, this.#focus, this.#cutter]) mesh.geometry.dispose();
    for (const material of [
      this.#goal.material,
      this.#focus.material,
      this.#hiddenFocus.material,
      this.#allowed,
      this.#refused,
      this.#planned,
      this.#nearSide,
      this.#sails,
    ]) {
      material.dispose();
    }
  }
}

function place(mesh: Mesh, spot: Spot | null | undefined, up = 0): void {
  mesh.visible = Boolean(spot);
  if (spot) mesh.position.set(spot.x, spot.y + up, spot.z);
}

/** In the observatory a goal's height already counts from the sea, elsewhere from the floor. */
const floorHeight = ({ y }: Spot, floor: number) => (y < floor ? floor + y : y);

const planKey = ({
  templateId,
  fitted,
  fittedExpansion = [],
}: HomeProjectFittings & { templateId: string }) => `${templateId} ${fitted} ${fittedExpansion.join("+")}`;

/** A template by its name; with a number behind it the site with that many parts fitted, and with those of its court. */
function ghostShape(shape: string, layout: PavilionLayout | undefined): Sculpture | null {
  const [templateId = "", parts, expansion] = shape.split(" ");
  if (parts !== undefined)
    return projectSite(templateId, Number(parts), expansion ? expansion.split("+") : []);
  const sample = {
    id: "",
    templateId,
    x: 0,
    y: 0,
    z: 0,
    rotation: 0,
    complete: true,
    stage: 3,
    tier: 1,
    ...(templateId === "PAVILION" && layout && { pavilion: { layout, tier: 1 } }),
  } as FrameStructure;
  return buildingShape(sample) ?? buildingSite({ templateId, stage: 1 });
}

/** The crew's sailing boat, its deck a little over the water. */
function cutterShape(): Sculpture {
  const boat = new Sculpture().with(hull(9.4, 0xf0e2c4, INK.coral), [0, -0.28, 0]);
  // Where the mast has a joint it ends when all above the hull gives way before the eye.
  boat
    .rod(0.13, 1.1, [0, 0.4, -0.6], INK.timber, {}, 7, 0.94)
    .rod(0.122, 6.3, [0, 1.5, -0.6], INK.timber, {}, 7, 0.64)
    .rod(0.08, 4.2, [0, 1.7, -0.6], INK.timber, { turn: [Math.PI / 2, 0, 0] }, 6);
  const sail = [
    [0.02, 7.3, -0.55],
    [0.02, 1.9, -0.5],
    [0.55, 1.9, 3.4],
  ] as const;
  boat.with(canvas(sail, INK.sail));
  const jib = [
    [0, 6.4, -0.65],
    [0.4, 1.5, -0.9],
    [0, 1.5, -4.3],
  ] as const;
  boat.with(canvas(jib, INK.coral));
  for (const z of [-0.3, 0.65, 1.6, 2.55]) boat.box([2.3, 0.12, 0.38], [0, 0.72, z], INK.timber);
  return boat;
}
