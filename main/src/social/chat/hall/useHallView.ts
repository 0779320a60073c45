import { ApiError } from "../../../network/api-error";
import { useFreshView, type ViewKind } from "../useFreshView";

interface HallRead<View> {
  view: View | null;
  /** When the view was asked for, by the page's own steady clock. */
  requestedAt: number;
  /** Empty when the last try succeeded. */
  error: string;
}

const HALL: ViewKind<unknown, HallRead<unknown>> = {
  first: { view: null, requestedAt: 0, error: "" },
  answered: (view, requestedAt) => ({ view, requestedAt, error: "" }),
  failed: ({ requestedAt }, failure) => ({
    view: null,
    requestedAt,
    error: failure instanceof ApiError ? failure.message : "Could not reach the Community Hall.",
  }),
  change: "hall_changed",
  access: ["hall_access_changed", "conversation_access_changed", "moderation_changed", "social-refresh"],
};

/** What a Community Hall shows, kept fresh. Without a path nothing is asked for. */
export function useHallView<View>(path: string | null, intervalMs: number, resetOnAccess = true) {
  const kind = HALL as ViewKind<View, HallRead<View>>;
  const { state, refresh } = useFreshView(kind, path, intervalMs, resetOnAccess);
  return { ...state, refresh };
}
