import { nearestTo, pointDistance } from "@brindova/content/world-geography/units";
import type { Snapshot } from "@brindova/protocol/messages";
import { useEffect, useMemo, useRef } from "react";
import { useResourceSearch } from "../../maps/resource-search/focus";
import { salvageNodeSummaries } from "../../maps/resource-search/nodes";
import { type ResourceFocusTarget, resolveResourceFocus } from "../../maps/resource-search/resolve";
import { isWrapping, offsetBetween, ownEntity } from "../scene/place";
import { useShellServices } from "./shell";
import { useShell } from "./store";

/** In world units: whoever stands so near to something sees it, wherever they look. */
const AT_FEET = 80;

/** Where the resource that the player looks for is to be found from here. The scene points out the nearest node, and turns there when it is asked for. */
export function useResourceFocus(): ResourceFocusTarget | null {
  const { model, store } = useShellServices();
  const { focusId } = useResourceSearch();
  const snapshot = useShell((state) => (focusId ? state.snapshot : null));
  const target = useMemo(() => snapshot && focusTarget(focusId, snapshot), [focusId, snapshot]);
  const isLed = useShell(({ guidedTo }) => guidedTo !== null);
  const nodeId =
    target?.nearbyNodeId ?? (target && snapshot && !isLed ? nodeFarOff(target, snapshot) : undefined);
  const shown = useRef(focusId);
  useEffect(() => {
    const { snapshot } = store.get();
    const player = snapshot && ownEntity(snapshot);
    if (shown.current === focusId || !player) return;
    shown.current = focusId;
    const place = snapshot.game.salvageNodes?.find(({ id }) => id === nodeId) ?? target?.area;
    const way = place && offsetBetween(snapshot.game, place, player);
    if (way && Math.hypot(way.x, way.y) > AT_FEET) model.lookTowards = way;
  }, [model, store, focusId, nodeId, target]);
  useEffect(() => {
    model.resourceFocusId = nodeId;
    return () => {
      model.resourceFocusId = undefined;
    };
  }, [model, nodeId]);
  return target;
}

/** What the search has found beyond the player's reach. Whoever is led somewhere sees the light there instead. */
function nodeFarOff({ area, sourceIds }: ResourceFocusTarget, snapshot: Snapshot): string | undefined {
  const player = ownEntity(snapshot);
  if (!area || !player) return undefined;
  const there = salvageNodeSummaries(snapshot.game.salvageNodes ?? [])
    .filter((node) => node.harvestable && sourceIds.includes(node.sourceId))
    .filter((node) => pointDistance(node, area) <= area.radius);
  return nearestTo(player, there)?.id;
}

function focusTarget(focusId: string | null, snapshot: Snapshot): ResourceFocusTarget | null {
  const player = ownEntity(snapshot);
  const { game } = snapshot;
  // The home islands have places of their own, where no map of the world leads.
  if (!player || !isWrapping(game)) return null;
  const { x, y } = player;
  const level = game.you.characterStats?.level ?? 1;
  return resolveResourceFocus(focusId, salvageNodeSummaries(game.salvageNodes ?? []), {
    x,
    y,
    level,
    hasCircuits: true,
  });
}
