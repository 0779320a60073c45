import {
  GEM_CUT_IDS,
  GEM_CUTS,
  GEM_FINISH_IDS,
  GEM_FINISHES,
  GEM_MOTIF_IDS,
  GEM_MOTIFS,
  GEM_SETTABLE_ITEM_IDS,
  GEM_SETTING_MIN_LEVEL,
  type GemSettableItemId,
} from "@brindova/content/gem-settings";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { GemSetting } from "@brindova/protocol/families/craft";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import type { StationSend } from "../crafting/station";
import { ownedCount, type Stock } from "../crafting/workplace";
import { type GemLook, GemSettingPicture } from "./GemSettingPicture";
import { gemSettingName } from "./gemNames";

export interface LapidaryShelfProps extends Stock {
  characterLevel: number;
  gemSettings: readonly GemSetting[];
  pending?: boolean;
  send: StationSend;
}

interface Wish extends GemLook {
  baseItemId: GemSettableItemId;
}

const FIRST_WISH: Wish = { baseItemId: "CAMP_LANTERN", finish: "SEA_GLASS", cut: "cabochon", motif: "tide" };

/** Gems for lanterns and spyglasses: only their look changes, and everything can be taken apart again. */
export function LapidaryShelf(props: LapidaryShelfProps) {
  const { gemSettings } = props;
  const [wish, setWish] = useState(FIRST_WISH);
  const { t } = useI18n();
  const state =
    gemSettings.length > 0 ? ` (${gemSettings.length})` : ` · ${t("gems.preview", {}, "Preview & Set")}`;
  return (
    <Disclosure summary={`${t("gems.title", {}, "Lapidary & Gem Settings")}${state}`}>
      <div className="craft-shelf">
        <p>
          {t(
            "gems.help",
            {},
            "Free lapidary preview. Precious gems and free Sea-Glass occupy the finish choice only — identical functional stats, lossless recovery.",
          )}
        </p>
        <Preview {...wish} />
        <Choices {...props} wish={wish} choose={(changes) => setWish({ ...wish, ...changes })} />
        <SetButton {...props} wish={wish} />
        {gemSettings.length > 0 && (
          <KeptList aria-label={t("gems.mounted", {}, "Mounted gem settings")}>
            {gemSettings.map((setting) => (
              <Mounted key={setting.id} {...props} setting={setting} wish={wish} />
            ))}
          </KeptList>
        )}
      </div>
    </Disclosure>
  );
}

function Preview(wish: Wish) {
  const { baseItemId, finish, cut, motif } = wish;
  const { t, locale } = useI18n();
  return (
    <div className="piece-row">
      <GemSettingPicture {...wish} size={58} />
      <div>
        <b>{gemSettingName({ t, locale }, wish)}</b>
        <small>
          {told(locale, GEM_FINISHES[finish].badgeText)} · {told(locale, GEM_CUTS[cut].silhouette)} ·{" "}
          {told(locale, GEM_MOTIFS[motif].label)}
        </small>
        <small>{told(locale, ITEM_CATALOG[baseItemId].summary)}</small>
      </div>
    </div>
  );
}

type ChoicesProps = LapidaryShelfProps & { wish: Wish; choose(changes: Partial<Wish>): void };

function Choices({ wish, choose, pending, ...stock }: ChoicesProps) {
  const { t, locale } = useI18n();
  const finishLabel = (id: Wish["finish"]) => {
    const { label, gemId } = GEM_FINISHES[id];
    return `${told(locale, label)} (${gemId ? ownedCount(stock, gemId) : t("gems.freeShort", {}, "Free")})`;
  };
  return (
    <div className="craft-top">
      <PickField
        label={t("gems.item", {}, "Optical item")}
        options={GEM_SETTABLE_ITEM_IDS.map((id) => ({
          id,
          label: `${nameOfItem(t, id)} (${ownedCount(stock, id)})`,
        }))}
        picked={wish.baseItemId}
        pick={(id) => choose({ baseItemId: id as Wish["baseItemId"] })}
        disabled={pending}
      />
      <PickField
        label={t("gems.finish", {}, "Finish")}
        spoken={t("gems.spokenFinish", {}, "Lapidary finish")}
        options={GEM_FINISH_IDS.map((id) => ({ id, label: finishLabel(id) }))}
        picked={wish.finish}
        pick={(id) => choose({ finish: id as Wish["finish"] })}
        disabled={pending}
      />
      <PickField
        label={t("gems.cut", {}, "Cut")}
        spoken={t("gems.spokenCut", {}, "Lapidary cut")}
        options={GEM_CUT_IDS.map((id) => ({ id, label: told(locale, GEM_CUTS[id].label) }))}
        picked={wish.cut}
        pick={(id) => choose({ cut: id as Wish["cut"] })}
        disabled={pending}
      />
      <PickField
        label={t("gems.motif", {}, "Motif")}
        spoken={t("gems.spokenMotif", {}, "Bezel motif")}
        options={GEM_MOTIF_IDS.map((id) => ({ id, label: told(locale, GEM_MOTIFS[id].label) }))}
        picked={wish.motif}
        pick={(id) => choose({ motif: id as Wish["motif"] })}
        disabled={pending}
      />
    </div>
  );
}

function SetButton({ wish, characterLevel, pending, send, ...stock }: LapidaryShelfProps & { wish: Wish }) {
  const { baseItemId, ...look } = wish;
  const { t } = useI18n();
  const { gemId } = GEM_FINISHES[look.finish];
  const lacks = [baseItemId, gemId].find((id) => id && ownedCount(stock, id) < 1);
  const isTooLow = characterLevel < GEM_SETTING_MIN_LEVEL;
  const offer = gemId
    ? t("gems.set", { name: nameOfItem(t, gemId) }, "Set {{name}} (lossless)")
    : t("gems.setFree", {}, "Apply Free Sea-Glass Finish");
  const refusal = isTooLow
    ? t("craft.requiresLv", { level: GEM_SETTING_MIN_LEVEL }, "Requires Lv {{level}}")
    : lacks && t("gems.need", { name: nameOfItem(t, lacks) }, "Need 1× {{name}}");
  return (
    <HudButton
      look="primary"
      pending={pending}
      disabled={Boolean(refusal)}
      onPress={() => send("GEM_SET", { base_item_id: baseItemId, ...look })}
    >
      {refusal ?? offer}
    </HudButton>
  );
}

function Mounted(props: LapidaryShelfProps & { setting: GemSetting; wish: Wish }) {
  const { setting, wish, characterLevel, pending, send, ...stock } = props;
  const { id: setting_id, gemId, motif, buyerBound, equipped, status } = setting;
  const { finish, cut, motif: wishedMotif } = wish;
  const { t, locale } = useI18n();
  const isListed = status === "listed";
  const isSame = setting.finish === finish;
  const { gemId: wishedGem } = GEM_FINISHES[finish];
  const hasGem = isSame || !wishedGem || ownedCount(stock, wishedGem) >= 1;
  const state = equipped
    ? ` · ${t("inv.equipped", {}, "Equipped")}`
    : isListed
      ? ` · ${t("pieces.listed", {}, "Listed")}`
      : "";
  return (
    <li className="piece-row">
      <GemSettingPicture {...setting} size={40} />
      <div>
        <b>{gemSettingName({ t, locale }, setting)}</b>
        <small>
          {gemId ? `1× ${nameOfItem(t, gemId)}` : t("gems.freeNone", {}, "Free Sea-Glass (0 gems)")} ·{" "}
          {told(locale, GEM_MOTIFS[motif].label)} ·{" "}
          {buyerBound ? t("pieces.bound", {}, "Bound") : t("pieces.free", {}, "Tradeable")}
          {state}
        </small>
      </div>
      <div className="piece-actions">
        <HudButton
          pending={pending}
          disabled={isListed}
          onPress={() => send("GEM_EQUIP", { setting_id, equipped: !equipped })}
        >
          {equipped ? t("pieces.unequip", {}, "Unequip") : t("pieces.equip", {}, "Equip")}
        </HudButton>
        <HudButton
          pending={pending}
          disabled={isListed || characterLevel < GEM_SETTING_MIN_LEVEL || !hasGem}
          onPress={() => send("GEM_REFIT", { setting_id, finish, cut, motif: wishedMotif })}
        >
          {isSame ? t("gems.refitCut", {}, "Refit Cut") : t("gems.refitFinish", {}, "Refit Finish")}
        </HudButton>
        <HudButton pending={pending} disabled={isListed} onPress={() => send("GEM_UNSET", { setting_id })}>
          {gemId ? t("gems.unset", {}, "Unset & Recover") : t("gems.removeFinish", {}, "Remove Finish")}
        </HudButton>
      </div>
    </li>
  );
}
