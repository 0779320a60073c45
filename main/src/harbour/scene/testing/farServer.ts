/*
 * Stands in for the server and the network in movement tests, on a clock that the caller passes
 * in. Inputs given to `send` wait in an inbox until `tick` applies those that are due. `publish`
 * then queues a snapshot with the position, the stamina and the last applied input, and `receive`
 * hands it over once it has arrived. The random delays start from a fixed seed, so the same calls
 * give the same run.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { Snapshot } from "@brindova/protocol/messages";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { type PredictedPlayer, stepPlayer } from "@brindova/rules/locomotion/context-step";
import type { WorldObjectGuards } from "@brindova/rules/locomotion/outdoors";
import { createLocomotionState } from "@brindova/rules/locomotion/state";
import { getLocomotionTuning } from "@brindova/rules/locomotion/tuning";
import type { InputMeta } from "../../../scene/sceneModel";

/** Reproducible and good enough to scatter packets. */
export function scatter(seed: number): () => number {
  // The seed must not be 0, or every number would be 0. From 7 the next state is 117649, which
  // gives about 0.00005.
  let state = seed;
  return () => {
    state = (state * 16_807) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

interface Sent {
  /**
   * When it reaches the server, not when it was sent.
   */
  at: number;
  seq: number;
  direction: Point;
  meta: InputMeta;
}

interface Line {
  /**
   * For the round trip: each direction takes half of it.
   */
  delayMs: number;
  jitterMs: number;
  stallMs?: number;
}

/** A game server that moves one player by the shared rules, at the end of a slow line. */
export class FarServer {
  readonly #random = scatter(7);
  readonly #inbox: Sent[] = [];
  readonly #outbox: { at: number; snapshot: Snapshot }[] = [];
  #player: PredictedPlayer;
  #stamina = 100;
  /**
   * Stamina spent on sprinting that does not yet make a whole point.
   */
  #sprinted = 0;
  #restedMs = 0;
  #acknowledged = 0;
  #sequence = 0;

  readonly #line: Line;
  readonly #makeSnapshot: () => Snapshot;
  readonly #guards: WorldObjectGuards | undefined;

  /** What is given as a snapshot may be changed: each call makes a new one. */
  constructor(line: Line, spawn: Point, makeSnapshot = outdoorSnapshot, guards?: WorldObjectGuards) {
    this.#line = line;
    this.#makeSnapshot = makeSnapshot;
    this.#guards = guards;
    this.#player = { avatar: spawn, crew: { x: 0, y: 0 }, loco: createLocomotionState() };
  }

  /** Nothing overtakes anything on a socket; what was lost comes late, and everything after it. */
  #arrival(queue: readonly { at: number }[], now: number): number {
    // With a delay of 100 and a jitter of 20, what leaves at 1000 arrives between 1050 and 1070.
    // If the message before it is due at 1200, it waits until 1200 as well.
    const { delayMs, jitterMs, stallMs = 0 } = this.#line;
    const stall = this.#random() < 0.02 ? stallMs : 0;
    return Math.max(queue.at(-1)?.at ?? 0, now + delayMs / 2 + this.#random() * jitterMs + stall);
  }

  send(now: number, direction: Point, meta: InputMeta): number {
    this.#sequence++;
    // The wire carries two decimals, so -0.7374 arrives as -0.74 and the server walks a slightly
    // different way than the page predicted.
    const wire = { x: Math.round(direction.x * 100) / 100, y: Math.round(direction.y * 100) / 100 };
    this.#inbox.push({ at: this.#arrival(this.#inbox, now), seq: this.#sequence, direction: wire, meta });
    return this.#sequence;
  }

  tick(now: number): void {
    // With an empty inbox the comparison is with undefined, which is false and ends the loop.
    while (this.#inbox[0]?.at <= now) this.#apply(this.#inbox.shift() as Sent);
  }

  publish(now: number): void {
    const { avatar, loco } = this.#player;
    const snapshot = this.#makeSnapshot();
    const { you } = snapshot.game;
    you.worldLocation = { x: avatar.x, y: avatar.y };
    you.characterStats = { level: 1, stamina: this.#stamina } as typeof you.characterStats;
    snapshot.acknowledged_input_seq = this.#acknowledged;
    snapshot.snapshot_seq = Math.round(now);
    const { zM: z, vzMps: vz, gait, stance, emote } = loco;
    // The first entity has to be the player's own.
    Object.assign(snapshot.entities[0], { ...avatar, z, vz, gait, stance, emote });
    this.#outbox.push({ at: this.#arrival(this.#outbox, now), snapshot });
  }

  /** The newest that has come. */
  receive(now: number): Snapshot | undefined {
    let newest: Snapshot | undefined;
    // Older snapshots that are due as well are dropped. If none is due, the answer is undefined.
    while (this.#outbox[0]?.at <= now) newest = this.#outbox.shift()?.snapshot;
    return newest;
  }

  /**
   * Each input moves the player by 50 ms, however much time lies between two of them, so the
   * sender has to keep that pace.
   */
  #apply({ seq, direction, meta }: Sent): void {
    // How often the page had jumped before it came is no wish to jump.
    if (this.#acknowledged === 0) this.#player.loco.lastJumpSeq = meta.jumpSeq;
    const scene = { ...this.#makeSnapshot().game, verticalHome: undefined };
    const step = stepPlayer(this.#player, direction, 50, scene, meta, {
      nowMs: seq * 50,
      stamina: this.#stamina,
      guards: this.#guards,
    });
    this.#player = step.player;
    this.#acknowledged = seq;
    const { jumpStaminaCost, sprintStaminaPerSec } = getLocomotionTuning();
    // At 10 points a second, say, each step adds 0.5 and every second step takes one whole point.
    // A step without sprinting discards the fraction.
    this.#sprinted = step.locomotion.sprintActive ? this.#sprinted + sprintStaminaPerSec * 0.05 : 0;
    const whole = Math.floor(this.#sprinted);
    this.#sprinted -= whole;
    this.#stamina = Math.max(0, this.#stamina - whole - (step.locomotion.jumped ? jumpStaminaCost : 0));
    this.#restedMs = step.locomotion.sprintActive || step.locomotion.jumped ? 0 : this.#restedMs + 50;
    // Rest grows in steps of 50 ms, so it hits full seconds exactly. The first 6 points come after
    // 2000 ms, then 6 more each second, up to 100.
    if (this.#restedMs > 1200 && this.#restedMs % 1000 === 0)
      this.#stamina = Math.min(100, this.#stamina + 6);
  }
}

function outdoorSnapshot(): Snapshot {
  const snapshot = plainSnapshot();
  snapshot.game.you.openWorld = true;
  return snapshot;
}
