/*
 * Lets the player choose a blueprint, shape a named piece from it and craft it, either to keep or
 * to list at once. The shelf holds the pattern, finish and sale choice; PieceForm holds name,
 * licence and price, and is mounted anew for each blueprint. The form derives a refusal, a fair
 * price and the bought materials from its props on each render, and the craft button obeys them.
 * Pieces already made are shown below by CraftedPieces.
 */
import { CREATOR_FINISH_IDS, CREATOR_FINISHES } from "@brindova/content/configured-crafts";
import { CREATOR_BLUEPRINTS, type CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import { fairValuePriceBand } from "@brindova/content/stewardship";
import type { ConfiguredCraft, CreatorEntitlement } from "@brindova/protocol/families/craft";
import { useId, useState } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NumberDraft } from "../../ui/NumberDraft";
import { CraftMaterialsLine } from "../crafting/CraftMaterialsLine";
import { boughtAmong, hasEnough, type Stock } from "../crafting/workplace";
import type { CraftActions } from "../goods";
import { CraftedPieces } from "./CraftedPieces";
import { engravedName, fairPrice, fittingLicences, LONGEST_NAME, plainName } from "./wish";

export interface ConfiguredCraftShelfProps
  extends Stock,
    Pick<CraftActions, "onCreatorCraft" | "onConfiguredCraftOp"> {
  configuredCrafts?: readonly ConfiguredCraft[];
  creatorEntitlements?: readonly CreatorEntitlement[];
  pending?: boolean;
  onFindResource?(focusId: string): void;
  /** Why the player can't make this here. */
  blockerFor(blueprint: CreatorBlueprint): string | undefined;
}

/**
 * Pieces with a name and a finish of their own, for oneself or for the market. In the sample nobody keeps their names, and
 * no player buys them.
 */
export function ConfiguredCraftShelf(props: ConfiguredCraftShelfProps) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  // The first blueprint stands in until usePick yields one, so the form has a pattern from the
  // start.
  const [blueprint = CREATOR_BLUEPRINTS[0], pick] = usePick(CREATOR_BLUEPRINTS);
  // Finish and sale choice are kept above the keyed form, so they outlast a change of pattern that
  // resets the rest.
  const [finishId, setFinish] = useState<string>("natural");
  const [isForSale, setForSale] = useState(false);
  return (
    <>
      <PickField
        label={t("pieces.pattern", {}, "Pattern")}
        options={CREATOR_BLUEPRINTS.map(({ id, title, baseItemId }) => ({
          id,
          label: `${nameOf(baseItemId)} · ${told(locale, title)}`,
        }))}
        picked={blueprint.id}
        pick={pick}
      />
      <PieceForm
        key={blueprint.id}
        {...props}
        blueprint={blueprint}
        finishId={finishId}
        setFinish={setFinish}
        isForSale={isForSale}
        setForSale={setForSale}
      />
      {props.onConfiguredCraftOp && (
        <p className="craft-note">
          {t(
            "pieces.note",
            {},
            "Persists custom name, finish, revision, maker credit, and binding. Finishes & creator appearances never add stats or transfer licences.",
          )}
        </p>
      )}
      <CraftedPieces {...props} />
    </>
  );
}

interface PieceFormProps extends ConfiguredCraftShelfProps {
  blueprint: CreatorBlueprint;
  finishId: string;
  setFinish(finishId: string): void;
  isForSale: boolean;
  setForSale(isForSale: boolean): void;
}

/** Name, price and appearance start afresh for each pattern. */
function PieceForm(props: PieceFormProps) {
  const {
    blueprint,
    finishId,
    setFinish,
    creatorEntitlements = [],
    pending,
    blockerFor,
    onCreatorCraft,
  } = props;
  const { isForSale, setForSale } = props;
  const { baseItemId, suggestedPrice, xpReward } = blueprint;
  const nameId = useId();
  const { t, locale } = useI18n();
  // Starts from the catalog name and not the translated one, since the name is stored with the
  // piece and read by others.
  const [typedName, setName] = useState(plainName(baseItemId));
  const [licence, setLicence] = useState("");
  const [typedPrice, setPrice] = useState(suggestedPrice);
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand(baseItemId);
  // The typed price is kept as it is, and this corrected one is shown on the button and sent. With
  // a band of 10–40, a typed 55 becomes 40, and 0 becomes the recommended price.
  const price = fairPrice(blueprint, typedPrice);
  const name = engravedName(typedName);
  const licences = fittingLicences(creatorEntitlements, baseItemId);
  const inputs = blueprint.inputs.map(({ itemId, qty }) => ({ itemId, needed: qty }));
  const isShort = !hasEnough(props, inputs);
  // Set when bought materials are involved. It blocks a piece meant for sale, but for one's own
  // use it only brings up the notice that the result stays bound.
  const bought = boughtAmong(props, inputs);
  const blocker = blockerFor(blueprint);
  // The first obstacle wins: the place's blocker, then a bad name, then missing materials. Someone
  // with an empty name and too little wood is told about the name first.
  const refusal = blocker
    ? told(locale, blocker)
    : name === undefined
      ? t("pieces.badName", {}, "Enter a valid name (1–48 chars)")
      : isShort
        ? t("pieces.gather", {}, "Gather Materials")
        : undefined;
  const craft = () => {
    // Looks the choice up among the licences that fit now, so one that has since gone from the
    // entitlements is not sent. The empty id for no licence matches none and gives undefined.
    const product = licences.find(({ productId }) => productId === licence)?.productId;
    // The guard also narrows name to a string. A piece for sale goes out without a licence,
    // whatever was picked.
    if (name) onCreatorCraft(blueprint, name, finishId, isForSale, price, isForSale ? undefined : product);
  };
  return (
    <>
      <div className="field">
        <label htmlFor={nameId}>{t("pieces.name", {}, "Custom name")}</label>
        <input
          id={nameId}
          aria-label={t("pieces.spokenName", {}, "Custom craft name")}
          maxLength={LONGEST_NAME}
          placeholder={plainName(baseItemId)}
          value={typedName}
          onChange={(event) => setName(event.target.value)}
        />
      </div>
      <PickField
        label={t("orders.finish", {}, "Finish")}
        spoken={t("pieces.spokenFinish", {}, "Craft finish")}
        options={CREATOR_FINISH_IDS.map((id) => ({ id, label: told(locale, CREATOR_FINISHES[id].name) }))}
        picked={finishId}
        pick={setFinish}
      />
      {licences.length > 0 && (
        <PickField
          label={t("pieces.licence", {}, "Licensed appearance (yours)")}
          spoken={t("pieces.spokenLicence", {}, "Licensed creator appearance")}
          options={[
            { id: "", label: t("pieces.noLicence", {}, "None (free finish)") },
            ...licences.map(({ productId, title, licensorName }) => ({
              id: productId,
              label: t("pieces.by", { title, name: licensorName }, "{{title}} · by {{name}}"),
            })),
          ]}
          picked={licence}
          pick={setLicence}
          disabled={isForSale}
        />
      )}
      <CraftMaterialsLine {...props} inputs={inputs} />
      {props.onConfiguredCraftOp && (
        <label className="craft-filter">
          <input
            type="checkbox"
            checked={isForSale}
            onChange={(event) => {
              setForSale(event.target.checked);
              // Clears the licence in both directions: the picker is disabled while selling, and a
              // choice made earlier must not return unnoticed when the box is unticked.
              setLicence("");
            }}
          />
          {t("pieces.listNow", {}, "List directly on Player Market (unbound inputs, free finish only)")}
        </label>
      )}
      {isForSale && (
        <NumberDraft
          label={t("pieces.price", { prices: `${minPrice}–${maxPrice}` }, "Price · {{prices}} Crowns")}
          value={typedPrice}
          min={minPrice}
          max={maxPrice}
          fallback={recommendedPrice}
          onValue={setPrice}
        />
      )}
      <HudButton
        look="primary"
        pending={pending}
        disabled={Boolean(refusal ?? (isForSale && bought))}
        onPress={craft}
      >
        {refusal ??
          (isForSale
            ? t("pieces.makeAndList", { price }, "Craft & List ({{price}} Cr)")
            : t("pieces.make", { xp: xpReward }, "Craft Configured Piece (+{{xp}} XP)"))}
      </HudButton>
      {bought && (
        <small className="loss">
          {isForSale ? told(locale, bought) : t("craft.quoteBound", {}, "The result stays bound to you.")}
        </small>
      )}
    </>
  );
}
