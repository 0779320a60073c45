import type { ShellStore } from "./store";

const NOTICE_MS = 6500;
/** Long enough to read a few lines and to decide. */
export const QUESTION_MS = 20_000;
const MATERIALS_MS = 6000;

export interface Notices {
  notify(text: string, forMs?: number): void;
  dismiss(): void;
  /** Takes this line away, unless another has its place by now. */
  forget(text: string): void;
  showMaterials(text: string): void;
  /** Takes both lines away at once, and their timers. */
  clear(): void;
}

/** One line for the player at a time, and one for what was won and spent. Each goes away by itself. */
export function createNotices(store: ShellStore): Notices {
  let noticeTimer: ReturnType<typeof setTimeout> | undefined;
  let materialTimer: ReturnType<typeof setTimeout> | undefined;
  const dismiss = () => {
    clearTimeout(noticeTimer);
    if (store.get().notice) store.set({ notice: "" });
  };
  return {
    dismiss,
    forget(text) {
      if (store.get().notice === text) dismiss();
    },
    notify(text, forMs = NOTICE_MS) {
      clearTimeout(noticeTimer);
      noticeTimer = setTimeout(dismiss, forMs);
      store.set({ notice: text });
    },
    showMaterials(text) {
      clearTimeout(materialTimer);
      materialTimer = setTimeout(() => store.set({ materialNotice: "" }), MATERIALS_MS);
      store.set({ materialNotice: text });
    },
    clear() {
      clearTimeout(materialTimer);
      dismiss();
      store.set({ materialNotice: "" });
    },
  };
}
