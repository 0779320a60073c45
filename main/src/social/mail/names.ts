import type { MailMessage } from "@brindova/protocol/rest/mail";
import type { Translate } from "../../i18n";
import { toldHere } from "../../i18n/told";

export const MAIL_KIND_LABELS = {
  letter: "Letter",
  parcel: "Parcel",
  group_invite: "Group Invite",
  guild_invite: "Guild Invite",
  friend_request: "Friend Request",
  homestead_invite: "Homestead Invite",
  commission_inquiry: "Commission Inquiry",
  system_notice: "Harbor Notice",
};

export function kindName(t: Translate, kind: MailMessage["kind"]): string {
  return t(`mail.kind.${kind}`, {}, MAIL_KIND_LABELS[kind]);
}

/** What became of an invitation or a parcel. */
export function statusName(
  t: Translate,
  status: MailMessage["actionStatus"] | MailMessage["parcel"]["status"],
): string {
  return t(`mail.status.${status}`, {}, status);
}

/** The post's own notices are the game's words. Whatever else is in a letter is its sender's. */
export function wordsOf({ kind }: Pick<MailMessage, "kind">, text: string): string {
  return kind === "system_notice" ? toldHere(text) : text;
}
