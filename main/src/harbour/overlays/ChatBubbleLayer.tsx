/*
 * Draws the latest words of each speaker as a bubble and keeps it over their head while they move.
 * React renders the elements when the list or the looks change; between renders a loop on
 * animation frames projects the heads, finds a free spot for each shown bubble and writes it
 * straight into the styles. The loop pairs elements and bubbles by index, so the children of the
 * layer must stay in the order of the list.
 */
import { useEffect, useRef } from "react";
import { useI18n } from "../../i18n";
import type { SceneModel } from "../../scene/sceneModel";
import { type Box, cardBoxes } from "../frame/boxes";
import { type ChatBubble, chatBubbleFade } from "../shell/chatBubbles";
import { placeSpeechBubble } from "./placeSpeechBubble";
import "./overlays.css";

interface ChatBubbleLayerProps {
  /**
   * Oldest first: the loop places them from the end, so the last one gets the first choice of
   * room.
   */
  bubbles: readonly ChatBubble[];
  /** Gives the function that finds heads on the screen, while the world can be seen. */
  projectActorHeads(): SceneModel["projectActorHeads"];
  youId: string;
  wingMemberIds: ReadonlySet<string>;
  reducedMotion: boolean;
  hidden?: boolean;
}

/** Everybody's latest words over their heads. Moved by styles alone: nothing is drawn again while people walk. */
export function ChatBubbleLayer(props: ChatBubbleLayerProps) {
  const { bubbles, projectActorHeads, youId, wingMemberIds, reducedMotion, hidden = false } = props;
  const { t } = useI18n();
  const layer = useRef<HTMLDivElement>(null);
  const project = useRef(projectActorHeads);
  // Renewed at each render and read at each frame, so a new function from the parent does not
  // restart the loop.
  project.current = projectActorHeads;

  useEffect(() => {
    if (hidden || bubbles.length === 0) return;
    let frame = 0;
    const move = () => {
      if (layer.current) moveBubbles(layer.current, bubbles, youId, project.current(), reducedMotion);
      frame = requestAnimationFrame(move);
    };
    // Run at once, as the elements have no position of their own until the first pass.
    move();
    return () => cancelAnimationFrame(frame);
  }, [bubbles, youId, hidden, reducedMotion]);

  // The same condition as in the effect, and placed after the hooks, which must run in every
  // render.
  if (hidden || bubbles.length === 0) return null;
  // The player's own look wins, even if their id is among the members too.
  const lookOf = (id: string) => (id === youId ? "is-self" : wingMemberIds.has(id) ? "is-wing" : "");
  return (
    <div ref={layer} className={layerClass("chat-bubble-layer", reducedMotion)} aria-hidden="true">
      {bubbles.map(({ accountId, eventId, name, text }) => (
        <div
          key={accountId}
          className={`chat-bubble ${lookOf(accountId)}`.trimEnd()}
          data-account-id={accountId}
        >
          <div key={eventId} className="chat-bubble-card">
            {/* Where several stand close together, the tail alone does not tell whose words they are. */}
            <b dir="auto">{accountId === youId ? t("guild.you", {}, "You") : name}</b>
            <span dir="auto">{text}</span>
            <i className="chat-bubble-tail" />
          </div>
        </div>
      ))}
    </div>
  );
}

export function layerClass(name: string, reducedMotion: boolean): string {
  return reducedMotion ? `${name} reduced-motion` : name;
}

function moveBubbles(
  layer: HTMLElement,
  bubbles: readonly ChatBubble[],
  youId: string,
  project: SceneModel["projectActorHeads"],
  reducedMotion: boolean,
): void {
  // One call finds all heads. Without a projector there are none, and all bubbles are hidden.
  const heads = project?.(bubbles.map(({ accountId }) => accountId));
  const viewportWidth = layer.clientWidth || window.innerWidth || 1280;
  const viewportHeight = layer.clientHeight || window.innerHeight || 720;
  const now = performance.now();
  const arrows = document.querySelectorAll(".group-edge-arrow");
  // Grows during the pass: it starts with the player's figure, the cards and the arrows, and takes
  // in each bubble once that is placed.
  const taken = [
    ...ownFigure(youId, project),
    ...cardBoxes(),
    ...Array.from(arrows, (arrow): Box => arrow.getBoundingClientRect()),
  ];
  // The latest words stay with their speaker. Older ones move up, as in a written chat.
  for (let index = bubbles.length - 1; index >= 0; index--) {
    const bubble = bubbles[index];
    const element = layer.children[index];
    if (!(element instanceof HTMLElement)) continue;
    const head = heads?.get(bubble.accountId);
    const { opacity, fadeDriftPx, expired } = chatBubbleFade(bubble, now);
    const isShown = head?.visible && !expired;
    // Hidden rather than removed, so that the children still match the list by index.
    element.style.visibility = isShown ? "visible" : "hidden";
    element.style.opacity = isShown ? opacity.toFixed(3) : "0";
    // Left before anything is added to the taken boxes, so a hidden bubble holds no room.
    if (!isShown) continue;
    const width = element.offsetWidth || 120;
    const height = element.offsetHeight || 48;
    const { x, y, tailOffsetPx } = placeSpeechBubble({
      anchorX: head.x,
      anchorY: head.y,
      bubbleWidth: width,
      bubbleHeight: height,
      viewportWidth,
      viewportHeight,
      fadeDriftPx,
      reducedMotion,
      taken,
    });
    // The spot is the middle of the lower edge. At x 300, y 200 a bubble of 120 × 48 takes 240 to
    // 360 across and 152 to 200 down; the shift by -50% and -100% below draws it in just that box.
    taken.push({ left: x - width / 2, right: x + width / 2, top: y - height, bottom: y });
    element.style.transform = `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px) translate(-50%, -100%)`;
    element.style.setProperty("--bubble-tail-offset", `${tailOffsetPx.toFixed(1)}px`);
  }
}

/** The player, from above their head to their feet, and what they have at hand. */
function ownFigure(youId: string, project: SceneModel["projectActorHeads"]): Box[] {
  const head = project?.([youId]).get(youId);
  const feet = project?.([youId], 0).get(youId);
  if (!head?.visible || !feet) return [];
  // The width follows the height on the screen, so the box scales with the zoom: a figure 50
  // pixels high keeps 20 free to each side of its feet.
  const atHand = (feet.y - head.y) * 0.4;
  return [{ left: feet.x - atHand, right: feet.x + atHand, top: head.y, bottom: feet.y }];
}
