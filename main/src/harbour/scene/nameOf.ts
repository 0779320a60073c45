/** As others know them. Who has no character yet has a user name. */
export function nameOf({ characterName, username }: { characterName?: string; username: string }): string {
  return characterName || username;
}
