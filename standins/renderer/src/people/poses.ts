import { MathUtils } from "three";

/** Turns in radians about x (forward and back), y and z. Left out: the bone stands as it was made. */
export type Turn = readonly [x: number, y: number, z: number];

export interface Pose {
  turns: Partial<Record<string, Turn>>;
  /** How the hips are moved, in metres. */
  hips: Turn;
}

/** `phase` runs in radians; one full turn is one cycle of the movement. */
export type Movement = (phase: number) => Pose;

/** Seconds that one cycle takes. */
export const CYCLE_SECONDS = {
  idle: 3.6,
  walk: 1.05,
  jog: 0.66,
  sprint: 0.52,
  crouch: 1.2,
  rise: 1,
  fall: 1,
  land: 1,
  swim: 1.5,
  tread: 1.8,
  sit: 3.8,
  lie: 4.6,
  operate: 1.3,
  tend: 1.1,
  strike: 0.7,
  throw: 1.15,
  impact: 1,
  dance: 1.1,
  greet: 2.4,
  foldArms: 4,
};

export type MovementName = keyof typeof CYCLE_SECONDS;

/** As shares of its cycle: when a thrown tool leaves the hand, strikes, comes off again and is caught. */
export const THROW = { leaves: 0.24, strikes: 0.54, turns: 0.62, caught: 0.92 };
/** The same of a blow with the tool in the hand. */
export const STRIKES_AT = 0.75;

/** Work begins with the arm going up. */
export const BEGINS_AT: Partial<Record<MovementName, number>> = { strike: 0.3, throw: 0 };

const { abs, sin, cos, PI, max } = Math;
const { smoothstep } = MathUtils;

/** Both arms or legs, the second one half a cycle later. */
function pair(name: string, turn: (phase: number, side: 1 | -1) => Turn, phase: number, offset = PI) {
  return { [`${name}_L`]: turn(phase, 1), [`${name}_R`]: turn(phase + offset, -1) };
}

const both = (name: string, x: number, y: number, z: number) => ({
  [`${name}_L`]: [x, y, z] as Turn,
  [`${name}_R`]: [x, -y, -z] as Turn,
});

function stride(
  swing: number,
  knee: number,
  arms: number,
  elbow: number,
  lean: number,
  bounce: number,
): Movement {
  return (phase) => ({
    hips: [0.012 * sin(phase), bounce * (cos(phase * 2) - 1) * 0.5, 0],
    turns: {
      Hips: [lean * 0.4, 0.1 * sin(phase), 0.03 * sin(phase)],
      Spine: [lean * 0.6, -0.1 * sin(phase), 0],
      Chest: [0.02, -0.09 * sin(phase), 0],
      Head: [-lean * 0.8, 0.06 * sin(phase), 0],
      ...pair("UpperLeg", (at) => [-swing * sin(at) - lean * 0.4, 0, 0], phase),
      ...pair("LowerLeg", (at) => [knee * (0.16 + max(0, cos(at)) ** 1.4), 0, 0], phase),
      ...pair("Foot", (at) => [0.3 * sin(at - 0.5), 0, 0], phase),
      ...pair("UpperArm", (at, side) => [arms * sin(at), 0, side * 0.1], phase),
      ...pair("LowerArm", (at) => [-elbow - arms * 0.3 * max(0, -sin(at)), 0, 0], phase),
    },
  });
}

const LEG_M = 0.85;

/** Breathes, and now and then leans on the other leg or looks aside; the feet stay where they are. */
const idle: Movement = (phase) => {
  const breath = sin(phase);
  const weight = lingering(sin(phase * 0.19));
  const glance = lingering(sin(phase * 0.31)) * lingering(sin(phase * 0.13));
  const aside = 0.035 * weight;
  const [left, right] = [max(0, -weight), max(0, weight)];
  return {
    hips: [aside, 0.004 * breath - 0.006 * abs(weight), 0],
    turns: {
      Spine: [0.012 * breath, 0.08 * glance, 0.03 * weight],
      Chest: [0.018 * breath, 0.12 * glance, 0],
      Head: [-0.02 * breath, 0.5 * glance, -0.03 * weight],
      UpperArm_L: [0.02 * breath - 0.06 * left, 0, 0.05],
      UpperArm_R: [0.02 * breath - 0.06 * right, 0, -0.05],
      ...both("LowerArm", -0.14 - 0.02 * breath, 0, 0),
      UpperLeg_L: [-0.12 * right, 0, 0.03 - aside / LEG_M],
      UpperLeg_R: [-0.12 * left, 0, -0.03 - aside / LEG_M],
      LowerLeg_L: [0.2 * right, 0, 0],
      LowerLeg_R: [0.2 * left, 0, 0],
    },
  };
};

/** Stays long at -1 and 1, and goes over quickly. */
function lingering(wave: number): number {
  return 2 * smoothstep(wave, -0.45, 0.45) - 1;
}

export const MOVEMENTS: Record<MovementName, Movement> = {
  idle,
  walk: stride(0.44, 0.75, 0.36, 0.2, 0.03, 0.035),
  jog: stride(0.78, 1.35, 0.72, 1.15, 0.16, 0.075),
  sprint: stride(1.0, 1.75, 0.98, 1.4, 0.3, 0.09),
  crouch: (phase) => {
    const step = stride(0.35, 0.5, 0.2, 0.5, 0.35, 0.02)(phase);
    return {
      hips: [0, -0.24, 0],
      turns: {
        ...step.turns,
        ...pair("UpperLeg", (at) => [-0.95 - 0.3 * sin(at), 0, 0], phase),
        ...pair("LowerLeg", (at) => [1.35 + 0.3 * max(0, cos(at)), 0, 0], phase),
      },
    };
  },
  rise: () => ({
    hips: [0, 0, 0],
    turns: {
      Spine: [-0.06, 0, 0],
      UpperLeg_L: [-0.95, 0, 0],
      LowerLeg_L: [1.3, 0, 0],
      UpperLeg_R: [0.2, 0, 0],
      LowerLeg_R: [0.5, 0, 0],
      ...both("UpperArm", -0.5, 0, 0.75),
      ...both("LowerArm", -0.6, 0, 0),
    },
  }),
  /** The feet reach for the ground. */
  fall: () => ({
    hips: [0, 0, 0],
    turns: {
      Spine: [0.1, 0, 0],
      UpperLeg_L: [-0.55, 0, 0],
      LowerLeg_L: [0.75, 0, 0],
      UpperLeg_R: [-0.2, 0, 0],
      LowerLeg_R: [0.4, 0, 0],
      ...both("Foot", 0.25, 0, 0),
      ...both("UpperArm", -0.25, 0, 0.95),
      ...both("LowerArm", -0.45, 0, 0),
    },
  }),
  land: () => ({
    hips: [0, -0.3, 0],
    turns: {
      Spine: [0.5, 0, 0],
      ...both("UpperLeg", -1.25, 0, 0.12),
      ...both("LowerLeg", 1.8, 0, 0),
      ...both("UpperArm", -0.5, 0, 0.5),
      ...both("LowerArm", -0.5, 0, 0),
    },
  }),
  /** Face down: the arms come forward over the water and pull back under it, one after the other. */
  swim: (phase) => ({
    hips: [0, -0.1 + 0.03 * sin(phase * 2), 0],
    turns: {
      Hips: [1.2, 0, 0.16 * sin(phase)],
      Chest: [-0.12, 0, 0],
      Head: [-0.85, 0.25 * sin(phase), 0],
      ...pair("UpperArm", (at, side) => [at % (PI * 2), 0, side * 0.3], phase),
      ...pair("LowerArm", (at) => [-0.15 - 0.9 * max(0, sin(at)), 0, 0], phase),
      ...pair("UpperLeg", (at) => [0.28 * sin(at * 2), 0, 0], phase),
      ...both("LowerLeg", 0.25, 0, 0),
      ...both("Foot", 0.7, 0, 0),
    },
  }),
  tread: (phase) => ({
    hips: [0, -0.2 + 0.04 * sin(phase), 0],
    turns: {
      Hips: [0.12, 0, 0],
      ...both("UpperArm", -0.5 + 0.25 * sin(phase), 0, 1.25 + 0.15 * cos(phase)),
      ...both("LowerArm", -0.35, 0.3 * sin(phase), 0),
      ...pair("UpperLeg", (at) => [-0.55 + 0.35 * sin(at), 0, 0.12], phase),
      ...pair("LowerLeg", (at) => [0.9 + 0.35 * cos(at), 0, 0], phase),
    },
  }),
  sit: (phase) => ({
    hips: [0, -0.46, 0],
    turns: {
      Chest: [0.02 * sin(phase), 0, 0],
      ...both("UpperLeg", -1.5, 0, 0.1),
      ...both("LowerLeg", 1.45, 0, 0),
      ...both("UpperArm", -0.4, 0, 0.06),
      ...both("LowerArm", -0.75, 0, 0),
    },
  }),
  /** On the back, head to the north. */
  lie: (phase) => ({
    hips: [0, -0.84, 0],
    turns: {
      Hips: [-PI / 2, 0, 0],
      Chest: [0.015 * sin(phase), 0, 0],
      Head: [0.16, 0.1, 0],
      ...both("UpperArm", -0.1, 0, 0.2),
      ...both("LowerArm", -0.9, 0.5, 0),
      ...both("UpperLeg", -0.04, 0, 0.05),
    },
  }),
  operate: (phase) => ({
    hips: [0, -0.03, 0],
    turns: {
      Spine: [0.16, 0, 0],
      Head: [0.16, 0, 0],
      UpperArm_L: [-1.0, 0, 0.1],
      LowerArm_L: [-0.75, 0, 0],
      UpperArm_R: [-1.05 + 0.3 * sin(phase * 2), 0, -0.1],
      LowerArm_R: [-0.8 - 0.35 * cos(phase * 2), 0, 0],
      ...both("UpperLeg", -0.08, 0, 0.06),
      ...both("LowerLeg", 0.14, 0, 0),
    },
  }),
  /** Stooping, with both hands in the soil. */
  tend: (phase) => ({
    hips: [0, -0.34, -0.06],
    turns: {
      Hips: [0.3, 0, 0],
      Spine: [0.55 + 0.06 * sin(phase), 0, 0],
      Head: [-0.3, 0, 0],
      UpperArm_L: [-0.7 + 0.25 * sin(phase), 0, 0.05],
      LowerArm_L: [-0.3, 0, 0],
      UpperArm_R: [-0.7 - 0.25 * sin(phase), 0, -0.05],
      LowerArm_R: [-0.3, 0, 0],
      UpperLeg_L: [-1.45, 0, 0.1],
      LowerLeg_L: [1.35, 0, 0],
      UpperLeg_R: [-0.95, 0, -0.1],
      LowerLeg_R: [1.5, 0, 0],
    },
  }),
  /** Both arms over the shoulder, and down on a tree, a rock or a beam. */
  strike: (phase) => {
    const lift = (0.5 + 0.5 * sin(phase)) ** 0.6;
    return {
      hips: [0, -0.1 + 0.05 * lift, 0],
      turns: {
        Hips: [0, 0.25 * lift, 0],
        Spine: [0.42 - 0.55 * lift, 0.2 * lift, 0],
        Head: [0.05 + 0.2 * lift, -0.4 * lift, 0],
        UpperArm_L: [-0.75 - 1.7 * lift, 0, -0.25],
        UpperArm_R: [-0.75 - 1.85 * lift, 0, 0.25],
        ...both("LowerArm", -0.25 - 0.85 * lift, 0, 0),
        UpperLeg_L: [-0.42, 0, 0.1],
        LowerLeg_L: [0.55, 0, 0],
        UpperLeg_R: [0.22, 0, -0.1],
        LowerLeg_R: [0.3, 0, 0],
      },
    };
  },
  /** Over the shoulder and far away; the hand stays out until the tool comes back. */
  throw: (phase) => {
    const share = (phase / (2 * PI)) % 1;
    const back = smoothstep(share, 0, 0.16) - smoothstep(share, 0.18, THROW.leaves);
    const out = smoothstep(share, 0.18, THROW.leaves) - smoothstep(share, THROW.caught, 1);
    return {
      hips: [0, -0.06, 0.05 * out - 0.04 * back],
      turns: {
        Hips: [0, -0.35 * back + 0.15 * out, 0],
        Spine: [0.16 * out - 0.16 * back, -0.3 * back + 0.2 * out, 0],
        Head: [0, 0.5 * back - 0.3 * out, 0],
        UpperArm_L: [-0.7 * back - 0.1 * out, 0, 0.3],
        LowerArm_L: [-0.5, 0, 0],
        UpperArm_R: [-0.2 - 2.5 * back - 1.3 * out, 0, -0.12],
        LowerArm_R: [-0.3 - 1.1 * back + 0.15 * out, 0, 0],
        UpperLeg_L: [-0.36, 0, 0.08],
        LowerLeg_L: [0.42, 0, 0],
        UpperLeg_R: [0.24, 0, -0.08],
        LowerLeg_R: [0.2, 0, 0],
      },
    };
  },
  impact: () => ({
    hips: [0, -0.06, -0.08],
    turns: {
      Spine: [-0.3, 0.2, 0],
      Head: [0.25, 0, 0],
      ...both("UpperArm", -0.5, 0, 0.7),
      ...both("LowerArm", -1.0, 0, 0),
      ...both("UpperLeg", -0.25, 0, 0.12),
      ...both("LowerLeg", 0.45, 0, 0),
    },
  }),
  dance: (phase) => ({
    hips: [0.05 * sin(phase), -0.03 - 0.03 * cos(phase * 2), 0],
    turns: {
      Hips: [0, 0.3 * sin(phase), 0.08 * sin(phase)],
      Chest: [0, -0.25 * sin(phase), -0.08 * sin(phase)],
      Head: [0.06 * cos(phase * 2), 0.1 * sin(phase), 0.1 * sin(phase)],
      ...pair("UpperArm", (at, side) => [-0.7 - 0.5 * sin(at), 0, side * (0.9 + 0.4 * sin(at))], phase),
      ...both("LowerArm", -1.3, 0, 0),
      ...pair("UpperLeg", (at) => [-0.25 * max(0, sin(at)) - 0.08, 0, 0.06], phase),
      ...pair("LowerLeg", (at) => [0.6 * max(0, sin(at)) + 0.14, 0, 0], phase),
    },
  }),
  /** One hand waves high enough to be seen from afar, and the head nods. */
  greet: (phase) => ({
    ...idle(phase),
    turns: {
      ...idle(phase).turns,
      Spine: [0, 0, 0.06],
      Head: [0.16 * sin(phase * 2) + 0.04, 0, 0.08],
      UpperArm_R: [0, 0, -2.35 + 0.12 * sin(phase * 4)],
      LowerArm_R: [0, 0, -0.3 + 0.55 * sin(phase * 4)],
    },
  }),
  foldArms: (phase) => ({
    ...idle(phase),
    turns: {
      ...idle(phase).turns,
      UpperArm_L: [-0.55, 0, 0.06],
      UpperArm_R: [-0.68, 0, -0.06],
      LowerArm_L: [-1.25, -1.15, 0],
      LowerArm_R: [-1.15, 1.15, 0],
    },
  }),
};

/** What a pair of arms does that carries something, whatever the legs do. */
export const ARMS_FULL: Pose["turns"] = {
  ...both("UpperArm", -0.5, 0, 0.1),
  ...both("LowerArm", -1.05, -0.3, 0),
};

export const isLying = ({ pose, resting }: { pose: string; resting?: boolean }): boolean =>
  resting === true || pose === "lie";

/** In a robe to the ground one takes small steps: knees that bend further would leave a boot hanging behind it. */
export function inRobe({ hips, turns }: Pose): Pose {
  const less = (bone: string, share: number) => {
    const [x, y, z] = turns[bone] ?? [0, 0, 0];
    return { [bone]: [x * share, y, z] as Turn };
  };
  return {
    hips,
    turns: {
      ...turns,
      ...less("UpperLeg_L", 0.62),
      ...less("UpperLeg_R", 0.62),
      ...less("LowerLeg_L", 0.3),
      ...less("LowerLeg_R", 0.3),
    },
  };
}
