import { useRef } from "react";
import { clampViewSpan, type SceneView, wrapView } from "../../engine3d/sceneView";
import type { SceneModel } from "../../scene/sceneModel";
import { ownEntity } from "../scene/place";
import { useShellServices } from "../shell/shell";
import { useShell } from "../shell/store";
import { guideTo } from "../shell/view";
import { AtlasOverlay } from "./atlas/AtlasOverlay";
import { isAtlasActive } from "./atlas/atlas";

/**
 * The map from above, in its place under everything else. It follows every frame of the view, so it is not there at all
 * while the open world is looked at from near.
 */
export function AtlasPlace() {
  const isNeeded = useShell(({ snapshot, worldView }) => {
    const isOpenWorld = Boolean(snapshot?.game.you.openWorld);
    return !isOpenWorld || isAtlasActive(worldView, isOpenWorld, false);
  });
  return isNeeded ? <Atlas /> : null;
}

function Atlas() {
  const { store, model } = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const worldView = useShell((state) => state.worldView);
  const prompt = useShell((state) => state.autopilotPrompt);
  const selected = useShell((state) => state.selected);
  const handlers = useRef({
    registerTapHandler: (handler: SceneModel["onWorldTap"]) => {
      model.onWorldTap = handler;
    },
    registerLongPressHandler: (handler: SceneModel["onWorldLongPress"]) => {
      model.onWorldLongPress = handler;
    },
  });
  if (!snapshot) return null;
  const look = (wanted: SceneView) => {
    const { width, height } = worldView.size;
    const view = wrapView({ ...wanted, span: clampViewSpan(wanted.span, width, height) });
    Object.assign(model, {
      cameraMode: "free",
      overview: false,
      manualZoom: true,
      zoom: width / view.span,
      freeView: view,
    } satisfies Partial<SceneModel>);
  };
  return (
    <AtlasOverlay
      game={snapshot.game}
      roomId={snapshot.room_id}
      entities={snapshot.entities}
      actor={ownEntity(snapshot)}
      worldView={worldView}
      onOrigin={(origin) => {
        model.origin = origin;
      }}
      setWorldView={look}
      autopilotPreview={prompt}
      onPromptTarget={(autopilotPrompt) => store.set({ autopilotPrompt })}
      onDismissPrompt={() => store.set({ autopilotPrompt: null })}
      selected={selected}
      select={(id) => guideTo({ store }, id)}
      {...handlers.current}
    />
  );
}
