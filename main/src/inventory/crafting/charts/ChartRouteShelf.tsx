/*
 * Offers the chart lessons of the active machine, each with a preview and a button that completes
 * it. ChartRouteShelf looks up the routes, renders nothing where there are none, and hands its own
 * props on to one Route per lesson. Route works out from knowledge, level and stock whether the
 * lesson can be completed, then reports the route id and the chosen lesson option through
 * onCompleteChartRoute. Spending and recording are left to that callback.
 */
import {
  type ChartDemonstration,
  chartDemonstrationsForMachine,
} from "@brindova/content/chart-demonstrations";
import { hasLearnedScroll, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { useI18n } from "../../../i18n";
import { useItemNames } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";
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
  // One learned scroll is enough to mark the whole heading, even if other routes at this machine
  // are still open.
  const isLearned = routes.some(({ scrollId }) => hasLearnedScroll(props.knowledge, scrollId));
  return (
    <Disclosure
      summary={t(
        "charts.title",
        { state: isLearned ? t("charts.learned", {}, "Learned ✓") : t("charts.solo", {}, "Solo Route") },
        "Indigo Chart Demonstration · {{state}}",
      )}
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
  const { id, scrollId, milestoneKey, minLevel, lessonPrompt, lessonOptions } = route;
  const { t, locale } = useI18n();
  const lessonTitle = told(locale, route.lessonTitle);
  // The first option steps in when usePick yields none. Its id and summary are read below without
  // a check, so a route needs at least one lesson option.
  const [option = lessonOptions[0], pick] = usePick(lessonOptions);
  const scrollName = useItemNames()(scrollId);
  const isLearned = hasLearnedScroll(knowledge, scrollId);
  const isRecorded = knowledge.milestoneScrollIds.includes(milestoneKey);
  // Either a learned scroll or a recorded milestone waives the materials, hides their line and
  // turns the button into a review. The level is not waived; refusal tests it in both cases.
  const isFree = isLearned || isRecorded;
  const inputs = route.inputs.map(({ itemId, qty }) => ({ itemId, needed: qty }));
  // Owning exactly the needed amount is enough: with 3 needed, 2 owned is short and 3 is not. A
  // single short input holds the route back.
  const isShort = !isFree && inputs.some(({ itemId, needed }) => ownedCount(props, itemId) < needed);
  // The level comes first, so a player of level 4 at a route for level 5 reads the level
  // requirement even when materials are lacking too. The text both disables the button and
  // replaces its label; undefined lets the offer through.
  const refusal =
    characterLevel < minLevel
      ? t("craft.requiresLv", { level: minLevel }, "Requires Lv {{level}}")
      : isShort
        ? t("charts.gather", {}, "Gather Ordinary Inputs")
        : undefined;
  const offer = isFree
    ? t("charts.review", {}, "Review Demonstration (No Duplicate)")
    : t("charts.complete", { name: scrollName }, "Complete Demonstration ({{name}})");
  // Seen only while the scroll is not learned, since the row below prefers the already learned
  // text.
  const state = isRecorded
    ? t("charts.recorded", {}, "Milestone recorded")
    : t("charts.freeLook", {}, "Free preview · ordinary inputs");
  return (
    <>
      <div className="piece-row">
        <ItemArt itemId={scrollId} size={36} />
        <div>
          <b>
            {t(
              "charts.routeFrom",
              { title: told(locale, route.title), level: minLevel },
              "{{title}} · Lv {{level}}",
            )}
          </b>
          <small>
            {t(
              "charts.awards",
              {
                name: scrollName,
                state: isLearned ? t("charts.alreadyLearned", {}, "Already learned ✓") : state,
              },
              "Awards {{name}} ({{state}})",
            )}
          </small>
        </div>
      </div>
      <p>{told(locale, lessonPrompt)}</p>
      <PickField
        label={t("charts.lesson", { title: lessonTitle }, "{{title}} (Free preview)")}
        spoken={lessonTitle}
        options={lessonOptions.map(({ id, label }) => ({ id, label: told(locale, label) }))}
        picked={option.id}
        pick={pick}
        disabled={pending}
      />
      <p className="craft-note">{told(locale, option.summary)}</p>
      <p className="craft-note">
        {t(
          "charts.requirement",
          { what: told(locale, route.requiredStructureSummary) },
          "Requirement: {{what}}.",
        )}
      </p>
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
