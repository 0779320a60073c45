import type { Store } from "../store";
import { Brake } from "./Brake";
import type { Session, SessionKey } from "./records";
import { digestOf, newToken } from "./tokens";

const ACCESS_MS = 15 * 60_000;
const REFRESH_MS = 30 * 86_400_000;
/** Two tabs that renew at once send the same token. */
const REPLACED_MS = 30_000;
const TICKET_MS = 60_000;
/** How many digits all tokens of a session begin with. */
const COMMON_DIGITS = 32;

export interface Tokens {
  access: string;
  accessUntil: number;
  refresh: string;
}

/** Who has signed in, and with what they prove it. */
export class Sessions {
  readonly #store: Store;
  readonly #tickets = new Map<string, { session: Session; until: number }>();
  /** Or a copied token would open any number of ways in. */
  readonly #replaced = new Brake(8, 1 / 10);
  readonly #toTell: ((session: Session) => void)[] = [];

  constructor(store: Store) {
    this.#store = store;
    // Older servers kept sessions in another form: their players sign in once more.
    store.state.sessions = store.state.sessions.filter(({ keys }) => keys);
  }

  /** Whoever still acts for a session hears here that it is over. */
  onEnded(tell: (session: Session) => void): void {
    this.#toTell.push(tell);
  }

  open(accountId: string): Tokens {
    const beginning = newToken().slice(0, COMMON_DIGITS);
    const session: Session = { id: digestOf(beginning), accountId, keys: [] };
    const { state } = this.#store;
    const now = Date.now();
    state.sessions = state.sessions.filter(({ keys }) => keys.some(({ refreshUntil }) => refreshUntil > now));
    state.sessions.push(session);
    return this.#issue(session, beginning);
  }

  withAccess(token: string): Session | undefined {
    const session = this.#of(token);
    const sealed = digestOf(token);
    const now = Date.now();
    const isGood = session?.keys.some(({ access, accessUntil }) => access === sealed && accessUntil > now);
    return isGood ? session : undefined;
  }

  /** New tokens for old ones. A replaced token that comes back late was copied: its session ends for everybody. */
  renew(token: string): { session: Session; tokens: Tokens } | undefined {
    const session = this.#of(token);
    if (!session) return undefined;
    const sealed = digestOf(token);
    const now = Date.now();
    session.keys = session.keys.filter(({ refreshUntil }) => refreshUntil > now);
    const used = session.keys.find(({ refresh }) => refresh === sealed);
    if (!used) {
      this.close(token);
      return undefined;
    }
    // While a replaced one is still valid, nobody knows which of the new ones the browser has kept.
    const isReplaced = used.refreshUntil <= now + REPLACED_MS;
    if (isReplaced) this.#replaced.take("", session.id);
    else session.keys = session.keys.map((key) => endingBy(now + REPLACED_MS, key));
    return { session, tokens: this.#issue(session, token.slice(0, COMMON_DIGITS)) };
  }

  /** Any of the session's tokens will do, also one that has expired. Answers whether there was a session. */
  close(token: string): boolean {
    const session = this.#of(token);
    return this.#end((other) => other === session);
  }

  closeAll(accountId: string): void {
    this.#end((session) => session.accountId === accountId);
  }

  /** For opening the one live connection; it can be used once. */
  issueTicket(session: Session): string {
    const ticket = newToken();
    const now = Date.now();
    for (const [old, { until }] of this.#tickets) if (until <= now) this.#tickets.delete(old);
    this.#tickets.set(ticket, { session, until: now + TICKET_MS });
    return ticket;
  }

  useTicket(ticket: string): Session | undefined {
    const issued = this.#tickets.get(ticket);
    this.#tickets.delete(ticket);
    return issued && issued.until > Date.now() && this.#isOpen(issued.session) ? issued.session : undefined;
  }

  #of(token: string): Session | undefined {
    const id = digestOf(token.slice(0, COMMON_DIGITS));
    return this.#store.state.sessions.find((session) => session.id === id);
  }

  #isOpen(session: Session): boolean {
    return this.#store.state.sessions.includes(session);
  }

  #issue(session: Session, beginning: string): Tokens {
    const now = Date.now();
    const tokens = {
      access: newToken(beginning),
      accessUntil: now + ACCESS_MS,
      refresh: newToken(beginning),
    };
    session.keys.push({
      access: digestOf(tokens.access),
      accessUntil: tokens.accessUntil,
      refresh: digestOf(tokens.refresh),
      refreshUntil: now + REFRESH_MS,
    });
    this.#store.save();
    return tokens;
  }

  #end(isOver: (session: Session) => boolean): boolean {
    const { state } = this.#store;
    const ended = state.sessions.filter(isOver);
    if (ended.length === 0) return false;
    state.sessions = state.sessions.filter((session) => !ended.includes(session));
    this.#store.save();
    for (const session of ended) for (const tell of this.#toTell) tell(session);
    return true;
  }
}

function endingBy(time: number, key: SessionKey): SessionKey {
  return { ...key, refreshUntil: Math.min(key.refreshUntil, time) };
}
