import { useEffect, useState } from "react";
import { BackgroundMusic } from "./BackgroundMusic";
import { SoundEffects } from "./SoundEffects";

/** The players of sounds and music. They live as long as the game's page, whoever is signed in. */
export function useAmbience(hasMusic: boolean): SoundEffects {
  const [sounds] = useState(() => new SoundEffects());
  const [music, setMusic] = useState<BackgroundMusic | null>(null);
  useEffect(() => () => sounds.dispose(), [sounds]);
  useEffect(() => {
    const player = new BackgroundMusic();
    setMusic(player);
    return () => player.dispose();
  }, []);
  useEffect(() => music?.setEnabled(hasMusic), [music, hasMusic]);
  return sounds;
}
