import { Color, type Texture, Vector2, Vector3, Vector4 } from "three";

/** How many things can thin out at once. */
export const MOST_THINNED = 12;
/** How many besides the followed person have lamps in a cave. */
export const MOST_FRIENDS_LIT = 5;

/** What light, wind and haze are now. Every material shares these very records, so one change reaches them all. */
export const air = {
  sunDirection: { value: new Vector3(0.4, 0.8, 0.4) },
  /** The same, flat on the ground. */
  sunHeading: { value: new Vector2(0.7, 0.7) },
  sunLight: { value: new Color(1, 0.95, 0.85) },
  skyLight: { value: new Color(0.6, 0.68, 0.75) },
  groundLight: { value: new Color(0.42, 0.4, 0.38) },
  zenith: { value: new Color(0.3, 0.55, 0.8) },
  horizon: { value: new Color(0.8, 0.88, 0.9) },
  horizonBySun: { value: new Color(0.9, 0.9, 0.85) },
  /** 0 by day, 1 at night: how much lamps and windows shine. */
  lamps: { value: 0 },
  /** Metres from the eye where the haze begins and where it has swallowed everything. */
  hazeNear: { value: 60 },
  hazeFar: { value: 160 },
  seconds: { value: 0 },
  /** What stands between the eye and the followed person gives way within this many metres; 0 lets nothing through. */
  viewWidth: { value: 0 },
  viewTo: { value: new Vector3() },
  /** Where others are who light a cave. */
  friends: { value: Array.from({ length: MOST_FRIENDS_LIT }, () => new Vector3()) },
  /** What a cave fades into. */
  mist: { value: new Color() },
  /** What gives way as a whole: its x and z, the height above which nothing is left, and whether it is cut off there (1) or sinks (2). */
  thinned: { value: Array.from({ length: MOST_THINNED }, () => new Vector4()) },
  /** The shadows around the player, seen from above, and their place: the middle's x and z, and the side in metres. */
  shadeMap: { value: null as Texture | null },
  /** How far a shadow falls for each metre of height. */
  slant: { value: new Vector2() },
  shadeArea: { value: new Vector3(0, 0, 1) },
};

/** The air's clock begins anew each hour. */
export const secondsSince = (then: number): number => (air.seconds.value - then + 3600) % 3600;

export const AIR_SHADER = /* glsl */ `
uniform vec2 sunHeading;
uniform vec3 sunDirection, sunLight, skyLight, groundLight, zenith, horizon, horizonBySun;
uniform float lamps, hazeNear, hazeFar, seconds;

vec3 horizonTowards(vec3 view) {
  vec2 level = view.xz + 1e-5;
  float toSun = max(0.0, dot(level, sunHeading) * inversesqrt(dot(level, level)));
  return mix(horizon, horizonBySun, toSun * toSun * toSun);
}

/** The sky's own colour there: what the haze has swallowed cannot be told from it. */
vec3 skyTowards(vec3 view) {
  float level = 1.0 - max(0.0, normalize(view).y);
  return mix(zenith, horizonTowards(view), level * level * level);
}

vec3 lightOn(vec3 normal, float sun) {
  vec3 ambient = mix(groundLight, skyLight, normal.y * 0.5 + 0.5);
  return ambient * (0.72 + 0.28 * sun) + sunLight * (sun * max(0.0, dot(normal, sunDirection) * 0.74 + 0.26));
}

#if defined(IN_SHADE) || defined(BY_LAMPS)
  uniform sampler2D shadeMap;
  uniform vec3 shadeArea;
  uniform vec2 slant;

  /** How much lamplight reaches a point that is so high above the ground. */
  float lamplightAt(vec3 place, float high) {
    return texture2D(shadeMap, (place.xz - shadeArea.xy) / shadeArea.z + 0.5).b * exp(-0.3 * high);
  }

  /** How much of the sun reaches a point that is so high above the ground. */
  float sunAt(vec3 place, float high) {
    vec2 onMap = (place.xz + slant * high - shadeArea.xy) / shadeArea.z + 0.5;
    float thrower = texture2D(shadeMap, onMap).a * 24.0;
    return 1.0 - 0.85 * smoothstep(0.5, 1.3, thrower - high);
  }
#endif

/** How much of the sun comes through the drifting clouds. */
float sunThrough(sampler2D noise, vec2 spot) {
  float cloud = texture2D(noise, spot / 620.0 - seconds * vec2(0.0016, 0.0006)).r;
  return 1.0 - 0.32 * smoothstep(0.54, 0.7, cloud);
}

float hazeAt(vec3 fromEye) {
  float far = clamp((length(fromEye.xz) - hazeNear) / (hazeFar - hazeNear), 0.0, 1.0);
  return far * far * far * (4.0 - 3.0 * far);
}
`;
