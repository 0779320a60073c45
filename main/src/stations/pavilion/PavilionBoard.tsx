/*
 * Draws the pavilion's board as a shelf in the corner, from which rounds are joined, left, started
 * and ended. The main component finds the structure, measures how far the player stands from the
 * board and passes that on as isNear, which most of the buttons require. An active round leads to
 * the membership buttons for everybody; otherwise only the owner gets controls, for a new round
 * and, at tier 1, for the mirror upgrade. Nothing is changed locally on a press: messages go out,
 * and the board redraws from the game state.
 */
import { homeInfrastructureBlocker } from "@brindova/content/guilds";
import {
  PAVILION_MIRROR_VARIANTS,
  PAVILION_OPTICS_SLOTS,
  PAVILION_REACH,
  pavilionBoardTargetId,
} from "@brindova/content/pavilion";
import type { PavilionRound } from "@brindova/protocol/families/civic";
import { planeDistance } from "@brindova/rules/game/tiles";
import { useState } from "react";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { PavilionFittingsPicker } from "../../home/parts/PavilionFittingsPicker";
import { useI18n } from "../../i18n";
import { HomeUnits } from "../../inventory/HomeUnits";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { Shelf } from "../../ui/Shelf";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { roundNews } from "./round";

interface PavilionBoardProps {
  station: { structureId: string | null };
  close(): void;
}

/** The board of a pavilion, while the world around it goes on: its bells and mirrors are worked there. */
export default function PavilionBoard({ station: { structureId }, close }: PavilionBoardProps) {
  const { t } = useI18n();
  const { worldStructures = [], targets, you } = useGame();
  const actor = useActor();
  const structure = worldStructures.find(({ id }) => id === structureId);
  // Covers a structure that is gone as well as one that is no pavilion. All hooks of this
  // component stand above it.
  if (!structure?.pavilion) return null;
  const { id, ownerId } = structure;
  const { tier, round } = structure.pavilion;
  const board = targets.find((target) => target.id === pavilionBoardTargetId(id));
  // Counts as far away while the board is not among the targets or the player has no actor yet. A
  // distance of exactly PAVILION_REACH is still near enough.
  const isNear = Boolean(board && actor && planeDistance(board, actor) <= PAVILION_REACH);
  const isOwner = ownerId === you.id;
  const news = roundNews(t, round, isOwner);
  // Whoever takes part has work at the bells and mirrors meanwhile.
  const isWantedHere = round?.phase === "active" ? round.canJoin : isOwner;
  return (
    <Shelf
      corner
      isSaid
      title={
        tier === 2
          ? t("pavilion.titleMirrors", {}, "Pavilion · Bells & Mirrors")
          : t("pavilion.titleBells", {}, "Pavilion · Bell Sequence")
      }
      onClose={close}
      closeLabel={t("pavilion.close", {}, "Close Pavilion board")}
    >
      <div aria-live="polite">
        {news && <p>{news.text}</p>}
        {news?.detail && <p>{news.detail}</p>}
        {isWantedHere && !isNear && (
          <p>{t("pavilion.goOn", {}, "Stand beside the Pavilion board to continue.")}</p>
        )}
      </div>
      {round?.phase === "active" ? (
        <Membership id={id} round={round} isNear={isNear} isOwner={isOwner} />
      ) : (
        isOwner && <NewRound id={id} tier={tier} isNear={isNear} />
      )}
    </Shelf>
  );
}

interface MembershipProps {
  id: string;
  round: PavilionRound;
  isNear: boolean;
  isOwner: boolean;
}

/**
 * Joining and ending a round require the player to stand at the board, but leaving works from
 * anywhere. The owner gets the button that ends the round in place of the one for leaving, even
 * when taking part.
 */
function Membership({ id, round, isNear, isOwner }: MembershipProps) {
  const { t } = useI18n();
  const pending = useUntilSeen(usePending());
  const send = useSend();
  // Sends the round's id along with the pavilion's, so the press refers to the round that was on
  // the board and not merely to whichever one is running.
  const say = (action: "join" | "leave" | "cancel") =>
    send("PAVILION_MEMBER", { structure_id: id, round_id: round.id, action });
  return (
    <>
      {round.canJoin && (
        <HudButton look="primary" disabled={pending || !isNear} onPress={() => say("join")}>
          {t("pavilion.joinRound", {}, "Join cooperative round")}
        </HudButton>
      )}
      {round.joined && !isOwner && (
        <HudButton disabled={pending} onPress={() => say("leave")}>
          {t("pavilion.leaveRound", {}, "Leave round")}
        </HudButton>
      )}
      {isOwner && (
        <HudButton disabled={pending || !isNear} onPress={() => say("cancel")}>
          {t("pavilion.endRound", {}, "End round")}
        </HudButton>
      )}
    </>
  );
}

interface NewRoundProps {
  id: string;
  tier: 1 | 2;
  isNear: boolean;
}

/**
 * Shown to the owner when there is no round, and also when the last one is complete or has
 * expired, since only the active phase is handled by Membership.
 */
function NewRound({ id, tier, isNear }: NewRoundProps) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const [cooperative, setCooperative] = useState(false);
  const [variant, chooseVariant] = usePick(PAVILION_MIRROR_VARIANTS);
  const disabled = pending || !isNear;
  // Shared by both activities, so the tick for inviting others applies to bells and mirrors alike.
  const start = { structure_id: id, cooperative };
  return (
    <>
      <label>
        <input
          type="checkbox"
          checked={cooperative}
          onChange={(event) => setCooperative(event.target.checked)}
        />{" "}
        {t("pavilion.invite", {}, "Invite nearby players to join")}
      </label>
      <HudButton
        look="primary"
        disabled={disabled}
        onPress={() => send("PAVILION_START", { ...start, activity: "bells" })}
      >
        {t("pavilion.startBells", {}, "Start Bell Sequence")}
      </HudButton>
      {tier === 1 && <MirrorUpgrade id={id} isNear={isNear} />}
      {tier === 2 && (
        <>
          <PickField
            label={t("pavilion.mirrorVariant", {}, "Mirror variant")}
            options={PAVILION_MIRROR_VARIANTS}
            picked={variant?.id}
            pick={chooseVariant}
          />
          <HudButton
            disabled={disabled}
            onPress={() => send("PAVILION_START", { ...start, activity: "mirrors", variant: variant?.id })}
          >
            {t("pavilion.startMirror", {}, "Start Mirror")}
          </HudButton>
        </>
      )}
    </>
  );
}

/**
 * Opens a picker for the optics parts. Walking away locks the toggle but doesn't close an open
 * picker; the picker stays and shows why the parts can't be fitted.
 */
function MirrorUpgrade({ id, isNear }: Omit<NewRoundProps, "tier">) {
  const { t } = useI18n();
  const { you } = useGame();
  const pending = usePending();
  const send = useSend();
  const [isOpen, setOpen] = useState(false);
  const { homeInfrastructure, pavilionComponents } = you;
  // Has three outcomes: undefined while the infrastructure count is unknown, null when one more
  // unit fits, and otherwise the text that says why not. Both empty outcomes leave the picker
  // free, so null is turned into undefined below. For a player who is too far away, the distance
  // is given as the reason before this text.
  const full = homeInfrastructure && homeInfrastructureBlocker(homeInfrastructure.used, 1);
  return (
    <>
      <HudButton expanded={isOpen} disabled={!isNear} onPress={() => setOpen(!isOpen)}>
        {t("pavilion.fitMirror", {}, "Fit Mirror Upgrade")}
      </HudButton>
      {isOpen && full && <HomeUnits />}
      {isOpen && (
        <PavilionFittingsPicker
          sockets={PAVILION_OPTICS_SLOTS}
          parts={pavilionComponents}
          pending={pending}
          blocked={
            isNear
              ? (full ?? undefined)
              : t("pavilion.standBeside", {}, "Stand beside the Pavilion board to fit the parts.")
          }
          label={t("pavilion.installMirror", {}, "Install Mirror Upgrade")}
          onFit={(components) => send("PAVILION_UPGRADE", { structure_id: id, components })}
        />
      )}
    </>
  );
}
