/*
 * Lists the creator's submissions and offers for each one the steps that its status allows. A step
 * sends its request and then refreshes the desk. No status is changed locally, so a card moves on
 * only when new `submissions` arrive as props. Everything runs through the shared `actions`, whose
 * busy flag also holds back the refresh button.
 */
import type {
  StudioSubmissionRecord,
  StudioSubmissionStatus,
  StudioWorkspace,
} from "@brindova/protocol/rest/studio";
import { type Translate, useI18n } from "../../i18n";
import {
  publishStudioSubmission,
  withdrawStudioProduct,
  withdrawStudioSubmission,
} from "../../network/studioClient";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import type { Actions } from "../../ui/useActions";
import { useUntilSeen } from "../../ui/useUntilSeen";
import type { DraftDesk } from "../DraftDesk";
import { WhereShown } from "./WhereShown";

/**
 * The field keeps its name from `StudioWorkspace`, so the parent can spread its workspace straight
 * into the props.
 */
interface ReviewProps extends Pick<StudioWorkspace, "submissions"> {
  desk: DraftDesk;
  actions: Actions;
  stationId: string;
}

/** What became of the designs that the creator has handed in. */
export function Review({ submissions, desk, actions, stationId }: ReviewProps) {
  const { t } = useI18n();
  return (
    <div className="studio-review">
      <HudButton disabled={actions.isBusy} onPress={() => actions.run(() => desk.refresh())}>
        {t("studio.refresh", {}, "Refresh review status")}
      </HudButton>
      {submissions.length === 0 && (
        <p>{t("studio.noSubmissions", {}, "Your submissions will appear here.")}</p>
      )}
      <ul className="studio-cards">
        {submissions.map((submission) => (
          <Submission
            key={submission.id}
            submission={submission}
            desk={desk}
            actions={actions}
            stationId={stationId}
          />
        ))}
      </ul>
    </div>
  );
}

/**
 * The status decides on the buttons: a submitted design can be withdrawn, an approved one
 * published or withdrawn, and a published one with a product id taken out of the catalogue. With
 * any other status the card has no buttons, only its label and any feedback.
 */
function Submission({
  submission,
  desk,
  actions,
  stationId,
}: Omit<ReviewProps, "submissions"> & { submission: StudioSubmissionRecord }) {
  const { t } = useI18n();
  // `productId` is set only on some records. The check for it below also lets the type checker
  // accept it as the argument of `withdrawStudioProduct`.
  const { id, revision, status, feedback, productId, design } = submission;
  // An older revision has made room for a newer one.
  const isInCatalogue = status === "published" && productId !== undefined;
  // Once a design is published, the button that withdraws it comes where one pressed.
  const isBusy = useUntilSeen(actions.isBusy);
  // Builds a press handler and sends nothing yet, as `act` itself is called during rendering.
  // `news` is what the action resolves to; withdrawing a submission passes none and resolves to
  // undefined.
  const act = (call: () => Promise<unknown>, news?: string) => () =>
    actions.run(async () => {
      // If the request fails, the error goes on to `actions.run`, and neither the refresh nor the
      // news follows.
      await call();
      // Waits for the request to finish, since a refresh sent alongside it could still bring the
      // old status. The news comes last, when the refresh has succeeded too.
      await desk.refresh();
      return news;
    });
  return (
    <li className="studio-card">
      <h3>
        <PlayerText>{design.title.trim() || t("studio.untitled", {}, "Untitled design")}</PlayerText>
      </h3>
      <p>
        {t("studio.revision", { number: revision }, "Revision {{number}}")} · {statusLabel(t, status)}
      </p>
      {feedback && <p className="studio-feedback">{feedback}</p>}
      {(status === "approved" || isInCatalogue) && <WhereShown targetId={design.targetId} />}
      <div className="studio-buttons">
        {status === "approved" && (
          <HudButton
            look="primary"
            disabled={isBusy}
            onPress={act(() => publishStudioSubmission(stationId, id), "Approved design published.")}
          >
            {t("studio.publish", {}, "Publish this revision")}
          </HudButton>
        )}
        {(status === "submitted" || status === "approved") && (
          <HudButton disabled={isBusy} onPress={act(() => withdrawStudioSubmission(stationId, id))}>
            {t("studio.withdrawSubmission", {}, "Withdraw submission")}
          </HudButton>
        )}
        {isInCatalogue && (
          <HudButton
            disabled={isBusy}
            onPress={act(
              () => withdrawStudioProduct(stationId, productId),
              "Design withdrawn from the catalogue.",
            )}
          >
            {t("studio.withdrawProduct", {}, "Withdraw product")}
          </HudButton>
        )}
      </div>
    </li>
  );
}

function statusLabel(t: Translate, status: StudioSubmissionStatus): string {
  // The record is typed over the whole status union, so a status added to the protocol won't
  // compile until it has a label here. The keys are the protocol's own spelling:
  // `changes_requested` gives "Changes requested".
  const labels: Readonly<Record<StudioSubmissionStatus, string>> = {
    submitted: t("studio.submitted", {}, "Awaiting review"),
    approved: t("studio.approved", {}, "Approved"),
    changes_requested: t("studio.changesRequested", {}, "Changes requested"),
    rejected: t("studio.rejected", {}, "Rejected"),
    withdrawn: t("studio.withdrawn", {}, "Withdrawn"),
    published: t("studio.published", {}, "Published"),
  };
  return labels[status];
}
