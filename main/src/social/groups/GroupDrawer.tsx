import { useEffect, useState } from "react";
import { ownCrew } from "../../harbour/scene/place";
import { isCrewActive } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame, useNotice, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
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
  useReadPings();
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
        {group ? <Members crew={group} close={close} /> : <Lobby />}
      </div>
    </Dialog>
  );
}

/** Pings were shown as they came: whoever looks at their Group has nothing more to read. */
function useReadPings() {
  const { store } = useShellServices();
  const unread = useShell((state) => state.unreadGroupChat);
  useEffect(() => {
    if (unread > 0) store.set({ unreadGroupChat: 0 });
  }, [store, unread]);
}
