import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { ok } from "@brindova/content/result";
import { takeMaterials } from "./materials";
import { type Outcome, type Player, say, withXp } from "./player";

/** What the friendly dragon is to a player. It starts out as a stranger. */
export type DragonStage = "stranger" | "met" | "befriended";

export interface DragonVisit {
  stage: DragonStage;
  /** How the dragon behaves. */
  mood: "greet" | "talk" | "happy";
}

const { name, offeringCost, rewardXp } = STARTER_DRAGON;
const XP_FOR_MEETING = 15;
/** What it wants to be given. */
export const STARTER_OFFERING = [
  { itemId: "VUROZORE", qty: offeringCost.Vurozore },
  { itemId: "VUDADOROV", qty: offeringCost.Vudadorov },
];
const OFFERED = `${offeringCost.Vurozore} Vurozore & ${offeringCost.Vudadorov} Vudadorov (Sea-Glass)`;

/** Somebody stands before the dragon. It is greeted first, then fed from the pack, and glad from then on. */
export function visitStarterDragon(player: Player, stage: DragonStage): Outcome<DragonVisit> {
  if (stage === "befriended") {
    const welcome = `${name} spreads its sea-glass wings and circles Radiroziz Evez to welcome you back!`;
    return ok({ stage, mood: "happy", sound: "vault-unlock", ...say(welcome, 4500) });
  }
  if (stage === "stranger") {
    const wish = `Bring ${OFFERED} to share coastal warmth.`;
    return ok({
      stage: "met",
      mood: "greet",
      sound: "vault-unlock",
      changes: { charStats: withXp(player, player.bag, XP_FOR_MEETING).stats },
      ...say(`${name} greets you with a sea-glass shimmer! ${wish} (+${XP_FOR_MEETING} XP)`, 5200),
    });
  }
  const taken = takeMaterials({ ...player, hasHome: false }, STARTER_OFFERING);
  if (!taken.ok) {
    const plea = `Gather ${OFFERED} from Radiroziz Evez to share warmth.`;
    return ok({ stage, mood: "talk", ...say(`${name} tilts its head curiously. ${plea}`, 4500) });
  }
  const { bag } = taken;
  const joy = `${name} soars joyfully over Radiroziz Evez! You’ve made a lasting friend on the shore. (+${rewardXp} XP)`;
  return ok({
    stage: "befriended",
    mood: "happy",
    sound: "vault-unlock",
    changes: { bag, charStats: withXp(player, bag, rewardXp).stats },
    ...say(joy, 6200),
  });
}
