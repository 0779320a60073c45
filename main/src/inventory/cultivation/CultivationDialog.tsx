/*
 * Opens the side dialog for a place of cultivation and picks its content from the structure. A
 * structure with a grade gets a choice of work and shows the matching panel, while one without
 * goes to the bed view. The only state held here is the chosen tab; profile and structure come in
 * as props, and actions go out through onAction. The upgrade tab exists only while the structure
 * carries upgrade data.
 */
import { CULTIVATION_GRADE_PARTS, CULTIVATION_TABS, PLANTER_BED_INPUTS } from "@brindova/content/cultivation";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { CultivationBedWork } from "./CultivationBedWork";
import { CultivationJournal } from "./CultivationJournal";
import { CultivationKitPanel } from "./CultivationKitPanel";
import { CultivationLessons } from "./CultivationLessons";
import { FlowerGrowForm } from "./FlowerGrowForm";
import { HybridBreeding } from "./HybridBreeding";
import { Inputs, MissingGoods } from "./MissingGoods";
import { type CultivationProps, stationTitle } from "./station";
import "./cultivation.css";

/**
 * Taken from the content table, so its keys are both the choices in the picker and the cases in
 * BenchWork.
 */
type Tab = keyof typeof CULTIVATION_TABS;

/** Every place where flowers and reeds are grown: a bench, a greenhouse, or a bed. */
export function CultivationDialog(props: CultivationProps) {
  const { profile, structure, onClose } = props;
  const { t, locale } = useI18n();
  const { cultivation = {} } = structure;
  const { grade, technique } = cultivation;
  const [wish, choose] = useState<Tab>("prepare");
  // The wish is kept as chosen and corrected on render. If the upgrade data goes away while that
  // tab is open, the preparing view shows instead of a tab that is no longer among the options,
  // and the upgrade comes back if the data does.
  const tab = wish === "upgrade" && !cultivation.upgrade ? "prepare" : wish;
  const tabs = (Object.entries(CULTIVATION_TABS) as [Tab, string][]).filter(
    ([id]) => id !== "upgrade" || cultivation.upgrade,
  );
  // The journal is left out wherever the flower form is shown: on the grow tab of a graded
  // structure, and at a bed that is not for reeds. A reed bed has it below its steps.
  const hasJournal = grade ? tab !== "grow" : technique === "reed";
  return (
    <Dialog
      title={stationTitle(t, cultivation)}
      shape="side"
      className="cultivation-shelf"
      onClose={onClose}
      headButtons={grade && <span className="tag">{t("garden.grade", { grade }, "Grade {{grade}}")}</span>}
    >
      {grade ? (
        <>
          <PickField
            label={t("garden.work", {}, "Cultivation work")}
            options={tabs.map(([id, label]) => ({ id, label: told(locale, label) }))}
            picked={tab}
            pick={(id) => choose(id as Tab)}
          />
          <BenchWork {...props} tab={tab} />
        </>
      ) : (
        <CultivationBedWork {...props} />
      )}
      {hasJournal && <CultivationJournal profile={profile} />}
    </Dialog>
  );
}

/**
 * The tab is taken off before the rest is handed on, so the panels receive plain station props.
 * Preparing beds has no case of its own and is reached through the default.
 */
function BenchWork({ tab, ...props }: CultivationProps & { tab: Tab }) {
  switch (tab) {
    case "lessons":
      return <CultivationLessons {...props} />;
    case "grow":
      return <FlowerGrowForm {...props} />;
    case "breed":
      return <HybridBreeding {...props} />;
    case "upgrade":
      return <GradeUpgrade {...props} />;
    default:
      return <Beds {...props} />;
  }
}

function Beds(props: CultivationProps) {
  const { profile, pending, onAction } = props;
  const { t } = useI18n();
  // Knowing the reed lesson adds the second button and makes MissingGoods look at the reed inputs.
  // The list above it stays that of a flower bed, and the reed button's own label names the extra
  // Reedbinding.
  const knowsReeds = profile.lessons.includes("reed");
  return (
    <>
      <Inputs of={PLANTER_BED_INPUTS.flowers} />
      <MissingGoods {...props} inputs={PLANTER_BED_INPUTS[knowsReeds ? "reed" : "flowers"]} />
      <div className="item-actions">
        <HudButton
          look="primary"
          pending={pending}
          onPress={() => onAction({ action: "prepare", choice: "flowers" })}
        >
          {t("garden.prepareBed", {}, "Prepare Planter Bed")}
        </HudButton>
        {knowsReeds && (
          <HudButton pending={pending} onPress={() => onAction({ action: "prepare", choice: "reed" })}>
            {t("garden.prepareReeds", {}, "Prepare Reed Bed (+1 Reedbinding)")}
          </HudButton>
        )}
      </div>
      <small>{t("garden.install", {}, "Install a prepared bed through Build with 2 Reedfiber.")}</small>
      <CultivationKitPanel {...props} />
    </>
  );
}

/** Many give towards the next grade of a greenhouse. */
function GradeUpgrade({ profile, structure, pending, onAction }: CultivationProps) {
  const { t } = useI18n();
  // A missing grade counts as 1, which keeps the contribution buttons on view, as they are hidden
  // from grade 3 on.
  const { grade = 1, upgrade } = structure.cultivation ?? {};
  // BenchWork chooses this panel by tab alone, so the data is checked here again before it is
  // taken apart.
  if (!upgrade) return null;
  const { beds, lenspanes, contributors } = upgrade;
  const needs = CULTIVATION_GRADE_PARTS;
  // The player doesn't choose which bed to give: it is the first in the profile, of whatever
  // technique. With an empty list it is undefined and the button is disabled, which keeps the
  // press from reading an id that isn't there.
  const bed = profile.beds[0];
  return (
    <>
      <p>
        {t(
          "garden.upgradeParts",
          { beds: `${beds}/${needs.planterBeds}`, panes: `${lenspanes}/${needs.lenspanes}` },
          "{{beds}} Planter Beds · {{panes}} Lenspane",
        )}
      </p>
      <p>
        {t(
          "garden.contributors",
          { count: contributors },
          contributors === 1 ? "{{count}} contributor" : "{{count}} contributors",
        )}
        {structure.publicTrust && ` · ${t("garden.trust", {}, "Protected by Public Trust")}`}
      </p>
      <small>
        {t("garden.gradeHelps", {}, "The higher its grade, the more material skilled gardeners save here.")}
      </small>
      {grade < 3 && (
        <div className="item-actions">
          <HudButton
            pending={pending}
            disabled={!bed || beds >= needs.planterBeds}
            onPress={() => onAction({ action: "upgrade", choice: "bed", item_id: bed.id })}
          >
            {t("garden.giveBed", {}, "Contribute 1 Planter Bed")}
          </HudButton>
          <HudButton
            pending={pending}
            disabled={lenspanes >= needs.lenspanes}
            onPress={() => onAction({ action: "upgrade", choice: "lenspane" })}
          >
            {t("garden.givePane", {}, "Contribute 1 Lenspane")}
          </HudButton>
        </div>
      )}
    </>
  );
}
