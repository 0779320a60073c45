/*
 * Sorts triangles by their longest edge into those that can stay and those to cut, then halves the
 * latter until none exceeds the limit. New corners are appended to copies of all attributes, and
 * the result is an indexed geometry, even if the input had no index.
 */
import { BufferAttribute, BufferGeometry } from "three";

/**
 * Cuts the triangles of a mesh until no edge is longer. Drawn without a graphics card, a face as wide as a place, which
 * reaches far behind the eye, can come to lie before everything else. Long edges are always halved, so neighbours still
 * meet.
 */
export function withSmallFaces(whole: BufferGeometry, mostM: number): BufferGeometry {
  const place = whole.getAttribute("position").array;
  const corners = whole.index?.array ?? Array.from({ length: place.length / 3 }, (_, index) => index);
  const small: number[] = [];
  const wide: number[] = [];
  for (let at = 0; at < corners.length; at += 3) {
    const [a, b, c] = [corners[at]!, corners[at + 1]!, corners[at + 2]!];
    const longest = Math.max(lengthOf(place, a, b), lengthOf(place, b, c), lengthOf(place, c, a));
    (longest > mostM ? wide : small).push(a, b, c);
  }
  // The caller then gets its own geometry back, not a copy.
  if (wide.length === 0) return whole;

  const attributes = Object.entries(whole.attributes).map(([name, { array, itemSize }]) => {
    return { name, itemSize, values: Array.from(array) };
  });
  const places = attributes.find(({ name }) => name === "position")!.values;
  // Appends the midpoint of two corners to every attribute, colours and normals included, and
  // returns its index. Neighbours that halve the same edge each add a corner, at the same place.
  const between = (a: number, b: number): number => {
    for (const { values, itemSize } of attributes)
      for (let part = 0; part < itemSize; part++)
        values.push((values[a * itemSize + part]! + values[b * itemSize + part]!) / 2);
    return places.length / 3 - 1;
  };
  // With a limit of 8, a right triangle with legs of 12 is halved three times over, into eight
  // triangles with no edge above 6.
  while (wide.length > 0) {
    const [a, b, c] = wide.splice(-3) as [number, number, number];
    const [ab, bc, ca] = [lengthOf(places, a, b), lengthOf(places, b, c), lengthOf(places, c, a)];
    const longest = Math.max(ab, bc, ca);
    if (longest <= mostM) small.push(a, b, c);
    else if (longest === ab) halve(wide, a, b, c, between(a, b));
    else if (longest === bc) halve(wide, b, c, a, between(b, c));
    else halve(wide, c, a, b, between(c, a));
  }

  const cut = new BufferGeometry();
  for (const { name, itemSize, values } of attributes)
    cut.setAttribute(name, new BufferAttribute(new Float32Array(values), itemSize));
  return cut.setIndex(small);
}

function lengthOf(at: ArrayLike<number>, a: number, b: number): number {
  const x = at[a * 3]! - at[b * 3]!;
  const y = at[a * 3 + 1]! - at[b * 3 + 1]!;
  const z = at[a * 3 + 2]! - at[b * 3 + 2]!;
  return Math.sqrt(x * x + y * y + z * z);
}

/**
 * Both halves keep the winding of from, to, tip, so they face the same way as the whole.
 */
function halve(into: number[], from: number, to: number, tip: number, middle: number): void {
  into.push(from, middle, tip, middle, to, tip);
}
