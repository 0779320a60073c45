import type { StudioAsset, StudioDraftRecord, StudioWorkspace } from "@brindova/protocol/rest/studio";
import type { Call } from "../../api/routes";
import { Refusal } from "../../refusal";
import { ownStationAt } from "../../world/stations";
import type { Owned } from "./records";

/** What all calls to the Studio share. */

/** Does something at most once, however often the same request comes, and gives the first answer again. */
export function once<Answer>({ player, world }: Call, requestId: string, act: () => Answer): Answer {
  const { record } = player;
  const known = record.studioReceipts.find((receipt) => receipt.requestId === requestId);
  if (known) return known.answer as Answer;
  const answer = act();
  record.studioReceipts = [{ requestId, answer }, ...record.studioReceipts].slice(0, KEPT_RECEIPTS);
  world.changed();
  return answer;
}

const KEPT_RECEIPTS = 12;

/** Designs are saved and handed in where one can draw. */
export function requireStation({ world, player }: Call, stationId: string): void {
  ownStationAt(world, player, stationId, ["STUDIO_HALL"]);
}

export function workspaceOf({ world, account, player }: Call): StudioWorkspace {
  const { drafts, submissions } = world.record.studio;
  const isOwn = ({ ownerId }: { ownerId: string }) => ownerId === account.id;
  return {
    drafts: drafts.filter(isOwn).map(shownDraft),
    submissions: submissions.filter(isOwn).map(({ id, revision, status, feedback, productId, design }) => {
      return { id, revision, status, feedback, productId, design };
    }),
    hiddenMakers: player.record.hiddenMakers,
  };
}

export function shownDraft({ id, revision, design }: StudioDraftRecord): StudioDraftRecord {
  return { id, revision, design };
}

export function shownAsset({ id, bytes, width, height, sha256 }: StudioAsset): StudioAsset {
  return { id, bytes, width, height, sha256 };
}

/** The thing with this id, if it belongs to whoever calls. */
export function ownOf<Thing extends Owned<{ id: string }>>(
  { account }: Call,
  things: readonly Thing[],
  id: string | undefined,
): Thing {
  const own = things.find((thing) => thing.id === id && thing.ownerId === account.id);
  if (!own) throw new Refusal("NOT_FOUND", "That design is not in your Studio.", 404);
  return own;
}
