import {
  type ComponentProps,
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useId,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import type { Card, PlaceName } from "./arrange";
import { FrameLayout } from "./FrameLayout";
import "./frame.css";

const LayoutContext = createContext<FrameLayout | null>(null);

/** All that lies over the world stands in places of this frame. */
export function Frame(props: ComponentProps<"div">) {
  const [layout] = useState(() => new FrameLayout());
  const frame = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => (frame.current ? layout.start(frame.current) : undefined), [layout]);
  return (
    <LayoutContext value={layout}>
      <div {...props} ref={frame} className="shell" />
    </LayoutContext>
  );
}

function useLayout(): FrameLayout {
  const layout = useContext(LayoutContext);
  if (!layout) throw new Error("A place is used outside the frame.");
  return layout;
}

/** On a phone, or in a window as small as one. */
export function useIsSmall(): boolean {
  const layout = useLayout();
  return useSyncExternalStore(layout.subscribe, () => layout.form !== "desk");
}

/** Whether the card is folded to a line. */
export function useIsFolded(card: Card): boolean {
  const layout = useLayout();
  return useSyncExternalStore(layout.subscribe, () => layout.isFolded(card));
}

/** One of the places over the world. Its content need not know where it is. */
export function Place({ name, children }: { name: PlaceName; children: ReactNode }) {
  const layout = useLayout();
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => (place.current ? layout.watch(name, place.current) : undefined), [layout, name]);
  return (
    <div ref={place} className={`place place--${name}`}>
      {children}
    </div>
  );
}

interface CardPlaceProps {
  name: Card;
  /** Counts the player's requests for it. Each one unfolds it. */
  requests?: number;
  /** The Group waits for the player's answer in it. */
  asks?: boolean;
  /** The player is on the way to the person it is about: it stays folded until they open it. */
  isLed?: boolean;
  /** It holds only a button that waits to be pressed, and never folds. */
  isKept?: boolean;
  children: ReactNode;
}

/** A card that folds to its first line where others need the room, and opens again. */
export function CardPlace({
  name,
  requests = 0,
  asks = false,
  isLed = false,
  isKept = false,
  children,
}: CardPlaceProps) {
  const { t } = useI18n();
  const layout = useLayout();
  const id = useId();
  const isFolded = useIsFolded(name) && !isKept;
  useEffect(() => {
    if (requests > 0) layout.open(name);
  }, [layout, name, requests]);
  useEffect(() => {
    if (!asks) return;
    layout.ask(true);
    return () => layout.ask(false);
  }, [layout, asks]);
  useEffect(() => {
    if (!isLed) return;
    layout.lead(true);
    return () => layout.lead(false);
  }, [layout, isLed]);
  return (
    <Place name={name}>
      <div
        id={id}
        className={isFolded ? "place-card is-line" : "place-card"}
        data-asks={asks || undefined}
        inert={isFolded}
      >
        {children}
      </div>
      {isFolded && (
        <HudButton
          icon="up"
          look="quiet"
          className="place-open"
          aria-label={t("hud.showCard", {}, "Show all of it")}
          aria-describedby={id}
          onPress={() => layout.open(name)}
        />
      )}
    </Place>
  );
}
