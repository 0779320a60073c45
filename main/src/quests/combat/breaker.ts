/*
 * Puts the state of the breaker fight into a status line and a title. Both go by the phase and
 * read the view without changing it.
 */
import { BREAKER_ATTACK_PATTERNS, BREAKER_MUSTER_COUNT, BREAKER_NAME } from "@brindova/content/game/breaker";
import type { BreakerView } from "@brindova/protocol/families/adventure";

/** What a player has to do just now, in a few words. */
export function breakerStatusLine(breaker: BreakerView, now: number): string {
  const { phase, joined, count, win, dueAt, tell, vent, strikes, needed, west, east } = breaker;
  const isHolding = Boolean(breaker.yourBrace || breaker.yourLure);
  // This comes before the switch, so the two cases below for bracing and exposed speak to those
  // who have joined.
  if (!joined && (phase === "bracing" || phase === "exposed")) return "Ring the muster bell to join";
  switch (phase) {
    case "gathering":
      return `${joined ? "Mustered" : "Ring to join"} · ${count}/${BREAKER_MUSTER_COUNT} ready`;
    case "resting": {
      // Rounded up and held at zero: 1200 ms left gives 2s, and a dueAt that has passed gives 0s.
      const seconds = Math.max(0, Math.ceil((dueAt - now) / 1000));
      return `${win ? "Driven off" : "Withdrawn"} · returns in ${seconds}s`;
    }
    case "tell":
      return tell?.kind === "charge" ? "Charge · clear the lane" : "Undertow · clear the ring";
    case "exposed":
      return isHolding ? "Hold position · vent exposed" : `Strike the ${vent} vent · ${strikes}/${needed}`;
    case "bracing":
      if (isHolding) return "Hold position by the sluice";
      return west && east ? "Sluices held · call from the lit post" : "Brace both sluices";
  }
}

export function breakerTitle({ phase, beat }: Pick<BreakerView, "phase" | "beat">): string {
  // The beat picks an attack pattern only outside these two phases.
  const isQuiet = phase === "gathering" || phase === "resting";
  return isQuiet ? BREAKER_NAME : BREAKER_ATTACK_PATTERNS[beat].label;
}
