import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { type FarmGroup, useGoods } from "../goods";
import type { FarmGoods } from "./farmGoods";

const MOST_STORED = 999;
const MOST_TAKEN = 5;

export function Silo({ farm, goods }: { farm: FarmGroup; goods: FarmGoods }) {
  const { pending } = useGoods();
  const nameOf = useItemNames();
  const { stored, capacity } = goods;
  return (
    <section aria-label="Storage Silo Granary">
      <h3>Homestead Storage Silo Granary</h3>
      <p>
        Bulk temperature-controlled storage for seeds, harvested crops, fertilizer, coastal flour, and feasts.
        Planting and Barn recipes automatically draw from your Silo when your Backpack is light.
      </p>
      <p>
        <b>
          {stored} / {capacity} Stored
        </b>
      </p>
      <ul className="farm-tiles">
        {FARM_ITEM_IDS.map((itemId) => {
          const [silo, pack] = [goods.inSilo(itemId), goods.inPack(itemId)];
          const given = Math.min(MOST_STORED, pack);
          return (
            <li key={itemId} className="farm-plot">
              <header>
                <ItemArt itemId={itemId} size={34} />
                <div>
                  <b>{nameOf(itemId)}</b>
                  <small>
                    In Silo: {silo} · In Pack: {pack}
                  </small>
                </div>
              </header>
              <div className="item-actions">
                <HudButton
                  pending={pending}
                  disabled={pack === 0 || stored >= capacity}
                  onPress={() => farm.onSiloDeposit(itemId, given)}
                >
                  Store ({given})
                </HudButton>
                <HudButton
                  pending={pending}
                  disabled={silo === 0}
                  onPress={() => farm.onSiloWithdraw(itemId, Math.min(MOST_TAKEN, silo))}
                >
                  Take {Math.min(MOST_TAKEN, Math.max(1, silo))}
                </HudButton>
              </div>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
