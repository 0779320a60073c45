/** The name that others see. Before there is a character it is the user name. */
export function nameOf({ characterName, username }: { characterName?: string; username: string }): string {
  return characterName || username;
}
