import type { FriendEntry } from "@brindova/protocol/rest/friends";
import type { Translate } from "../../i18n";

export function presenceOf(t: Translate, { presence, online }: FriendEntry): string {
  if (presence === "dnd") return t("settings.presenceQuiet", {}, "Do not disturb");
  return online ? t("social.online", {}, "Online") : t("social.unavailable", {}, "Unavailable");
}
