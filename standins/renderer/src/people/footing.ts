/*
 * Gives the disc and the material for the shadow under a person, with a coloured ring for an
 * affinity. `softSpot` stores a shade of 1 in the middle and 0 at the rim; `spotMaterial` reads it
 * both as darkness and, turned round, as the distance from the middle. The instance colour inks
 * the ring.
 */
import { BufferAttribute, BufferGeometry, Color, ShaderMaterial } from "three";
import { AIR_SHADER, air } from "../light/air";

/** What people are drawn to has a colour; it lies around their feet. */
// biome-ignore format: a row a line
export const AFFINITY_INKS: Readonly<Record<string, Color>> = {
  Grove: new Color(0.62, 0.9, 0.5), Gale: new Color(0.75, 0.9, 1), Glow: new Color(1, 0.82, 0.45),
  Tide: new Color(0.4, 0.86, 0.9), Stone: new Color(0.87, 0.74, 0.64),
};
/**
 * Black stands for no ring: the shader leaves it out when red, green and blue sum to less than
 * 0.01.
 */
export const NO_INK = new Color(0, 0, 0);

/** A flat round spot of shade with a soft rim, one metre in radius. */
export function softSpot(): BufferGeometry {
  const sides = 14;
  const position = [0, 0, 0];
  const shade = [1];
  const index: number[] = [];
  for (let side = 0; side < sides; side++) {
    const angle = (side / sides) * Math.PI * 2;
    position.push(Math.sin(angle), 0, Math.cos(angle));
    shade.push(0);
    // A fan around point 0, wound to face up. The remainder closes it: side 13 joins point 14 to
    // point 1.
    index.push(0, side + 1, ((side + 1) % sides) + 1);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(new Float32Array(position), 3));
  geometry.setAttribute("shade", new BufferAttribute(new Float32Array(shade), 1));
  geometry.setIndex(index);
  return geometry;
}

/**
 * The ring is full between 0.76 and 0.84 of the radius. The offset draws the spot slightly nearer,
 * so that the ground it lies on does not swallow it.
 */
export function spotMaterial(): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { ...air },
    vertexShader: /* glsl */ `
      ${AIR_SHADER}
      attribute float shade;
      varying float dark, rim;
      varying vec3 ink;
      void main() {
        rim = 1.0 - shade;
        ink = instanceColor;
        vec4 world = modelMatrix * (instanceMatrix * vec4(position, 1.0));
        dark = shade * (1.0 - hazeAt(world.xyz - cameraPosition));
        gl_Position = projectionMatrix * (viewMatrix * world);
      }`,
    fragmentShader: /* glsl */ `
      varying float dark, rim;
      varying vec3 ink;
      void main() {
        float ring = smoothstep(0.68, 0.76, rim) * smoothstep(0.92, 0.84, rim) * step(0.01, ink.r + ink.g + ink.b);
        float shadow = min(0.5, dark * 0.85);
        gl_FragColor = vec4(mix(vec3(0.08, 0.1, 0.16), ink, ring), mix(shadow, 0.42, ring));
      }`,
    transparent: true,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -2,
    polygonOffsetUnits: -2,
  });
}
