/*
 * Decides whether the player can write a letter now or has to walk to a mailbox first.
 * `sendMailTo` reads the snapshot from the store and has `mailboxReach` measure from the player's
 * own entity to the nearest mailbox. The answer either opens that mailbox with the letter
 * prefilled, or leaves the prefill in the store and points the way.
 */
import { MAIL_REACH } from "@brindova/content/parcels";
import { isUsable } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { isOutdoors, ownEntity } from "../scene/place";
import type { Shell } from "./shell";
import type { MailPrefill } from "./store";
import { guideTo } from "./view";

type MailboxReach =
  { mode: "open"; mailboxId: string } | { mode: "walk"; targetId?: string; message: string };

/** Whether a mailbox is near enough to write to somebody, or which one to walk to. */
export function mailboxReach(
  game: GameState | undefined,
  you: Readonly<Point> | undefined,
  recipient: string,
): MailboxReach {
  // Without a game, without a position or indoors the list stays empty, which leads to the message
  // that names no target.
  const mailboxes =
    game && you && isOutdoors(game) ? game.targets.filter(({ id }) => isUsable(id, "mailbox")) : [];
  const distanceTo = ({ x, y }: Point) => (you ? Math.hypot(x - you.x, y - you.y) : Number.POSITIVE_INFINITY);
  const nearest = mailboxes.toSorted((a, b) => distanceTo(a) - distanceTo(b)).at(0);
  if (!nearest) {
    return { mode: "walk", message: `Walk beside a Mailbox outside to send mail to @${recipient}.` };
  }
  // The limit itself still counts as near. The id loses its prefix here: "mailbox:7" opens as "7".
  if (distanceTo(nearest) <= MAIL_REACH)
    return { mode: "open", mailboxId: nearest.id.slice("mailbox:".length) };
  return {
    mode: "walk",
    targetId: nearest.id,
    message: `Walk beside a Mailbox to send mail to @${recipient}.`,
  };
}

/** Opens the mailbox beside the player, or shows the way to one, where the letter then waits. */
export function sendMailTo(
  { store, notices }: Pick<Shell, "store" | "notices">,
  username: string,
  kind: MailPrefill["kind"],
) {
  const { snapshot } = store.get();
  const prefill = { recipientUsername: username, kind };
  const reach = mailboxReach(snapshot?.game, snapshot ? ownEntity(snapshot) : undefined, username);
  if (reach.mode === "open") {
    store.set({ mailbox: { mailboxId: reach.mailboxId, prefill } });
    return;
  }
  // Kept even when no mailbox was found to guide to.
  store.set({ mailPrefill: prefill });
  if (reach.targetId) guideTo({ store }, reach.targetId);
  notices.notify(reach.message);
}
