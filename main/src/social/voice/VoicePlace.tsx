import { createContext, type ReactNode, useContext } from "react";
import { useGroup } from "../../harbour/shell/world";
import { useSocialSettings } from "../settings/useSocialSettings";
import { useGroupVoice, type VoiceControls } from "./useGroupVoice";

const VoiceContext = createContext<VoiceControls | null>(null);

/** Around the player's screens, so that one speaks on whichever of them is open. */
export function VoicePlace({ children }: { children: ReactNode }) {
  const { preferences } = useSocialSettings();
  const controls = useGroupVoice(
    useGroup(({ id }) => id),
    preferences.muteVoice,
  );
  return <VoiceContext value={controls}>{children}</VoiceContext>;
}

export function useVoice(): VoiceControls | null {
  return useContext(VoiceContext);
}
