/**
 * Nobody notices sooner that something else stands there now, and decides about it. Until then a press means what stood
 * there before.
 */
export const NOTICED_MS = 400;
