import { initThingNames } from "../../i18n/thing-names";
import { listen } from "../../page/events";
import type { SceneModel } from "../../scene/sceneModel";
import { TOUCH_GESTURES } from "../../scene/touchGestures";
import { ownCrew } from "../../scene/whereabouts";
import { interact, send } from "./commands";
import { type SessionEvents, sessionEvents } from "./events";
import type { SessionLink, Shell } from "./shell";
import { openPanel } from "./view";

export interface WorldMakers {
  /** Shows the world in the container, and gives what takes it away. */
  mountScene(container: HTMLElement, model: SceneModel): () => void;
  /** Connects at once. */
  openLink(model: SceneModel, events: SessionEvents): SessionLink;
}

/**
 * Opens the world for a signed-in player, and gives what closes it again. The order matters: the scene runs its first
 * steps while it is mounted, before there is a session or anything else that the model gets below.
 */
export function startWorld(container: HTMLElement, shell: Shell, { mountScene, openLink }: WorldMakers) {
  const { model, store, notices } = shell;
  initThingNames();
  resetModel(shell);
  const unmountScene = mountScene(container, model);
  shell.session = openLink(model, sessionEvents(shell));
  model.hint = notices.notify;
  model.forgetHint = notices.forget;
  const moderated = () => notices.notify("Your account status changed. Open Account to see the decision.");
  const stopHearing = listen("moderation_changed", moderated);
  model.travel = (destination) => travel(shell, destination);
  model.interact = (kind, payload) => interact(shell, kind, payload);
  model.onOpenCabinet = () => {
    shell.sounds.play("cabinet-open", model.muteEffects);
    openPanel(shell, { tab: "storage" });
  };
  let bedAskedAt = Number.NEGATIVE_INFINITY;
  model.onSleepBed = () => {
    const now = performance.now();
    // The second of two quick taps would put the player back into the bed, or out of it.
    if (now - bedAskedAt <= TOUCH_GESTURES.doubleTapMs) return;
    if (interact(shell, "CABIN_SLEEP", {})) bedAskedAt = now;
  };

  return () => {
    stopHearing();
    delete model.interact;
    delete model.onOpenCabinet;
    delete model.onSleepBed;
    const { session } = shell;
    shell.session = null;
    // Commands on their way fail now, and say so: the notices are cleared after that.
    session?.close();
    unmountScene();
    notices.clear();
    store.set({ bubbles: [] });
  };
}

function resetModel({ model, store }: Shell): void {
  store.set({
    snapshot: null,
    link: "connecting",
    hubTabRequest: null,
    heldBuilding: null,
    selected: null,
    guidedTo: null,
  });
  Object.assign(model, {
    snapshot: null,
    paused: true,
    zoom: undefined,
    freeView: undefined,
    manualZoom: false,
    overview: false,
    cameraMode: "follow",
    portalReveal: undefined,
    lookTowards: undefined,
    portalArrival: undefined,
    dismantleHeld: undefined,
    houseAppearancePreview: undefined,
    signalGestures: undefined,
    handiwork: undefined,
  } satisfies Partial<SceneModel>);
  model.onBuildingHold = (heldBuilding) => store.set({ heldBuilding });
  model.onView = (view) => store.set({ view });
  model.onWorldView = (worldView) => store.set({ worldView });
  model.onUsable = (usable) => store.set({ usable });
  model.onGuide = (guide) => {
    const isThere = guide?.near && guide.id === store.get().guidedTo;
    store.set(isThere ? { guide, guidedTo: null } : { guide });
  };
}

const BUSY = "Wait for the current action to finish.";
const NO_COMPASS =
  "Alone you need the Compass in your House to go ashore here. With a Group you can do so now.";

/** Alone, a captain sails at once; a crew is asked. */
function travel(shell: Shell, destination: Parameters<NonNullable<SceneModel["travel"]>>[0]): void {
  const { session, store, notices } = shell;
  // Whoever taps a passage twice is on the way already.
  if (!session || session.travelling) return;
  const game = shell.model.snapshot?.game;
  const crew = game && ownCrew(game);
  if (crew?.members.length === 1) {
    if (!session.sail(destination)) notices.notify(game?.you.tutorial.complete === false ? NO_COMPASS : BUSY);
  } else if (send(shell, "DESTINATION_PROPOSE", { destination })) {
    // The Group's card has the next step now, not the shelf of the place.
    store.set({ crewRequest: store.get().crewRequest + 1, selected: null });
  }
}
