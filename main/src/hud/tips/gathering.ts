/*
 * Keeps a player supplied with places to gather at until a building has all its goods. The shared
 * state is the resource focus together with gathering and guidedTo in the store: useGather sets
 * them for one item, and useGathering moves on to the next missing item or ends the search.
 * Clearing the focus is the one way out, since the effect on focusId does the tidying up.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { useEffect } from "react";
import type { Shell } from "../../harbour/shell/shell";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame } from "../../harbour/shell/world";
import { useGoodsSearch } from "../../inventory/useGoodsSearch";
import { requestResourceFocus, useResourceSearch } from "../../maps/resource-search/focus";
import { salvageNodeSummaries } from "../../maps/resource-search/nodes";
import { nearestPlaceFor } from "../../maps/resource-search/resolve";
import { missingGoods } from "../../scene/buildings/siteNeeds";
import { goodsFor } from "./goodsFor";

/** Leads to the nearest of something that a building takes. */
export function useGather(): (templateId: BuildingTemplateId, itemId: string) => void {
  const { store } = useShellServices();
  const game = useGame();
  const actor = useActor();
  return (templateId, itemId) => {
    requestResourceFocus(`item:${itemId}`);
    const nodes = salvageNodeSummaries(game.salvageNodes ?? []);
    const level = game.you.characterStats?.level ?? 1;
    const place = actor && nearestPlaceFor(itemId, nodes, { x: actor.x, y: actor.y, level });
    // Gathering begins even if no place is found, with a null placeId; guidedTo then keeps its
    // earlier value.
    store.set({ gathering: { templateId, placeId: place?.id ?? null } });
    if (place) store.set({ guidedTo: place.id });
  };
}

/** Goes on with what the building still lacks, also while no tip shows it, and ends with the last of it. */
export function useGathering(): void {
  const { store } = useShellServices();
  const game = useGame();
  const gather = useGather();
  const gathering = useShell((state) => state.gathering);
  const { focusId } = useResourceSearch();
  useEffect(() => {
    if (!focusId) endGathering(store);
  }, [focusId, store]);
  const goods = gathering && goodsFor(game, gathering.templateId);
  // Undefined means that nobody is gathering, while an empty list means that the site has
  // everything.
  const missing = gathering ? (goods ? missingGoods(goods) : []) : undefined;
  useGoodsSearch(missing, (itemId) => {
    // Clearing the focus makes the effect above end the gathering.
    if (gathering && itemId) gather(gathering.templateId, itemId);
    else requestResourceFocus(null);
  });
}

/** Not from where the player has asked to go since. */
function endGathering(store: Shell["store"]): void {
  const { gathering, guidedTo } = store.get();
  if (!gathering) return;
  // A guidedTo that differs from placeId was set by something else since, so it stays.
  store.set({ gathering: null, guidedTo: guidedTo === gathering.placeId ? null : guidedTo });
}
