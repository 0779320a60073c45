/*
 * Opens the board of one hall as a side dialog with pages for jobs, posting, events and maker
 * credits. The hall is looked up in the world's structures, and boardProjects sorts the player's
 * projects into what each page needs. The page is local state, while the shared notice and the
 * guide come from hooks. A hall that is not yet expanded gets the expansion offer on the jobs
 * page; an expanded one gets the Lookout Walk planner there and an events page.
 */
import { COMMUNITY_HALL_REFINED_COST } from "@brindova/content/community-hall";
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { useState } from "react";
import { MakerCredits } from "../../credits/MakerCredits";
import { useGame, useNotice, usePending } from "../../harbour/shell/world";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { useProjectLabels } from "../labels";
import { useProjectGuide, useProjectSend } from "../useProject";
import { BoardJobs } from "./BoardJobs";
import { boardProjects } from "./boardProjects";
import { HallEventsView } from "./HallEventsView";
import { LookoutWalkPlanner } from "./LookoutWalkPlanner";
import { PartsList } from "./PartsList";
import { PostProject } from "./PostProject";
import "../projects.css";

interface CommunityHallBoardProps {
  /**
   * A null id matches no structure, and the board then renders nothing.
   */
  station: { structureId: string | null };
  close(): void;
}

/** The board of the Community Hall before which the player stands. */
export default function CommunityHallBoard({ station, close }: CommunityHallBoardProps) {
  const { worldStructures = [] } = useGame();
  // Both conditions count: the id must match and the structure must carry hall data, so another
  // building with that id opens no board. If the hall drops out of the list, the board goes with
  // it.
  const hall = worldStructures.find(({ id, communityHall }) => id === station.structureId && communityHall);
  // The key gives each hall its own Board, so the page opened at one hall does not carry over to
  // the next.
  return hall ? <Board key={hall.id} hall={hall} close={close} /> : null;
}

type Page = "jobs" | "post" | "events" | "credits";

function Board({ hall, close }: { hall: WorldStructure; close(): void }) {
  const { t } = useProjectLabels();
  const { you } = useGame();
  const notice = useNotice();
  const guide = useProjectGuide(close);
  // Tier 2 is the expanded hall; any other tier, or none, counts as not expanded.
  const isExpanded = hall.communityHall?.tier === 2;
  // The tier decides only the first page. A hall that is expanded while the board is open stays on
  // the page being read.
  const [page, show] = useState<Page>(isExpanded ? "events" : "jobs");
  const { here, toPost, posted, expansion, jobs } = boardProjects(you.homeProjects ?? [], hall.id);
  // Either a project still to post or one already posted is enough to bring up the Post button.
  const canPost = Boolean(toPost || posted);
  const toJobs = () => show("jobs");
  const jobsLabel = t("hall.jobsTab", {}, "Jobs");
  // Only the events page has its own title. The others use the hall's label, or the general title
  // when the label is missing.
  const title =
    page === "events"
      ? t("hall.eventsTitle", {}, "Neighbourhood events")
      : (hall.communityHall?.label ?? t("hall.boardTitle", {}, "Community Hall board"));
  // On the credits page the notice goes to MakerCredits instead of the dialog, so it is not shown
  // twice. From there the single head button leads to the jobs, even if the player came from the
  // events.
  return (
    <Dialog
      title={title}
      shape="side"
      notice={page === "credits" ? undefined : notice}
      onClose={close}
      closeLabel={t("project.close", {}, "Close board")}
      headButtons={
        <>
          {page === "credits" && (
            <HudButton onPress={toJobs}>{t("project.backToJobs", {}, "Back to jobs")}</HudButton>
          )}
          {isExpanded && page !== "credits" && (
            <HudButton onPress={() => show(page === "events" ? "jobs" : "events")}>
              {page === "events" ? jobsLabel : t("hall.eventsTab", {}, "Events")}
            </HudButton>
          )}
          {canPost && (page === "jobs" || page === "post") && (
            <HudButton pressed={page === "post"} onPress={() => show(page === "post" ? "jobs" : "post")}>
              {page === "post" ? jobsLabel : t("hall.postTab", {}, "Post")}
            </HudButton>
          )}
        </>
      }
    >
      {page === "jobs" && (
        <>
          <p>{t("hall.boardSub", {}, "Authorized neighbourhood component jobs")}</p>
          {isExpanded ? (
            <LookoutWalkPlanner
              hall={hall}
              project={here.find(({ templateId }) => templateId === "LOOKOUT_WALK")}
              guide={guide}
            />
          ) : (
            <Expansion hall={hall} project={expansion} guide={guide} />
          )}
          <BoardJobs jobs={jobs} guide={guide} />
        </>
      )}
      {page === "post" && <PostProject hallId={hall.id} toPost={toPost} posted={posted} done={toJobs} />}
      {page === "events" && <HallEventsView hallId={hall.id} />}
      {page === "credits" ? (
        <MakerCredits objectId={hall.id} notice={notice || undefined} />
      ) : (
        <HudButton look="quiet" onPress={() => show("credits")}>
          {t("project.credits", {}, "Maker credits")}
        </HudButton>
      )}
    </Dialog>
  );
}

interface ExpansionProps {
  hall: WorldStructure;
  /**
   * Missing when there is no expansion project for this hall to guide to.
   */
  project?: HomeProject;
  guide(projectId: string): void;
}

/**
 * Offers one of two things: the way to an expansion project that exists, or the cost and a button
 * to open one.
 */
function Expansion({ hall, project, guide }: ExpansionProps) {
  const { t } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  // With a project at hand the opening button is not drawn, so no second expansion can be started
  // from here.
  if (project) {
    return (
      <HudButton onPress={() => guide(project.id)}>
        {t("hall.openExpansion", {}, "Open expansion project")}
      </HudButton>
    );
  }
  const { id, x, y, rotation } = hall;
  const label = t("hall.expand", {}, "Expand Hall");
  // The expansion takes the position and rotation of the standing hall, and upgrade_hall_id ties
  // the two together. Without "as const" the template id would widen to a plain string.
  const plan = { template_id: "COMMUNITY_HALL", upgrade_hall_id: id, site: { x, y, rotation } } as const;
  return (
    <>
      <PartsList label={label} parts={COMMUNITY_HALL_REFINED_COST} />
      <HudButton look="primary" disabled={pending} onPress={() => send({ action: "open", ...plan })}>
        {label}
      </HudButton>
    </>
  );
}
