/*
 * Turns the finished mailboxes of a world into targets, and refuses a player who isn't within
 * `MAIL_REACH` of the one that a request names.
 */
import { MAIL_REACH } from "@brindova/content/parcels";
import { siteCenter } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** Anybody's mailbox serves everybody. */
export const mailboxTargets = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "MAILBOX" && complete)
    .map((mailbox) => target(`mailbox:${mailbox.id}`, "Mailbox", siteCenter(mailbox))),
);

/**
 * Expects the bare id of the structure and adds the prefix itself. An unfinished mailbox, or a
 * structure of another kind, is not found.
 */
export function requireMailbox({ structures }: World, player: LivePlayer, id: string): void {
  const mailbox = mailboxTargets(structures).find((one) => one.id === `mailbox:${id}`);
  requireReach(player, mailbox, MAIL_REACH, "Walk beside a Mailbox first.");
}
