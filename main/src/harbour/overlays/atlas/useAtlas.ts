/*
 * Two React hooks that poll the server for the map from above: one learns where the current room
 * lies in the world, the other what lies within the view. The second fetches the viewport first,
 * at a level that isn't too crowded, and from its islands then picks those whose homes are still
 * lacking or outdated. Each effect owns an AbortController and a timer, and its cleanup ends both,
 * so a change of room or view starts a new round of questions.
 */
import { useEffect, useState } from "react";
import { wrappedViewRects } from "../../../engine3d/sceneView";
import { messageOf } from "../../../network/messageOf";
import { request } from "../../../network/transport";
import { atlasLevel, atlasScale, ISLAND_SIZE, isCrowded, mergeAnswers, toScreen } from "./atlasView";
import type { AtlasPlaceInView } from "./isAtlasActive";
import type { AtlasIsland, AtlasIslandDetail, AtlasOrigin, AtlasViewport } from "./records";

const UNAVAILABLE = "Map details are temporarily unavailable.";

/** Keeps the map from above current while it shows. */

const REST_MS = 90;
const REFRESH_MS = 900;
const MOST_DETAILS = 64;
const PER_REQUEST = 32;
const NOTHING: AtlasViewport = { level: 0, complete: true, cells: [], islands: [], players: [] };

type Details = ReadonlyMap<string, AtlasIslandDetail>;

export function useAtlasOrigin(roomId: string, onOrigin: (origin: AtlasOrigin | null) => void) {
  const [origin, setOrigin] = useState<AtlasOrigin | null>(null);
  const [error, setError] = useState("");
  // biome-ignore lint/correctness/useExhaustiveDependencies: the room alone decides
  useEffect(() => {
    const learn = (next: AtlasOrigin | null) => {
      setOrigin(next);
      onOrigin(next);
    };
    // Takes back the former room's origin, here and at the caller, before the new one is asked
    // for.
    learn(null);
    setError("");
    const cancel = new AbortController();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const ask = async () => {
      try {
        const found = await request<AtlasOrigin>("/v1/atlas/origin", "GET", undefined, true, cancel.signal);
        if (cancel.signal.aborted) return;
        learn(found);
        setError("");
      } catch (failure) {
        if (cancel.signal.aborted) return;
        setError(messageOf(failure, UNAVAILABLE));
        // Without it nobody on the map stands where they are.
        timer = setTimeout(ask, REFRESH_MS);
      }
    };
    void ask();
    return () => {
      cancel.abort();
      clearTimeout(timer);
    };
  }, [roomId]);
  // Effects run after rendering, so right after a change of room the state still holds the old
  // origin; the comparison withholds it.
  return { origin: origin?.roomId === roomId ? origin : null, originError: error };
}

/** Asks once the view has come to rest, and then again and again. */
export function useAtlasData(active: boolean, place: AtlasPlaceInView, roomId: string) {
  const [data, setData] = useState(NOTHING);
  const [details, setDetails] = useState<Details>(new Map());
  const [status, setStatus] = useState("");
  const { view, size } = place;
  const shown = [view.x, view.y, view.span].map(Math.round).join();

  // biome-ignore lint/correctness/useExhaustiveDependencies: `shown` stands for the view, in whole units
  useEffect(() => {
    if (!active) return;
    const cancel = new AbortController();
    // The closure doesn't see later values of the state, so its rounds hand the newest details on
    // in this variable. When a round fails halfway, the variable keeps its old value and the same
    // islands are wanted again.
    let known = details;
    let timer = setTimeout(run, REST_MS);
    async function run() {
      try {
        // A hidden page asks for nothing, but its timer goes on, so the map catches up soon after
        // it is shown again.
        if (!document.hidden) {
          const next = await fetchViewport(place, cancel.signal);
          setData(next);
          known = await fetchDetails(next.islands, known, place, cancel.signal, setDetails);
          setStatus("");
        }
      } catch (failure) {
        if (!cancel.signal.aborted) setStatus(messageOf(failure, UNAVAILABLE));
      }
      // Set when the round is over rather than at a fixed beat, so slow answers can't make two
      // rounds overlap.
      if (!cancel.signal.aborted) timer = setTimeout(run, REFRESH_MS);
    }
    return () => {
      cancel.abort();
      clearTimeout(timer);
    };
  }, [active, shown, size.width, size.height, roomId]);
  return { data, details, status };
}

async function fetchViewport({ view, size }: AtlasPlaceInView, cancel: AbortSignal): Promise<AtlasViewport> {
  const rectangles = wrappedViewRects(view, size.width, size.height);
  // Counts down until the answers aren't crowded. Level 0 is taken however crowded it is, so the
  // first level must be a whole number and not below 0.
  for (let level = atlasLevel(view.span); ; level--) {
    const answers = await Promise.all(
      rectangles.map((rectangle) =>
        request<AtlasViewport>("/v1/atlas/viewport", "POST", { ...rectangle, level }, true, cancel),
      ),
    );
    if (level === 0 || !isCrowded(answers)) return mergeAnswers(answers);
  }
}

/** Of the islands nearest to the middle, once they can be told apart. What has changed since shows no old home. */
async function fetchDetails(
  islands: readonly AtlasIsland[],
  known: Details,
  place: AtlasPlaceInView,
  cancel: AbortSignal,
  publish: (details: Details) => void,
): Promise<Details> {
  if (ISLAND_SIZE * atlasScale(place) < 12) return known;
  const { width, height } = place.size;
  const fromMiddle = (island: AtlasIsland) => {
    const { x, y } = toScreen(island, place);
    return Math.hypot(x - width / 2, y - height / 2);
  };
  const nearest = [...islands].sort((a, b) => fromMiddle(a) - fromMiddle(b)).slice(0, MOST_DETAILS);
  const wanted = nearest.filter(({ id, revision }) => known.get(id)?.revision !== revision);
  if (wanted.length === 0) return known;
  const next = new Map(known);
  for (const { id } of wanted) next.delete(id);
  // A copy, because `next` still changes below while React holds what was published.
  publish(new Map(next));
  for (let start = 0; start < wanted.length; start += PER_REQUEST) {
    const ids = wanted.slice(start, start + PER_REQUEST).map(({ id }) => id);
    const answer = await request<AtlasIslandDetail[]>("/v1/atlas/islands", "POST", { ids }, true, cancel);
    for (const detail of answer) {
      // An island may have changed again since the viewport was read. Such a detail is left out,
      // and a later round asks for it by its new revision.
      if (wanted.some(({ id, revision }) => id === detail.id && revision === detail.revision)) {
        // A Map leaves a key in its old position when it is set again; deleting it first moves it
        // to the end, among the newest.
        next.delete(detail.id);
        next.set(detail.id, detail);
      }
    }
  }
  // The longest held stand in front and go first: of 70 details the first 6 are dropped, of 64 or
  // fewer none.
  for (const id of [...next.keys()].slice(0, Math.max(0, next.size - MOST_DETAILS))) next.delete(id);
  publish(next);
  return next;
}
