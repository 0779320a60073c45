/*
 * Clears away memberships and claims on jobs that have run out, and cancels open projects left
 * idle for 30 days where others are held up by them. The subject runs letLapse every second, so a
 * pass with nothing to end changes nothing. Cancelled projects are gathered during the loop and
 * handed to tellOfEnd afterwards, which writes to each person once.
 */
import { projectBlueprintName } from "@brindova/content/home-projects/sites";
import { whereItWaits } from "@brindova/rules/play/trade/claims";
import type { World } from "../../world/World";
import { tellOrWrite } from "../mail/post";
import { withMembers } from "./members";
import { amend, isHeld, suppliesOf } from "./project";
import type { SharedProject } from "./records";
import { returnAll } from "./supplies";

/** What ends by itself, so that nobody waits for somebody who never returns. */

const IDLE_MS = 30 * 24 * 60 * 60_000;
const CANCELLED = "Project cancelled. All supplies went back.";

export function letLapse(world: World): void {
  const now = Date.now();
  const ended: SharedProject[] = [];
  for (const project of world.record.projects) {
    const { status, workedAt, members, places } = project;
    if (status !== "open") continue;
    const others = members.filter(({ expiresAt }) => expiresAt > now);
    // Without this test every open project would be amended on each pass, even when nothing had
    // run out.
    const hasEnded = others.length < members.length || places.some(({ job }) => job?.claimId && !isHeld(job));
    // The old workedAt is kept, since something running out is not work and must not put off the
    // 30 days. What follows uses the amended project, so the members just removed don't come back.
    const current = hasEnded ? amend(world, project, { ...withMembers(project, others), workedAt }) : project;
    if (workedAt + IDLE_MS < now && isWaitedFor(current)) {
      returnAll(world, current, { status: "cancelled" });
      ended.push(current);
    }
  }
  tellOfEnd(world, ended);
}

/** A plan for a Hall keeps others away from its ground, and helpers can't take back what is fitted. */
function isWaitedFor({ ownerId, templateId, places }: SharedProject): boolean {
  // Other projects lapse only over a fitted part that belongs to somebody else. One in which just
  // the owner's parts are fitted stays open, however long it rests.
  const fitted = places.filter(({ fitterId }) => fitterId);
  return (
    ["COMMUNITY_HALL", "LOOKOUT_WALK"].includes(templateId) ||
    fitted.some(({ part }) => part && part.accountId !== ownerId)
  );
}

/** Whoever planned something or gets something back reads of it, once for all that ended together. */
function tellOfEnd(world: World, ended: readonly SharedProject[]): void {
  const byAccount = new Map<string, SharedProject[]>();
  for (const project of ended) {
    const givers = project.places.flatMap(suppliesOf).map(({ accountId }) => accountId);
    // The set counts an owner who also gave something only once for each project.
    for (const accountId of new Set([project.ownerId, ...givers])) {
      const theirs = byAccount.get(accountId);
      if (theirs) theirs.push(project);
      else byAccount.set(accountId, [project]);
    }
  }
  for (const [accountId, theirs] of byAccount) {
    const player = world.playerWith(accountId);
    if (!player) continue;
    const names = new Set(theirs.map(({ templateId }) => `${projectBlueprintName(templateId)} project`));
    // The 30 days are written out here and have to change together with IDLE_MS. Two projects for
    // the same kind of building are named once.
    const reason = `Nobody has worked on this for 30 days: ${[...names].join(" and ")}.`;
    const { pendingClaims } = player.record;
    // Claims carry the id of the project as sourceKey, so the place to look is added only for
    // those who have something waiting from these projects.
    const isWaiting = pendingClaims.some(({ sourceKey }) => theirs.some(({ id }) => id === sourceKey));
    const where = isWaiting ? whereItWaits({ pendingClaims }) : "";
    tellOrWrite(world, player, CANCELLED, `${reason} ${CANCELLED}${where}`);
  }
}
