/*
 * Draws the cards that wait for the player, meaning invitations and the crew's travel proposal,
 * and the button that leads out of an encounter, a mooring or a group. GroupBanner decides from
 * game state, clock and chosen target what is due, and Together picks the one way out that
 * applies. Where leaving may cost something or be pressed by mistake, LeaveQuestion asks first,
 * and the command goes out only after that.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { type ReactNode, useEffect, useState } from "react";
import { createPortal } from "react-dom";
import { observatoryArrivalState } from "../../engine3d/observatory/controls";
import { CardPlace, Place, useIsSmall } from "../../harbour/frame/Place";
import { ownOrFirstCrew } from "../../harbour/scene/place";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { needsInvitation } from "../../social/groups/groups";
import { HudDialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { useChosen } from "../context/useChosen";
import { isInside } from "../hudState";
import { useHudClock } from "../useHudClock";
import { InvitationCard } from "./InvitationCard";
import { ProposalCard } from "./ProposalCard";
import { invitationsTo, isLeadersTurn, isSameTravel, openProposal } from "./proposal";
import "./crew.css";

/** Who invites the player, where the crew wants to go, and the way out of it. */
export function GroupBanner() {
  const { t } = useI18n();
  const game = useGame();
  const actor = useActor();
  const now = useHudClock(game);
  const requests = useShell((state) => state.crewRequest);
  const { target, done } = useChosen();
  const isChatting = useShell(({ open }) => open.chat);
  const { you, encounter } = game;
  const crew = ownOrFirstCrew(game);
  const waiting = invitationsTo(game, now);
  const proposal = openProposal(crew, now);
  // A crew of one does not count as being together unless it has a shore dock out, so a lone
  // player sees no way out of a group.
  const isTogether = Boolean(encounter || crew?.shoreDock || (crew?.members.length ?? 0) > 1);
  // The shelf of the place can have the button for it already.
  const isAtHand = proposal && !done && !isChatting && isSameTravel(proposal, target);
  // The comparison with false matters: without a proposal the chain gives undefined, and then
  // nothing has to be answered. If the same travel is offered at the chosen target, that button
  // takes the answer.
  const mustAnswer = !isAtHand && proposal?.ready.includes(you.id) === false;
  const isAsked = waiting.length > 0 || mustAnswer || (crew && isLeadersTurn(crew, you.id, now));
  // Beside the chat stands only what waits for an answer.
  const isOut = isTogether && !isInside(you) && !isChatting;
  // One string of the ids in order, so it changes when a card comes, goes or is replaced. Without
  // a proposal the last place is empty, as in "a,b,".
  const cards = [...waiting, proposal].map((card) => card?.id).join();
  // Stands after all the hooks, since React needs the same hooks in every render. While the player
  // chats, an invitation or proposal still keeps the banner up.
  if (waiting.length === 0 && !proposal && !isOut) return null;
  const isArriving = encounter && observatoryArrivalState(encounter, actor).atArrivalTerrace;
  return (
    <section
      className="crew-banner"
      aria-label={t("hud.group", {}, "Group")}
      data-arriving={isArriving || undefined}
      data-away={encounter ? true : undefined}
    >
      <CardPlace name="crew" requests={requests} asks={isAsked}>
        {waiting.map((invite) => (
          <InvitationCard key={invite.id} invite={invite} now={now} among={cards} />
        ))}
        {crew && proposal && <ProposalCard crew={crew} proposal={proposal} now={now} among={cards} />}
      </CardPlace>
      <Place name="exit">{isOut && <Together isArriving={isArriving} />}</Place>
    </section>
  );
}

/**
 * The encounter goes before the dock, and the dock before the group. The label and the press
 * follow the same order, and both must change together or the button would do something other than
 * it says.
 */
function Together({ isArriving }: { isArriving?: boolean }) {
  const { t } = useI18n();
  const isSmall = useIsSmall();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  /** The encounter or the crew that the player may want to leave. */
  const [asked, ask] = useState<string>();
  const { encounter } = game;
  const crew = ownOrFirstCrew(game);
  const count = crew?.members.length ?? 0;
  // Also true without an encounter, which does no harm, as it is read only for the question about
  // leaving one.
  const isHall = !encounter?.kind || encounter.kind === "OBSERVATORY";
  // Only small screens shorten the button to an icon. On arrival, and for retracting a mooring
  // outside an encounter, the words stay.
  const isIcon = isSmall && !isArriving && (encounter || !crew?.shoreDock);
  const hasProgress = encounter && observatoryArrivalState(encounter).hasObservatoryProgress;
  // Asking stores the id of the encounter or crew instead of a plain yes. The question is drawn
  // only while that id is still the current one, so it vanishes by itself when the encounter
  // closes or the crew changes, and cannot be confirmed for another one.
  const leave = () => {
    // An icon is easily taken for another one.
    if (encounter && (hasProgress || (isIcon && !encounter.closed))) ask(encounter.id);
    else if (encounter) send("EXPEDITION_LEAVE", {});
    else if (crew?.shoreDock) send("SHORE_DOCK_RETRACT", {});
    else ask(crew?.id);
  };
  // Also serves as the key of the button, so a change of meaning makes a new button instead of
  // relabelling the one under the finger. As an icon it keeps the same text as its label and
  // title.
  const wayOut = encounter
    ? leaveText(t, encounter.kind)
    : crew?.shoreDock
      ? t("group.retractMooring", {}, "Retract mooring")
      : t("social.leaveGroup", {}, "Leave Group");
  return (
    <div className="crew-together unasked">
      {count > 1 && !encounter && <span>{t("group.countMembers", { count }, "Group ({{count}})")}</span>}
      <HudButton
        key={wayOut}
        icon="exit"
        look="quiet"
        pending={pending}
        aria-label={wayOut}
        title={isIcon ? wayOut : undefined}
        onPress={leave}
      >
        {!isIcon && wayOut}
      </HudButton>
      {encounter && encounter.id === asked && !encounter.closed && (
        <LeaveQuestion
          title={
            isHall
              ? t("group.leaveUnfinished", {}, "Leave unfinished Observatory?")
              : t("group.leaveUnfinishedIsle", {}, "Leave before all is done?")
          }
          confirm={t("group.confirmLeave", {}, "Confirm leave")}
          stay={t("social.stayInGroup", {}, "Stay")}
          leave={() => send("EXPEDITION_LEAVE", {})}
          close={() => ask(undefined)}
        >
          {isHall
            ? t(
                "group.leaveUnfinishedHelp",
                {},
                "This Observatory run (~10–15 min complete) is still in progress. Leaving now returns you safely home and forfeits this run’s completion rewards; saved inventory and earlier completions stay intact.",
              )
            : t(
                "group.leaveUnfinishedIsleHelp",
                {},
                "Leaving now returns you safely home and forfeits the rewards of this voyage; saved inventory and earlier completions stay intact.",
              )}
        </LeaveQuestion>
      )}
      {!encounter && count > 1 && crew?.id === asked && (
        <LeaveQuestion
          title={t("social.leaveGroupAsk", {}, "Leave the Group?")}
          confirm={t("social.leaveGroup", {}, "Leave Group")}
          stay={t("social.stayInGroup", {}, "Stay")}
          leave={() => send("FLOTILLA_LEAVE", {})}
          close={() => ask(undefined)}
        >
          {needsInvitation(crew?.group) &&
            t("social.leaveGroupWhy", {}, "To come back you need a new invitation.")}
        </LeaveQuestion>
      )}
    </div>
  );
}

function leaveText(t: Translate, place: NonNullable<GameState["encounter"]>["kind"]): string {
  if (place === "LANTERN_SHOAL") return t("group.leaveShoal", {}, "Leave Lantern Shoal");
  if (place === "HANGING_GARDEN") return t("group.leaveGarden", {}, "Leave Hanging Garden");
  // An encounter without a kind ends up here too, matching how isHall reads it.
  return t("group.leaveObservatory", {}, "Leave Observatory");
}

interface LeaveQuestionProps {
  title: string;
  /**
   * May turn out false, as for a group that one can rejoin without an invitation; the paragraph is
   * then left out.
   */
  children: ReactNode;
  confirm: string;
  stay: string;
  leave(): void;
  close(): void;
}

/** Asks first, as the button lies over the land, where a tap easily goes astray. Nobody walks on behind it. */
function LeaveQuestion({ title, children, confirm, stay, leave, close }: LeaveQuestionProps) {
  const pending = usePending();
  const { store } = useShellServices();
  // Marks the question as open in the shell for as long as the dialog is mounted. The cleanup
  // takes the mark back however the dialog ends, also when the encounter closes under it; without
  // it the shell would go on believing that a question is open.
  useEffect(() => {
    store.setOpen({ question: true });
    return () => store.setOpen({ question: false });
  }, [store]);
  // Closes as the command goes out and does not wait for the server, so the dialog does not linger
  // over an answer already given.
  const confirmed = () => {
    close();
    leave();
  };
  // Hangs the dialog under the body, outside the banner's section, so the banner's layout and
  // clipping do not apply to it. React context still reaches it through the portal.
  return createPortal(
    <HudDialog title={title} close={close}>
      {children && <p>{children}</p>}
      <div className="crew-actions">
        <HudButton look="danger" pending={pending} onPress={confirmed}>
          {confirm}
        </HudButton>
        <HudButton onPress={close}>{stay}</HudButton>
      </div>
    </HudDialog>,
    document.body,
  );
}
