/*
 * Ties the studio together: it holds the draft, the action status, the lighting and the ticks, and
 * shows one view at a time. As this state lives above the views, it outlasts a switch between
 * them; the editor and the catalogue share the same lighting. Without a `stationId` there are no
 * tabs and no submission, so the view stays on the editor. Submitting runs from a save through the
 * request and a refresh to the review view.
 */
import { isPresentable } from "@brindova/content/studio/design";
import { STUDIO_TERMS_VERSION } from "@brindova/content/studio/limits";
import { memo, useEffect, useState } from "react";
import { useI18n } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { randomUuid } from "../../network/random";
import { submitStudioDraft } from "../../network/studioClient";
import { StatusLine } from "../../ui/StatusLine";
import { Tabs } from "../../ui/Tabs";
import { useActions } from "../../ui/useActions";
import { useStudioDraft } from "../useStudioDraft";
import { Catalogue } from "./Catalogue";
import { Editor } from "./Editor";
import type { Lighting } from "./PreviewControls";
import { NO_RIGHTS, PublicationRights, type Rights } from "./PublicationRights";
import { Review } from "./Review";
import { useCatalogue } from "./useCatalogue";
import "./studio.css";

/**
 * Serves as the fallback text for a failure and also as a marker: an effect below compares the
 * status with it, so both have to use this constant.
 */
const FAILED = "The Studio could not complete that action.";

type View = "edit" | "review" | "catalogue";

interface VisualStudioTabProps {
  creatorId: string;
  creatorName: string;
  /** Where the creator draws in the shared world. Without it this is a sketch pad that keeps to the device. */
  stationId?: string;
}

/** The creators' studio: one's own design, its way through the review, and what others have published. */
export function VisualStudioTab({ creatorId, creatorName, stationId }: VisualStudioTabProps) {
  const { t } = useI18n();
  const draft = useStudioDraft(creatorId, creatorName, stationId);
  const [view, setView] = useState<View>("edit");
  const [lighting, setLighting] = useState<Lighting>({ night: false, angle: 0 });
  const [rights, setRights] = useState<Rights>(NO_RIGHTS);
  const actions = useActions((failure) => messageOf(failure, FAILED));
  const catalogue = useCatalogue(view === "catalogue", actions);
  const { desk, history, conflict, dirty } = draft;
  const { status, setStatus: tell } = actions;
  // News of the last action would hide what becomes of the next edit.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each edit; saving one is none
  useEffect(() => {
    // `status` is left out of the dependencies on purpose: with it, each new message would be
    // wiped as soon as it appeared.
    if (status) tell("");
  }, [history.past]);
  // What the line was too bad for has gone through by itself.
  useEffect(() => {
    // The updater form sees the current message and removes just the general failure. "Revision 3
    // sent for review." would stay when the draft stops being dirty.
    if (!dirty) tell((news) => (news === FAILED ? "" : news));
  }, [dirty, tell]);

  // Runs inside `actions.run`. If a step throws, the later ones are skipped, so the view and the
  // ticks stay as they were.
  const submitForReview = async (station: string) => {
    // Saving comes first because the submission names a draft by id and revision, and doesn't
    // carry the design itself.
    const saved = await desk.committedSave();
    // Without a saved record there is no revision to name, so nothing is sent and the creator
    // stays in the editor.
    if (!saved) return;
    // The three confirmations are sent as constants, not read from `rights`. They hold because the
    // submit button stays disabled until all three boxes are ticked; another caller would have to
    // check that itself.
    await submitStudioDraft({
      stationId: station,
      draftId: saved.id,
      revision: saved.revision,
      requestId: randomUuid(),
      termsVersion: STUDIO_TERMS_VERSION,
      originalWork: true,
      rightsConfirmed: true,
      cosmeticOnlyConfirmed: true,
    });
    // Comes before the switch, so that the review opens with the refreshed list.
    await desk.refresh();
    setView("review");
    // The ticks applied to this revision; the next one has to be confirmed anew.
    setRights(NO_RIGHTS);
    return `Revision ${saved.revision} sent for review.`;
  };

  const show = (next: View) => {
    // Done at once, even when the review has yet to be refreshed.
    if (next !== "catalogue") catalogue.closePreview();
    if (next === "review") {
      // The tab changes only after the refresh has succeeded; if it fails, the current view stays.
      // The other two views open immediately and clear the status line.
      actions.run(async () => {
        await desk.refresh();
        setView("review");
      });
    } else {
      tell("");
      setView(next);
    }
  };

  const preview = { lighting, setLighting };
  return (
    <div className="studio">
      {stationId && (
        <Tabs
          label="Studio views"
          prefix="studio"
          panelId="studio-view"
          active={view}
          select={show}
          tabs={[
            { id: "edit", label: t("studio.editDraft", {}, "Edit draft") },
            { id: "review", label: t("studio.review", {}, "Review") },
            { id: "catalogue", label: t("studio.catalogue", {}, "Worldwide catalogue") },
          ]}
        />
      )}
      <StatusLine>{status || (view === "edit" ? draft.status : "")}</StatusLine>
      <div id="studio-view" {...(stationId && { role: "tabpanel", "aria-labelledby": `studio-tab-${view}` })}>
        {view === "edit" && draft.ready && (
          <Editor draft={draft} actions={actions} preview={preview} isConnected={stationId !== undefined}>
            {stationId && (
              <PublicationRights
                rights={rights}
                setRights={setRights}
                isPresentable={isPresentable(history.present)}
                isLocked={actions.isBusy || conflict !== null}
                submit={() => actions.run(() => submitForReview(stationId))}
              />
            )}
          </Editor>
        )}
        {view === "review" && stationId && (
          <Review desk={desk} actions={actions} stationId={stationId} {...draft.workspace} />
        )}
        {view === "catalogue" && (
          <Catalogue
            creatorId={creatorId}
            catalogue={catalogue}
            desk={desk}
            actions={actions}
            preview={preview}
            {...draft.workspace}
          />
        )}
      </div>
    </div>
  );
}

/** The game around it tells something new ten times a second; none of it is news here. */
export default memo(VisualStudioTab);
