/** What each world or player has of its own while the server runs: `const portalsOf = unsaved(() => new Portals())`. */
export function unsaved<Owner extends object, Thing>(make: (owner: Owner) => Thing): (owner: Owner) => Thing {
  const things = new WeakMap<Owner, { thing: Thing }>();
  return (owner) => {
    const known = things.get(owner) ?? { thing: make(owner) };
    things.set(owner, known);
    return known.thing;
  };
}
