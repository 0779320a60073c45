/*
 * Paints the sky on the inside of a small sphere that the vertex shader keeps around the eye and
 * at the farthest depth. The fragment shader begins with the haze-matched colour from the shared
 * air code, then lays sun or moon, stars and clouds over it in that order. All that changes with
 * the hour arrives through the uniforms of air, so nothing here has to be updated for each frame.
 */
import { BackSide, Mesh, ShaderMaterial, SphereGeometry } from "three";
import { AIR_SHADER, air } from "./air";
import { noiseTexture } from "./noise";

/** The dome above everything: sun or moon, slow clouds, stars. Its lower edge is the very colour of the haze. */
export class Sky {
  readonly mesh = new Mesh(
    new SphereGeometry(1, 24, 16),
    new ShaderMaterial({
      uniforms: { ...air, noise: { value: noiseTexture() } },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      side: BackSide,
      depthWrite: false,
    }),
  );

  constructor() {
    // The sphere's own bounds stay at the world's origin, while it is drawn around the eye.
    // Culling by them would make the sky vanish.
    this.mesh.frustumCulled = false;
    // Last of the solid things: only pixels that nothing covers are worked out.
    this.mesh.renderOrder = 5;
  }

  /**
   * The noise texture is shared with others and is left alone here; disposeNoise frees it.
   */
  dispose(): void {
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}

/**
 * The mat3 drops the camera's position, so nobody can come nearer to the dome. Writing w as z
 * gives a depth of 1 after the division, behind all else.
 */
const VERTEX = /* glsl */ `
varying vec3 view;
void main() {
  view = position;
  vec4 place = projectionMatrix * vec4(mat3(viewMatrix) * position, 1.0);
  gl_Position = place.xyww;
}
`;

/**
 * Stars come from a grid on a flat sheet overhead, where about one cell in 28 holds one. Clouds
 * are mixed in last and so hide them.
 */
const FRAGMENT = /* glsl */ `
${AIR_SHADER}
uniform sampler2D noise;
varying vec3 view;

void main() {
  vec3 look = normalize(view);
  float up = max(0.0, look.y);
  vec3 low = horizonTowards(look);
  vec3 colour = skyTowards(look);

  float toSun = max(0.0, dot(look, sunDirection));
  colour += sunLight * (pow(toSun, 900.0) * 3.0 + pow(toSun, 60.0) * 0.28 + pow(toSun, 7.0) * 0.14) * smoothstep(0.0, 0.16, look.y);

  if (lamps > 0.85 && up > 0.05) {
    vec2 grid = look.xz / (up + 0.6) * 70.0;
    vec2 cell = floor(grid);
    float chance = fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453);
    float spark = smoothstep(0.32, 0.05, length(fract(grid) - 0.5)) * step(0.965, chance);
    colour += spark * (lamps - 0.85) * 5.0 * up * (0.75 + 0.25 * sin(seconds * 2.0 + chance * 400.0));
  }

  if (up > 0.02) {
    vec2 sheet = look.xz / (up + 0.3) * 0.3 + vec2(seconds * 0.0006, seconds * 0.0002);
    float body = texture2D(noise, sheet).r * 0.64 + texture2D(noise, sheet * 2.7 + 0.3).r * 0.36;
    // Thin near the horizon: what the haze has swallowed there must not stand out against clouds.
    float cover = smoothstep(0.5, 0.66, body) * smoothstep(0.02, 0.1, up) * (0.45 + 0.45 * smoothstep(0.1, 0.4, up));
    float thick = smoothstep(0.6, 0.85, body);
    vec3 lit = mix(low, vec3(1.0), 0.35) * (skyLight + sunLight * 0.66);
    colour = mix(colour, mix(lit, lit * 0.88 + low * 0.05, thick) + sunLight * pow(toSun, 6.0) * 0.25, cover);
  }
  gl_FragColor = vec4(colour, 1.0);
}
`;
