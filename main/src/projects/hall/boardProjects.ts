import type { HomeProject, HomeProjectSlot } from "@brindova/protocol/families/homeProject";

/** What the board of a Community Hall makes of the player's projects. */

export interface BoardJob {
  /** Of the job. */
  id: string;
  project: HomeProject;
  slot: HomeProjectSlot;
  job: NonNullable<HomeProjectSlot["job"]>;
  pinned: boolean;
}

export function boardProjects(projects: readonly HomeProject[], hallId: string) {
  const open = projects.filter(({ status, invite }) => status === "open" && !invite);
  const here = open.filter((project) => project.hallId === hallId);
  const own = open.filter(
    ({ owner, upgradeHallId, templateId }) => owner && !upgradeHallId && templateId !== "LOOKOUT_WALK",
  );
  const elsewhere = open.filter((project) => project.hallId !== hallId && !project.upgradeHallId);
  return {
    here,
    toPost: own.find((project) => project.hallId !== hallId),
    posted: own.find((project) => project.hallId === hallId),
    expansion: here.find(({ upgradeHallId }) => upgradeHallId === hallId),
    jobs: [...here, ...elsewhere].flatMap((project) => jobsOf(project, hallId)),
  };
}

function jobsOf(project: HomeProject, hallId: string): BoardJob[] {
  if (!project.rights.includes("VIEW")) return [];
  return project.slots.flatMap((slot) => {
    const { job, ready } = slot;
    return job && !ready ? { id: job.id, project, slot, job, pinned: project.hallId === hallId } : [];
  });
}
