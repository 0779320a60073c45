import { INVITATION_LIFETIME_MS } from "@brindova/protocol/constants";
import { PUBLIC_SITE } from "../page/build-env";
import { randomHex } from "./random";

export const INVITATION_STORAGE_KEY = "brindova.invitation";
const TOKEN = /^[0-9a-f]{64}$/;

/** The token in a text: by itself, or in an invitation link of this site. */
export function parseInvitationToken(text: string): string | null {
  const bare = text.trim();
  if (TOKEN.test(bare)) return bare;
  const link = asUrl(bare);
  if (!link || link.origin !== PUBLIC_SITE || link.username || link.password) return null;
  const token = link.hash.slice(1);
  return /^\/invite\/?$/.test(link.pathname) && TOKEN.test(token) ? token : null;
}

/** `URL.canParse` came later than the browsers that many older phones stay with. */
function asUrl(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}

export function readInvitationToken(): string | null {
  try {
    const { token, expires } = JSON.parse(localStorage.getItem(INVITATION_STORAGE_KEY) ?? "{}") as Record<
      string,
      unknown
    >;
    const valid = typeof token === "string" && TOKEN.test(token) && typeof expires === "number";
    return valid && expires > Date.now() ? token : null;
  } catch {
    return null;
  }
}

/** Keeps the token for seven days from now. Tells whether it could. */
export function storeInvitationToken(token: string): boolean {
  if (!TOKEN.test(token)) return false;
  try {
    const record = { token, expires: Date.now() + INVITATION_LIFETIME_MS };
    localStorage.setItem(INVITATION_STORAGE_KEY, JSON.stringify(record));
    return true;
  } catch {
    return false;
  }
}

export function clearInvitationToken(): void {
  try {
    localStorage.removeItem(INVITATION_STORAGE_KEY);
  } catch {
    // Nothing could be stored either.
  }
  window.dispatchEvent(new Event("invitationchange"));
}

export function createInvitationToken(): string {
  return randomHex(32);
}

export function invitationLink(token: string): string {
  return `${PUBLIC_SITE}/invite/#${token}`;
}
