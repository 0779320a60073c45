/*
 * Offers finished lookouts as targets, opens their panel for whoever is within reach, and moves a
 * bed from a player's garden into one. Planting happens once for each lookout: the bed leaves the
 * garden and is then kept on the structure, together with the account that gave it.
 */
import { LOOKOUT_REACH, lookoutCentre, lookoutName } from "@brindova/content/home-projects/sites";
import { withoutBed } from "@brindova/rules/play/garden/beds";
import { excelled } from "@brindova/rules/play/garden/record";
import { Refusal } from "../../refusal";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import type { Command, Use } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import { ownStructure } from "../building/own";

/** Lookouts that stand. Everybody may look out, and their owner may plant a bed there. */

export const lookoutTargets = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ lookout, complete }) => lookout && complete)
    .map((one) => target(`lookout:${one.id}`, lookoutName(one.templateId), lookoutCentre(one))),
);

export const useLookout: Use = (world, player, id) => {
  const lookout = world.structure(id);
  // For an id that finds no structure, undefined is passed on as the place, as lookoutCentre could
  // not work without one.
  requireReach(player, lookout && lookoutCentre(lookout), LOOKOUT_REACH, "Walk up to the Lookout.");
  return { data: { open_panel: "lookout", structure_id: id } };
};

export const plantLookout: Command<"LOOKOUT_PLANTER"> = (world, player, { structure_id, bed_id }) => {
  // Only a Lookout Walk is taken as it is found; for any other structure, or none, ownStructure
  // decides.
  const walk = world.structure(structure_id);
  // What neighbours built together, any of them may plant.
  const structure = walk?.templateId === "LOOKOUT_WALK" ? walk : ownStructure(world, player, structure_id);
  const { lookout } = structure;
  requireReach(player, lookoutCentre(structure), LOOKOUT_REACH, "Walk up to the Lookout.");
  if (!lookout || lookout.planted) throw new Refusal("INVALID_STATE", "Nothing more can be planted here.");
  const { garden, accountId } = player.record;
  const bed = garden.beds.find(({ id }) => id === bed_id);
  if (!bed) throw new Refusal("NOT_FOUND", "You no longer have that Planter Bed.");
  // Every check lies behind us here, so the bed can't leave the garden and then find no place on
  // the lookout.
  world.apply(player, { changes: { garden: excelled(withoutBed(garden, bed.id), "lasting-place") } });
  // The lookout itself notes only the technique, while the whole bed and its giver are stored
  // beside it.
  world.rebuild(structure, { lookout: { ...lookout, planted: bed.technique }, planted: { bed, accountId } });
  return { message: "Planter Bed fitted." };
};
