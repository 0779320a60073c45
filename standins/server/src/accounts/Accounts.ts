import { randomInt, randomUUID } from "node:crypto";
import { type CharacterAppearance, DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import { forDevelopers } from "@brindova/content/result";
import {
  affinityForSpecialization,
  SPECIALIZATION_IDS,
  specializationForAffinity,
} from "@brindova/content/specializations";
import type { RecoverRequest, RegisterRequest } from "@brindova/protocol/rest/account";
import { Refusal } from "../refusal";
import { notSaved, type Store } from "../store";
import { unsaved } from "../world/unsaved";
import { Brake } from "./Brake";
import type { Mail } from "./mail";
import { alike, readableName } from "./names";
import { opens, seal } from "./passwords";
import type { Account } from "./records";
import { Sessions } from "./Sessions";
import { digestOf, newToken } from "./tokens";

const RECOVERY_MINUTES = 15;
const TRIES_FOR_A_CODE = 5;
const brakeForCodes = () => new Brake(3, 1 / 300, "Too many tries. Wait five minutes, then try again.");
/** Each account has a brake of its own, which the server can't be made to forget by asking for other names. */
const codesFor = unsaved((_: Account) => brakeForCodes());
const BAD_CODE = "That recovery code is wrong or has expired.";
const TOO_MANY_CODES = "Too many codes were tried. Open the link in the email instead.";
/** Fifteen a day for all codes of an account: whoever asks for code after code comes no nearer. Links need no guess. */
const guessesFor = unsaved((_: Account) => new Brake(15, 15 / 86_400, TOO_MANY_CODES));
/** How long a sign-up may be sent again. */
const SIGN_UP_MS = 10 * 60_000;

/** Who may play, and how they prove it. */
export class Accounts {
  readonly sessions: Sessions;
  readonly #store: Store;
  readonly #mail: Mail;
  readonly #newcomers = new Brake(60, 1 / 5);
  readonly #passwords = new Brake(10, 1 / 10);
  readonly #codesForNobody = brakeForCodes();

  constructor(store: Store, mail: Mail) {
    this.#store = store;
    this.#mail = mail;
    this.sessions = new Sessions(store);
  }

  byId(id: string): Account | undefined {
    return this.#store.state.accounts.find((account) => account.id === id);
  }

  async register(wishes: RegisterRequest, from: string): Promise<Account> {
    const { username, password, email } = wishes;
    const chosen = characterIn(wishes);
    if (this.#named(username)) return this.#registerAgain(wishes, from);
    this.#refuseTakenEmail(email);
    this.refuseTakenName(chosen.characterName);
    this.#newcomers.take(from);
    const sealed = await seal(password);
    // Somebody else may have been faster, or the same page with its second call.
    if (this.#named(username)) return this.#registerAgain(wishes, from);
    this.#refuseTakenEmail(email);
    this.refuseTakenName(chosen.characterName);
    const account: Account = {
      id: randomUUID(),
      username,
      email,
      password: sealed,
      createdAt: Date.now(),
      ...chosen,
    };
    const { state } = this.#store;
    state.accounts.push(account);
    await this.#confirm(() => {
      state.accounts = state.accounts.filter((other) => other !== account);
    });
    return account;
  }

  /**
   * Whoever lost the answer to their sign-up sends it again, perhaps with another look. The password tells them from a
   * stranger, for whom the name is taken.
   */
  async #registerAgain(wishes: RegisterRequest, from: string): Promise<Account> {
    const { username, password, email } = wishes;
    const account = this.#named(username);
    const isNew = account?.username === username && Date.now() - account.createdAt < SIGN_UP_MS;
    if (!account || !isNew || !(await this.isPassword(account, password, from))) {
      throw new Refusal("USERNAME_TAKEN", "That user name is taken. Choose another.", 409);
    }
    this.#refuseTakenEmail(email, account);
    const chosen = characterIn(wishes);
    this.refuseTakenName(chosen.characterName, account);
    const before = { ...account };
    this.#setEmail(account, email);
    Object.assign(account, chosen);
    await this.#confirm(() => Object.assign(account, before));
    // The first call could not be saved after all, and took the account back.
    if (this.byId(account.id) !== account) throw notSaved();
    return account;
  }

  async login(username: string, password: string, from: string): Promise<Account> {
    const account = this.#named(username);
    if (!account || !(await this.isPassword(account, password, from))) {
      throw new Refusal("BAD_CREDENTIALS", "That user name and password do not match.", 403);
    }
    return account;
  }

  /** Right ones may come as often as they like. `from` is the caller's address. */
  async isPassword(
    { username, password: sealed }: Account,
    password: string,
    from: string,
  ): Promise<boolean> {
    this.#passwords.take(from, username);
    const isRight = await opens(sealed, password);
    if (isRight) this.#passwords.giveBack(from, username);
    return isRight;
  }

  /** Answers the same whether the account exists or not. */
  async requestRecovery(identifier: string): Promise<number> {
    const account = this.#known(identifier);
    if (account) codesFor(account).take("");
    else this.#codesForNobody.take("", identifier);
    if (!account) return RECOVERY_MINUTES;
    const code = String(randomInt(1_000_000)).padStart(6, "0");
    const token = newToken();
    const sealed = await seal(code);
    const { state } = this.#store;
    const now = Date.now();
    state.recoveries = state.recoveries.filter(({ until }) => until > now);
    // Only the last code counts. The links in older mails still open the account: strangers can ask for mails too.
    for (const older of state.recoveries) if (older.accountId === account.id) older.triesLeft = 0;
    state.recoveries.push({
      accountId: account.id,
      code: sealed,
      triesLeft: TRIES_FOR_A_CODE,
      token: digestOf(token),
      until: now + RECOVERY_MINUTES * 60_000,
    });
    this.#store.save();
    await this.#mail.send(
      // Mails go to a file here: whoever runs the game can hand them on.
      account.email ?? forDevelopers(`${account.username}, who has given no address`),
      forDevelopers(
        `Your Brindova recovery code is ${code}. It holds for ${RECOVERY_MINUTES} minutes. ` +
          `Or open ${this.#mail.playPage()}#recover?user=${account.username}&token=${token}`,
      ),
    );
    return RECOVERY_MINUTES;
  }

  /** Sets a new password, and ends whatever was opened with the old one. */
  async recover(wishes: RecoverRequest, from: string): Promise<Account> {
    const recovery = await this.#recoveryFor(wishes);
    const sealed = await seal(wishes.password);
    const { state } = this.#store;
    const account = this.byId(recovery.accountId);
    // It works once, even for two calls at the same time.
    if (!account || !state.recoveries.includes(recovery)) throw new Refusal("BAD_CODE", BAD_CODE, 403);
    if (recovery.isUsed) return this.#recoverAgain(account, wishes.password, from);
    account.password = sealed;
    recovery.isUsed = true;
    state.recoveries = state.recoveries.filter(
      (other) => other === recovery || other.accountId !== account.id,
    );
    this.sessions.closeAll(account.id);
    await this.#store.confirm();
    return account;
  }

  /** Whoever lost the answer sends the used code again, with the password that it has set. */
  async #recoverAgain(account: Account, password: string, from: string): Promise<Account> {
    await this.#store.confirm();
    if (!(await this.isPassword(account, password, from))) throw new Refusal("BAD_CODE", BAD_CODE, 403);
    return account;
  }

  async changeEmail(account: Account, email: string): Promise<void> {
    const before = account.email;
    this.#refuseTakenEmail(email, account);
    this.#setEmail(account, email);
    await this.#confirm(() => {
      account.email = before;
    });
  }

  /** Whoever still reads the old address comes in no more. */
  #setEmail(account: Account, email: string | undefined): void {
    if (email === account.email) return;
    account.email = email;
    const { state } = this.#store;
    state.recoveries = state.recoveries.filter(({ accountId }) => accountId !== account.id);
  }

  /** Any of the session's tokens will do. A page whose call failed sends it again, and waits as the first one did. */
  async signOut(token: string): Promise<void> {
    const isEnded = this.sessions.close(token);
    if (isEnded || this.#store.isFailing) await this.#store.confirm();
  }

  remove(account: Account): void {
    const { state } = this.#store;
    state.accounts = state.accounts.filter((other) => other !== account);
    this.sessions.closeAll(account.id);
  }

  async #recoveryFor({ token, code, identifier, username }: RecoverRequest) {
    const now = Date.now();
    const open = this.#store.state.recoveries.filter(({ until }) => until > now);
    const byLink = token && open.find((recovery) => recovery.token === digestOf(token.toLowerCase()));
    if (byLink) return byLink;
    const account = this.#known(identifier ?? username ?? "");
    const recovery = open.find(({ accountId, triesLeft }) => accountId === account?.id && triesLeft > 0);
    if (account && recovery && code) {
      guessesFor(account).take("");
      recovery.triesLeft--;
      if (await opens(recovery.code, code)) return recovery;
    }
    throw new Refusal("BAD_CODE", BAD_CODE, 403);
  }

  /** Nobody is told that something is done that could still be lost: what can't be saved is taken back. */
  async #confirm(takeBack: () => void): Promise<void> {
    try {
      await this.#store.confirm();
    } catch (error) {
      takeBack();
      throw error;
    }
  }

  /** Players know each other by the names of their characters. */
  refuseTakenName(name: string, owner?: Account): void {
    const wanted = alike(name);
    const isTaken = this.#store.state.accounts.some(
      (account) => account !== owner && alike(account.characterName) === wanted,
    );
    if (isTaken) throw new Refusal("NAME_TAKEN", "That character name is taken. Choose another.", 409);
  }

  #refuseTakenEmail(email: string | undefined, owner?: Account): void {
    const known = email && this.#byEmail(email);
    if (known && known !== owner) {
      throw new Refusal("EMAIL_TAKEN", "That e-mail address belongs to another account.", 409);
    }
  }

  #known(identifier: string): Account | undefined {
    return this.#named(identifier) ?? this.#byEmail(identifier);
  }

  #named(username: string): Account | undefined {
    const wanted = username.toLowerCase();
    return this.#store.state.accounts.find((account) => account.username.toLowerCase() === wanted);
  }

  #byEmail(email: string): Account | undefined {
    const wanted = email.toLowerCase();
    return this.#store.state.accounts.find((account) => account.email?.toLowerCase() === wanted);
  }
}

function characterIn(wishes: RegisterRequest) {
  const specialization =
    wishes.specialization ??
    (wishes.affinity ? specializationForAffinity(wishes.affinity) : SPECIALIZATION_IDS[0]);
  return {
    specialization,
    affinity: wishes.affinity ?? affinityForSpecialization(specialization),
    characterId: wishes.character_id ?? DEFAULT_CHARACTER_ID,
    characterName: readableName(wishes.character_name ?? wishes.username),
    appearance: wishes.appearance as CharacterAppearance | undefined,
  };
}
