/*
 * Checks readStoredFlag against a stubbed localStorage: a stored "TRUE" reads as false, while a
 * missing key yields the fallback.
 */
import { afterEach, expect, test, vi } from "vitest";
import { readStoredFlag } from "./readStored";

afterEach(() => vi.unstubAllGlobals());

test("a kept flag is on or off, whatever its letters; one that is missing is what is usual", () => {
  vi.stubGlobal("localStorage", { getItem: (key: string) => (key === "flag" ? "TRUE" : null) });
  expect([readStoredFlag("flag", true), readStoredFlag("missing", true)]).toEqual([false, true]);
});
