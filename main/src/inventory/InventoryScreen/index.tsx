/*
 * Draws the goods dialog and chooses its body by the current tab. The view from VIEWS is tried
 * first, and PackView stands in when it yields nothing. The props, with knowledge normalized, go
 * both to the chosen view and into GoodsContext for the components below. Slot moves and the
 * studio activity are held here because closing, width and modality depend on them. Craft history
 * takes the place of the whole dialog while it is open on the inventory tab.
 */
import type { Inventory, SlotRef } from "@brindova/content/items/types";
import { normalizeKnowledge } from "@brindova/content/scrolls/knowledge";
import { useLayoutEffect, useMemo, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import { NewsLine } from "../../ui/StatusLine";
import { type Goods, GoodsContext } from "../goods";
import { PackView } from "../pack/PackView";
import { filledSlots } from "../slots/refs";
import { useSlotMoves } from "../slots/useSlotMoves";
import type { HubTab } from "../tabs";
import { UpgradeBanner } from "../upgrades/UpgradeBanner";
import { isAtDraftingTable, type StudioActivity } from "./StudioView";
import { TopBar } from "./TopBar";
import { VIEWS } from "./views";
import "./inventory-screen.css";

const CraftHistory = lazy(async () => ({
  default: (await import("../../credits/CraftHistory")).CraftHistory,
}));

/**
 * Tabs that carry the upgrade banner above their view.
 */
const UPGRADABLE: readonly HubTab[] = ["storage", "silo", "barn", "craft", "studio"];

export interface InventoryScreenProps extends Omit<Goods, "knowledge"> {
  /**
   * Taken in any shape and normalized before use, which is why the type from Goods is left out
   * above.
   */
  knowledge?: unknown;
  initialTab?: HubTab;
  activeTab?: HubTab;
}

/** The one screen for goods: the bag, and the station or building that is used. */
export function InventoryScreen({ activeTab, initialTab = "inventory", ...props }: InventoryScreenProps) {
  const { t } = useI18n();
  const { bag, craft, notice, onClose, onDismissNotice } = props;
  const knowledge = useMemo(() => normalizeKnowledge(props.knowledge), [props.knowledge]);
  const moves = useSlotMoves(() => firstSlot(bag));
  const panel = useRef<HTMLElement>(null);
  // While a slot is held as the source of a move, the first close only lets go of it; the next one
  // closes the screen.
  const closeOrCancel = () => (moves.source ? moves.setSource(null) : onClose());
  useModalFocusTrap(panel, true, closeOrCancel, { autoFocusSelector: ".inv-back-btn" });
  // Keeps the tab of the first render, so a later change of initialTab moves nothing. Only
  // activeTab, when given, can switch the view from outside.
  const view = useRef(initialTab);
  const tab = activeTab ?? view.current;
  const body = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another view begins at its top
  useLayoutEffect(() => {
    body.current?.scrollTo(0, 0);
  }, [tab]);
  const [hasHistory, showHistory] = useState(false);
  const [activity, pickActivity] = useState<StudioActivity>("patterns");
  const leaveHistory = () => {
    showHistory(false);
    // The section is not mounted while the history shows, so the focus waits a frame and looks the
    // button up only then.
    requestAnimationFrame(() => panel.current?.querySelector<HTMLElement>("[data-craft-history]")?.focus());
  };
  // Every hook stands above this return, so that their order is the same with and without the
  // history.
  if (hasHistory && tab === "inventory") {
    return (
      <OnDemand close={leaveHistory}>
        <CraftHistory shelf={panel} back={leaveHistory} onClose={onClose} />
      </OnDemand>
    );
  }
  const goods = { ...props, knowledge };
  // Designing an appearance narrows the screen to the side and also lifts aria-modal; crafting at
  // a machine only narrows it.
  const isDesigning = tab === "studio" && activity === "appearance" && isAtDraftingTable(goods);
  const isCrafting = tab === "craft" && Boolean(craft?.activeMachine);
  const isBesideWork = isCrafting || isDesigning;
  return (
    <GoodsContext value={goods}>
      <section
        ref={panel}
        role="dialog"
        aria-modal={!isDesigning}
        aria-labelledby="inventory-title"
        className={isBesideWork ? "inventory-screen inventory-screen--side" : "inventory-screen"}
      >
        <TopBar tab={tab} isCrafting={isCrafting}>
          <div className="inv-notice">
            <NewsLine>{notice}</NewsLine>
            {notice && onDismissNotice && (
              <HudButton
                look="quiet"
                aria-label={t("pack.dismissNotice", {}, "Dismiss notice")}
                onPress={onDismissNotice}
              >
                ×
              </HudButton>
            )}
          </div>
        </TopBar>
        <div ref={body} className="inv-body">
          {UPGRADABLE.includes(tab) && <UpgradeBanner />}
          {VIEWS[tab]?.(goods, { activity, pickActivity }) || (
            <PackView moves={moves} openCraftHistory={() => showHistory(true)} />
          )}
        </div>
      </section>
    </GoodsContext>
  );
}

function firstSlot(bag: Inventory): SlotRef {
  // The main hand comes first, then the first filled bag slot. With both empty it is bag index 0,
  // so there is always a slot to start from.
  if (bag.equipment.mainhand) return { area: "equip", slot: "mainhand" };
  return filledSlots("bag", bag.slots)[0]?.ref ?? { area: "bag", index: 0 };
}
