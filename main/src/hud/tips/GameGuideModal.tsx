import { type ComponentProps, type ComponentType, useEffect, useRef, useState } from "react";
import type { GuideExplorer } from "../../docs/GuideExplorer";
import { useI18n } from "../../i18n";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import "./game-guide.css";

type Explorer = ComponentType<ComponentProps<typeof GuideExplorer>>;

/** The game guide over the world. It comes with its own search bar and close button, once it has come. */
export function GameGuideModal({ onClose }: { onClose(): void }) {
  const { t } = useI18n();
  const panel = useRef<HTMLElement>(null);
  const [Guide, setGuide] = useState<Explorer | null>(null);
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    let wanted = true;
    import("../../docs/GuideExplorer").then(
      (module) => wanted && setGuide(() => module.GuideExplorer),
      () => wanted && setFailed(true),
    );
    return () => {
      wanted = false;
    };
  }, []);
  // The focus moves on to the search when it is there; on a phone that would open the keyboard over the guide.
  const canType = matchMedia("(hover: hover)").matches;
  useModalFocusTrap(panel, true, onClose, { autoFocusSelector: Guide && canType ? "input" : "button" });
  return (
    <div className="harbour-modal-backdrop game-guide">
      <section
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={t("tips.guide", {}, "Brindova Game Guide")}
        className="dialog dialog--full"
      >
        {Guide ? (
          <Guide compact onClose={onClose} />
        ) : (
          <div className="game-guide-wait">
            <p role="status">
              {failed
                ? t("tips.guideFailed", {}, "The Game Guide could not load. Try again in a moment.")
                : t("tips.guideLoading", {}, "Loading Game Guide…")}
            </p>
            <HudButton icon="close" onPress={onClose}>
              {t("common.close", {}, "Close")}
            </HudButton>
          </div>
        )}
      </section>
    </div>
  );
}
