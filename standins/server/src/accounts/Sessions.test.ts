/*
 * Checks how sign-in tokens are renewed, replaced and spent, with a fresh store for each test and
 * a clock that moves only when told. Tokens from one call feed the next, so the order of calls is
 * what is tested.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Store } from "../store";
import { Sessions } from "./Sessions";

// Expiry is reckoned from Date.now(), which the fake timers replace too.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test("two tabs that renew at once both stay, and a copied token ends the session when it comes late", () => {
  const sessions = new Sessions(new Store());
  const ended = vi.fn();
  sessions.onEnded(ended);
  const { refresh } = sessions.open("mara");
  const [one, other] = [sessions.renew(refresh), sessions.renew(refresh)];
  // Twenty minutes outlast the 30 seconds left to the first refresh token and the 15 minutes of
  // the access tokens, but not the new refresh tokens.
  vi.advanceTimersByTime(20 * 60_000);
  // The browser has kept the answer that came last, whichever it was.
  const kept = sessions.renew(one?.tokens.refresh ?? "");
  expect(sessions.withAccess(kept?.tokens.access ?? "")?.accountId).toBe("mara");
  expect(other?.session).toBe(kept?.session);
  vi.advanceTimersByTime(60_000);
  expect(ended).not.toHaveBeenCalled();
  expect(sessions.renew(refresh)).toBeUndefined();
  expect(ended).toHaveBeenCalledWith(kept?.session);
  expect(sessions.withAccess(kept?.tokens.access ?? "")).toBeUndefined();
});

test("a replaced token serves several tabs, and no flood of calls", () => {
  const sessions = new Sessions(new Store());
  const { refresh } = sessions.open("mara");
  // The first call is an ordinary renewal; the other eight present a replaced token and use up the
  // brake's eight tries.
  const renewed = Array.from({ length: 8 + 1 }, () => sessions.renew(refresh));
  expect(renewed).not.toContain(undefined);
  expect(() => sessions.renew(refresh)).toThrow("Too many tries");
  expect(sessions.withAccess(renewed[0]?.tokens.access ?? "")?.accountId).toBe("mara");
  expect(sessions.renew(renewed[8]?.tokens.refresh ?? "")).toBeDefined();
});

test("a ticket opens one connection, and none once its session has ended", () => {
  const sessions = new Sessions(new Store());
  const { access, refresh } = sessions.open("mara");
  const session = sessions.withAccess(access);
  if (!session) throw new Error("Nobody is signed in.");
  const [used, late] = [sessions.issueTicket(session), sessions.issueTicket(session)];
  expect([sessions.useTicket(used), sessions.useTicket(used)]).toEqual([session, undefined]);
  // The late ticket is still stored and unexpired, but its session is gone.
  sessions.close(refresh);
  expect(sessions.useTicket(late)).toBeUndefined();
});
