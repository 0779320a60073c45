import type { BootstrapResponse } from "@brindova/protocol/messages";
import { useEffect, useRef, useState } from "react";
import { askedAgain, bootstrap, identify, requestRecoveryEmail } from "../../../network/account";
import { ApiError } from "../../../network/api-error";
import { textOf } from "../../../ui/textOf";
import { type AccountAddress, type AccountMode, hashOf, readAccountHash } from "./accountHash";
import { type Credentials, loginBody, type NewCharacter, recoverBody, registerBody } from "./bodies";

export interface AccountGate {
  mode: AccountMode;
  recoverStep: "request" | "reset";
  /** Of the recovery: a user name or an address. */
  identifier: string;
  /** Of the recovery: what was mailed, or the token of the mailed link. */
  code: string;
  banner: string;
  error: string;
  /** The name of the field that the error is about, if it is about one. */
  wrongField: string;
  busy: boolean;
  /** Of a sign-in that the server refused for a decision about the account. Held in memory only. */
  restricted: Credentials | null;
}

/** What the server refuses by these codes stands in one field of the form. */
const WRONG_FIELDS: Readonly<Record<string, string>> = {
  USERNAME_TAKEN: "username",
  EMAIL_TAKEN: "email",
  NAME_TAKEN: "character_name",
  BAD_NAME: "character_name",
};

const UNREACHABLE = "Could not reach Brindova. Check your connection and try again.";

/**
 * The state of the account screens, and what their buttons do. `enter` gets the session of a player who has signed in.
 * Whoever keeps it while one plays finds a recovery link afterwards that was opened meanwhile.
 */
export function useAccountGate(initialMode: AccountMode, enter: (session: BootstrapResponse) => void) {
  const [gate, setGate] = useState<AccountGate>({
    mode: initialMode,
    recoverStep: "request",
    identifier: "",
    code: "",
    banner: "",
    error: "",
    wrongField: "",
    busy: false,
    restricted: null,
  });
  const change = (next: Partial<AccountGate>) => setGate((now) => ({ ...now, ...next }));
  /** What the server has accepted already, while the session itself could not be fetched. */
  const accepted = useRef("");

  useEffect(() => {
    const follow = () => {
      const address = readAccountHash(location.hash);
      if (!address) return;
      if (address.token) forgetAddressQuery();
      setGate((now) => atAddress(now, address));
    };
    follow();
    window.addEventListener("hashchange", follow);
    return () => window.removeEventListener("hashchange", follow);
  }, []);

  /** A recovery code works once and a name can be taken once: after a lost answer, only the rest is repeated. */
  const identifyOnce = async (mode: "register" | "recover", body: object) => {
    const attempt = JSON.stringify([mode, body]);
    if (accepted.current !== attempt) await identify(mode, body);
    accepted.current = attempt;
    try {
      return await fetchSession();
    } catch (failure) {
      // The session that was accepted is over.
      if (failure instanceof ApiError && failure.code === "UNAUTHENTICATED") accepted.current = "";
      throw failure;
    }
  };
  const logIn = async (body: object) => {
    await identify("login", body);
    return fetchSession();
  };

  const send = async (fields: FormData, character?: NewCharacter) => {
    if (gate.busy) return;
    change({ busy: true, error: "", restricted: null });
    try {
      if (gate.mode === "recover" && gate.recoverStep === "request") {
        const identifier = textOf(fields, "identifier").trim() || gate.identifier;
        const { expires_in_minutes } = await requestRecoveryEmail(identifier);
        // The new code replaces the link of an older mail.
        const banner = mailedBanner(expires_in_minutes);
        change({ identifier, code: "", recoverStep: "reset", banner });
      } else {
        const session =
          gate.mode === "recover"
            ? await identifyOnce("recover", recoverBody(fields, gate.code))
            : character
              ? await identifyOnce("register", registerBody(fields, character))
              : await logIn(loginBody(fields));
        // Nobody else who signs in here later finds this player's name or link.
        accepted.current = "";
        change({ recoverStep: "request", identifier: "", code: "", banner: "" });
        enter(session);
      }
    } catch (failure) {
      const isRestricted =
        gate.mode === "login" && failure instanceof ApiError && failure.nextAction === "account_status";
      change({
        error: failure instanceof ApiError ? failure.message : UNREACHABLE,
        wrongField: (failure instanceof ApiError && WRONG_FIELDS[failure.code]) || "",
        restricted: isRestricted ? loginBody(fields) : null,
      });
    } finally {
      change({ busy: false });
    }
  };

  const open = (mode: AccountMode) => {
    change({ mode, error: "", banner: "", ...(mode === "recover" && { recoverStep: "request" }) });
    location.hash = hashOf(mode);
  };

  return { gate, change, send, open };
}

function fetchSession(): Promise<BootstrapResponse> {
  return askedAgain(() => bootstrap<BootstrapResponse>());
}

function mailedBanner(minutes: number): string {
  return `If an account with a recovery email matches, we sent a 6-digit verification code and reset link (valid for ${minutes} minutes).`;
}

function atAddress(now: AccountGate, { mode, identifier, token }: AccountAddress): AccountGate {
  if (mode === "appeal") return { ...now, mode };
  const next = {
    ...now,
    mode,
    identifier: identifier || now.identifier,
    banner: mode === now.mode ? now.banner : "",
    error: mode === now.mode && !token ? now.error : "",
    restricted: null,
  };
  if (!token) return next;
  const banner = "Email recovery link verified. Choose your new password below.";
  return { ...next, code: token, recoverStep: "reset", banner };
}

/** A link's token must not stay in the address bar or the history. */
function forgetAddressQuery(): void {
  try {
    history.replaceState(history.state, "", "#recover");
  } catch {
    // Some embedded browsers refuse; the token is used up soon.
  }
}
