import { type Player, statsOf } from "./player";

const LEAST_RECOVERED_HP = 25;
const RECOVERED_SHARE = 0.3;

export interface Bitten extends Pick<Player, "charStats"> {
  /** The health with which a beaten player comes round, in a safe place and with everything they had. */
  recoveredHp?: number;
}

export function takeBite(player: Player, damage: number): Bitten {
  const { charStats } = player;
  if (charStats.hp > damage) return { charStats: { ...charStats, hp: charStats.hp - damage } };
  const { maxHp } = statsOf(player);
  const hp = Math.min(maxHp, Math.max(LEAST_RECOVERED_HP, Math.floor(maxHp * RECOVERED_SHARE)));
  return { charStats: { ...charStats, hp }, recoveredHp: hp };
}
