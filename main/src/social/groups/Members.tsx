/*
 * Puts together the view of a Group from its crew: voice, quick pings, the waypoint, the roster
 * and the ways out. Whether the player is the captain is worked out once in Members and passed
 * down, and it decides whether join requests, settings, clearing the waypoint and disbanding
 * appear at all. The sections keep no copy of the Group; they send commands and draw whatever crew
 * comes in next. The roster of explorers is matched to members by account id, which gives each row
 * its place.
 */
import type { Flotilla } from "@brindova/protocol/gameState";
import { useShellServices } from "../../harbour/shell/shell";
import { openWorldMap } from "../../harbour/shell/view";
import { useExplorers, useGame, usePending, usePlaceOnMap, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { waypointName } from "../../i18n/waypoint-name";
import { useArmed } from "../../ui/choices";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { Pieces } from "../../ui/Pieces";
import { PlayerText } from "../../ui/PlayerText";
import type { Contacts } from "../../ui/useActions";
import GroupVoice from "../voice/GroupVoice";
import { GroupSettings } from "./GroupSettings";
import { LARGEST_GROUP, wayTo } from "./groups";
import { MemberRow } from "./MemberRow";

interface MembersProps {
  /**
   * Its group part can be missing. Then the size falls back to LARGEST_GROUP, there are no join
   * requests, and no waypoint is drawn.
   */
  crew: Flotilla;
  /**
   * Only handed on to the leader's settings.
   */
  contacts: Contacts;
  /**
   * Used where something leads out of this view, such as the map, a visit or a letter.
   */
  close(): void;
}

/** For whoever is in a Group: who else is, where it goes, and what its leader can change. */
export function Members({ crew, contacts, close }: MembersProps) {
  const { t } = useI18n();
  const { you } = useGame();
  // A member who is not in this roster gets undefined as seen: the row then says just "Online" or
  // "Offline" and can't be tracked.
  const explorers = useExplorers();
  const { members, group, captainId } = crew;
  const isLeader = captainId === you.id;
  // Three members with a maxSize of 8 give "3/8"; without group settings the same three give
  // "3/16".
  const count = `${members.length}/${group?.maxSize ?? LARGEST_GROUP}`;
  return (
    <>
      <GroupVoice />
      <Pings crew={crew} isLeader={isLeader} />
      <Waypoint crew={crew} isLeader={isLeader} close={close} />
      {isLeader && <JoinRequests requests={group?.joinRequests ?? []} />}
      <section aria-label={t("group.membersList", {}, "Group members")}>
        <h3>{`${t("group.roster", {}, "Roster")} (${count})`}</h3>
        <KeptList className="hud-list">
          {members.map((member) => (
            <MemberRow
              key={member.accountId}
              seen={explorers.find(({ accountId }) => accountId === member.accountId)}
              member={member}
              captainId={captainId}
              close={close}
            />
          ))}
        </KeptList>
      </section>
      {isLeader && <GroupSettings crew={crew} explorers={explorers} contacts={contacts} />}
      <WaysOut isLeader={isLeader} />
    </>
  );
}

/**
 * Each ping has a fixed code for the server and a translated label for people. The label is also
 * what the notice quotes, so a leader's RALLY is confirmed as "Rally here" though the code sent is
 * the same.
 */
function Pings({ crew, isLeader }: { crew: Flotilla; isLeader: boolean }) {
  const { t } = useI18n();
  const { notices } = useShellServices();
  const { you } = useGame();
  const pending = usePending();
  const send = useSend();
  // The player's own entry is left out, or one would always seem to be heard. This only chooses
  // the wording of the notice: the ping is sent either way.
  const isHeard = crew.members.some(({ accountId, connected }) => connected && accountId !== you.id);
  // The const assertion keeps each code as its literal type; without it the codes would widen to
  // string.
  const pings = [
    ["OMW", t("social.pingOmw", {}, "On my way")],
    ["HELP", t("social.pingHelp", {}, "Need help")],
    ["READY", t("social.pingReady", {}, "Ready")],
    ["RALLY", isLeader ? t("social.rallyHere", {}, "Rally here") : t("social.pingRally", {}, "Rally")],
  ] as const;
  // Over the panel's edge: a line among the buttons would move those below it as it comes and goes.
  const tellSent = (text: string) =>
    notices.notify(
      isHeard
        ? t("group.pingSent", { text }, "Sent to your Group: {{text}}")
        : t("group.pingAlone", {}, "Nobody else in your Group is playing now."),
    );
  return (
    <fieldset className="groups-row" aria-label={t("group.pings", {}, "Quick Group pings")}>
      {pings.map(([ping, label]) => (
        <HudButton
          key={ping}
          pending={pending}
          onPress={() => send("GROUP_PING", { ping }, () => tellSent(label))}
        >
          {label}
        </HudButton>
      ))}
    </fieldset>
  );
}

/**
 * The hooks stand before the early return because React needs them to run in the same order at
 * every render, whether there is a waypoint or not.
 */
function Waypoint({ crew, isLeader, close }: { crew: Flotilla; isLeader: boolean; close(): void }) {
  const { t } = useI18n();
  const shell = useShellServices();
  // While the player's place is unknown, wayTo gives an empty text and only the waypoint's name is
  // shown.
  const place = usePlaceOnMap();
  const pending = usePending();
  const send = useSend();
  const waypoint = crew.group?.waypoint;
  if (!waypoint) return null;
  // Closes this view before asking for the map, so that the map comes last.
  const showMap = () => {
    close();
    openWorldMap(shell);
  };
  return (
    <div className="groups-row">
      <span>
        ◆ <PlayerText>{waypointName(t, waypoint)}</PlayerText> {wayTo(t, place, waypoint)}
      </span>
      <HudButton onPress={showMap}>{t("map.short", {}, "Map")}</HudButton>
      {isLeader && (
        <HudButton pending={pending} onPress={() => send("GROUP_WAYPOINT_CLEAR", {})}>
          {t("market.clear", {}, "Clear")}
        </HudButton>
      )}
    </div>
  );
}

/**
 * Both the group and its list may be missing, and TypeScript allows no lookup on a type that can
 * be undefined. NonNullable is therefore needed at both levels.
 */
type Requests = NonNullable<NonNullable<Flotilla["group"]>["joinRequests"]>;

/**
 * Accepting and declining are one command told apart by accept. accountId is renamed while it is
 * unpacked so that it fits the payload's account_id. The asks- ids tie each pair of buttons to a
 * name and can't clash with the member- ids of the roster.
 */
function JoinRequests({ requests }: { requests: Requests }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const title = t("group.joinRequests", {}, "Join requests");
  return (
    <KeptList heading={`${title} (${requests.length})`} className="hud-list" aria-label={title}>
      {requests.map(({ accountId: account_id, characterName, username }) => (
        <li key={account_id}>
          <span>
            <b id={`asks-${account_id}`} dir="auto">
              {characterName}
            </b>
            <small>
              <Pieces of={[`@${username}`, t("group.wantsToJoin", {}, "wants to join")]} />
            </small>
          </span>
          <div className="item-actions">
            <RowSubject value={`asks-${account_id}`}>
              <HudButton
                pending={pending}
                onPress={() => send("GROUP_RESPOND_REQUEST", { account_id, accept: true })}
              >
                {t("guild.accept", {}, "Accept")}
              </HudButton>
              <HudButton
                pending={pending}
                onPress={() => send("GROUP_RESPOND_REQUEST", { account_id, accept: false })}
              >
                {t("guild.decline", {}, "Decline")}
              </HudButton>
            </RowSubject>
          </div>
        </li>
      ))}
    </KeptList>
  );
}

function WaysOut({ isLeader }: { isLeader: boolean }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  // Leaving and disbanding are armed separately, so a first press on one never counts as the
  // confirmation of the other. The flag changes the label, and the command sits in the callback
  // given to askToLeave.
  const [isLeaving, askToLeave] = useArmed();
  const [isDisbanding, askToDisband] = useArmed();
  return (
    <footer className="groups-ways-out">
      <HudButton icon="exit" pending={pending} {...askToLeave(() => send("FLOTILLA_LEAVE", {}))}>
        {isLeaving
          ? t("social.leaveGroupSure", {}, "Press again to leave")
          : t("social.leaveGroup", {}, "Leave Group")}
      </HudButton>
      {isLeader && (
        <HudButton look="danger" pending={pending} {...askToDisband(() => send("GROUP_DISBAND", {}))}>
          {isDisbanding
            ? t("group.disbandSure", {}, "Confirm Disband")
            : t("group.disband", {}, "Disband Group")}
        </HudButton>
      )}
    </footer>
  );
}
