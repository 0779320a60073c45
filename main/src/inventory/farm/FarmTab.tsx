import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { hasItemInHandOrBag, isOwnedBy } from "@brindova/content/farming/plots";
import { type ReactNode, useState } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { TabPanel, Tabs } from "../../ui/Tabs";
import { type FarmGroup, useGoods } from "../goods";
import { Barn } from "./Barn";
import {
  countBuilt,
  type FarmGoods,
  type FarmSection,
  type FarmTabProps,
  farmGoods,
  plural,
} from "./farmGoods";
import { Neighbours } from "./Neighbours";
import { Plots } from "./Plots";
import { Silo } from "./Silo";
import "./farm.css";

/** The homestead: crops, the silo, the barn, and what grows next door. */
export function FarmTab({ farm, lockedView }: FarmTabProps) {
  const { farmPlots = [], focusPlotId, farmCritters = [] } = farm;
  const held = useGoods();
  const { youId = "local-castaway" } = held;
  const { t } = useI18n();
  const [section, setSection] = useState<FarmSection>(lockedView ?? "plots");
  const [hadCritters] = useState(farmCritters.length > 0);
  const goods = farmGoods(held, farm);
  const own = farmPlots.filter(({ ownerId }) => isOwnedBy(youId, ownerId));
  const neighbours = farmPlots.filter(({ ownerId }) => !isOwnedBy(youId, ownerId));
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
  const sections: Record<FarmSection, ReactNode> = {
    plots: (
      <Plots farm={farm} lockedView={lockedView} goods={goods} plots={opened.length > 0 ? opened : own} />
    ),
    silo: <Silo farm={farm} goods={goods} />,
    barn: <Barn farm={farm} goods={goods} lockedView={lockedView} />,
    neighbours: <Neighbours plots={neighbours} />,
  };
  return (
    <section aria-label="Agricultural Homestead" className="farm-view">
      {!lockedView && <Summary farm={farm} goods={goods} own={own.length} neighbours={neighbours.length} />}
      {section === "plots" && farmCritters.length > 0 && <CritterAlert farm={farm} isLate={!hadCritters} />}
      {!lockedView && (
        <Tabs
          tabs={tabs}
          active={section}
          prefix="farm"
          label="Agricultural Homestead sections"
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
  const fences = countBuilt(farmBuildings, "FENCE_WOOD", "FENCE_STONE");
  const scarecrows = countBuilt(farmBuildings, "SCARECROW");
  const tool = (itemId: string, name: string) =>
    hasItemInHandOrBag(bag, itemId) ? `${name} ✓` : `No ${name}`;
  const tools = [tool("FARMING_HOE", "Hoe"), tool("WATERING_CAN", "Can"), tool("HARVEST_SCYTHE", "Scythe")];
  const { Vurozore = 0, Shorestone = 0, Vudadorov = 0 } = farmResources ?? {};
  return (
    <div className="farm-summary">
      <div>
        <h3>Homestead Plots & Tools</h3>
        <p>
          {plural(own, "Own Plot")} · {plural(neighbours, "Neighbour Plot")}
        </p>
        <small>Tools: {tools.join(" · ")}</small>
      </div>
      <div>
        <h3>Storage Silos ({silos} Built)</h3>
        <p>
          {goods.stored} / {goods.capacity} Granary Capacity ({goods.fillPercent}%)
        </p>
        <small>Silo +250 / +600 / +1,200 (Tier I–III) · Barn +150 / +350 / +700 (Tier I–III)</small>
      </div>
      <div>
        <h3>Critter Perimeter Defense</h3>
        <p>
          {plural(fences, "Fence")} · {plural(scarecrows, "Scarecrow")}
        </p>
        {farmCritters.length > 0 ? (
          <small className="loss">{plural(farmCritters.length, "Hungry Critter")} active nearby!</small>
        ) : (
          <small>All plots quiet — build Fences or Scarecrows to block critters</small>
        )}
      </div>
      <div>
        <h3>Farm Barn ({barns} Built)</h3>
        <p>{barns > 0 ? "Mill & Seed Thresher Ready" : "Build a Farm Barn Outdoors"}</p>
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
  const { farmCritters = [], onFarmShooCritter } = farm;
  const { pending } = useGoods();
  return (
    <section aria-label="Hungry critters alert" className="farm-alert" data-late={isLate || undefined}>
      <h3>Hungry Critters Spotted Near Planted Crops!</h3>
      <p>
        Unfenced plots take crop yield damage from hares, marsh piglets, and ridge gulls. Build Wood/Stone
        Fences or a Scarecrow, or shoo them away now.
      </p>
      {farmCritters.map(({ id, name, state }) => (
        <HudButton key={id} pending={pending} onPress={() => onFarmShooCritter(id)}>
          Shoo {name} ({state === "blocked_by_fence" ? "Blocked by Fence" : "Nibbling!"})
        </HudButton>
      ))}
    </section>
  );
}
