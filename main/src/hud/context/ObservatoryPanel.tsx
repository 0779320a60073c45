/*
 * Describes one chosen control of an encounter and offers a hint button that steps through the
 * hints. The target's id leads to a lever, if there is one, and that lever with the clock's `now`
 * yields the status, the hand note and the holder note. The wording comes from `bays`, and the
 * hint number is the one piece of local state. For a HOLD target, `LeverButton` looks the lever up
 * again and sends OBSERVATORY_CONTROL.
 */
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { useState } from "react";
import { buildControlCommand, findBayForTarget, isHeldBy } from "../../engine3d/observatory/controls";
import { holdControlStatus } from "../../engine3d/observatory/status";
import { bayIndexOf } from "../../harbour/scene/nextInHall";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { isByTouch } from "../../page/isByTouch";
import { HudButton } from "../../ui/HudButton";
import { Meter } from "../../ui/Meter";
import { Shelf } from "../../ui/Shelf";
import { CountedLine } from "../../ui/StatusLine";
import { useHudClock } from "../useHudClock";
import { crewLine, handNote, holderNote, observatoryHint, starSequence } from "./bays";
import { memberName } from "./model";
import "./context.css";

/**
 * Must match the numbers that `observatoryHint` answers. Zero means no hint, so presses run 0, 1,
 * 2, 3 and back to 0, which is why the remainder is taken by `HINTS + 1`.
 */
const HINTS = 3;
/** They are worked with one press in the room, and say themselves how they stand. */
const PLAIN_ACTIONS = ["PRESS", "OBSERVE", "CARRY", "FIT"];

interface ObservatoryPanelProps {
  encounter: Encounter;
  target: GameTarget;
  done?: string;
}

/** How the chosen control of the Observatory stands, and what its bay waits for. */
export function ObservatoryPanel({ encounter, target, done }: ObservatoryPanelProps) {
  const { t, locale } = useI18n();
  const game = useGame();
  const now = useHudClock(game);
  // Belongs to the mounted panel and not to the target: choosing another control keeps the number
  // unless the parent remounts the panel.
  const [hint, setHint] = useState(0);
  const { id, action, label, state } = target;
  // May find nothing. Status, hand and note are then empty too, and their rows and the meter
  // disappear.
  const lever = findBayForTarget(game, id);
  // Recomputed with each `now`, so the text can count. The meter caps `progress` at 1 and shows up
  // only when the lever has a nonzero `holdAt`.
  const status = lever && holdControlStatus(lever, now);
  // Plain controls show their own `state` text and neither the counted status nor the meter. Other
  // controls fall back to `state` when there is no lever status.
  const isPlain = PLAIN_ACTIONS.includes(action);
  // A target that belongs to no bay gives an undefined index, which `starSequence` answers with
  // undefined, so the row is left out.
  const sequence = starSequence(encounter, bayIndexOf(id));
  const crew = crewLine(t, encounter, now, (accountId) => memberName(t, game, accountId));
  // HOLD is the one action that gets a work button in this panel; for others the help text points
  // to the room.
  const isLever = action === "HOLD";
  const hand = lever && handNote(t, game, lever);
  const note = lever && holderNote(t, lever, game.you.id, now);
  return (
    <Shelf
      corner
      done={done}
      label={t("observatory.control", {}, "Observatory control")}
      title={told(locale, label)}
      className={status?.stable ? "context-stable" : undefined}
      actions={
        <>
          {isLever && <LeverButton target={target} />}
          <HudButton onPress={() => setHint((hint + 1) % (HINTS + 1))}>
            {t("observatory.hint", {}, "Hint")}
            {hint > 0 && ` ${hint}/${HINTS}`}
          </HudButton>
        </>
      }
    >
      {state && (!status || isPlain) && <p>{told(locale, state)}</p>}
      {sequence && (
        <p>
          <strong>{t("observatory.starDiagram", {}, "Revealed star diagram")}</strong> {sequence}
        </p>
      )}
      {status && !isPlain && <CountedLine>{status.text}</CountedLine>}
      {hand && <p>{hand}</p>}
      {note && <p>{note}</p>}
      {status && !isPlain && Boolean(lever?.holdAt) && (
        <Meter
          label={t("observatory.pressure", {}, "Pressure")}
          value={Math.min(1, status.progress)}
          max={1}
          text=""
        />
      )}
      {crew && <p>{crew}</p>}
      {!isByTouch() && (
        <p>
          {isLever
            ? t("observatory.leverKeys", {}, "F chooses nearby · E toggles the lever.")
            : t(
                "observatory.controlKeys",
                {},
                "F chooses nearby · E operates. Or tap the control in the room.",
              )}
        </p>
      )}
      {hint > 0 && <p role="status">{observatoryHint(t, hint, encounter, target, now)}</p>}
    </Shelf>
  );
}

function LeverButton({ target }: { target: GameTarget }) {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  // The label follows the game state and not the press: it turns to "Release lever" once the state
  // names this player as holder.
  const lever = findBayForTarget(game, target.id);
  const press = () => {
    // Built at the moment of the press, from the game as last rendered. One handler serves both
    // labels, and when no command results, nothing is sent.
    const command = buildControlCommand(game, target);
    if (command) send("OBSERVATORY_CONTROL", command);
  };
  return (
    <HudButton look="primary" disabled={pending} onPress={press}>
      {lever && isHeldBy(lever, game.you.id)
        ? t("observatory.releaseLever", {}, "Release lever")
        : t("observatory.holdLever", {}, "Hold lever")}
    </HudButton>
  );
}
