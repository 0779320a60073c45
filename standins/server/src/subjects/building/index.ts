import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { machinesIn } from "../../world/buildings";
import type { PlacedStructure } from "../../world/records";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import { isPublic } from "../../world/World";
import type { Subject } from "../subject";
import { decorationsOf, infrastructureOf } from "./infrastructure";
import { dismantle, moveBuilding, placeBuilding } from "./place";
import { build } from "./work";

declare module "../../world/records" {
  interface PlayerRecord {
    /** Buildings and machines that once stood and no longer do: what needs them stays allowed. */
    commissioned: string[];
  }
}

/** Staking buildings on open land, working on them, moving them and taking them down. */
export const BUILDING: Subject = {
  newPlayer: () => ({ commissioned: [] }),
  commands: {
    BUILD_PLACE: placeBuilding,
    BUILD_MOVE: moveBuilding,
    BUILD_DISMANTLE: dismantle,
    BUILD_REMOVE: dismantle,
  },
  around: ({ structures }) => sitesOf(structures),
  use: { construct: build },
  building: (structure) => ({
    tier: structure.tier ?? 1,
    ...(structure.complete && { machines: machinesIn(structure) }),
    ...(isPublic(structure) && { publicCraft: true }),
  }),
  you: (world, player) => ({
    homeInfrastructure: infrastructureOf(world, player),
    homeDecorations: decorationsOf(world, player),
  }),
};

const sitesOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ complete }) => !complete)
    .map((site) =>
      target(`construct:${site.id}`, `Build ${siteLabel(site.templateId)}`, siteCenter(site), "CONSTRUCT"),
    ),
);
