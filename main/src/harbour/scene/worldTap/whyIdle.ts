/*
 * Picks the sentence that answers a tap on a part of an expedition which cannot be used now. A
 * closed encounter is answered first, then the site decides: reef and terraces have their own
 * functions, and in the Observatory water and stone parts are split off before the id is read as
 * kind and place. Within a branch the furthest progress is asked first, because earlier flags stay
 * set once later ones are. It reads the encounter and changes nothing; layouts are derived anew
 * from seed and band.
 */
import { waitsFor } from "@brindova/content/expeditions/hall-guide";
import { hangingGardenFixture } from "@brindova/content/expeditions/hanging-garden";
import { lanternShoalFixture } from "@brindova/content/expeditions/lantern-shoal";
import { observatoryFixture } from "@brindova/content/expeditions/observatory";
import { stoneLaneOf, tideChannelOf } from "@brindova/content/expeditions/observatory-controls";
import type { Encounter, EncounterBay } from "@brindova/protocol/encounter";
import type { Flotilla } from "@brindova/protocol/gameState";

/** The dome's place among the bays of an effect. */
const DOME = 4;

type Mates = Flotilla["members"];

/** What a part of an expedition's place waits for, or that it is done: the answer to whoever taps it in vain. */
export function whyIdle(encounter: Encounter, id: string, mates: Mates): string {
  // An encounter without a kind is treated as the Observatory.
  const { kind: site = "OBSERVATORY", closed, bays, finale, effect } = encounter;
  // Must come before the general answer for closed places, or the flower would be told as nothing
  // left to do.
  if (closed && id.startsWith("bloom-"))
    return "The Hanging Garden is in bloom. The Skyflower is yours: plant it at home, from Build.";
  if (closed) return `${site === "OBSERVATORY" ? "The sky is open. " : ""}Nothing is left to do here.`;
  if (site === "LANTERN_SHOAL") return whyOnReef(encounter, id);
  if (site === "HANGING_GARDEN") return whyOnTerraces(encounter, id, mates);
  // These ids carry a colon, as in "tide-lift:board". Split at the dash they would give the kind
  // "tide" and a place that is no number.
  if (tideChannelOf(id)) return whyWater(encounter, id);
  if (stoneLaneOf(id)) return whyStone(encounter, id, mates);
  // Further pieces are dropped: "switch-0-1" gives the kind "switch" and the place "0", so each
  // switch of a bay is answered alike.
  const [kind, place] = id.split("-");
  if (kind === "relay") return "This apparatus is attuned.";
  if (kind === "repair") {
    return encounter.repair?.completed.includes(id) ? "The repair holds." : "Its other half comes first.";
  }
  // "release-final" gives 4 and "lever-0" gives 0. The bare "instrument" gives NaN, which equals
  // no bay.
  const at = place === "final" ? DOME : Number(place);
  // A failure elsewhere must not be told here: with the effect at bay 4, a tap on "release-0" gets
  // an empty reason.
  const slipped = effect.kind === "failure" && effect.bay === at ? effect.reason : "";
  const layout = observatoryFixture(encounter.seed, encounter.band);
  const { bayNames } = layout;
  if (kind === "instrument" || place === "final") {
    // The first bay that is not fitted is named, so the player hears one next step; -1 means that
    // none is missing.
    const missing = bays.findIndex(({ fitted }) => !fitted);
    if (missing >= 0) return `${bayNames[missing]} must feed the star instrument first.`;
    if (finale.operated) return "The dome is open. Wake the star instrument.";
    return kind === "instrument"
      ? "Lift the dome first: hold its lever or set its ratchet."
      : whyLever(kind, finale, slipped);
  }
  // A place that is no number or lies beyond the list finds no bay and is answered in general
  // words.
  const bay = bays[Number(place)];
  if (!bay) return "Nothing to do here.";
  if (bay.carrier) return carriedBy(bay.carrier, mates, "The coupling is on its way to its feed.");
  // What other bays must do first matters once the stars are pressed; until then the diagram and
  // its order are the next step.
  const wait = bay.ordered ? waitsFor(layout, bays, at) : undefined;
  return wait ?? whyBay(kind, bay, bayNames[at] ?? "This bay", slipped);
}

/** With the name of the friend who has it. */
function carriedBy(carrier: string, mates: Mates, word: string): string {
  // A carrier who is not among the mates leaves the sentence without a name. An empty character
  // name falls back to the username.
  const mate = mates.find(({ accountId }) => accountId === carrier);
  return mate ? `${mate.characterName || mate.username} · ${word}` : word;
}

function whyBay(kind: string, bay: EncounterBay, name: string, slipped: string): string {
  const { fitted, operated, revealed, ordered, order } = bay;
  // A finished bay also has operated, revealed and ordered set, so asking from the last step
  // backwards is what finds the right sentence.
  if (fitted) return `${name} feeds the star instrument already.`;
  if (operated) {
    return kind === "socket"
      ? "Lift the coupling from its cradle first."
      : `${name} runs. Carry its coupling to its feed.`;
  }
  if (!revealed) return "Read the star diagram first.";
  // A brace depends on the order count alone and is therefore answered before the full order is
  // asked for.
  if (kind === "brace")
    return order > 0 ? "This stabiliser holds." : "Press the first star of the diagram first.";
  if (!ordered) return "Press the stars in their order first.";
  if (kind === "switch") return "The order holds. Set the ratchet, or hold the lever.";
  if (kind === "coupling" || kind === "socket") return "The bay must run first: charge its lever.";
  return whyLever(kind, bay, slipped);
}

/** `slipped` is why the last try failed, if nothing has happened since. */
function whyLever(kind: string, { holdAt, bypassAt }: Encounter["finale"], slipped: string): string {
  // The reason is told just while nobody holds the lever. With "Too late." it reads "Too late.
  // Hold the lever or set the ratchet again."; once holdAt is set it is dropped.
  if (!holdAt && slipped) return `${slipped} Hold the lever or set the ratchet again.`;
  if (!holdAt) return "Hold the lever or set the ratchet first.";
  return kind === "bypass" && bypassAt
    ? "The bypass is open. Release the brake when it reads STABLE."
    : "Open the bypass first.";
}

function whyOnReef({ seed, band, creatures = [] }: Encounter, id: string): string {
  const layout = lanternShoalFixture(seed, band);
  // An id that is no station leaves creatureIndex undefined, which equals no creature's index;
  // arches are then found by their socketId.
  const { creatureIndex, checkpointIndex = 0 } = layout.stations.find((one) => one.id === id) ?? {};
  const creature = creatures.find(({ index, socketId }) => index === creatureIndex || socketId === id);
  const name = creature && layout.creatures[creature.index]?.name;
  // Answered before the check for a missing creature, since an arch that never hid anyone and one
  // already left get the same words.
  if (id.startsWith("socket-")) {
    return creature?.state === "hidden"
      ? `${name} hides here, and comes out after the others. Search on.`
      : "Nobody hides here any more.";
  }
  if (!creature) return "Nothing to do here.";
  if (creature.state === "rescued") return `${name} is safe in its refuge.`;
  if (creature.state === "hidden")
    return `${name} will come this way. It still hides: search the arches, coves and pools.`;
  // With checkpoint 1, the guide at index 0 has been passed (1 > 0), while the one at index 1 is
  // still ahead.
  return id.startsWith("guide-") && creature.checkpoint > checkpointIndex
    ? `${name} has come past here. Lead it on.`
    : `${name} is not here yet. Lead it along its ribbons first.`;
}

function whyOnTerraces({ seed, band, vessels = [] }: Encounter, id: string, mates: Mates): string {
  const [kind, place = ""] = id.split("-");
  if (kind === "crossing") return "The vines have grown. Walk across.";
  if (kind === "bloom") return "Both seeds must take root first.";
  if (kind === "seed") {
    const { planted, carrier } = vessels[Number(place)] ?? {};
    if (planted) return "This seed has taken root.";
    return carrier
      ? carriedBy(carrier, mates, "This seed is on its way to its bed.")
      : "One seed at a time: plant the other one first.";
  }
  // "plant-bed-1" becomes "bed-1", the form in which vessels and layout name a bed.
  const bed = id.slice(id.indexOf("bed-"));
  // Asked before the layout, which follows from seed and band and cannot know what has been
  // planted.
  if (vessels.some(({ bedId }) => bedId === bed)) return "A seed has taken root here.";
  return hangingGardenFixture(seed, band).matchingBeds.includes(bed)
    ? "A seed belongs here. Bring one."
    : "No seed takes root here. The relief names the right beds.";
}

function whyWater({ tideFlow }: Encounter, id: string): string {
  const part = partOf(id);
  // These two wait for the landing, whatever the state of their channel.
  if (part === "board" || part === "return") return "The landing must rise first: lead water into the lift.";
  if (part === "regulator") return "The regulator is open.";
  const channel = tideChannelOf(id);
  if (!channel || tideFlow?.[channel] === 2) return "The channel is full.";
  return part === "crank" ? "Seat the brace first." : "The brace holds. Turn the crank.";
}

function whyStone({ stoneSupport }: Encounter, id: string, mates: Mates): string {
  const lane = stoneLaneOf(id);
  // An unknown lane or missing support leaves both undefined, and the last sentence is the answer.
  const { state, carrier } = (lane && stoneSupport?.[lane]) ?? {};
  if (state === "latched") return "The crossing holds for good.";
  if (state === "unbraced") return "Seat the brace first.";
  if (state === "braced") return "It is braced. Turn the winch.";
  if (carrier) return carriedBy(carrier, mates, "The keystone is on its way to its socket.");
  return "The span reaches the other side. Carry the keystone across.";
}

function partOf(id: string): string {
  // "tide-irrigation:crank" gives "crank". Without a colon indexOf is -1, the cut starts at 0 and
  // the whole id comes back.
  return id.slice(id.indexOf(":") + 1);
}
