/*
 * Draws the head of the inventory: the way back, the title with a line about the player, the
 * crowns and the carry meter. TopBar reads the shared goods and asks titleOfPlace for a building's
 * name before it takes the tab's own title. CarryMeter reads the same goods by itself, so it needs
 * no props.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { getMachine } from "@brindova/content/machines";
import { usableBagSlots } from "@brindova/rules/inventory/slots";
import type { ReactNode } from "react";
import { amountOf, type Translate, useI18n } from "../../i18n";
import { machineName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { Pieces } from "../../ui/Pieces";
import { type Goods, useGoods } from "../goods";
import { GOODS_TABS, type HubTab } from "../tabs";
import { pavilionName } from "../upgrades/PavilionUpgrades";

interface TopBarProps {
  tab: HubTab;
  /** At a machine. */
  isCrafting: boolean;
  children: ReactNode;
}

/** Where the player is, who they are, and what they carry. */
export function TopBar({ tab, isCrafting, children }: TopBarProps) {
  const goods = useGoods();
  const { characterStats, discoveryStamps = 0, onClose } = goods;
  const machine = getMachine(goods.craft?.activeMachine ?? "");
  const { t, locale } = useI18n();
  // A tab that has no entry takes the title of the inventory.
  const [key, english] = GOODS_TABS[tab] ?? GOODS_TABS.inventory;
  const title = titleOfPlace(t, tab, goods) ?? t(key, {}, english);
  // Parts that do not apply stay in the list as false or undefined, so zero stamps leave no "0
  // Stamps".
  const about = [
    goods.characterName,
    goods.specializationTitle && told(locale, goods.specializationTitle),
    characterStats && t("vitals.levelShort", { level: characterStats.level }, "Lv {{level}}"),
    discoveryStamps > 0 && t("pack.stamps", { count: discoveryStamps }, "{{count}} Stamps"),
  ];
  // Serves as the tooltip and as the noun beside the coins. amountOf puts the number behind it
  // where 3 falls under "few", as in Polish.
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
            : t("pack.backToCoast", {}, "Back to coast (Esc)")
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
        <p title={told(locale, goods.specializationPerk ?? "")}>
          <Pieces of={about} />
        </p>
        {children}
      </div>
      {characterStats && (
        <p className="inv-coins" title={crowns}>
          <GameIcon name="compass" /> {amountOf(locale, characterStats.coins, crowns)}
        </p>
      )}
      <CarryMeter />
    </header>
  );
}

/** Where the building has a name of its own. */
function titleOfPlace(t: Translate, tab: HubTab, { farm, pavilion, fitting }: Goods): string | undefined {
  // A name needs both the tab and its part of the goods. If either is absent the result is
  // undefined, and TopBar falls back to the tab's title.
  if (tab === "fittings" && fitting) return pavilionName(t, fitting.target.templateId);
  if (tab === "barn" && farm?.publicBarn) return t("farm.publicBarn", {}, "Craft Quarter Mill & Bakery");
  return tab === "pavilion_upgrade" && pavilion
    ? t("upgrade.titleOf", { name: pavilionName(t, pavilion.structure.templateId) }, "{{name}} · Upgrades")
    : undefined;
}

function CarryMeter() {
  const { bag, carryUsed, carryCapacity } = useGoods();
  const { t } = useI18n();
  const usable = usableBagSlots(bag);
  // Counts filled slots among the usable ones only; what lies in a slot beyond them is left out.
  const used = bag.slots.slice(0, usable).filter(Boolean).length;
  const { pack } = bag.equipment;
  // Only shown behind the capacity, never added to it here.
  const bonus = pack ? (ITEM_CATALOG[pack.itemId].carryCapacityBonus ?? 0) : 0;
  // At least 1 as divisor keeps a capacity of 0 from dividing by zero, and the cap at 100 keeps
  // the bar within its frame when the load is too great.
  const fill = Math.min(100, Math.round((carryUsed / Math.max(1, carryCapacity)) * 100));
  // Judged by the rounded figure: 43 of 54 is 79.6, rounds to 80 and already warns, and 239 of 240
  // counts as full. Full is asked first, since it would pass the test for 80 too.
  const look = fill >= 100 ? "is-full" : fill >= 80 ? "is-warning" : "";
  return (
    <div
      role="img"
      className={`inv-carry ${look}`.trimEnd()}
      title={t(
        "pack.weightHelp",
        { used, usable },
        "Stackable items count 1 wt per 10 items (max 100/slot) · {{used}}/{{usable}} slots used",
      )}
      aria-label={t(
        "pack.spokenWeight",
        { carryUsed, carryCapacity, used, usable },
        "Pack weight {{carryUsed}} of {{carryCapacity}}, {{used}} of {{usable}} slots",
      )}
    >
      <span>{t("pack.weight", { used, usable }, "Pack Wt · {{used}}/{{usable}} slots")}</span>
      <b>
        {carryUsed}/{carryCapacity}
        {bonus > 0 && ` (+${bonus})`}
      </b>
      <i style={{ inlineSize: `${fill}%` }} />
    </div>
  );
}
