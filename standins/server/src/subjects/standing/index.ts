/*
 * Lets the owner of an account read and appeal what was decided about it. Two routes take the
 * account from the call; the other two prove it with name and password each time, so they also
 * work for somebody whose sign-in is refused. Both pairs end in the same two functions and so keep
 * the same rules.
 */
import { LoginBody } from "@brindova/protocol/rest/account";
import { AppealBody, SignedOutAppealBody } from "@brindova/protocol/rest/standing";
import { withBody } from "../../api/routes";
import type { Subject } from "../../world/subject";
import { appealAgainst, standingOf } from "./decisions";

/** What was decided about an account: its owner reads and appeals it, also while they may not sign in. */
export const STANDING: Subject = {
  newWorld: () => ({ decisions: [] }),
  routes: {
    "GET /v1/social/standing": ({ world, account }) => standingOf(world, account.id),
    "POST /v1/social/appeals": withBody(AppealBody, async ({ world, account }, appeal) => {
      const answer = appealAgainst(world, account.id, appeal);
      // The answer waits for this. A caller who got none may repeat the appeal: the same statement
      // gets the stored status.
      await world.confirm();
      return answer;
    }),
    "POST /v1/social/appeals/standing": withBody(LoginBody, async (call, { username, password }) => {
      const { id } = await call.accounts.login(username, password, call.request.from);
      return standingOf(call.world, id);
    }),
    "POST /v1/social/appeals/submit": withBody(SignedOutAppealBody, async (call, body) => {
      const { username, password, ...appeal } = body;
      // Throws on a wrong password before any decision is looked up.
      const { id } = await call.accounts.login(username, password, call.request.from);
      const answer = appealAgainst(call.world, id, appeal);
      await call.world.confirm();
      return answer;
    }),
  },
  forget({ record }, accountId) {
    record.decisions = record.decisions.filter((decision) => decision.accountId !== accountId);
  },
};
