/*
 * Checks the rules of the chat that need no rendered page: how a send ends, how lines are grouped,
 * announced and forgotten, who hears a signal, and how far a keyboard lifts the drawer. The
 * sending tests drive a real ReceiptedSend with mocked calls and look at the states it reports.
 */
import { PRESET_SIGNALS } from "@brindova/protocol/constants";
import type { ChatSendIntent } from "@brindova/protocol/rest/social";
import { describe, expect, test, vi } from "vitest";
import { ApiError } from "../../network/api-error";
import { NOTHING_SENT, ReceiptedSend, type SendCalls, type SendState } from "./ReceiptedSend";
import type { TimelineMessage } from "./records";
import { canSignal, type SignalContext, signalAudience } from "./signalChoice";
import { isContinued, lineToAnnounce } from "./timeline";
import { keyboardInset } from "./useChatKeyboardInset";
import { afterFailure, type ConversationState, withoutExpired } from "./useConversation";

const ID = "6f0f2a5e-97a5-4e0e-9e9e-0c7c1f0f5b11";
const INTENT: ChatSendIntent = { intent_id: ID, audience_revision: "a".repeat(64), text: " Ahoy " };
/**
 * A plain Error and no ApiError, so the sender cannot take it for a refusal and must keep the
 * message.
 */
const LOST = new Error("The connection broke.");

/**
 * By default sending succeeds and the receipt is empty, which means not arrived; a test overrides
 * only what it needs. The constructor reports no state, so seen starts with NOTHING_SENT, and a
 * message handed in as unconfirmed shows at first only in sender.state.
 */
function newSender(calls: Partial<SendCalls>, unconfirmed?: ChatSendIntent) {
  const all = {
    send: vi.fn(async () => {}),
    receipt: vi.fn(async () => ({})),
    onSent: vi.fn(),
    onRefused: vi.fn(),
    ...calls,
  };
  const seen: SendState[] = [NOTHING_SENT];
  const sender = new ReceiptedSend(
    () => all,
    (state) => seen.push(state),
    unconfirmed,
  );
  return { sender, all, now: () => seen.at(-1) };
}

describe("a message", () => {
  test("is sent once, however often one presses", async () => {
    const { sender, all, now } = newSender({});
    // Both calls start before either is awaited. The first sets busy before it sends, so the
    // second returns without a trace.
    await Promise.all([sender.submit(INTENT), sender.submit({ ...INTENT, text: "Again" })]);
    expect(all.send).toHaveBeenCalledExactlyOnceWith(INTENT);
    expect(all.onSent).toHaveBeenCalledOnce();
    expect(now()).toEqual({ pending: null, busy: false, news: "sent" });
  });

  test("of unknown fate goes out again as it was, and only to those it was meant for", async () => {
    const send = vi.fn(async (_: ChatSendIntent) => Promise.reject(LOST));
    const { sender, all, now } = newSender({ send });
    await sender.submit(INTENT);
    // Neither of these two calls may send: the first because a message is still pending, the
    // second because its revision is not the one the message was written for.
    await sender.submit({ ...INTENT, text: "Another" });
    await sender.retry("b".repeat(64));
    expect(send).toHaveBeenCalledOnce();
    // When a retry fails, even with an ApiError, the message stays unconfirmed, since the first
    // attempt may still have arrived. That is why onRefused stays silent.
    send.mockRejectedValueOnce(new ApiError("RATE_LIMITED", "Slowly."));
    await sender.retry(INTENT.audience_revision);
    expect(send.mock.calls).toEqual([[INTENT], [INTENT]]);
    expect(now()).toEqual({ pending: INTENT, busy: false, news: "unconfirmed" });
    expect(all.onRefused).not.toHaveBeenCalled();
  });

  test("that arrived after all is known by its receipt", async () => {
    const receipt = vi.fn(async () => ({ receipt: null as unknown }));
    const { sender, all, now } = newSender({ send: () => Promise.reject(LOST), receipt });
    await sender.submit(INTENT);
    await sender.check();
    // A null receipt counts as not arrived, and the very same intent is kept, with its id.
    expect(now()?.pending).toBe(INTENT);
    receipt.mockResolvedValueOnce({ receipt: { intent_id: ID } });
    await sender.check();
    expect(now()).toEqual({ pending: null, busy: false, news: "sent" });
    expect(all.onSent).toHaveBeenCalledOnce();
  });

  test("that never arrived waits for the player's word, also after the chat was closed", async () => {
    const { sender, all } = newSender({}, INTENT);
    // The default receipt holds nothing, so asking changes nothing and above all sends nothing by
    // itself.
    await sender.check();
    expect(sender.state.pending).toBe(INTENT);
    expect(all.send).not.toHaveBeenCalled();
  });

  // The three cases are a code listed in CHAT_SEND_ERRORS, an unlisted code with a screening
  // failure, and an unlisted code alone. Only the last leaves the fate open.
  test.each([
    ["is refused for good", new ApiError("STALE_VERSION", ""), true],
    ["is refused for its words", new ApiError("X", "", { textScreeningFailure: "link" }), true],
    ["may have arrived", new ApiError("SERVER_BUSY", ""), false],
  ])("that %s is kept only if it may have arrived", async (_, error, isRefused) => {
    const { sender, all, now } = newSender({ send: () => Promise.reject(error) });
    await sender.submit(INTENT);
    expect(now()).toEqual(
      isRefused
        ? { pending: null, busy: false, news: error }
        : { pending: INTENT, busy: false, news: "unconfirmed" },
    );
    expect(all.onRefused).toHaveBeenCalledTimes(isRefused ? 1 : 0);
  });
});

const line = (change: Partial<TimelineMessage>): TimelineMessage => {
  return { id: "1", sender: "mira", name: "Mira", at: 0, text: "Ahoy", own: false, ...change };
};

describe("the list of messages", () => {
  // Each change is laid over a line by Mira at 0 and compared with the plain one. The limit itself
  // is already too late: 119,000 milliseconds still join, 120,000 do not.
  test.each([
    ["soon after", { at: 119_000 }, true],
    ["two minutes later", { at: 120_000 }, false],
    ["by somebody else", { sender: "tom" }, false],
    ["a signal", { signal: true }, false],
    ["at a time that can't be read", { at: "soon" }, false],
  ])("puts a line %s with the one before: %o, %s", (_, change, isTogether) => {
    expect(isContinued(line(change), line({}))).toBe(isTogether);
  });

  test("announces the newest line of somebody else", () => {
    const lines = [
      line({}),
      line({ id: "2" }),
      line({ id: "3", removed: true }),
      line({ id: "4", own: true }),
    ];
    expect(lineToAnnounce(lines, new Set(["1"]))?.id).toBe("2");
    expect(lineToAnnounce(lines, new Set(["1", "2"]))).toBeUndefined();
  });

  test("forgets what has expired, and all of it when the player is kept out", () => {
    const audience = { enabled: true, optedIn: true, revision: "", recipientCount: 1 };
    const message = (id: string, expiresAt: number) => {
      return { id, from: "mira", name: "Mira", text: "Ahoy", at: 0, expiresAt };
    };
    const view = { audience, messages: [message("1", 10), message("2", 11)] };
    const state: ConversationState = { view, unavailable: false, readError: false };
    // With nothing expired the same object must come back, not an equal copy. A message that
    // expires at 10 is gone at 10 and not only after it.
    expect(withoutExpired(state, 9)).toBe(state);
    expect(withoutExpired(state, 10).view?.messages.map(({ id }) => id)).toEqual(["2"]);
    const refused = new ApiError("INVALID_STATE", "");
    // The view is emptied only when the refusal comes with true as the last argument. With false,
    // or with a broken connection, the messages stay and only readError is set.
    expect(afterFailure(state, refused, true)).toMatchObject({ view: null, unavailable: true });
    expect(afterFailure(state, refused, false), "while reconnecting").toEqual({ ...state, readError: true });
    expect(afterFailure(state, LOST, true)).toEqual({ ...state, readError: true });
  });
});

const OTHERS = PRESET_SIGNALS.filter((signal) => signal !== "ROUTE");
const aimedAt = (kind: "player" | "world" | "chart"): SignalContext => ({ target: { kind, id: ID } });

test.each<[string, SignalContext, boolean, string, readonly string[]]>([
  ["nothing", {}, true, "nearby", OTHERS],
  ["a place", aimedAt("world"), true, "nearby", PRESET_SIGNALS],
  ["a player", aimedAt("player"), true, "player", OTHERS],
  ["a chart, with a group", aimedAt("chart"), true, "group", ["ROUTE"]],
  ["a chart, without one", aimedAt("chart"), false, "nearby", []],
])("signals aimed at %s", (_, context, canGroup, audience, offered) => {
  // The second argument repeats what the wheel starts with: the group for a chart, otherwise those
  // nearby. A chart without a group falls back to nearby, where not even ROUTE is offered.
  const heardBy = signalAudience(context, context.target?.kind === "chart", canGroup);
  expect(heardBy).toBe(audience);
  expect(PRESET_SIGNALS.filter((signal) => canSignal(signal, context, heardBy))).toEqual(offered);
});

// The page is 800 high. A viewport of 500 leaves 300 for the keyboard, while the 60 left by 740
// count as none. The zoomed page would leave 300 too, after its offset of 100, but its scale rules
// it out.
test.each([
  ["a keyboard lifts the chat", { height: 500, offsetTop: 0, scale: 1 }, 300],
  ["a browser's bar does not", { height: 740, offsetTop: 0, scale: 1 }, 0],
  ["nor does a zoomed page", { height: 400, offsetTop: 100, scale: 2 }, 0],
])("%s", (_, viewport, inset) => expect(keyboardInset(viewport, 800)).toBe(inset));
