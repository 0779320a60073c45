/*
 * Turns the game state of each frame into sounds, and into a look back at a portal. As the same
 * state is seen in many frames, `state` remembers what was already answered, by a key, a count or
 * a time, and only a difference is heard. For the observatory and the first steps that memory is
 * also updated while effects are muted, so unmuting does not bring up old sounds.
 */
import { dragonById } from "@brindova/content/dragons/roster";
import type { SoundName } from "@brindova/content/sounds";
import { isUsable } from "@brindova/content/usables";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { DISMANTLE_TARGET_PREFIX } from "@brindova/rules/game/dismantling";
import { holdControlStatus } from "../../engine3d/observatory/status";
import { t } from "../../i18n";
import { isOutdoors, serverNow, targetOf } from "./place";
import { framePortal } from "./portals";
import { RIPPLE_MS } from "./renderState";
import type { SceneState } from "./state";

/** The sounds and looks that follow from what the player does. */

const HAMMER_MS = 700;
/**
 * By the server's clock.
 */
const EFFECT_MS = 1500;
const CALL_GAP_MS = 24_000;
const ANY_CALL_GAP_MS = 10_000;
const ARRIVAL_REST_MS = 220;
const ARRIVAL_MEMORY_MS = 2500;

/** Gathering and building. `time` is the frame's. */
export function playInteraction(state: SceneState, game: GameState, time: number): void {
  const { interaction } = game.you;
  if (!interaction) {
    state.lastInteractionSfx = "";
    return;
  }
  const { targetId, startedAt } = interaction;
  // The start time is part of the key, so a second go at the same target counts as new.
  const key = `${targetId}:${startedAt}`;
  const isNew = key !== state.lastInteractionSfx;
  state.lastInteractionSfx = key;
  // These sound once, at the start. In later frames they are neither building nor dismantling, so
  // the check below ends the call.
  if (isNew && (isUsable(targetId, "coastal-salvage") || isUsable(targetId, "circuit"))) {
    play(state, gatheringSound(targetOf(game, targetId)?.label ?? ""));
    return;
  }
  const isHammerDue = time - state.lastHammerSfx > HAMMER_MS;
  const isBuilding = isUsable(targetId, "construct");
  const isWork = isBuilding || targetId.startsWith(DISMANTLE_TARGET_PREFIX);
  // Building is silent in its first frame and hammers from the next one that is due. Other work
  // strikes at once, but only building and dismantling repeat: dismantling begun at 5000 strikes
  // then, and again in the first frame after 5700.
  if (isNew ? !isBuilding : !(isHammerDue && isWork)) return;
  play(state, "build-hammer");
  state.lastHammerSfx = time;
}

function gatheringSound(label: string): SoundName {
  // Stone and clay are looked for first, and any label that matches nothing, even an empty one,
  // sounds like wood.
  if (/stone|clay/i.test(label)) return "stone-chip";
  return /glass/i.test(label) ? "glass-pick" : "wood-chop";
}

function play({ gameSfx, model }: SceneState, name: SoundName): void {
  gameSfx.play(name, model.muteEffects);
}

/** How the work in an expedition went. */
export function playObservatorySound(state: SceneState, game: GameState): void {
  const { model, observatorySound } = state;
  // Stands before the check for an encounter, so that muting also silences what still sounds after
  // leaving.
  if (model.muteEffects) observatorySound.stop();
  if (!game.encounter) return;
  const { id, effect, bays, finale } = game.encounter;
  const now = serverNow(model, game);
  const wasStable = state.heardStable;
  // One flag for all levers: a second one that becomes stable while the first still is makes no
  // new sound.
  state.heardStable = [...bays, finale].some(
    (lever) => lever.bypassAt > 0 && holdControlStatus(lever, now).stable,
  );
  if (state.heardStable && !wasStable && !model.muteEffects) observatorySound.play("beat");
  const key = `${id}:${effect.serial}`;
  // The key is stored even if the effect is too old or muted, so each serial gets a single chance
  // to be heard.
  if (key === state.heardEffect) return;
  state.heardEffect = key;
  const isFresh = now - effect.at < EFFECT_MS;
  if (isFresh && effect.kind !== "none" && !model.muteEffects) observatorySound.play(effect.kind);
}

/** What a newcomer works at in their House answers, and loudest when all is done. */
export function playFirstSteps(state: SceneState, { you }: GameState): void {
  const { relay, compass, complete } = you.tutorial;
  const before = state.heardSteps;
  state.heardSteps = [relay, compass, complete].filter(Boolean).length;
  // The first call only takes the count, so steps done earlier stay silent. From one step to two
  // plays "reveal", or "success" if everything is complete.
  const isNew = before !== undefined && state.heardSteps > before;
  if (isNew && !state.model.muteEffects) state.observatorySound.play(complete ? "success" : "reveal");
}

/** The nearest dragon that can be heard calls now and then. */
export function playCalls({ model, gameSfx }: SceneState, game: GameState, own: Readonly<Point>): void {
  if (!game.npcs || model.muteEffects || model.reducedMotion || !isOutdoors(game)) return;
  let nearest: { callSfx: string; distance: number; range: number } | undefined;
  for (const npc of game.npcs) {
    const audio = dragonById(npc.id)?.audio;
    const distance = pointDistance(npc, own);
    // At equal distance the one listed first stays the nearest.
    if (!audio || distance > audio.audibleRangeWu || distance >= (nearest?.distance ?? Infinity)) continue;
    nearest = { callSfx: audio.callSfx, distance, range: audio.audibleRangeWu };
  }
  if (!nearest) return;
  const { callSfx, distance, range } = nearest;
  gameSfx.playSpatial(callSfx, distance, range, CALL_GAP_MS, false, ANY_CALL_GAP_MS);
}

/** Whoever comes out of a portal looks back at it and hears it, and rests for a moment. */
export function welcomeThroughPortal(state: SceneState, game: GameState, own: Readonly<Point>): void {
  const { model, observatorySound } = state;
  const revealed = targetOf(game, model.portalReveal);
  // The wish stays in the model until its target turns up with a portal.
  if (revealed?.portal) {
    framePortal(state, game, own, revealed);
    model.portalReveal = undefined;
  }
  const arrival = model.portalArrival;
  if (!arrival) return;
  // `arrival.at` has to come from `performance.now()` too, not from the server's clock.
  const age = performance.now() - arrival.at;
  if (age >= ARRIVAL_MEMORY_MS) {
    model.portalArrival = undefined;
    return;
  }
  if (arrival.surfaceEpoch !== game.you.surfaceEpoch || arrival.at === state.heardPortalAt) return;
  // `max` keeps a longer pause that is already set. The rest applies even when the portal is not
  // among the targets yet.
  state.portalInputUntil = Math.max(state.portalInputUntil, arrival.at + ARRIVAL_REST_MS);
  const portal = targetOf(game, arrival.id);
  // Returns without marking the arrival as heard, so later frames try again until the ripple time
  // is over.
  if (!portal || age >= RIPPLE_MS) return;
  framePortal(state, game, own, portal);
  if (!model.muteEffects) observatorySound.play("crossing");
  state.heardPortalAt = arrival.at;
  const otherEnd = game.targets.find(({ id }) => id !== portal.id && gateOf(id) === gateOf(portal.id));
  if (!otherEnd || pointDistance(otherEnd, portal) > IN_SIGHT) return;
  // Whoever has come a few steps far thinks that nothing happened.
  model.hint?.(t("portal.bothHere", {}, "You went through. Both ends of this Home Portal stand here."));
}

/** In world units. */
const IN_SIGHT = 400;

/** The two ends differ only by the last part. */
const gateOf = (id: string): string => id.slice(0, id.lastIndexOf(":"));
