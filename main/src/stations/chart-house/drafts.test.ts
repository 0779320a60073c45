/*
 * Checks the rules for drafts with small made-up places: what can still be added, how a chart is
 * titled and which kinds a tier can work with.
 */
import { expect, test } from "vitest";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { type ChartDraft, isWorkable, placesToAdd, planTitle } from "./drafts";

const { t } = DEFAULT_I18N_CONTEXT;

/**
 * Seven places, one more than a route holds. A full route therefore still has "g" left over, and
 * its undefined comes from the limit, not from a lack of places.
 */
const known = ["a", "b", "c", "d", "e", "f", "g"].map((id) => ({ id, name: id.toUpperCase(), x: 0, y: 0 }));
const stops = (ids: string) => [...ids].map((id) => ({ id, label: "landmark" as const }));

// biome-ignore format: a draft a line
test.each([
  ["a new one takes every place",   { kind: "route", stops: [] },               "abcdefg"],
  ["no place stands twice",         { kind: "trail", stops: stops("ab") },      "cdefg"],
  ["a trail is full at three",      { kind: "trail", stops: stops("abc") },     undefined],
  ["a route is full at six",        { kind: "route", stops: stops("abcdef") },  undefined],
] satisfies [string, ChartDraft, string | undefined][])("of a chart: %s", (_, draft, ids) => {
  // The optional chain keeps undefined apart from an empty string, so a full chart isn't confused
  // with one that has run out of places.
  expect(placesToAdd(draft, known)?.map(({ id }) => id).join("")).toBe(ids);
});

test("a chart is named after the stops that are known", () => {
  // "x" is not among the known places and is skipped without leaving a gap. When it is the only
  // stop, no name remains and the fallback word is used.
  expect(planTitle(t, { kind: "trail", stops: stops("bxa") }, known)).toBe("Trail · B → A");
  expect(planTitle(t, { kind: "route", stops: stops("x") }, known)).toBe("Route · Unavailable");
});

test("without lenses a trail can only be read and deleted", () => {
  expect([isWorkable({ kind: "trail" }, 1), isWorkable({ kind: "trail" }, 2)]).toEqual([false, true]);
});
