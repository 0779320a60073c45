/*
 * Shows the design that an object wears, the people credited for it and the controls for changing
 * the design, all from one result of `useCredits`. What the picker saves goes into `save`, so all
 * three parts change at once and do not wait for the next poll.
 */
import type { CraftCredit } from "@brindova/protocol/rest/credits";
import { useI18n } from "../i18n";
import { GameIcon } from "../ui/GameIcon";
import { ItemArt } from "../ui/ItemArt";
import { StatusLine } from "../ui/StatusLine";
import { CreatorMarkPicker } from "./CreatorMarkPicker";
import { CreatorMarkView } from "./CreatorMarkView";
import { useCreditRoleLabels } from "./roles";
import { useCredits } from "./useCredits";
import "./credits.css";

interface MakerCreditsProps {
  objectId: string;
  /** From the screen around it. */
  notice?: string;
}

/** Who designed, prepared and fitted a work, and the design that it wears. */
export function MakerCredits({ objectId, notice }: MakerCreditsProps) {
  const { t } = useI18n();
  const { result, error, save } = useCredits(objectId);
  // Product and version form the key of the view, so another edition starts with a fresh view
  // instead of showing the old design while it loads. The picker is keyed by the object, which
  // drops a pick made for another one.
  const mark = result?.mark;
  return (
    <section aria-label={t("project.credits", {}, "Maker credits")} className="credits">
      {notice && <StatusLine>{notice}</StatusLine>}
      {mark && <CreatorMarkView key={`${mark.productId} ${mark.version}`} mark={mark} />}
      {error && <StatusLine tone="bad">{error}</StatusLine>}
      {!error && !result && <StatusLine>{t("project.creditsLoading", {}, "Opening credits…")}</StatusLine>}
      {result && <CreditList credits={result.credits} />}
      {result && <CreatorMarkPicker key={objectId} objectId={objectId} result={result} onSaved={save} />}
    </section>
  );
}

function CreditList({ credits }: { credits: readonly CraftCredit[] }) {
  const { t } = useI18n();
  const roles = useCreditRoleLabels();
  // An empty list is a valid answer, not a failure, and gets its own text.
  if (credits.length === 0) {
    return <p>{t("project.noCredits", {}, "No names shared for this work.")}</p>;
  }
  return (
    <ul className="credit-list">
      {credits.map(({ kind, name, itemId }, index) => (
        <li key={index}>
          {itemId ? <ItemArt itemId={itemId} size={30} /> : <GameIcon name="build" />}
          <span>
            <small>{roles[kind]}</small>
            <bdi>{name}</bdi>
          </span>
        </li>
      ))}
    </ul>
  );
}
