/*
 * Routes mouse, touch, wheel and key events into one camera gesture at a time. A press is recorded
 * in `#pointers`, its moves decide whether it becomes an orbit, a look or a pinch, and its release
 * ends that. Once it has become something else, `#consumed` bars the tap and the long press. Pinch
 * reads the same map of pointers, while PointerLook and CameraKeys reach back through hooks. `tap`
 * and the walking questions need the pointer still recorded, so they must be asked before the
 * release listener on the window runs. `#clear` drops the whole gesture at once.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { FollowCamera } from "../../engine3d/followCamera";
import type { Scene } from "../runtime";
import { dragOrbit, isHudElement, isMessage, pointerOffset } from "../sceneInput";
import { TOUCH_GESTURES } from "../touchGestures";
import { type CameraKeyHooks, CameraKeys } from "./CameraKeys";
import { Pinch } from "./Pinch";
import { attachPointerLook, type PointerLook } from "./PointerLook";
import { createFirstPersonReticle } from "./reticle";
import type { CameraGestures, CameraInputOptions, TapCallback } from "./types";

const DRAG_PX = 8;
/** Fingers that only spread slide less. */
const SLIDE_PX = 60;
/** Two fingers of one hand come down within so long. */
const TOGETHER_MS = 250;
/**
 * Indexed by the wheel event's `deltaMode`: pixels, lines, pages. Three lines make 96 px.
 */
const WHEEL_PX = [1, 32, 400];
const WHEEL_LIMIT_PX = 240;

/**
 * A bit of `buttons`, where the left button is 1 and the right one 2, so both together are 3.
 */
const LEFT = 1;
const BOTH_BUTTONS = 3;
/**
 * A value of `button`, which numbers the one that changed, and not a mask of `buttons`.
 */
const RIGHT_BUTTON = 2;

interface Press extends Point {
  /** By the event's own time: a slow frame must not part two fingers, or make a long press of a tap. */
  at: number;
}

interface PointerEntry extends Press {
  type: string;
}

interface LongPress {
  id: number;
  timer: number;
  /**
   * What `reserveLongPress` answered at the press. It holds only until the timer fires or is
   * cancelled.
   */
  reserved: boolean;
}

/** Turns mouse, touch, wheel and keys on a world into looking, zooming, taps and long presses. */
export class CameraInput implements CameraGestures {
  readonly #scene: Scene;
  readonly #isEnabled: () => boolean;
  readonly #zoom: (factor: number) => void;
  readonly #recentre: () => void;
  readonly #options: CameraInputOptions;
  readonly #canvas: HTMLCanvasElement;
  readonly #camera: FollowCamera | undefined;
  readonly #listeners = new AbortController();
  readonly #look: PointerLook;
  readonly #keys: CameraKeys;
  readonly #reticle: HTMLElement | null;
  readonly #touchAction: string;
  /**
   * Kept in the order in which they came down: the first entry is taken for the first finger.
   * Pinch holds this very map, so entries are changed in place.
   */
  readonly #pointers = new Map<number, PointerEntry>();
  /** Fingers that came down on a panel or beside the world. */
  readonly #fingersBeside = new Map<number, Press>();
  /** The gesture became something else: no tap and no click may come of it. */
  #consumed = false;
  #travelledPx = 0;
  /**
   * Stays true when one of the two lifts, so that the finger left over does not tap. The next
   * gesture resets it.
   */
  #hadTwoFingers = false;
  #mouseLook: number | null = null;
  #touchLook: number | null = null;
  /**
   * Fields are set from top to bottom, so this must stay below `#pointers`.
   */
  readonly #pinch = new Pinch(this.#pointers, (dx, dy, spread) => this.#followPinch(dx, dy, spread));
  /** How far the fingers of this pinch have slid together. */
  #slidPx = 0;
  /**
   * A second finger beside a walking one, still undecided. It keeps the place where it came down,
   * while its entry in `#pointers` moves on.
   */
  #runJump: (Press & { id: number }) | null = null;
  #bothButtons = false;
  #longPress: LongPress | null = null;
  /**
   * Set only if the callback answered true. Then no tap or click follows.
   */
  #longPressFired = false;
  #disposed = false;

  constructor(
    scene: Scene,
    isEnabled: () => boolean,
    zoom: (factor: number) => void,
    recentre: () => void,
    options: CameraInputOptions = {},
  ) {
    this.#scene = scene;
    this.#isEnabled = isEnabled;
    this.#zoom = zoom;
    this.#recentre = recentre;
    this.#options = options;
    this.#canvas = scene.game.canvas;
    this.#camera = options.orbit;
    this.#touchAction = this.#canvas.style.touchAction;
    // Otherwise the browser would scroll or zoom the page with these fingers and cancel their
    // pointers.
    this.#canvas.style.touchAction = "none";
    const surface = options.surface ?? this.#canvas;
    this.#look = attachPointerLook(surface, this.#canvas, this.#lookHooks(), this.#listeners.signal);
    this.#keys = new CameraKeys(options.orbit, this.#keyHooks(), this.#listeners.signal);
    this.#reticle = options.onAimSelect ? createFirstPersonReticle(this.#canvas) : null;
    this.#listen(surface);
  }

  get isPinching(): boolean {
    // `isRecent` keeps this true for 350 ms after the last pinch movement, so fingers that lift
    // one after the other start no walk.
    return this.#pinch.isRecent || this.#pinch.isOn || this.#mayPinch();
  }

  /** A second finger right after the first will jump or turn the view. Until it shows which, nobody walks. */
  #mayPinch(): boolean {
    const [first] = this.#pointers.values();
    // With the first finger at 1000 ms, a second at 1200 may still pinch, but one at 1300 joins a
    // walk that is already going on. If the first lifts, the second becomes `first` and the gap is
    // 0.
    return this.#runJump !== null && this.#runJump.at - first.at <= TOGETHER_MS;
  }

  get hadTwoFingers(): boolean {
    return this.#hadTwoFingers;
  }

  get isDualMouseForward(): boolean {
    return this.#bothButtons && this.#isEnabled();
  }

  tap(pointer: { id: number; getDistance(): number }, callback: TapCallback): void {
    const entry = this.#pointers.get(pointer.id);
    if (!entry || this.#runJump?.id === pointer.id || this.#hadTwoFingers) return;
    if (this.isPinching || this.#consumed || this.#longPressFired || pointer.getDistance() > DRAG_PX) return;
    // A mouse's tap waits for the click that follows the release, since that tells a single click
    // from a double one. A finger's tap runs at once.
    if (entry.type === "mouse") this.#look.queueTap(callback);
    else callback();
  }

  isTouchPointer(id: number): boolean {
    return this.#pointers.get(id)?.type === "touch";
  }

  canHoldWalk(id: number): boolean {
    // With an orbit camera a held mouse button turns the view instead of walking. A pointer that
    // is not recorded gets a yes.
    return this.#pointers.get(id)?.type !== "mouse" || !this.#camera?.active;
  }

  holdingForContext(id: number): boolean {
    return this.#longPress?.id === id && this.#longPress.reserved;
  }

  canWalkPointer(id: number): boolean {
    const isBusy = id === this.#runJump?.id || id === this.#touchLook || id === this.#mouseLook;
    return this.#pointers.has(id) && !isBusy && !this.isPinching;
  }

  clear(): void {
    // Nobody interrupted, so `onLookInterrupted` is told only if something was turning the view.
    this.#clear(false);
  }

  sync(): void {
    // Must be asked again whenever the perspective may have changed: the reticle follows the
    // answer, and a look that is no longer allowed ends here.
    const canLook = this.#canLook();
    // The page is touched only by a change.
    if (this.#reticle?.hidden === canLook) this.#reticle.hidden = !canLook;
    if (!canLook && (this.#look.looking || this.#touchLook !== null)) this.#clear(true);
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#clear(false);
    this.#disposed = true;
    // PointerLook and CameraKeys listen with the same signal, so this silences them too.
    this.#listeners.abort();
    this.#reticle?.remove();
    this.#canvas.style.touchAction = this.#touchAction;
  }

  #listen(surface: HTMLElement): void {
    const { signal } = this.#listeners;
    // The capture phase lets a press or a move be recorded before listeners further in hear of it
    // and ask about it.
    const capture = { signal, capture: true };
    surface.addEventListener("pointerdown", (event) => this.#press(event), capture);
    // `#wheel` calls `preventDefault`, which a passive listener may not do.
    surface.addEventListener("wheel", (event) => this.#wheel(event), { signal, passive: false });
    surface.addEventListener("contextmenu", (event) => this.#contextMenu(event), { signal });
    window.addEventListener("pointerdown", (event) => this.#pressBeside(event, surface), capture);
    // On the window, so that a drag goes on when it leaves the surface.
    window.addEventListener("pointermove", (event) => this.#move(event), capture);
    // Not in the capture phase: the scene asks about taps while it hears of the release, which is before this.
    window.addEventListener("pointerup", (event) => this.#release(event), { signal });
    window.addEventListener("pointercancel", (event) => this.#cancel(event), { signal });
    window.addEventListener("blur", () => this.#clear(true), { signal });
    window.addEventListener("pagehide", () => this.#clear(true), { signal });
    window.addEventListener("resize", () => this.#hasTouch() && this.#clear(true), { signal });
    document.addEventListener("visibilitychange", () => document.hidden && this.#clear(true), { signal });
    // When the focus goes to a panel the look has to end, or the mouse would go on turning the
    // view behind it.
    const leavesForHud = (event: FocusEvent) => this.#look.looking && isHudElement(event.target);
    document.addEventListener("focusin", (event) => leavesForHud(event) && this.#clear(true), { signal });
    this.#scene.events.once("shutdown", () => this.dispose());
    this.#scene.events.once("destroy", () => this.dispose());
  }

  #lookHooks() {
    return {
      active: () => this.#enabled(),
      canCapture: () => this.#canLook(),
      orbit: (dx: number, dy: number) => this.#orbitBy(dx, dy),
      fromHud: isHudElement,
      suppressClick: () => this.#consumed || this.#longPressFired,
      // For a capture the browser ends by itself, as on Escape. `releaseLook` clears `looking`
      // before it gives the mouse back, so it does not lead here.
      onCaptureLost: () => this.#clear(true),
    };
  }

  #keyHooks(): CameraKeyHooks {
    return {
      enabled: () => this.#enabled(),
      isLooking: () => this.#look.looking || this.#look.locked,
      canLookInFirstPerson: () => this.#canLook(),
      interrupt: () => this.#clear(true),
      zoom: (factor) => this.#zoomBy(factor),
      recentre: () => {
        this.#recentre();
        this.sync();
      },
      onAimSelect: this.#options.onAimSelect,
    };
  }

  /** The zoom may change the perspective. */
  #zoomBy(factor: number): void {
    this.#zoom(factor);
    this.sync();
  }

  #enabled(): boolean {
    return !this.#disposed && Boolean(this.#scene.cameras?.main) && this.#isEnabled();
  }

  /** In the first person the view turns with the pointer. */
  #canLook(): boolean {
    // Without a `canLookInFirstPerson` option the answer is no.
    const isFirstPerson = this.#camera?.active && this.#camera.firstPerson;
    return Boolean(
      isFirstPerson && !document.hidden && this.#enabled() && this.#options.canLookInFirstPerson?.(),
    );
  }

  #press(event: PointerEvent): void {
    const { pointerId: id, pointerType, button, buttons } = event;
    const isMouse = pointerType === "mouse";
    // A left press on a message counts even where panels are left out. It may become a tap or a
    // drag, but not a long press.
    const isOnMessage = isMouse && buttons === LEFT && isMessage(event.target);
    const isMeant = this.#enabled() && (isOnMessage || !isHudElement(event.target));
    // Comes before the return below, because a press on a panel must also make PointerLook forget
    // a waiting tap.
    this.#look.pointerDown(isMeant && isMouse && buttons === LEFT);
    if (!isMeant) return;
    // The mask ignores other buttons: with the middle one held too, `buttons` is 7, and 7 & 3 is
    // still 3.
    if (isMouse && (buttons & BOTH_BUTTONS) === BOTH_BUTTONS) {
      this.#bothButtons = true;
      this.#steerWithMouse(id);
      event.preventDefault();
      return;
    }
    // While the mouse looks around, a further press is neither recorded nor passed on to elements
    // further in, so it cannot tap or walk.
    if (isMouse && (this.#look.looking || this.#look.locked)) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    const isOrbitPress = isMouse && button === RIGHT_BUTTON && Boolean(this.#camera?.active);
    if ((isMouse && button !== 0 && !isOrbitPress) || this.#mouseLook !== null) return;
    if (this.#pointers.size === 0) this.#beginGesture();
    // A pinch is between two, so a third finger is not recorded.
    if (this.#pointers.size >= 2 && !isMouse) return;
    // Read before the new entry goes in, or a lone finger would find itself and pass for a second
    // one.
    const [first] = this.#pointers.keys();
    const point = pointerOffset(this.#canvas, event);
    this.#pointers.set(id, { ...point, at: event.timeStamp, type: pointerType });
    this.#hadTwoFingers ||= this.#pointers.size > 1;

    if (isOrbitPress) this.#startOrbit(event);
    else if (first !== undefined && pointerType === "touch" && this.#options.isWalkingTouch?.(first)) {
      this.#runJump = { id, ...point, at: event.timeStamp };
      this.#cancelLongPress();
    } else if (this.#pointers.size > 1) this.#startPinch();
    else if (this.#options.longPress && !isOnMessage) this.#awaitLongPress(id, point);
  }

  #beginGesture(): void {
    this.#consumed = false;
    this.#travelledPx = 0;
    this.#longPressFired = false;
    // This leaves the time of the last pinch movement alone, so a new press right after a pinch
    // still falls into its quiet time.
    this.#pinch.end();
    this.#hadTwoFingers = false;
    this.#slidPx = 0;
  }

  #pressBeside(
    { pointerId, pointerType, target, clientX, clientY, timeStamp }: PointerEvent,
    surface: Node,
  ): void {
    const isOnWorld = surface.contains(target as Node) && !isHudElement(target);
    if (pointerType !== "touch" || isOnWorld) return;
    // In window coordinates, unlike `#pointers`. They are compared only with `clientX` and
    // `clientY` of a later move.
    this.#fingersBeside.set(pointerId, { x: clientX, y: clientY, at: timeStamp });
  }

  /** Of two fingers that slide together, one may have come down on a panel: they turn the view all the same. */
  #joinFromBeside(event: PointerEvent): void {
    const { pointerId: id, pointerType: type, clientX, clientY } = event;
    const beside = this.#fingersBeside.get(id);
    const [first] = this.#pointers.values();
    if (!beside || first?.type !== "touch" || this.#pointers.size > 1 || !this.#enabled()) return;
    // Either finger may have come first, hence the absolute difference.
    if (Math.abs(beside.at - first.at) > TOGETHER_MS) return;
    // A finger that merely rests on a panel, or taps there, does not join.
    if (Math.hypot(clientX - beside.x, clientY - beside.y) <= TOUCH_GESTURES.runJumpPx) return;
    // It joins where it is now, not where it came down, so that the way it has already slid does
    // not turn the view at one stroke.
    this.#pointers.set(id, { ...pointerOffset(this.#canvas, event), at: beside.at, type });
    this.#hadTwoFingers = true;
    this.#startPinch();
  }

  /** Whoever runs with both buttons held turns with the mouse. */
  #steerWithMouse(id: number): void {
    this.#consume();
    // Moves with both buttons held come here again and again; only the first one takes the mouse
    // for looking.
    if (this.#mouseLook !== null || !this.#camera?.active) return;
    this.#mouseLook = id;
    this.#camera.orbit(0, 0);
  }

  #startOrbit(event: PointerEvent): void {
    this.#mouseLook = event.pointerId;
    this.#consume();
    this.#camera?.orbit(0, 0);
    event.preventDefault();
    // If the first person cannot look now, `#drag` still orbits with this press, because
    // `#mouseLook` is set.
    if (this.#canLook()) this.#look.startLook();
  }

  #startPinch(): void {
    // The camera is let go here because the finger that was looking becomes one of the pinch, and
    // its own release no longer counts as the end of a look.
    if (this.#touchLook !== null) this.#camera?.release();
    this.#touchLook = null;
    this.#runJump = null;
    this.#slidPx = 0;
    this.#consume();
    this.#pinch.start();
    this.#options.onPinchStart?.();
  }

  #startTouchLook(id: number): void {
    this.#touchLook = id;
    this.#consume();
    this.#options.onTouchLookStart?.(id);
  }

  #consume(): void {
    this.#consumed = true;
    this.#cancelLongPress();
  }

  #awaitLongPress(id: number, point: Point): void {
    this.#cancelLongPress();
    const reserved = this.#options.reserveLongPress?.(point) ?? false;
    const timer = window.setTimeout(() => {
      // Asked when the time is up, since a second finger or a drag may have changed the gesture
      // meanwhile.
      const isHeld = this.#pointers.size === 1 && this.#pointers.has(id) && !this.#consumed;
      // Unless the callback answers true, the press can still end as a tap.
      if (isHeld && this.#enabled()) this.#longPressFired = this.#options.longPress?.(point) === true;
      this.#longPress = null;
    }, TOUCH_GESTURES.longPressMs);
    this.#longPress = { id, timer, reserved };
  }

  #cancelLongPress(): void {
    if (this.#longPress) window.clearTimeout(this.#longPress.timer);
    this.#longPress = null;
  }

  #move(event: PointerEvent): void {
    const { pointerId: id, pointerType, buttons } = event;
    if (pointerType === "mouse") {
      const holdsBoth = (buttons & BOTH_BUTTONS) === BOTH_BUTTONS;
      // Worked out anew at each move: letting go of one of two buttons comes as a move and not as
      // a release.
      this.#bothButtons = holdsBoth && this.#enabled() && !isHudElement(event.target);
      // Only a mouse's first button comes as a press. The second comes as a move.
      if (this.#bothButtons) this.#steerWithMouse(id);
      // PointerLook turns the view with a captured mouse, whose position stands still here.
      if (this.#look.locked) return;
    }
    const entry = this.#pointers.get(id);
    if (!entry) {
      this.#joinFromBeside(event);
      return;
    }
    const point = pointerOffset(this.#canvas, event);
    const dx = point.x - entry.x;
    const dy = point.y - entry.y;
    // Changed in place, so that Pinch finds the new position in the map they share.
    Object.assign(entry, point);
    // The length of the path and not the distance from the start: 5 px out and 5 px back make 10,
    // which is past DRAG_PX and no tap any more. The moves of two fingers add up.
    this.#travelledPx += Math.hypot(dx, dy);
    if (this.#travelledPx > DRAG_PX && !this.#consumed) {
      this.#consume();
      this.#look.resetClicks();
    }
    // Positions are kept up to date even while input is disabled, so that the view does not jump
    // once it is enabled again.
    if (!this.#enabled()) return;
    if (this.#runJump?.id === id) this.#moveRunJump(this.#runJump, point);
    else this.#drag(id, pointerType, buttons, dx, dy);
  }

  /** A finger that goes on does not tap: it looks or pinches. */
  #moveRunJump(tap: Point & { id: number }, { x, y }: Point): void {
    // Measured straight from where the finger came down, so trembling does not add up.
    if (Math.hypot(x - tap.x, y - tap.y) <= TOUCH_GESTURES.runJumpPx) return;
    this.#runJump = null;
    // In the first person this finger turns the view while the other walks on. Otherwise the two
    // become a pinch.
    if (this.#canLook()) this.#startTouchLook(tap.id);
    else if (this.#pointers.size >= 2) this.#startPinch();
  }

  #drag(id: number, pointerType: string, buttons: number, dx: number, dy: number): void {
    // `#consumed` means that the mouse has gone more than DRAG_PX, so a click with a slight slip
    // turns nothing.
    const isLeftDrag = pointerType === "mouse" && buttons === LEFT && this.#consumed && !this.#pinch.isOn;
    // A view without an active orbit camera cannot be dragged. The attempt is counted, so that
    // `onFixedView` can be told.
    if (isLeftDrag && !this.#camera?.active) this.#noteSlide(Math.hypot(dx, dy));
    if (isLeftDrag && this.#mouseLook === null && this.#camera?.active) this.#mouseLook = id;
    if (this.#mouseLook === id) {
      // The vertical part is reversed in the first person, as it is for a finger and for the
      // captured mouse.
      this.#orbitBy(dx, this.#camera?.firstPerson ? -dy : dy);
    } else if (pointerType === "touch" && !this.#pinch.isOn && this.#canLook()) {
      // Only a lone finger that has gone past DRAG_PX starts a look. One that walks is left to its
      // walk.
      const isFree = this.#touchLook === null && this.#pointers.size === 1 && this.#consumed;
      if (isFree && !this.#options.isWalkingTouch?.(id)) this.#startTouchLook(id);
      if (this.#touchLook === id) this.#orbitBy(dx, -dy);
    } else if (this.#pinch.isOn && this.#pointers.size === 2) {
      this.#pinch.move();
    }
  }

  #orbitBy(dx: number, dy: number): void {
    if (!this.#camera?.active || (dx === 0 && dy === 0)) return;
    dragOrbit(this.#camera, dx, dy, this.#canvas.clientWidth, this.#canvas.clientHeight);
  }

  #followPinch(dx: number, dy: number, spread: number): void {
    if (!this.#enabled()) return;
    this.#orbitBy(dx, dy);
    this.#noteSlide(Math.hypot(dx, dy));
    // Fingers that go from 100 to 120 px apart give 1.2. A pure slide gives 1 and leaves the zoom
    // alone.
    if (spread !== 1) this.#zoom(spread);
  }

  #noteSlide(px: number): void {
    const before = this.#slidPx;
    this.#slidPx += px;
    // True only for the step that crosses the limit: going from 55 to 65 px tells it, from 65 to
    // 75 does not. A new gesture or pinch counts from 0 again.
    const isMeant = before <= SLIDE_PX && this.#slidPx > SLIDE_PX;
    if (isMeant && !this.#camera?.active) this.#options.onFixedView?.();
  }

  #release(event: PointerEvent): void {
    const { pointerId: id, pointerType, buttons } = event;
    this.#fingersBeside.delete(id);
    if (pointerType === "mouse") {
      if ((buttons & BOTH_BUTTONS) !== BOTH_BUTTONS) this.#bothButtons = false;
      // By now the scene has had its chance to queue a tap. If it queued none, the memory of the
      // last click is dropped, and no double click can come of it.
      this.#look.pointerUp();
    }
    if (this.#longPress?.id === id) this.#cancelLongPress();
    // An undecided second finger is judged as a jump and does not end what the first one does.
    if (this.#runJump?.id === id) this.#releaseRunJump(this.#runJump, event);
    else this.#releaseGesture(id);
    if (this.#pointers.size === 0) this.#travelledPx = 0;
  }

  #releaseRunJump(tap: Press & { id: number }, event: PointerEvent): void {
    this.#runJump = null;
    this.#pointers.delete(tap.id);
    const { x, y } = pointerOffset(this.#canvas, event);
    // Both limits are measured from the press; a finger held too long does nothing, even if it
    // never moved.
    const isTap =
      event.timeStamp - tap.at <= TOUCH_GESTURES.runJumpMs &&
      Math.hypot(x - tap.x, y - tap.y) <= TOUCH_GESTURES.runJumpPx;
    if (isTap && this.#enabled()) this.#options.onRunJumpTap?.();
  }

  #releaseGesture(id: number): void {
    const isLook = id === this.#mouseLook || id === this.#touchLook;
    // Worked out before the pointer is deleted below, as are the answers about looking.
    const isPinch = this.#pinch.isOn && this.#pointers.has(id);
    // Needs both fingers still in the map, or the last movement, which waits for the next frame,
    // would be lost.
    this.#pinch.flush();
    if (isLook || isPinch) this.#camera?.release();
    if (id === this.#touchLook) this.#touchLook = null;
    if (id === this.#mouseLook) {
      this.#mouseLook = null;
      this.#look.releaseLook();
    }
    this.#pointers.delete(id);
    // Starts the quiet time from this lift, and keeps the next measure from comparing with two
    // fingers.
    if (isPinch) this.#pinch.measure();
  }

  #cancel(event: PointerEvent): void {
    const isLook = event.pointerId === this.#mouseLook && this.#look.looking;
    // A cancelled touch ends the whole gesture, the other finger's part included. A mouse that is
    // not looking is merely released.
    if (isLook || event.pointerType === "touch") this.#clear(true);
    else this.#release(event);
  }

  #wheel(event: WheelEvent): void {
    if (!this.#enabled() || isHudElement(event.target)) return;
    this.#cancelLongPress();
    this.#look.resetClicks();
    event.preventDefault();
    // An unknown `deltaMode` is read as pixels.
    const px = event.deltaY * (WHEEL_PX[event.deltaMode] ?? 1);
    const clamped = Math.max(-WHEEL_LIMIT_PX, Math.min(WHEEL_LIMIT_PX, px));
    // Equal steps there and back cancel out: 100 px gives about 0.66 and -100 px about 1.52. At
    // the limit of 240 px one event gives about 0.36 or 2.74.
    this.#zoomBy(Math.exp(-0.0042 * clamped));
  }

  #contextMenu(event: MouseEvent): void {
    if (!this.#enabled() || isHudElement(event.target)) return;
    // A right button that orbits, or a finger that waits for its long press, must not open the
    // browser's menu.
    if (this.#camera?.active || this.#longPressFired || this.#longPress) event.preventDefault();
  }

  #hasTouch(): boolean {
    return [...this.#pointers.values()].some(({ type }) => type === "touch");
  }

  /** Lets go of everything. */
  #clear(interrupted: boolean): void {
    // Read first, because the steps below reset all of it.
    const wasLooking =
      this.#look.looking || this.#mouseLook !== null || this.#touchLook !== null || this.#keys.isTurning;
    // Something is still held down, and the click that may follow its release must do nothing.
    // With nothing down the flag stays as it is.
    if (this.#pointers.size > 0) this.#consumed = true;
    this.#cancelLongPress();
    this.#pinch.end();
    // Fingers still on the glass must lift and press again, since their moves no longer find an
    // entry.
    this.#pointers.clear();
    this.#fingersBeside.clear();
    this.#keys.letGo();
    this.#camera?.release();
    this.#look.releaseLook();
    this.#look.resetClicks();
    this.#mouseLook = null;
    this.#touchLook = null;
    this.#runJump = null;
    this.#bothButtons = false;
    this.#longPressFired = false;
    this.#travelledPx = 0;
    // An interruption is told even if nothing was turning the view.
    if (interrupted || wasLooking) this.#options.onLookInterrupted?.();
  }
}
