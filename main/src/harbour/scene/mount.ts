/*
 * Lays two canvases over each other in one element, the 3D engine's below and the runtime's above,
 * and lends the model functions that work while both are mounted. The engine and the aim
 * controller are made before the game, because the runtime constructs the scene at once and the
 * scene hands them on to its base. Heads are projected by the engine while its canvas is
 * displayed, and by the 2D scene otherwise. The returned function clears the shared flag first and
 * then takes everything down.
 */
import { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import { Game } from "../../scene/runtime";
import type { SceneModel } from "../../scene/sceneModel";
import { actorStep, projectActors2d } from "./actors";
import { createAimController } from "./aim";
import { WorldScene } from "./WorldScene";

/** How far over somebody's feet their words are shown, in metres. */
export const CHAT_BUBBLE_HEAD_OFFSET = 3.15;

/** Shows the shared world in an element of the page, and gives what takes it away again. */
export function mountWorldScene(container: HTMLElement, model: SceneModel): () => void {
  let isMounted = true;
  const disposers: (() => void)[] = [];
  // An absolutely placed child is measured from its nearest positioned ancestor; a position the
  // page has already chosen is kept.
  if (getComputedStyle(container).position === "static") container.style.position = "relative";
  const engine = new WorldEngine3D(container);
  const aim = createAimController(model, engine);
  Object.assign(engine.canvas.style, { zIndex: "0", pointerEvents: "none", display: "none" });

  let scene: WorldScene | null = null;
  // The display style is the switch between both views. It starts as none, so the 2D scene answers
  // first.
  const isIn3D = () => engine.canvas.style.display !== "none";
  model.projectActorHeads = (ids, heightM = CHAT_BUBBLE_HEAD_OFFSET) => {
    if (!isMounted) return new Map();
    if (isIn3D()) return engine.projectActorAnchors(ids, heightM);
    // The default height gives a factor of 1, and 6.3 m gives 2. While the game is still being
    // constructed `scene` is null, and the map is empty.
    return scene ? projectActors2d(scene.state, ids, heightM / CHAT_BUBBLE_HEAD_OFFSET) : new Map();
  };
  model.projectWorldPoints = (points) =>
    isMounted && isIn3D() ? engine.projectWorldPoints(points) : new Map();

  const canvas = document.createElement("canvas");
  canvas.style.zIndex = "1";
  /** The runtime makes its scene by itself, and runs its first steps at once. */
  class SharedWorld extends WorldScene {
    constructor() {
      super({
        model,
        engine,
        aim,
        container,
        isMounted: () => isMounted,
        onUnmount: (dispose) => disposers.push(dispose),
      });
    }
  }
  const { clientWidth: width, clientHeight: height } = container;
  const game = new Game({ scene: SharedWorld, parent: container, canvas, width, height });
  scene = game.activeScene as SharedWorld;
  model.textures = scene.textures;
  model.actorStep = (id) => scene?.state && actorStep(scene.state, id);

  const listeners = new AbortController();
  const fit = () =>
    engine.resize(container.clientWidth || window.innerWidth, container.clientHeight || window.innerHeight);
  window.addEventListener("resize", fit, { signal: listeners.signal });

  return () => {
    isMounted = false;
    scene = null;
    model.projectActorHeads = undefined;
    model.projectWorldPoints = undefined;
    model.actorStep = undefined;
    model.textures = undefined;
    listeners.abort();
    // Emptying the list before the first call keeps a disposer from running twice. They run while
    // the game and the engine still exist.
    for (const dispose of disposers.splice(0)) dispose();
    game.destroy(true);
    engine.dispose();
  };
}
