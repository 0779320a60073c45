import { FARM_ITEM_IDS } from "@brindova/content/farming/silo";
import { useItemNames } from "../../i18n/item-names";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { Meter } from "../../ui/Meter";
import { type FarmGroup, useGoods } from "../goods";
import type { FarmGoods } from "./farmGoods";

const MOST_STORED = 999;
const MOST_TAKEN = 5;

export function Silo({ farm, goods }: { farm: FarmGroup; goods: FarmGoods }) {
  const { pending } = useGoods();
  const nameOf = useItemNames();
  const { stored, capacity } = goods;
  const isAtHand = (itemId: string) => goods.inSilo(itemId) + goods.inPack(itemId) > 0;
  return (
    <section aria-label="Storage Silo Granary" className="silo">
      <Meter
        label="Homestead Storage Silo Granary"
        value={stored}
        max={capacity}
        text={`${stored} / ${capacity} Stored`}
        tone={stored >= capacity ? "bad" : "good"}
      />
      <ul className="farm-tiles">
        {[...FARM_ITEM_IDS.filter(isAtHand), ...FARM_ITEM_IDS.filter((id) => !isAtHand(id))].map((itemId) => {
          const [silo, pack] = [goods.inSilo(itemId), goods.inPack(itemId)];
          const given = Math.min(MOST_STORED, pack);
          const canStore = pack > 0 && stored < capacity;
          return (
            <li key={itemId} className={isAtHand(itemId) ? "farm-plot" : "farm-plot is-dimmed"}>
              <header>
                <ItemArt itemId={itemId} size={44} />
                <div>
                  <b>{nameOf(itemId)}</b>
                  <small>
                    In&nbsp;Silo:&nbsp;{silo} · In&nbsp;Pack:&nbsp;{pack}
                  </small>
                </div>
              </header>
              <div className="item-actions">
                <HudButton
                  look={canStore ? "primary" : "plain"}
                  pending={pending}
                  disabled={!canStore}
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
      <p>
        Bulk temperature-controlled storage for seeds, harvested crops, fertilizer, coastal flour, and feasts.
        Planting and Barn recipes automatically draw from your Silo when your Backpack is light.
      </p>
    </section>
  );
}
