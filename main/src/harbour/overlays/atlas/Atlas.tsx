/*
 * Connects the chart to the shell store and the scene model. The snapshot, view report, prompt,
 * preview and selection come from the store and go down to AtlasOverlay as props. What the player
 * does goes back two ways: prompts are set in the store, while the view, the room's origin and the
 * tap handlers are written onto the model. Nothing renders before there is a snapshot.
 */
import { useRef } from "react";
import { clampViewSpan, type SceneView, wrapView } from "../../../engine3d/sceneView";
import { OverviewMapRenderer } from "../../../maps/overview/OverviewMapRenderer";
import type { SceneModel } from "../../../scene/sceneModel";
import { ownEntity } from "../../scene/place";
import { useShellServices } from "../../shell/shell";
import { useShell } from "../../shell/store";
import { guideTo } from "../../shell/view";
import { AtlasOverlay } from "./AtlasOverlay";

/** The painted chart over the shared world. It comes with its painters, and only when it is needed. */
export default function Atlas() {
  const { store, model } = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const worldView = useShell((state) => state.worldView);
  const prompt = useShell((state) => state.autopilotPrompt);
  const preview = useShell((state) => state.preview);
  const selected = useShell((state) => state.selected);
  // Kept in a ref so that these functions stay the same from render to render. AtlasOverlay
  // rebuilds its painter whenever createMap changes, so an inline function would dispose of the
  // map on each render.
  const handlers = useRef({
    createMap: (invalidate: () => void) => new OverviewMapRenderer(invalidate, model.textures),
    stepOf: (id: string) => model.actorStep?.(id),
    hint: (text: string) => model.hint?.(text),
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
    // The span is clamped first because the zoom below is derived from it: 1000 pixels over a span
    // of 1200 give about 0.83.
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
      preview={preview}
      selected={selected}
      select={(id) => guideTo({ store }, id)}
      {...handlers.current}
    />
  );
}
