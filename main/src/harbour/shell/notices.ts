import type { Asked, ShellStore } from "./store";

const NOTICE_MS = 6500;
/** Long enough to end what one is doing, to read a few lines and to decide. */
const QUESTION_MS = 45_000;
const MATERIALS_MS = 6000;

export interface Notices {
  notify(text: string): void;
  dismiss(): void;
  /** Takes this line away, unless another has its place by now. */
  forget(text: string): void;
  /** Somebody waits for the player. It stands beside other news until the player has answered; others who ask are news. */
  ask(question: Asked): void;
  /** The question is answered, or the player wants none of it. */
  answered(): void;
  showMaterials(text: string): void;
  /** Takes all lines away at once, and their timers. */
  clear(): void;
}

/** One line for the player at a time, one question, and one for what was won and spent. Each goes away by itself. */
export function createNotices(store: ShellStore): Notices {
  let noticeTimer: ReturnType<typeof setTimeout> | undefined;
  let materialTimer: ReturnType<typeof setTimeout> | undefined;
  let questionTimer: ReturnType<typeof setTimeout> | undefined;
  const dismiss = () => {
    clearTimeout(noticeTimer);
    if (store.get().notice) store.set({ notice: "" });
  };
  const answered = () => {
    clearTimeout(questionTimer);
    if (store.get().asked) store.set({ asked: null });
  };
  const notify = (text: string) => {
    clearTimeout(noticeTimer);
    noticeTimer = setTimeout(dismiss, NOTICE_MS);
    store.set({ notice: text });
  };
  return {
    notify,
    dismiss,
    answered,
    ask(asked) {
      const first = store.get().asked;
      // Whoever is about to answer one player must not answer another.
      if (first && first.accountId !== asked.accountId) return notify(asked.text);
      clearTimeout(questionTimer);
      questionTimer = setTimeout(answered, QUESTION_MS);
      store.set({ asked });
    },
    forget(text) {
      if (store.get().notice === text) dismiss();
    },
    showMaterials(text) {
      clearTimeout(materialTimer);
      materialTimer = setTimeout(() => store.set({ materialNotice: "" }), MATERIALS_MS);
      store.set({ materialNotice: text });
    },
    clear() {
      clearTimeout(materialTimer);
      dismiss();
      answered();
      store.set({ materialNotice: "" });
    },
  };
}
