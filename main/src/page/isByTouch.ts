/** Whether one plays with fingers alone: then no text names a key. */
export const isByTouch = (): boolean => matchMedia("(hover: none)").matches;
