/*
 * Answers the requests by which players block and report each other and choose their social
 * settings. Blocks and settings lie in the player's record, reports in one list of the world.
 * Answers to blocks and reports wait in kept until the world has confirmed the change. A report
 * with a context is checked against all subjects through authorOf, and this subject answers there
 * for what noticed.ts remembers.
 */
import { randomUUID } from "node:crypto";
import { BlockBody, type Report, ReportBody, SocialSettingsBody } from "@brindova/protocol/rest/social";
import type { Account } from "../../accounts/records";
import { type Call, withBody } from "../../api/routes";
import { Budget } from "../../budget";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { settingsOf } from "../../world/settings";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { whoWasNoticed } from "./noticed";

interface FiledReport extends Report {
  receipt: string;
  /** Who filed it. */
  from: string;
  /**
   * Milliseconds since 1970, from Date.now().
   */
  at: number;
}

declare module "../../world/records" {
  interface WorldRecord {
    /** What players reported of each other, the latest last. */
    reports: FiledReport[];
  }
}

const MOST_BLOCKED = 1000;
/** Of one player: the oldest make room for the next. */
const MOST_REPORTS = 100;

/**
 * Each account starts with five reports at hand.
 */
const reportsLeft = unsaved((_: Account) => new Budget(5, 1 / 60));

/** Whom a player wants to hear, and what they report of others. */
export const SAFETY: Subject = {
  newWorld: () => ({ reports: [] }),
  routes: {
    "POST /v1/blocks": withBody(BlockBody, (call, { account_id }) => {
      const { player, world } = call;
      const other = someoneElse(call, account_id);
      const blocked = player.record.blocked ?? [];
      // Blocking somebody again changes nothing and sends nothing, but is answered like the first
      // time.
      if (!blocked.includes(account_id)) {
        if (blocked.length >= MOST_BLOCKED)
          throw new Refusal("FULL", "You cannot block more explorers.", 409);
        player.record.blocked = [...blocked, account_id];
        // The blocked player's page is told to hide the one who blocked, so the id is the
        // blocker's.
        other.send({ type: "social_refresh", hidden_account_id: player.account.id });
      }
      return kept(world, {});
    }),
    "POST /v1/reports": withBody(ReportBody, (call, report) => {
      const { account, world } = call;
      const { reports } = world.record;
      // An answer that got lost on its way makes the page send the same report again.
      const known = reports.find(({ from, request_id }) => {
        // The request id counts together with the sender, so two players may use the same one.
        return from === account.id && request_id === report.request_id;
      });
      // Comes before the other checks: a repeated report costs no budget and gets its receipt even
      // if the target has since gone.
      if (known) return kept(world, { receipt: known.receipt });
      someoneElse(call, report.target_id);
      requireTheirs(call, report);
      // Taken last, so that a report refused above uses up nothing.
      if (!reportsLeft(account).take()) {
        throw new Refusal("RATE_LIMITED", "Please wait before filing another report.", 429);
      }
      const own = reports.filter(({ from }) => from === account.id);
      // New reports go to the end, so own[0] is this player's oldest. With 100 kept, the next one
      // pushes it out and leaves other players' reports alone.
      if (own.length >= MOST_REPORTS) reports.splice(reports.indexOf(own[0]), 1);
      const receipt = randomUUID();
      // The server's fields follow the sent ones, so a body can't set its own receipt, sender or
      // time.
      reports.push({ ...report, receipt, from: account.id, at: Date.now() });
      return kept(world, { receipt });
    }),
    "GET /v1/social/preferences": ({ player }) => settingsOf(player),
    "POST /v1/social/preferences": withBody(SocialSettingsBody, ({ player, request, world }, change) => {
      const settings = settingsOf(player);
      // What an old device remembers counts only while the account has chosen nothing.
      if (request.query.has("initialize") && settings.revision > 0) return settings;
      // The revision goes last and rises by one, whatever the change holds. From then on,
      // "initialize" has no effect.
      player.record.socialSettings = { ...settings, ...change, revision: settings.revision + 1 };
      world.changed();
      return player.record.socialSettings;
    }),
  },
  authorOf: (world, { account }, id) => whoWasNoticed(world, id, account.id),
  // Removes reports by the account as well as those about it, and takes it off everybody's block
  // list.
  forget({ record }, accountId) {
    record.reports = record.reports.filter(({ from, target_id }) => {
      return from !== accountId && target_id !== accountId;
    });
    for (const player of Object.values(record.players)) {
      player.blocked = player.blocked?.filter((id) => id !== accountId);
    }
  },
};

async function kept<Answer>(world: World, answer: Answer): Promise<Answer> {
  await world.confirm();
  return answer;
}

/** Nobody is reported for what they never did, or what the reporter never noticed. */
function requireTheirs({ world, player }: Call, { context, target_id }: Report): void {
  // A report of the player as such, without a context, needs no proof.
  if (!context) return;
  const { kind, ref } = context;
  const isTheirs =
    kind === "profile"
      ? ref === target_id
      : world.offers.subjects.some(({ authorOf }) => authorOf?.(world, player, ref) === target_id);
  // An unknown reference has no author and so never matches the target. It gets the same answer as
  // somebody else's reference, which tells the reporter nothing more.
  if (!isTheirs) throw new Refusal("FORBIDDEN", "What you report is not available.", 403);
}

function someoneElse({ world, account }: Call, accountId: string): LivePlayer {
  // Oneself and an unknown account end in the same refusal.
  const other = accountId === account.id ? undefined : world.playerWith(accountId);
  if (!other) throw new Refusal("FORBIDDEN", "That explorer is not available.", 403);
  return other;
}
