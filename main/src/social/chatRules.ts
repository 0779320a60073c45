/** Whether a player has agreed to the Community Rules on this device. A browser that stores nothing asks again. */

const keyOf = (accountId: string) => `brindova.chatRulesAccepted:${accountId}`;

export function hasAgreedToRules(accountId: string): boolean {
  try {
    return localStorage.getItem(keyOf(accountId)) === "1";
  } catch {
    return false;
  }
}

export function agreeToRules(accountId: string): void {
  try {
    localStorage.setItem(keyOf(accountId), "1");
  } catch {
    // It holds until the screen is closed.
  }
}
