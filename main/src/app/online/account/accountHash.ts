export type AccountMode = "login" | "register" | "recover" | "appeal";

export interface AccountAddress {
  mode: AccountMode;
  /** From the link in a recovery mail. */
  identifier?: string;
  token?: string;
}

const MODES: Record<string, AccountMode> = {
  "#harbour": "login",
  "#register": "register",
  "#recover": "recover",
  "#appeal": "appeal",
};

/** The account screen that an address asks for; nothing for the addresses of other pages. */
export function readAccountHash(hash: string): AccountAddress | null {
  const [name, query] = splitOnce(hash, "?");
  const mode = Object.hasOwn(MODES, name) ? MODES[name] : undefined;
  if (!mode || (mode === "appeal" && query !== "")) return null;
  if (mode !== "recover") return { mode };
  const values = new URLSearchParams(query);
  return { mode, identifier: values.get("user")?.trim(), token: values.get("token")?.trim() };
}

export function hashOf(mode: AccountMode): string {
  return mode === "login" ? "#harbour" : `#${mode}`;
}

function splitOnce(text: string, mark: string): [string, string] {
  const at = text.indexOf(mark);
  return at < 0 ? [text, ""] : [text.slice(0, at), text.slice(at + 1)];
}
