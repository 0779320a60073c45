/*
 * Shows the controls of the house to a player who is inside, and else the list of people and
 * places around.
 */
import { useGame } from "../../harbour/shell/world";
import { isInside } from "../hudState";
import type { PanelProps } from "../panel";
import { CabinControls } from "./CabinControls";
import { NearbyList } from "./NearbyList";

export default function AroundPanel({ close }: PanelProps) {
  const { you } = useGame();
  return isInside(you) ? <CabinControls /> : <NearbyList close={close} />;
}
