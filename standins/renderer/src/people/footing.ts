import { BufferAttribute, BufferGeometry, ShaderMaterial } from "three";
import { AIR_SHADER, air } from "../light/air";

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
    index.push(0, side + 1, ((side + 1) % sides) + 1);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(new Float32Array(position), 3));
  geometry.setAttribute("shade", new BufferAttribute(new Float32Array(shade), 1));
  geometry.setIndex(index);
  return geometry;
}

export function spotMaterial(): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { ...air },
    vertexShader: /* glsl */ `
      ${AIR_SHADER}
      attribute float shade;
      varying float dark;
      void main() {
        vec4 world = modelMatrix * (instanceMatrix * vec4(position, 1.0));
        dark = shade * (1.0 - hazeAt(world.xyz - cameraPosition));
        gl_Position = projectionMatrix * (viewMatrix * world);
      }`,
    fragmentShader: /* glsl */ `
      varying float dark;
      void main() { gl_FragColor = vec4(0.08, 0.1, 0.16, min(0.5, dark * 0.85)); }`,
    transparent: true,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -2,
    polygonOffsetUnits: -2,
  });
}
