import type { Asked, Question, ShellStore } from "./store";

const NOTICE_MS = 6500;
/** A long one stays until it is read. */
const LETTER_MS = 80;
/** Long enough to end what one is doing, to read a few lines and to decide. */
const QUESTION_MS = 45_000;
/** A second press in haste must not answer the next one. */
const BETWEEN_QUESTIONS_MS = 800;
const MATERIALS_MS = 6000;

/** The steps of a meeting and a friendship: each one ends those before it. */
const STEPS: readonly Question[] = ["approve", "join", "befriend", "friendship"];

/** Those that the friends' list knows too, where they may have been answered. */
const isListed = ({ about }: Asked) => about !== "befriend" && STEPS.includes(about);

function isReplacedBy(older: Asked, newer: Asked): boolean {
  if (older.accountId !== newer.accountId) return false;
  return older.about === newer.about || (STEPS.includes(older.about) && STEPS.includes(newer.about));
}

/** One agrees once to talk with whoever is near, and with the whole Group. A project knows its owner's name only. */
function isAnsweredBy({ about, accountId, name }: Asked, done: Answer): boolean {
  if (about !== done.about) return false;
  if (about === "project") return name === done.name;
  return about === "talk" || about === "group" || accountId === done.accountId;
}

export type Answer = Pick<Asked, "about"> & Partial<Pick<Asked, "accountId" | "name">>;

export interface Notices {
  notify(text: string): void;
  dismiss(): void;
  /** Takes this line away, unless another has its place by now. */
  forget(text: string): void;
  /** Somebody waits for the player. It stands beside other news until the player has answered; others wait their turn. */
  ask(question: Asked): void;
  /** The player wants none of the question. */
  dismissQuestion(): void;
  /** The player has agreed, here or elsewhere: nobody asks for it again. */
  answered(answer: Answer): void;
  /** The player has answered everybody in the friends' list. */
  nobodyWaits(): void;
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
  const dismissQuestion = () => {
    clearTimeout(questionTimer);
    const { asked, asksNext } = store.get();
    if (asked) store.set({ asked: null });
    if (asksNext.length > 0) questionTimer = setTimeout(showNext, BETWEEN_QUESTIONS_MS);
  };
  const show = (asked: Asked) => {
    clearTimeout(questionTimer);
    questionTimer = setTimeout(runOut, QUESTION_MS);
    store.set({ asked });
  };
  const runOut = () => {
    const { asked, asksNext } = store.get();
    // A friend who waits for the player is not forgotten: others have their turn, and then it comes back.
    if (asked?.about === "join") {
      if (asksNext.length === 0) return show(asked);
      store.set({ asksNext: [...asksNext, asked] });
    }
    dismissQuestion();
  };
  const drop = (isOver: (question: Asked) => boolean) => {
    const { asked, asksNext } = store.get();
    store.set({ asksNext: asksNext.filter((next) => !isOver(next)) });
    if (asked && isOver(asked)) dismissQuestion();
  };
  const showNext = () => {
    const [next, ...asksNext] = store.get().asksNext;
    store.set({ asksNext });
    if (next) show(next);
  };
  const notify = (text: string) => {
    clearTimeout(noticeTimer);
    noticeTimer = setTimeout(dismiss, Math.max(NOTICE_MS, text.length * LETTER_MS));
    const { noticeCount, snapshot } = store.get();
    store.set({ notice: text, noticeCount: noticeCount + 1, heard: snapshot?.game.notice ?? "" });
  };
  return {
    notify,
    dismiss,
    dismissQuestion,
    answered: (answer) => drop((question) => isAnsweredBy(question, answer)),
    nobodyWaits: () => drop(isListed),
    ask(asked) {
      const { asked: first, asksNext } = store.get();
      const isFree = first ? isReplacedBy(first, asked) : asksNext.length === 0;
      if (isFree) return show(asked);
      // Whoever is about to answer one question must not answer another.
      const others = asksNext.filter((other) => !isReplacedBy(other, asked));
      store.set({ asksNext: [...others, asked] });
      notify(asked.text);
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
      store.set({ materialNotice: "", asksNext: [] });
      dismissQuestion();
    },
  };
}
