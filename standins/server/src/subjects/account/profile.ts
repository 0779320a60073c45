import type { CharacterAppearance } from "@brindova/content/characters";
import { CharacterBody, DeleteAccountBody, EmailBody, LocaleBody } from "@brindova/protocol/rest/account";
import { type Answer, type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import { forgetCookies } from "./session";

export const PROFILE_ROUTES: Readonly<Record<string, Answer>> = {
  "GET /v1/account/email": ({ account }) => ({ email: account.email ?? null }),
  "POST /v1/account/email": withBody(EmailBody, (call, { email, password }) => {
    confirm(call, password);
    call.accounts.changeEmail(call.account, email);
    return { email };
  }),
  "POST /v1/account/character": withBody(
    CharacterBody,
    ({ account, world }, { character_id, character_name, appearance }) => {
      account.characterId = character_id;
      if (character_name) account.characterName = character_name;
      if (appearance) account.appearance = appearance as CharacterAppearance;
      world.changed();
      return { character_id, character_name: account.characterName, appearance: account.appearance };
    },
  ),
  "GET /v1/account/locale": ({ account }) => ({ locale: account.locale ?? null }),
  "POST /v1/account/locale": withBody(LocaleBody, ({ account, world }, { locale }) => {
    account.locale = locale;
    world.changed();
    return { locale };
  }),
  "DELETE /v1/account": withBody(DeleteAccountBody, (call, { password }) => {
    const { account, accounts, world, connections } = call;
    confirm(call, password);
    connections.end(account.id, "This account was deleted.");
    world.forget(account.id);
    accounts.remove(account);
    forgetCookies(call);
    return {};
  }),
};

/** A wrong password is no lost session: the page would refresh that and ask again. */
function confirm({ account, accounts }: Call, password: string): void {
  if (!accounts.isPassword(account, password)) {
    throw new Refusal("BAD_CREDENTIALS", "That password does not match.", 403);
  }
}
