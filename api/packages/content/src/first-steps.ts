/** What a newcomer needs before the first voyage. Page and server count alike. */

/** Loads of Wood, before a Lantern is of use. */
export const FINDS = 3;

/** From the doorway of one's House, where its first heart is mounted, in world units. */
export const HEART_REACH = 160;
