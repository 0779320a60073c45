/*
 * Shows the mailbox dialog: its tabs, the message list, the opened message and the form for new
 * mail. useMailbox supplies the messages and runs the actions, while this component keeps the
 * folder, the wished destination and a count of sent letters. An answer or a claim goes to the
 * mail client, is settled against the message's new status, and is then announced as a notice. Two
 * hooks work beside it: one reports a letter as read once enough of it is in sight, the other
 * closes the dialog when the player goes out of reach.
 */
import { structureCentre } from "@brindova/content/machines";
import { MAIL_REACH } from "@brindova/content/parcels";
import type { MailMessage } from "@brindova/protocol/rest/mail";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from "react";
import { isOutdoors } from "../../harbour/scene/place";
import { useShellServices } from "../../harbour/shell/shell";
import type { ShellState } from "../../harbour/shell/store";
import { useActor, useGame, useNotice } from "../../harbour/shell/world";
import { amountOf, useI18n } from "../../i18n";
import * as mailClient from "../../network/mailClient";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { AnswerLine } from "../../ui/StatusLine";
import { useStillBelow } from "../../ui/scrollAlong";
import { type TabItem, Tabs } from "../../ui/Tabs";
import { timeLeftLabel } from "../../ui/times";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { MailboxCompose } from "./MailboxCompose";
import { MailboxDetail, type ParcelDestination } from "./MailboxDetail";
import { kindName, wordsOf } from "./names";
import { type MailFolder, useMailbox } from "./useMailbox";
import "./mail.css";

/**
 * Mailbox id and prefill have the shape of the store's mailbox entry, so a change there changes
 * these props.
 */
interface MailboxModalProps extends NonNullable<ShellState["mailbox"]> {
  onClose(): void;
}

/** Beyond the reach, so that nobody is thrown out for a step. */
const LEEWAY = 16;
/** What a letter says after a decision. */
const DONE = { accept: "accepted", claim: "claimed", decline: "declined" } as const;

/** The post at one mailbox. It closes when its reader walks away. */
export default function MailboxModal({ mailboxId, prefill, onClose }: MailboxModalProps) {
  const { t, locale } = useI18n();
  const game = useGame();
  const { notices, social } = useShellServices();
  const notice = useNotice();
  const { you, worldStructures } = game;
  // Opening with a prefill goes straight to the form.
  const [folder, show] = useState<MailFolder>(prefill ? "compose" : "inbox");
  // Serves as the key of the form: raising it makes React build a new one, with mail type, listing
  // and parcel contents back at their defaults.
  const [sent, countSent] = useState(0);
  const mailbox = useMailbox(mailboxId, folder, you.unreadMailCount);
  const { messages, selected, unread, isLoading, isBusy, status } = mailbox;
  // Another letter can come under a finger that has just opened it, or because the last one has gone.
  const isNew = useUntilSeen(false, selected?.id);
  // Undefined when the list does not hold this mailbox; the reach check below then finds nothing
  // too far.
  const structure = worldStructures?.find(({ id }) => id === mailboxId);
  const coins = you.characterStats?.coins ?? 0;
  const hasHouse = Boolean(you.homeBuilt);
  // The wish is kept as chosen, but what is passed on falls back to the bag as long as there is no
  // house.
  const [wish, setDestination] = useState<ParcelDestination>("bag");
  const detail = useRef<HTMLDivElement>(null);
  useMailboxReach(structure, onClose);
  const [addressed, address] = useState(prefill);
  // Notices a new prefill during rendering, so the form opens even if the dialog was already
  // showing another folder. Remembering it first ends the repetition: the next render finds both
  // equal. When the form has used the prefill up and it turns null, the folder stays as it is.
  if (addressed !== prefill) {
    address(prefill);
    if (prefill) show("compose");
  }
  // Sent mail is passed as undefined, so looking at it never marks it as read.
  useReading(detail, folder === "inbox" ? selected : undefined, mailbox.open);

  /** On a phone what one reads stands below the list, out of sight. */
  const open = (message: MailMessage) => {
    mailbox.open(message);
    // Waits for the next frame, so that the chosen letter has a chance to be drawn before its
    // place is measured. "nearest" scrolls nothing if it is already in view.
    requestAnimationFrame(() => detail.current?.scrollIntoView({ block: "nearest" }));
  };
  const answer = (message: MailMessage, decision: "accept" | "decline") =>
    mailbox.run(
      async () => {
        const asked = mailClient.answerMailInvite(message.id, { mailboxId, decision });
        // Hands over the running request with a test for the wanted outcome; accepting, for
        // instance, is done when the status reads "accepted". Here now is the message as it
        // stands, not a time.
        await mailbox.settle(message.id, asked, (now) => now?.actionStatus === DONE[decision]);
        // Either decision can change the friend list. Passing true raises the hub's revision, so a
        // read that began before the decision is not reused.
        if (message.kind === "friend_request") void social.refreshFriends(true);
        notices.notify(
          decision === "accept"
            ? t("mail.accepted", {}, "Invitation accepted!")
            : t("mail.declined", {}, "Invitation declined."),
        );
      },
      t("mail.notAnswered", {}, "Could not update invitation."),
    );
  // Works like answer, but tests the parcel's own status instead of the letter's. The notice comes
  // after settling, so a failure skips it and is left to run with the text given below.
  const settleParcel = (message: MailMessage, choice: ParcelDestination | "decline") =>
    mailbox.run(
      async () => {
        // The constant types keep the two shapes apart: a destination goes along with a claim and
        // never with a decline.
        const claim =
          choice === "decline"
            ? ({ mailboxId, decision: "decline" } as const)
            : ({ mailboxId, decision: "claim", destination: choice } as const);
        const asked = mailClient.claimParcel(message.id, claim);
        await mailbox.settle(message.id, asked, (now) => now?.parcel.status === DONE[claim.decision]);
        notices.notify(
          choice === "decline"
            ? t("mail.sentBack", {}, "Parcel declined and returned to sender.")
            : t("mail.claimed", {}, "Parcel claimed!"),
        );
      },
      t("mail.notSettled", {}, "Could not process parcel."),
    );

  const place = structure?.publicCraft
    ? t("mail.publicPost", {}, "Driftline Public Post")
    : t("mail.ownPost", {}, "Homestead Mailbox");
  const inbox = t("mail.inbox", {}, "Inbox");
  // The unread count joins the inbox label when there is one: 3 unread gives "Inbox (3)", and none
  // gives the bare word.
  const tabs: TabItem<MailFolder>[] = [
    { id: "inbox", label: unread > 0 ? `${inbox} (${unread})` : inbox },
    { id: "sent", label: t("mail.sent", {}, "Sent") },
    { id: "compose", label: t("mail.compose", {}, "Compose") },
  ];
  // The form is hidden while another folder is shown, not taken away, whereas list and detail are
  // removed while composing. Both isBusy and isNew lock the detail's buttons, so a press meant for
  // one letter does not settle the next.
  return (
    <Dialog
      icon="mail"
      title={t("mail.title", {}, "Coastal Post Mailbox")}
      closeLabel={t("mail.close", {}, "Close Mailbox")}
      className="mailbox"
      shape="side"
      notice={notice}
      closesOutside
      onClose={onClose}
      headButtons={
        <span className="kept-room" data-empty={folder === "compose" || undefined}>
          <HudButton look="quiet" disabled={isLoading} onPress={mailbox.refresh}>
            {t("mail.refresh", {}, "Refresh")}
          </HudButton>
        </span>
      }
    >
      <p className="mailbox-place">
        {[
          place,
          amountOf(locale, coins, t("guild.crowns", {}, "Crowns")),
          t("mail.unread", { unread }, "{{unread}} unread"),
        ].join(" · ")}
      </p>
      <Tabs
        tabs={tabs}
        active={folder}
        prefix="mailbox"
        label={t("mail.folders", {}, "Mailbox folders")}
        panelId="mailbox-folder"
        select={(id) => show(id as MailFolder)}
      />
      <AnswerLine isError>{status}</AnswerLine>
      <div id="mailbox-folder" role="tabpanel" aria-labelledby={`mailbox-tab-${folder}`}>
        {/* It stays, with what was typed into it, until that is sent. */}
        <div hidden={folder !== "compose"}>
          <MailboxCompose
            key={sent}
            mailboxId={mailboxId}
            prefill={prefill}
            mailbox={mailbox}
            onSent={() => {
              // The new key discards the sent parcel's contents along with the old form.
              countSent(sent + 1);
              // The player may read other mail by then.
              show((now) => (now === "compose" ? "sent" : now));
            }}
          />
        </div>
        {folder !== "compose" && (
          <div className="mailbox-folder">
            <MessageList
              folder={folder}
              messages={messages}
              isLoading={isLoading}
              now={game.now}
              selectedId={selected?.id}
              open={open}
            />
            <div ref={detail}>
              {messages.length > 0 && (
                <MailboxDetail
                  folder={folder}
                  selected={selected}
                  coins={coins}
                  hasHouse={hasHouse}
                  isBusy={isBusy || isNew}
                  setDestination={setDestination}
                  now={game.now}
                  destination={hasHouse ? wish : "bag"}
                  answer={answer}
                  settleParcel={settleParcel}
                  remove={({ id }) => mailbox.remove(id)}
                />
              )}
            </div>
          </div>
        )}
      </div>
    </Dialog>
  );
}

interface MessageListProps {
  folder: "inbox" | "sent";
  messages: readonly MailMessage[];
  isLoading: boolean;
  now: number;
  selectedId: string | undefined;
  open(message: MailMessage): void;
}

function MessageList({ folder, messages, isLoading, now, selectedId, open }: MessageListProps) {
  const { t } = useI18n();
  const isInbox = folder === "inbox";
  const list = useRef<HTMLUListElement>(null);
  useStillBelow(list, messages.length);
  // Runs after every render and before painting, and makes the present height the least height, up
  // to the limit in --most. A list 300 pixels high stays so after a letter is deleted, as long as
  // that limit allows it. The style sits on the element, so it is gone once an empty folder
  // replaces the list.
  useLayoutEffect(() => {
    // Nor does what one presses below it move up when a letter goes.
    if (list.current) list.current.style.minBlockSize = `min(${list.current.offsetHeight}px, var(--most))`;
  });
  // Stands below the hooks, because React needs them to run in the same order on every render. The
  // loading text appears for an empty list only; during a refresh, letters already there stay
  // visible.
  if (messages.length === 0) {
    const nothing = isInbox
      ? t("mail.noneThere", {}, "Your inbox is empty.")
      : t("mail.noneSent", {}, "No sent mail yet.");
    return <p className="mailbox-empty">{isLoading ? t("mail.loading", {}, "Loading mail…") : nothing}</p>;
  }
  return (
    <ul
      ref={list}
      className="mailbox-list"
      aria-label={
        isInbox ? t("mail.inboxList", {}, "Inbox messages") : t("mail.sentList", {}, "Sent messages")
      }
    >
      {messages.map((message) => {
        const { id, kind, senderName, recipientName, parcel, readAt, subject, expiresAt } = message;
        // Sent mail is never marked as unread, even if it has no readAt.
        const isUnread = isInbox && readAt === undefined;
        // A pending parcel with a price shows that price in place of its kind, so one sees before
        // opening it that it costs something.
        const isDue = parcel.status === "pending" && parcel.codCoins > 0;
        // Turning false into undefined leaves the attribute out; React would otherwise write
        // data-unread="false", which a selector for the bare attribute still matches.
        return (
          <li key={id}>
            <button
              type="button"
              data-hud-activation=""
              data-unread={isUnread || undefined}
              aria-current={id === selectedId || undefined}
              onClick={() => open(message)}
            >
              <b>
                {isUnread && "● "}
                {isInbox ? (
                  <PlayerText>{wordsOf(message, senderName)}</PlayerText>
                ) : (
                  t("mail.to", { name: `\u2068${recipientName}\u2069` }, "To: {{name}}")
                )}
              </b>
              <small className="mailbox-kind">
                {isDue ? t("mail.codShort", { price: parcel.codCoins }, "COD {{price}}c") : kindName(t, kind)}
              </small>
              <span>
                <PlayerText>{wordsOf(message, subject)}</PlayerText>
              </span>
              <small>{timeLeftLabel(t, expiresAt, now)}</small>
            </button>
          </li>
        );
      })}
    </ul>
  );
}

/** Half of a letter has to be in sight, or so many pixels of one that no screen shows by half. */
const READ = { share: 0.5, px: 160 };

/** What is in sight is read, whether one chose it or it was the first of the list. */
function useReading(
  detail: RefObject<HTMLElement | null>,
  message: MailMessage | undefined,
  read: (message: MailMessage) => void,
): void {
  const isUnread = message !== undefined && message.readAt === undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each message
  useEffect(() => {
    // This is the element around the letter. It is null while the folder shows the form, and then
    // there is nothing to watch.
    const letter = detail.current;
    if (!isUnread || !letter) return;
    // The observer reports once as soon as it starts, so a letter already in sight needs no
    // scrolling. The share asked for is the smaller of a half and 160 pixels: a letter 200 high
    // needs 0.5, as 160 / 200 is 0.8, while one 1600 high needs 0.1.
    const observer = new IntersectionObserver(
      ([{ isIntersecting }]) => {
        if (!isIntersecting) return;
        // Stops before reporting, so that further scrolling does not report the same letter again.
        observer.disconnect();
        read(message);
      },
      { threshold: Math.min(READ.share, READ.px / letter.offsetHeight) },
    );
    observer.observe(letter);
    // Choosing another letter before this one was seen ends the watch, and it stays unread.
    return () => observer.disconnect();
  }, [message?.id, isUnread]);
}

/** Closes what can't be reached any more. A mailbox that is too far to be told of closes nothing. */
function useMailboxReach(mailbox: WorldStructure | undefined, close: () => void): void {
  const { t } = useI18n();
  const game = useGame();
  const actor = useActor();
  const { notices } = useShellServices();
  // Being indoors closes the mailbox whatever the distance.
  const isAway = !isOutdoors(game);
  // Without a known mailbox or actor this is false, so missing data does not close the dialog. The
  // leeway extends the reach by 16, and standing exactly on that limit still counts as near.
  const isTooFar =
    mailbox !== undefined &&
    actor !== null &&
    planeDistance(structureCentre(mailbox), actor) > MAIL_REACH + LEEWAY;
  // biome-ignore lint/correctness/useExhaustiveDependencies: closes once, when the place changes
  useEffect(() => {
    // The notice is for walking off outdoors; going inside closes without a word. As the effect
    // depends on the two flags and not on the distance, walking on does not repeat it.
    if (!isAway && isTooFar) notices.notify(t("mail.outOfReach", {}, "Walked out of range of the Mailbox."));
    if (isAway || isTooFar) close();
  }, [isAway, isTooFar]);
}
