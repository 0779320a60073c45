import { Color, Vector2, Vector3 } from "three";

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
};

export const AIR_SHADER = /* glsl */ `
uniform vec2 sunHeading;
uniform vec3 sunDirection, sunLight, skyLight, groundLight, zenith, horizon, horizonBySun;
uniform float lamps, hazeNear, hazeFar, seconds;

vec3 horizonTowards(vec3 view) {
  vec2 level = view.xz + 1e-5;
  float toSun = max(0.0, dot(level, sunHeading) * inversesqrt(dot(level, level)));
  return mix(horizon, horizonBySun, toSun * toSun * toSun);
}

vec3 lightOn(vec3 normal) {
  vec3 ambient = mix(groundLight, skyLight, normal.y * 0.35 + 0.65);
  return ambient + sunLight * max(0.0, dot(normal, sunDirection) * 0.74 + 0.26);
}

float hazeAt(vec3 fromEye) {
  float far = clamp((length(fromEye.xz) - hazeNear) / (hazeFar - hazeNear), 0.0, 1.0);
  return far * far * (3.0 - 2.0 * far);
}
`;
