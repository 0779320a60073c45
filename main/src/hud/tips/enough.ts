import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { useEffect, useRef } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useSend } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { useResourceSearch } from "../../maps/resource-search/focus";
import { missingGoods } from "../../scene/buildings/siteNeeds";
import { goodsFor } from "./goodsFor";
import { type TipGame, useTipGame } from "./tipGame";
import { buildingOfTip, goodsOfTip } from "./toBuild";

/** A building for which the player gathers, and what it still lacks. */
export interface Wish {
  templateId: BuildingTemplateId;
  missing: readonly string[];
}

/** What was asked for last counts: a building, or something else that nobody can say when there is enough of. Else it is what the tip proposes. */
export function wishOf(
  game: TipGame,
  asked: BuildingTemplateId | undefined,
  focusId: string | null,
): Wish | undefined {
  const templateId = asked ?? (focusId ? undefined : buildingOfTip(game));
  if (!templateId) return undefined;
  const goods = asked ? goodsFor(game, asked) : goodsOfTip(game);
  return goods && { templateId, missing: missingGoods(goods) };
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

/** Ends the gathering as soon as there is enough. */
export function useEnough(): void {
  const { t } = useI18n();
  const { notices } = useShellServices();
  const game = useTipGame();
  const send = useSend();
  const asked = useShell(({ gathering }) => gathering?.templateId);
  const { focusId } = useResourceSearch();
  const wish = wishOf(game, asked, focusId);
  const last = useRef(wish);
  const isGathering = game.you.interaction?.power === "SALVAGE";
  useEffect(() => {
    const itemId = justEnough(last.current, wish);
    last.current = wish;
    if (!itemId || !wish || !isGathering) return;
    const { templateId } = wish;
    const building = buildingName(t, templateId, BUILDING_HIERARCHY[templateId].name);
    const item = builtWith(t, itemId);
    const news = t("hud.enoughFor", { item, building }, "That is enough {{item}} for your {{building}}.");
    // The server's own word on it comes right after its answer.
    send("INTERACT_STOP", {}, () => queueMicrotask(() => notices.notify(news)));
  });
}
