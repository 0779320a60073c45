import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { busySnapshot, plainGame } from "@brindova/protocol/testing/snapshots";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { request } from "../../network/transport";
import { compassDirection } from "./compass";
import { fetchCraftCredits, fetchCraftHistory } from "./craftCreditsClient";
import { findStationProjectJobs } from "./homeProjects";
import { invitationBadgeCount } from "./invitationBadge";
import { claimParcel, listMail } from "./mailClient";
import { materialTotals, meetsRequirements } from "./materials";
import { parcelPriceBand } from "./parcels";
import { isWithinQuietHours, NO_QUIET_HOURS, readQuietHours } from "./quietHours";
import { readStoredFlag } from "./readStored";
import { ENTRY_COVES } from "./regions";
import { signalWord } from "./signals";
import { readSocialPresentation } from "./socialPresentation";
import { searchStudioCatalogue, withdrawStudioSubmission } from "./studioClient";
import { timeLeftLabel } from "./times";
import { beginVoicePlayback, onVoiceInterrupted } from "./voiceShell";

// Vitest hoists this above the imports, so the clients receive the fake request. It returns
// undefined and only records its arguments.
vi.mock("../../network/transport", () => ({ request: vi.fn(), requestStudioPng: vi.fn() }));

const stored = new Map<string, string>();
beforeEach(() => {
  // The stub looks in the map at each call, so values set later inside a test are still seen. A
  // missing key gives null, as real storage does.
  vi.stubGlobal("localStorage", { getItem: (key: string) => stored.get(key) ?? null });
  // Drops the calls recorded by earlier tests; without it the exact list of paths checked below
  // could hold strangers.
  vi.mocked(request).mockClear();
});
afterEach(() => {
  stored.clear();
  vi.unstubAllGlobals();
});

// The end is exclusive: 06:59 is quiet, 07:00 is not. A start later than the end runs past
// midnight, equal times mean no quiet at all, and the invalid "24:00" switches the window off,
// though 01:00 would otherwise fall inside it.
test.each([
  ["22:00", "07:00", "23:30", true],
  ["22:00", "07:00", "06:59", true],
  ["22:00", "07:00", "07:00", false],
  ["08:00", "09:00", "08:30", true],
  ["08:00", "08:00", "08:00", false],
  ["24:00", "07:00", "01:00", false],
])("quiet from %s to %s: at %s %s", (start, end, time, quiet) => {
  // A date and time without an offset is parsed as local time, so the clock time in the row holds
  // in whichever zone the test runs.
  expect(isWithinQuietHours({ start, end }, new Date(`2026-01-05T${time}:00`))).toBe(quiet);
});

test("what the device stores is read with care", () => {
  // "7:00" lacks its leading zero, so the end is read as empty while the valid start is kept.
  stored.set("hours", '{"start":"22:00","end":"7:00"}');
  stored.set("broken", "{");
  // Each field is judged by itself: the text "true" is not a boolean and gives false, the unknown
  // "loud" becomes "count", and the valid "off" stays.
  stored.set("look", '{"large":"true","announcements":{"group":"loud","nearby":"off"}}');
  stored.set("flag", "TRUE");
  expect(readQuietHours("hours")).toEqual({ start: "22:00", end: "" });
  expect(readQuietHours("broken")).toEqual(NO_QUIET_HOURS);
  expect(readSocialPresentation("look")).toMatchObject({
    large: false,
    announcements: { group: "count", nearby: "off" },
  });
  // "TRUE" is a stored value, so the default of true does not rescue it and the exact comparison
  // gives false. Only the missing key takes the default.
  expect([readStoredFlag("flag", true), readStoredFlag("missing", true)]).toEqual([false, true]);
});

test("words, bearings and times", () => {
  expect(["pcm", "xx"].map((locale) => signalWord(locale, "THANKS"))).toEqual(["Thank you", "Thanks"]);
  // A signal without a known word comes back as its own id.
  expect(signalWord("en", "DANCE")).toBe("DANCE");
  // The second coordinate grows southward, so (0, -1) is north. A slight tilt such as (-1, 0.2)
  // still rounds to west.
  expect([compassDirection(1, 1), compassDirection(0, -1), compassDirection(-1, 0.2)]).toEqual([
    "SE",
    "N",
    "W",
  ]);
  // Time is cut down to whole units: 25 hours give 1d, and 59 minutes 59 seconds give 59m. Ten
  // seconds, or a moment already past, still shows 1m.
  const labels = [25 * 3_600_000, 3_599_000, 10_000, -5].map((left) => timeLeftLabel(left, 0));
  expect(labels).toEqual(["1d left", "59m left", "1m left", "1m left"]);
  expect(ENTRY_COVES).toHaveLength(6);
});

test("goods are counted where they lie", () => {
  const { you } = plainGame();
  // The null slot stands for an empty place and must be passed over, leaving a total of 3.
  you.houseStorage = { slots: [{ itemId: "SHORESTONE", qty: 3 }, null] };
  expect(materialTotals({ you })).toEqual({ Vurozore: 0, Shorestone: 3, Vudadorov: 0 });
  expect(meetsRequirements({ FRAME: 1, FOOTING: 1 })).toBe(false);
  // Half a unit is priced like a whole one, while an empty parcel costs no postage.
  expect(parcelPriceBand([{ itemId: "TIMBER", qty: 0.5 }])).toEqual(
    parcelPriceBand([{ itemId: "TIMBER", qty: 1 }]),
  );
  expect(parcelPriceBand([]).postageCrowns).toBe(0);
});

test("only what waits for the player counts as an invitation", () => {
  const invitations = [
    { direction: "outgoing", state: "requested" },
    { direction: "incoming", state: "requested" },
    { direction: "incoming", state: "approved" },
  ] as const;
  const friends = [
    { incoming: true, state: "pending" },
    { incoming: false, state: "pending" },
  ];
  expect(invitationBadgeCount({ invitations, friends })).toBe(3);
});

test("a station offers the jobs that were taken on for it", () => {
  const [project] = busySnapshot().game.you.homeProjects ?? [];
  const job = { id: "j", mode: "customer", state: "claimed", mine: true, claimId: "c" } as const;
  const slot = { id: "frame", ready: false, fitted: false, supplied: [], own: [], parts: [], job } as const;
  // Both slots carry the same job, but the copy is marked ready, so just one job is expected. The
  // same list gives null for another machine or without a station id.
  const projects = [{ ...project, slots: [slot, { ...slot, ready: true }] }] as unknown as HomeProject[];
  expect(findStationProjectJobs(projects, "s", "MACHINE_WORKBENCH")?.jobs).toHaveLength(1);
  expect(findStationProjectJobs(projects, "s", "MACHINE_KILN")).toBeNull();
  expect(findStationProjectJobs(projects, null, "MACHINE_WORKBENCH")).toBeNull();
});

test("calls name what they mean, whatever stands in an id", () => {
  listMail("box 1");
  claimParcel("a/b", { mailboxId: "box", decision: "decline" });
  fetchCraftHistory(undefined, "a/+");
  fetchCraftHistory();
  fetchCraftCredits("an object");
  searchStudioCatalogue("", "prop_skin");
  searchStudioCatalogue();
  // Only the first argument, the path, is compared. A space, slash or plus inside an id must
  // arrive escaped, or "a/b" would split into two path segments. Empty or absent filters are left
  // out, though the catalogue path keeps its question mark.
  expect(vi.mocked(request).mock.calls.map(([path]) => path)).toEqual([
    "/v1/mail?mailboxId=box%201&folder=inbox&offset=0&limit=30",
    "/v1/mail/a%2Fb/claim",
    "/v1/craft/history?before=a%2F%2B",
    "/v1/craft/history",
    "/v1/craft/credits/an%20object",
    "/v1/studio/catalogue?category=prop_skin",
    "/v1/studio/catalogue?",
  ]);
  withdrawStudioSubmission("s", "x");
  withdrawStudioSubmission("s", "x");
  // The third argument is the body. Two withdrawals with identical arguments must still send
  // different bodies.
  const [first, second] = vi
    .mocked(request)
    .mock.calls.slice(-2)
    .map(([, , body]) => body);
  expect(first).not.toEqual(second);
});

test("in a browser voice needs nobody's leave", async () => {
  expect(await beginVoicePlayback()).toBe(true);
  // The returned function is called at once; the test asks only that neither step throws.
  onVoiceInterrupted(() => {})();
});
