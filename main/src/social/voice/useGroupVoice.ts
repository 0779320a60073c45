/*
 * Keeps one `VoiceVisit` for the component's lifetime, mirrors its state into React and hands its
 * methods out beside that state.
 */
import { useEffect, useMemo, useState } from "react";
import { SILENT, type VoiceState, VoiceVisit } from "./VoiceVisit";

export interface VoiceControls
  extends VoiceState,
    Pick<VoiceVisit, "join" | "microphone" | "deafen" | "leave" | "play"> {}

/** Speaking in a group; nothing happens without one, or while its voices are muted. */
export function useGroupVoice(groupId: string | undefined, muted: boolean): VoiceControls {
  const [state, setState] = useState(SILENT);
  const [visit] = useState(() => new VoiceVisit(setState));
  // A new group id or mute setting first runs the cleanup of `follow`, which leaves the old
  // group's room.
  useEffect(() => (groupId && !muted ? visit.follow() : undefined), [visit, groupId, muted]);
  return useMemo(() => {
    const { join, microphone, deafen, leave, play } = visit;
    return { ...state, join, microphone, deafen, leave, play };
  }, [state, visit]);
}
