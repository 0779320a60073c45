/*
 * Renders the choices for a refit from the game state and the wishes, holding no state of its own:
 * each pick goes up through `change` as a partial set of wishes and comes back with the next
 * render. The top field selects a fitting or the free second place. Below it stands Branches while
 * a branch is wished for an existing fitting, and Families otherwise. The fields show the same
 * fallbacks that the shelf uses for its plan, so the two have to stay in step.
 */
import {
  HEART_BRANCHES,
  HEART_FAMILIES,
  HEART_PRIMARY_COMPONENT,
  HEART_WORKS,
  type HeartBranch,
  type HeartFamily,
} from "@brindova/content/heart-works";
import { useGame } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { heartName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { POWER_FAMILY_ICONS } from "../powers";
import {
  branchGoal,
  componentChoices,
  flowerBedOptions,
  type HomeWork,
  partName,
  specialists,
  workLabel,
} from "./plan";

/** What the player has chosen so far. What is not chosen falls back to the first that there is. */
export interface Wishes {
  /** Nothing for a further fitting. */
  fittingId?: string;
  /** Nothing for taking a fitting away. */
  family?: HeartFamily;
  /** Only while a fitting is given another branch. */
  branch?: HeartBranch;
  /**
   * What is used up to leave the base: the id of a part or of a flower bed, depending on the
   * family.
   */
  specialistId?: string;
  /** By the place of the component. */
  parts: Readonly<Record<number, string>>;
  bedId?: string;
}

interface PlanViewProps {
  wishes: Wishes;
  change(next: Partial<Wishes>): void;
}

/**
 * The keys are spelled out as undefined because `change` merges: leaving them out would keep the
 * old branch and specialist.
 */
const NO_BRANCH = { branch: undefined, specialistId: undefined };

/** In the place of a list that is empty. */
function orNone(t: Translate, options: { id: string; label: string }[]) {
  return options.length > 0 ? options : [{ id: "", label: t("refit.noneReady", {}, "None ready") }];
}

export function PlanView({ wishes, change }: PlanViewProps) {
  const { t } = useI18n();
  const { homeWorks = [] } = useGame().you;
  const { fittingId, branch } = wishes;
  const fitting = homeWorks.find(({ id }) => id === fittingId);
  const installed = homeWorks.map((work) => ({ id: work.id, label: workLabel(t, work) }));
  // The further place is offered only while there are fewer than two fittings. Its empty id
  // becomes an undefined `fittingId` when picked, which makes the next plan an addition and not a
  // replacement.
  const second =
    homeWorks.length < 2 ? [{ id: "", label: t("refit.addSecond", {}, "Add a second fitting") }] : [];
  // The branch to open with differs from the current one: base and depth open on breadth, breadth
  // opens on depth. The preview button is therefore not idle at once.
  const specialise = fitting?.branch === "breadth" ? "depth" : "breadth";
  return (
    <>
      <PickField
        label={t("refit.installed", {}, "Installed")}
        options={[...installed, ...second]}
        picked={fitting?.id ?? ""}
        pick={(id) => change({ fittingId: id || undefined, ...NO_BRANCH })}
      />
      {fitting && (
        <HudButton onPress={() => change({ ...NO_BRANCH, branch: branch ? undefined : specialise })}>
          {branch ? t("refit.changeFamily", {}, "Change family") : t("refit.specialise", {}, "Specialise")}
        </HudButton>
      )}
      {fitting && branch ? (
        <Branches wishes={wishes} change={change} fitting={fitting} branch={branch} />
      ) : (
        <Families wishes={wishes} change={change} fitting={fitting} />
      )}
    </>
  );
}

function Branches({
  wishes,
  change,
  fitting,
  branch,
}: PlanViewProps & { fitting: HomeWork; branch: HeartBranch }) {
  const { t } = useI18n();
  const { you } = useGame();
  const { family } = fitting;
  const item = HEART_PRIMARY_COMPONENT[family];
  const ready = specialists(t, family, you);
  // Only the step from base to another branch asks for a specialist; between breadth and depth, or
  // back to base, no field is shown. branchPlan applies the same condition, so the two have to
  // change together.
  const isLeaving = fitting.branch === "base" && branch !== "base";
  const names = {
    base: t("refit.base", {}, "Base"),
    breadth: t("refit.breadth", {}, "Breadth"),
    depth: t("refit.depth", {}, "Depth"),
  };
  return (
    <>
      <fieldset className="refit-choices" aria-label={t("refit.branch", {}, "Branch")}>
        {HEART_BRANCHES.map((one) => (
          <HudButton
            key={one}
            pressed={one === branch}
            onPress={() => change({ branch: one, specialistId: undefined })}
          >
            {names[one]}
          </HudButton>
        ))}
      </fieldset>
      <p>{branchGoal(t, family, branch)}</p>
      {isLeaving && (
        <PickField
          label={
            item === "PLANTER_BED" ? (
              t("refit.planterBed", {}, "Planter Bed")
            ) : (
              <>
                <ItemArt itemId={item} size={22} /> {nameOfItem(t, item)}
              </>
            )
          }
          options={orNone(t, ready)}
          picked={(ready.find(({ id }) => id === wishes.specialistId) ?? ready.at(0))?.id}
          pick={(specialistId) => change({ specialistId })}
        />
      )}
    </>
  );
}

/**
 * Picks the family of a new fitting and its materials. Families already in the house are disabled,
 * the one being replaced included.
 */
function Families({ wishes, change, fitting }: PlanViewProps & { fitting: HomeWork | undefined }) {
  const { t } = useI18n();
  const { you } = useGame();
  const { homeWorks = [], homeRefitParts = [] } = you;
  const { family } = wishes;
  // `parts` is keyed by the place in the family's component list, so old picks would be read
  // against the components of another family if they were kept.
  const choose = (next: HeartFamily | undefined) => change({ family: next, parts: {}, bedId: undefined });
  // The same condition under which the shelf can build a plan for removal.
  const canRemove = homeWorks.length === 2 && fitting !== undefined;
  const choices = family ? componentChoices(family, homeRefitParts, wishes.parts) : [];
  const { planter, reedbinding } = family ? HEART_WORKS[family] : {};
  const beds = flowerBedOptions(t, you);
  return (
    <>
      <fieldset className="refit-choices" aria-label={t("refit.newContribution", {}, "New contribution")}>
        <legend>{t("refit.newContribution", {}, "New contribution")}</legend>
        {HEART_FAMILIES.map((one) => (
          <HudButton
            key={one}
            icon={POWER_FAMILY_ICONS[one]}
            pressed={one === family}
            disabled={homeWorks.some((work) => work.family === one)}
            onPress={() => choose(one)}
          >
            {heartName(t, one)}
          </HudButton>
        ))}
        {canRemove && (
          <HudButton pressed={!family} onPress={() => choose(undefined)}>
            {t("guild.remove", {}, "Remove")}
          </HudButton>
        )}
      </fieldset>
      {choices.map(({ item, candidates, chosen }, index) => {
        // The label doubles as the React key, so equal items need a number to stay distinct. Two
        // Frames and one Lens Assembly would give "Frame 1", "Frame 2" and a Lens Assembly without
        // a number.
        const isSeveral = choices.filter((one) => one.item === item).length > 1;
        const position = choices.slice(0, index + 1).filter((one) => one.item === item).length;
        const label = `${nameOfItem(t, item)}${isSeveral ? ` ${position}` : ""}`;
        // The whole list goes to partName, not `candidates`, so a part keeps its number when an
        // earlier field has taken another.
        const options = candidates.map((part) => ({ id: part.id, label: partName(t, homeRefitParts, part) }));
        return (
          <PickField
            key={label}
            label={
              <>
                <ItemArt itemId={item} size={22} /> {label}
              </>
            }
            options={orNone(t, options)}
            picked={chosen?.id}
            pick={(id) => change({ parts: { ...wishes.parts, [index]: id } })}
          />
        );
      })}
      {planter && (
        <PickField
          label={t("refit.planterBed", {}, "Planter Bed")}
          options={orNone(t, beds)}
          picked={(beds.find(({ id }) => id === wishes.bedId) ?? beds.at(0))?.id}
          pick={(bedId) => change({ bedId })}
        />
      )}
      {reedbinding && <p>{t("refit.reedbinding", { count: reedbinding }, "{{count}}× Reedbinding")}</p>}
    </>
  );
}
