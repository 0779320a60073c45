/*
 * Gives a player without a Group three ways into one: answering an invitation, founding a Group,
 * or picking an open one. Invitations are worked out from the game state at each render, so their
 * count and seconds follow game.now. The founding form holds no state: its values come in as
 * wishes, and every edit goes back as a whole new object through setWishes. Nothing here switches
 * to another view after a command; the buttons only send it.
 */
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { GROUP_SIZES, type GroupWishes, invitationCard, waitingInvites } from "./groups";
import { OpenGroups } from "./OpenGroups";
import { SettingsFields } from "./SettingsFields";

/**
 * The form's picker marks a size only when max_size is one of GROUP_SIZES, as 8 is. "open" and
 * listed: true belong together, as in the form's own rule for open Groups.
 */
export const FIRST_WISHES: GroupWishes = { title: "", join_mode: "open", max_size: 8, listed: true };

interface LobbyProps {
  /** For a Group of one's own. Whoever shows the lobby holds them, so that they are still there when that has ended. */
  wishes: GroupWishes;
  setWishes(wishes: GroupWishes): void;
}

/** For whoever is alone: who invites them, a Group of their own, and those that can be joined. */
export function Lobby(props: LobbyProps) {
  return (
    <>
      <Invitations />
      <NewGroup {...props} />
      <OpenGroups />
    </>
  );
}

function Invitations() {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  // Expired invitations are already gone here, so the heading's count and the rows agree.
  const waiting = waitingInvites(game);
  return (
    <KeptList
      heading={`${t("group.incoming", {}, "Incoming invitations")} (${waiting.length})`}
      className="hud-list"
      aria-label={t("group.invitations", {}, "Group invitations")}
    >
      {waiting.map((invite) => {
        const { heading, seconds, from } = invitationCard(t, game, invite);
        // Both answers carry the same payload; only the command name tells accepting from
        // declining.
        const answer = { invite_id: invite.id };
        return (
          <li key={invite.id}>
            <span dir="auto">
              <b>{heading}</b> {seconds}s
              <small>{t("group.invitedBy", { name: from }, "From {{name}}")}</small>
            </span>
            <HudButton icon="check" pending={pending} onPress={() => send("DOCK_ACCEPT", answer)}>
              {t("guild.accept", {}, "Accept")}
            </HudButton>
            <HudButton icon="close" pending={pending} onPress={() => send("DOCK_DECLINE", answer)}>
              {t("guild.decline", {}, "Decline")}
            </HudButton>
          </li>
        );
      })}
    </KeptList>
  );
}

/**
 * The later spread wins in the change handler: from an unlisted "invite", choosing "open" gives
 * open and listed, while choosing "invite" leaves listed as it was. The rule looks at the change
 * alone, not at the merged result. The title keeps its outer spaces while it is being typed and is
 * trimmed only in the payload of GROUP_CREATE.
 */
function NewGroup({ wishes, setWishes }: LobbyProps) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const title = t("group.create", {}, "Create a Group");
  return (
    <section className="groups-form" aria-label={title}>
      <h3>{title}</h3>
      <SettingsFields
        wishes={wishes}
        sizes={GROUP_SIZES}
        words={{
          goal: t("group.goal", {}, "Group goal"),
          placeholder: t("group.goalPlaceholder", {}, "Group name or goal…"),
          size: t("group.size", {}, "Maximum group size"),
          listed: t("group.listInFinder", {}, "List in Group Finder"),
        }}
        // What everybody may join is meant to be found.
        change={(change) =>
          setWishes({ ...wishes, ...change, ...(change.join_mode === "open" && { listed: true }) })
        }
      />
      <HudButton
        icon="add"
        look="primary"
        pending={pending}
        onPress={() => send("GROUP_CREATE", { ...wishes, title: wishes.title.trim() })}
      >
        {t("group.createBtn", {}, "Create Group")}
      </HudButton>
    </section>
  );
}
