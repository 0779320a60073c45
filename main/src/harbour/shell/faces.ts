import { portraitOf } from "@brindova/content/characters";
import type { Snapshot } from "@brindova/protocol/messages";
import type { ShellState } from "./store";

/** Whose portrait stands for somebody, in every list alike. */

/** As they are seen in the world, else as friends are known, else as they were last seen. */
export function faceOf(
  { snapshot, friends, faces }: Pick<ShellState, "snapshot" | "friends" | "faces">,
  accountId: string,
): string {
  const seen = snapshot && faceIn(snapshot, accountId);
  const friend = friends.find((one) => one.accountId === accountId);
  return seen ?? portraitOf(friend?.characterId ?? faces[accountId], undefined);
}

/** Keeps the faces of those who have just gone out of sight. */
export function facesAfter(faces: ShellState["faces"], before: Snapshot | null, now: Snapshot) {
  if (!before) return faces;
  const here = new Set(peopleIn(now));
  const gone = peopleIn(before).filter((id) => !here.has(id));
  if (gone.length === 0) return faces;
  return { ...faces, ...Object.fromEntries(gone.map((id) => [id, faceIn(before, id)])) };
}

function faceIn({ entities, game }: Snapshot, accountId: string): string | undefined {
  const entity = entities.find(({ id }) => id === accountId);
  if (entity) return portraitOf(entity.character_id, entity.appearance);
  return game.onlineExplorers?.find((one) => one.accountId === accountId)?.characterId;
}

function peopleIn({ entities, game }: Snapshot): string[] {
  return [
    ...entities.map(({ id }) => id),
    ...(game.onlineExplorers?.map(({ accountId }) => accountId) ?? []),
  ];
}
