/*
 * Describes the profile's pages as a tree in which every page names its parent and home, the root,
 * has none. The modal uses it for its back button, and the pages take their link texts from the
 * same titles that the dialog shows as headings.
 */
import type { Translate } from "../../i18n";

/** Each page with the one that its back button leads to. */
const PAGES = {
  home: undefined,
  character: "home",
  controls: "home",
  bindings: "controls",
  privacy: "home",
  chatDisplay: "controls",
  quietHours: "privacy",
  account: "home",
  recovery: "account",
  appeals: "account",
  delete: "account",
} as const;

/**
 * Taken from the table's keys, so a new page is entered there first. Under strict checking,
 * `titleOf` then fails to compile until it has a case for the page.
 */
export type ProfilePage = keyof typeof PAGES;
/**
 * The modal's own `open` also accepts a notice; pages see only this narrower form.
 */
export type OpenPage = (page: ProfilePage) => void;

export function titleOf(page: ProfilePage, t: Translate): string {
  switch (page) {
    case "home":
      return t("hud.account", {}, "Account");
    case "character":
      return t("settings.changeCharacter", {}, "Change character");
    case "controls":
      return t("settings.profileControls", {}, "Controls");
    case "bindings":
      return t("settings.profileBindings", {}, "Key bindings");
    case "privacy":
      return t("settings.profilePrivacy", {}, "Privacy");
    case "chatDisplay":
      return t("settings.chatDisplay", {}, "Chat display");
    case "quietHours":
      return t("settings.quietHours", {}, "Quiet hours");
    case "account":
      return t("settings.profileAccess", {}, "Account access");
    case "recovery":
      return t("auth.recoveryEmail", {}, "Recovery email");
    case "appeals":
      return t("settings.profileAppeals", {}, "Account status and appeals");
    case "delete":
      return t("settings.deleteAccount", {}, "Delete account");
  }
}

/**
 * One step up at a time: "bindings" gives "controls", "controls" gives "home", and "home" gives
 * undefined.
 */
export function pageAbove(page: ProfilePage): ProfilePage | undefined {
  return PAGES[page];
}
