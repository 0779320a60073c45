/*
 * Opens the shelf of one project while the player is in reach of its site, and otherwise shows the
 * way there. The project is looked up anew on each render, and the reach decides between the two
 * views. A panel opened from afar stays open until the player has arrived once; after that,
 * leaving starts a timer that closes it.
 */
import { isLookout } from "@brindova/content/home-projects/sites";
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { withinChartHouseReach } from "@brindova/rules/game/beside";
import { useEffect, useRef } from "react";
import { Place } from "../harbour/frame/Place";
import { useActor, useGame } from "../harbour/shell/world";
import { Shelf } from "../ui/Shelf";
import { StatusLine } from "../ui/StatusLine";
import { blueprintName, useProjectLabels } from "./labels";
import { ProjectShelf } from "./ProjectShelf";

/** Whoever steps aside for a moment keeps the panel. */
const LEAVE_MS = 450;

interface ProjectPanelProps {
  station: { structureId: string | null };
  close(): void;
}

/** One project, for whoever stands at its site. */
export default function ProjectPanel({ station, close }: ProjectPanelProps) {
  const { you } = useGame();
  const actor = useActor();
  const { t, closeText } = useProjectLabels();
  const project = you.homeProjects?.find(
    ({ id, invite, status }) => id === station.structureId && !invite && status === "open",
  );
  // A project that is no longer open, or not known yet, counts as out of reach too, so one that
  // ends while its shelf is shown also starts the timer.
  const isInReach = Boolean(
    project && actor && withinChartHouseReach(actor, project.site, project.templateId),
  );
  const wasInReach = useRef(false);
  const leave = useRef(close);
  // The timer calls the newest close through this ref. With close as a dependency of the effect, a
  // new function on each render would start the wait over.
  leave.current = close;
  useEffect(() => {
    if (isInReach) wasInReach.current = true;
    if (isInReach || !wasInReach.current) return;
    const timer = setTimeout(() => leave.current(), LEAVE_MS);
    // Coming back clears the timer: out of reach for 300 ms leaves the panel open, 450 ms closes
    // it.
    return () => clearTimeout(timer);
  }, [isInReach]);
  if (project && isInReach) return <ProjectShelf key={project.id} project={project} close={close} />;
  return (
    <Place name="corner">
      <Shelf corner title={t("project.tab", {}, "Projects")} onClose={close} closeLabel={closeText}>
        <StatusLine>{project ? wayTo(t, project) : t("project.loading", {}, "Opening project…")}</StatusLine>
      </Shelf>
    </Place>
  );
}

type Translate = ReturnType<typeof useProjectLabels>["t"];

function wayTo(t: Translate, project: HomeProject): string {
  if (project.templateId === "COMMUNITY_HALL") {
    return t("project.walkToHallSite", {}, "Walk to the marked Community Hall project.");
  }
  if (isLookout(project.templateId)) {
    const name = blueprintName(project);
    return t("project.walkToMarkedSite", { name }, "Walk to the marked {{name}} project.");
  }
  return t("project.walkToSite", {}, "Walk to the marked Chart House project.");
}
