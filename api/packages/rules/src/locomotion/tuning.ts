/*
 * Keeps the movement speeds and tuning in force, which start as the defaults and are replaced by
 * what a server sends. Incoming values go through normalizeLocomotionConfig, which bounds and
 * rounds them, before applyLocomotionConfig swaps in new records and returns a snapshot. The live
 * record is shared by the whole module, so a change shows on the next call of a getter, while a
 * record fetched earlier keeps its old numbers. What has no entry in the bounds goes back to its
 * default with each configuration.
 */
import { deepFreeze } from "@brindova/content/table";

/** Ground speeds in world units per second; 16 units make a metre. */
export interface LocomotionSpeeds {
  /**
   * Set to the jog speed whenever a configuration is applied.
   */
  avatar: number;
  walk: number;
  jog: number;
  sprint: number;
  /** The most while crouched. */
  crouch: number;
  /** While operating a station or a machine. */
  channel: number;
  /** With a load in a cooperative expedition. */
  carry: number;
  /** Of a crew's formation under sail. */
  flotilla: number;
}

export interface LocomotionTuning {
  jumpVelocityMps: number;
  gravityMps2: number;
  airAccelMps2: number;
  jumpStaminaCost: number;
  sprintStaminaPerSec: number;
  /**
   * Asked for only after stamina has run out; until then a sprint may start with less.
   */
  sprintMinStartStamina: number;
  sprintRegenCooldownMs: number;
  vaultMaxHeightM: number;
  jumpBufferMs: number;
  coyoteTimeMs: number;
  /**
   * A fall from this height or more ends in a roll.
   */
  landRollDropM: number;
  lowPropClearHeightM: number;
}

export const DEFAULT_LOCOMOTION_SPEEDS: Readonly<LocomotionSpeeds> = deepFreeze({
  avatar: 220,
  walk: 135,
  jog: 220,
  sprint: 380,
  crouch: 85,
  channel: 96,
  carry: 160,
  flotilla: 360,
});

export const DEFAULT_LOCOMOTION_TUNING: Readonly<LocomotionTuning> = deepFreeze({
  jumpVelocityMps: 5.6,
  gravityMps2: 9.81,
  airAccelMps2: 4.5,
  jumpStaminaCost: 2,
  sprintStaminaPerSec: 14,
  sprintMinStartStamina: 12,
  sprintRegenCooldownMs: 1200,
  vaultMaxHeightM: 1.45,
  jumpBufferMs: 120,
  coyoteTimeMs: 100,
  landRollDropM: 2.8,
  lowPropClearHeightM: 0.45,
});

/** What the server may tune, and how far. */
export const LOCOMOTION_CONFIG_BOUNDS = deepFreeze({
  speeds: {
    walk: { min: 40, max: 400 },
    jog: { min: 60, max: 500 },
    sprint: { min: 100, max: 900 },
    crouch: { min: 30, max: 300 },
    carry: { min: 50, max: 400 },
    channel: { min: 30, max: 300 },
  },
  tuning: {
    jumpVelocityMps: { min: 2.5, max: 12 },
    sprintStaminaPerSec: { min: 0, max: 60 },
    sprintMinStartStamina: { min: 0, max: 50 },
    sprintRegenCooldownMs: { min: 0, max: 5000 },
  },
});

/**
 * Taken from the bounds, so a new entry there makes the compiler ask for the same field in
 * normalizeLocomotionConfig and in the snapshot.
 */
type TunableSpeeds = Pick<LocomotionSpeeds, keyof typeof LOCOMOTION_CONFIG_BOUNDS.speeds>;
type TunableTuning = Pick<LocomotionTuning, keyof typeof LOCOMOTION_CONFIG_BOUNDS.tuning>;

export interface LocomotionValues {
  speeds: TunableSpeeds;
  tuning: TunableTuning;
}

export interface LocomotionConfig extends LocomotionValues {
  revision: number;
  updatedAt: string | null;
  updatedBy: string | null;
}

/** As it comes from outside: every value may be missing or unreadable. */
export interface IncomingLocomotion {
  speeds?: Partial<Record<keyof TunableSpeeds, unknown>> | null;
  tuning?: Partial<Record<keyof TunableTuning, unknown>> | null;
}

export interface LocomotionMeta {
  revision?: number;
  updatedAt?: string | null;
  updatedBy?: string | null;
}

/**
 * The defaults are frozen, so these are copies; a shallow one is enough because the records hold
 * plain numbers.
 */
const live = {
  revision: 0,
  updatedAt: null as string | null,
  updatedBy: null as string | null,
  speeds: { ...DEFAULT_LOCOMOTION_SPEEDS },
  tuning: { ...DEFAULT_LOCOMOTION_TUNING },
};

/** The speeds in force. Ask for them on every use: tuning replaces the record. */
export function getLocomotionSpeeds(): Readonly<LocomotionSpeeds> {
  return live.speeds;
}

export function getLocomotionTuning(): Readonly<LocomotionTuning> {
  return live.tuning;
}

/** A number within its bounds, half-way cases up; the fallback as it stands for what is no number. */
export function clampRounded(
  value: unknown,
  fallback: number,
  min: number,
  max: number,
  decimals = 2,
): number {
  // Number() would turn null into 0, which would then be raised to the minimum. Other types are
  // therefore kept out and lead to the fallback.
  const readable = typeof value === "number" || typeof value === "string" || typeof value === "boolean";
  const number = readable ? Number(value) : Number.NaN;
  if (!Number.isFinite(number)) return fallback;
  const factor = 10 ** decimals;
  // Bounded first and rounded after: with a maximum of 12 and two decimals, 20 becomes 12 and
  // 7.126 becomes 7.13.
  return Math.round(Math.min(max, Math.max(min, number)) * factor) / factor;
}

/** A complete configuration; what is missing or unreadable keeps the base's value. */
export function normalizeLocomotionConfig(
  config: IncomingLocomotion,
  base: LocomotionValues = live,
): LocomotionValues {
  const { speeds, tuning } = LOCOMOTION_CONFIG_BOUNDS;
  // Speeds become whole numbers: a jog of 249.6 turns into 250, and one of 1000 into the maximum
  // of 500. Null and missing values take the base's value through the same bounds.
  const speed = (name: keyof TunableSpeeds) =>
    clampRounded(
      config.speeds?.[name] ?? base.speeds[name],
      base.speeds[name],
      speeds[name].min,
      speeds[name].max,
      0,
    );
  const tuned = (name: keyof TunableTuning, decimals: number) =>
    clampRounded(
      config.tuning?.[name] ?? base.tuning[name],
      base.tuning[name],
      tuning[name].min,
      tuning[name].max,
      decimals,
    );
  return {
    speeds: {
      walk: speed("walk"),
      jog: speed("jog"),
      sprint: speed("sprint"),
      crouch: speed("crouch"),
      carry: speed("carry"),
      channel: speed("channel"),
    },
    tuning: {
      jumpVelocityMps: tuned("jumpVelocityMps", 2),
      sprintStaminaPerSec: tuned("sprintStaminaPerSec", 2),
      sprintMinStartStamina: tuned("sprintMinStartStamina", 2),
      sprintRegenCooldownMs: tuned("sprintRegenCooldownMs", 0),
    },
  };
}

/** Puts the server's tuning in force on this thread. */
export function applyLocomotionConfig(
  config: IncomingLocomotion,
  meta: LocomotionMeta = {},
): LocomotionConfig {
  // The base is what is in force now, so a configuration that names only the jog speed keeps a
  // sprint speed applied earlier.
  const { speeds, tuning } = normalizeLocomotionConfig(config);
  live.speeds = { ...DEFAULT_LOCOMOTION_SPEEDS, ...speeds, avatar: speeds.jog };
  live.tuning = { ...DEFAULT_LOCOMOTION_TUNING, ...tuning };
  // Without a revision the count goes up by one. A given one is cut to a whole number of at least
  // 0 and may be lower than the present one.
  live.revision = meta.revision === undefined ? live.revision + 1 : Math.max(0, Math.floor(meta.revision));
  // Null is kept as null; only a missing time becomes the present moment.
  live.updatedAt = meta.updatedAt === undefined ? new Date().toISOString() : meta.updatedAt;
  // Without a name the previous one stays, while null clears it.
  if (meta.updatedBy !== undefined) live.updatedBy = meta.updatedBy;
  return locomotionConfigSnapshot();
}

/**
 * Builds new objects holding just the tunable values, so writing to the result does not reach the
 * live record.
 */
export function locomotionConfigSnapshot(): LocomotionConfig {
  const { speeds, tuning } = live;
  return {
    revision: live.revision,
    updatedAt: live.updatedAt,
    updatedBy: live.updatedBy,
    speeds: {
      walk: speeds.walk,
      jog: speeds.jog,
      sprint: speeds.sprint,
      crouch: speeds.crouch,
      carry: speeds.carry,
      channel: speeds.channel,
    },
    tuning: {
      jumpVelocityMps: tuning.jumpVelocityMps,
      sprintStaminaPerSec: tuning.sprintStaminaPerSec,
      sprintMinStartStamina: tuning.sprintMinStartStamina,
      sprintRegenCooldownMs: tuning.sprintRegenCooldownMs,
    },
  };
}
