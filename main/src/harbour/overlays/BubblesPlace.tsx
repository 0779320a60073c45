/*
 * Hands the chat bubbles in the store to the layer that draws them, and hides them while a map is
 * open or the view is free or far. It also keeps the list short: a quiet shell empties it, and a
 * timer drops what has expired.
 */
import { useEffect } from "react";
import { CHART_ZOOM } from "../../engine3d/sceneView";
import { ownCrew } from "../scene/place";
import { dropExpiredBubbles, nextBubbleRefreshMs } from "../shell/chatBubbles";
import { useIsQuiet, useShellServices } from "../shell/shell";
import { useShell } from "../shell/store";
import { ChatBubbleLayer } from "./ChatBubbleLayer";

/** The bubbles of the game, while heads are near enough to speak. */
export function BubblesPlace({ reducedMotion }: { reducedMotion: boolean }) {
  const shell = useShellServices();
  const { store, model, account } = shell;
  const quiet = useIsQuiet();
  const bubbles = useShell((state) => state.bubbles);
  const isFar = useShell(({ open, worldView }) => {
    return open.worldMap || open.mazeMap || worldView.mode === "free" || worldView.zoom < CHART_ZOOM;
  });

  useEffect(() => {
    if (quiet) store.set({ bubbles: [] });
  }, [quiet, store]);
  useEffect(() => {
    const wait = nextBubbleRefreshMs(bubbles, performance.now());
    if (wait === null) return;
    // One timer serves the whole list. The new list it stores runs this effect again, which sets
    // the next wait, and the list is read afresh because words may have come meanwhile.
    const timer = setTimeout(() => {
      store.set({ bubbles: dropExpiredBubbles(store.get().bubbles, performance.now()) });
    }, wait);
    return () => clearTimeout(timer);
  }, [bubbles, store]);

  const snapshot = store.get().snapshot;
  const crew = snapshot && ownCrew(snapshot.game);
  return (
    <ChatBubbleLayer
      bubbles={bubbles}
      projectActorHeads={() => model.projectActorHeads}
      youId={account.id}
      wingMemberIds={new Set(crew?.members.map(({ accountId }) => accountId))}
      reducedMotion={reducedMotion}
      hidden={isFar}
    />
  );
}
