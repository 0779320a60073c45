/*
 * Runs the game for one signed-in account. It builds a shell object around a store, the notices
 * and the social hub, hands it to the tree through two contexts, and starts the world, the social
 * hub, the model sync, the label and the shortcuts as effects on it. The layers pick what they
 * need from the store with `useShell`, and until a snapshot is there the opening screen stands in
 * place of the game's own layers. What the player has begun to write outlives the component in a
 * map by account, from which the next shell starts.
 */
import type { BootstrapResponse } from "@brindova/protocol/messages";
import { type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { Frame } from "../../harbour/frame/Place";
import { AtlasPlace } from "../../harbour/overlays/AtlasPlace";
import { BubblesPlace } from "../../harbour/overlays/BubblesPlace";
import { GroupArrowsPlace } from "../../harbour/overlays/GroupArrowsPlace";
import { UsableName } from "../../harbour/overlays/UsableName";
import { AutopilotPromptPanel } from "../../harbour/shell/AutopilotPromptPanel";
import { settleScreens } from "../../harbour/shell/availability";
import type { DevicePreferences } from "../../harbour/shell/devicePreferences";
import { WORLD_MAKERS } from "../../harbour/shell/makers";
import { syncModel } from "../../harbour/shell/modelSync";
import { createNotices } from "../../harbour/shell/notices";
import { PlaceNews } from "../../harbour/shell/PlaceNews";
import { StateMirror } from "../../harbour/shell/StateMirror";
import { isQuiet, type Shell, ShellContext, useShellServices } from "../../harbour/shell/shell";
import {
  createShellStore,
  freshShellState,
  type ShellStore,
  ShellStoreContext,
  useShell,
} from "../../harbour/shell/store";
import { labelWorld } from "../../harbour/shell/worldLabel";
import { startWorld, type WorldMakers } from "../../harbour/shell/worldSession";
import type { SoundEffects } from "../../scene/audio/SoundEffects";
import { leaveKeysToWorld } from "../../scene/leaveKeysToWorld";
import type { SceneModel } from "../../scene/sceneModel";
import { HallEventsProvider } from "../../social/chat/hall/HallEventsProvider";
import { CompassTrail } from "../../social/groups/trails/CompassTrail";
import { createSocialHub, type SocialHub } from "../../social/hub/socialHub";
import { SocialPresentationProvider } from "../../social/settings/SocialPresentationProvider";
import { useSocialPresentation } from "../../social/socialPresentation";
import { FreshStart } from "../../ui/FreshStart";
import { OnDemand } from "../../ui/OnDemand";
import { NewestNotice } from "../../ui/StatusLine";
import { AccountPlace } from "./AccountPlace";
import { MapCluster } from "./MapCluster";
import { GuidePlace, RootModals } from "./RootModals";
import { listenForShortcuts } from "./shortcuts";
import { StopSailing, TopBar } from "./TopBar";
import { WorldOpening } from "./WorldOpening";
import "./controls.css";

export interface GameShellProps {
  account: BootstrapResponse["account"];
  /** Where the world is shown, beside the shell. */
  container: HTMLElement;
  model: SceneModel;
  sounds: SoundEffects;
  /** Others for tests and for the makers' page. */
  makers?: WorldMakers;
  device: DevicePreferences;
  setDevice(name: keyof DevicePreferences, on: boolean): void;
  /** Signs out; with a password, deletes the account. */
  endSession(password?: string): Promise<void>;
  /** The session is over, and why. */
  leave(reason?: string): void;
  changeAccount(change: Partial<BootstrapResponse["account"]>): void;
}

/** Everything that lies over the world of the player who is signed in. One for each account. */
export default function GameShell(props: GameShellProps) {
  // The shell is made once but must call the callbacks of the newest render. Its `leave` and
  // `signOut` therefore read this ref when they are called, instead of keeping the props of the
  // first render.
  const latest = useRef(props);
  latest.current = props;
  // The state keeps the first shell for as long as the component is mounted, so a later change of
  // `account`, `model` or `sounds` in the props does not reach it. Another account needs a new
  // mount.
  const [shell] = useState(() =>
    createShell(props, {
      leave: (reason) => latest.current.leave(reason),
      signOut: () => void latest.current.endSession(),
    }),
  );
  const { container, device, makers = WORLD_MAKERS } = props;
  const { model, store } = shell;
  // `void` matters here: `Map.set` returns the map, and React would take a returned value for the
  // clean-up function. The entry is left in place on unmount, since `begunBy` looks for it at the
  // next sign-in.
  useEffect(() => void lastStores.set(shell.account.id, store), [shell, store]);
  // What `startWorld` returns is React's clean-up, and a new identity of any of the three starts
  // the world again. A caller that passes its own `makers` should keep the object stable between
  // renders.
  useEffect(() => startWorld(container, shell, makers), [container, shell, makers]);
  useEffect(() => shell.social.start(), [shell]);
  useEffect(() => syncModel(model, store), [model, store]);
  // The model is a plain object outside React, so the preferences are copied into it. The effect
  // goes by the identity of `device`: a change has to arrive as a new object.
  useEffect(() => {
    model.reducedMotion = device.reduced;
    model.muteEffects = device.muteEffects;
  }, [model, device]);
  useEffect(() => labelWorld(container, store), [container, store]);
  useEffect(() => listenForShortcuts(shell), [shell]);
  return (
    <ShellContext value={shell}>
      <ShellStoreContext value={store}>
        <SocialPresentationProvider>
          <HallPlace>
            <CompassTrail>
              {/* The connection, and what the player has open and has written, outlast a fault of what shows them. */}
              <FreshStart>
                <CountedNotices>
                  <Layers {...props} />
                </CountedNotices>
              </FreshStart>
            </CompassTrail>
          </HallPlace>
        </SocialPresentationProvider>
      </ShellStoreContext>
    </ShellContext>
  );
}

/**
 * By account, for what its player has begun to write: another of their devices may take over, and they sign in here again.
 * What was under way by then still ends there.
 */
const lastStores = new Map<string, ShellStore>();

/**
 * Takes over four fields and nothing else, so open screens and the old snapshot do not come back.
 * The earlier store is read at the moment of the call, including what changed in it after its
 * shell had gone. An account without an earlier store gets the fresh values.
 */
function begunBy(accountId: string) {
  const { drafts, letter, unsureLetter, unconfirmed } = lastStores.get(accountId)?.get() ?? freshShellState();
  return { drafts, letter, unsureLetter, unconfirmed };
}

function createShell(
  { account, model, sounds }: GameShellProps,
  ways: Pick<Shell, "leave" | "signOut">,
): Shell & { social: SocialHub } {
  // The store comes first because the notices and the social hub are built on it. The begun
  // writing is spread after the fresh state, or the fresh values would overwrite it.
  const store = createShellStore({ ...freshShellState(), ...begunBy(account.id) }, settleScreens);
  const notices = createNotices(store);
  const social = createSocialHub({ account, model, store });
  return { account, model, store, sounds, notices, social, session: null, ...ways };
}

/** Tells what the neighbours have planned, wherever the player is. */
function HallPlace({ children }: { children: ReactNode }) {
  const shell = useShellServices();
  const hasGame = useShell(({ snapshot }) => snapshot !== null);
  const quiet = useShell(() => isQuiet(shell) || shell.social.preferences.muteSignals);
  return (
    <HallEventsProvider active={hasGame} quiet={quiet} announce={shell.notices.notify}>
      {children}
    </HallEventsProvider>
  );
}

/**
 * Subscribes here so that a new notice does not render the layers again: `children` is the element
 * that `GameShell` made, and React skips it while it stays the same.
 */
function CountedNotices({ children }: { children: ReactNode }) {
  const words = useShell(({ notice }) => notice);
  const count = useShell(({ noticeCount }) => noticeCount);
  // The count lets the same words be told twice: "Saved" with 4 and then "Saved" with 5 are two
  // different values. While neither changes, the object stays the same and readers of the context
  // are left alone.
  const newest = useMemo(() => ({ words, count }), [words, count]);
  return <NewestNotice value={newest}>{children}</NewestNotice>;
}

function Layers(props: GameShellProps) {
  const { device } = props;
  // The top bar and the account stay outside this condition, so the player can reach them before
  // there is a world.
  const hasGame = useShell(({ snapshot }) => snapshot !== null);
  return (
    <Frame {...useStateMarks(device)} onMouseDown={leaveKeysToWorld}>
      {hasGame && <AtlasPlace />}
      {hasGame && <BubblesPlace reducedMotion={device.reduced} />}
      {hasGame && <GroupArrowsPlace leftHand={device.leftHand} reducedMotion={device.reduced} />}
      {hasGame && <UsableName />}
      {!hasGame && <WorldOpening />}
      <TopBar />
      {hasGame && (
        <>
          <MapCluster />
          <OnDemand>
            <GuidePlace />
          </OnDemand>
          <RootModals />
          <StopSailing />
          <AutopilotPromptPanel />
        </>
      )}
      <StateMirror />
      <PlaceNews />
      <AccountPlace {...props} />
    </Frame>
  );
}

/** For the style sheets. */
function useStateMarks({ leftHand, reduced }: DevicePreferences) {
  const open = useShell((state) => state.open);
  const isFollowing = useShell(({ questGuidance }) => questGuidance !== null);
  const overview = useShell(({ view }) => view.overview);
  const inside = useShell(({ snapshot }) => Boolean(snapshot?.game.you.surface));
  const isLarge = useSocialPresentation()?.value.large ?? false;
  // React leaves out an attribute that is undefined but writes `false` on a data attribute as
  // "false", which a selector such as `[data-inside]` would still match.
  const mark = (on: boolean) => on || undefined;
  return {
    "data-left-hand": mark(leftHand),
    "data-reduced-motion": mark(reduced),
    "data-large-chat": mark(isLarge),
    "data-overview": mark(overview),
    "data-inside": mark(inside),
    "data-journal": mark(open.journal),
    "data-following-quest": mark(isFollowing),
    "data-world-map": mark(open.worldMap),
  };
}
