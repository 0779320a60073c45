import { holdControlStatus } from "../../engine3d/observatory/status";
import { isInReach, nextInHall, takesPower, workMeant } from "../../harbour/scene/nextInHall";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { isByTouch } from "../../page/isByTouch";
import { HudButton } from "../../ui/HudButton";
import { useHudClock } from "../useHudClock";
import { handNote, holderNote, starsNote } from "./bays";
import { useChosen } from "./useChosen";

/**
 * For thumbs: works what is in reach on an expedition, from one place on the screen. A lever leaves a few seconds,
 * in which nobody finds the next machine in a picture that moves.
 */
export function HallButton() {
  const { t, locale } = useI18n();
  const { model } = useShellServices();
  const game = useGame();
  const own = useActor();
  const now = useHudClock(game);
  const pending = usePending();
  const { encounter } = game;
  const snapshot = useShell((state) => state.snapshot);
  const isMeant = own && snapshot && isByTouch();
  const step = isMeant ? nextInHall(game, own, now) : undefined;
  const lever = encounter && step && (step.bay === undefined ? encounter.finale : encounter.bays[step.bay]);
  const isTimed = Boolean(lever && lever.holdAt > 0 && !lever.operated);
  const meant = isMeant ? workMeant(snapshot, own, now) : undefined;
  // In the few seconds that a lever leaves, a press also walks there.
  const target = own && meant && (isTimed || isInReach(meant, own)) ? meant : undefined;
  // What was chosen has its own panel once the player is near. A second button below would move it under the thumb.
  const { target: chosen, done } = useChosen();
  const hasPanel = chosen && (chosen.id === target?.id || ((done || takesPower(chosen)) && !isTimed));
  const puzzle = encounter && step && starsNote(t, encounter, step);
  if (!lever || hasPanel || !(target || isTimed || puzzle)) return null;
  const status = isTimed ? holdControlStatus(lever, now) : undefined;
  const hand = handNote(t, game, lever);
  const note = holderNote(t, lever, game.you.id, now) ?? puzzle;
  return (
    <HudButton
      look="primary"
      className="hall-button"
      pending={pending}
      disabled={!target}
      onPress={() => {
        if (target) model.pressNamed?.(target.id);
      }}
    >
      {target && <b>{told(locale, target.label)}</b>}
      {hand && <small>{hand}</small>}
      {status && !(target && note) && <small>{status.text}</small>}
      {note && <small>{note}</small>}
    </HudButton>
  );
}
