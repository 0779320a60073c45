/** Of full health. Somebody with less is better fed before they go where creatures bite. */
const LITTLE = 0.4;

export function hasLittleHealth({ hp, maxHp }: { hp: number; maxHp: number }): boolean {
  return hp < LITTLE * maxHp;
}
