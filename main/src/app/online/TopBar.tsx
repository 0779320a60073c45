/*
 * Lays out the header buttons over the world and, apart from them, the button that stops the
 * autopilot. Each component reads small pieces of the shell's state with `useShell` and decides
 * from them what it shows. A press goes back by one of three ways: a change to the store, a view
 * helper such as `resetView`, or a command to the game through `send` or `interact`. What is open
 * lives in the store's `open` part, so a button here can close a tool that another component
 * draws.
 */
import { Place } from "../../harbour/frame/Place";
import { areWorldControlsAllowed, isPortalToolAvailable, useCovered } from "../../harbour/shell/availability";
import { interact, send } from "../../harbour/shell/commands";
import { HomePortalTool } from "../../harbour/shell/HomePortalTool";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { closePanel, resetView } from "../../harbour/shell/view";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";

/** The controls that are there wherever the player is. */
export function TopBar() {
  const shell = useShellServices();
  const { t } = useI18n();
  const { store } = shell;
  const hasTip = useShell(({ open }) => open.tip);
  const hasTipButton = !useCovered("tipButton");
  const isFree = useShell(({ worldView }) => worldView.mode === "free");
  const hasControls = useShell(areWorldControlsAllowed);
  const hasPortalTool = useShell(isPortalToolAvailable);
  return (
    <Place name="controls">
      <nav className="harbour-header" aria-label={t("hud.worldControls", {}, "World controls")}>
        {hasTipButton && (
          <HudButton
            icon="tip"
            expanded={hasTip}
            onPress={() => {
              // Whoever asks for the tip reads all of it.
              store.set({ isTipFolded: false });
              // One call flips the tip and closes the portal tool: with the tip open it sets `tip`
              // to false, with it closed to true, and `portalTool` to false both times.
              store.setOpen({ tip: !hasTip, portalTool: false });
            }}
          >
            {hasTip ? t("hud.hideTip", {}, "Hide tip") : t("hud.tip", {}, "Tip")}
          </HudButton>
        )}
        {hasControls && isFree && (
          <HudButton
            icon="home"
            className="control-at-times"
            title={t("hud.homeKey", {}, "Home (0)")}
            aria-label={t("hud.home", {}, "Home")}
            onPress={() => resetView(shell)}
          />
        )}
        {hasPortalTool && <PortalPlace />}
        <HudButton
          icon="person"
          data-account-button=""
          onPress={() => {
            // Left open below, a panel would take the keys that are meant for the account.
            closePanel(shell);
            store.setOpen({ profile: true, portalTool: false });
          }}
        >
          {t("hud.account", {}, "Account")}
        </HudButton>
      </nav>
    </Place>
  );
}

/**
 * Mounted only while the portal tool is available, so its subscriptions, the one to the game's
 * time among them, do not exist otherwise.
 */
function PortalPlace() {
  const shell = useShellServices();
  const { store, model } = shell;
  const portal = useShell(({ snapshot }) => snapshot?.game.you.homePortal);
  // Without a portal this is a steady 0, so the passing of game time alone gives no new value
  // here.
  const now = useShell(({ snapshot }) => (snapshot?.game.you.homePortal ? snapshot.game.now : 0));
  const open = useShell((state) => state.open.portalTool);
  // Each link state but "connected" counts as pending too, so the tool also waits while the link
  // is being restored.
  const pending = useShell((state) => state.pending || state.link !== "connected");
  const summon = (access: "private" | "public") =>
    send(shell, "HOME_PORTAL_SUMMON", { access }, ({ portal_id }) => {
      // The reply's id is checked before use. Without this, a reply that lacks one would name
      // "home-portal:undefined:field" and still reset the view. An id of "p7" gives
      // "home-portal:p7:field".
      if (typeof portal_id !== "string") return;
      model.portalReveal = `home-portal:${portal_id}:field`;
      resetView(shell);
    });
  return (
    <HomePortalTool
      portal={portal}
      now={now}
      open={open}
      onOpenChange={(portalTool) => store.setOpen({ portalTool })}
      pending={pending}
      summon={summon}
      dismiss={(portal_id) =>
        send(shell, "HOME_PORTAL_DISMISS", { portal_id }, () => store.setOpen({ portalTool: false }))
      }
    />
  );
}

/** Under way, one button is enough. */
export function StopSailing() {
  const { t } = useI18n();
  const shell = useShellServices();
  const isUnderWay = useShell(({ snapshot }) => snapshot?.game.navigation.autopilot?.status === "sailing");
  const isHidden = useCovered("sailing");
  /** On a phone the card of the place that one has reached stands above it, and stays there. */
  const hasCard = useShell(({ selected }) => selected !== null);
  const disabled = useShell((state) => state.pending || state.link !== "connected");
  // Being covered wins over the rest. A selected place without a voyage still gets past this line:
  // the `Place` is then drawn, with `KeptRoom` told not to show the button. The hooks stand above
  // this return because React needs them in the same order at each render.
  if (isHidden || !(isUnderWay || hasCard)) return null;
  return (
    <Place name="fight">
      <KeptRoom shown={isUnderWay}>
        <HudButton
          icon="anchor"
          className="stop-sailing"
          title={t("hud.stopAutopilot", {}, "Stop autopilot")}
          disabled={disabled}
          onPress={() => interact(shell, "AUTOPILOT_STOP", {})}
        >
          {t("hud.stopSailing", {}, "Stop sailing")}
        </HudButton>
      </KeptRoom>
    </Place>
  );
}
