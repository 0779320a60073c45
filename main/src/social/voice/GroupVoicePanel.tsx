/*
 * Shows the state of group voice with the buttons that fit it, and lists the other participants
 * with a way to report them. The controls passed in hold the connection and do the work, while the
 * panel derives what to offer from their state and from the server's status. Someone who is in can
 * switch the microphone, deafen or leave. Someone connecting can cancel, and in the remaining
 * states the button joins or rejoins. A report opened here carries the leave function along, so
 * its dialog can offer to leave voice afterwards.
 */
import { useState } from "react";
import { openReport } from "../../harbour/shell/reports";
import { useI18n } from "../../i18n";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { KeptRoom } from "../../ui/KeptRoom";
import { StatusLine } from "../../ui/StatusLine";
import { useUntilSeen } from "../../ui/useUntilSeen";
import type { VoiceControls } from "./useGroupVoice";
import "./voice.css";

interface GroupVoicePanelProps {
  controls: VoiceControls;
  /** The player's account. */
  youId: string;
}

/** Whether one hears the group and is heard, and who else is there. */
export function GroupVoicePanel({ controls, youId }: GroupVoicePanelProps) {
  const { t } = useI18n();
  const { status, state, busy, micDenied, deafened, playbackBlocked } = controls;
  // Where one joined comes what ends that, then what turns the microphone on. Muting waits for nothing.
  const isNew = useUntilSeen(false, state);
  const { join, microphone, deafen, leave, play } = controls;
  // A missing status counts as not available. Any state but off keeps the panel shown, so a player
  // in voice does not lose the leave button when availability ends.
  const isOffered = Boolean(status?.available) || state !== "off";
  // Taken from the first render and not changed later. It marks a panel that was there before
  // voice was offered, for the styles to tell apart.
  const [isLate] = useState(!isOffered);
  const isLive = state === "live";
  // Being in voice does not need an open microphone: listening counts as well.
  const isIn = isLive || state === "listening";
  // The player's own account is left out, so nobody is offered a report on themselves. Before
  // joining, or without a status, the list is empty and its section is not drawn.
  const others = isIn ? (status?.participants.filter(({ account }) => account !== youId) ?? []) : [];
  // Needs an entry for each voice state, since the status line looks its words up by state.
  const words = {
    off: t("voice.state.off", {}, "Voice off"),
    connecting: t("voice.state.connecting", {}, "Connecting voice…"),
    listening: t("voice.state.listening", {}, "Mic off"),
    live: t("voice.state.live", {}, "Mic on"),
    interrupted: t("voice.state.interrupted", {}, "Voice stopped"),
    unavailable: t("voice.state.unavailable", {}, "Voice unavailable"),
  };
  return (
    <KeptRoom shown={isOffered}>
      <section
        className="group-voice"
        data-late={isLate || undefined}
        aria-label={t("voice.title", {}, "Group voice")}
      >
        <StatusLine>
          <GameIcon name={isLive ? "signals" : "lock"} />
          {words[state]}
          {deafened && ` · ${t("voice.deafened", {}, "Sound off")}`}
        </StatusLine>
        <div className="item-actions">
          {isIn && (
            <>
              <HudButton disabled={busy || (isNew && !isLive)} onPress={() => void microphone(!isLive)}>
                {isLive ? t("voice.mute", {}, "Mute mic") : t("voice.startMic", {}, "Turn on mic")}
              </HudButton>
              <HudButton pressed={deafened} onPress={deafen}>
                {t("voice.deafen", {}, "Deafen")}
              </HudButton>
              <HudButton onPress={leave}>{t("voice.leave", {}, "Leave voice")}</HudButton>
            </>
          )}
          {state === "connecting" && (
            <HudButton disabled={isNew} onPress={leave}>
              {t("common.cancel", {}, "Cancel")}
            </HudButton>
          )}
          {!isIn && state !== "connecting" && (
            <HudButton disabled={busy || !status?.available} onPress={() => void join()}>
              {state === "interrupted"
                ? t("voice.rejoin", {}, "Rejoin voice")
                : t("voice.join", {}, "Join voice")}
            </HudButton>
          )}
          {playbackBlocked && (
            <HudButton onPress={() => void play()}>{t("voice.play", {}, "Play voice audio")}</HudButton>
          )}
        </div>
        {micDenied && <StatusLine tone="warning">{t("voice.denied", {}, DENIED)}</StatusLine>}
        {others.length > 0 && (
          <details>
            <summary>{t("voice.participants", {}, "Voice participants")}</summary>
            <KeptList>
              {others.map(({ id: ref, account: id, name }) => (
                <li key={ref}>
                  <bdi>{name}</bdi>
                  <HudButton
                    look="quiet"
                    aria-label={t("voice.report", { name }, "Report {{name}} in voice")}
                    onPress={() => openReport({ id, ref, name, kind: "signal", voice: true, onLeave: leave })}
                  >
                    {t("guild.report", {}, "Report")}
                  </HudButton>
                </li>
              ))}
            </KeptList>
          </details>
        )}
      </section>
    </KeptRoom>
  );
}

/**
 * Declared below the component but read when it renders, by which time the module has been
 * evaluated.
 */
const DENIED = "Microphone unavailable. You can keep listening and use chat or signals.";
