import { type ReactNode, useLayoutEffect, useMemo } from "react";
import { useIsQuiet, useShellServices } from "../../harbour/shell/shell";
import { SocialPresentationContext } from "../socialPresentation";
import { useStoredSocialPresentation } from "./useStoredSocialPresentation";

/** Lets the whole game follow the player's quiet hours and way of reading. */
export function SocialPresentationProvider({ children }: { children: ReactNode }) {
  const { store, account } = useShellServices();
  const stored = useStoredSocialPresentation(account.id);
  const { quiet: quietHours } = stored.schedule;
  // What is no component asks the shell.
  useLayoutEffect(() => store.set({ quietHours }), [store, quietHours]);
  const quiet = useIsQuiet();
  const services = useMemo(() => ({ ...stored, quiet }), [stored, quiet]);
  return <SocialPresentationContext value={services}>{children}</SocialPresentationContext>;
}
