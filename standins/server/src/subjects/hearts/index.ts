/*
 * Joins refits and lent channels to the world: it registers their two commands, adds the fittings
 * and permissions to what a player sees, and settles the works when a structure is removed.
 */
import type { Subject } from "../../world/subject";
import { lendChannel, permissionsOf } from "./channels";
import { refitHome } from "./refit";
import { clearWorks, endWork, worksOf } from "./works";

/** The contribution fittings of a house: up to two, each with a power and a branch. */
export const HEARTS: Subject = {
  commands: { HOME_REFIT: refitHome, CONTRIBUTION_PERMISSION: lendChannel },
  building: ({ heart }) =>
    heart ? { contributionFamily: heart.family, contributionBranch: heart.branch } : {},
  game: (world, player) => ({ contributionPermissions: permissionsOf(world, player) }),
  you: (world, player) => ({
    homeWorks: worksOf(world, player).map(({ id, family, revision, starter, branch }) => {
      // Fields are picked by name, so fitted materials such as the specialist part stay out of the
      // view.
      return { id, family, revision, starter, branch };
    }),
  }),
  removed(world, structure) {
    clearWorks(world, structure);
    endWork(world, structure);
  },
};
