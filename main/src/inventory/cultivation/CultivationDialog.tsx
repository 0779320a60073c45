import { CULTIVATION_GRADE_PARTS, CULTIVATION_TABS, PLANTER_BED_INPUTS } from "@brindova/content/cultivation";
import { useState } from "react";
import { PickField } from "../../ui/choices";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { CultivationBedWork } from "./CultivationBedWork";
import { CultivationJournal } from "./CultivationJournal";
import { CultivationKitPanel } from "./CultivationKitPanel";
import { CultivationLessons } from "./CultivationLessons";
import { FlowerGrowForm } from "./FlowerGrowForm";
import { HybridBreeding } from "./HybridBreeding";
import { MissingGoods } from "./MissingGoods";
import { type CultivationProps, stationTitle } from "./station";
import "./cultivation.css";

type Tab = keyof typeof CULTIVATION_TABS;

/** Every place where flowers and reeds are grown: a bench, a greenhouse, or a bed. */
export function CultivationDialog(props: CultivationProps) {
  const { profile, structure, onClose } = props;
  const { cultivation = {} } = structure;
  const { grade, technique } = cultivation;
  const [wish, choose] = useState<Tab>("prepare");
  const tab = wish === "upgrade" && !cultivation.upgrade ? "prepare" : wish;
  const tabs = (Object.entries(CULTIVATION_TABS) as [Tab, string][]).filter(
    ([id]) => id !== "upgrade" || cultivation.upgrade,
  );
  const hasJournal = grade ? tab !== "grow" : technique === "reed";
  return (
    <Dialog
      title={stationTitle(cultivation)}
      shape="side"
      onClose={onClose}
      headButtons={grade && <span className="tag">Grade {grade}</span>}
    >
      {grade ? (
        <>
          <PickField
            label="Cultivation work"
            options={tabs.map(([id, label]) => ({ id, label }))}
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
  const knowsReeds = profile.lessons.includes("reed");
  return (
    <>
      <p>2 Timber + 1 Brick + 1 Seaclay</p>
      <MissingGoods {...props} inputs={PLANTER_BED_INPUTS[knowsReeds ? "reed" : "flowers"]} />
      <div className="item-actions">
        <HudButton
          look="primary"
          pending={pending}
          onPress={() => onAction({ action: "prepare", choice: "flowers" })}
        >
          Prepare Planter Bed
        </HudButton>
        {knowsReeds && (
          <HudButton pending={pending} onPress={() => onAction({ action: "prepare", choice: "reed" })}>
            Prepare Reed Bed (+1 Reedbinding)
          </HudButton>
        )}
      </div>
      <small>Install a prepared bed through Build with 2 Reedfiber.</small>
      <CultivationKitPanel {...props} />
    </>
  );
}

/** Many give towards the next grade of a greenhouse. */
function GradeUpgrade({ profile, structure, pending, onAction }: CultivationProps) {
  const { grade = 1, upgrade } = structure.cultivation ?? {};
  if (!upgrade) return null;
  const { beds, lenspanes, contributors } = upgrade;
  const needs = CULTIVATION_GRADE_PARTS;
  const bed = profile.beds[0];
  return (
    <>
      <p>
        {beds}/{needs.planterBeds} Planter Beds · {lenspanes}/{needs.lenspanes} Lenspane
      </p>
      <p>
        {contributors} contributors{structure.publicTrust && " · Protected by Public Trust"}
      </p>
      {grade < 3 && (
        <div className="item-actions">
          <HudButton
            pending={pending}
            disabled={!bed || beds >= needs.planterBeds}
            onPress={() => onAction({ action: "upgrade", choice: "bed", item_id: bed.id })}
          >
            Contribute 1 Planter Bed
          </HudButton>
          <HudButton
            pending={pending}
            disabled={lenspanes >= needs.lenspanes}
            onPress={() => onAction({ action: "upgrade", choice: "lenspane" })}
          >
            Contribute 1 Lenspane
          </HudButton>
        </div>
      )}
    </>
  );
}
