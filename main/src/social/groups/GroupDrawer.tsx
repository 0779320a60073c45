import type { Flotilla } from "@brindova/protocol/gameState";
import { useState } from "react";
import { ownCrew } from "../../harbour/scene/place";
import { isCrewActive } from "../../harbour/shell/roster";
import { useShell } from "../../harbour/shell/store";
import { useGame, useNotice, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { TabPanel, Tabs } from "../../ui/Tabs";
import GroupChat from "../chat/group/GroupChat";
import CitiesTab from "./CitiesTab";
import { LARGEST_GROUP } from "./groups";
import { Lobby } from "./Lobby";
import { Members } from "./Members";
import { CompanionFinder } from "./trails/CompanionFinder";
import { useCompassTrail } from "./trails/CompassTrail";
import { useCityInputs } from "./useCityInputs";
import "../side-panel.css";
import "./groups.css";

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
  const group = isCrewActive(crew) ? crew : undefined;
  const showsFinder = trail !== null && isFinding;
  return (
    <Dialog
      title={t("hud.group", {}, "Group")}
      closeLabel="Close group"
      className="side-panel groups"
      modal={false}
      notice={notice}
      headButtons={
        <>
          {group && <span>{`${group.members.length}/${group.group?.maxSize ?? LARGEST_GROUP} members`}</span>}
          {trail && (
            <HudButton icon="compass" pressed={isFinding} onPress={() => find(!isFinding)}>
              {isFinding ? "Back to Group" : "Compass trails"}
            </HudButton>
          )}
        </>
      }
      onClose={close}
    >
      {showsFinder && (
        <CompanionFinder
          pending={pending}
          grouped={group !== undefined}
          pace={game.you.pace ?? "standard"}
          follow={(lead) => {
            trail.follow(lead);
            close();
          }}
          {...{ send, close }}
        />
      )}
      {/* It stays, with what was typed into it. */}
      <div className="groups-body" hidden={showsFinder}>
        <Sections key={group ? "group" : "lobby"} crew={group} close={close} />
      </div>
    </Dialog>
  );
}

interface SectionsProps {
  crew: Flotilla | undefined;
  close(): void;
}

/** Who is together and what they say, or for whoever is alone how to find others; and the cities for both. */
function Sections({ crew, close }: SectionsProps) {
  const { t } = useI18n();
  const { you, cities = [] } = useGame();
  const unread = useShell((state) => state.unreadGroupChat);
  const inputs = useCityInputs();
  const [tab, select] = useState("first");
  const first = crew
    ? `${t("group.members", {}, "Members")} (${crew.members.length})`
    : t("group.finder", {}, "Group Finder");
  const chat = { id: "chat", label: t("social.groupChat", {}, "Group Chat"), unread };
  const tabs = [
    { id: "first", label: first },
    ...(crew ? [chat] : []),
    { id: "cities", label: `Cities (${cities.length})` },
  ];
  const place = { prefix: "group", active: tabs.some(({ id }) => id === tab) ? tab : "first" };
  return (
    <>
      <Tabs
        {...place}
        tabs={tabs}
        label={crew ? "Group sections" : "Lobby and City sections"}
        select={select}
      />
      <TabPanel {...place} id="first" keeps>
        {crew ? <Members crew={crew} close={close} /> : <Lobby />}
      </TabPanel>
      {crew && (
        <TabPanel {...place} id="chat">
          <GroupChat rallyHere={crew.captainId === you.id} />
        </TabPanel>
      )}
      <TabPanel {...place} id="cities">
        <CitiesTab inputs={inputs} close={close} />
      </TabPanel>
    </>
  );
}
