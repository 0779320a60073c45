/*
 * Runs the mail that players send each other: it checks requests, stores letters, passes parcels
 * on and cleans up each second. Every route begins by requiring a mailbox, and those for a single
 * mail then look it up in the folders where this player may act on it. Invitations by letter are
 * answered through hooks chosen by the letter's kind, so this code does not know what accepting
 * one means. The mails lie in one list in the world's record, shared by sender and recipient, with
 * deletion noted per person.
 */
import {
  MailActionBody,
  MailClaimBody,
  MailReadBody,
  type SendLetter,
  SendLetterBody,
  SendParcelBody,
} from "@brindova/protocol/rest/mail";
import { type Call, withBody } from "../../api/routes";
import { Budget } from "../../budget";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { requireWords } from "../standing/decisions";
import { INVITATIONS } from "./invitations";
import { mailboxTargets, requireMailbox } from "./mailboxes";
import { leaveToRecipient, sendBack, sendParcel, takeParcel } from "./parcels";
import {
  announceMail,
  announceWaiting,
  closeLetter,
  folderOf,
  isHidden,
  keepUnread,
  keptUntil,
  type Mail,
  mailWith,
  NO_PARCEL,
  newMail,
  recipientNamed,
  shown,
  summaryOf,
  unreadOf,
} from "./post";

const PAGE = 30;

/**
 * Letters and parcels draw on the same budget, kept per account and not saved.
 */
const lettersLeft = unsaved((_: LivePlayer["account"]) => new Budget(10, 1 / 20));

/** The Coastal Post: letters, invitations and parcels, at any mailbox. */
export const MAIL: Subject = {
  newWorld: () => ({ mail: [] }),
  around: ({ structures }) => mailboxTargets(structures),
  use: {
    mailbox(world, player, id) {
      requireMailbox(world, player, id);
      return { data: { open_panel: "mail", structure_id: id } };
    },
  },
  routes: {
    "GET /v1/mail": ({ world, player, request: { query } }) => {
      requireMailbox(world, player, query.get("mailboxId") ?? "");
      const folder =
        query.get("folder") === "sent" ? folderOf(world, player, "sent") : inboxOf(world, player);
      // Missing, negative and unreadable numbers become 0. A limit of 0 then means a full page, so
      // a limit of 5 gives 5 messages, while 0 and 100 both give at most 30.
      const [offset, limit] = ["offset", "limit"].map((name) => Math.max(0, Number(query.get(name)) || 0));
      const messages = folder.slice(offset, offset + Math.min(PAGE, limit || PAGE)).map(shown);
      return { messages, unreadCount: unreadOf(world, player) };
    },
    "POST /v1/mail/send": withBody(SendLetterBody, ({ world, player }, letter) => {
      requireMailbox(world, player, letter.mailboxId);
      requireWords(world, player.account.id);
      // Asked after the mailbox and the right to words, so a refusal there costs nothing. A wrong
      // recipient is noticed later and does use up a letter.
      requirePatience(player);
      sendLetter(world, player, letter);
      return {};
    }),
    "POST /v1/mail/send-parcel": withBody(SendParcelBody, ({ world, player }, parcel) => {
      requireMailbox(world, player, parcel.mailboxId);
      // None is without words: it has a subject.
      requireWords(world, player.account.id);
      requirePatience(player);
      sendParcel(world, player, parcel);
      return {};
    }),
    "POST /v1/mail/:id/read": withBody(MailReadBody, (call, { mailboxId }) => {
      const mail = received(call, mailboxId);
      // Keeps the time of the first reading when a letter is opened again.
      mail.readAt ??= Date.now();
      call.world.changed();
      return answer(call, mail);
    }),
    "POST /v1/mail/:id/action": withBody(MailActionBody, (call, { mailboxId, decision }) => {
      const mail = received(call, mailboxId);
      answerInvitation(call.world, call.player, mail, decision);
      return answer(call, mail);
    }),
    "POST /v1/mail/:id/claim": withBody(MailClaimBody, (call, { mailboxId, decision, destination }) => {
      const mail = received(call, mailboxId);
      const { world, player } = call;
      return answer(
        call,
        decision === "claim"
          ? takeParcel(world, player, mail, destination ?? "bag")
          : sendBack(world, mail, "declined"),
      );
    }),
    "DELETE /v1/mail/:id": ({ world, player, ids, request: { query } }) => {
      requireMailbox(world, player, query.get("mailboxId") ?? "");
      const mail = mailWith(world, player, ids.id, ["inbox", "sent"]);
      // Holds for the sender's copy too: a pending parcel has to be settled before either side may
      // delete the mail.
      if (mail.parcel.status === "pending") {
        throw new Refusal("INVALID_STATE", "Claim or decline this parcel first.", 409);
      }
      // Hides the mail for this player alone. It leaves the record once both have deleted it, or
      // its time is over.
      mail.deletedBy = [...mail.deletedBy, player.account.id];
      world.changed();
      return { unreadCount: unreadOf(world, player) };
    },
  },
  you: (world, player) => ({ unreadMailCount: unreadOf(world, player) }),
  arrived: announceWaiting,
  // The steps build on each other: parcels go back and questions close first, then unread mail is
  // looked after, then presence is noted, and only what is settled by then may be dropped.
  everySecond(world) {
    const now = Date.now();
    for (const mail of world.record.mail) {
      const isOver = mail.expiresAt <= now;
      // Nobody could take or return a parcel that both don't see.
      if (mail.parcel.status === "pending" && (isOver || isHidden(world, mail))) {
        sendBack(world, mail, "expired");
      }
      if (mail.actionStatus === "pending" && isOver) closeLetter(mail, "expired");
    }
    // Also what came with a parcel that has just gone back.
    for (const mail of world.record.mail) keepUnread(world, mail, now);
    // Only now: whoever comes in the first second after a long halt of the server was away as well.
    for (const { record } of world.players.values()) record.hereAt = now;
    // A pending parcel keeps its mail whatever the dates say. Any other mail stays until the later
    // of its two dates, unless both sides have deleted it; one deletion is not enough.
    const kept = world.record.mail.filter(
      (mail) =>
        mail.parcel.status === "pending" ||
        (now < Math.max(keptUntil(mail), mail.expiresAt) &&
          ![mail.senderId, mail.recipientId].every((id) => mail.deletedBy.includes(id))),
    );
    // Compares lengths so that a second in which nothing is dropped does not mark the world as
    // changed.
    if (kept.length < world.record.mail.length) {
      world.record.mail = kept;
      world.changed();
    }
  },
  // Settles the parcels before the mails are removed, since the contents would otherwise vanish
  // with them. What was on its way to this account goes back, and what it had sent is left to the
  // recipient.
  forget(world, accountId) {
    for (const mail of world.record.mail) {
      if (mail.parcel.status !== "pending") continue;
      if (mail.recipientId === accountId) sendBack(world, mail, "expired");
      else if (mail.senderId === accountId) leaveToRecipient(world, mail);
    }
    world.record.mail = world.record.mail.filter(
      ({ senderId, recipientId }) => senderId !== accountId && recipientId !== accountId,
    );
  },
};

/** Parcels that wait come first, then questions: the page shows only the first of many, and what nobody sees goes back. */
function inboxOf(world: World, player: LivePlayer): Mail[] {
  // Higher comes first, and equal ones keep the folder's order because the sort is stable. A plain
  // letter, a question and a parcel score 0, 1 and 2 and appear in reverse.
  const urgency = ({ parcel, actionStatus }: Mail) => {
    if (parcel.status === "pending") return 2;
    return actionStatus === "pending" ? 1 : 0;
  };
  return folderOf(world, player, "inbox").toSorted((a, b) => urgency(b) - urgency(a));
}

/**
 * Each call that passes uses up one letter, so call it once per sending.
 */
function requirePatience({ account }: LivePlayer): void {
  if (!lettersLeft(account).take()) {
    throw new Refusal("RATE_LIMITED", "The post needs a moment. Try again shortly.", 429);
  }
}

function sendLetter(world: World, sender: LivePlayer, letter: SendLetter): void {
  const { recipientUsername, kind, subject, body, refId } = letter;
  const recipient = recipientNamed(world, sender, recipientUsername);
  const invitation = INVITATIONS[kind];
  // A kind without an entry is a plain letter with nothing to answer. An invitation is pending
  // unless its own hook returns another status. The hook runs before the mail exists, so if it
  // throws, nothing is sent.
  const actionStatus = invitation ? (invitation.sent?.(world, sender, recipient) ?? "pending") : "none";
  // The sender's refId is used for this one kind; for an invitation the reference is worked out
  // here from the world.
  const about = kind === "commission_inquiry" ? refId : invitation?.about?.(world, sender);
  const mail = newMail(sender.account, recipient.account, {
    kind,
    subject,
    body,
    actionStatus,
    parcel: NO_PARCEL,
    ...(about && { refId: about }),
  });
  // The newest goes to the front of the list.
  world.record.mail = [mail, ...world.record.mail];
  world.changed();
  announceMail(world, recipient.account.id, summaryOf(mail));
}

/**
 * Looks in the inbox alone, so a sender can neither answer their own invitation nor claim their
 * own parcel through these routes.
 */
function received({ world, player, ids }: Call, mailboxId: string): Mail {
  requireMailbox(world, player, mailboxId);
  return mailWith(world, player, ids.id, ["inbox"]);
}

const OVER = new Refusal("INVALID_STATE", "That invitation is over.", 409);

function answerInvitation(
  world: World,
  player: LivePlayer,
  mail: Mail,
  decision: "accept" | "decline",
): void {
  const sender = world.playerWith(mail.senderId);
  // The date is checked here as well, because the closing of expired letters runs just once a
  // second.
  if (mail.actionStatus !== "pending" || mail.expiresAt <= Date.now() || !sender) {
    throw OVER;
  }
  const invitation = INVITATIONS[mail.kind];
  // Asked for accepting only: declining something that is already over does no harm and still
  // closes the letter.
  if (decision === "accept" && invitation?.isOver?.(world, sender, mail.refId)) {
    // The letter is closed although the request fails, so the next look shows it as expired and
    // not as an open question.
    closeLetter(mail, "expired");
    world.changed();
    throw OVER;
  }
  // The hook comes before the closing: if it throws, the letter stays pending and can be answered
  // again.
  if (decision === "accept") invitation?.accepted?.(world, player, sender);
  else invitation?.declined?.(world, player, sender);
  closeLetter(mail, decision === "accept" ? "accepted" : "declined");
  world.changed();
  const { characterName } = player.account;
  // The status is read after closing, so the sentence says accepted or declined.
  announceMail(world, mail.senderId, `${characterName} ${mail.actionStatus} your invitation.`);
}

/**
 * Sends the unread count along, since reading or answering a mail may have changed it.
 */
function answer({ world, player }: Call, mail: Mail) {
  return { message: shown(mail), unreadCount: unreadOf(world, player) };
}
