/*
 * Lets a player try styles and finishes on one house and order the chosen look. The draft lives in
 * the dialog and is copied into the shared scene model at each change, while the saved look comes
 * from the game state. An order carries the saved revision, and the dialog then waits until the
 * game state brings back that same look under a higher revision before it asks the store to close
 * it. If the saved look changes in another way meanwhile, the draft counts as stale and both
 * buttons are locked.
 */
import {
  defaultHouseAppearance,
  HOUSE_FINISH_SWATCHES,
  HOUSE_FINISHES,
  HOUSE_STYLE_LABELS,
  HOUSE_STYLES,
  type HouseAppearance,
} from "@brindova/content/house-styles";
import { type ReactNode, useEffect, useId, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { order } from "../manage/link";
import { buildingById } from "../manage/management";
import "./exterior.css";

interface HouseExteriorProps {
  houseId: string;
  close(): void;
}

/** How a house looks from outside. */
export default function HouseExterior({ houseId, close }: HouseExteriorProps) {
  // A house that is gone, or has no appearance, shows nothing. The key below gives another house a
  // fresh dialog, so no draft passes from one to the next.
  const saved = buildingById(useGame(), houseId)?.houseAppearance;
  return saved && <ExteriorDialog key={houseId} houseId={houseId} saved={saved} close={close} />;
}

/**
 * Leaves the revision out: two looks can be equal although one was saved later.
 */
const isSameLook = (a: HouseAppearance, b: HouseAppearance) => a.style === b.style && a.finish === b.finish;

/** Every choice shows on the house in the world at once. It costs nothing, and counts when it is applied. */
function ExteriorDialog({ houseId: id, saved, close }: HouseExteriorProps & { saved: HouseAppearance }) {
  const shell = useShellServices();
  const { model, store } = shell;
  const { t } = useI18n();
  const pending = usePending();
  // Keeps the revision it started from, also through the choices, which spread the old draft. The
  // default look has to take over the saved revision by hand, or it would be stale at once.
  const [draft, setDraft] = useState(saved);
  const [submitted, setSubmitted] = useState<HouseAppearance | null>(null);
  // With a draft of revision 4 submitted, a saved look of revision 5 with the same style and
  // finish means that the order went through. Revision 5 with another finish does not, and makes
  // the draft stale.
  const isSaved = submitted !== null && saved.revision > submitted.revision && isSameLook(saved, submitted);
  const isStale = draft.revision !== saved.revision && !isSaved;
  const title = t("exterior.title", {}, "House exterior");

  useEffect(() => {
    // The cleanup runs before each new draft as well as on closing, so the model never keeps a
    // preview after the dialog is gone.
    model.houseAppearancePreview = { id, appearance: draft };
    return () => {
      model.houseAppearancePreview = undefined;
    };
  }, [model, id, draft]);
  useEffect(() => {
    if (isSaved) store.set({ styledHouse: null });
  }, [store, isSaved]);

  const apply = () => {
    const { style, finish } = draft;
    const wish = { structure_id: id, revision: saved.revision, style, finish };
    // Remembered only if the order was sent. Otherwise an equal look saved later would close the
    // dialog for an order that never left.
    if (order(shell, "HOUSE_APPEARANCE_SET", wish)) setSubmitted(draft);
  };
  return (
    <Dialog
      title={title}
      shape="side"
      className="house-exterior"
      onClose={close}
      actions={
        <>
          <HudButton
            disabled={isStale}
            onPress={() => setDraft({ ...defaultHouseAppearance(id), revision: saved.revision })}
          >
            {t("exterior.default", {}, "Preview default")}
          </HudButton>
          <HudButton
            look="primary"
            pending={pending}
            disabled={isStale || isSameLook(draft, saved)}
            onPress={apply}
          >
            {t("exterior.apply", {}, "Apply free style")}
          </HudButton>
        </>
      }
    >
      <StatusLine>{isStale && t("exterior.stale", {}, "Saved style changed. Reopen this menu.")}</StatusLine>
      <Choice
        title={t("exterior.architecture", {}, "Architecture")}
        values={HOUSE_STYLES}
        chosen={draft.style}
        disabled={pending}
        choose={(style) => setDraft({ ...draft, style })}
        show={(style) => t(`exterior.${style}`, {}, HOUSE_STYLE_LABELS[style])}
      />
      <Choice
        title={t("exterior.trim", {}, "Painted trim")}
        values={HOUSE_FINISHES}
        chosen={draft.finish}
        disabled={pending}
        choose={(finish) => setDraft({ ...draft, finish })}
        show={(finish) => (
          <>
            <i className="trim-swatch" style={{ background: HOUSE_FINISH_SWATCHES[finish].color }} />
            {t(`exterior.${finish}`, {}, HOUSE_FINISH_SWATCHES[finish].label)}
          </>
        )}
      />
    </Dialog>
  );
}

interface ChoiceProps<Value extends string> {
  title: string;
  values: readonly Value[];
  chosen: Value;
  disabled: boolean;
  choose(value: Value): void;
  show(value: Value): ReactNode;
}

function Choice<Value extends string>(props: ChoiceProps<Value>) {
  const { title, values, chosen, disabled, choose, show } = props;
  // Groups the radio buttons of one Choice. With a shared name, picking a trim would clear the
  // architecture.
  const name = useId();
  return (
    <fieldset className="exterior-choice" disabled={disabled}>
      <legend>{title}</legend>
      {values.map((value) => (
        <label key={value}>
          <input type="radio" name={name} checked={value === chosen} onChange={() => choose(value)} />
          {show(value)}
        </label>
      ))}
    </fieldset>
  );
}
