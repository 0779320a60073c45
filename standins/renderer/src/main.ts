/*
 * Hangs `Engine` on the window, for code outside these modules.
 */
import { Engine } from "./boot/Engine";

declare global {
  interface Window {
    Engine?: unknown;
  }
}

window.Engine = Engine;
