import { CONTENT_PLACES } from "./content";
import { FAMILY_PLACES } from "./families";
import { GUILD_PLACES } from "./guild";
import { INLINE_PLACES } from "./inline";
import { PANEL_PLACES } from "./panels";
import { SHELL_PLACES } from "./shell";

const PLACES: Readonly<Record<string, string>> = {
  ...CONTENT_PLACES,
  ...PANEL_PLACES,
  ...GUILD_PLACES,
  ...SHELL_PLACES,
  ...INLINE_PLACES,
};
const FAMILIES = Object.entries(FAMILY_PLACES);

/** What a text is and where it stands on the screen. */
export function placeOf(key: string): string | undefined {
  return PLACES[key];
}

/** The beginning that a key shares with its like, and what they all are. */
export function familyOf(key: string): readonly [prefix: string, place: string] | undefined {
  return FAMILIES.find(([prefix]) => key.startsWith(prefix));
}
