import {
  HEART_BRANCH_GOALS,
  HEART_BRANCHES,
  HEART_FAMILIES,
  HEART_PRIMARY_COMPONENT,
  HEART_WORKS,
  type HeartBranch,
  type HeartFamily,
} from "@brindova/content/heart-works";
import { useGame } from "../../harbour/shell/world";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { POWER_FAMILY_ICONS } from "../powers";
import {
  componentChoices,
  flowerBeds,
  type HomeWork,
  nameOf,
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
  specialistId?: string;
  /** By the place of the component. */
  parts: Readonly<Record<number, string>>;
  bedId?: string;
}

interface PlanViewProps {
  wishes: Wishes;
  change(next: Partial<Wishes>): void;
}

const NO_BRANCH = { branch: undefined, specialistId: undefined };
const BRANCH_NAMES = { base: "Base", breadth: "Breadth", depth: "Depth" };
const NONE_READY = [{ id: "", label: "None ready" }];

export function PlanView({ wishes, change }: PlanViewProps) {
  const { homeWorks = [] } = useGame().you;
  const { fittingId, branch } = wishes;
  const fitting = homeWorks.find(({ id }) => id === fittingId);
  const installed = homeWorks.map((work) => ({ id: work.id, label: workLabel(work) }));
  const second = homeWorks.length < 2 ? [{ id: "", label: "Add a second fitting" }] : [];
  const specialise = fitting?.branch === "breadth" ? "depth" : "breadth";
  return (
    <>
      <PickField
        label="Installed"
        options={[...installed, ...second]}
        picked={fitting?.id ?? ""}
        pick={(id) => change({ fittingId: id || undefined, ...NO_BRANCH })}
      />
      {fitting && (
        <HudButton onPress={() => change({ ...NO_BRANCH, branch: branch ? undefined : specialise })}>
          {branch ? "Change family" : "Specialise"}
        </HudButton>
      )}
      {fitting && branch ? (
        <Branches {...{ wishes, change, fitting, branch }} />
      ) : (
        <Families {...{ wishes, change, fitting }} />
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
  const { you } = useGame();
  const { family } = fitting;
  const item = HEART_PRIMARY_COMPONENT[family];
  const ready = specialists(family, you);
  const isLeaving = fitting.branch === "base" && branch !== "base";
  return (
    <>
      <fieldset className="refit-choices" aria-label="Branch">
        {HEART_BRANCHES.map((one) => (
          <HudButton
            key={one}
            pressed={one === branch}
            onPress={() => change({ branch: one, specialistId: undefined })}
          >
            {BRANCH_NAMES[one]}
          </HudButton>
        ))}
      </fieldset>
      <p>{branch === "base" ? "One contribution channel" : HEART_BRANCH_GOALS[family][branch]}</p>
      {isLeaving && (
        <PickField
          label={
            item === "PLANTER_BED" ? (
              "Planter Bed"
            ) : (
              <>
                <ItemArt itemId={item} size={22} /> {nameOf(item)}
              </>
            )
          }
          options={ready.length > 0 ? ready : NONE_READY}
          picked={(ready.find(({ id }) => id === wishes.specialistId) ?? ready.at(0))?.id}
          pick={(specialistId) => change({ specialistId })}
        />
      )}
    </>
  );
}

function Families({ wishes, change, fitting }: PlanViewProps & { fitting: HomeWork | undefined }) {
  const { you } = useGame();
  const { homeWorks = [], homeRefitParts = [] } = you;
  const { family } = wishes;
  const choose = (next: HeartFamily | undefined) => change({ family: next, parts: {}, bedId: undefined });
  const canRemove = homeWorks.length === 2 && fitting !== undefined;
  const choices = family ? componentChoices(family, homeRefitParts, wishes.parts) : [];
  const { planter, reedbinding } = family ? HEART_WORKS[family] : {};
  const beds = flowerBeds(you).map(({ id }, index) => ({ id, label: `Flower bed ${index + 1}` }));
  return (
    <>
      <fieldset className="refit-choices" aria-label="New contribution">
        <legend>New contribution</legend>
        {HEART_FAMILIES.map((one) => (
          <HudButton
            key={one}
            icon={POWER_FAMILY_ICONS[one]}
            pressed={one === family}
            disabled={homeWorks.some((work) => work.family === one)}
            onPress={() => choose(one)}
          >
            {one}
          </HudButton>
        ))}
        {canRemove && (
          <HudButton pressed={!family} onPress={() => choose(undefined)}>
            Remove
          </HudButton>
        )}
      </fieldset>
      {choices.map(({ item, candidates, chosen }, index) => {
        const isSeveral = choices.filter((one) => one.item === item).length > 1;
        const position = choices.slice(0, index + 1).filter((one) => one.item === item).length;
        const label = `${nameOf(item)}${isSeveral ? ` ${position}` : ""}`;
        const options = candidates.map((part) => ({ id: part.id, label: partName(homeRefitParts, part) }));
        return (
          <PickField
            key={label}
            label={
              <>
                <ItemArt itemId={item} size={22} /> {label}
              </>
            }
            options={options.length > 0 ? options : NONE_READY}
            picked={chosen?.id}
            pick={(id) => change({ parts: { ...wishes.parts, [index]: id } })}
          />
        );
      })}
      {planter && (
        <PickField
          label="Planter Bed"
          options={beds.length > 0 ? beds : NONE_READY}
          picked={(beds.find(({ id }) => id === wishes.bedId) ?? beds.at(0))?.id}
          pick={(bedId) => change({ bedId })}
        />
      )}
      {reedbinding && <p>{`${reedbinding}× Reedbinding`}</p>}
    </>
  );
}
