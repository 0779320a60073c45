/*
 * Draws one button for each preset signal and sends the pressed one to an audience worked out from
 * the context and the nearby or group switch. It stands either on its own, as a modal dialog over
 * a backdrop with its own focus trap, or embedded in the chat, where it only places the focus
 * once. The audience is worked out again at each render, so turning the switch can enable or
 * disable signals at once.
 */
import { PRESET_SIGNALS } from "@brindova/protocol/constants";
import type { SignalPayload } from "@brindova/protocol/messages";
import { type KeyboardEvent, useEffect, useId, useRef, useState } from "react";
import { SIGNAL_GESTURES, signalWord } from "../../harbour/shell/signals";
import { useI18n } from "../../i18n";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { canSignal, type SignalContext, signalAudience } from "./signalChoice";
import "./chat.css";

interface SignalWheelProps {
  context: SignalContext;
  /** There is a group to signal to. */
  canGroup: boolean;
  pending: boolean;
  /** Inside the chat, and not on its own. */
  embedded?: boolean;
  close(): void;
  send(payload: SignalPayload): void;
}

const FIRST = "[data-first-signal]";

/** Ten things to say that everybody reads in their own language. */
export default function SignalWheel({
  context,
  canGroup,
  pending,
  embedded = false,
  close,
  send,
}: SignalWheelProps) {
  const { t, locale } = useI18n();
  const { target, label } = context;
  // A chart starts out aimed at the group, and the switch below is not drawn for it, so this
  // choice then stays. For a player the switch is left out too.
  const [toGroup, setToGroup] = useState(target?.kind === "chart");
  const wheel = useRef<HTMLElement>(null);
  const titleId = useId();
  const audience = signalAudience(context, toGroup, canGroup);
  // The hook has to run at each render, so the second argument turns it off when embedded. The
  // drawer around the wheel has a trap of its own.
  useModalFocusTrap(wheel, !embedded, close, { autoFocusSelector: FIRST });
  useEffect(() => {
    if (!embedded) return;
    // One selector for both would always find the Back button, which stands before the signals.
    const find = (selector: string) => wheel.current?.querySelector<HTMLElement>(selector);
    // When the first signal is disabled no button carries the mark, and the focus goes to the
    // first button of the wheel, which is Back.
    (find(FIRST) ?? find("button"))?.focus();
  }, [embedded]);

  const content = (
    <section
      ref={wheel}
      {...(embedded ? {} : { role: "dialog", "aria-modal": true })}
      aria-labelledby={titleId}
      className={embedded ? "signal-wheel" : "dialog dialog--centre signal-wheel"}
      onKeyDown={keepKeys}
    >
      <header className="dialog-head">
        <h2 id={titleId}>
          {t("signals.wheel", {}, "Communication wheel")}
          {label && <small dir="auto">{label}</small>}
        </h2>
        <HudButton icon={embedded ? "back" : "close"} look="quiet" onPress={close}>
          {embedded ? t("auth.back", {}, "Back") : t("common.close", {}, "Close")}
        </HudButton>
      </header>
      <div className="dialog-body">
        {/* biome-ignore lint/a11y/useSemanticElements: these are buttons, not a form's fields */}
        <div role="group" className="signal-ring" aria-label={t("signals.choose", {}, "Choose a signal")}>
          {PRESET_SIGNALS.map((signal, index) => {
            // While pending, all signals are disabled, whatever their audience. The mark for the
            // first focus is set only on an enabled button, as a disabled one cannot take the
            // focus.
            const isEnabled = !pending && canSignal(signal, context, audience);
            return (
              <button
                key={signal}
                type="button"
                data-hud-activation=""
                data-first-signal={(index === 0 && isEnabled) || undefined}
                className="hud-button"
                disabled={!isEnabled}
                onClick={() => {
                  // Without a target the key is left out of the payload altogether, instead of
                  // being sent as undefined.
                  send(target ? { signal, audience, target } : { signal, audience });
                  close();
                }}
              >
                <GameIcon name={SIGNAL_GESTURES[signal].icon} />
                <span>{signalWord(locale, signal)}</span>
              </button>
            );
          })}
        </div>
        {canGroup && target?.kind !== "player" && target?.kind !== "chart" && (
          // biome-ignore lint/a11y/useSemanticElements: these are buttons, not a form's fields
          <div
            role="group"
            className="item-actions"
            aria-label={t("signals.audience", {}, "Signal audience")}
          >
            <HudButton pressed={!toGroup} onPress={() => setToGroup(false)}>
              {t("social.nearby", {}, "Nearby")}
            </HudButton>
            <HudButton pressed={toGroup} onPress={() => setToGroup(true)}>
              {t("hud.group", {}, "Group")}
            </HudButton>
          </div>
        )}
      </div>
    </section>
  );
  return embedded ? content : <div className="harbour-modal-backdrop">{content}</div>;
}

/** The world's keys are not for whoever chooses here. */
function keepKeys(event: KeyboardEvent): void {
  // Tab and Escape still travel upwards, because moving the focus and closing are left to the
  // focus trap.
  if (event.key !== "Tab" && event.key !== "Escape") event.stopPropagation();
}
