/*
 * Shows the front page of the player's guild: charter, mentorship, message of the day, chronicle,
 * standing, and the sections for artisans, rallies and management. Data and actions come from the
 * `hub` and `view` in the props; the buttons send their changes through `act`, and `busy` disables
 * them while something is under way. Status, role and rank decide which parts appear. Leaving the
 * guild comes last and asks once more before it is sent.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { GuildRosterMember } from "@brindova/protocol/rest/guilds";
import { useEffect, useRef, useState } from "react";
import { useI18n, withPlainDigits } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { StatusLine } from "../../ui/StatusLine";
import { GuildArtisans } from "./Artisans";
import { GuildChronicle } from "./Chronicle";
import { GuildForm, TextInput } from "./GuildForm";
import type { OwnGuildPart } from "./GuildView";
import { GuildManagement } from "./Management";
import { GuildRallies } from "./Rallies";
import { siteBeside } from "./siteBeside";

/**
 * Gives undefined for an id that isn't in the roster, or for no id at all. The succession notice
 * puts a loading text in that place; the mentor lines show no name then.
 */
const nameIn = (roster: readonly GuildRosterMember[], id: string | undefined) =>
  roster.find(({ accountId }) => accountId === id)?.displayName;

/**
 * `location` may be undefined. The button that founds a Chapterhouse is then left out, because its
 * site is worked out from where the player stands.
 */
export function CharterTab(props: OwnGuildPart & { location: Readonly<Point> | undefined }) {
  const { t, locale } = useI18n();
  const { hub, view, guild, youId, location } = props;
  const { act, busy, roster } = hub;
  // Both may be missing: without offers the list is empty, and without a membership the parts that
  // need one, such as management and the artisans, aren't drawn.
  const { membership, mentorOffers = [] } = view;
  const { _id: id, status, foundingSignatories, motd, renown, trustCrowns, rank, successionNotice } = guild;
  // Only an active guild can found a Chapterhouse or shows its rallies. The artisans depend on
  // rank instead: at rank 1 they are hidden, from rank 2 a member sees them.
  const isActive = status === "active";
  // Stricter than the rule for the message of the day, which a steward may change too. Founding a
  // Chapterhouse is offered to the guildmaster alone, and only while the guild has none.
  const isLeader = membership?.role === "guildmaster";
  return (
    <>
      {status === "forming" && (
        <p>
          {t("guild.cosignHelp", {}, "Share this charter ID with two co-signers:")}{" "}
          <code className="guild-id">{id}</code>
          {` · ${foundingSignatories.length}/3`}
        </p>
      )}
      {mentorOffers.map(({ offerId, mentorId }) => (
        <p key={offerId} className="guild-row">
          <span>
            {t("guild.mentorOffer", {}, "Mentorship offered by")}{" "}
            <PlayerText>{nameIn(roster, mentorId)}</PlayerText>
          </span>
          <HudButton
            disabled={busy}
            onPress={() => void act([id, "mentor"], { action: "accept", targetId: mentorId, offerId })}
          >
            {t("guild.accept", {}, "Accept")}
          </HudButton>
        </p>
      ))}
      {membership?.mentorAccountId && (
        <p className="guild-row">
          <span>
            {`${t("guild.mentor", {}, "Mentor")}: `}
            <PlayerText>{nameIn(roster, membership.mentorAccountId)}</PlayerText>
          </span>
          <HudButton disabled={busy} onPress={() => void act([id, "mentor"], { action: "end" })}>
            {t("guild.endMentorship", {}, "End mentorship")}
          </HudButton>
        </p>
      )}
      <p className="guild-motd">
        {motd ? <PlayerText>{motd}</PlayerText> : t("guild.welcome", {}, "Welcome to your fellowship.")}
      </p>
      <GuildChronicle guildId={id} />
      <p>
        {`${t("guild.renown", {}, "Renown")}: ${renown} · ${t("guild.trust", {}, "Trust Crowns")}: ${trustCrowns}`}
      </p>
      <p className="guild-muted">
        {t(
          "guild.largeGroup",
          {},
          "One persistent fellowship, up to 150 members. Player groups hold up to 16 players.",
        )}
      </p>
      <p className="guild-muted">
        {t(
          "guild.physical",
          {},
          "Visit your Chapterhouse stations to use the Depot, Folio, Banquet and Charter Desk.",
        )}
      </p>
      {isLeader && isActive && !guild.chapterhouse && location && (
        <HudButton
          disabled={busy}
          onPress={() => void act([id, "chapterhouse"], { action: "place", ...siteBeside(location) })}
        >
          {t("guild.establishHouse", {}, "Establish Chapterhouse site beside me")}
        </HudButton>
      )}
      {successionNotice && (
        <StatusLine>
          {t("guild.succession", {}, "Leadership succession scheduled:")}{" "}
          <b>
            {nameIn(roster, successionNotice.candidateAccountId) ??
              t("guild.loading", {}, "Opening the charter…")}
          </b>
          {` · ${new Date(successionNotice.executesAt).toLocaleDateString(withPlainDigits(locale))}`}
        </StatusLine>
      )}
      {(isLeader || membership?.role === "steward") && <MotdForm {...props} />}
      {rank >= 2 && membership && <GuildArtisans guildId={id} member={membership} />}
      {isActive && <GuildRallies guildId={id} youId={youId} />}
      {membership && (
        <GuildManagement guild={guild} roster={roster} busy={busy} act={act} member={membership} />
      )}
      <LeaveGuild {...props} />
    </>
  );
}

/**
 * The typed text lives in `hub`, not in this form, so `send` takes it from there and ignores the
 * form's own fields. It is a separate value from `guild.motd`, the message shown further up, which
 * typing doesn't change.
 */
function MotdForm({ hub: { text, setText, act, busy }, guild }: OwnGuildPart) {
  const { t } = useI18n();
  const label = t("guild.motd", {}, "Message of the day");
  return (
    <GuildForm
      button={t("guild.save", {}, "Save")}
      disabled={busy}
      send={() => void act([guild._id, "motd"], { text })}
    >
      <TextInput label={label} text={text} setText={setText} />
    </GuildForm>
  );
}

/**
 * Leaving takes two presses: the first only opens the question, and nothing is sent before
 * "Confirm". Cancel works even while `busy` is set, since it merely closes the question.
 */
function LeaveGuild({ hub: { act, busy }, guild }: OwnGuildPart) {
  const { t } = useI18n();
  const [isAsking, ask] = useState(false);
  const question = useRef<HTMLParagraphElement>(null);
  // It comes below the panel's edge. Only its words are brought up: a double click would meet "Confirm" there.
  useEffect(() => {
    // The paragraph exists only after the question has been drawn, hence an effect and not the
    // press itself. "nearest" scrolls no further than needed, and not at all if the words are
    // already in view.
    if (isAsking) question.current?.scrollIntoView({ block: "nearest" });
  }, [isAsking]);
  // Decides whether the warning about the guild's end is added. It takes an active guild with
  // exactly one member: with two members, or while the charter is still forming, only the general
  // question is asked.
  const isLast = guild.status === "active" && guild.memberCount === 1;
  return (
    <>
      <HudButton look="danger" disabled={busy} onPress={() => ask(true)}>
        {t("guild.leave", {}, "Leave guild")}
      </HudButton>
      {isAsking && (
        <div role="alert" className="guild-question">
          <p ref={question}>
            {t(
              "guild.leaveHelp",
              {},
              "Your home, inventory and learned knowledge stay yours. New Endeavor payouts pause for 24 hours. Leave this guild?",
            )}
            {isLast && <br />}
            {isLast &&
              t(
                "guild.leaveLast",
                {},
                "You are its last member: when you leave, the guild ends, with its Trust Crowns and its Chapterhouse.",
              )}
          </p>
          <div className="item-actions">
            <HudButton
              look="danger"
              disabled={busy}
              onPress={() => {
                // The question closes before the request goes out, so "Confirm" can't be pressed a
                // second time for the same question. If leaving fails, the player starts again
                // from the first button.
                ask(false);
                void act([guild._id, "leave"]);
              }}
            >
              {t("guild.confirm", {}, "Confirm")}
            </HudButton>
            <HudButton onPress={() => ask(false)}>{t("guild.cancel", {}, "Cancel")}</HudButton>
          </div>
        </div>
      )}
    </>
  );
}
