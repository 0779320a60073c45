/*
 * Draws the portal button and, while `open` is set, a dialog beneath it. The dialog offers a
 * private or a public portal, or the dismissal of the one that is active. Whether it is open,
 * whether a request is pending and what the time is all come from the caller, which also carries
 * out `summon` and `dismiss`. Escape closes the dialog from the keyboard, and useDismissal closes
 * it on a press elsewhere.
 */
import type { Player } from "@brindova/protocol/gameState";
import { type KeyboardEvent, type RefObject, useEffect, useId, useRef } from "react";
import { useI18n } from "../../i18n";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";

interface HomePortalToolProps {
  portal: Player["homePortal"];
  /** The server's clock. */
  now: number;
  open: boolean;
  onOpenChange(open: boolean): void;
  /**
   * Marks the dialog busy and is passed on to its buttons, but not to the button that opens it.
   */
  pending: boolean;
  summon(access: "private" | "public"): void;
  dismiss(portalId: string): void;
}

/** Opens a way home for a few minutes, and closes it. */
export function HomePortalTool(props: HomePortalToolProps) {
  const { portal, now, open, onOpenChange, pending } = props;
  const { t } = useI18n();
  const tool = useRef<HTMLDivElement>(null);
  const dialogId = useId();
  // An expired portal may still be handed in, and counts as none from the very millisecond of
  // `expiresAt`.
  const active = portal && portal.expiresAt > now ? portal : null;
  const title = t("portal.title", {}, "Home Portal");
  useDismissal(tool, open, () => onOpenChange(false));

  const leave = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || !open) return;
    // Keeps handlers further up from acting on the same Escape, which would close more than this
    // dialog.
    event.stopPropagation();
    onOpenChange(false);
    // The first button in the tool is the one that opens the dialog, so the focus goes back to
    // where the player came from.
    tool.current?.querySelector("button")?.focus();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears Escape from the buttons inside it
    <div ref={tool} className="portal-tool" data-active={active !== null} onKeyDown={leave}>
      <HudButton
        icon="portal"
        title={title}
        aria-label={title}
        aria-haspopup="dialog"
        aria-controls={open ? dialogId : undefined}
        expanded={open}
        onPress={() => onOpenChange(!open)}
      >
        {active && <i className="portal-countdown" data-left={portalCountdown(active.expiresAt, now)} />}
      </HudButton>
      {open && (
        <section
          role="dialog"
          id={dialogId}
          aria-labelledby={`${dialogId}-title`}
          aria-busy={pending}
          className="portal-dialog"
        >
          <h2 id={`${dialogId}-title`}>
            {title}{" "}
            {active ? (
              <span role="timer" dir="ltr" aria-label={t("portal.timeRemaining", {}, "Time remaining")}>
                {portalCountdown(active.expiresAt, now)}
              </span>
            ) : (
              <small>{t("portal.fiveMinutes", {}, "5 minutes")}</small>
            )}
          </h2>
          {active ? <OpenPortal {...props} portal={active} /> : <PortalChoices {...props} />}
        </section>
      )}
    </div>
  );
}

/**
 * The narrowed `portal` type spares this part a null check. HomePortalTool passes the active
 * portal after the spread props, so it replaces the one that may be missing or expired.
 */
function OpenPortal({
  portal,
  pending,
  dismiss,
}: HomePortalToolProps & { portal: NonNullable<Player["homePortal"]> }) {
  const { t } = useI18n();
  return (
    <>
      <p>
        {portal.access === "public"
          ? t("portal.publicDesc", {}, "Public · Nearby players can use both ends")
          : t("portal.privateDesc", {}, "Private · Only you")}
      </p>
      <HudButton icon="close" pending={pending} onPress={() => dismiss(portal.id)}>
        {t("portal.dismiss", {}, "Dismiss portal")}
      </HudButton>
    </>
  );
}

function PortalChoices({ pending, summon }: HomePortalToolProps) {
  const { t } = useI18n();
  return (
    <>
      <HudButton pending={pending} onPress={() => summon("private")}>
        <GameIcon name="lock" />
        <span>
          <b>{t("portal.openPrivate", {}, "Open private")}</b>
          <small>{t("portal.onlyYou", {}, "Only you")}</small>
        </span>
      </HudButton>
      <HudButton pending={pending} onPress={() => summon("public")}>
        <GameIcon name="crew" />
        <span>
          <b>{t("portal.openPublic", {}, "Open public")}</b>
          <small>{t("portal.nearbyUse", {}, "Nearby players can use both ends")}</small>
        </span>
      </HudButton>
    </>
  );
}

/** Focuses the first choice on opening, and closes when the player presses anywhere else. */
function useDismissal(tool: RefObject<HTMLElement | null>, open: boolean, close: () => void): void {
  const latest = useRef(close);
  // The caller passes a new function on each render. Reading it through the ref keeps it out of
  // the effect's dependencies; otherwise each tick of the clock would move the focus back to the
  // first choice.
  latest.current = close;
  useEffect(() => {
    if (!open) return;
    tool.current?.querySelector<HTMLElement>(".portal-dialog button:enabled")?.focus();
    const press = (event: PointerEvent) => {
      // The button that opens the dialog lies within `tool`, so pressing it is not a press
      // elsewhere. Otherwise this would close the dialog and the button would open it again.
      if (!tool.current?.contains(event.target as Node)) latest.current();
    };
    // Listening in the capture phase hears the press even if an element below stops it from
    // bubbling. The removal must pass the same flag, or the listener would stay.
    window.addEventListener("pointerdown", press, true);
    return () => window.removeEventListener("pointerdown", press, true);
  }, [open, tool]);
}

export function portalCountdown(expiresAt: number, now: number): string {
  // Rounds up, so 0:00 appears no sooner than the end: 61,200 ms left give 62 seconds, shown as
  // 1:02. Past the end it stays at 0:00.
  const seconds = Math.max(0, Math.ceil((expiresAt - now) / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
}
