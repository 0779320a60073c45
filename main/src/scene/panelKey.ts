import { letterOf } from "../page/letterOf";
import { WALKING_CODES } from "./steering";

/**
 * The letter or digit with which a key asks for something over a world. One that walks asks for nothing more: French keyboards
 * have Q, which drops things, where others have A. Nor does one that means the browser: Cmd+Q must not drop anything.
 */
export function panelKey(event: KeyboardEvent): string {
  const { key, code } = event;
  const isForBrowser = event.ctrlKey || event.metaKey || event.altKey;
  if (isForBrowser || WALKING_CODES.has(code)) return "";
  // In a sprint, with Shift held, a digit's key writes something else, and on a French keyboard always. Its minus zooms.
  const digit = key === "-" ? undefined : /^Digit(.)$/.exec(code)?.[1];
  return digit ?? letterOf(event);
}
