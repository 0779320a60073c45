/*
 * Lists the explorers around with their actions, and below them the landmarks that can be chosen.
 * When no explorer is near, a text about who is online elsewhere and a way to the friends panel
 * come instead. Guiding to a person or a landmark goes through one function, which sets the guide
 * and closes the panel; at sea some landmarks send a command as well.
 */
import type { GameTarget } from "@brindova/protocol/gameState";
import { onlineCount } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { guideTo, openPanel } from "../../harbour/shell/view";
import { useExplorers, useGame, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { bearingName } from "../../maps/compass";
import { personId } from "../../scene/personId";
import { AddFriendButton } from "../../social/friends/AddFriendButton";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { Pieces } from "../../ui/Pieces";
import { canInvite } from "../hudState";
import { explorerTitle } from "./ExplorerCard";
import { InviteButton } from "./InviteButton";
import { VisitButton } from "./VisitButton";

/**
 * Targets with these actions are left out of the landmarks. It is a list of exceptions, so a
 * target with an action that is new to the game shows up unless it is added here.
 */
const NO_LANDMARKS = ["SALVAGE", "PICKUP", "ENTER_MAZE"];

/** Whom to look for instead. Anyone who plays elsewhere is only shown to friends, and only by name. */
function NobodyNear() {
  const { t } = useI18n();
  const shell = useShellServices();
  // One is taken off for the player: 5 online make 4 others. A count of 0 gives -1, which is why
  // the next line tests for `<= 0` and not for exactly 0.
  const others = useShell(({ snapshot }) => onlineCount(snapshot) - 1);
  const isAlone = others <= 0;
  return (
    <>
      <p>
        {isAlone
          ? t("hud.nobodyElse", {}, "Nobody else is online at the moment. Invite a friend:")
          : t(
              "hud.othersAway",
              { count: others },
              "Nobody is near you. Online elsewhere: {{count}}. See which of your friends play, and meet them:",
            )}
      </p>
      <HudButton icon="crew" onPress={() => openPanel(shell, { tab: "friends" })}>
        {t("hud.friends", {}, "Friends")}
      </HudButton>
    </>
  );
}

/** People and places around. */
export function NearbyList({ close }: { close(): void }) {
  const { t, locale } = useI18n();
  const shell = useShellServices();
  const game = useGame();
  const explorers = useExplorers();
  const send = useSend();
  // The text for an empty list is chosen by this filtered result, so it also appears when the only
  // targets nearby are of the excluded kinds.
  const landmarks = game.targets.filter(({ action }) => !NO_LANDMARKS.includes(action));
  // Takes the id of a target or a person id; a bare account id has to be turned into the latter
  // first, as the Guide button does.
  const guide = (id: string) => {
    guideTo(shell, id);
    close();
  };
  /** At sea the boat goes there at once, and the way home is always at hand. */
  const choose = ({ id, action, x, y }: GameTarget) => {
    // Happens for each landmark, on foot and at sea. Only the commands below need the skiff.
    guide(id);
    if (!game.you.skiff) return;
    // RETURN is sent by the target's id, ROUTE by its coordinates. The two exclude each other, so
    // one choice sends at most one command, and a landmark with another action only gets the
    // guide.
    if (action === "RETURN") send("INTERACT_START", { target_id: id });
    if (action === "ROUTE") send("AUTOPILOT_SET", { target_x: x, target_y: y });
  };
  return (
    <>
      {explorers.length > 0 && (
        <h3>{t("people.explorersOnline", { count: explorers.length }, "Explorers online ({{count}})")}</h3>
      )}
      {explorers.length === 0 && <NobodyNear />}
      <KeptList className="hud-list people-around">
        {explorers.map((explorer) => {
          const { accountId, username, level, regionTitle, direction, distanceTiles } = explorer;
          // AroundPanel picks this list when the player isn't inside, so region and bearing are
          // given without the check for a surface that ExplorerCard makes.
          const about = [
            `@${username}`,
            level && t("vitals.levelShort", { level }, "Lv {{level}}"),
            regionTitle,
            bearingName(t, direction),
            t("people.tilesAway", { count: distanceTiles }, "{{count}} tiles away"),
          ];
          // Built from the account, so that each row has its own id. The name carries it and
          // RowSubject gets the same value for the buttons of that row, so the two must stay
          // equal.
          const nameId = `around-${accountId}`;
          return (
            <li key={accountId}>
              <span>
                <b id={nameId}>{explorerTitle(explorer)}</b>
                <small>
                  <Pieces of={about} />
                </small>
              </span>
              <div className="item-actions">
                <RowSubject value={nameId}>
                  <HudButton onPress={() => guide(personId(accountId))}>
                    {t("people.guide", {}, "Guide")}
                  </HudButton>
                  <VisitButton explorer={explorer} close={close} />
                  <InviteButton
                    accountId={accountId}
                    label={
                      explorer.inWing
                        ? t("people.inGroup", {}, "In Group")
                        : t("people.inviteToGroup", {}, "Invite to Group")
                    }
                    disabled={explorer.inWing || !canInvite(game)}
                  />
                  <AddFriendButton accountId={accountId} name={explorer.characterName} />
                </RowSubject>
              </div>
            </li>
          );
        })}
      </KeptList>
      <h3>{t("people.landmarks", {}, "Landmarks & structures nearby")}</h3>
      <KeptList className="hud-list">
        {landmarks.map((target) => (
          <li key={target.id}>
            <HudButton onPress={() => choose(target)}>
              <b>{told(locale, target.label)}</b>
              {target.state && <small>{told(locale, target.state)}</small>}
            </HudButton>
          </li>
        ))}
      </KeptList>
      {landmarks.length === 0 && (
        <p>{t("people.noLandmarks", {}, "No structures or landmarks nearby yet.")}</p>
      )}
    </>
  );
}
