/**
 * What each world or player has of its own while the server runs: `const portalsOf = unsaved(() => new Portals())`. With
 * a record that is replaced and never changed, such as a building or a `Moment`, what is made of it once serves everybody.
 */
export function unsaved<Owner extends object, Thing>(make: (owner: Owner) => Thing): (owner: Owner) => Thing {
  const things = new WeakMap<Owner, Thing>();
  return (owner) => {
    const known = things.get(owner);
    if (known !== undefined) return known;
    const thing = make(owner);
    things.set(owner, thing);
    return thing;
  };
}

/** The same for as long as the answered function is kept. Much quicker where things come and go with every tick. */
export function remembered<Key, Thing>(make: (key: Key) => Thing): (key: Key) => Thing {
  const things = new Map<Key, Thing>();
  return (key) => {
    const known = things.get(key);
    if (known !== undefined) return known;
    const thing = make(key);
    things.set(key, thing);
    return thing;
  };
}
