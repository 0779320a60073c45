import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import { sceneryInBounds } from "@brindova/content/scenery/index";
import { findShoreLanding } from "@brindova/content/shorelines";
import { arriveAt } from "../../world/aside";
import { isFelled } from "../../world/felled";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import { nodesAround } from "./nodes";

/** In world units. Nearer, a tree hides the land; further away, others look as near. */
const NEAREST = 80;
const FURTHEST = 215;
/** A phone shows little more to either side. */
const ASIDE = 20;
/** How near to it no tree or rock stands from which there is nothing to take. */
const ALONE = 64;

/** Where one lands and looks south at a tree or a rock. */
const landingsBefore = unsaved(({ x, y }: ResourceNode) => {
  const around = sceneryInBounds(x - ALONE, y - FURTHEST, x + ALONE, y + ALONE, "S");
  const isAlone = around.every((prop) => !prop.collidable || Math.abs(prop.wx - x) > ALONE);
  if (!isAlone) return [];
  return [-14, 0, 14]
    .map((east) => findShoreLanding({ x: x + east, y: y - FURTHEST }))
    .filter((landing) => {
      const ahead = y - landing.y;
      return Math.abs(x - landing.x) <= ASIDE && ahead >= NEAREST && ahead <= FURTHEST;
    });
});

/**
 * Newcomers go to the first tree that they see: it has to be one that gives wood, or at least a rock that gives stone.
 * Where others have taken or built over it all, they stay where they landed. Not every test has room there for what it
 * builds, so this is no part of every world.
 */
export const FIRST_SIGHT: Subject = {
  welcome(world, player) {
    const finds = nodesAround(world, DRIFTLINE_COVE, 2).filter((find) => !isFelled(world, find));
    const [trees, rocks] = ["Vurozore", "Shorestone"].map((resource) =>
      finds.filter((find) => find.resource === resource).flatMap(landingsBefore),
    );
    const landings = trees.length > 0 ? trees : rocks;
    const landing = landings[Math.floor(Math.random() * landings.length)];
    if (landing) arriveAt(world, player, landing);
  },
};
