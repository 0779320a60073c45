/*
 * Renders the account screens in a given mode and loading state, using the app's own gate hook
 * with a callback that does nothing.
 */
import { AccountScreens } from "../src/app/online/account/AccountScreens";
import type { AccountMode } from "../src/app/online/account/accountHash";
import { useAccountGate } from "../src/app/online/account/useAccountGate";

/** The account screens, without a server behind them. */
export function AccountScreen({ mode, loading = false }: { mode: AccountMode; loading?: boolean }) {
  const gate = useAccountGate(mode, () => {});
  return (
    <main>
      <AccountScreens gate={gate} loading={loading} />
    </main>
  );
}
