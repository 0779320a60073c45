import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import { useShell } from "../shell/store";
import { isAtlasActive } from "./atlas/isAtlasActive";

const Atlas = lazy(() => import("./atlas/Atlas"));

/**
 * The map from above, in its place under everything else. It follows every frame of the view, so it is not there at all
 * while the open world is looked at from near.
 */
export function AtlasPlace() {
  const isNeeded = useShell(({ snapshot, worldView }) => {
    if (!snapshot) return false;
    const isOpenWorld = Boolean(snapshot.game.you.openWorld);
    return !isOpenWorld || isAtlasActive(worldView, isOpenWorld);
  });
  return (
    isNeeded && (
      <OnDemand>
        <Atlas />
      </OnDemand>
    )
  );
}
