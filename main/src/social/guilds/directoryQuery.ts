const FILTERS = ["regionId", "language", "playstyle", "joinPolicy", "minActive"];

/** What the directory is asked for. What was left empty does not matter. */
export function directoryQuery(search: string, fields: FormData): string {
  const query = new URLSearchParams();
  const ask = (name: string, value: string) => value && query.set(name, value);
  ask("search", search);
  for (const name of FILTERS) ask(name, String(fields.get(name) ?? ""));
  ask("vacancies", fields.has("vacancies") ? "true" : "");
  return query.toString();
}
