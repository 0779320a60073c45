/*
 * Draws the group dialog around either the lobby or the player's group, depending on whether
 * `isCrewActive` accepts the crew. What must outlive a change between the two, such as the chosen
 * sections, the city fields and the lobby wishes, is held by the drawer and handed down to
 * `Sections`. `Sections` itself is mounted anew on joining or leaving, so state kept only inside
 * it is lost then. The compass trail finder takes the place of the sections by hiding them,
 * without unmounting them.
 */
import type { Flotilla } from "@brindova/protocol/gameState";
import { type ReactNode, useEffect, useState } from "react";
import { ownCrew } from "../../harbour/scene/place";
import { isCrewActive } from "../../harbour/shell/roster";
import { useShell } from "../../harbour/shell/store";
import { useGame, useNotice, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { AnswerLine } from "../../ui/StatusLine";
import { TabPanel, Tabs } from "../../ui/Tabs";
import { type Contacts, useActions } from "../../ui/useActions";
import GroupChat from "../chat/group/GroupChat";
import CitiesTab from "./CitiesTab";
import { groupTitle, LARGEST_GROUP } from "./groups";
import { FIRST_WISHES, Lobby } from "./Lobby";
import { Members } from "./Members";
import { CompanionFinder } from "./trails/CompanionFinder";
import { useCompassTrail } from "./trails/CompassTrail";
import { type CityInputs, useCityInputs } from "./useCityInputs";
import "../side-panel.css";
import "./groups.css";

/**
 * `first` means the members for a group and the lobby for whoever is alone, so the same id serves
 * both sides.
 */
type Section = "first" | "chat" | "cities";

/** Finds company, and keeps it together. */
export default function GroupDrawer({ close }: { close(): void }) {
  const { t } = useI18n();
  const game = useGame();
  const notice = useNotice();
  const pending = usePending();
  const send = useSend();
  const trail = useCompassTrail();
  const [isFinding, find] = useState(false);
  const crew = ownCrew(game);
  // A crew that isn't active counts as no group at all. Code below has to test `group` and not
  // `crew`, or it would treat such a player as grouped.
  const group = isCrewActive(crew) ? crew : undefined;
  const isGrouped = group !== undefined;
  // Whoever leaves a group finds the lobby as they left it.
  const [sections, setSections] = useState<Record<"group" | "lobby", Section>>({
    group: "first",
    lobby: "first",
  });
  // This picks the remembered section and is also the key that remounts `Sections`. Someone who
  // leaves while reading the chat gets the lobby's own section, perhaps the cities, and finds the
  // chat again on joining the next group.
  const side = isGrouped ? "group" : "lobby";
  const inputs = useCityInputs();
  const [wishes, setWishes] = useState(FIRST_WISHES);
  // One object serves all invitations made in the drawer, so their failures are put into words
  // here and end up in the one status line at the top.
  const contacts = useActions((failure) =>
    messageOf(failure, t("group.inviteFailed", {}, "Could not invite player.")),
  );
  const { status, setStatus } = contacts;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was told of one group says nothing of the next
  useEffect(() => setStatus(""), [isGrouped]);
  // Both are needed: if the trail goes away while `isFinding` is still true, the sections come
  // back by themselves instead of leaving the dialog empty.
  const showsFinder = trail !== null && isFinding;
  const name = t("hud.group", {}, "Group");
  // The group's title heads the dialog only in the chat section. A missing or empty title falls
  // back to the general name.
  return (
    <Dialog
      icon="link"
      title={(sections[side] === "chat" && group?.group?.title) || name}
      pages={{ name, title: null }}
      closeLabel={t("group.close", {}, "Close group")}
      className="side-panel groups"
      modal={false}
      notice={notice}
      headButtons={
        <>
          {group && (
            <span>
              {t(
                "group.membersOf",
                { members: group.members.length, most: group.group?.maxSize ?? LARGEST_GROUP },
                "{{members}}/{{most}} members",
              )}
            </span>
          )}
          {trail && (
            <HudButton icon="compass" pressed={isFinding} onPress={() => find(!isFinding)}>
              {isFinding ? t("group.back", {}, "Back to Group") : t("group.trails", {}, "Compass trails")}
            </HudButton>
          )}
        </>
      }
      onClose={close}
    >
      <AnswerLine closeLabel={t("group.dismissStatus", {}, "Dismiss status")} onClose={() => setStatus("")}>
        {status}
      </AnswerLine>
      {showsFinder && (
        <CompanionFinder
          pending={pending}
          grouped={isGrouped}
          pace={game.you.pace ?? "standard"}
          follow={(lead) => {
            trail.follow(lead);
            close();
          }}
          send={send}
          close={close}
        />
      )}
      {/* It stays, with what was typed into it. */}
      <div className="groups-body" hidden={showsFinder}>
        <Sections
          key={side}
          group={group}
          inputs={inputs}
          lobby={<Lobby wishes={wishes} setWishes={setWishes} />}
          contacts={contacts}
          close={close}
          section={sections[side]}
          select={(section) => setSections({ ...sections, [side]: section })}
        />
      </div>
    </Dialog>
  );
}

/**
 * `lobby` comes as a finished element because its wishes are held by the drawer. It is used only
 * while `group` is undefined.
 */
interface SectionsProps {
  group: Flotilla | undefined;
  section: Section;
  select(section: Section): void;
  inputs: CityInputs;
  lobby: ReactNode;
  contacts: Contacts;
  close(): void;
}

/** Who is together and what they say, or for whoever is alone how to find others; and the cities for both. */
function Sections({ group, section, select, inputs, lobby, contacts, close }: SectionsProps) {
  const { t } = useI18n();
  const { you, cities = [] } = useGame();
  const unread = useShell((state) => state.unreadGroupChat);
  const first = group
    ? `${t("group.members", {}, "Members")} (${group.members.length})`
    : t("group.finder", {}, "Group Finder");
  // The chat tab exists only in a group. A choice is stored for the current side alone, so the
  // lobby can't come to hold `chat`, for which it has no panel.
  const tabs = [
    { id: "first" as const, label: first },
    ...(group ? [{ id: "chat" as const, label: t("social.groupChat", {}, "Group Chat"), unread }] : []),
    { id: "cities" as const, label: `${t("guild.cities", {}, "Cities")} (${cities.length})` },
  ];
  // Spread into the tab row and into each panel, so that they agree on which section is active.
  const place = { prefix: "group", active: section };
  // The group's name is left out above the chat, where the dialog takes the group's title as its
  // own. `rallyHere` is true for the captain only.
  return (
    <>
      <Tabs
        {...place}
        tabs={tabs}
        label={
          group
            ? t("group.sections", {}, "Group sections")
            : t("group.lobbySections", {}, "Lobby and City sections")
        }
        select={select}
      />
      {group && section !== "chat" && <GroupName group={group} />}
      <TabPanel {...place} id="first" keeps>
        {group ? <Members crew={group} contacts={contacts} close={close} /> : lobby}
      </TabPanel>
      {group && (
        <TabPanel {...place} id="chat">
          <GroupChat rallyHere={group.captainId === you.id} />
        </TabPanel>
      )}
      <TabPanel {...place} id="cities">
        <CitiesTab inputs={inputs} />
      </TabPanel>
    </>
  );
}

/**
 * Tells the members and the limit of the group, with `LARGEST_GROUP` standing in where no
 * `maxSize` is given.
 */
function GroupName({ group: crew }: { group: Flotilla }) {
  const { t } = useI18n();
  const { members, group } = crew;
  // Any mode other than `open` reads as invite only, and so does a crew without group details.
  const mode =
    group?.joinMode === "open"
      ? t("group.freeToJoin", {}, "Free to Join")
      : t("group.inviteOnly", {}, "Invite Only");
  const count = `${members.length}/${group?.maxSize ?? LARGEST_GROUP}`;
  return (
    <p className="groups-name">
      <b dir="auto">{groupTitle(t, crew)}</b> <span className="groups-badge">{`${mode} · ${count}`}</span>
    </p>
  );
}
