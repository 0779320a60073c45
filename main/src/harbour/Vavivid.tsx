/*
 * Asks for a saved session when mounted and shows the account screens until one is set, either by
 * that answer or by the screens themselves through enter.
 */
import type { BootstrapResponse } from "@brindova/protocol/messages";
import { useEffect, useState } from "react";
import { bootstrap } from "../network/account";
import { AccountScreens } from "./account/AccountScreens";
import type { AccountMode } from "./account/accountHash";

/** The online game: the account screens until somebody is signed in, then their world. */
export default function Vavivid({ initialMode }: { initialMode: AccountMode }) {
  const [session, setSession] = useState<BootstrapResponse | null>(null);
  const [loading, setLoading] = useState(true);

  useEffect(() => {
    let shown = true;
    // A failed request leaves session null, and loading ends either way, so the screens stay
    // usable.
    bootstrap<BootstrapResponse>()
      .then((saved) => shown && setSession(saved))
      .catch(() => {})
      .finally(() => shown && setLoading(false));
    // An answer that comes after unmounting must not set state.
    return () => {
      shown = false;
    };
  }, []);

  return (
    <main className="harbour">
      {!session && <AccountScreens initialMode={initialMode} loading={loading} enter={setSession} />}
    </main>
  );
}
