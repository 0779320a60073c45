/*
 * Runs the account calls against a stubbed `fetch` and a `localStorage` kept in a map, to see what
 * survives a lost answer. The stub notes the path of a call only when the server is reachable, so
 * the expected lists hold what the server heard, in order. The stored mark of an unconfirmed
 * sign-out links the calls: it outlives a failed `signOut`, and the next `bootstrap` or `identify`
 * settles it.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { bootstrap, identify, signOut } from "./account";
import { useEndpoints } from "./endpoints";

/**
 * Both versions must be the current ones, or `bootstrap` throws `STALE_VERSION`.
 */
const session = {
  protocol_version: PROTOCOL_VERSION,
  content_version: CONTENT_VERSION,
  account: { id: "a" },
};
const stored = new Map<string, string>();
let isReachable = true;
const asked: string[] = [];

beforeEach(() => {
  stored.clear();
  asked.length = 0;
  isReachable = true;
  useEndpoints(["https://a"]);
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
    removeItem: (key: string) => stored.delete(key),
  });
  vi.stubGlobal("fetch", async (url: string) => {
    if (!isReachable) throw new TypeError("offline");
    asked.push(new URL(url).pathname);
    // A response body can be read only once, so each call gets a new one.
    return new Response(JSON.stringify(session));
  });
});
afterEach(() => vi.unstubAllGlobals());

/**
 * Leaves out other requests, since `bootstrap` also starts a settings sync in the background that
 * nobody waits for.
 */
const calls = () => asked.filter((path) => /logout|bootstrap|login/.test(path));

test("a sign-out that the server never heard of keeps the next start from signing the player in again", async () => {
  isReachable = false;
  await expect(signOut()).rejects.toThrow();
  await expect(bootstrap()).rejects.toThrow();
  isReachable = true;
  await bootstrap();
  await bootstrap();
  // The first start repeats the sign-out before it asks for the session. That clears the mark, so
  // the second start asks for the session alone.
  expect(calls()).toEqual(["/v1/auth/logout", "/v1/bootstrap", "/v1/bootstrap"]);
});

test("whoever signs in after a lost sign-out stays signed in", async () => {
  isReachable = false;
  await expect(signOut()).rejects.toThrow();
  isReachable = true;
  await identify("login", {});
  await bootstrap();
  expect(calls()).toEqual(["/v1/auth/login", "/v1/bootstrap"]);
});

test("whoever presses once gets in although the first answer is lost, and a refusal is not asked for twice", async () => {
  const answers = vi.fn<(url: string) => Promise<Response>>();
  vi.stubGlobal("fetch", answers);
  answers.mockRejectedValueOnce(new DOMException("The operation timed out.", "TimeoutError"));
  answers.mockResolvedValueOnce(new Response(JSON.stringify(session)));
  expect(await identify("register", { username: "mara" })).toEqual(session);
  answers.mockResolvedValueOnce(new Response(JSON.stringify({ code: "USERNAME_TAKEN" }), { status: 409 }));
  await expect(identify("register", { username: "mara" })).rejects.toMatchObject({ code: "USERNAME_TAKEN" });
  // Two calls for the first press, the timeout and its repeat, and one for the refusal, which
  // arrives as an `ApiError` and is not repeated.
  expect(answers).toHaveBeenCalledTimes(3);
});
