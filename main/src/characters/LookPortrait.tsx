/*
 * Shows a small picture of a player, choosing between a ready-made portrait and one taken of their
 * own look.
 */
import { normalizeAppearance, portraitOf, presetOf } from "@brindova/content/characters";
import { useEffect, useSyncExternalStore } from "react";
import { CharacterPortrait } from "./CharacterPortrait";
import { askForPicture, onPictureTaken, pictureOf } from "./lookPictures";

interface LookPortraitProps {
  characterId: string | undefined;
  appearance: unknown;
  className?: string;
}

/** Somebody in the clothes that they wear. Until their picture is taken, the character who comes nearest. */
export function LookPortrait({ characterId, appearance, className = "" }: LookPortraitProps) {
  const own = appearance ? normalizeAppearance(appearance, characterId) : undefined;
  // The text serves as the key of the picture. It stays empty for a preset or an absent look, so
  // nothing is asked for then.
  const look = own && !presetOf(own) ? JSON.stringify(own) : "";
  const picture = useSyncExternalStore(onPictureTaken, () => pictureOf(look));
  // `look` is compared as text, so an equal appearance in a new object does not ask again.
  useEffect(() => {
    if (look) askForPicture(look);
  }, [look]);
  if (!picture) return <CharacterPortrait id={portraitOf(characterId, appearance)} className={className} />;
  return (
    <span
      aria-hidden="true"
      className={`character-portrait ${className}`.trimEnd()}
      style={{ backgroundImage: `url("${picture}")`, backgroundSize: "cover" }}
    />
  );
}
