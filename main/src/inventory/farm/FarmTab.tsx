/*
 * Shows the farm either as a set of tabs or, when lockedView is given, as that one section alone.
 * FarmTab splits the plots by owner, derives the goods once, and hands the same goods to the
 * summary and to the sections that need them, so that their numbers agree. The chosen tab is state
 * here, while plots, critters and buildings come in with the farm group. Critters bring up an
 * alert above the sections, from which they can be shooed one by one.
 */
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { hasItemInHandOrBag, isOwnedBy } from "@brindova/content/farming/plots";
import { type ReactNode, useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { TabPanel, Tabs } from "../../ui/Tabs";
import { type FarmGroup, useGoods } from "../goods";
import { Barn } from "./Barn";
import { countBuilt, type FarmGoods, type FarmSection, type FarmTabProps, farmGoods } from "./farmGoods";
import { Neighbours } from "./Neighbours";
import { Plots } from "./Plots";
import { Silo } from "./Silo";
import "./farm.css";

/** The homestead: crops, the silo, the barn, and what grows next door. */
export function FarmTab({ farm, lockedView }: FarmTabProps) {
  const { farmPlots = [], focusPlotId, farmCritters = [] } = farm;
  const held = useGoods();
  // Without an id from the context this one stands in for the player, and ownership of each plot
  // is then tested against it.
  const { youId = "local-castaway" } = held;
  const { t } = useI18n();
  // lockedView is read here on the first render only. The section drawn below follows the
  // lockedView prop itself, but the critter alert goes by this state, so a view that is locked to
  // the silo or the barn starts without the alert.
  const [section, setSection] = useState<FarmSection>(lockedView ?? "plots");
  // Taken once, when the tab opens, and kept for as long as it stays mounted. It has no setter on
  // purpose of use: following the live list would make isLate false as soon as critters arrive.
  const [hadCritters] = useState(farmCritters.length > 0);
  const goods = farmGoods(held, farm);
  // This filter and the next use opposite tests, so a plot lands in exactly one of the two lists.
  const own = farmPlots.filter(({ ownerId }) => isOwnedBy(youId, ownerId));
  const neighbours = farmPlots.filter(({ ownerId }) => !isOwnedBy(youId, ownerId));
  // The plot that the player opened, searched among own plots only. If the id is absent or belongs
  // to somebody else the list stays empty, and the plots section below then falls back to all own
  // plots instead of showing nothing.
  const opened = lockedView === "plots" ? own.filter(({ structureId }) => structureId === focusPlotId) : [];
  const tabs: { id: FarmSection; label: string }[] = [
    { id: "plots", label: `${t("farm.myPlots", {}, "My Farm Plots")} (${own.length})` },
    { id: "silo", label: `${t("farm.silo", {}, "Storage Silo")} (${goods.stored}/${goods.capacity})` },
    { id: "barn", label: `${t("farm.barn", {}, "Farm Barn Mill & Bakery")} (${BARN_RECIPES.length})` },
    {
      id: "neighbours",
      label: `${t("farm.neighboursPlots", {}, "Neighbours’ Plots")} (${neighbours.length})`,
    },
  ];
  // Keyed by FarmSection, so a new section in that type will not compile until it has an entry
  // here. These are only elements; a section that is not placed in the output below is not mounted
  // and runs no hooks.
  const sections: Record<FarmSection, ReactNode> = {
    plots: (
      <Plots farm={farm} lockedView={lockedView} goods={goods} plots={opened.length > 0 ? opened : own} />
    ),
    silo: <Silo farm={farm} goods={goods} />,
    barn: <Barn farm={farm} goods={goods} lockedView={lockedView} />,
    neighbours: <Neighbours plots={neighbours} />,
  };
  // With lockedView the summary and the tabs are left out and the section stands without a
  // TabPanel around it, since there is no tab for a panel to belong to.
  return (
    <section aria-label={t("farm.homestead", {}, "Agricultural Homestead")} className="farm-view">
      {!lockedView && <Summary farm={farm} goods={goods} own={own.length} neighbours={neighbours.length} />}
      {section === "plots" && farmCritters.length > 0 && <CritterAlert farm={farm} isLate={!hadCritters} />}
      {!lockedView && (
        <Tabs
          tabs={tabs}
          active={section}
          prefix="farm"
          label={t("farm.sections", {}, "Agricultural Homestead sections")}
          select={(id: FarmSection) => setSection(id)}
        />
      )}
      {lockedView
        ? sections[lockedView]
        : tabs.map(({ id }) => (
            <TabPanel key={id} prefix="farm" id={id} active={section}>
              {sections[id]}
            </TabPanel>
          ))}
    </section>
  );
}

interface SummaryProps {
  farm: FarmGroup;
  goods: FarmGoods;
  own: number;
  neighbours: number;
}

function Summary({ farm, goods, own, neighbours }: SummaryProps) {
  const { t } = useI18n();
  const { bag } = useGoods();
  const { farmBuildings, farmCritters = [], farmResources } = farm;
  const silos = countBuilt(farmBuildings, "FARM_SILO");
  const barns = countBuilt(farmBuildings, "FARM_BARN");
  // Wooden and stone fences are counted together into one number.
  const fences = countBuilt(farmBuildings, "FENCE_WOOD", "FENCE_STONE");
  const scarecrows = countBuilt(farmBuildings, "SCARECROW");
  // Looks at the hand as well as the bag. A tool that is there reads "Hoe ✓", one that is not
  // reads "No Hoe".
  const tool = (itemId: string, name: string) =>
    hasItemInHandOrBag(bag, itemId) ? `${name} ✓` : t("farm.lacks", { tool: name }, "No {{tool}}");
  const tools = [
    tool("FARMING_HOE", t("farm.hoe", {}, "Hoe")),
    tool("WATERING_CAN", t("farm.can", {}, "Can")),
    tool("HARVEST_SCYTHE", t("farm.scythe", {}, "Scythe")),
  ];
  // The fallback object covers missing resources as a whole, and the defaults cover a single
  // amount that is undefined, so the line below shows 0 in both cases.
  const { Vurozore = 0, Shorestone = 0, Vudadorov = 0 } = farmResources ?? {};
  // The English singular is chosen by an exact 1, so 0 reads as a plural: "0 Own Plots", "1 Own
  // Plot". The count is passed along as well, for the text to fill in.
  return (
    <div className="farm-summary">
      <div>
        <h3>{t("farm.plotsAndTools", {}, "Homestead Plots & Tools")}</h3>
        <p>
          {t("farm.ownPlots", { count: own }, own === 1 ? "{{count}} Own Plot" : "{{count}} Own Plots")} ·{" "}
          {t(
            "farm.nearPlots",
            { count: neighbours },
            neighbours === 1 ? "{{count}} Neighbour Plot" : "{{count}} Neighbour Plots",
          )}
        </p>
        <small>{t("farm.tools", { tools: tools.join(" · ") }, "Tools: {{tools}}")}</small>
      </div>
      <div>
        <h3>{t("farm.silosBuilt", { count: silos }, "Storage Silos ({{count}} Built)")}</h3>
        <p>
          {t(
            "farm.room",
            { stored: goods.stored, capacity: goods.capacity, percent: goods.fillPercent },
            "{{stored}} / {{capacity}} Granary Capacity ({{percent}}%)",
          )}
        </p>
        <small>
          {t(
            "farm.roomHelp",
            {},
            "Silo +250 / +600 / +1,200 (Tier I–III) · Barn +150 / +350 / +700 (Tier I–III)",
          )}
        </small>
      </div>
      <div>
        <h3>{t("farm.defense", {}, "Critter Perimeter Defense")}</h3>
        <p>
          {t("farm.fences", { count: fences }, fences === 1 ? "{{count}} Fence" : "{{count}} Fences")} ·{" "}
          {t(
            "farm.scarecrows",
            { count: scarecrows },
            scarecrows === 1 ? "{{count}} Scarecrow" : "{{count}} Scarecrows",
          )}
        </p>
        {farmCritters.length > 0 ? (
          <small className="loss">
            {t(
              "farm.critters",
              { count: farmCritters.length },
              farmCritters.length === 1
                ? "{{count}} Hungry Critter active nearby!"
                : "{{count}} Hungry Critters active nearby!",
            )}
          </small>
        ) : (
          <small>
            {t("farm.quiet", {}, "All plots quiet — build Fences or Scarecrows to block critters")}
          </small>
        )}
      </div>
      <div>
        <h3>{t("farm.barnsBuilt", { count: barns }, "Farm Barn ({{count}} Built)")}</h3>
        <p>
          {barns > 0
            ? t("farm.barnReady", {}, "Mill & Seed Thresher Ready")
            : t("farm.buildBarn", {}, "Build a Farm Barn Outdoors")}
        </p>
        <small>
          {t("hud.wood", {}, "Wood")} {Vurozore} · {t("hud.stone", {}, "Stone")} {Shorestone} ·{" "}
          {t("hud.glass", {}, "Glass")} {Vudadorov}
        </small>
      </div>
    </div>
  );
}

interface CritterAlertProps {
  farm: FarmGroup;
  /** They came while the player was already at work. */
  isLate: boolean;
}

function CritterAlert({ farm, isLate }: CritterAlertProps) {
  // The empty default keeps the map below working when no critters are given, although FarmTab
  // draws the alert only when there is at least one.
  const { farmCritters = [], onFarmShooCritter } = farm;
  const { pending } = useGoods();
  const { t, locale } = useI18n();
  // isLate || undefined leaves the data-late attribute out altogether when false. React would
  // write a plain false as the text "false", and a style rule that asks only for the attribute
  // would still match.
  return (
    <section
      aria-label={t("farm.alert", {}, "Hungry critters alert")}
      className="farm-alert"
      data-late={isLate || undefined}
    >
      <h3>{t("farm.spotted", {}, "Hungry Critters Spotted Near Planted Crops!")}</h3>
      <p>
        {t(
          "farm.alertHelp",
          {},
          "Unfenced plots take crop yield damage from hares, marsh piglets, and ridge gulls. Build Wood/Stone Fences or a Scarecrow, or shoo them away now.",
        )}
      </p>
      {farmCritters.map(({ id, name, state }) => (
        <HudButton key={id} pending={pending} onPress={() => onFarmShooCritter(id)}>
          {t(
            "farm.shoo",
            {
              name: told(locale, name),
              state:
                state === "blocked_by_fence"
                  ? t("farm.blocked", {}, "Blocked by Fence")
                  : t("farm.nibbling", {}, "Nibbling!"),
            },
            "Shoo {{name}} ({{state}})",
          )}
        </HudButton>
      ))}
    </section>
  );
}
