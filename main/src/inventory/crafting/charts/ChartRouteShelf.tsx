import {
  type ChartDemonstration,
  chartDemonstrationsForMachine,
} from "@brindova/content/chart-demonstrations";
import { hasLearnedScroll, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { useI18n } from "../../../i18n";
import { useItemNames } from "../../../i18n/item-names";
import { PickField, usePick } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { ItemArt } from "../../../ui/ItemArt";
import { CraftMaterialsLine } from "../CraftMaterialsLine";
import { ownedCount, type Stock } from "../workplace";

interface ChartRouteShelfProps extends Stock {
  activeMachine: string;
  characterLevel: number;
  knowledge: ScrollKnowledge;
  pending?: boolean;
  onCompleteChartRoute(routeId: string, lessonOption: string): void;
}

/** Lessons that earn a chart at a machine, for players who go alone. */
export function ChartRouteShelf(props: ChartRouteShelfProps) {
  const { t } = useI18n();
  const routes = chartDemonstrationsForMachine(props.activeMachine);
  if (routes.length === 0) return null;
  const isLearned = routes.some(({ scrollId }) => hasLearnedScroll(props.knowledge, scrollId));
  return (
    <Disclosure
      summary={
        <span>
          Indigo Chart Demonstration · {isLearned ? "Learned ✓" : "Solo Route"}
          <small className="craft-note">
            {t(
              "craft.chartLesson",
              { level: Math.min(...routes.map(({ minLevel }) => minLevel)) },
              "A lesson that earns you a sea chart without a crew, from level {{level}}.",
            )}
          </small>
        </span>
      }
    >
      <div className="craft-shelf">
        {routes.map((route) => (
          <Route key={route.id} {...props} route={route} />
        ))}
      </div>
    </Disclosure>
  );
}

function Route({ route, ...props }: ChartRouteShelfProps & { route: ChartDemonstration }) {
  const { characterLevel, knowledge, pending, onCompleteChartRoute } = props;
  const { id, title, scrollId, milestoneKey, minLevel, lessonTitle, lessonPrompt, lessonOptions } = route;
  const [option = lessonOptions[0], pick] = usePick(lessonOptions);
  const scrollName = useItemNames()(scrollId);
  const isLearned = hasLearnedScroll(knowledge, scrollId);
  const isRecorded = knowledge.milestoneScrollIds.includes(milestoneKey);
  const isFree = isLearned || isRecorded;
  const inputs = route.inputs.map(({ itemId, qty }) => ({ itemId, needed: qty }));
  const isShort = !isFree && inputs.some(({ itemId, needed }) => ownedCount(props, itemId) < needed);
  const refusal =
    characterLevel < minLevel ? `Requires Lv ${minLevel}` : isShort ? "Gather Ordinary Inputs" : undefined;
  const offer = isFree ? "Review Demonstration (No Duplicate)" : `Complete Demonstration (${scrollName})`;
  const state = isRecorded ? "Milestone recorded" : "Free preview · ordinary inputs";
  return (
    <>
      <div className="piece-row">
        <ItemArt itemId={scrollId} size={36} />
        <div>
          <b>
            {title} · Lv {minLevel}
          </b>
          <small>
            Awards {scrollName} ({isLearned ? "Already learned ✓" : state})
          </small>
        </div>
      </div>
      <p>{lessonPrompt}</p>
      <PickField
        label={`${lessonTitle} (Free preview)`}
        spoken={lessonTitle}
        options={lessonOptions}
        picked={option.id}
        pick={pick}
        disabled={pending}
      />
      <p className="craft-note">{option.summary}</p>
      <p className="craft-note">Requirement: {route.requiredStructureSummary}.</p>
      {!isFree && <CraftMaterialsLine {...props} inputs={inputs} />}
      <HudButton
        look="primary"
        pending={pending}
        disabled={Boolean(refusal)}
        onPress={() => onCompleteChartRoute(id, option.id)}
      >
        {refusal ?? offer}
      </HudButton>
    </>
  );
}
