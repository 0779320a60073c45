/*
 * Lays out the editing view: the draft bar, the preview that can be painted on, the colours, the
 * textures and the descriptive fields. Fields and brush change the design through `desk.edit`, and
 * the result comes back down as `history.present`. Loading and saving go through `actions.run`,
 * whose busy flag locks the buttons, while edits, undo and redo call the desk directly. Undo can
 * be reached by button and by key, and both test the same past and future lists.
 */
import type { StudioDesign } from "@brindova/content/studio/design";
import { type ReactNode, useEffect } from "react";
import { useI18n } from "../../i18n";
import { keyName } from "../../scene/keybindings/printed";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import type { Actions } from "../../ui/useActions";
import type { DraftDesk } from "../DraftDesk";
import { exportStudioDesign } from "../export-design";
import { StudioObjectPreview } from "../StudioObjectPreview";
import type { StudioDraftEditor } from "../useStudioDraft";
import { ColorField } from "./ColorField";
import { DesignFields } from "./DesignFields";
import { PreviewControls, type PreviewSettings } from "./PreviewControls";
import { useBrush, withDab } from "./painting";
import { Textures } from "./Textures";

interface EditorProps {
  draft: StudioDraftEditor;
  actions: Actions;
  preview: PreviewSettings;
  isConnected: boolean;
  /** What follows the design's own fields. */
  children?: ReactNode;
}

/** One design, and the object that wears it. */
export function Editor({ draft, actions, preview, isConnected, children }: EditorProps) {
  const { t } = useI18n();
  const { desk, history } = draft;
  const design = history.present;
  // Merges into the design that the desk hands over, not into the one this render closed over. The
  // merge is shallow: whoever changes `tags` or `textures` has to pass the whole new list.
  const edit = (change: Partial<StudioDesign>) => desk.edit((present) => ({ ...present, ...change }));
  // `as const` keeps the names as literal keys, so that `design[name]` and the computed key in
  // `pick` stay tied to the three colour fields.
  const colors = [
    ["primaryColor", t("studio.primary", {}, "Primary")],
    ["accentColor", t("studio.accent", {}, "Accent")],
    ["trimColor", t("studio.trim", {}, "Trim")],
  ] as const;
  // Turning back and painting happen in the same press, and the light is kept: at 90 degrees by
  // night, a dab leaves `{ night: true, angle: 0 }`.
  const brush = useBrush((place) => {
    // Dabs lie on the front.
    if (preview.lighting.angle !== 0) preview.setLighting({ ...preview.lighting, angle: 0 });
    desk.edit((present) => withDab(present, place));
  });
  useUndoKeys(desk);
  return (
    <div className="studio-editor">
      <DraftBar draft={draft} actions={actions} isConnected={isConnected} />
      <section className="studio-stage">
        <StudioObjectPreview design={design} {...preview.lighting} brush={brush} />
        <small>{t("studio.paintHint", {}, "Press on the object to paint on it in the accent colour.")}</small>
        <PreviewControls {...preview}>
          <HudButton disabled={history.past.length === 0} onPress={() => desk.undo()}>
            {t("studio.undo", {}, "Undo")}
          </HudButton>
          <HudButton disabled={history.future.length === 0} onPress={() => desk.redo()}>
            {t("studio.redo", {}, "Redo")}
          </HudButton>
        </PreviewControls>
        <div className="studio-colors">
          {colors.map(([name, label]) => (
            <ColorField
              key={name}
              label={label}
              value={design[name]}
              pick={(color) => edit({ [name]: color })}
            />
          ))}
        </div>
      </section>
      <section className="studio-fields">
        <Textures design={design} actions={actions} edit={edit} upload={(file) => desk.upload(file)} />
        <DesignFields design={design} edit={edit} isConnected={isConnected} />
        {children}
      </section>
    </div>
  );
}

/** Left to the browser, Ctrl+Z after a dab would take back words in a field that one has left, and not the dab. */
function useUndoKeys(desk: DraftDesk): void {
  // The handler reads `desk.state` at the moment of the key press, so the listener needs replacing
  // only when the desk itself changes, not after each edit.
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      // Shift is left open here, since it chooses between undo and redo below. Alt is ruled out
      // because Windows reports AltGr as Ctrl+Alt.
      const isUndo = (event.ctrlKey || event.metaKey) && !event.altKey && keyName(event) === "z";
      // Has to come before `preventDefault`, or the browser's own undo would be lost inside text
      // fields.
      if (!isUndo || isTyping(event.target)) return;
      // Also done when there is nothing to undo or redo; otherwise the browser would fall back on
      // its own undo.
      event.preventDefault();
      const { past, future } = desk.state.history;
      // Shift is tested again in the second branch: without that, Ctrl+Shift+Z with an empty
      // future would fall through and undo a step.
      if (event.shiftKey && future.length > 0) desk.redo();
      else if (!event.shiftKey && past.length > 0) desk.undo();
    };
    window.addEventListener("keydown", press);
    return () => window.removeEventListener("keydown", press);
  }, [desk]);
}

/** Ticks and colours have no words to take back. */
function isTyping(target: EventTarget | null): boolean {
  // `selectionStart` is null on checkbox, colour and file inputs and a number on text inputs and
  // text areas. So Ctrl+Z right after ticking a style tag goes to the desk, but in the title it
  // stays with the browser.
  const isField = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;
  return isField && target.selectionStart !== null;
}

/** Which draft lies on the desk, and where it goes. */
function DraftBar({ draft, actions, isConnected }: Pick<EditorProps, "draft" | "actions" | "isConnected">) {
  const { t } = useI18n();
  // The empty id stands for the "New draft" entry below. Picking that entry finds no draft, so
  // `loadDraft` is called with undefined.
  const { desk, conflict, workspace, activeId = "" } = draft;
  // A conflict locks the picker and the save button. The two buttons in the alert look at `isBusy`
  // alone, since they are the way out of the conflict.
  const isLocked = actions.isBusy || conflict !== null;
  const untitled = t("studio.untitled", {}, "Untitled design");
  // A title of nothing but spaces trims to an empty string and gets the untitled label too.
  const drafts = workspace.drafts.map(({ id, design }) => ({ id, label: design.title.trim() || untitled }));
  return (
    <header className="studio-drafts">
      {isConnected && (
        <PickField
          label={t("studio.draft", {}, "Draft")}
          options={[{ id: "", label: t("studio.newDraft", {}, "New draft") }, ...drafts]}
          picked={activeId}
          disabled={isLocked}
          pick={(id) =>
            actions.run(() => desk.loadDraft(workspace.drafts.find((candidate) => candidate.id === id)))
          }
        />
      )}
      <div className="studio-buttons">
        <HudButton look="primary" disabled={isLocked} onPress={() => actions.run(() => desk.committedSave())}>
          {t("studio.saveDraft", {}, "Save draft")}
        </HudButton>
        <HudButton
          onPress={() => {
            // Takes the design as it stands on the desk, unsaved edits included, and stays
            // available during a conflict or a running action.
            exportStudioDesign(draft.history.present);
            actions.setStatus("Your design was exported.");
          }}
        >
          {t("studio.exportDesign", {}, "Export design")}
        </HudButton>
      </div>
      {conflict && (
        <div role="alert" className="studio-conflict">
          <p>
            {t(
              "studio.conflict",
              { number: conflict.revision },
              "Revision {{number}} was saved in another session.",
            )}
          </p>
          <div className="studio-buttons">
            <HudButton disabled={actions.isBusy} onPress={() => actions.run(() => desk.loadDraft(conflict))}>
              {t("studio.reload", {}, "Reload saved draft")}
            </HudButton>
            <HudButton disabled={actions.isBusy} onPress={() => actions.run(() => desk.saveCopy())}>
              {t("studio.copy", {}, "Save as a separate copy")}
            </HudButton>
          </div>
        </div>
      )}
    </header>
  );
}
