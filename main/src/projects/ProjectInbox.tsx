/*
 * Lists the player's open projects and shows what the chosen one wants: an answer to its
 * invitation, or the parts with notices and jobs. The choice of project and the switch to quiet
 * hours live in the outer component, and the inner ones get the project from it and send their
 * actions with its projectRef. Two kinds of silence meet here: hours saved for the account on this
 * device, and a quiet flag that belongs to a single project.
 */
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { useState } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { useGame, useNotice, usePending } from "../harbour/shell/world";
import { QuietHoursFields } from "../social/settings/QuietHoursFields";
import { useQuietHours } from "../social/settings/useQuietHours";
import { PickField, usePick } from "../ui/choices";
import { HudButton } from "../ui/HudButton";
import { NewsLine } from "../ui/StatusLine";
import { useUntilSeen } from "../ui/useUntilSeen";
import { PROJECT_SIGNAL_LABELS, projectRef } from "./homeProjects";
import { JobAction } from "./JobAction";
import { JobTerms } from "./JobTerms";
import { useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";
import { useProjectGuide, useProjectSend } from "./useProject";
import "./projects.css";

/** Invitations to projects, and what they ask of the player. */
export default function ProjectInbox({ close }: { close(): void }) {
  const labels = useProjectLabels();
  const { t, name, beneficiary } = labels;
  const { you } = useGame();
  const guide = useProjectGuide(close);
  const open = (you.homeProjects ?? []).filter(({ status }) => status === "open");
  // The first project with an unanswered invitation is handed to usePick as the preferred one, so
  // that an invitation comes before running jobs.
  const invited = open.find(({ invite }) => invite);
  const [project, pickProject] = usePick(open, invited?.id);
  const [isScheduling, setScheduling] = useState(false);
  const notice = useNotice();
  return (
    <div className="project-inbox">
      <NewsLine className="status-line panel-notice">{notice}</NewsLine>
      {project && open.length > 1 && (
        <PickField
          label={t("project.chooseProject", {}, "Choose a project")}
          options={open.map((one) => ({ id: one.id, label: `${name(one)} · ${beneficiary(one)}` }))}
          picked={project.id}
          pick={(id) => {
            pickProject(id);
            // Choosing a project leads back from the quiet hours to its jobs, since the choice
            // would otherwise change little that can be seen.
            setScheduling(false);
          }}
        />
      )}
      {project && open.length === 1 && <h3>{`${name(project)} · ${beneficiary(project)}`}</h3>}
      <div className="item-actions">
        <HudButton pressed={isScheduling} onPress={() => setScheduling(!isScheduling)}>
          {isScheduling ? t("project.backToJobs", {}, "Project jobs") : t("project.hours", {}, "Quiet hours")}
        </HudButton>
        {project && !project.invite && !isScheduling && (
          <HudButton onPress={() => guide(project.id)}>
            {t("project.findSite", {}, "Find project site")}
          </HudButton>
        )}
      </div>
      {isScheduling ? <QuietTimes project={project} /> : <Body project={project} />}
    </div>
  );
}

function Body({ project }: { project: HomeProject | undefined }) {
  const { t } = useProjectLabels();
  if (!project) return <p>{t("project.empty", {}, "Project invitations and jobs appear here.")}</p>;
  // An invitation hides the notices and jobs until it is answered. The buttons for finding the
  // site and for quieting the project are held back by the same invite field.
  if (project.invite) return <Invitation project={project} invite={project.invite} />;
  // The key makes a new Notices for each project, so a part picked in one project is not carried
  // over to the next.
  return <Notices key={project.id} project={project} />;
}

/** When this device keeps quiet about everybody, and whether this project does. */
function QuietTimes({ project }: { project: HomeProject | undefined }) {
  const { t } = useProjectLabels();
  const { account } = useShellServices();
  const { hours, save } = useQuietHours(account.id);
  const labels = { start: t("project.hoursFrom", {}, "From"), end: t("project.hoursUntil", {}, "Until") };
  return (
    <>
      <p>
        {t(
          "settings.quietSocialDetails",
          {},
          "Silences social alerts on this device. Open Chat or Friends to catch up.",
        )}
      </p>
      <QuietHoursFields hours={hours} labels={labels} save={save} />
      {project && !project.invite && <Quiet project={project} />}
    </>
  );
}

function Quiet({ project }: { project: HomeProject }) {
  const { t } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  // No copy is kept here. A press sends the opposite of the current flag, and the label changes
  // when the game state brings the new value.
  const { quiet } = project;
  return (
    <HudButton
      pressed={quiet}
      disabled={pending}
      onPress={() => send({ action: "quiet", ...projectRef(project), quiet: !quiet })}
    >
      {quiet ? t("project.unquiet", {}, "Resume notices") : t("project.quiet", {}, "Quiet notices")}
    </HudButton>
  );
}

function Invitation({ project, invite }: { project: HomeProject; invite: string }) {
  const { t } = useProjectLabels();
  // The buttons stay off a little beyond the request itself, so that a second press can't land
  // before the player has seen what the first one did.
  const pending = useUntilSeen(usePending());
  const send = useProjectSend();
  const { notices } = useShellServices();
  // Both answers name the grant they reply to. The matching notice, found by the beneficiary's
  // name, is reported as answered in the callback of send and not at the press, so it isn't
  // cleared ahead of the request.
  const answer = (action: "accept" | "decline") =>
    send({ action, ...projectRef(project), grant_id: invite }, () =>
      notices.answered({ about: "project", name: project.beneficiary }),
    );
  return (
    <div className="item-actions">
      <ProjectArtwork piece="house" />
      <HudButton look="primary" disabled={pending} onPress={() => answer("accept")}>
        {t("project.accept", {}, "Accept helper invitation")}
      </HudButton>
      <HudButton disabled={pending} onPress={() => answer("decline")}>
        {t("project.decline", {}, "Decline")}
      </HudButton>
    </div>
  );
}

/** The places of a project that want something. */
function Notices({ project }: { project: HomeProject }) {
  const { t, slot: slotName } = useProjectLabels();
  const canWork = project.rights.includes("WORK");
  // A quiet project loses its notices here, but its open jobs still pass the filter below for
  // those with the WORK right.
  const notices = project.quiet ? [] : project.notices;
  // A part is wanted for a notice or for unfinished work. A helper with WORK sees a part with a
  // job that isn't ready even without a notice; without WORK the same part needs a notice to
  // appear.
  const isWanted = ({ id, job, ready }: HomeProject["slots"][number]) =>
    notices.some(({ slot }) => slot === id) || (canWork && job !== undefined && !ready);
  const slots = project.slots.filter(isWanted);
  // The part whose job is the player's own is preferred; without one, usePick gets no preference.
  const [slot, pickSlot] = usePick(slots, slots.find(({ job }) => job?.mine)?.id);
  if (!slot) return null;
  // Of several notices about one part, the one latest in the list is shown. There may be none when
  // the part is listed for its job.
  const notice = notices.findLast((one) => one.slot === slot.id);
  return (
    <>
      {slots.length > 1 && (
        <PickField
          label={t("project.steps", {}, "Assembly steps")}
          options={slots.map(({ id }) => ({ id, label: slotName(id) }))}
          picked={slot.id}
          pick={(id) => pickSlot(id)}
        />
      )}
      {notice && (
        <p role="status">
          {`${t(`project.signal.${notice.signal}`, {}, PROJECT_SIGNAL_LABELS[notice.signal])} · ${slotName(slot.id)}`}
        </p>
      )}
      {slot.job && !slot.ready && canWork && (
        <JobTerms project={project} slot={slot}>
          <JobAction project={project} slot={slot} job={slot.job} />
        </JobTerms>
      )}
    </>
  );
}
