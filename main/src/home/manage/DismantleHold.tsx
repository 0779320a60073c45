/*
 * A button that works only while it is held, by pointer or by key. Pressing goes to useHold, which
 * marks the building in the model and sends the command; the stage and the meter come back through
 * the game state, not from a timer here. Several events may end the same hold, which is fine
 * because release can run repeatedly.
 */
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { dismantleDurationMs } from "@brindova/rules/game/dismantling";
import type { KeyboardEvent, PointerEvent } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { Meter } from "../../ui/Meter";
import { secondsLabel } from "../../ui/times";
import { dismantlingOf } from "./management";
import { useHold } from "./useHold";

/** Held down, it takes the building down. Letting go too early leaves it standing. */
export function DismantleHold({ building }: { building: WorldStructure }) {
  const shell = useShellServices();
  const { t } = useI18n();
  const pending = usePending();
  const dismantling = dismantlingOf(t, useGame(), building);
  const { isHeld, press, release } = useHold(shell, building.id);
  // A command pending during the hold must not make the held button look disabled. The flag only
  // feeds aria-disabled, so both press handlers check it themselves.
  const isBusy = pending && !isHeld;
  // 6000 ms becomes 6.
  const seconds = dismantleDurationMs(building.templateId) / 1000;
  const label = t("manage.hold", {}, "Hold to dismantle");

  const pressPointer = (event: PointerEvent<HTMLButtonElement>) => {
    if (event.button !== 0 || isBusy) return;
    // With the pointer captured, a finger that slides off the button still delivers its release
    // here.
    event.currentTarget.setPointerCapture(event.pointerId);
    press();
  };
  const isHoldKey = ({ key }: KeyboardEvent) => key === " " || key === "Enter";
  return (
    <>
      <HudButton
        icon="tools"
        look="danger"
        className="dismantle-hold"
        aria-label={label}
        aria-disabled={isBusy}
        pressed={isHeld}
        onPointerDown={pressPointer}
        onPointerUp={release}
        onPointerCancel={release}
        onLostPointerCapture={release}
        onBlur={release}
        onContextMenu={(event) => event.preventDefault()}
        onKeyDown={(event) => {
          if (!isHoldKey(event)) return;
          // Keeps Space from scrolling the page.
          event.preventDefault();
          // After a press that was not taken, a key still held down would otherwise order again
          // with each repeat.
          if (!event.repeat && !isBusy) press();
        }}
        onKeyUp={(event) => isHoldKey(event) && release()}
      >
        <span data-text={dismantling?.stage ?? `${label} · ${secondsLabel(t, seconds)}`} />
      </HudButton>
      {dismantling && (
        <Meter
          label={dismantling.stage}
          value={dismantling.progress}
          max={1}
          text={`${Math.round(dismantling.progress * 100)}%`}
          tone="warning"
        />
      )}
    </>
  );
}
