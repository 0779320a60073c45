import { createContext, type ReactNode, useContext } from "react";
import { useShellServices } from "../../../harbour/shell/shell";
import { useShell } from "../../../harbour/shell/store";
import { type FollowedTrail, useCompassTrailFollow } from "./useCompassTrailFollow";

const TrailContext = createContext<FollowedTrail | null>(null);

/** Around all screens over the world: a trail is followed on when the drawer is closed. */
export function CompassTrail({ children }: { children: ReactNode }) {
  const { account } = useShellServices();
  const isConnected = useShell(({ link }) => link === "connected");
  return <TrailContext value={useCompassTrailFollow(account.id, isConnected)}>{children}</TrailContext>;
}

/** Nothing where no trail can be followed. */
export function useCompassTrail(): FollowedTrail | null {
  return useContext(TrailContext);
}
