import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { Inventory, SlotRef } from "@brindova/content/items/types";
import { getMachine } from "@brindova/content/machines";
import { isWindbreakFitting } from "@brindova/content/regional/fittings";
import { normalizeKnowledge } from "@brindova/content/scrolls/knowledge";
import { usableBagSlots } from "@brindova/rules/inventory/slots";
import { lazy, useMemo, useRef, useState } from "react";
import { amountOf, useI18n } from "../../i18n";
import { machineName } from "../../i18n/content-names";
import { requestResourceFocus } from "../../maps/resource-search/focus";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { OnDemand } from "../../ui/OnDemand";
import { Pieces } from "../../ui/Pieces";
import { NewsLine } from "../../ui/StatusLine";
import { CraftingTab } from "../crafting/CraftingTab";
import { FarmTab } from "../farm/FarmTab";
import { RegionalFittingShelf } from "../fittings/RegionalFittingShelf";
import { HomeUnits } from "../HomeUnits";
import { MarketTab } from "../market/MarketTab";
import { PackView, type PackViewProps } from "../pack/PackView";
import { filledSlots } from "../slots/refs";
import { useSlotMoves } from "../slots/useSlotMoves";
import { HouseStorageTab } from "../storage/HouseStorageTab";
import { PavilionSummary } from "../upgrades/PavilionSummary";
import { PavilionUpgrades, pavilionName } from "../upgrades/PavilionUpgrades";
import type { HubTab, InventoryScreenProps } from "./props";
import { isAtDraftingTable, type StudioActivity, StudioView } from "./StudioView";
import "./inventory-screen.css";

const CraftHistory = lazy(async () => ({
  default: (await import("../../credits/CraftHistory")).CraftHistory,
}));

interface View extends PackViewProps {
  /** What one does at the Drafting table. */
  activity: StudioActivity;
  pickActivity(activity: StudioActivity): void;
}

const TITLES: Record<HubTab, [key: string, english: string]> = {
  inventory: ["hud.inventory", "Inventory"],
  craft: ["hud.crafting", "Crafting"],
  fittings: ["hud.regionalFitting", "Regional Fitting"],
  pavilion_upgrade: ["hud.pavilionUpgrade", "Crafting Pavilion Upgrade"],
  farm_plot: ["farm.tilledPlot", "Tilled Farm Plot"],
  silo: ["farm.silo", "Storage Silo"],
  barn: ["farm.barn", "Farm Barn Mill & Bakery"],
  farm: ["farm.homestead", "Agricultural Homestead"],
  studio: ["studio.artisan", "Artisan Studio"],
  storage: ["hud.storage", "House Cabinet"],
  market: ["hud.market", "Coastal Market"],
};

/** The one screen for goods: the bag, and the station or building that is used. */
export function InventoryScreen(props: InventoryScreenProps) {
  const { activeTab, initialTab = "inventory", bag, craft, onClose } = props;
  const knowledge = useMemo(() => normalizeKnowledge(props.knowledge), [props.knowledge]);
  const moves = useSlotMoves(() => firstSlot(bag));
  const panel = useRef<HTMLElement>(null);
  const closeOrCancel = () => (moves.source ? moves.setSource(null) : onClose());
  useModalFocusTrap(panel, true, closeOrCancel, { autoFocusSelector: ".inv-back-btn" });
  const view = useRef(initialTab);
  const tab = activeTab ?? view.current;
  const [hasHistory, showHistory] = useState(false);
  const [activity, pickActivity] = useState<StudioActivity>("patterns");
  const leaveHistory = () => {
    showHistory(false);
    requestAnimationFrame(() => panel.current?.querySelector<HTMLElement>("[data-craft-history]")?.focus());
  };
  if (hasHistory && tab === "inventory") {
    return (
      <OnDemand close={leaveHistory}>
        <CraftHistory shelf={panel} back={leaveHistory} onClose={onClose} />
      </OnDemand>
    );
  }
  const isDesigning = tab === "studio" && activity === "appearance" && isAtDraftingTable(props);
  const isCrafting = tab === "craft" && Boolean(craft?.activeMachine);
  return (
    <section
      ref={panel}
      role="dialog"
      aria-modal={!isDesigning}
      aria-labelledby="inventory-title"
      className={isCrafting || isDesigning ? "inventory-screen inventory-screen--side" : "inventory-screen"}
    >
      <TopBar {...props} tab={tab} isCrafting={isCrafting} />
      <div className="inv-notice">
        <NewsLine>{props.notice}</NewsLine>
        {props.notice && props.onDismissNotice && (
          <HudButton look="quiet" aria-label="Dismiss notice" onPress={props.onDismissNotice}>
            ×
          </HudButton>
        )}
      </div>
      <div className="inv-body">
        {["storage", "silo", "barn", "craft", "studio"].includes(tab) && <UpgradeBanner {...props} />}
        {viewOf(tab, {
          ...props,
          knowledge,
          moves,
          activity,
          pickActivity,
          openCraftHistory: () => showHistory(true),
        })}
      </div>
    </section>
  );
}

/** Where a view lacks what it needs, the bag is shown. */
function viewOf(tab: HubTab, view: View) {
  switch (tab) {
    case "craft":
      return craftingView(view) ?? <PackView {...view} />;
    case "fittings":
      return fittingShelf(view);
    case "pavilion_upgrade":
      return view.pavilion ? <PavilionUpgrades {...view} {...view.pavilion} /> : <PackView {...view} />;
    case "farm_plot":
    case "silo":
    case "barn":
    case "farm":
      return farmView(tab, view) ?? <PackView {...view} />;
    case "studio":
      return (
        <>
          <PavilionSummary {...view} />
          <StudioView {...view}>{craftingView(view)}</StudioView>
        </>
      );
    case "storage":
      return storageView(view) ?? <PackView {...view} />;
    case "market":
      return marketView(view) ?? <PackView {...view} />;
    default:
      return <PackView {...view} />;
  }
}

function craftingView({ craft, activity, ...view }: View) {
  if (!craft) return null;
  return (
    <CraftingTab
      {...view}
      {...craft}
      characterLevel={view.characterStats?.level ?? 1}
      stamina={view.characterStats?.stamina}
      studioActivity={activity === "scrolls" ? "scrolls" : "patterns"}
      stationTier={view.pavilion?.structure.tier}
      stationSummary={<PavilionSummary {...view} />}
      onFindResource={(focusId) => {
        requestResourceFocus(focusId);
        view.onClose();
      }}
    />
  );
}

function storageView({ storage, houseStorage, ...view }: View) {
  if (!storage || !view.hasBuiltHouse || !houseStorage) return null;
  return <HouseStorageTab {...view} {...storage} storage={houseStorage} onSortBag={view.onSort} />;
}

function marketView({ market, characterStats, ...view }: View) {
  return market && characterStats && <MarketTab {...view} {...market} stats={characterStats} />;
}

const FARM_SECTIONS = { farm: undefined, farm_plot: "plots", silo: "silo", barn: "barn" } as const;

function farmView(tab: keyof typeof FARM_SECTIONS, { farm, ...view }: View) {
  if (!farm) return null;
  const cover = view.fitting?.target.regionalFitting;
  return (
    <FarmTab
      {...view}
      {...farm}
      key={tab}
      characterLevel={view.characterStats?.level ?? 1}
      lockedView={FARM_SECTIONS[tab]}
      hasCover={Boolean(cover)}
      hasWindbreak={isWindbreakFitting(cover)}
      coverShelf={tab === "farm_plot" && fittingShelf({ ...view, farm })}
    />
  );
}

/** Built anew for each structure. */
function fittingShelf({ fitting, farm, bag, pending, characterStats }: View) {
  if (!fitting) return null;
  const plot = farm?.farmPlots?.find(({ structureId }) => structureId === fitting.target.id);
  return (
    <RegionalFittingShelf
      key={fitting.target.id}
      {...fitting}
      bag={bag}
      pending={pending}
      level={characterStats?.level ?? 1}
      cropGrowing={Boolean(plot?.cropId)}
      cloche={plot?.upgradeTier === "GLASS_CLOCHE"}
    />
  );
}

interface TopBarProps extends InventoryScreenProps {
  tab: HubTab;
  /** At a machine. */
  isCrafting: boolean;
}

function TopBar(props: TopBarProps) {
  const { tab, isCrafting, characterStats, discoveryStamps = 0, onClose } = props;
  const machine = getMachine(props.craft?.activeMachine ?? "");
  const { t, locale } = useI18n();
  const [key, english] = TITLES[tab] ?? TITLES.inventory;
  const title = titleOfPlace(props) ?? t(key, {}, english);
  const about = [
    props.characterName,
    props.specializationTitle,
    characterStats && t("vitals.levelShort", { level: characterStats.level }, "Lv {{level}}"),
    discoveryStamps > 0 && `${discoveryStamps} Stamps`,
  ];
  const crowns = t("vitals.crowns", {}, "Crowns");
  const back = t("auth.back", {}, "Back");
  return (
    <header className="inv-top">
      <HudButton
        icon="back"
        className="inv-back-btn"
        // It begins with what stands on the button: so it can be spoken to.
        aria-label={
          isCrafting
            ? `${back} · ${t("craft.closeStation", {}, "Close crafting station")}`
            : "Back to coast (Esc)"
        }
        onPress={onClose}
      >
        <span>{back}</span>
      </HudButton>
      <div className="inv-title">
        <h2 id="inventory-title">{title}</h2>
        {isCrafting && machine && (
          <p>
            <b>{machineName(t, machine.id, machine.name)}</b>
          </p>
        )}
        <p title={props.specializationPerk}>
          <Pieces of={about} />
        </p>
      </div>
      {characterStats && (
        <p className="inv-coins" title={crowns}>
          <GameIcon name="compass" /> {amountOf(locale, characterStats.coins, crowns)}
        </p>
      )}
      <CarryMeter {...props} />
    </header>
  );
}

/** Where the building has a name of its own. */
function titleOfPlace({ tab, farm, pavilion, fitting }: TopBarProps): string | undefined {
  if (tab === "fittings" && fitting) return BUILDING_HIERARCHY[fitting.target.templateId]?.name;
  if (tab === "barn" && farm?.publicBarn) return "Craft Quarter Mill & Bakery";
  return tab === "pavilion_upgrade" && pavilion
    ? `${pavilionName(pavilion.structure.templateId)} · Upgrades`
    : undefined;
}

function CarryMeter({ bag, carryUsed, carryCapacity }: InventoryScreenProps) {
  const usable = usableBagSlots(bag);
  const used = bag.slots.slice(0, usable).filter(Boolean).length;
  const { pack } = bag.equipment;
  const bonus = pack ? (ITEM_CATALOG[pack.itemId].carryCapacityBonus ?? 0) : 0;
  const fill = Math.min(100, Math.round((carryUsed / Math.max(1, carryCapacity)) * 100));
  const look = fill >= 100 ? "is-full" : fill >= 80 ? "is-warning" : "";
  return (
    <div
      role="img"
      className={`inv-carry ${look}`.trimEnd()}
      title={`Stackable items count 1 wt per 10 items (max 100/slot) · ${used}/${usable} slots used`}
      aria-label={`Pack weight ${carryUsed} of ${carryCapacity}, ${used} of ${usable} slots`}
    >
      <span>
        Pack Wt · {used}/{usable} slots
      </span>
      <b>
        {carryUsed}/{carryCapacity}
        {bonus > 0 && ` (+${bonus})`}
      </b>
      <i style={{ inlineSize: `${fill}%` }} />
    </div>
  );
}

function UpgradeBanner({ upgradeTarget, onUpgradeBuilding, pending }: InventoryScreenProps) {
  if (!upgradeTarget || !onUpgradeBuilding) return null;
  const { structureId, currentTier, nextTier, nextName, benefit, minLevel, cost } = upgradeTarget;
  const { levelMet, canAfford, capacityBlocker } = upgradeTarget;
  const label = !levelMet
    ? `Need Lv ${minLevel}`
    : capacityBlocker
      ? "Home full"
      : canAfford
        ? `Upgrade to Tier ${nextTier}`
        : "Need materials";
  return (
    <section className="inv-upgrade">
      <div>
        <h3>
          Tier {currentTier} → Tier {nextTier}: {nextName}
        </h3>
        <p>
          {benefit} · Req Lv {minLevel} · Wood {cost.Vurozore} · Stone {cost.Shorestone}
          {cost.Vudadorov > 0 && ` · Glass ${cost.Vudadorov}`}
        </p>
        {capacityBlocker && <p className="loss">{capacityBlocker}</p>}
        {capacityBlocker && <HomeUnits />}
      </div>
      <HudButton
        look="primary"
        pending={pending}
        disabled={!levelMet || !canAfford || Boolean(capacityBlocker)}
        onPress={() => onUpgradeBuilding(structureId)}
      >
        {label}
      </HudButton>
    </section>
  );
}

function firstSlot(bag: Inventory): SlotRef {
  if (bag.equipment.mainhand) return { area: "equip", slot: "mainhand" };
  return filledSlots("bag", bag.slots)[0]?.ref ?? { area: "bag", index: 0 };
}
