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
  const isHere = (project: HomeProject) => project.hallId === hallId;
  const underWay = projects.filter(({ status }) => status === "open");
  // Whoever is asked for help decides on that first, but sees that the Hall has its project.
  const open = underWay.filter(({ invite }) => !invite);
  const here = underWay.filter(isHere);
  const own = open.filter(
    ({ owner, upgradeHallId, templateId }) => owner && !upgradeHallId && templateId !== "LOOKOUT_WALK",
  );
  const elsewhere = open.filter((project) => !isHere(project) && !project.upgradeHallId);
  return {
    here,
    toPost: own.find((project) => !isHere(project)),
    posted: own.find(isHere),
    expansion: here.find(({ upgradeHallId }) => upgradeHallId === hallId),
    jobs: [...open.filter(isHere), ...elsewhere].flatMap((project) => jobsOf(project, hallId)),
  };
}

function jobsOf(project: HomeProject, hallId: string): BoardJob[] {
  if (!project.rights.includes("VIEW")) return [];
  return project.slots.flatMap((slot) => {
    const { job, ready } = slot;
    return job && !ready ? { id: job.id, project, slot, job, pinned: project.hallId === hallId } : [];
  });
}
