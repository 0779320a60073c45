/*
 * Handles the people around a project. The owner switches between inviting, grants, proposals and
 * decisions, while anybody else sees only a control for suggesting another side of the site. Each
 * part reads its lists from the project prop and sends an action made of projectRef plus the id it
 * concerns. Local state holds just what has not been sent: the chosen view, ticked rights, the
 * cancel question and the previewed rotation.
 */
import { PROJECT_RIGHTS, type ProjectRight } from "@brindova/content/home-projects/vocabulary";
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { useState } from "react";
import { useExplorers, usePending } from "../harbour/shell/world";
import { PickField, usePick } from "../ui/choices";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";
import { useUntilSeen } from "../ui/useUntilSeen";
import { PROJECT_ACTIVITY_LABELS, projectRef } from "./homeProjects";
import { useProjectLabels } from "./labels";
import { ProjectArtwork } from "./ProjectArtwork";
import { useProjectSend } from "./useProject";

/**
 * The limit is inclusive: an explorer 20 tiles away can be invited, one at 21 cannot.
 */
const NEAR_TILES = 20;

/** It lies beside its Hall as it must: nobody proposes another side. */
const isLookoutWalk = ({ templateId }: HomeProject) => templateId === "LOOKOUT_WALK";

interface TeamProps {
  project: HomeProject;
}

interface TeamPanelProps extends TeamProps {
  /** Every part is fitted. */
  isReady: boolean;
  /**
   * Decisions hands this to send along with the cancel action; the other actions leave the panel
   * open.
   */
  close(): void;
}

/** Who helps, what they propose, and what only the owner decides. */
export function TeamPanel({ project, isReady, close }: TeamPanelProps) {
  const { t } = useProjectLabels();
  const { grants, proposals } = project;
  // Adds the count only when there is one: two grants give "Invited helpers (2)", none gives the
  // bare text.
  const counted = (text: string, count: number) => (count > 0 ? `${text} (${count})` : text);
  // These ids are compared one by one in the markup below, so a new view needs an entry here and a
  // branch there.
  const views = [
    { id: "invite", label: t("project.inviteView", {}, "Invite nearby helper") },
    { id: "grants", label: counted(t("project.grants", {}, "Invited helpers"), grants.length) },
    ...(isLookoutWalk(project)
      ? []
      : [{ id: "proposals", label: counted(t("project.proposals", {}, "Proposals"), proposals.length) }]),
    { id: "decisions", label: t("project.decisions", {}, "Project decisions") },
  ];
  const [view, pickView] = usePick(views);
  // The key mounts SuggestSide afresh when the site's rotation changes. Without it the preview
  // would keep a turn reckoned from the old side, which might by then be the side the site already
  // has.
  if (!project.owner) return <SuggestSide key={project.site.rotation} project={project} />;
  return (
    <>
      <PickField
        label={t("project.helpers", {}, "Helpers and proposals")}
        options={views}
        picked={view?.id}
        pick={pickView}
      />
      {view?.id === "invite" && <InviteHelper project={project} />}
      {view?.id === "grants" && <Grants project={project} />}
      {view?.id === "proposals" && <Proposals project={project} />}
      {view?.id === "decisions" && <Decisions project={project} isReady={isReady} close={close} />}
    </>
  );
}

/**
 * The list follows the explorers around the player, so it can run empty while the panel is open.
 * The ticked rights outlive that, because the state belongs to this component and not to the
 * fields that vanish.
 */
function InviteHelper({ project }: TeamProps) {
  const { t } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  // Being close is not enough: an explorer inside an interior is left out at any distance.
  const near = useExplorers().filter(
    ({ distanceTiles, inInterior }) => distanceTiles <= NEAR_TILES && !inInterior,
  );
  // An empty character name also falls back to the username, which is why this uses || and not ??.
  const options = near.map(({ accountId: id, characterName, username }) => ({
    id,
    label: characterName || username,
  }));
  const [helper, pickHelper] = usePick(options);
  // A Lookout Walk takes no proposals, so the right to suggest is neither shown nor sent for it.
  const offered = PROJECT_RIGHTS.filter((right) => right !== "SUGGEST" || !isLookoutWalk(project));
  // All offered rights begin ticked, and the owner takes away what is not wanted. The VIEW box is
  // disabled, so that right cannot be unticked. Picking another helper does not reset the ticks:
  // what was chosen for the first one is sent for the second too.
  const [rights, setRights] = useState<readonly ProjectRight[]>(offered);
  if (!helper) return <p>{t("project.noHelpers", {}, "Invite a nearby explorer when they arrive.")}</p>;
  return (
    <>
      <PickField
        label={t("project.chooseHelper", {}, "Nearby helper")}
        options={options}
        picked={helper.id}
        pick={pickHelper}
      />
      <fieldset className="project-rights">
        <legend>{t("project.permissions", {}, "Helper permissions")}</legend>
        {offered.map((right) => (
          <label key={right}>
            <input
              type="checkbox"
              checked={rights.includes(right)}
              disabled={right === "VIEW"}
              onChange={({ target }) =>
                setRights(target.checked ? [...rights, right] : rights.filter((one) => one !== right))
              }
            />
            <GameIcon name={PROJECT_ACTIVITY_LABELS[right].icon} />
            {t(`project.right.${right}`, {}, PROJECT_ACTIVITY_LABELS[right].label)}
          </label>
        ))}
      </fieldset>
      <HudButton
        look="primary"
        disabled={pending}
        onPress={() =>
          send({ action: "grant", ...projectRef(project), account_id: helper.id, rights: [...rights] })
        }
      >
        {t("project.invite", {}, "Invite helper for seven days")}
      </HudButton>
    </>
  );
}

/**
 * A grant can be revoked whether or not it was accepted, which also takes back an open invitation.
 * Renewing is offered only after acceptance.
 */
function Grants({ project }: TeamProps) {
  const { t } = useProjectLabels();
  // When a revoked grant leaves the list, another can take its place under the same buttons. The
  // flag therefore goes through useUntilSeen, where the invite form uses it directly.
  const pending = useUntilSeen(usePending());
  const send = useProjectSend();
  const [grant, pickGrant] = usePick(project.grants);
  if (!grant) return <p>{t("project.noGrants", {}, "Invited helpers appear here.")}</p>;
  // Built from the grant chosen in this render, so renew and revoke concern the one shown in the
  // picker.
  const ref = { ...projectRef(project), grant_id: grant.id };
  const stateOf = ({ accepted }: typeof grant) =>
    accepted ? t("project.granted", {}, "Accepted") : t("project.invited", {}, "Invited");
  return (
    <>
      <PickField
        label={t("project.grantedHelper", {}, "Choose an invited helper")}
        options={project.grants.map((one) => ({ id: one.id, label: `${one.name} · ${stateOf(one)}` }))}
        picked={grant.id}
        pick={pickGrant}
      />
      <div className="item-actions">
        {grant.accepted && (
          <HudButton disabled={pending} onPress={() => send({ action: "renew", ...ref })}>
            {t("project.renew", {}, "Renew")}
          </HudButton>
        )}
        <HudButton disabled={pending} onPress={() => send({ action: "revoke", ...ref })}>
          {t("project.revoke", {}, "Revoke")}
        </HudButton>
      </div>
    </>
  );
}

/**
 * Shows one proposal at a time, with the side it would turn the site to. Approving and dismissing
 * send the same reference and differ only in the action. The picker is left out for a single
 * proposal, as there is nothing to choose.
 */
function Proposals({ project }: TeamProps) {
  const { t, turn } = useProjectLabels();
  // Either answer may remove the proposal and bring the next one under the same buttons, as with
  // the grants.
  const pending = useUntilSeen(usePending());
  const send = useProjectSend();
  // The choice goes by id. The number in a label is only the place in the list: once the first of
  // three is gone, the one labelled 2 is labelled 1.
  const [proposal, pickProposal] = usePick(project.proposals);
  if (!proposal) return <p>{t("project.noProposals", {}, "Helper proposals appear here.")}</p>;
  const ref = { ...projectRef(project), proposal_id: proposal.id };
  const facing = turn(proposal.site.rotation);
  return (
    <>
      {project.proposals.length > 1 && (
        <PickField
          label={t("project.chooseProposal", {}, "Choose a proposal")}
          options={project.proposals.map(({ id, site }, index) => ({
            id,
            label: `${index + 1} · ${turn(site.rotation)}`,
          }))}
          picked={proposal.id}
          pick={pickProposal}
        />
      )}
      <p>{t("project.proposalFacing", { facing }, "Proposed approach faces {{facing}}.")}</p>
      <div className="item-actions">
        <HudButton disabled={pending} onPress={() => send({ action: "approve_proposal", ...ref })}>
          {t("project.acceptRequote", {}, "Approve and return pledges")}
        </HudButton>
        <HudButton disabled={pending} onPress={() => send({ action: "dismiss_proposal", ...ref })}>
          {t("project.dismiss", {}, "Dismiss")}
        </HudButton>
      </div>
    </>
  );
}

/**
 * Cancelling takes two presses, the first of which only sets isAsked. The authorize button shows
 * once every part is fitted, and after authorization it stays as a disabled line that tells the
 * state.
 */
function Decisions({ project, isReady, close }: TeamPanelProps) {
  const { t } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  const [isAsked, ask] = useState(false);
  const ref = projectRef(project);
  // Nothing has been sent when this question shows, so keeping the project merely resets the flag.
  // The return comes after the hooks, which must run in both states.
  if (isAsked) {
    return (
      <>
        <p>{t("project.cancelTerms", {}, "Unused supplies go back to each contributor’s Pending Claims.")}</p>
        <div className="item-actions">
          <HudButton
            look="danger"
            disabled={pending}
            onPress={() => send({ action: "cancel", ...ref }, close)}
          >
            {t("project.confirmCancel", {}, "Return all supplies")}
          </HudButton>
          <HudButton onPress={() => ask(false)}>{t("project.keep", {}, "Keep project")}</HudButton>
        </div>
      </>
    );
  }
  return (
    <div className="item-actions">
      {isReady && (
        <HudButton
          disabled={pending || project.authorized}
          onPress={() => send({ action: "authorize", ...ref })}
        >
          {project.authorized
            ? t("project.authorized", {}, "Helpers may finish")
            : t("project.authorize", {}, "Authorize helpers to finish")}
        </HudButton>
      )}
      <HudButton onPress={() => ask(true)}>{t("project.cancel", {}, "Cancel project")}</HudButton>
    </div>
  );
}

/** For helpers: another side of the same site. */
function SuggestSide({ project }: TeamProps) {
  const { t, turn } = useProjectLabels();
  const pending = usePending();
  const send = useProjectSend();
  const { site } = project;
  // A quarter turn that wraps round: 0 becomes 90, and 270 becomes 360 % 360 = 0. The cast is
  // needed because arithmetic yields a plain number, not the narrower type of the site's rotation.
  const turned = (rotation: number) => ((rotation + 90) % 360) as typeof site.rotation;
  // Starts one turn ahead of the site, so there is something to propose at once. For a site at 0
  // the preview starts at 90, and three presses lead through 180 and 270 back to 0, where the
  // suggest button is disabled.
  const [rotation, setRotation] = useState(turned(site.rotation));
  return (
    <div className="item-actions">
      <HudButton onPress={() => setRotation(turned(rotation))}>
        <ProjectArtwork piece="house" />
        {t("project.previewTurn", { facing: turn(rotation) }, "Preview {{facing}}")}
      </HudButton>
      <HudButton
        look="primary"
        disabled={pending || rotation === site.rotation}
        onPress={() => send({ action: "propose", ...projectRef(project), site: { ...site, rotation } })}
      >
        {t("project.suggestPlan", {}, "Suggest this approach")}
      </HudButton>
    </div>
  );
}
