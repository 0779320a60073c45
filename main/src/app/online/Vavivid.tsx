import type { BootstrapResponse } from "@brindova/protocol/messages";
import { Suspense, useEffect, useRef, useState } from "react";
import { fetchWorldAhead } from "../../engine3d/fetchWorldAhead";
import { useDevicePreferences } from "../../harbour/shell/useDevicePreferences";
import { bootstrap, deleteAccount, signOut } from "../../network/account";
import { useAmbience } from "../../scene/audio/useAmbience";
import { createSceneModel } from "../../scene/sceneModel";
import { lazy } from "../../ui/lazy";
import { AccountScreens } from "./account/AccountScreens";
import type { AccountMode } from "./account/accountHash";
import { useAccountGate } from "./account/useAccountGate";
import { useAccountLanguage } from "./account/useAccountLanguage";
import { forgetWish } from "./account/useWish";
import "./harbour.css";

const loadShell = () => import("./GameShell");
const GameShell = lazy(loadShell);

type Account = BootstrapResponse["account"];

/** The online game: the account screens until somebody is signed in, then their world. */
export default function Vavivid({ initialMode }: { initialMode: AccountMode }) {
  const [account, setAccount] = useState<Account | null>(null);
  const loading = useSavedSession(setAccount);
  const [device, setDevice] = useDevicePreferences();
  const sounds = useAmbience(account !== null && device.music);
  const [model] = useState(() => createSceneModel(device.reduced));
  const [container, setContainer] = useState<HTMLElement | null>(null);
  useAccountLanguage(account?.id);
  // While somebody types their name, the world can come already. Sooner it would keep them from their form.
  useEffect(() => {
    if (!loading) loadShell().then(fetchWorldAhead, () => {});
  }, [loading]);

  const hasLeft = useRef(false);
  useEffect(
    () => () => {
      hasLeft.current = true;
    },
    [],
  );
  const gate = useAccountGate(initialMode, (session) => {
    forgetWish();
    // A late answer fetches nobody back, such as from the sample. They are signed in when they come again.
    if (hasLeft.current) return;
    setAccount(session.account);
    location.hash = "#harbour";
  });
  const leave = (reason = "") => {
    gate.change({ error: reason, wrongField: "" });
    setAccount(null);
  };
  // The server closes the world's session before it answers. That is no news to whoever wanted it.
  const isEnding = useRef(false);
  const end = async (password?: string) => {
    isEnding.current = true;
    try {
      leave(await endSession(password));
    } finally {
      isEnding.current = false;
    }
  };
  return (
    <main className="harbour">
      <div ref={setContainer} className="harbour-world" />
      {!account && <AccountScreens gate={gate} loading={loading} />}
      {account && container && (
        <Suspense fallback={<AccountScreens gate={gate} loading />}>
          <GameShell
            key={account.id}
            account={account}
            container={container}
            model={model}
            sounds={sounds}
            device={device}
            setDevice={setDevice}
            leave={(reason) => !isEnding.current && leave(reason)}
            endSession={end}
            // The answer may come when somebody else plays here, or nobody.
            changeAccount={(change) =>
              setAccount((now) => (now?.id === account.id ? { ...now, ...change } : now))
            }
          />
        </Suspense>
      )}
    </main>
  );
}

/** Looks once for the session that this browser kept. Without one, or without a server, the player signs in. */
function useSavedSession(found: (account: Account) => void): boolean {
  const [loading, setLoading] = useState(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first time
  useEffect(() => {
    let isShown = true;
    bootstrap<BootstrapResponse>()
      .then(({ account }) => isShown && found(account))
      .catch(() => {})
      .finally(() => isShown && setLoading(false));
    return () => {
      isShown = false;
    };
  }, []);
  return loading;
}

/** Gives what the player has to know. The server's refusal to delete an account is an error, and changes nothing. */
async function endSession(password?: string): Promise<string> {
  if (password !== undefined) {
    await deleteAccount(password);
    return "";
  }
  try {
    await signOut();
    return "";
  } catch {
    return "You may still be signed in on this device. Check your connection and sign out again.";
  }
}
