import { useEffect, useState } from "react";
import { createPortal } from "react-dom";
import { observatoryArrivalState } from "../../engine3d/observatory/controls";
import { useShellServices } from "../../harbour/shell/shell";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudDialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { crewOf, isInside } from "../hudState";
import { useHudClock } from "../useHudClock";
import { InvitationCard } from "./InvitationCard";
import { ProposalCard } from "./ProposalCard";
import "./crew.css";

/** Who invites the player, where the crew wants to go, and the way out of it. */
export function GroupBanner() {
  const { t } = useI18n();
  const game = useGame();
  const actor = useActor();
  const now = useHudClock(game);
  const { you, invites, encounter } = game;
  const crew = crewOf(game);
  const waiting = invites.filter(({ to, expiresAt }) => to === you.id && expiresAt > now);
  const proposal = crew?.proposal && crew.proposal.expiresAt > now ? crew.proposal : undefined;
  const isOut = !isInside(you) && Boolean(encounter || crew?.shoreDock || (crew?.members.length ?? 0) > 1);
  if (waiting.length === 0 && !proposal && !isOut) return null;
  const isArriving = encounter && observatoryArrivalState(encounter, actor).atArrivalTerrace;
  return (
    <section
      className="crew-banner"
      aria-label={t("hud.group", {}, "Group")}
      data-arriving={isArriving || undefined}
      data-afield={encounter ? true : undefined}
    >
      {waiting.map((invite) => (
        <InvitationCard key={invite.id} invite={invite} now={now} />
      ))}
      {crew && proposal && <ProposalCard {...{ crew, proposal, now }} />}
      {isOut && <Together />}
    </section>
  );
}

function Together() {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  /** The encounter or the crew that the player may want to leave. */
  const [asked, ask] = useState<string>();
  const { encounter } = game;
  const crew = crewOf(game);
  const count = crew?.members.length ?? 0;
  const hasProgress = encounter && observatoryArrivalState(encounter).hasObservatoryProgress;
  const leave = () => {
    if (encounter && hasProgress) ask(encounter.id);
    else if (encounter) send("EXPEDITION_LEAVE", {});
    else if (crew?.shoreDock) send("SHORE_DOCK_RETRACT", {});
    else ask(crew?.id);
  };
  return (
    <div className="crew-together">
      {count > 1 && !encounter && <span>Group ({count})</span>}
      <HudButton icon="exit" look="quiet" pending={pending} onPress={leave}>
        {encounter
          ? "Leave Observatory"
          : crew?.shoreDock
            ? "Retract mooring"
            : t("social.leaveGroup", {}, "Leave Group")}
      </HudButton>
      {encounter &&
        encounter.id === asked &&
        !encounter.closed &&
        createPortal(<LeaveUnfinished close={() => ask(undefined)} />, document.body)}
      {!encounter &&
        count > 1 &&
        crew?.id === asked &&
        createPortal(<LeaveGroup close={() => ask(undefined)} />, document.body)}
    </div>
  );
}

/** Nobody walks on behind a question. */
function useStandStill() {
  const { store } = useShellServices();
  useEffect(() => {
    store.setOpen({ hudPanel: true });
    return () => store.setOpen({ hudPanel: false });
  }, [store]);
}

/** The button lies over the land, where a tap easily goes astray. */
function LeaveGroup({ close }: { close(): void }) {
  const { t } = useI18n();
  useStandStill();
  const pending = usePending();
  const send = useSend();
  const leave = () => {
    close();
    send("FLOTILLA_LEAVE", {});
  };
  return (
    <HudDialog title={t("social.leaveGroupAsk", {}, "Leave the Group?")} close={close}>
      <p>{t("social.leaveGroupWhy", {}, "To come back you need a new invitation.")}</p>
      <div className="crew-actions">
        <HudButton look="danger" pending={pending} onPress={leave}>
          {t("social.leaveGroup", {}, "Leave Group")}
        </HudButton>
        <HudButton onPress={close}>{t("social.stayInGroup", {}, "Stay")}</HudButton>
      </div>
    </HudDialog>
  );
}

function LeaveUnfinished({ close }: { close(): void }) {
  useStandStill();
  const pending = usePending();
  const send = useSend();
  const leave = () => {
    close();
    send("EXPEDITION_LEAVE", {});
  };
  return (
    <HudDialog title="Leave unfinished Observatory?" close={close}>
      <p>
        This Observatory run (~10–15 min complete) is still in progress. Leaving now returns you safely home
        and forfeits this run’s completion rewards; saved inventory and earlier completions stay intact.
      </p>
      <div className="crew-actions">
        <HudButton look="danger" pending={pending} onPress={leave}>
          Confirm leave
        </HudButton>
        <HudButton onPress={close}>Stay</HudButton>
      </div>
    </HudDialog>
  );
}
