import { useShellServices } from "../../harbour/shell/shell";
import { GroupVoicePanel } from "./GroupVoicePanel";
import { useVoice } from "./VoicePlace";

/** The voice panel of the player's own group, for any screen over the world. */
export default function GroupVoice() {
  const { account } = useShellServices();
  const controls = useVoice();
  return controls && <GroupVoicePanel controls={controls} youId={account.id} />;
}
