/*
 * Keeps a stone arch with a moving sheet of light for each portal id it is given. `update` opens,
 * moves and removes doors, and writes each portal's state into uniforms that the light's shader
 * reads. The doors share their geometries and stone paint, but each has a light material of its
 * own. `nameAll` needs `update` first, which sets the heights and records it reads.
 */
import { Group, Mesh, ShaderMaterial, Shape, ShapeGeometry, type Vector3 } from "three";
import { INK } from "../buildings/parts";
import { air } from "../light/air";
import { noiseTexture } from "../light/noise";
import { paint } from "../light/paint";
import type { FramePortal } from "../records";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import type { Labels } from "./Labels";

/** The opening: straight sides up to the spring line, a round head above it. */
const HALF_WIDTH_M = 1.47;
const SPRING_M = 1.83;
const RISE_M = 1.7;
/** For so long before it closes a portal grows pale. */
const CLOSING_MS = 45_000;

interface Door {
  group: Group;
  light: Mesh<ShapeGeometry, ShaderMaterial>;
  portal: FramePortal;
}

/** Doors of light between homes and the world. */
export class Portals {
  readonly group = new Group();
  readonly #paint = paint({ givesWay: true });
  readonly #arch = archShape().geometry();
  readonly #opening = openingShape();
  readonly #doors = new Map<string, Door>();

  /** `now` is the time by which portals close. */
  update(
    portals: readonly FramePortal[],
    now: number,
    calm: boolean,
    heightAt: (x: number, z: number) => number,
  ): void {
    const present = new Set(portals.map(({ id }) => id));
    for (const portal of portals) {
      // A known id keeps its door and its material. Two entries with one id would share a door,
      // and the later would win.
      const door = this.#doors.get(portal.id) ?? this.#open(portal);
      door.portal = portal;
      door.group.position.set(portal.x, heightAt(portal.x, portal.z), portal.z);
      door.group.rotation.y = portal.angle;
      const { uniforms } = door.light.material;
      uniforms.focused!.value = portal.focused ? 1 : 0;
      uniforms.crossing!.value = portal.crossing;
      uniforms.pace!.value = calm ? 0.1 : 1;
      uniforms.isPublic!.value = portal.access === "public" ? 1 : 0;
      // It stays 1 until the last 45 seconds, then sinks to 0: with 9 seconds to go it is 0.2.
      // Without a closing time it is 1.
      uniforms.left!.value = portal.expiresAt
        ? Math.min(1, Math.max(0, (portal.expiresAt - now) / CLOSING_MS))
        : 1;
    }
    // Only the light's material goes with its door: the geometries and the stone paint still serve
    // the others. A Map may lose the current entry during its own loop.
    for (const [id, { group, light }] of this.#doors) {
      if (present.has(id)) continue;
      group.removeFromParent();
      light.material.dispose();
      this.#doors.delete(id);
    }
  }

  nameAll(labels: Labels, eye: Vector3): void {
    for (const { group, portal } of this.#doors.values()) {
      // The opening ends at 1.83 + 1.7 = 3.53 m, so the name hangs clear above it.
      if (portal.labelVisible)
        labels.hang(portal.label, portal.x, group.position.y + 3.9, portal.z, eye, true);
    }
  }

  dispose(): void {
    for (const { light } of this.#doors.values()) light.material.dispose();
    this.#arch.dispose();
    this.#opening.dispose();
    this.#paint.dispose();
  }

  #open(portal: FramePortal): Door {
    const light = new Mesh(this.#opening, portalLight());
    const group = new Group().add(new Mesh(this.#arch, this.#paint), light);
    // After the signs of `Marks`, which are drawn at 11.
    light.renderOrder = 12;
    const door = { group, light, portal };
    this.#doors.set(portal.id, door);
    this.group.add(group);
    return door;
  }
}

function archShape(): Sculpture {
  const arch = new Sculpture();
  const stone = { grain: 0.2 };
  // The inner faces lie at 1.67 - 0.22 = 1.45 m, 2 cm within the edge of the opening, so that no
  // gap shows beside the light.
  for (const side of [-1, 1]) {
    for (let course = 0; course < 4; course++) {
      arch.box(
        [0.44, 0.5, 0.52],
        [side * (HALF_WIDTH_M + 0.2), course * 0.48 - 0.1, 0],
        course % 2 ? INK.stone : 0xc9bfae,
        stone,
      );
    }
    arch.box([0.8, 0.5, 0.9], [side * (HALF_WIDTH_M + 0.2), -0.35, 0], INK.darkStone, stone);
  }
  const stones = 11;
  for (let step = 0; step < stones; step++) {
    // The half step puts each stone in the middle of its share: the sixth of 11 stands at 5.5 / 11
    // of the half circle, right at the crown.
    const angle = ((step + 0.5) / stones) * Math.PI;
    const at: Triple = [
      Math.cos(angle) * (HALF_WIDTH_M + 0.2),
      SPRING_M + Math.sin(angle) * (RISE_M + 0.2) - 0.24,
      0,
    ];
    arch.box([0.46, 0.54, 0.52], at, step % 2 ? 0xc9bfae : INK.stone, { ...stone, turn: [0, 0, angle] });
    if (step % 2) arch.ball([0.17, 0.17, 0.14], [at[0], at[1] + 0.2, 0.25], 0x9ff0e6, { glow: 1 }, 0);
  }
  return arch.rod(2.1, 0.4, [0, -0.36, 0], INK.darkStone, { grain: 0.14 }, 12);
}

function openingShape(): ShapeGeometry {
  const outline = new Shape().moveTo(-HALF_WIDTH_M, 0).lineTo(HALF_WIDTH_M, 0).lineTo(HALF_WIDTH_M, SPRING_M);
  // Begins at angle 0, where the last line ended, and runs over the top to the left side, from
  // where the shape closes itself.
  outline.absellipse(0, SPRING_M, HALF_WIDTH_M, RISE_M, 0, Math.PI);
  return new ShapeGeometry(outline, 14);
}

/**
 * A new material for each door, since focus, crossing and closing differ, while the clock is the
 * uniform shared with `air`. The shader measures from 1.7 m up and squeezes heights by 0.82: the
 * sides at 1.47 and the crown at 1.83 * 0.82 = 1.5 then count as about equally far out, and the
 * rim brightens evenly.
 */
function portalLight(): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: {
      seconds: air.seconds,
      noise: { value: noiseTexture() },
      focused: { value: 0 },
      crossing: { value: 0 },
      pace: { value: 1 },
      isPublic: { value: 0 },
      left: { value: 1 },
    },
    vertexShader: /* glsl */ `
      varying vec2 spot;
      void main() {
        spot = position.xy - vec2(0.0, 1.7);
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      uniform sampler2D noise;
      uniform float seconds, focused, crossing, pace, isPublic, left;
      varying vec2 spot;
      void main() {
        float far = length(spot * vec2(1.0, 0.82));
        float turn = atan(spot.y, spot.x) / 6.28318;
        float flow = texture2D(noise, vec2(turn * 2.0 + far * 0.3, far * 0.35 - seconds * 0.09 * pace)).r;
        float ring = 0.5 + 0.5 * sin(far * 22.0 - crossing * 30.0);
        // Everybody may come through a golden one, only friends through one of sea-green.
        vec3 deep = mix(vec3(0.16, 0.5, 0.58), vec3(0.6, 0.4, 0.16), isPublic);
        vec3 light = mix(vec3(0.74, 1.0, 0.93), vec3(1.0, 0.93, 0.7), isPublic);
        float closing = (1.0 - left) * (0.6 + 0.4 * sin(seconds * 5.0 * pace));
        float bright = smoothstep(0.35, 0.75, flow) + smoothstep(1.1, 1.55, far) * 0.7 + crossing * ring;
        gl_FragColor = vec4(mix(deep, light, clamp(bright, 0.0, 1.0)) * (1.0 + 0.22 * focused), (0.72 + 0.2 * focused) * (1.0 - 0.7 * closing));
      }`,
    transparent: true,
    depthWrite: false,
    side: 2,
  });
}
