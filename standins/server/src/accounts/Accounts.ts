import { createHash, randomBytes, randomUUID, scryptSync, timingSafeEqual } from "node:crypto";
import { appendFileSync } from "node:fs";
import { join } from "node:path";
import { type CharacterAppearance, DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import {
  affinityForSpecialization,
  SPECIALIZATION_IDS,
  specializationForAffinity,
} from "@brindova/content/specializations";
import type { RegisterRequest } from "@brindova/protocol/rest/account";
import { Refusal } from "../refusal";
import type { Store } from "../store";
import type { Account, Session } from "./records";

const ACCESS_MS = 15 * 60_000;
const REFRESH_MS = 30 * 86_400_000;
const RECOVERY_MINUTES = 15;
const TICKET_MS = 60_000;
const WRONG = "That user name and password do not match.";

export interface Tokens {
  access: string;
  accessUntil: number;
  refresh: string;
  refreshUntil: number;
}

/** Who may play, and how they prove it. */
export class Accounts {
  readonly #store: Store;
  readonly #mailFolder: string | undefined;
  readonly #tickets = new Map<string, { accountId: string; until: number }>();

  constructor(store: Store, mailFolder?: string) {
    this.#store = store;
    this.#mailFolder = mailFolder;
  }

  byId(id: string): Account | undefined {
    return this.#store.state.accounts.find((account) => account.id === id);
  }

  register({ username, password, email, ...wishes }: RegisterRequest): Account {
    if (this.#named(username))
      throw new Refusal("USERNAME_TAKEN", "That user name is taken. Choose another.", 409);
    if (email && this.#byEmail(email)) {
      throw new Refusal("EMAIL_TAKEN", "That e-mail address belongs to another account.", 409);
    }
    const specialization =
      wishes.specialization ??
      (wishes.affinity ? specializationForAffinity(wishes.affinity) : SPECIALIZATION_IDS[0]);
    const account: Account = {
      ...{ id: randomUUID(), username, email, password: hashPassword(password), createdAt: Date.now() },
      ...{ specialization, affinity: wishes.affinity ?? affinityForSpecialization(specialization) },
      characterId: wishes.character_id ?? DEFAULT_CHARACTER_ID,
      characterName: wishes.character_name ?? username,
      appearance: wishes.appearance as CharacterAppearance | undefined,
    };
    this.#store.state.accounts.push(account);
    this.#store.save();
    return account;
  }

  login(username: string, password: string): Account {
    const account = this.#named(username);
    if (!account || !this.isPassword(account, password)) throw new Refusal("BAD_CREDENTIALS", WRONG, 403);
    return account;
  }

  isPassword({ password: { salt, hash } }: Account, password: string): boolean {
    return timingSafeEqual(Buffer.from(hash, "hex"), derive(password, salt));
  }

  openSession(accountId: string): Tokens {
    const now = Date.now();
    const tokens = {
      ...{ access: newToken(), accessUntil: now + ACCESS_MS },
      ...{ refresh: newToken(), refreshUntil: now + REFRESH_MS },
    };
    const session: Session = {
      accountId,
      ...{ access: digest(tokens.access), accessUntil: tokens.accessUntil },
      ...{ refresh: digest(tokens.refresh), refreshUntil: tokens.refreshUntil },
    };
    const { state } = this.#store;
    state.sessions = [...state.sessions.filter(({ refreshUntil }) => refreshUntil > now), session];
    this.#store.save();
    return tokens;
  }

  /** Whose access token this is, as long as it holds. */
  withAccess(token: string): Account | undefined {
    const sealed = digest(token);
    const session = this.#store.state.sessions.find(
      ({ access, accessUntil }) => access === sealed && accessUntil > Date.now(),
    );
    return session && this.byId(session.accountId);
  }

  /** Takes the token's session out of use and answers whose it was. */
  useRefresh(token: string): Account | undefined {
    const sealed = digest(token);
    const session = this.#store.state.sessions.find(({ refresh }) => refresh === sealed);
    if (!session) return undefined;
    this.#forget((other) => other === session);
    return session.refreshUntil > Date.now() ? this.byId(session.accountId) : undefined;
  }

  closeSession(accessToken: string): void {
    const sealed = digest(accessToken);
    this.#forget(({ access }) => access === sealed);
  }

  /** For opening the one live connection; it can be used once. */
  issueTicket(accountId: string): string {
    const ticket = newToken();
    this.#tickets.set(ticket, { accountId, until: Date.now() + TICKET_MS });
    return ticket;
  }

  useTicket(ticket: string): Account | undefined {
    const issued = this.#tickets.get(ticket);
    this.#tickets.delete(ticket);
    return issued && issued.until > Date.now() ? this.byId(issued.accountId) : undefined;
  }

  /** Answers the same whether the account exists or not. The mail goes to a file beside the saved world. */
  requestRecovery(identifier: string): number {
    const account = this.#named(identifier) ?? this.#byEmail(identifier);
    if (account?.email) {
      const code = randomBytes(16).toString("hex");
      const { state } = this.#store;
      const until = Date.now() + RECOVERY_MINUTES * 60_000;
      state.recoveries = state.recoveries.filter(({ accountId }) => accountId !== account.id);
      state.recoveries.push({ accountId: account.id, code: digest(code), until });
      this.#store.save();
      this.#mail(
        account.email,
        `Your Brindova recovery code is ${code}. It holds for ${RECOVERY_MINUTES} minutes.`,
      );
    }
    return RECOVERY_MINUTES;
  }

  recover(code: string, password: string): Account {
    const { state } = this.#store;
    const sealed = digest(code.toLowerCase());
    const recovery = state.recoveries.find((one) => one.code === sealed && one.until > Date.now());
    const account = recovery && this.byId(recovery.accountId);
    if (!account) throw new Refusal("BAD_CODE", "That recovery code is wrong or has expired.", 403);
    state.recoveries = state.recoveries.filter((one) => one !== recovery);
    account.password = hashPassword(password);
    this.#forget(({ accountId }) => accountId === account.id);
    return account;
  }

  changeEmail(account: Account, email: string): void {
    const holder = this.#byEmail(email);
    if (holder && holder !== account) {
      throw new Refusal("EMAIL_TAKEN", "That e-mail address belongs to another account.", 409);
    }
    account.email = email;
    this.#store.save();
  }

  remove(account: Account): void {
    const { state } = this.#store;
    state.accounts = state.accounts.filter((other) => other !== account);
    this.#forget(({ accountId }) => accountId === account.id);
  }

  #forget(isOver: (session: Session) => boolean): void {
    const { state } = this.#store;
    state.sessions = state.sessions.filter((session) => !isOver(session));
    this.#store.save();
  }

  #named(username: string): Account | undefined {
    const wanted = username.toLowerCase();
    return this.#store.state.accounts.find((account) => account.username.toLowerCase() === wanted);
  }

  #byEmail(email: string): Account | undefined {
    const wanted = email.toLowerCase();
    return this.#store.state.accounts.find((account) => account.email?.toLowerCase() === wanted);
  }

  #mail(to: string, text: string): void {
    if (!this.#mailFolder) return;
    const line = `${new Date().toISOString()} to ${to}: ${text}\n`;
    appendFileSync(join(this.#mailFolder, "mail.txt"), line, { mode: 0o600 });
  }
}

function hashPassword(password: string): Account["password"] {
  const salt = randomBytes(16).toString("hex");
  return { salt, hash: derive(password, salt).toString("hex") };
}

function derive(password: string, salt: string): Buffer {
  return scryptSync(password, Buffer.from(salt, "hex"), 32);
}

function newToken(): string {
  return randomBytes(32).toString("hex");
}

function digest(token: string): string {
  return createHash("sha256").update(token).digest("hex");
}
