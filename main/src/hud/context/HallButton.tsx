import { partName } from "@brindova/content/expeditions/hall-guide";
import { useEffect } from "react";
import { holdControlStatus } from "../../engine3d/observatory/status";
import { nextInHall } from "../../harbour/scene/nextInHall";
import { targetOf } from "../../harbour/scene/place";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame, usePending } from "../../harbour/shell/world";
import { isByTouch } from "../../page/isByTouch";
import { HudButton } from "../../ui/HudButton";
import { useHudClock } from "../useHudClock";
import { routeOf } from "./bays";

/**
 * For thumbs: works whatever comes next in the Observatory, from one place on the screen. A lever leaves a few seconds,
 * in which nobody finds the next machine in a picture that moves.
 */
export function HallButton() {
  const { model, store } = useShellServices();
  const game = useGame();
  const own = useActor();
  const now = useHudClock(game);
  const pending = usePending();
  const { encounter } = game;
  const step = own && encounter && isByTouch() ? nextInHall(game, own, now) : undefined;
  const lever = encounter && step && (step.bay === undefined ? encounter.finale : encounter.bays[step.bay]);
  const isTimed = Boolean(lever && lever.holdAt > 0 && !lever.operated);
  // What was chosen has its own panel.
  const isChosen = useShell(({ selected }) => selected !== null && selected === step?.target?.id);
  const isShown = !isChosen && (Boolean(step?.target) || isTimed);
  // It says what the tip does, which one has again afterwards.
  useEffect(() => {
    if (!isShown || !store.get().open.tip) return;
    store.setOpen({ tip: false });
    return () => store.setOpen({ tip: true });
  }, [isShown, store]);
  if (!encounter || !step || !lever || !isShown) return null;
  const { bay } = step;
  // A lever wants one hand all the time, and a second one elsewhere. Its ratchet holds by itself.
  const target = targetOf(game, step.target?.id.replace(/^lever-/, "ratchet-"));
  const status = isTimed ? holdControlStatus(lever, now) : undefined;
  return (
    <HudButton
      look="primary"
      className="hall-button"
      pending={pending}
      disabled={!target}
      onPress={() => {
        if (target) model.errand = { id: target.id, x: target.x, y: target.y };
      }}
    >
      {target && <b>{partName(target.label, bay === undefined ? "" : routeOf(encounter).bayNames[bay])}</b>}
      {status && <small>{status.text}</small>}
    </HudButton>
  );
}
