/*
 * Ties the handling of buildings into a single subject: command names lead to their handlers, used
 * targets lead to work or to a pool panel, and view functions add what others see and what only
 * the player sees. The handlers are in the neighbouring modules, and this object holds no state of
 * its own. The prefixes of target ids (`construct:`, `building-upgrade:`, `machine-site:`) are the
 * same words as the keys of `use`, so the two have to change together.
 */
import { hasMachines } from "@brindova/content/machines";
import type { Stewardship } from "@brindova/content/stewardship";
import type { PaidBuilding } from "@brindova/rules/play/buildingPay";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { newStewardship } from "@brindova/rules/play/trade/maker";
import { machinesIn } from "../../world/buildings";
import type { PlacedStructure } from "../../world/records";
import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import { isPublic } from "../../world/World";
import { dismantle } from "./dismantle";
import { giveBack, paidByOwner } from "./gifts";
import { decorationsOf, infrastructureOf } from "./infrastructure";
import { appearanceOf, restyleHouse } from "./look";
import { renewGifts } from "./olderGifts";
import { moveBuilding, placeBuilding } from "./place";
import {
  buildMachine,
  forgetMaker,
  giveToLevel,
  giveToMachine,
  openPools,
  poolsOf,
  poolTargets,
} from "./pools";
import { isInTrust } from "./trust";
import { upgrade } from "./upgrade";
import { refitWayboard, wayboardFittingsOf } from "./wayboard";
import { build } from "./work";

declare module "../../world/records" {
  interface PlayerRecord {
    /** Buildings and machines that once stood and no longer do: what needs them stays allowed. */
    commissioned: string[];
    /** What the player has earned by working for others. */
    stewardship: Stewardship;
    paidBuilding: PaidBuilding;
  }
}

/** Buildings on open land: staked, worked on, moved, changed and taken down. */
export const BUILDING: Subject = {
  opened: renewGifts,
  // A function rather than a constant, so that new players don't share one `commissioned` array or
  // one `paidBuilding` object.
  newPlayer: () => ({ commissioned: [], stewardship: newStewardship(), paidBuilding: {} }),
  commands: {
    BUILD_PLACE: placeBuilding,
    BUILD_MOVE: moveBuilding,
    BUILD_DISMANTLE: dismantle,
    BUILD_UPGRADE: upgrade,
    BUILDING_UPGRADE_CONTRIBUTE: giveToLevel,
    MACHINE_CONTRIBUTE: giveToMachine,
    MACHINE_BUILD: buildMachine,
    HOUSE_APPEARANCE_SET: restyleHouse,
    WAYBOARD_REFIT: refitWayboard,
  },
  // A structure is in one of the two lists at most: sites are the unfinished ones, and pool
  // targets need a finished building with machines.
  around: ({ structures }) => [...sitesOf(structures), ...poolTargets(structures)],
  use: { construct: build, "building-upgrade": openPools, "machine-site": openPools },
  // Spreading `false` adds no key, so flags that don't apply are absent instead of false. A
  // building with machines is open for crafting even when it isn't public, but that alone doesn't
  // set `publicTrust`.
  building: (structure, nameOf) => ({
    tier: structure.tier ?? 1,
    // A finished building shows what it gives back.
    ...(structure.complete && { machines: machinesIn(structure), ...paidByOwner(structure) }),
    ...((isPublic(structure) || hasMachines(structure.templateId)) && { publicCraft: true }),
    ...poolsOf(structure, nameOf),
    ...((isPublic(structure) || isInTrust(structure)) && { publicTrust: true }),
    houseAppearance: appearanceOf(structure),
    wayboardFittings: wayboardFittingsOf(structure),
  }),
  you: (world, player) => ({
    homeInfrastructure: infrastructureOf(world, player),
    homeDecorations: decorationsOf(world, player),
    stewardship: player.record.stewardship,
  }),
  forget: forgetMaker,
  removed: giveBack,
};

/**
 * Declared after `BUILDING`, which is fine because `around` reads it when called and not while the
 * module loads.
 */
const sitesOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ complete }) => !complete)
    .map((site) => target(`construct:${site.id}`, `Build ${siteLabel(site.templateId)}`, siteCenter(site))),
);
