import { AccountScreens } from "../src/app/online/account/AccountScreens";
import type { AccountMode } from "../src/app/online/account/accountHash";

/** The account screens, without a server behind them. */
export function AccountScreen({ mode, loading = false }: { mode: AccountMode; loading?: boolean }) {
  return (
    <main>
      <AccountScreens initialMode={mode} loading={loading} enter={() => {}} />
    </main>
  );
}
