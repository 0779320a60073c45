/*
 * Turns materials into planter beds and a lasting kit. A prepared bed waits in the garden until it
 * is either set out in the world or used up to raise the kit's cap from 2 to 3. Each step tests
 * its conditions first and takes materials after that, so a refusal comes back without a garden or
 * changes. A success returns the new garden, with the bag and storage where materials were paid,
 * and these must be stored together.
 */
import {
  BED_INSTALLING_INPUTS,
  CULTIVATION_KIT_INPUTS,
  type GardenTechnique,
  PLANTER_BED_INPUTS,
} from "@brindova/content/cultivation";
import { ok, refuse } from "@brindova/content/result";
import { lacking, takeMaterials } from "../materials";
import { type Player, say } from "../player";
import {
  excelled,
  type Garden,
  type GardenOutcome,
  gardenerRank,
  MOST_KEPT,
  type PlanterBed,
  reached,
} from "./record";

/** Planter beds, and the kit that a gardener makes for good. */

export function prepareBed(
  player: Player,
  garden: Garden,
  technique: GardenTechnique,
  id: string,
): GardenOutcome {
  // The lesson is asked for only here, so a reed bed that is already prepared can be set out
  // without another test.
  if (technique === "reed" && !garden.lessons.includes("reed"))
    return refuse("Learn about Reed Beds first.", 2800);
  if (garden.beds.length >= MOST_KEPT) return refuse("Set some of your beds out first.", 2800);
  const inputs = PLANTER_BED_INPUTS[technique];
  const taken = takeMaterials(player, inputs);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const bed = { id, technique, inputs: Object.fromEntries(inputs.map(({ itemId, qty }) => [itemId, qty])) };
  const stocked = { ...garden, beds: [...garden.beds, bed] };
  // The first reed bed and the first flower bed count as separate accomplishments, so a gardener
  // gains by preparing one of each.
  return ok({
    changes: { bag, houseStorage },
    garden: reached(stocked, technique === "reed" ? "functional-variant" : "first-component", id),
    sound: "build-hammer",
    ...say(
      `Prepared a ${technique === "reed" ? "Reed" : "Flower"} Planter Bed. Set it out through Build.`,
      3600,
    ),
  });
}

/** Sets a prepared bed out in the world. */
export function installBed(
  player: Player,
  garden: Garden,
  bedId?: string,
): GardenOutcome<{ bed: PlanterBed }> {
  const bed = garden.beds.find(({ id }) => id === (bedId ?? garden.beds[0]?.id));
  if (!bed) return refuse("Prepare a Planter Bed at the public Cultivation bench.", 3200);
  // Setting out has its own cost, on top of what preparing the bed took.
  const taken = takeMaterials(player, BED_INSTALLING_INPUTS);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  return ok({
    changes: { bag, houseStorage },
    garden: reached(withoutBed(garden, bed.id), "first-installed-output", bed.id),
    bed,
  });
}

/**
 * Leaves the order of the other beds alone, which decides the bed installBed picks when it gets no
 * id.
 */
export const withoutBed = (garden: Garden, bedId: string): Garden => ({
  ...garden,
  beds: garden.beds.filter(({ id }) => id !== bedId),
});

export function makeGardenKit(player: Player, garden: Garden, id: string): GardenOutcome {
  if (garden.toolkit) return refuse("You have that toolkit already.", 2400);
  // The new kit adds a mark of its own, which counts towards the rank that refitting asks for.
  if (gardenerRank(garden) < 1) return refuse("Practise gardening before you make a kit.", 2800);
  const taken = takeMaterials(player, CULTIVATION_KIT_INPUTS);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  return ok({
    changes: { bag, houseStorage },
    garden: excelled({ ...garden, toolkit: { id, cap: 2 } }, "matching-toolkit"),
    sound: "coin-trade",
    ...say("Made a Cultivation Kit. It stays with you.", 3200),
  });
}

/** Uses up a prepared bed. */
export function refineGardenKit(garden: Garden, bedId: string): GardenOutcome {
  const { toolkit } = garden;
  if (toolkit?.cap !== 2) return refuse("There is no toolkit to refit.", 2400);
  if (gardenerRank(garden) < 2) return refuse("Practise gardening more before you refit your kit.", 2800);
  if (!garden.beds.some(({ id }) => id === bedId)) return refuse("Prepare a Planter Bed for it first.", 2800);
  // Bed and cap change in one new garden, so neither can be stored without the other.
  return ok({
    garden: { ...withoutBed(garden, bedId), toolkit: { ...toolkit, cap: 3 } },
    sound: "coin-trade",
    ...say("Your Cultivation Kit is a fine one now.", 3200),
  });
}
