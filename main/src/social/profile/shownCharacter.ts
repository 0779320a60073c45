import {
  type CharacterAppearance,
  type CharacterId,
  DEFAULT_CHARACTER_ID,
  presetAppearance,
} from "@brindova/content/characters";
import type { AccountProfileProps } from "./props";

export interface ShownCharacter {
  id: CharacterId;
  name: string;
  appearance: CharacterAppearance;
}

type Known = Partial<Pick<AccountProfileProps["account"], "character_id" | "character_name" | "appearance">>;

/**
 * What the world shows of the player comes before what the account remembers: the answer to a change may have been lost,
 * and the next one would take it back.
 */
export function shownCharacter(
  account: Known & { username: string },
  live: Known | undefined,
): ShownCharacter {
  const id = live?.character_id ?? account.character_id ?? DEFAULT_CHARACTER_ID;
  return {
    id,
    name: live?.character_name || account.character_name || account.username,
    appearance: live?.appearance ?? account.appearance ?? presetAppearance(id),
  };
}
