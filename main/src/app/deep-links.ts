import { parseInvitationToken, storeInvitationToken } from "../network/invitation";
import { type NativeShell, nativeShell } from "../page/native-shell";

const HANDLED_LAUNCH_LINK = "brindova.launch-link";

/** Opens the invitations that the Android app hands over. Does nothing in a browser. */
export async function listenForDeepLinks(shell: NativeShell = nativeShell): Promise<void> {
  if (!shell.isNative()) return;
  await shell.onAppLink(openInvitation);
  const link = await shell.launchLink();
  // The shell names the same link again after every reload of the page: it counts once per run of the app.
  if (!link || sessionStorage.getItem(HANDLED_LAUNCH_LINK) === link) return;
  sessionStorage.setItem(HANDLED_LAUNCH_LINK, link);
  openInvitation(link);
}

function openInvitation(link: string): void {
  const token = link ? parseInvitationToken(link) : null;
  if (!token || !storeInvitationToken(token)) return;
  location.hash = "#harbour";
  window.dispatchEvent(new Event("invitationchange"));
}
