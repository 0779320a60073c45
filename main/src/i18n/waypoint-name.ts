import type { Translate } from "./provider";
import { toldHere } from "./told";

/** A Group's waypoint is called after the cove where it was set. */
export function waypointName(t: Translate, { label }: { label?: string }): string {
  return label ? toldHere(label) : t("group.waypoint", {}, "Group Waypoint");
}
