import { SIGHT_LINE } from "@brindova/content/scenery/sight-line";
import { DoubleSide, FrontSide, ShaderMaterial } from "three";
import { AIR_SHADER, air, MOST_FRIENDS_LIT, MOST_THINNED } from "./air";

export interface PaintOptions {
  /** Both sides of leaves and sheets are seen. */
  twoSided?: boolean;
  /** 0..1; below 1 the thing is see-through. */
  opacity?: number;
  /** Smoke and spray: they thin out before the eye instead of filling the picture. */
  thins?: boolean;
  /** Rooms without a sky have their own even light. */
  indoors?: boolean;
  /** In a cave: a little light everywhere, warm lamplight around people, and mist in the distance. */
  lamplit?: boolean;
  /** A body with this many bones, of which two hold each point. */
  bones?: number;
  /** Big things that must not hide the followed person. */
  givesWay?: boolean;
  /** They have a trunk or a foot, and stay whole as long as that is no nearer to the eye than the person. */
  isSlender?: boolean;
  /** All of it above `cutAt` is cut off: a uniform, in metres over its foot. */
  isCut?: boolean;
  /** Whether trees and houses shade it. Large flat faces have too few corners for that. */
  inShade?: boolean;
  /** Whether the lamps around warm it at night. */
  byLamps?: boolean;
  /** Low plants sink into the ground right before the eye, where they would tower over the person that it looks at. */
  ducks?: boolean;
}

/**
 * The one material of nearly everything. Light and haze are worked out per corner, which suits flat faces and costs
 * next to nothing per pixel, so it is quick without a graphics card too.
 */
export function paint({
  twoSided = false,
  opacity = 1,
  thins = false,
  indoors = false,
  givesWay = false,
  isSlender = false,
  lamplit = false,
  bones = 0,
  isCut = false,
  inShade = !indoors && !givesWay && opacity === 1,
  byLamps = inShade,
  ducks = false,
}: PaintOptions = {}): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: {
      ...air,
      opacity: { value: opacity },
      tint: { value: [1, 1, 1] },
      ...(bones > 0 && { bones: { value: new Float32Array(bones * 16) } }),
      ...(isCut && { cutAt: { value: 0 } }),
    },
    defines: {
      ...(thins && { THINS: 1 }),
      ...(indoors && { INDOORS: 1 }),
      ...(givesWay && { GIVES_WAY: 1 }),
      ...(isSlender && { IS_SLENDER: 1 }),
      ...(inShade && { IN_SHADE: 1 }),
      ...(byLamps && { BY_LAMPS: 1 }),
      ...(lamplit && { LAMPLIT: 1 }),
      ...(bones > 0 && { BONES: bones }),
      ...(isCut && { IS_CUT: 1 }),
      ...(ducks && { DUCKS: 1 }),
    },
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    side: twoSided || isCut ? DoubleSide : FrontSide,
    transparent: opacity < 1,
    depthWrite: opacity === 1,
  });
}

/** Large pale things, such as sails, would shine a bright blue by moonlight. */
export function dimByNight({ uniforms }: ShaderMaterial): void {
  const night = air.lamps.value;
  uniforms.tint!.value = [1 - 0.3 * night, 1 - 0.36 * night, 1 - 0.4 * night];
}

const VERTEX = /* glsl */ `
${AIR_SHADER}
attribute vec4 color;
uniform vec3 tint;
#ifdef BONES
  attribute vec3 hold;
  uniform mat4 bones[BONES];
#endif
#ifdef LAMPLIT
  uniform vec3 viewTo, mist;
  uniform vec3 friends[${MOST_FRIENDS_LIT}];
#endif
varying vec3 seen;
#ifdef THINS
  varying float thick;
#endif
#ifdef IS_CUT
  varying float rise;
  varying vec3 within;
#endif
#if defined(GIVES_WAY) || defined(DUCKS)
  uniform float viewWidth;
#endif
#ifdef GIVES_WAY
  #ifndef LAMPLIT
    uniform vec3 viewTo;
  #endif
  /** Where it is, and whether it may be in the way; below 0 how far the haze has swallowed it. */
  varying vec4 place;
  /** Metres above the height at which it turns into a veil. */
  varying float overCut;
  uniform vec4 thinned[${MOST_THINNED}];
  /** No building and no tree is wider from its middle, in metres. */
  const float WIDEST = 9.0;

  /** Whether a whole thing can be in the way at all: few are, and only their pixels are looked at one by one. */
  float mayHide(vec2 middle) {
    vec2 way = viewTo.xz - cameraPosition.xz;
    vec2 off = middle - cameraPosition.xz;
    return distance(off, way * clamp(dot(off, way) / max(0.01, dot(way, way)), 0.0, 1.0)) < WIDEST ? 1.0 : 0.0;
  }

  #ifdef IS_SLENDER
    /** Whether it stands at the person's side, or behind them: no piece may be cut out of it there. */
    bool isBeside(vec2 middle) {
      vec2 way = viewTo.xz - cameraPosition.xz;
      return dot(middle - viewTo.xz, way) > -0.5 * length(way);
    }
  #endif

  /** Whether it gives way as a whole. What sinks stays closed on top. */
  bool givesWay(vec2 middle, inout float height) {
    for (int i = 0; i < ${MOST_THINNED}; i++) {
      vec2 off = abs(thinned[i].xy - middle);
      if (thinned[i].w > 0.0 && max(off.x, off.y) < 0.05) {
        if (thinned[i].w > 1.5) height = min(height, thinned[i].z);
        else overCut = height - thinned[i].z;
        return true;
      }
    }
    return false;
  }
#endif

// Without a graphics card every multiplication counts: matrices meet points, never each other.
void main() {
  vec4 world = vec4(position, 1.0);
  vec3 facing = normal;
  #ifdef BONES
    mat4 first = bones[int(hold.x)];
    world = first * world;
    facing = mat3(first) * facing;
    if (hold.z < 0.99) {
      mat4 second = bones[int(hold.y)];
      world = mix(second * vec4(position, 1.0), world, hold.z);
      facing = mix(mat3(second) * normal, facing, hold.z);
    }
  #endif
  #ifdef USE_INSTANCING
    world = instanceMatrix * world;
    facing = mat3(instanceMatrix) * facing;
  #endif
  world = modelMatrix * world;
  facing = normalize(mat3(modelMatrix) * facing);
  if (color.a > 0.0) {
    float gust = sin(seconds * 1.3 + world.x * 0.5 + world.z * 0.4) + 0.5 * sin(seconds * 3.1 + world.x * 2.0);
    world.xz += color.a * gust * vec2(0.09, 0.05);
  }
  vec3 base = color.rgb * tint;
  #ifdef USE_INSTANCING_COLOR
    base *= instanceColor;
  #endif
  #ifdef INDOORS
    float up = facing.y * 0.5 + 0.5;
    float side = max(0.0, dot(facing, vec3(0.35, 0.45, 0.82)));
    vec3 byDay = mix(vec3(0.46, 0.42, 0.42), vec3(0.86, 0.82, 0.76), up) + vec3(0.24, 0.22, 0.18) * side;
    vec3 glow = base * max(0.0, -color.a) * 0.6;
    #ifdef LAMPLIT
      vec3 away = world.xyz - viewTo;
      float own = dot(away, away);
      // Lamps that are near each other shine no brighter: a crowd would be dazzled.
      float nearest = own;
      for (int i = 0; i < ${MOST_FRIENDS_LIT}; i++) {
        vec3 off = world.xyz - friends[i];
        nearest = min(nearest, dot(off, off));
      }
      vec3 light = byDay * (vec3(0.82, 0.84, 0.9) + vec3(0.6, 0.42, 0.18) * exp(-nearest * 0.03));
      seen = mix(base * light + glow, mist, smoothstep(14.0, 42.0, sqrt(own)));
    #else
      vec3 atNight = mix(vec3(0.3, 0.27, 0.34), vec3(0.6, 0.5, 0.46), up) + vec3(0.24, 0.16, 0.08) * side;
      // The fire on the hearth of a house.
      vec3 toHearth = vec3(0.3, 50.7, -3.2) - world.xyz;
      float warmth = exp(-dot(toHearth, toHearth) * 0.05) * (0.94 + 0.06 * sin(seconds * 7.0));
      vec3 light = mix(byDay, atNight, lamps) + vec3(0.62, 0.34, 0.12) * warmth * (0.4 + 0.6 * lamps);
      seen = base * light + glow;
    #endif
    // Panes of windows.
    if (color.a < -1.5) seen = mix(horizon, zenith, 0.3);
  #else
    vec3 glow = base * max(0.0, -color.a) * (0.15 + lamps * 0.5);
    vec3 fromEye = world.xyz - cameraPosition;
    float foot = modelMatrix[3].y;
    #ifdef USE_INSTANCING
      foot += instanceMatrix[3].y;
    #endif
    float high = max(0.0, world.y - foot);
    #ifdef IS_CUT
      rise = high;
      // Daylight falls in through the open top, and at night a fire burns.
      within = base * (lightOn(vec3(0.0, 1.0, 0.0), 0.45) + vec3(0.6, 0.36, 0.14) * lamps);
    #endif
    float sun = 1.0;
    #ifdef IN_SHADE
      sun = sunAt(world.xyz, high);
    #endif
    seen = base * lightOn(facing, sun) + glow;
    #ifdef BY_LAMPS
      if (lamps > 0.05) seen += base * vec3(0.9, 0.56, 0.24) * (lamplightAt(world.xyz, high) * lamps * (1.0 - 0.6 * max(0.0, facing.y) * min(1.0, high * 0.4)));
    #endif
    #ifdef THINS
      thick = smoothstep(6.0, 22.0, length(fromEye));
    #endif
    float haze = hazeAt(fromEye);
    if (haze > 0.0) seen = mix(seen, skyTowards(fromEye), haze);
  #endif
  #ifdef GIVES_WAY
    overCut = 0.0;
    #ifdef USE_INSTANCING
      vec2 middle = instanceMatrix[3].xz + modelMatrix[3].xz;
      place = vec4(world.xyz, viewWidth > 0.0 ? mayHide(middle) : 0.0);
      #ifndef INDOORS
        if (place.w > 0.0 && !givesWay(middle, world.y)) {
          #ifdef IS_SLENDER
            if (isBeside(middle)) place.w = 0.0;
          #endif
        }
        if (haze > 0.5) place.w = -haze;
      #endif
    #else
      place = vec4(world.xyz, viewWidth > 0.0 ? 1.0 : 0.0);
      if (viewWidth > 0.0) givesWay(modelMatrix[3].xz, world.y);
    #endif
  #endif
  #ifdef DUCKS
    if (viewWidth > 0.0) world.y -= 1.0 - smoothstep(2.0, 6.0, distance(world.xyz, cameraPosition));
  #endif
  gl_Position = projectionMatrix * (viewMatrix * world);
}
`;

const FRAGMENT = /* glsl */ `
uniform float opacity;
varying vec3 seen;
#ifdef THINS
  varying float thick;
#endif
#ifdef GIVES_WAY
  uniform float viewWidth;
  uniform vec3 viewTo;
  varying vec4 place;
  varying float overCut;

  /** An even pattern of all shades between 0 and 1, one for each pixel. */
  float grain() {
    return fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
  }
#endif
#ifdef IS_CUT
  uniform float cutAt;
  varying float rise;
  varying vec3 within;
#endif
void main() {
  vec3 colour = seen;
  #ifdef IS_CUT
    if (rise > cutAt) discard;
    // Through the open top one sees the walls from within.
    if (!gl_FrontFacing) colour = within;
  #endif
  #ifdef GIVES_WAY
    // Far things thin out into whatever sky is behind them.
    if (place.w < -0.5 && -2.0 * place.w - 1.0 > grain()) discard;
    if (overCut > 0.0 && grain() > mix(1.0, 0.25, min(1.0, overCut * 0.8))) discard;
    // Most of what is seen is the ground, which never hides anybody.
    if (place.w > 0.0 && place.y > viewTo.y - ${SIGHT_LINE.belowM}) {
      vec3 way = viewTo - cameraPosition;
      float along = dot(place.xyz - cameraPosition, way) / dot(way, way);
      // As wide on the screen wherever it is, so that no more opens than hides the person.
      float off = length(place.xyz - cameraPosition - way * clamp(along, 0.0, 1.0)) / (viewWidth * max(${SIGHT_LINE.nearest}, along));
      #ifdef IS_CUT
        // Whoever leans against a wall from within must not vanish behind it.
        const float end = 1.0;
      #else
        const float end = ${SIGHT_LINE.end};
      #endif
      if (along < end && off < ${SIGHT_LINE.clear}) discard;
      // A rim, as on a thing that was cut with care.
      if (along < end && off < ${SIGHT_LINE.clear * 1.07}) colour *= 0.7;
    }
  #endif
  #ifdef THINS
    gl_FragColor = vec4(colour, opacity * thick);
  #else
    gl_FragColor = vec4(colour, opacity);
  #endif
}
`;
