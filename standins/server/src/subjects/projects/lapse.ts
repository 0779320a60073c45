import type { World } from "../../world/World";
import { withMembers } from "./members";
import { amend, isHeld, isOfHall } from "./project";
import type { SharedProject } from "./records";
import { endProject, returnAll } from "./supplies";

/** What ends by itself, so that nobody waits for somebody who never returns. */

const IDLE_MS = 30 * 24 * 60 * 60_000;

export function letLapse(world: World): void {
  const now = Date.now();
  for (const project of world.record.projects) {
    const { status, workedAt = now, members, places } = project;
    // Older servers kept plans for Halls that are gone.
    const isHomeless = isOfHall(project) && !world.structure(project.hallId ?? "");
    if (isHomeless) endProject(world, project);
    if (isHomeless || status !== "open") continue;
    const others = members.filter(({ expiresAt }) => expiresAt > now);
    const hasEnded = others.length < members.length || places.some(({ job }) => job?.claimId && !isHeld(job));
    // Older servers saved neither the time nor whose proposals still count.
    if (hasEnded || !project.workedAt) {
      amend(world, project, { ...withMembers(project, others), workedAt });
    } else if (workedAt + IDLE_MS < now && isWaitedFor(project)) {
      returnAll(world, project, { status: "cancelled" });
    }
  }
}

/** A Hall has one project of a kind at a time, and helpers can't take back what is fitted. */
function isWaitedFor(project: SharedProject): boolean {
  const fitted = project.places.filter(({ fitterId }) => fitterId);
  return isOfHall(project) || fitted.some(({ part }) => part && part.accountId !== project.ownerId);
}
