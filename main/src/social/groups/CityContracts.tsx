/*
 * Shows the open supply contracts of a city, lets its citizens post new ones and deliver goods for
 * those of others. The form keeps its fields as raw text in the shared `inputs` and converts them
 * only when the contract is posted. Each card works out from the contract, the player's bag and
 * the player's own goods how much one press delivers.
 */
import type { ItemId } from "@brindova/content/items/ids";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { City } from "@brindova/protocol/worldLists";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { ownCrew } from "../../harbour/scene/place";
import { InCabinet } from "../../harbour/shell/InCabinet";
import { useGivingRefusal, useOwnGoods } from "../../harbour/shell/useOwnGoods";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { CityField } from "./CityField";
import { CONTRACT_ITEMS, citizenName, fairReward, typedWithin } from "./cityValues";
import type { CityInputs } from "./useCityInputs";

interface CityContractsProps {
  city: City;
  inputs: CityInputs;
}

/** Goods that a city buys from its citizens. */
export function CityContracts({ city, inputs }: CityContractsProps) {
  const { t } = useI18n();
  // The message for an empty list goes by this filtered list, so a city whose contracts are all
  // closed shows it too.
  const open = city.supplyContracts.filter(({ status }) => status === "open");
  // The list is keyed by the city, so looking at another city mounts a fresh list instead of
  // reusing the one before.
  return (
    <section>
      <h3>{t("city.contracts", {}, "Paid Civic Supply Contracts")}</h3>
      {city.isCitizen && <ContractForm city={city} inputs={inputs} />}
      <KeptList key={city.id}>
        {open.map((contract) => (
          <ContractCard key={contract.id} city={city} contract={contract} />
        ))}
      </KeptList>
      {open.length === 0 && <p>{t("city.noContracts", {}, "No open supply contracts right now.")}</p>}
    </section>
  );
}

/**
 * The reward starts from the recommended price of the chosen item and can then be typed over. The
 * quantity is left alone when the item changes.
 */
function ContractForm({ city, inputs }: CityContractsProps) {
  const { t } = useI18n();
  const nameOf = useItemNames();
  const pending = useUntilSeen(usePending());
  const send = useSend();
  const { itemId, quantity, reward } = inputs;
  // Worked out anew on each render, so the band shown below follows the chosen item at once.
  const { minPrice, maxPrice } = fairValuePriceBand(itemId);
  // Item and reward are set in one change, because a reward typed for the former item says nothing
  // about the price of the new one.
  const choose = (id: string) =>
    inputs.set({ itemId: id, reward: String(fairValuePriceBand(id).recommendedPrice) });
  // Both fields hold free text until here. The quantity is read with the bounds 1 and 500, and the
  // reward is checked against the item it is offered for.
  const post = () =>
    send("CITY_CONTRACT_POST", {
      city_id: city.id,
      item_id: itemId as ItemId,
      qty: typedWithin(quantity, 1, 500),
      unit_reward: fairReward(itemId, reward),
    });
  return (
    <div className="city-form">
      <PickField
        label={t("city.contractItem", {}, "Contract item")}
        options={CONTRACT_ITEMS.map((id) => ({ id, label: nameOf(id) }))}
        picked={itemId}
        pick={choose}
      />
      <CityField
        label={t("city.contractQuantity", {}, "Contract quantity")}
        value={quantity}
        change={(text) => inputs.set({ quantity: text })}
      />
      <CityField
        label={t("city.contractReward", {}, "Contract unit reward Crowns")}
        value={reward}
        change={(text) => inputs.set({ reward: text })}
      />
      <p>
        {t(
          "city.fairBand",
          { from: minPrice, to: maxPrice },
          "Fair band: {{from}}–{{to}} Cr/ea (funded by city treasury)",
        )}
      </p>
      <HudButton disabled={pending} onPress={post}>
        {t("city.postContract", {}, "Post Supply Contract")}
      </HudButton>
    </div>
  );
}

/**
 * Everyone sees the progress and the price, but only citizens other than the poster get the button
 * to deliver. A refusal both disables that button and is written out below it.
 */
function ContractCard({ city, contract }: { city: City; contract: City["supplyContracts"][number] }) {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const nameOf = useItemNames();
  const refusalOf = useGivingRefusal();
  const ownOf = useOwnGoods();
  const { id, itemId, qtyNeeded, qtyDelivered, unitReward, postedByName } = contract;
  const you = ownCrew(game)?.members.find(({ accountId }) => accountId === game.you.id);
  // The poster is recognised by name: the character name counts first, and the username only where
  // that is empty. A player who isn't found among the crew has neither, so the posted name then
  // matches nothing.
  const isOwn = postedByName === (you?.characterName || you?.username);
  const carried = countBagItem(game.you.bag, itemId);
  // Asked only when something is carried, and for a single piece. Whoever has none sees a disabled
  // button without a reason for refusal.
  const refusal = carried > 0 ? refusalOf([{ itemId, qty: 1 }]) : undefined;
  // What came from other players stays with them.
  const qty = Math.min(Math.max(0, qtyNeeded - qtyDelivered), carried, ownOf(itemId));
  // With 10 needed, 4 delivered, 8 carried and 5 of those the player's own, `qty` is the least of
  // 6, 8 and 5, so 5. At 0 the button is disabled. The cabinet hint goes by what is carried: here
  // it would appear below 6.
  return (
    <li className="city-card">
      <b>{`${nameOf(itemId)} (${qtyDelivered}/${qtyNeeded})`}</b>
      <span className="city-badge">{t("city.each", { price: unitReward }, "{{price}} Cr/ea")}</span>
      <p>
        {t("city.postedBy", { name: citizenName(postedByName) }, "Posted by {{name}}")}
        {` · ${t("city.youHave", { carried }, "You have {{carried}}")}`}
      </p>
      {carried < qtyNeeded - qtyDelivered && <InCabinet goods={[{ itemId, name: nameOf(itemId) }]} />}
      {city.isCitizen && !isOwn && (
        <HudButton
          disabled={pending || qty < 1 || refusal !== undefined}
          onPress={() =>
            send("CITY_CONTRACT_DELIVER", { city_id: city.id, contract_id: id, qty: Math.max(1, qty) })
          }
        >
          {t("city.deliver", { amount: qty }, "Deliver {{amount}}")}
        </HudButton>
      )}
      {city.isCitizen && !isOwn && refusal && <p>{refusal}</p>}
    </li>
  );
}
