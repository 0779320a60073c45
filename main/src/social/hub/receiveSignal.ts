/*
 * Takes in one signal event: it notes the gesture and its end in the scene model and returns the
 * line to show, or undefined if the sender is missing or the signal unknown.
 */
import { type PresetSignal, SIGNAL_EMOTE_MS } from "@brindova/protocol/constants";
import type { SignalEvent } from "@brindova/protocol/messages";
import { SIGNAL_GESTURES, signalWord } from "../../harbour/shell/signals";
import { normalizeLocale } from "../../i18n";
import type { SceneModel } from "../../scene/sceneModel";

/** Lets the sender make the signal's gesture, and puts the signal into the player's own language. */
export function receiveSignal(
  model: Pick<SceneModel, "signalGestures">,
  { account_id: sender, signal = "", character_name, username }: SignalEvent,
  now: number,
): string | undefined {
  // Checks own keys, so an inherited name such as "constructor" doesn't pass; the cast below
  // relies on this.
  if (!sender || !Object.hasOwn(SIGNAL_GESTURES, signal)) return undefined;
  model.signalGestures ??= new Map();
  // Gestures that have ended are swept out whenever a valid signal arrives, which keeps the map
  // small. Deleting from a `Map` while looping over it is allowed.
  for (const [id, { until }] of model.signalGestures) if (until <= now) model.signalGestures.delete(id);
  const { emote } = SIGNAL_GESTURES[signal as PresetSignal];
  // One gesture for each sender: a second signal replaces the first and starts its time anew.
  model.signalGestures.set(sender, { emote, until: now + SIGNAL_EMOTE_MS });
  const word = signalWord(normalizeLocale(document.documentElement.lang), signal);
  return `${character_name || username} · ${word}`;
}
