/*
 * Checks how calls to the server fail over, time out, renew the session and turn down answers,
 * with `fetch` replaced by the mock `answers`. Each test sets what the mock gives, then judges the
 * result, the URLs asked or the number of calls. Two endpoints are set before each test, so the
 * URLs show where a call went.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useEndpoints } from "./endpoints";
import { request, sendOnce, submit } from "./transport";

const answers = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
const json = (status: number, body: unknown) => new Response(JSON.stringify(body), { status });
const asked = () => answers.mock.calls.map(([url]) => url);

beforeEach(() => {
  // `mockReset` also drops the answers and recorded calls of the test before, so counts start at
  // zero.
  vi.stubGlobal("fetch", answers.mockReset());
  useEndpoints(["https://a", "https://b"]);
});
afterEach(() => vi.unstubAllGlobals());

test("a gateway failure moves the game to the next endpoint for good", async () => {
  answers.mockImplementation(async (url) =>
    url.startsWith("https://a") ? json(503, {}) : json(200, { ok: 1 }),
  );
  expect(await request("/v1/x")).toEqual({ ok: 1 });
  await request("/v1/y");
  // The second call goes straight to b: the switch outlasts the call that caused it.
  expect(asked()).toEqual(["https://a/v1/x", "https://b/v1/x", "https://b/v1/y"]);
});

test("the first gateway answer speaks when all fail, even after a broken connection", async () => {
  answers.mockResolvedValueOnce(json(502, { code: "DOWN", message: "Back soon." }));
  // The broken connection comes last, yet the error must be the 502's, which holds words for the
  // player.
  answers.mockRejectedValueOnce(new TypeError("offline"));
  await expect(request("/v1/x")).rejects.toMatchObject({ code: "DOWN", message: "Back soon." });
});

test("no further endpoint is tried once the caller has given up", async () => {
  const caller = new AbortController();
  answers.mockImplementation(async () => {
    // Aborts while the first endpoint is still answering; its 503 would otherwise lead on to b.
    caller.abort();
    return json(503, {});
  });
  await expect(request("/v1/x", "GET", undefined, true, caller.signal)).rejects.toMatchObject({
    code: "SERVER_BUSY",
    message: "Please try again shortly.",
  });
  expect(answers).toHaveBeenCalledTimes(1);
});

test("a large picture has time to go up a slow line, other calls don't wait so long", async () => {
  vi.useFakeTimers();
  useEndpoints(["https://a"]);
  answers.mockImplementation((_url, { signal }) => {
    return new Promise((answer, fail) => {
      // A real `fetch` rejects on abort. The mock has to do so itself, or a time-out would go
      // unseen.
      signal?.addEventListener("abort", () => fail(signal.reason));
      setTimeout(() => answer(json(200, { ok: 1 })), 30_000);
    });
  });
  // Both calls would be answered after 30 seconds. The limit for 1.8 million bytes must be longer
  // than that, the one for `{}` shorter.
  const picture = new Blob([new Uint8Array(1_800_000)]);
  const calls = Promise.allSettled([request("/v1/x", "POST", picture), request("/v1/x", "POST", {})]);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await calls).toMatchObject([{ value: { ok: 1 } }, { reason: { name: "TimeoutError" } }]);
  vi.useRealTimers();
});

test("calls that lose their session share one refresh and are repeated once", async () => {
  let valid = false;
  answers.mockImplementation(async (url) => {
    if (url.endsWith("/refresh")) {
      // From here on the session is valid, so both repeats succeed: two refused calls, one refresh
      // and two repeats.
      valid = true;
      return json(200, {});
    }
    return valid ? json(200, { url }) : json(401, {});
  });
  await Promise.all([request("/v1/x"), request("/v1/y")]);
  expect(asked().filter((url) => url.endsWith("/refresh"))).toHaveLength(1);
});

test("a refused sign-in is raised at once, and what must not repeat is sent once", async () => {
  answers.mockImplementation(async () => json(401, { code: "WRONG", next_action: "elsewhere" }));
  const refused = request("/v1/auth/login", "POST", {});
  await expect(refused).rejects.toMatchObject({ code: "WRONG", nextAction: undefined });
  await expect(sendOnce("/v1/voice/join", {})).rejects.toMatchObject({ code: "WRONG" });
  // One for the sign-in, whose path is exempt from refreshing, and one for `sendOnce`, which turns
  // refreshing off.
  expect(answers).toHaveBeenCalledTimes(2);
});

test("a parcel is sent again after a renewed session, but never at another endpoint", async () => {
  // The refresh succeeds but the parcel is still refused, so the 401 of the repeat has to be
  // raised instead of starting another refresh.
  answers.mockImplementation(async (url) => json(url.endsWith("/refresh") ? 200 : 401, {}));
  await expect(submit("/v1/mail/send-parcel", {})).rejects.toBeDefined();
  expect(asked()).toEqual([
    "https://a/v1/mail/send-parcel",
    "https://a/v1/auth/refresh",
    "https://a/v1/mail/send-parcel",
  ]);
  answers.mockReset().mockRejectedValue(new TypeError("offline"));
  await expect(submit("/v1/mail/send-parcel", {})).rejects.toThrow("offline");
  expect(answers).toHaveBeenCalledTimes(1);
});

const event = { id: "e", label: "coastal-walk" };

test.each([
  ["/v1/hall/board", { events: [event] }, true],
  ["/v1/hall/board?hall=a", {}, false],
  ["/v1/hall/board", null, false],
  ["/v1/hall/board", { events: [event, null] }, false],
  ["/v1/guilds/a/depot-of-tomorrow", {}, true],
  ["/v1/guilds/a/roster", { members: {} }, false],
  ["/v1/guilds/mine", { recovery: { refunds: 0, deliveries: [] } }, true],
])("an answer that no screen could show counts as none: %s %j", async (path, answer, isShown) => {
  // The status is 200 in each row, so a refusal can only come from the shape of the answer.
  answers.mockImplementation(async () => json(200, answer));
  const asking = request(path);
  if (isShown) await expect(asking).resolves.toEqual(answer);
  else await expect(asking).rejects.toMatchObject({ code: "SERVER_BUSY" });
});
