/*
 * Shows one control or one line of text for a job, chosen by a chain of early returns in which the
 * first match wins. The player's rights come first, then whether the job is already theirs, then
 * whether it is still open, and last whether they may supply it. Both buttons send the same
 * reference with a different action.
 */
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { usePending } from "../harbour/shell/world";
import { HudButton } from "../ui/HudButton";
import { useUntilSeen } from "../ui/useUntilSeen";
import { projectRef } from "./homeProjects";
import { useProjectLabels } from "./labels";
import { useProjectSend } from "./useProject";

interface JobActionProps {
  project: HomeProject;
  slot: HomeProject["slots"][number];
  job: NonNullable<HomeProject["slots"][number]["job"]>;
}

/** Takes a job of a project or gives it back, or says why the player can't. */
export function JobAction({ project, slot, job }: JobActionProps) {
  const { t } = useProjectLabels();
  const pending = useUntilSeen(usePending());
  const send = useProjectSend();
  const { rights } = project;
  const at = { ...projectRef(project), slot: slot.id, job_id: job.id };
  if (!rights.includes("WORK")) {
    return <p>{t("hall.viewOnly", {}, "View-only access. Ask the owner for Work permission.")}</p>;
  }
  // Asked before the state, so that the player's own job can be released whatever state it is in.
  if (job.mine) {
    return (
      <HudButton disabled={pending} onPress={() => send({ action: "leave_job", ...at })}>
        {t("project.releaseJob", {}, "Release job")}
      </HudButton>
    );
  }
  if (job.state !== "open") return <p>{t("project.inWork", {}, "Being prepared")}</p>;
  // A job in "customer" mode can be claimed with the Work right alone; other modes need Supply as
  // well.
  if (job.mode !== "customer" && !rights.includes("SUPPLY")) {
    return <p>{t("project.requiresSupplier", {}, "Waiting for a helper with Supply permission.")}</p>;
  }
  return (
    <HudButton look="primary" disabled={pending} onPress={() => send({ action: "claim_job", ...at })}>
      {t("project.claimJob", {}, "Accept component job")}
    </HudButton>
  );
}
