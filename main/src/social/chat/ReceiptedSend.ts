import type { ChatSendIntent } from "@brindova/protocol/rest/social";
import { ApiError } from "../../network/api-error";
import { CHAT_SEND_ERRORS } from "./chat";

/** What the last attempt came to: nothing yet, a word of its progress, or the server's refusal. */
export type SendNews = "" | "sending" | "sent" | "unconfirmed" | ApiError;

export interface SendState {
  /** Perhaps delivered, perhaps not. */
  pending: ChatSendIntent | null;
  busy: boolean;
  news: SendNews;
}

export interface SendCalls {
  send(intent: ChatSendIntent): Promise<unknown>;
  /** Whether an intent has arrived. */
  receipt(intentId: string): Promise<{ receipt?: unknown }>;
  onSent(): void;
  onRefused(error: ApiError, intent: ChatSendIntent): void;
}

export const NOTHING_SENT: SendState = { pending: null, busy: false, news: "" };

/**
 * Sends one message at a time, and never twice. A message whose fate is unknown is kept as it was, to be asked about
 * or to be sent again under the same id.
 */
export class ReceiptedSend {
  readonly #calls: () => SendCalls;
  readonly #changed: (state: SendState) => void;
  #state: SendState;

  /** `unconfirmed` is what an earlier sender could not tell the fate of. */
  constructor(
    calls: () => SendCalls,
    changed: (state: SendState) => void,
    unconfirmed: ChatSendIntent | null = null,
  ) {
    this.#calls = calls;
    this.#changed = changed;
    this.#state = unconfirmed ? { pending: unconfirmed, busy: false, news: "unconfirmed" } : NOTHING_SENT;
  }

  get state(): SendState {
    return this.#state;
  }

  async submit(intent: ChatSendIntent): Promise<void> {
    const { busy, pending } = this.#state;
    if (busy || pending) return;
    this.#set({ busy: true, news: "sending" });
    try {
      await this.#calls().send(intent);
    } catch (error) {
      if (!isRefusal(error)) {
        this.#set({ pending: intent, busy: false, news: "unconfirmed" });
        return;
      }
      this.#set({ busy: false, news: error });
      this.#calls().onRefused(error, intent);
      return;
    }
    this.#delivered();
  }

  /** Only to those whom the player meant. */
  async retry(revision: string): Promise<void> {
    const { busy, pending } = this.#state;
    if (busy || pending?.audience_revision !== revision) return;
    this.#set({ busy: true, news: "sending" });
    await this.#settle(() =>
      this.#calls()
        .send(pending)
        .then(() => true),
    );
  }

  async check(): Promise<void> {
    const { busy, pending } = this.#state;
    if (busy || !pending) return;
    this.#set({ busy: true });
    await this.#settle(async () => Boolean((await this.#calls().receipt(pending.intent_id)).receipt));
  }

  reset(): void {
    if (!this.#state.busy) this.#set(NOTHING_SENT);
  }

  async #settle(isDelivered: () => Promise<boolean>): Promise<void> {
    if (await isDelivered().catch(() => false)) this.#delivered();
    else this.#set({ busy: false, news: "unconfirmed" });
  }

  #delivered(): void {
    this.#set({ pending: null, busy: false, news: "sent" });
    this.#calls().onSent();
  }

  #set(change: Partial<SendState>): void {
    this.#state = { ...this.#state, ...change };
    this.#changed(this.#state);
  }
}

function isRefusal(error: unknown): error is ApiError {
  if (!(error instanceof ApiError)) return false;
  return error.textScreeningFailure !== undefined || Object.hasOwn(CHAT_SEND_ERRORS, error.code);
}
