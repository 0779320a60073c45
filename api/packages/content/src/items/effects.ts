/** What a meal gives that says nothing else. */
export const PLAIN_MEAL_VIGOR = Object.freeze({ durationMs: 45_000, speed: 1.12 });

/** How much a tool's speed counts in a hand, and in the selected hotbar slot; elsewhere in the bag it counts once. */
export const GATHER_FOCUS = Object.freeze({ hand: 1.55, selected: 1.35 });
export const BUILD_FOCUS = Object.freeze({ hand: 1.4, selected: 1.25 });
