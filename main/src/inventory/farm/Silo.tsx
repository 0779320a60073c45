import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import { useId } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { HudButton, RowSubject } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { Meter } from "../../ui/Meter";
import { type FarmGroup, useGoods } from "../goods";
import type { FarmGoods } from "./farmGoods";

const MOST_STORED = 999;
const MOST_TAKEN = 5;

export function Silo({ farm, goods }: { farm: FarmGroup; goods: FarmGoods }) {
  const { pending } = useGoods();
  const nameOf = useItemNames();
  const { t } = useI18n();
  const listId = useId();
  const { stored, capacity } = goods;
  return (
    <section aria-label={t("farm.granary", {}, "Storage Silo Granary")} className="silo">
      <h3>{t("farm.granaryFill", {}, "Homestead Storage Silo Granary")}</h3>
      <p>
        {t(
          "farm.siloHelp",
          {},
          "Bulk temperature-controlled storage for seeds, harvested crops, fertilizer, coastal flour, and feasts. Planting and Barn recipes automatically draw from your Silo when your Backpack is light.",
        )}
      </p>
      <Meter
        label={t("farm.granary", {}, "Storage Silo Granary")}
        value={stored}
        max={capacity}
        text={t("farm.storedOf", { stored, capacity }, "{{stored}} / {{capacity}} Stored")}
        tone={stored >= capacity ? "bad" : "good"}
      />
      <ul className="farm-tiles">
        {FARM_ITEM_IDS.map((itemId) => {
          const [silo, pack] = [goods.inSilo(itemId), goods.inPack(itemId)];
          const given = Math.min(MOST_STORED, pack);
          const canStore = pack > 0 && stored < capacity;
          return (
            <li key={itemId} className={silo + pack > 0 ? "farm-plot" : "farm-plot is-dimmed"}>
              <header>
                <ItemArt itemId={itemId} size={44} />
                <div>
                  <b id={`${listId}${itemId}`}>{nameOf(itemId)}</b>
                  <small>
                    {t("farm.inSilo", { count: silo }, "In\u00A0Silo:\u00A0{{count}}")} ·{" "}
                    {t("farm.inPack", { count: pack }, "In\u00A0Pack:\u00A0{{count}}")}
                  </small>
                </div>
              </header>
              <RowSubject value={`${listId}${itemId}`}>
                <div className="item-actions">
                  <HudButton
                    look={canStore ? "primary" : "plain"}
                    pending={pending}
                    disabled={!canStore}
                    onPress={() => farm.onSiloDeposit(itemId, given)}
                  >
                    {t("farm.store", { count: given }, "Store ({{count}})")}
                  </HudButton>
                  <HudButton
                    pending={pending}
                    disabled={silo === 0}
                    onPress={() => farm.onSiloWithdraw(itemId, Math.min(MOST_TAKEN, silo))}
                  >
                    {t("farm.take", { count: Math.min(MOST_TAKEN, Math.max(1, silo)) }, "Take {{count}}")}
                  </HudButton>
                </div>
              </RowSubject>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
