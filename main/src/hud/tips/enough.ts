import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { GameState } from "@brindova/protocol/gameState";
import { useEffect, useRef } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useGame } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { missingGoods } from "../../scene/buildings/siteNeeds";
import { buildingOfTip, goodsOfTip } from "./toBuild";

/** A building for which the player gathers, and what it still lacks. */
export interface Wish {
  templateId: BuildingTemplateId;
  missing: readonly string[];
}

/** What the tip asks one to build. */
export function wishOf(game: GameState): Wish | undefined {
  const templateId = buildingOfTip(game);
  const goods = goodsOfTip(game);
  return templateId && goods && { templateId, missing: missingGoods(goods) };
}

/** What the pack has just come to hold enough of. Whoever gathers on has a reason, and hears no more of it. */
export function justEnough(before: Wish | undefined, now: Wish | undefined): string | undefined {
  if (!before || before.templateId !== now?.templateId) return undefined;
  return before.missing.find((itemId) => !now.missing.includes(itemId));
}

/** As a plan calls it. */
function builtWith(t: Translate, itemId: string): string {
  if (itemId === "VUROZORE") return t("hud.wood", {}, "Wood");
  return itemId === "SHORESTONE" ? t("hud.stone", {}, "Stone") : nameOfItem(t, itemId);
}

/** Says when whoever gathers has enough of something. */
export function useEnough(): void {
  const { t } = useI18n();
  const { notices } = useShellServices();
  const game = useGame();
  const wish = wishOf(game);
  const last = useRef(wish);
  const isGathering = game.you.interaction?.power === "SALVAGE";
  useEffect(() => {
    const itemId = justEnough(last.current, wish);
    last.current = wish;
    if (!itemId || !wish || !isGathering) return;
    const { templateId } = wish;
    const building = buildingName(t, templateId, BUILDING_HIERARCHY[templateId].name);
    const item = builtWith(t, itemId);
    notices.notify(t("hud.enoughFor", { item, building }, "That is enough {{item}} for your {{building}}."));
  });
}
