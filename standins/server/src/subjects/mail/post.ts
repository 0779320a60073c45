import { randomUUID } from "node:crypto";
import { lettersKeptForTier } from "@brindova/content/buildings/benefits";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { MailPush } from "@brindova/protocol/pushes";
import type { MailMessage } from "@brindova/protocol/rest/mail";
import type { Account } from "../../accounts/records";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import { settingsOf } from "../../world/settings";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { WithParts } from "../parts/parts";

/** Everything that was mailed and that somebody still keeps. */

export interface Mail extends MailMessage, WithParts {
  /** The accounts that threw their copy away. */
  deletedBy: string[];
}

declare module "../../world/records" {
  interface WorldRecord {
    /** The newest first. */
    mail: Mail[];
  }
  interface PlayerRecord {
    /** When they were last in the game. Older servers did not save it. */
    hereAt?: number;
  }
}

const DAY = 24 * 60 * 60_000;
/** For how long a message is kept; what asks for an answer waits less. */
const KEPT_MS = 30 * DAY;
const ANSWERED_WITHIN_MS = 7 * DAY;
const SHORT_ABSENCE_MS = 10 * 60_000;
/** Whoever only looks in now and then has not had some days to read. */
const LONG_ABSENCE_MS = DAY;

/** When somebody last heard of their mail. */
const lastNews = unsaved((_: Account) => ({ at: 0 }));

type NewMail = Pick<MailMessage, "kind" | "subject" | "body" | "refId" | "actionStatus" | "parcel">;

export const NO_PARCEL: MailMessage["parcel"] = { status: "none", codCoins: 0, postageCoins: 0, items: [] };

/** What nobody has to answer any more is kept like a letter. */
export const keptUntil = ({ createdAt }: Mail) => createdAt + KEPT_MS;

/** Whoever was away for long finds what others wrote, and has some days to read it. */
export function keepUnread({ record: { players } }: World, mail: Mail, now: number): void {
  const { recipientId: reader, readAt, deletedBy, actionStatus, parcel } = mail;
  const isSettled = actionStatus !== "pending" && parcel.status !== "pending";
  const isAway = now - (players[reader]?.hereAt ?? 0) > LONG_ABSENCE_MS;
  if (!isSettled || readAt !== undefined || !isAway || deletedBy.includes(reader)) return;
  mail.expiresAt = Math.max(mail.expiresAt, now + ANSWERED_WITHIN_MS);
}

/** What a letter asked for has its answer, or is over. */
export function closeLetter(mail: Mail, actionStatus: Mail["actionStatus"]): void {
  Object.assign(mail, { actionStatus, expiresAt: keptUntil(mail) });
}

/** What the list of friends has settled between two is settled in their letters too. */
export function closeRequests({ record }: World, pair: string[], actionStatus: Mail["actionStatus"]): void {
  for (const mail of record.mail) {
    const isAsked = mail.kind === "friend_request" && mail.actionStatus === "pending";
    const isTheirs = [mail.senderId, mail.recipientId].every((id) => pair.includes(id));
    if (isAsked && isTheirs) closeLetter(mail, actionStatus);
  }
}

type Person = Pick<Account, "id" | "characterName">;

const COASTAL_POST: Person = { id: PUBLIC_OWNER_ID, characterName: "Coastal Post" };

export function newMail(sender: Person, recipient: Person, content: NewMail): Mail {
  const createdAt = Date.now();
  const waits = content.actionStatus === "pending" || content.parcel.status === "pending";
  return {
    id: randomUUID(),
    senderId: sender.id,
    senderName: sender.characterName,
    recipientId: recipient.id,
    recipientName: recipient.characterName,
    createdAt,
    expiresAt: createdAt + (waits ? ANSWERED_WITHIN_MS : KEPT_MS),
    deletedBy: [],
    ...content,
  };
}

/** The player of that name, unless a block stands between the two. */
export function recipientNamed(world: World, sender: LivePlayer, username: string): LivePlayer {
  const recipient = world.playerNamed(username);
  if (!recipient || areApart(sender.record, recipient.record)) {
    throw new Refusal("NOT_FOUND", "No explorer has that name.", 404);
  }
  if (recipient.account.id === sender.account.id) {
    throw new Refusal("INVALID_STATE", "You can't send mail to yourself.", 409);
  }
  // The recipient can't throw away what a block hides, so it takes no room. Nor does what waits until they come back.
  const waiting = folderOf(world, recipient, "inbox").filter(
    (mail) => mail.kind !== "system_notice" && keptUntil(mail) > Date.now(),
  );
  const mailboxes = world.builtBy(recipient.account.id).filter(({ templateId }) => templateId === "MAILBOX");
  const kept = lettersKeptForTier(Math.max(1, ...mailboxes.map(({ tier = 1 }) => tier)));
  if (waiting.length >= kept) throw new Refusal("INVALID_STATE", "That inbox is full.", 409);
  return recipient;
}

export function folderOf(world: World, { account }: LivePlayer, folder: "inbox" | "sent"): Mail[] {
  return world.record.mail.filter((mail) => {
    const owner = folder === "inbox" ? mail.recipientId : mail.senderId;
    return owner === account.id && !mail.deletedBy.includes(account.id) && !isHidden(world, mail);
  });
}

/** From both, once one of them has blocked the other. */
export function isHidden({ record: { players } }: World, { senderId, recipientId }: Mail): boolean {
  const [sender, recipient] = [players[senderId], players[recipientId]];
  return Boolean(sender && recipient && areApart(sender, recipient));
}

export function unreadOf(world: World, player: LivePlayer): number {
  return folderOf(world, player, "inbox").filter(({ readAt }) => readAt === undefined).length;
}

/** A message that the player got, or may see among those sent. */
export function mailWith(world: World, player: LivePlayer, id: string, folders: ("inbox" | "sent")[]): Mail {
  const mail = folders.flatMap((folder) => folderOf(world, player, folder)).find((one) => one.id === id);
  if (mail) return mail;
  throw new Refusal("NOT_FOUND", "That message is gone.", 404);
}

export function shown({ deletedBy, parts, ...message }: Mail): MailMessage {
  return message;
}

export function summaryOf({ kind, senderName, subject }: Mail): string {
  if (kind === "system_notice") return subject;
  return kind === "parcel" ? `A parcel from ${senderName}: ${subject}` : `${senderName}: ${subject}`;
}

/** Tells somebody what became of their goods: at once, or in a letter that waits for them. */
export function tellOrWrite(world: World, player: LivePlayer, subject: string, text: string): void {
  const { id } = player.account;
  // Whoever wants no disturbance sees no news on their page.
  if (world.players.has(id) && settingsOf(player).presence !== "dnd") {
    announceMail(world, id, text, { isUnwritten: true });
  } else postNotice(world, player, subject, text);
}

/** A letter of the post itself. */
export function postNotice(world: World, player: LivePlayer, subject: string, text: string): void {
  const notice = {
    kind: "system_notice",
    subject,
    body: text,
    actionStatus: "none",
    parcel: NO_PARCEL,
  } as const;
  world.record.mail = [newMail(COASTAL_POST, player.account, notice), ...world.record.mail];
  world.changed();
}

/** The page shows the summary, and how much waits to be read. */
export function announceMail(
  world: World,
  accountId: string,
  summary: string,
  kind: Pick<MailPush, "isUnwritten"> = {},
): void {
  const player = world.players.get(accountId);
  if (!player) return;
  lastNews(player.account).at = Date.now();
  player.send({ type: "mail_event", unreadCount: unreadOf(world, player), summary, ...kind });
}

/** Whoever comes back learns what waits. After a moment without a line, only what has come since. */
export function announceWaiting(world: World, player: LivePlayer): void {
  const { at } = lastNews(player.account);
  const since = Date.now() - at < SHORT_ABSENCE_MS ? at : 0;
  const waiting = folderOf(world, player, "inbox").filter(
    ({ readAt, createdAt }) => readAt === undefined && createdAt > since,
  );
  const [first, ...more] = waiting;
  if (!first) return;
  const summary = more.length > 0 ? `${waiting.length} letters and parcels wait for you.` : summaryOf(first);
  announceMail(world, player.account.id, summary);
}
