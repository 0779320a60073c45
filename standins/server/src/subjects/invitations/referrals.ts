/*
 * Pays two players once a newcomer has really played for a set time. A claimed invitation creates
 * a referral, each second of actual play adds to it, and reaching the goal hands out both gifts
 * and marks it as earned. Earned entries stay in the record: they feed the inviter's count and
 * keep the same newcomer from being brought twice.
 */
import { randomUUID } from "node:crypto";
import { REFERRAL_REWARD } from "@brindova/content/guilds";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { deliver } from "@brindova/rules/play/trade/claims";
import { between } from "../../world/between";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** What two players get when one has brought the other into the game. */

interface Referral {
  newcomerId: string;
  /** Missing when that account is gone. */
  inviterId?: string;
  /**
   * Play counted so far, in milliseconds. It grows by whole seconds and stops once the reward is
   * paid.
   */
  activeMs: number;
  earned: boolean;
}

declare module "../../world/records" {
  interface WorldRecord {
    /** One for each newcomer. */
    referrals: Referral[];
  }
}

/**
 * Starts the sourceKey of the newcomer's gift, and isWaiting finds an uncollected one by it. The
 * two prefixes must stay distinct, or an inviter's waiting thanks would look like a welcome.
 */
const WELCOME = "referral:welcome:";
const THANKS = "referral:thanks:";
const SECOND_MS = 1000;
/** Whoever neither moves nor does anything for so long is not playing. */
const MOST_IDLE_MS = 60_000;

/** Only for somebody who is still new, and whom nobody else brought. */
export function refer(world: World, inviter: LivePlayer, newcomer: LivePlayer): void {
  const newcomerId = newcomer.account.id;
  // An existing referral wins, whoever the inviter is, so a second invitation neither replaces it
  // nor resets its time.
  if (newcomer.record.tutorial.complete || referralOf(world, newcomerId)) return;
  world.record.referrals.push({ newcomerId, inviterId: inviter.account.id, activeMs: 0, earned: false });
  world.changed();
}

/**
 * Everybody gets the count of those they brought, even if it is 0. The referral itself is present
 * only for a player who was brought by somebody.
 */
export function rewardsOf(
  world: World,
  { account, record }: LivePlayer,
): Pick<InvitationsDirectory, "referral" | "earnedReferrals"> {
  const own = referralOf(world, account.id);
  const earned = world.record.referrals.filter(({ inviterId, earned }) => earned && inviterId === account.id);
  return {
    earnedReferrals: earned.length,
    ...(own && {
      referral: {
        state: own.earned && !isWaiting(record) ? "earned" : "pending",
        activeMs: own.activeMs,
        requiredMs: REFERRAL_REWARD.activeMs,
      },
    }),
  };
}

/** The newcomer's bag was full: the gift is theirs when they collect it. */
const isWaiting = ({ pendingClaims }: PlayerRecord) =>
  pendingClaims.some(({ sourceKey }) => sourceKey.startsWith(WELCOME));

/** Called each second. Play counts once the newcomer has finished the introduction. */
export function countPlay(world: World): void {
  // A reward puts another array into the record, while this loop goes on over the one it started
  // with.
  for (const referral of world.record.referrals) {
    const newcomer = referral.earned ? undefined : world.players.get(referral.newcomerId);
    // The order matters: isPlaying moves the idle time on, so it is asked once per second and only
    // after the introduction.
    if (!newcomer?.record.tutorial.complete || !isPlaying(newcomer)) continue;
    referral.activeMs += SECOND_MS;
    world.changed();
    if (referral.activeMs >= REFERRAL_REWARD.activeMs) reward(world, referral, newcomer);
  }
}

/**
 * A lost newcomer takes the entry along. A lost inviter is merely struck out, so the newcomer can
 * still earn the welcome.
 */
export function forgetReferrals({ record }: World, accountId: string): void {
  record.referrals = record.referrals
    .filter(({ newcomerId }) => newcomerId !== accountId)
    .map((referral) => (referral.inviterId === accountId ? { ...referral, inviterId: undefined } : referral));
}

function referralOf({ record }: World, newcomerId: string): Referral | undefined {
  return record.referrals.find((referral) => referral.newcomerId === newcomerId);
}

/**
 * Held in memory per live player. The empty trace differs from any real one, so the first second
 * counts as play.
 */
const lastDeedOf = unsaved((_player: LivePlayer) => ({ trace: "", idleMs: 0 }));

function isPlaying(player: LivePlayer): boolean {
  const { position, receipts } = player.record;
  const last = lastDeedOf(player);
  // A step or a new request changes the trace and sets the idle time to 0. Otherwise it grows by a
  // second: 59,000 still counts, 60,000 does not.
  const trace = [position.x, position.y, receipts[0]?.request_id].join();
  last.idleMs = trace === last.trace ? last.idleMs + SECOND_MS : 0;
  last.trace = trace;
  return last.idleMs < MOST_IDLE_MS;
}

/** Both at once. What finds no room waits among the pending claims. */
function reward(world: World, referral: Referral, newcomer: LivePlayer): void {
  const inviter = world.playerWith(referral.inviterId ?? "");
  // The flag is set on a copy, so the record says unearned until the new list replaces the old one
  // together with the gifts.
  const earned = { ...referral, earned: true };
  const referrals = world.record.referrals.map((one) => (one === referral ? earned : one));
  const welcome = gift(world, newcomer, REFERRAL_REWARD.newcomer, WELCOME);
  if (inviter) {
    between(world, newcomer, inviter, () => ({
      one: welcome,
      other: gift(world, inviter, REFERRAL_REWARD.inviter, THANKS),
      world: { referrals },
    }));
  } else {
    world.record.referrals = referrals;
    world.apply(newcomer, { changes: welcome });
  }
  // Read after the delivery, because only then do the pending claims show whether the bag had
  // room.
  const isLate = isWaiting(newcomer.record);
  world.tell(
    newcomer,
    isLate
      ? "Your welcome bonus waits in your Bag, under Pending Material Claims."
      : "Your welcome bonus has been added to Materials.",
  );
  if (inviter) {
    world.tell(
      inviter,
      `${newcomer.account.characterName} has joined the game: thank you for the invitation.`,
    );
  }
  for (const player of [newcomer, inviter]) player?.send({ type: "invitation_changed" });
}

type Amounts = Record<"Vurozore" | "Vudadorov", number>;

/**
 * Works out the changes for one player and leaves applying them to the caller. The fresh id gives
 * each gift a sourceKey of its own behind the common prefix.
 */
function gift(world: World, player: LivePlayer, amounts: Amounts, source: string) {
  const items = (["Vurozore", "Vudadorov"] as const).map((material) => {
    return { itemId: LEGACY_RESOURCE_ITEM_IDS[material], qty: amounts[material] };
  });
  const id = randomUUID();
  const delivery = { id, sourceKey: source + id, reason: "friend_referral" };
  return deliver(makerOf(world, player), items, { ...delivery, isBought: false, now: Date.now() });
}
