/*
 * Plays an expedition in which a crew grows crossings, reveals beds, plants two seeds in the beds
 * that match and then anchors the bloom. What `targets` offers a player follows from the progress
 * stored in the encounter. Deeds done by hand add to it through `work`, and deeds that need power
 * through `powered`. Progress is changed by copying the encounter, not by writing into it. The
 * layout is derived again from `seed` and `band` wherever it is needed, so these two must stay the
 * same for the whole run.
 */
import { hangingGardenFixture } from "@brindova/content/expeditions/hanging-garden";
import type { GroupBand } from "@brindova/content/expeditions/types";
import { ok, refuse } from "@brindova/content/result";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { type Change, type ExpeditionRules, happened, newEncounter, stationTarget } from "./rules";

/** Vines grow from cliff to cliff; two seeds are carried to the beds that the relief names. */

type Vessel = NonNullable<Encounter["vessels"]>[number];

export const HANGING_GARDEN: ExpeditionRules = {
  monument: "skyflower",
  welcome: "Grow the vines from cliff to cliff. The relief names the beds in which the two seeds take root.",
  triumph: "The Hanging Garden is in bloom. The Skyflower is yours: plant it at home, from Build.",
  arrival: { x: 8, y: 48 },
  begin: newGarden,
  targets,
  work: (encounter, id, playerId, now) => work(encounter, id, playerId, now),
  powered,
  // Time alone changes nothing here. It must hand back the same object, because the tick compares
  // by identity to see whether there is anything to store.
  pass: (encounter) => encounter,
  drop,
};

function newGarden(seed: number, band: GroupBand): Encounter {
  const layout = hangingGardenFixture(seed, band);
  // A vessel's `index` equals its place in the list. `targets` looks a vessel up by place and
  // `withVessel` by `index`, so the two must keep agreeing.
  const vessels = [0, 1].map((index): Vessel => ({ index, carrier: null, planted: false, bedId: null }));
  return {
    ...newEncounter("HANGING_GARDEN", layout),
    crossings: layout.crossings.map((id) => ({ id, grown: false })),
    revealedBeds: [],
    vessels,
    bloomAnchored: false,
  };
}

function targets(encounter: Encounter, playerId: string): GameTarget[] {
  const { crossings = [], revealedBeds = [], vessels = [], closed, seed, band } = encounter;
  const isCarrying = vessels.some(({ carrier }) => carrier === playerId);
  const { stations, matchingBeds } = hangingGardenFixture(seed, band);
  // A bed takes a seed if it matches, has been revealed and holds none yet. The last condition
  // sends the second seed to a different bed from the first.
  const takesSeed = (bedId: string) =>
    matchingBeds.includes(bedId) &&
    revealedBeds.includes(bedId) &&
    !vessels.some((one) => one.bedId === bedId);
  return stations.flatMap((station) => {
    const { action, crossingId, vesselIndex = -1, bedId = "" } = station;
    const isOpen = (): boolean => {
      switch (action) {
        case "OBSERVE":
          return true;
        case "SKYVINE_CROSSING":
          return crossings.some(({ id, grown }) => id === crossingId && !grown);
        case "SEED_PICKUP":
          // Empty hands are required, so that nobody carries two vessels: `work` and `drop` look
          // for one vessel per player.
          return !vessels[vesselIndex].carrier && !vessels[vesselIndex].planted && !isCarrying;
        case "BED_REVEAL":
          // Beds can be searched until both seeds are in the ground, whether or not anybody
          // carries one.
          return !revealedBeds.includes(bedId) && vessels.some(({ planted }) => !planted);
        case "BED_PLANT":
          return isCarrying && takesSeed(bedId);
        default:
          return vessels.every(({ planted }) => planted);
      }
    };
    // Once the garden is closed, just the relief can still be read.
    return (!closed || action === "OBSERVE") && isOpen() ? [stationTarget(station)] : [];
  });
}

/**
 * Expects a station that `targets` offers this player: whether a vessel is free or a bed matches
 * is decided there.
 */
function work(encounter: Encounter, id: string, playerId: string, now: number): Change {
  const { vessels = [], seed, band } = encounter;
  const station = hangingGardenFixture(seed, band).stations.find((one) => one.id === id);
  if (station?.action === "OBSERVE")
    return ok({ encounter: happened(encounter, "reveal", station.result, now) });
  if (station?.action === "SEED_PICKUP") {
    const lifted = withVessel(encounter, station.vesselIndex ?? 0, { carrier: playerId });
    // After the first planting one of the two beds is taken, so the hint about either bed is left
    // out.
    const areBothFree = vessels.every(({ planted }) => !planted);
    const hint = areBothFree ? " It takes root in either bed that the relief names." : "";
    const word = `${station.result}${hint}`;
    return ok({ encounter: happened(lifted, "beat", word, now) });
  }
  const carried = vessels.find(({ carrier }) => carrier === playerId);
  if (station?.action !== "BED_PLANT" || !carried) return refuse("Nothing happens.");
  const bedId = station.bedId ?? "";
  // Counted before this planting: the first seed finds 0 and sets stage 1, the second finds 1 and
  // sets stage 2. Anchoring the bloom sets 3.
  const count = vessels.filter(({ planted }) => planted).length;
  const planted = withVessel(encounter, carried.index, { carrier: null, planted: true, bedId });
  const wayOn = count === 0 ? "Bring the other one." : "Anchor the Skyflower bloom in the sanctuary.";
  return ok({
    encounter: happened({ ...planted, stage: count + 1 }, "planted", `The seed takes root. ${wayOn}`, now),
  });
}

function powered(encounter: Encounter, id: string, now: number): Change {
  const { crossings = [], revealedBeds = [], seed, band } = encounter;
  const { stations, matchingBeds } = hangingGardenFixture(seed, band);
  // Somebody may have done by hand meanwhile what the power was for.
  const isOpen = targets(encounter, "").some((one) => one.id === id);
  const station = isOpen ? stations.find((one) => one.id === id) : undefined;
  switch (station?.action) {
    case "SKYVINE_CROSSING": {
      const grown = crossings.map((one) => (one.id === station.crossingId ? { ...one, grown: true } : one));
      return ok({ encounter: happened({ ...encounter, crossings: grown }, "crossing", station.result, now) });
    }
    case "BED_REVEAL": {
      const bedId = station.bedId ?? "";
      const isMatch = matchingBeds.includes(bedId);
      const word = isMatch
        ? "This bed matches a seed vessel. Plant either seed here."
        : "This bed matches no seed vessel. The relief names those that do.";
      // A bed that does not match is noted too, which keeps it from being offered a second time.
      const next = { ...encounter, revealedBeds: [...revealedBeds, bedId] };
      return ok({ encounter: happened(next, isMatch ? "reveal" : "miss", word, now) });
    }
    case "BLOOM_ANCHOR": {
      const next = { ...encounter, bloomAnchored: true, closed: true, stage: 3 };
      return ok({ encounter: happened(next, "success", "The canopy holds, and the garden blooms.", now) });
    }
    default:
      return refuse("Nothing happens.");
  }
}

/** A vessel goes back to its cradle. */
function drop(encounter: Encounter, playerId: string): Encounter {
  const carried = encounter.vessels?.find(({ carrier }) => carrier === playerId);
  return carried ? withVessel(encounter, carried.index, { carrier: null }) : encounter;
}

function withVessel(encounter: Encounter, index: number, changes: Partial<Vessel>): Encounter {
  const vessels = encounter.vessels?.map((one) => (one.index === index ? { ...one, ...changes } : one));
  return { ...encounter, vessels };
}
