/*
 * Holds whyIdle to its sentences: a table pairs a part's id and an encounter with the expected
 * words, and a second test adds friends who carry something. The encounters are small objects cast
 * to the full type. Reef and garden spread the untouched hall and set another kind, while at()
 * swaps the hall's one bay. Names of bays and creatures come from the layouts that whyIdle derives
 * from seed and band, so changing either here can change the expected words.
 */
import type { Encounter, EncounterBay } from "@brindova/protocol/encounter";
import type { Flotilla } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { whyIdle } from "./whyIdle";

/**
 * Serves as the finale and, spread into bay, as each bay's lever: nobody holds it and its bypass
 * is shut.
 */
const lever = { operated: false, holdAt: 0, bypassAt: 0 } as Encounter["finale"];
const bay = {
  ...lever,
  revealed: false,
  order: 0,
  ordered: false,
  carrier: null,
  fitted: false,
} as EncounterBay;
const tideFlow = { irrigation: 0, lift: 0, regulator: 0, irrigationBrace: false, liftBrace: false };
const stoneSupport = { depth: 0, wind: { state: "unbraced" }, root: { state: "braced" } };
/**
 * There is no kind, so whyIdle takes it for the Observatory. The effect's bay of -1 matches no
 * place.
 */
const hall = {
  seed: 0,
  band: "solo",
  bays: [bay],
  finale: lever,
  effect: { kind: "none", bay: -1, reason: "" },
  tideFlow,
  stoneSupport,
} as unknown as Encounter;
/**
 * Replaces the whole list by one changed bay; hall itself stays as it is for the other rows.
 */
const at = (changes: Partial<EncounterBay>) => ({ ...hall, bays: [{ ...bay, ...changes }] });
const READ = { revealed: true };
const ORDERED = { ...READ, ordered: true, order: 3 };
/**
 * A failed try at the given place. 4 is the dome, so late(4) must not change the answer at
 * release-0, while release-final does tell the reason.
 */
const late = (bay: number) => ({ effect: { kind: "failure", bay, reason: "Too late." } }) as Encounter;
const creature = (index: number, socketId: string, state: string, checkpoint = 0) => ({
  index,
  socketId,
  state,
  checkpoint,
});
/**
 * One creature in each state. The first has passed one checkpoint, and its empty arch socket-0
 * must read the same as one where nobody ever hid.
 */
const reef = {
  ...hall,
  kind: "LANTERN_SHOAL",
  creatures: [
    creature(0, "socket-0", "rescued", 1),
    creature(1, "socket-2", "spotted"),
    creature(2, "socket-3", "hidden"),
  ],
} as Encounter;
/**
 * One seed is planted and the other is being carried, so bed-0 is taken and seed-1 is on its way.
 */
const garden = {
  ...hall,
  kind: "HANGING_GARDEN",
  vessels: [
    { index: 0, carrier: null, planted: true, bedId: "bed-0" },
    { index: 1, carrier: "ada", planted: false, bedId: null },
  ],
} as Encounter;
/**
 * As the hall has a single bay, fitting it leaves none missing, and the answers move on to the
 * dome's lever.
 */
const FITTED = { ...ORDERED, operated: true, fitted: true };

// biome-ignore format: a tap a line
test.each<[string, Encounter, string]>([
  ["switch-0-1",            hall,                          "Read the star diagram first."],
  ["switch-1-0",            { ...hall, band: "small", bays: [bay, { ...bay, ...ORDERED }] }, "Water intake must run first."],
  ["bypass-0",              at(READ),                      "Press the stars in their order first."],
  ["release-0",             at(ORDERED),                   "Hold the lever or set the ratchet first."],
  ["release-0",             at({ ...ORDERED, holdAt: 1 }), "Open the bypass first."],
  ["release-0",             { ...at(ORDERED), ...late(0) }, "Too late. Hold the lever or set the ratchet again."],
  ["release-0",             { ...at(ORDERED), ...late(4) }, "Hold the lever or set the ratchet first."],
  ["release-final",         { ...at(FITTED), ...late(4) }, "Too late. Hold the lever or set the ratchet again."],
  ["socket-0",              at({ ...ORDERED, operated: true }), "Lift the coupling from its cradle first."],
  ["instrument",            hall,                          "Water intake must feed the star instrument first."],
  ["bypass-final",          at(FITTED),                    "Hold the lever or set the ratchet first."],
  ["instrument",            at(FITTED),                    "Lift the dome first: hold its lever or set its ratchet."],
  ["tide-irrigation:crank", hall,                          "Seat the brace first."],
  ["tide-lift:board",       hall,                          "The landing must rise first: lead water into the lift."],
  ["stone-wind:winch",      hall,                          "Seat the brace first."],
  ["stone-root:socket",     hall,                          "It is braced. Turn the winch."],
  ["socket-0",              reef,                          "Nobody hides here any more."],
  ["socket-3",              reef,                          "Coral Wisp hides here, and comes out after the others. Search on."],
  ["mooring-0",             reef,                          "Glimmer Fin is safe in its refuge."],
  ["mooring-1",             reef,                          "Tide Lantern is not here yet. Lead it along its ribbons first."],
  ["guide-2-0",             reef,                          "Coral Wisp will come this way. It still hides: search the arches, coves and pools."],
  ["seed-1",                garden,                        "This seed is on its way to its bed."],
  ["plant-bed-0",           garden,                        "A seed has taken root here."],
  ["plant-bed-1",           garden,                        "No seed takes root here. The relief names the right beds."],
  ["bloom-anchor",          { ...garden, closed: true },   "The Hanging Garden is in bloom. The Skyflower is yours: plant it at home, from Build."],
  ["lever-0",               { ...hall, closed: true },     "The sky is open. Nothing is left to do here."],
])("a tap on the idle %s is answered", (id, encounter, word) => {
  // Without mates a carried thing is still answered, just with no name in front.
  expect(whyIdle(encounter, id, [])).toBe(word);
});

test("whoever finds an empty place hears which friend has the thing", () => {
  // Both names are set and differ, which shows that the character's name goes before the username.
  const ada = { accountId: "ada", username: "ada22", characterName: "Ada" } as Flotilla["members"][number];
  // The bay runs as well, so this also holds that a carrier is told before the state of the bay.
  const taken = at({ ...ORDERED, operated: true, carrier: "ada" });
  expect(whyIdle(taken, "coupling-0", [ada])).toBe("Ada · The coupling is on its way to its feed.");
  expect(whyIdle(garden, "seed-1", [ada])).toBe("Ada · This seed is on its way to its bed.");
});
