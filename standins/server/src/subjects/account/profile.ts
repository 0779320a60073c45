import type { CharacterAppearance } from "@brindova/content/characters";
import { CharacterBody, DeleteAccountBody, EmailBody, LocaleBody } from "@brindova/protocol/rest/account";
import { readableName } from "../../accounts/names";
import { type Answer, type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import { requireWords } from "../standing/decisions";
import { forgetCookies } from "./session";

export const PROFILE_ROUTES: Readonly<Record<string, Answer>> = {
  "GET /v1/account/email": ({ account }) => ({ email: account.email ?? null }),
  "POST /v1/account/email": withBody(EmailBody, async (call, { email, password }) => {
    await confirm(call, password);
    await call.accounts.changeEmail(call.account, email);
    return { email };
  }),
  "POST /v1/account/character": withBody(
    CharacterBody,
    ({ account, accounts, world }, { character_id, character_name, appearance }) => {
      const name = character_name ? readableName(character_name) : account.characterName;
      // Two who have long had one name keep it.
      if (name !== account.characterName) {
        // Others read it over the player's head.
        requireWords(world, account.id);
        accounts.refuseTakenName(name, account);
      }
      account.characterName = name;
      account.characterId = character_id;
      if (appearance) account.appearance = appearance as CharacterAppearance;
      world.renamed();
      return { character_id, character_name: account.characterName, appearance: account.appearance };
    },
  ),
  "GET /v1/account/locale": ({ account }) => ({ locale: account.locale ?? null }),
  "POST /v1/account/locale": withBody(LocaleBody, ({ account, world }, { locale }) => {
    account.locale = locale;
    world.changed();
    return { locale };
  }),
  "DELETE /v1/account": withBody(DeleteAccountBody, async (call, { password }) => {
    await confirm(call, password);
    const { account, accounts, world } = call;
    // While nothing can be saved the account stays whole, and its owner reads why.
    await world.confirm();
    // The subjects still look for the account: its guild gets another master.
    world.forget(account.id);
    accounts.remove(account);
    await world.confirm();
    forgetCookies(call);
    return {};
  }),
};

/** A wrong password is no lost session: the page would refresh that and ask again. */
async function confirm({ account, accounts, request }: Call, password: string): Promise<void> {
  if (!(await accounts.isPassword(account, password, request.from))) {
    throw new Refusal("BAD_CREDENTIALS", "That password does not match.", 403);
  }
}
