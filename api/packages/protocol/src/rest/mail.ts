/*
 * Shapes of what a page sends to post, read, answer or claim mail, and of the message record
 * itself. Small limits such as the one for names are declared once and reused, so a sent letter
 * and a kept message can't disagree about them. The exported types are derived from the schemas,
 * so a change to a schema changes its type as well.
 */
import { closed, flag, list, matching, type Of, oneOf, optional, text, whole } from "../schema";
import { GoodsPlace, ItemIdSchema, Uuid } from "../values";

/** Letters and parcels. */

const PERSONAL_LETTERS = [
  "letter",
  "group_invite",
  "guild_invite",
  "friend_request",
  "homestead_invite",
  "commission_inquiry",
] as const;

const Name = text(1, 32);
const Subject = text(1, 80);
const Letter = text(0, 1200);
const Moment = whole(0);
const CashOnDelivery = whole(0, 999_999_999);
const Quantity = whole(1, 100);

/** The maker's signature on a piece. */
export const CreatorMetaSchema = closed({
  makerId: Uuid,
  makerName: Name,
  blueprintId: optional(text(1, 64)),
  finishId: optional(text(1, 32)),
  customTitle: optional(text(1, 48)),
});

const ParcelItem = closed({
  itemId: ItemIdSchema,
  qty: Quantity,
  boundToAccount: optional(flag()),
  creatorMeta: optional(CreatorMetaSchema),
});

/**
 * Required in each message, so a plain letter has one too, for instance with status "none", zero
 * coins and an empty list of items.
 */
const MailParcelSchema = closed({
  status: oneOf(["none", "pending", "claimed", "declined", "expired", "returned"]),
  codCoins: CashOnDelivery,
  postageCoins: whole(0, 100),
  items: list(ParcelItem, 0, 4),
  resolvedAt: optional(Moment),
});

export const MailMessageSchema = closed({
  id: Uuid,
  senderId: Uuid,
  recipientId: Uuid,
  senderName: Name,
  recipientName: Name,
  kind: oneOf([...PERSONAL_LETTERS, "parcel", "system_notice"]),
  subject: Subject,
  body: Letter,
  refId: optional(text(1, 120)),
  actionStatus: oneOf(["none", "pending", "accepted", "declined", "expired"]),
  parcel: MailParcelSchema,
  readAt: optional(Moment),
  createdAt: Moment,
  expiresAt: Moment,
});

/** The mailbox that the player stands at. */
const mailbox = { mailboxId: Uuid };

const addressed = {
  ...mailbox,
  /** With or without an at sign in front. */
  recipientUsername: matching(/^@?[A-Za-z0-9_]{3,24}$/),
  subject: Subject,
  body: Letter,
};

/**
 * Takes personal kinds only: "system_notice" is refused here though a message may have it, and
 * parcels have a body of their own.
 */
export const SendLetterBody = closed({
  ...addressed,
  kind: oneOf(PERSONAL_LETTERS),
  refId: optional(text(1, 120)),
});

/**
 * Unlike the item in a message, a line says where the goods lie. It has no `boundToAccount`, and
 * as the shape is closed, a sender who claims one is refused.
 */
const ParcelLine = closed({
  source: GoodsPlace,
  slotIndex: whole(0, 95),
  itemId: ItemIdSchema,
  qty: Quantity,
  creatorMeta: optional(CreatorMetaSchema),
});

export const SendParcelBody = closed({
  ...addressed,
  codCoins: CashOnDelivery,
  items: list(ParcelLine, 1, 4),
});

export const MailReadBody = closed(mailbox);

export const MailActionBody = closed({ ...mailbox, decision: oneOf(["accept", "decline"]) });

export const MailClaimBody = closed({
  ...mailbox,
  decision: oneOf(["claim", "decline"]),
  destination: optional(GoodsPlace),
});

export type CreatorMeta = Of<typeof CreatorMetaSchema>;
export type MailParcel = Of<typeof MailParcelSchema>;
export type MailMessage = Of<typeof MailMessageSchema>;
export type SendLetter = Of<typeof SendLetterBody>;
export type SendParcel = Of<typeof SendParcelBody>;
