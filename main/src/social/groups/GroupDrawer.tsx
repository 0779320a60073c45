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
import { LARGEST_GROUP } from "./groups";
import { Lobby } from "./Lobby";
import { Members } from "./Members";
import { CompanionFinder } from "./trails/CompanionFinder";
import { useCompassTrail } from "./trails/CompassTrail";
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
        {group ? <GroupView crew={group} close={close} /> : <Lobby />}
      </div>
    </Dialog>
  );
}

interface GroupViewProps {
  crew: Flotilla;
  close(): void;
}

/** Together: who is here, and what they say. */
function GroupView({ crew, close }: GroupViewProps) {
  const { t } = useI18n();
  const { you } = useGame();
  const unread = useShell((state) => state.unreadGroupChat);
  const [tab, select] = useState("members");
  const tabs = [
    { id: "members", label: `${t("group.members", {}, "Members")} (${crew.members.length})` },
    { id: "chat", label: t("social.groupChat", {}, "Group Chat"), unread },
  ];
  const place = { prefix: "group", active: tab };
  return (
    <>
      <Tabs {...place} tabs={tabs} label="Group sections" select={select} />
      <TabPanel {...place} id="members">
        <Members crew={crew} close={close} />
      </TabPanel>
      <TabPanel {...place} id="chat">
        <GroupChat rallyHere={crew.captainId === you.id} />
      </TabPanel>
    </>
  );
}
