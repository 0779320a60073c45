import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { useEffect, useState } from "react";
import GameShell from "../src/app/online/GameShell";
import { useDevicePreferences } from "../src/harbour/shell/useDevicePreferences";
import type { WorldMakers } from "../src/harbour/shell/worldSession";
import { useI18n } from "../src/i18n";
import { store } from "../src/page/readStored";
import { SoundEffects } from "../src/scene/audio/SoundEffects";
import { createSceneModel } from "../src/scene/sceneModel";
import { answerInPage } from "./cannedServer";
import { WORLD_STATES, type WorldState } from "./worldStates";
import "../src/app/online/harbour.css";

/**
 * Takes its id from the sample snapshot so that the account and the player in it are the same.
 */
const ACCOUNT = {
  id: busySnapshot().you_id,
  username: "mira",
  character_id: "sailor" as const,
  character_name: "Mira of the Reeds",
};

/** A world without a picture and without a server. */
const makersFor = (state: WorldState): WorldMakers => ({
  mountScene(container, model) {
    // Without a camera, heads are set out from the middle of the container: 30 pixels up per metre
    // and 170 to the right for each further id. At the default height of 3 the first is 90 pixels
    // above the middle.
    model.projectActorHeads = (ids, heightM = 3) => {
      const middle = { x: container.clientWidth / 2, y: container.clientHeight / 2 - heightM * 30 };
      return new Map(
        [...ids].map((id, index) => [id, { ...middle, x: middle.x + index * 170, visible: true }]),
      );
    };
    // Reports each point as behind the viewer and out of view. The values of rx go -4, -1, 2 and
    // so on, so the points differ in direction.
    model.projectWorldPoints = (points) =>
      new Map(
        points.map(({ id }, index) => {
          return [id, { x: 0, y: 0, depth: -1, rx: index * 3 - 4, ux: 1, inView: false }];
        }),
      );
    return () => {};
  },
  openLink(model, events) {
    const snapshot = state.snapshot();
    const tell = () => events.onTravel(false, state.news ?? "");
    // The delay lets the caller receive the link before the first event. The snapshot goes into
    // the model before any event is sent, so handlers already find it there, and `begin` runs only
    // after they have had it.
    const opening = setTimeout(() => {
      model.snapshot = snapshot;
      events.onStatus("connected");
      events.onSnapshot(snapshot);
      state.begin?.(model, events, snapshot);
      tell();
    }, 50);
    const telling = setInterval(tell, 5000);
    // Clears both timers. If it is called within the first 50 ms, the world doesn't open at all.
    const close = () => {
      clearTimeout(opening);
      clearInterval(telling);
    };
    return { busy: false, travelling: false, sail: () => true, command: () => true, close };
  },
});

/**
 * One constant array as the default. A new one on each render would count as a changed dependency
 * and restart the timer in `useStanding`.
 */
const NOTHING: NonNullable<WorldState["press"]> = [];

/** Presses each wanted button as soon as it is there. Tells when all stands as it should. */
function useStanding(wanted = NOTHING): boolean {
  const { t } = useI18n();
  // The world itself comes before the first button.
  const [pressed, setPressed] = useState(-1);
  // `pressed` starts at -1, so two wanted buttons take it through 0 and 1 to 2. With none wanted
  // it is done at 0, once the dock has appeared.
  const isStanding = pressed === wanted.length;
  useEffect(() => {
    if (isStanding) return;
    const timer = setInterval(() => {
      if (!document.querySelector(".hud-dock")) return;
      // Undefined at -1, so the first step only waits for the dock and presses nothing.
      const next = wanted[pressed];
      if (next) {
        const [key, english] = next;
        const name = t(key, {}, english);
        const buttons = [...document.querySelectorAll<HTMLElement>(".shell button")];
        // Compares with the translated name, by title or by exact text, so it finds the button in
        // whatever language is set.
        const button = buttons.find(({ title, textContent }) => title === name || textContent === name);
        // Not there yet, so the same button is looked for again 50 ms later.
        if (!button) return;
        button.click();
      }
      setPressed(pressed + 1);
    }, 50);
    return () => clearInterval(timer);
  }, [wanted, pressed, isStanding, t]);
  return isStanding;
}

export function ShellScreen({ name }: { name: string }) {
  // In an initializer so that the followed quest is stored once, before GameShell is first
  // rendered. An unknown name falls back to the `shell` state, and a state without a story passes
  // null.
  const [state] = useState(() => {
    const found = WORLD_STATES[name] ?? WORLD_STATES.shell;
    const followed = found.story && JSON.stringify({ questId: found.story });
    store(`brindova.quest-focus.v1.${ACCOUNT.id}`, followed || null);
    return found;
  });
  const [makers] = useState(() => makersFor(state));
  // State and not a ref: setting it causes the render in which GameShell gets a real element to
  // mount into.
  const [container, setContainer] = useState<HTMLElement | null>(null);
  const [device, setDevice] = useDevicePreferences();
  const [model] = useState(() => createSceneModel(device.reduced));
  const [sounds] = useState(() => new SoundEffects());
  useEffect(answerInPage, []);
  const isStanding = useStanding(state.press);
  return (
    <main className="harbour" data-standing={isStanding}>
      <div ref={setContainer} className="harbour-world" />
      {container && (
        <GameShell
          container={container}
          model={model}
          sounds={sounds}
          device={device}
          setDevice={setDevice}
          account={ACCOUNT}
          makers={makers}
          endSession={async () => {}}
          leave={() => {}}
          changeAccount={() => {}}
        />
      )}
    </main>
  );
}
