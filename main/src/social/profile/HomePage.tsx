/*
 * Draws the player's portrait and names above links to the four main pages of the profile. It
 * holds no state: the modal passes in the character already chosen between world and account, and
 * each link only reports its page through `open`.
 */
import { LookPortrait } from "../../characters/LookPortrait";
import { useI18n } from "../../i18n";
import { ProfileLink } from "./ProfileLink";
import { type OpenPage, titleOf } from "./pages";
import type { ShownCharacter } from "./shownCharacter";

interface HomePageProps {
  character: ShownCharacter;
  username: string;
  open: OpenPage;
}

/** Who is signed in, and the way to everything else. */
export function HomePage({ character, username, open }: HomePageProps) {
  // The character's name takes its direction from its own letters. The username is fixed to
  // left-to-right, so that the @ stays in front of it on a right-to-left page.
  const { t } = useI18n();
  return (
    <>
      <p className="profile-identity">
        <LookPortrait characterId={character.id} appearance={character.appearance} />
        <strong dir="auto">{character.name}</strong>
        <span dir="ltr">@{username}</span>
      </p>
      <nav className="profile-links" aria-label={titleOf("home", t)}>
        <ProfileLink icon="person" title={titleOf("character", t)} open={() => open("character")} />
        <ProfileLink icon="settings" title={titleOf("controls", t)} open={() => open("controls")} />
        <ProfileLink icon="shield" title={titleOf("privacy", t)} open={() => open("privacy")} />
        <ProfileLink icon="key" title={titleOf("account", t)} open={() => open("account")} />
      </nav>
    </>
  );
}
