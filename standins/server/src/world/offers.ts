import type { Answer } from "../api/routes";
import type { Commands, Subject, Use } from "./subject";

/** Everything that the subjects offer, laid together. */
export interface Offers {
  subjects: readonly Subject[];
  commands: Commands;
  routes: ReadonlyMap<string, Answer>;
  uses: ReadonlyMap<string, Use>;
}

export function offersOf(subjects: readonly Subject[]): Offers {
  return {
    subjects,
    commands: Object.fromEntries(joined(subjects.map(({ commands = {} }) => commands))),
    routes: joined(subjects.map(({ routes = {} }) => routes)),
    uses: joined(subjects.map(({ use = {} }) => use)),
  };
}

/** Two that offer the same would take it from each other in silence. */
function joined<Offer>(tables: readonly Readonly<Record<string, Offer>>[]): Map<string, Offer> {
  const all = new Map<string, Offer>();
  for (const [name, offer] of tables.flatMap((table) => Object.entries(table))) {
    if (all.has(name)) throw new Error(`Two subjects offer ${name}.`);
    all.set(name, offer);
  }
  return all;
}
