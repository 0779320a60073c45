/*
 * Shows buttons at places on the screen that point to crew members and the waypoint, and passes a
 * press on to the parent. A loop on animation frames projects the targets, places the arrows clear
 * of cards and kept places, and sets the state when the outcome looks different. The props reach
 * the loop through a ref, so it starts and stops with idleness alone. Pressing an arrow for the
 * waypoint and one for a member lead to different callbacks, chosen by kind.
 */
import { type Point, WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";
import { useEffect, useRef, useState } from "react";
import { t, useI18n } from "../../i18n";
import { waypointName } from "../../i18n/waypoint-name";
import type { SceneModel } from "../../scene/sceneModel";
import { cardBoxes } from "../frame/boxes";
import type { CrewArrowMember } from "../shell/roster";
import { layerClass } from "./ChatBubbleLayer";
import {
  boxAround,
  type GroupArrow,
  type GroupArrowTarget,
  partArrows,
  placeGroupArrows,
} from "./groupArrows";
import "./overlays.css";

export interface GroupArrowLayerProps {
  members: readonly CrewArrowMember[];
  waypoint?: Point & { label?: string };
  playerPos?: Point;
  /** Places of the world that no arrow may cover while they are on the screen. */
  keptClear: readonly (Point & { reachM: number })[];
  /**
   * Asked anew in each run. While it gives nothing, the arrows stay as they were last shown.
   */
  projectWorldPoints(): SceneModel["projectWorldPoints"];
  leftHand: boolean;
  reducedMotion: boolean;
  hidden?: boolean;
  onClickMember(accountId: string): void;
  onClickWaypoint(): void;
}

/**
 * Shares one map of projected points with the account ids and the kept places, so it must equal
 * none of them.
 */
export const GROUP_WAYPOINT_ID = "__group_waypoint__";
/**
 * The least time between two runs, which makes at most 20 a second however fast the screen is.
 */
const PAUSE_MS = 50;

/** Points to the crew's members and its meeting place while they are out of sight. */
export function GroupArrowLayer(props: GroupArrowLayerProps) {
  const { t } = useI18n();
  const { members, waypoint, reducedMotion, hidden = false, onClickMember, onClickWaypoint } = props;
  const layer = useRef<HTMLElement>(null);
  const [arrows, setArrows] = useState<GroupArrow[]>([]);
  const latest = useRef(props);
  // Lets the running loop see new members and positions without being set up again.
  latest.current = props;
  const isIdle = hidden || (members.length === 0 && !waypoint);

  useEffect(() => {
    if (isIdle) {
      // Giving back the same empty list spares a render. The clearing keeps old arrows from
      // showing for a moment when the layer comes back.
      setArrows((shown) => (shown.length ? [] : shown));
      return;
    }
    // Also what an empty list of arrows gives, which fits the empty state at the start.
    let signature = "";
    let lastRun = Number.NEGATIVE_INFINITY;
    let frame = requestAnimationFrame(function run(time) {
      // Asked for before the work, so the early returns below do not end the loop.
      frame = requestAnimationFrame(run);
      if (time - lastRun < PAUSE_MS) return;
      lastRun = time;
      const next = currentArrows(latest.current, layer.current);
      const nextSignature = next && signatureOf(next);
      // Leaves the state alone both when nothing could be projected and when the arrows look the
      // same.
      if (!next || nextSignature === null || nextSignature === signature) return;
      signature = nextSignature;
      setArrows(next);
    });
    return () => cancelAnimationFrame(frame);
  }, [isIdle]);

  if (isIdle) return null;
  return (
    <section
      ref={layer}
      className={layerClass("group-arrow-layer", reducedMotion)}
      aria-label={t("group.directions", {}, "Off-screen group member directions")}
    >
      {arrows.map((arrow) => (
        <EdgeArrow
          key={arrow.id}
          arrow={arrow}
          press={arrow.kind === "waypoint" ? onClickWaypoint : () => onClickMember(arrow.id)}
        />
      ))}
    </section>
  );
}

/**
 * Handed to the style sheet as data, apart from the name. A tracked member has no mark, even one
 * who leads the crew.
 */
const MARKS = { leader: "★ ", waypoint: "◆ ", tracked: "", member: "" };

function EdgeArrow({ arrow, press }: { arrow: GroupArrow; press(): void }) {
  const { t } = useI18n();
  const { kind, label, distanceTiles, x, y, angleRad } = arrow;
  const place = { label, count: distanceTiles };
  const isWaypoint = kind === "waypoint";
  // A tracked member is spoken of as a plain member, since the kinds told apart here are waypoint
  // and leader.
  const spoken = isWaypoint
    ? t("group.spokenWaypoint", place, "Group waypoint {{label}}, {{count}} tiles away")
    : kind === "leader"
      ? t("group.spokenLeader", place, "Group leader {{label}}, {{count}} tiles away")
      : t("group.spokenMember", place, "{{label}}, {{count}} tiles away");
  return (
    <button
      type="button"
      data-hud-activation=""
      className={`group-edge-arrow is-${kind}`}
      style={{ left: x, top: y }}
      aria-label={spoken}
      title={
        isWaypoint
          ? t("group.waypointAt", place, "Group Waypoint: {{label}} ({{count}}t)")
          : t("group.memberAway", place, "{{label}} · {{count}}t away")
      }
      onClick={press}
    >
      <svg
        viewBox="0 0 24 24"
        aria-hidden="true"
        style={{ transform: `rotate(${((angleRad * 180) / Math.PI).toFixed(1)}deg)` }}
      >
        <path d="M5 4l14 8-14 8 4-8z" />
      </svg>
      <span data-mark={MARKS[kind]} data-tiles={` ${distanceTiles}t`}>
        <bdi>{label}</bdi>
      </span>
    </button>
  );
}

function currentArrows(props: GroupArrowLayerProps, layer: HTMLElement | null): GroupArrow[] | null {
  const { members, waypoint, leftHand } = props;
  // Members, waypoint and kept places go into one projection, so all of them are seen from the
  // same view.
  const points = members.map(({ accountId: id, x, y }) => ({ id, x, y }));
  if (waypoint) points.push({ id: GROUP_WAYPOINT_ID, x: waypoint.x, y: waypoint.y });
  // The index makes an id such as "place 0", by which the projected point is found again below.
  const places = props.keptClear.map((place, index) => ({ ...place, id: `place ${index}` }));
  const projected = props.projectWorldPoints()?.([...points, ...places]);
  if (!projected) return null;
  const targets = members.flatMap((member): GroupArrowTarget[] => {
    const point = projected.get(member.accountId);
    // Being tracked goes before leading, so a leader whom the player follows counts as tracked.
    const kind = member.isTracked ? "tracked" : member.isLeader ? "leader" : "member";
    const { accountId: id, label, distanceTiles } = member;
    // A member without a projected point gets no arrow in this run.
    return point ? [{ ...point, id, label, distanceTiles, kind }] : [];
  });
  const point = projected.get(GROUP_WAYPOINT_ID);
  if (waypoint && point) {
    const distanceTiles = tilesBetween(props.playerPos, waypoint);
    const label = waypointName(t, waypoint);
    targets.push({ ...point, id: GROUP_WAYPOINT_ID, label, distanceTiles, kind: "waypoint" });
  }
  // The layer may not be mounted yet or may have no size; then the window stands in, and fixed
  // numbers after that.
  const size = {
    width: layer?.clientWidth || window.innerWidth || 1280,
    height: layer?.clientHeight || window.innerHeight || 720,
  };
  // Each kept place becomes boxes on the screen, which join the cards below, so the arrows treat
  // them alike.
  const boxes = places.flatMap(({ id, reachM }) => {
    const place = projected.get(id);
    return place ? boxAround(place, reachM, size) : [];
  });
  const screen = {
    ...size,
    leftHand,
    mapFrame: document.querySelector(".minimap-button")?.getBoundingClientRect(),
    cards: [...cardBoxes(), ...boxes],
  };
  // Both steps get the same screen, so the second works with the same size, hand and cards as the
  // first.
  return partArrows(placeGroupArrows(targets, screen), screen);
}

function tilesBetween(player: Point | undefined, { x, y }: Point): number {
  // Without a known player position the distance is 1, the same as the least that is ever shown.
  if (!player) return 1;
  // The world wraps from side to side but not up and down, so x alone is taken through the wrap.
  // With 96 across and 128 down the distance is 160, which makes 5 tiles of 32.
  const distance = Math.hypot(wrapDelta(x, player.x, WORLD_DIMENSIONS.width), y - player.y);
  return Math.max(1, Math.round(distance / 32));
}

/** The same for arrows that look the same: nobody sees a shift of a pixel. */
function signatureOf(arrows: readonly GroupArrow[]): string {
  // Positions count in steps of 2 pixels and angles in steps of 0.05 radians: x 101 and 102 both
  // give 51, while 103 gives 52 and so a new render.
  return arrows
    .map(({ id, x, y, angleRad, distanceTiles, count, kind }) =>
      [
        id,
        Math.round(x / 2),
        Math.round(y / 2),
        Math.round(angleRad * 20),
        distanceTiles,
        count,
        kind,
      ].join(),
    )
    .join(";");
}
