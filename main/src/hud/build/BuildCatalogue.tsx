/*
 * Shows the build plans of the chosen category as lists of rows and turns a chosen row into a
 * placement preview. The category lives in the shell store: a tab writes it, and buildPlans is
 * then run again for it. Plans fall into four groups, by whether a tip asks for them, whether they
 * are locked and whether they are fitted from parts; the last two groups are folded away. Choosing
 * a plan writes the preview to that same store and then closes the catalogue, while a tap on a
 * material asks for its resource instead.
 */
import { BUILD_CATEGORIES, BUILDING_DISPLAY_NAMES, type BuildFilter } from "@brindova/content/build-menu";
import { getMachine, hasMachines } from "@brindova/content/machines";
import { useMemo } from "react";
import { InCabinet } from "../../harbour/shell/InCabinet";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame, usePending } from "../../harbour/shell/world";
import { ComponentStockLine, componentStock } from "../../home/parts/ComponentStockLine";
import { useI18n } from "../../i18n";
import { buildingName, machineName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HomeUnits } from "../../inventory/HomeUnits";
import { requestResourceFocus } from "../../maps/resource-search/focus";
import { inTouchWords } from "../../page/isByTouch";
import { BuildingPicture } from "../../ui/BuildingPicture";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { Tabs } from "../../ui/Tabs";
import { secondsLabel } from "../../ui/times";
import { isStaked } from "../hudState";
import { buildingOfTip, monumentsToBuild } from "../tips/toBuild";
import { type BuildPlan, buildPlans, isFitted, planName } from "./catalogue";
import { firstPlaceFor } from "./placement/firstPlace";
import "./build.css";

/** Every plan with what it takes: first what the tip asks for, then what can be chosen, which lies on the nearest free ground. */
export function BuildCatalogue({ close }: { close(): void }) {
  const game = useGame();
  const { t } = useI18n();
  const { store } = useShellServices();
  const category = useShell((state) => state.buildCategory);
  // Rebuilt when the game state or the category changes. The array is kept between renders, so
  // nothing below may sort or change it in place.
  const plans = useMemo(() => buildPlans(game, category), [game, category]);
  const step = buildingOfTip(game);
  // The tip's building drops out once it is staked. What is asked for comes first even when it is
  // locked, but it shows only under a category that contains it, because the list is filtered from
  // plans.
  const asked = new Set([...(step && !isStaked(game, step) ? [step] : []), ...monumentsToBuild(game)]);
  const isAsked = ({ id }: BuildPlan) => asked.has(id);
  const others = plans.filter((plan) => !isAsked(plan));
  // Off the open world buildPlans leaves out path templates, so a tab for them would have nothing
  // to show.
  const categories = BUILD_CATEGORIES.filter(({ id }) => game.you.openWorld || id !== "paths");
  const tabs = categories.map(({ id, label }) => ({ id, label: t(`hud.buildCat.${id}`, {}, label) }));
  // One part of any kind is enough here; whether the parts suffice for a certain plan is not
  // checked.
  const hasParts = Object.values(componentStock(game.you)).some(Boolean);
  const open = others.filter((plan) => !isLocked(plan));
  const isSecondHouse = ({ id }: BuildPlan) => id === "CABIN" && Boolean(game.you.homeBuilt);
  // With a part in stock, fitted plans join the main list; with none, they go to the fold for
  // workshop parts. Both lists are cut from open by this one test, so an unlocked plan lands in
  // exactly one of them.
  const isNext = (plan: BuildPlan) => hasParts || !isFitted(plan);
  // filter makes a new array, so sorting leaves the memoized plans alone. Once the house is built,
  // CABIN compares as 1 against 0 and moves to the end; the others keep their order by tier and
  // level, as the sort is stable.
  const next = open.filter(isNext).sort((a, b) => Number(isSecondHouse(a)) - Number(isSecondHouse(b)));
  const { homeInfrastructure: home, homeDecorations: decorations, homeWorks = [] } = game.you;
  // The keys of the two folds contain the category, so switching tabs mounts them anew instead of
  // carrying their state over to another category. The words before it keep the two siblings' keys
  // apart.
  return (
    <>
      <Tabs
        tabs={tabs}
        active={category}
        prefix="build"
        panelId="build-plans"
        label={t("build.filterByCategory", {}, "Filter buildings by category")}
        select={(buildCategory: BuildFilter) => store.set({ buildCategory })}
      />
      <div id="build-plans">
        <h3 className="visually-hidden">{t("hud.buildNow", {}, "What can be built now")}</h3>
        <PlanList plans={plans.filter(isAsked)} isNext close={close} />
        <PlanList plans={next} close={close} />
        <MorePlans
          key={`parts ${category}`}
          title={t("hud.buildFromParts", {}, "What is fitted from workshop parts")}
          plans={open.filter((plan) => !isNext(plan))}
          close={close}
        />
        <MorePlans
          key={`later ${category}`}
          title={t("hud.buildLater", {}, "What comes later")}
          plans={others.filter(isLocked)}
          close={close}
        />
      </div>
      <div className="build-room">
        {home && (
          <p>
            {t(
              "build.homeInfrastructure",
              { used: home.used, limit: home.limit },
              "{{used}}/{{limit}} home infrastructure",
            )}
          </p>
        )}
        {decorations && (
          <p>
            {t(
              "build.houseDecorations",
              { used: decorations.used, limit: decorations.limit },
              "{{used}}/{{limit}} House decorations",
            )}
          </p>
        )}
        {homeWorks.length > 0 && (
          <p>
            {t(
              "build.fittingsHelp",
              {},
              "Hold your House or select an installed work to preview contribution fittings.",
            )}
          </p>
        )}
      </div>
    </>
  );
}

/**
 * Missing materials alone lock only a path, or any plan on a home island. On open land another
 * building stays choosable with too little wood or stone, since it can be built in stages.
 */
function isLocked({ lockReason, needsMaterials, isOutOfReach }: BuildPlan): boolean {
  return lockReason !== undefined || needsMaterials || isOutOfReach;
}

interface PlansProps {
  plans: readonly BuildPlan[];
  /** The tip asks for them. */
  isNext?: boolean;
  /**
   * Called once a plan is chosen or a material is to be found, as both lead away from the list.
   */
  close(): void;
}

/** Folded away, so that what can be built now is not lost among it. */
function MorePlans({ title, plans, close }: PlansProps & { title: string }) {
  // Without this an empty group would still show its title with (0) behind it.
  if (plans.length === 0) return null;
  return (
    <Disclosure summary={`${title} (${plans.length})`}>
      <PlanList plans={plans} close={close} />
    </Disclosure>
  );
}

/**
 * Draws the rows in the order given, so grouping and sorting must be done before. An empty list
 * leaves out the ul altogether.
 */
function PlanList({ plans, isNext = false, close }: PlansProps) {
  if (plans.length === 0) return null;
  return (
    <ul className="hud-list">
      {plans.map((plan) => (
        <PlanRow key={plan.id} plan={plan} isNext={isNext} close={close} />
      ))}
    </ul>
  );
}

/**
 * One plan as a row: what it costs against what is at hand, what it still needs, and the button
 * that chooses it. The lock itself was worked out in the plan; the row adds no condition of its
 * own.
 */
function PlanRow({ plan, isNext, close }: { plan: BuildPlan; isNext: boolean; close(): void }) {
  const { store } = useShellServices();
  const game = useGame();
  const actor = useActor();
  const pending = usePending();
  const { t, locale } = useI18n();
  const { id, tier, minLevel, purpose, cost, seconds, parts, units, dependencies } = plan;
  const { lockReason, needsMaterials } = plan;
  const { inventory, stone = 0, characterStats, openWorld, homeInfrastructure: home } = game.you;
  const locked = isLocked(plan);
  // Warns before the home fills up: with 4 of 6 units used, a plan of 2 gives 4 + 2 >= 6. A locked
  // plan gets no such warning, nor does one that takes no units.
  const takesLastUnit = !locked && units > 0 && home !== undefined && home.used + units >= home.limit;
  const title = buildingName(t, id, BUILDING_DISPLAY_NAMES[id] ?? planName(id));
  // A missing level counts as 1. This only colours the level tag; whether the plan is locked comes
  // from lockReason.
  const isGrown = (characterStats?.level ?? 1) >= minLevel;
  // Asks for the resource first and closes after, so that the request is already made when the
  // catalogue goes away.
  const find = (itemId: string) => {
    requestResourceFocus(`item:${itemId}`);
    close();
  };
  // Materials that aren't needed are dropped, so on a home island, where the stone cost is set to
  // 0, no stone is listed. A need of 10 with 7 at hand shows as 7/10 in the colour of a loss, and
  // that material is also handed to InCabinet.
  const materials = [
    { name: t("hud.wood", {}, "Wood"), itemId: "VUROZORE", has: inventory.Vurozore, need: cost.Vurozore },
    { name: t("hud.stone", {}, "Stone"), itemId: "SHORESTONE", has: stone, need: cost.Shorestone },
    {
      name: t("hud.glass", {}, "Glass"),
      itemId: "VUDADOROV",
      has: inventory.Vudadorov,
      need: cost.Vudadorov,
    },
  ].filter(({ need }) => need > 0);
  // Missing materials take precedence over a lock reason in the button's words. While locked, the
  // button has no aria-label, so its visible text tells why it can't be pressed rather than an
  // invitation to choose it.
  return (
    <li className={["build-plan", locked && "is-locked", isNext && "is-next"].filter(Boolean).join(" ")}>
      <BuildingPicture templateId={id} />
      <div>
        <h4>{t("build.tierOf", { tier, title }, "Tier {{tier}} · {{title}}")}</h4>
        {isNext && <small className="build-next">{t("quest.yourNextStep", {}, "Your next step")}</small>}
        <p className="tags">
          {materials.map(({ name, itemId, has, need }) => (
            <button
              key={name}
              type="button"
              data-hud-activation=""
              className={has < need ? "tag loss" : "tag gain"}
              title={t("build.findFor", { name }, "Find {{name}} for this building")}
              onClick={() => find(itemId)}
            >
              {has}/{need} {name} <span>· {t("build.find", {}, "Find")}</span>
            </button>
          ))}
          {openWorld && (
            <>
              <span className={isGrown ? "tag gain" : "tag loss"}>
                {t("vitals.levelShort", { level: minLevel }, "Lv {{level}}")}
                {isGrown && " ✓"}
              </span>
              {units > 0 && (
                <span className="tag">{t("build.unitCount", { count: units }, "{{count}} unit")}</span>
              )}
              {takesLastUnit && (
                <span className="tag loss">{t("build.lastUnit", {}, "Takes your home’s last unit")}</span>
              )}
              {hasMachines(id) && (
                <span className="tag">
                  {t("build.publicPavilion", {}, "Public Outdoor Pavilion · 0 Home Units")}
                </span>
              )}
              {dependencies.map(({ id: needed, name, isMet }) => (
                <span key={needed} className={isMet ? "tag gain" : "tag loss"}>
                  {getMachine(needed) ? machineName(t, needed, name) : buildingName(t, needed, name)}
                  {isMet && " ✓"}
                </span>
              ))}
            </>
          )}
          {parts && <span className="tag">{parts(t)}</span>}
          {openWorld && seconds !== undefined && <span className="tag">{secondsLabel(t, seconds)}</span>}
        </p>
        <InCabinet goods={materials.filter(({ has, need }) => has < need)} />
        {id === "CHART_HOUSE" && <ComponentStockLine stock={componentStock(game.you)} />}
        {openWorld && <small>{inTouchWords(told(locale, purpose))}</small>}
        {plan.workshops.map((workshop) => (
          <small key={workshop.name}>
            {workshop.makes.map((part) => nameOfItem(t, part)).join(", ")}: {workshop.name}
          </small>
        ))}
        {openWorld && lockReason && <small className="loss">{told(locale, lockReason)}</small>}
        {openWorld && plan.isHomeFull && <HomeUnits />}
      </div>
      <HudButton
        look={locked ? "plain" : "primary"}
        pending={pending}
        disabled={locked}
        aria-label={locked ? undefined : t("build.chooseNamed", { title }, "Choose {{title}}")}
        onPress={() => {
          // What was chosen before would come back once the plan is built.
          store.set({ preview: firstPlaceFor(id, game, actor, store.get().worldView), selected: null });
          // Comes after the preview is stored, so the plan already has a place when the catalogue
          // is gone.
          close();
        }}
      >
        {needsMaterials
          ? t("craft.needMaterials", {}, "Need materials")
          : lockReason !== undefined
            ? t("build.locked", {}, "Locked")
            : t("build.choose", {}, "Choose")}
      </HudButton>
    </li>
  );
}
