import type { useI18n } from "../../i18n";

type Translate = ReturnType<typeof useI18n>["t"];

/** Each page with its title and the page that its back button leads to. */
const PAGES = {
  home: { key: "hud.account", english: "Account", above: undefined },
  character: { key: "settings.changeCharacter", english: "Change character", above: "home" },
  controls: { key: "settings.profileControls", english: "Controls", above: "home" },
  bindings: { key: "settings.profileBindings", english: "Key bindings", above: "controls" },
  privacy: { key: "settings.profilePrivacy", english: "Privacy", above: "home" },
  chatDisplay: { key: "settings.chatDisplay", english: "Chat display", above: "controls" },
  quietHours: { key: "settings.quietHours", english: "Quiet hours", above: "privacy" },
  account: { key: "settings.profileAccess", english: "Account access", above: "home" },
  recovery: { key: "auth.recoveryEmail", english: "Recovery email", above: "account" },
  appeals: { key: "settings.profileAppeals", english: "Account status and appeals", above: "account" },
  delete: { key: "settings.deleteAccount", english: "Delete account", above: "account" },
} as const;

export type ProfilePage = keyof typeof PAGES;
export type OpenPage = (page: ProfilePage) => void;

export function titleOf(page: ProfilePage, t: Translate): string {
  const { key, english } = PAGES[page];
  return t(key, {}, english);
}

export function pageAbove(page: ProfilePage): ProfilePage | undefined {
  return PAGES[page].above;
}
