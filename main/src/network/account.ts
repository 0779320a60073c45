import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { AuthSession, BootstrapResponse } from "@brindova/protocol/messages";
import { readStoredFlag, store } from "../page/readStored";
import { ApiError } from "./api-error";
import { holdSession, request } from "./transport";

/** What the page reads of the account before the game itself is loaded. */
export interface BootstrapAnswer {
  protocol_version: number;
  content_version: number;
  account: {
    id: string;
    username: string;
    character_id?: string;
    character_name?: string;
    appearance?: unknown;
  };
}

/** The server has not confirmed the last sign-out: its cookie may still bring the player back. */
const UNCONFIRMED_SIGN_OUT = "brindova.unconfirmedSignOut";

/** Asks a second time when no answer came, as from a server that is very busy. */
export async function askedAgain<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  try {
    return await ask();
  } catch (failure) {
    if (failure instanceof ApiError) throw failure;
    return ask();
  }
}

export type IdentifyMode = "login" | "register" | "recover";

/**
 * Signs in, by a password, a new account or a recovery code. The server may have done it although its answer was lost;
 * it knows the second call by the password, and answers it like the first.
 */
export async function identify(mode: IdentifyMode, body: object): Promise<AuthSession> {
  const session = await askedAgain(() => request<AuthSession>(`/v1/auth/${mode}`, "POST", body, false));
  holdSession(session);
  store(UNCONFIRMED_SIGN_OUT, null);
  return session;
}

export function requestRecoveryEmail(
  identifier: string,
): Promise<{ status: string; expires_in_minutes: number }> {
  return request("/v1/auth/recover/request", "POST", { identifier }, false);
}

export function fetchAccountEmail(): Promise<{ email: string | null }> {
  return request("/v1/account/email");
}

export function updateAccountEmail(email: string, password: string): Promise<{ email: string }> {
  return request("/v1/account/email", "POST", { email, password });
}

/** Brings a signed-in player's session back, and the world's settings with it. */
export async function bootstrap<Answer extends BootstrapAnswer = BootstrapAnswer>(): Promise<Answer> {
  if (readStoredFlag(UNCONFIRMED_SIGN_OUT, false)) await signOut();
  const answer = await request<Answer>("/v1/bootstrap");
  if (answer.protocol_version !== PROTOCOL_VERSION || answer.content_version !== CONTENT_VERSION) {
    throw new ApiError(
      "STALE_VERSION",
      "Brindova is being updated. Reload or reopen Brindova and try again. Your home is saved.",
    );
  }
  void syncRuntimeConfigInBackground();
  return answer;
}

/** Terrain edits and movement settings. Their code comes after everything that a visitor waits for. */
export async function syncRuntimeConfigInBackground(): Promise<void> {
  try {
    const { syncWorldRuntimeConfig } = await import("./runtimeConfig");
    await syncWorldRuntimeConfig();
  } catch {
    // The world then runs with its built-in ground and speeds until the next bootstrap.
  }
}

/** Forgets the session here in any case. What the server does not confirm is asked again before the next start. */
export async function signOut(): Promise<void> {
  store(UNCONFIRMED_SIGN_OUT, "true");
  try {
    await request("/v1/auth/logout", "POST", {});
    store(UNCONFIRMED_SIGN_OUT, null);
  } finally {
    holdSession(null);
  }
}

export async function deleteAccount(password: string): Promise<void> {
  await request("/v1/account", "DELETE", { password });
  holdSession(null);
}

type Character = Pick<BootstrapResponse["account"], "character_id" | "character_name" | "appearance">;

export function chooseCharacter(character: Character): Promise<Character> {
  return request("/v1/account/character", "POST", character);
}

export function keepAccountLocale(locale: string): Promise<unknown> {
  return request("/v1/account/locale", "POST", { locale });
}
