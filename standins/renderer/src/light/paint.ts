import { DoubleSide, FrontSide, ShaderMaterial } from "three";
import { AIR_SHADER, air } from "./air";

export interface PaintOptions {
  /** Both sides of leaves and sheets are seen. */
  twoSided?: boolean;
  /** 0..1; below 1 the thing is see-through. */
  opacity?: number;
  /** Rooms without a sky have their own even light. */
  indoors?: boolean;
  /** Light comes from the followed person only, as from a lamp in a dark place. */
  lamplit?: boolean;
  /** Big things that must not hide the followed person. */
  givesWay?: boolean;
}

/**
 * The one material of nearly everything. Light and haze are worked out per corner, which suits flat faces and costs
 * next to nothing per pixel, so it is quick without a graphics card too.
 */
export function paint({
  twoSided = false,
  opacity = 1,
  indoors = false,
  givesWay = false,
  lamplit = false,
}: PaintOptions = {}): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { ...air, opacity: { value: opacity }, tint: { value: [1, 1, 1] } },
    defines: {
      ...(indoors && { INDOORS: 1 }),
      ...(givesWay && { GIVES_WAY: 1 }),
      ...(lamplit && { LAMPLIT: 1 }),
    },
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    side: twoSided ? DoubleSide : FrontSide,
    transparent: opacity < 1,
    depthWrite: opacity === 1,
  });
}

const VERTEX = /* glsl */ `
${AIR_SHADER}
#include <skinning_pars_vertex>
attribute vec4 color;
uniform vec3 tint;
#ifdef LAMPLIT
  uniform vec3 viewTo;
#endif
varying vec3 seen;
#ifdef GIVES_WAY
  varying vec3 place;
#endif

void main() {
  vec3 transformed = position;
  vec3 objectNormal = normal;
  #include <skinbase_vertex>
  #include <skinnormal_vertex>
  #include <skinning_vertex>
  mat4 stand = modelMatrix;
  #ifdef USE_INSTANCING
    stand = modelMatrix * instanceMatrix;
  #endif
  vec4 world = stand * vec4(transformed, 1.0);
  float sway = max(0.0, color.a);
  float gust = sin(seconds * 1.3 + stand[3].x * 0.7 + stand[3].z * 0.5) + 0.5 * sin(seconds * 3.1 + world.x * 2.0);
  world.xz += sway * gust * vec2(0.09, 0.05);
  vec3 facing = normalize(mat3(stand) * objectNormal);
  vec3 base = color.rgb * tint;
  #ifdef USE_INSTANCING_COLOR
    base *= instanceColor;
  #endif
  #ifdef INDOORS
    vec3 light = vec3(0.62, 0.57, 0.53) + vec3(0.26, 0.22, 0.16) * facing.y + vec3(0.2, 0.17, 0.12) * max(0.0, dot(facing, vec3(0.35, 0.45, 0.82)));
    vec3 glow = base * max(0.0, -color.a) * 0.6;
    #ifdef LAMPLIT
      vec3 away = world.xyz - viewTo;
      light *= vec3(0.34, 0.38, 0.5) + vec3(1.05, 0.86, 0.6) * exp(-dot(away, away) * 0.022);
      glow *= 1.3;
    #endif
    seen = base * light + glow;
  #else
    vec3 glow = base * max(0.0, -color.a) * (0.15 + lamps * 1.1);
    vec3 fromEye = world.xyz - cameraPosition;
    seen = mix(base * lightOn(facing) + glow, horizonTowards(fromEye), hazeAt(fromEye));
  #endif
  #ifdef GIVES_WAY
    place = world.xyz;
  #endif
  gl_Position = projectionMatrix * viewMatrix * world;
}
`;

const FRAGMENT = /* glsl */ `
uniform float opacity;
varying vec3 seen;
#ifdef GIVES_WAY
  uniform float viewWidth;
  uniform vec3 viewTo;
  varying vec3 place;
#endif
void main() {
  #ifdef GIVES_WAY
    if (viewWidth > 0.0) {
      vec3 way = viewTo - cameraPosition;
      float along = dot(place - cameraPosition, way) / dot(way, way);
      float off = length(place - cameraPosition - way * clamp(along, 0.0, 1.0)) / viewWidth;
      float grain = fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
      if (along < 0.97 && place.y > viewTo.y - 0.6 && off < 0.72 + 0.28 * grain) discard;
    }
  #endif
  gl_FragColor = vec4(seen, opacity);
}
`;
