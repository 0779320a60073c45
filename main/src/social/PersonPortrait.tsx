/*
 * Draws the portrait of one account from the shell store. An appearance found in the snapshot is
 * drawn on the account's character; without one, the plain character portrait stands in.
 */
import { CharacterPortrait } from "../characters/CharacterPortrait";
import { LookPortrait } from "../characters/LookPortrait";
import { faceOf } from "../harbour/shell/faces";
import { useShell } from "../harbour/shell/store";

export function PersonPortrait({ accountId, isOnline }: { accountId: string; isOnline?: boolean }) {
  const face = useShell((state) => faceOf(state, accountId));
  const look = useShell(({ snapshot }) => {
    const seen = snapshot?.entities.find(({ id }) => id === accountId);
    // As text, equal looks compare as equal, even if a new snapshot brings another object.
    return seen?.appearance && JSON.stringify(seen.appearance);
  });
  const className = isOnline ? "is-online" : "";
  if (!look) return <CharacterPortrait id={face} className={className} />;
  return <LookPortrait characterId={face} appearance={JSON.parse(look)} className={className} />;
}
