/*
 * Lets a player pick one of the learned scrolls and copy it for materials and stamina.
 * ScrollCopying resolves the learned ids to definitions and passes the picked scroll to
 * StaminaLine and CopyButton, the latter holding the checks that can refuse the copy. Unlike in
 * the commissions, what boughtAmong finds does not stop the work here; it only adds a note beneath
 * the button.
 */
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { isScrollId } from "@brindova/content/scrolls/knowledge";
import type { ScrollDefinition } from "@brindova/content/scrolls/types";
import { useI18n } from "../../../i18n";
import { nameOfItem } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";
import { PickField, usePick } from "../../../ui/choices";
import { HudButton } from "../../../ui/HudButton";
import type { CraftWork } from "../CraftingTab";
import { CraftMaterialsLine } from "../CraftMaterialsLine";
import { blockerOf, boughtAmong, ownedCount } from "../workplace";

/** Copies of what one has studied, for others to learn. */
export function ScrollCopying(props: CraftWork) {
  const { knowledge, onScribeScroll } = props;
  const { t } = useI18n();
  // Ids that isScrollId rejects are dropped first, so that the lookup is made only for ids it
  // accepts.
  const learned = knowledge.learnedScrollIds.filter(isScrollId).map((id) => SCROLLS_BY_ID[id]);
  const [scroll, pick] = usePick(learned);
  if (!scroll || !onScribeScroll) {
    return (
      <p>{t("craft.studyScrollFirst", {}, "Study a scroll from your Inventory before copying it here.")}</p>
    );
  }
  const inputs = scroll.scribeCost.materials.map(({ itemId, quantity }) => ({ itemId, needed: quantity }));
  return (
    <>
      <PickField
        label={t("craft.learnedScroll", {}, "Learned scroll")}
        options={learned.map(({ id }) => ({ id, label: nameOfItem(t, id) }))}
        picked={scroll.id}
        pick={pick}
      />
      <StaminaLine {...props} scroll={scroll} />
      <CraftMaterialsLine {...props} inputs={inputs} />
      <CopyButton {...props} scroll={scroll} inputs={inputs} copy={() => onScribeScroll(scroll.id)} />
      {boughtAmong(props, inputs) && (
        <small className="loss">{t("craft.quoteBound", {}, "The result stays bound to you.")}</small>
      )}
    </>
  );
}

type OneScroll = CraftWork & { scroll: ScrollDefinition };

function StaminaLine({ scroll, stamina, scribingStaminaCosts = {} }: OneScroll) {
  const { t } = useI18n();
  // Undefined means the cost is not known yet, so a cost of 0 still shows as a real price.
  const cost = scribingStaminaCosts[scroll.id];
  return (
    <p>
      {cost === undefined
        ? t("craft.checkingStamina", {}, "Checking stamina cost…")
        : t("draft.stamina", { cost, have: stamina ?? "…" }, "{{cost}} Stamina · {{have}} available")}{" "}
      · +{scroll.scribeCost.xpReward} XP
    </p>
  );
}

interface CopyButtonProps extends OneScroll {
  inputs: readonly { itemId: string; needed: number }[];
  copy(): void;
}

function CopyButton({ scroll, inputs, copy, ...props }: CopyButtonProps) {
  const { stamina, scribingStaminaCosts = {}, pending } = props;
  const { t, locale } = useI18n();
  const { id, minLevel } = scroll;
  const cost = scribingStaminaCosts[id];
  // Shaped like a recipe so that blockerOf can judge it. The scroll being copied is also the one
  // required, and inputs stay empty because isShort counts the materials with a message of its
  // own.
  const work = { id, minLevel, requiredMachine: "MACHINE_DRAFTING", requiredScrollId: id, inputs: [] };
  const isShort = inputs.some(({ itemId, needed }) => ownedCount(props, itemId) < needed);
  // The first reason found wins and becomes the label, so a cost still being checked shows only
  // when neither a blocker nor missing materials refuse.
  const refusal = () => {
    const blocker = blockerOf(props, work);
    if (blocker) return told(locale, blocker);
    if (isShort) return t("craft.needInkFiber", {}, "Need Ink & Fiber");
    if (cost === undefined || stamina === undefined) {
      return t("craft.checkingStamina", {}, "Checking stamina cost…");
    }
    // Both numbers are known from here on. With a cost of 12, a stamina of 11 is refused and 12 is
    // enough.
    return stamina < cost ? t("craft.needStamina", { cost }, "Need {{cost}} Stamina") : undefined;
  };
  const refused = refusal();
  return (
    <HudButton look="primary" pending={pending} disabled={Boolean(refused)} onPress={copy}>
      {refused ?? t("craft.scribeCopy", {}, "Scribe Scroll Copy")}
    </HudButton>
  );
}
