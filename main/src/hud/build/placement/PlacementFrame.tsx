import { type ReactNode, useEffect, useRef } from "react";
import { useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { HudButton } from "../../../ui/HudButton";
import { Shelf } from "../../../ui/Shelf";
import type { Placement } from "./usePlacement";

interface PlacementFrameProps
  extends Pick<Placement, "title" | "refusal" | "takesScenery" | "turn" | "drop"> {
  /** What to do, as long as nothing speaks against the place. */
  help: string;
  /** The buttons that build. */
  confirm?: ReactNode;
  /** Stands above the help. */
  price?: ReactNode;
  label?: string;
  /** Full names for those who hear the buttons. */
  spoken?: { rotate?: string; cancel?: string };
  children?: ReactNode;
}

/** Every plan that lies on the ground can be turned, built or dropped. */
export function PlacementFrame(props: PlacementFrameProps) {
  const { title, refusal, takesScenery, turn, drop, help, confirm, price, spoken, children } = props;
  const { t, locale } = useI18n();
  const { label = t("build.placement", {}, "Building placement") } = props;
  const news = useRef<HTMLParagraphElement>(null);
  useEffect(() => focusForKeys(news.current?.closest(".shelf")), []);
  return (
    <Shelf
      corner
      label={label}
      title={title}
      actions={
        <>
          <HudButton icon="rotate" aria-label={spoken?.rotate} onPress={turn}>
            {t("build.rotate", {}, "Rotate")}
          </HudButton>
          <HudButton aria-label={spoken?.cancel} onPress={drop}>
            {t("common.cancel", {}, "Cancel")}
          </HudButton>
          {confirm}
        </>
      }
    >
      {price}
      <p ref={news} role="status" className={refusal && "loss"}>
        {refusal ? told(locale, refusal) : help}
      </p>
      {takesScenery && !refusal && (
        <p>{t("build.takesScenery", {}, "What grows or lies here is cleared away when you build.")}</p>
      )}
      {children}
    </Shelf>
  );
}

/** Whoever chose the plan by keyboard finds the focus on the next step. A click leaves the keys to the world. */
function focusForKeys(shelf: Element | null | undefined): void {
  const next = shelf?.querySelector<HTMLElement>(".hud-button--primary:enabled, .dialog-actions button");
  next?.focus({ preventScroll: true });
  if (!next?.matches(":focus-visible")) next?.blur();
}
