/*
 * Carries a parcel from its sender's slots to whoever ends up with the goods. `sendParcel` stores
 * them in a pending message, and `takeParcel` or `sendBack` settles it once, as both refuse any
 * status but "pending". Settling swaps the message in the world's list for a changed copy, so
 * callers must pass the object that lies in that list and go on with the one returned.
 * `leaveToRecipient` only hands out a gift and leaves the message as it is.
 */
import { PARCEL_POSTAGE_CROWNS } from "@brindova/content/parcels";
import type { SendParcel } from "@brindova/protocol/rest/mail";
import { nameOf } from "@brindova/rules/play/player";
import { claimParcel, packParcel } from "@brindova/rules/play/trade/parcels";
import { Refusal } from "../../refusal";
import { between } from "../../world/between";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { granted } from "../../world/settle";
import type { World } from "../../world/World";
import { bringParts, partsGone, partsOf } from "../parts/parts";
import { sendHome } from "../trade/claims";
import {
  announceMail,
  keptUntil,
  type Mail,
  newMail,
  postNotice,
  recipientNamed,
  summaryOf,
  tellOrWrite,
} from "./post";

/** The goods leave their slots and lie in the message, in one change. */
export function sendParcel(world: World, sender: LivePlayer, parcel: SendParcel): void {
  const { recipientUsername, subject, body, codCoins, items } = parcel;
  const recipient = recipientNamed(world, sender, recipientUsername);
  const { id: makerId, characterName: makerName } = sender.account;
  const mail = newMail(sender.account, recipient.account, {
    kind: "parcel",
    subject,
    body,
    actionStatus: "none",
    parcel: {
      status: "pending",
      codCoins,
      postageCoins: PARCEL_POSTAGE_CROWNS,
      items: items.map(({ itemId, qty, creatorMeta }) => ({
        itemId,
        qty,
        boundToAccount: codCoins > 0,
        // Nobody signs with another's name.
        ...(creatorMeta && { creatorMeta: { ...creatorMeta, makerId, makerName } }),
      })),
    },
  });
  // Noted before the goods leave, as `partsGone` needs the state before to find which parts went
  // with them.
  const held = partsOf(sender);
  between(world, sender, recipient, () => {
    const { changes } = granted(packParcel(makerOf(world, sender), items, codCoins));
    return { one: changes, other: {}, world: { mail: [mail, ...world.record.mail] } };
  });
  // Runs only once the exchange went through. If it is refused, no parts are taken and nobody
  // hears of a parcel.
  mail.parts = partsGone(sender, held);
  announceMail(world, recipient.account.id, summaryOf(mail));
}

/** Goods and Crowns change hands together, or neither does. */
export function takeParcel(
  world: World,
  player: LivePlayer,
  mail: Mail,
  destination: "bag" | "storage",
): Mail {
  // Checked before anything moves, so a second claim can't pay or deliver twice.
  requireWaiting(mail);
  const sender = world.playerWith(mail.senderId);
  if (!sender) throw GONE;
  const { codCoins, items } = mail.parcel;
  const taken = resolved(mail, "claimed");
  between(world, player, sender, () => {
    const sides = granted(
      claimParcel(makerOf(world, player), makerOf(world, sender), items, codCoins, destination),
    );
    return { one: sides.recipient, other: sides.sender, world: { mail: replaced(world, mail, taken) } };
  });
  // The parts follow after the exchange, so a claim refused for want of Crowns leaves them in the
  // message.
  bringParts(player, mail.parts);
  // For a price of 12, the letter reads "kai took your parcel and paid 12 Crowns." The fixed words
  // of the title take 14 of its 80 characters, which leaves 66 for the subject.
  const { characterName } = player.account;
  const paid = codCoins > 0 ? ` and paid ${codCoins} Crowns` : "";
  tellOrWrite(
    world,
    sender,
    `Parcel taken: ${mail.subject}`.slice(0, 80),
    `${characterName} took your parcel${paid}.`,
  );
  // The copy, as `mail` itself still says "pending".
  return taken;
}

/** What nobody wants comes home, into the bag or the cabinet, or waits among the claims. */
export function sendBack(world: World, mail: Mail, status: "declined" | "expired"): Mail {
  // The message is settled before the goods are handed out, so it no longer counts as waiting when
  // they arrive. Without a sender it is settled all the same, and no goods are handed out.
  requireWaiting(mail);
  const back = resolved(mail, status);
  const sender = world.playerWith(mail.senderId);
  world.record.mail = replaced(world, mail, back);
  if (sender) {
    const from = { sourceKey: `parcel:${mail.id}`, reason: "parcel_returned" };
    const where = sendHome(world, sender, mail.parcel.items, from, mail.parts);
    const news = `Your parcel to ${mail.recipientName} came back.`;
    tellOrWrite(world, sender, news, news + where);
  }
  // The list was set directly here and not through `between`, so the change has to be reported.
  world.changed();
  return back;
}

/** When its sender leaves the game for good, a gift is its recipient's. What was to be paid for ends with the account. */
export function leaveToRecipient(world: World, mail: Mail): void {
  // With a price the recipient isn't even looked up, and the goods go to nobody. A gift of three
  // pieces is listed as "3×" and the name of the item.
  const { codCoins, items } = mail.parcel;
  const recipient = codCoins === 0 ? world.playerWith(mail.recipientId) : undefined;
  if (!recipient) return;
  const from = { sourceKey: `parcel:${mail.id}`, reason: "gift" };
  const where = sendHome(world, recipient, items, from, mail.parts);
  const goods = items.map(({ itemId, qty }) => `${qty}× ${nameOf(itemId)}`).join(", ");
  const news = `Whoever sent you a parcel has left the game. It is yours: ${goods}.`;
  postNotice(world, recipient, "A gift for you", news + where);
  announceMail(world, recipient.account.id, news);
}

const GONE = new Refusal("INVALID_STATE", "That parcel was claimed, declined or sent back.", 409);

/**
 * Ordinary letters have the parcel status "none" and are refused like a settled parcel.
 */
function requireWaiting({ parcel }: Mail): void {
  if (parcel.status !== "pending") throw GONE;
}

/**
 * Builds a copy, so that `mail` is still pending if the exchange is refused afterwards. The time
 * limit is set anew, as the old one was for the answer.
 */
function resolved(mail: Mail, status: Mail["parcel"]["status"]): Mail {
  const parcel = { ...mail.parcel, status, resolvedAt: Date.now() };
  return { ...mail, parcel, expiresAt: keptUntil(mail) };
}

/**
 * Compares by identity: a copy of the message with the same id would replace nothing, without an
 * error.
 */
function replaced({ record }: World, before: Mail, after: Mail): Mail[] {
  return record.mail.map((mail) => (mail === before ? after : mail));
}
