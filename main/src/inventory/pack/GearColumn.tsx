import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { EQUIPMENT_SLOTS } from "@brindova/content/items/types";
import { useState } from "react";
import { type Translate, useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { LearnedSpells } from "../../quests/combat/LearnedSpells";
import { HudButton } from "../../ui/HudButton";
import { EquipmentSlotGhost } from "../../ui/ItemArt/EquipmentSlotGhost";
import { CultivationJournal } from "../cultivation/CultivationJournal";
import { levelOf, useGoods } from "../goods";
import { Buffs, CharacterSheet, WorkRatesList } from "./CharacterSheet";
import { LearnedFolio } from "./LearnedFolio";
import { MaterialJournal } from "./MaterialJournal";
import type { DrawSlot, PackViewProps } from "./PackView";

const equipment = (t: Translate) => ({
  mainhand: {
    name: t("pack.mainHand", {}, "Main Hand"),
    caption: t("pack.main", {}, "Main"),
    hint: t("pack.mainHint", {}, "Hatchet, chisel, mallet"),
  },
  offhand: {
    name: t("pack.offHand", {}, "Off-Hand"),
    caption: t("pack.offHand", {}, "Off-Hand"),
    hint: t("pack.offHint", {}, "Lantern, spyglass"),
  },
  pack: {
    name: t("pack.pack", {}, "Pack"),
    caption: t("pack.pack", {}, "Pack"),
    hint: t("pack.packHint", {}, "Pouch, satchel, or pack"),
  },
});

interface GearColumnProps extends Pick<PackViewProps, "openCraftHistory"> {
  drawSlot: DrawSlot;
}

/** Worn gear, and what it makes of the character. */
export function GearColumn({ drawSlot, openCraftHistory }: GearColumnProps) {
  const goods = useGoods();
  const { bag, characterStats, stats, carryCapacity, knowledge, onlineMode, cultivation } = goods;
  const { now = Date.now(), materialJournal = [] } = goods;
  const { t } = useI18n();
  const [open, setOpen] = useState({ folio: false, journal: false });
  const { offhand, pack } = bag.equipment;
  const packBonus = pack ? (ITEM_CATALOG[pack.itemId].carryCapacityBonus ?? 0) : 0;
  return (
    <section
      aria-label={t("pack.gearAndStats", {}, "Equipped gear and castaway stats")}
      className="pack-column"
    >
      <h3>
        {t("pack.gear", {}, "Equipped Gear")}{" "}
        {offhand?.itemId === "CAMP_LANTERN" && (
          <span className="tag">{t("pack.lanternLit", {}, "Lantern Lit")}</span>
        )}
      </h3>
      <div className="slot-row">
        {EQUIPMENT_SLOTS.map((slot) => {
          const { name, caption, hint } = equipment(t)[slot];
          const worn = bag.equipment[slot];
          return drawSlot(
            { area: "equip", slot },
            {
              label: name,
              emptyTitle: `${name} — ${hint}`,
              caption,
              artSize: 32,
              children: (
                <>
                  {!worn && <EquipmentSlotGhost slot={slot} />}
                  <span className="item-slot-name">
                    {worn ? nameOfItem(t, worn.itemId) : t("pack.empty", {}, "Empty")}
                  </span>
                </>
              ),
            },
          );
        })}
      </div>
      {characterStats && <CharacterSheet stats={characterStats} />}
      <WorkRatesList
        bag={bag}
        stats={stats}
        knowledge={knowledge}
        carryCapacity={carryCapacity}
        packBonus={packBonus}
        now={now}
      />
      <Buffs bag={bag} stats={characterStats} now={now} />
      {cultivation && <CultivationJournal profile={cultivation} />}
      <LearnedFolio
        knowledge={knowledge}
        open={open.folio}
        onToggle={() => setOpen({ ...open, folio: !open.folio })}
        spells={onlineMode && <LearnedSpells level={levelOf(goods)} knowledge={knowledge} />}
      />
      {onlineMode && openCraftHistory && (
        <HudButton icon="next" look="quiet" data-craft-history="" onPress={openCraftHistory}>
          {t("project.history", {}, "Craft history")}
        </HudButton>
      )}
      <MaterialJournal
        entries={materialJournal}
        open={open.journal}
        onToggle={() => setOpen({ ...open, journal: !open.journal })}
      />
    </section>
  );
}
