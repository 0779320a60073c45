import { CharacterPortrait } from "../characters/CharacterPortrait";
import { faceOf } from "../harbour/shell/faces";
import { useShell } from "../harbour/shell/store";

export function PersonPortrait({ accountId, isOnline }: { accountId: string; isOnline?: boolean }) {
  const face = useShell((state) => faceOf(state, accountId));
  return <CharacterPortrait id={face} className={isOnline ? "is-online" : ""} />;
}
