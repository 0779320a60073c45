/*
 * Cuts wide meshes into squares, so that three.js can skip those out of sight one by one. show has
 * the faces made small, inSquares sorts the triangles by square, and partOf turns a square into a
 * geometry of its own over the shared points. The material is the caller's and is not disposed
 * here.
 */
import { BufferAttribute, BufferGeometry, Group, type Material, Mesh, Sphere, Vector3 } from "three";
import { withSmallFaces } from "./smallFaces";

const SQUARE_M = 24;
const FACE_M = 8;

/** What is as wide as a whole place, in squares of which only those in sight are drawn. */
export class Expanse {
  readonly group = new Group();
  readonly #material: Material;
  #pieces: readonly BufferGeometry[] = [];

  constructor(material: Material) {
    this.#material = material;
  }

  /** In place of what was there. */
  show(...wholes: readonly BufferGeometry[]): void {
    // Has to come first: it frees the old pieces, which the next line forgets.
    this.dispose();
    this.#pieces = wholes.flatMap((whole) => inSquares(withSmallFaces(whole, FACE_M)));
    for (const piece of this.#pieces) this.group.add(new Mesh(piece, this.#material));
  }

  dispose(): void {
    for (const piece of this.#pieces) piece.dispose();
    this.group.clear();
  }
}

function inSquares(whole: BufferGeometry): BufferGeometry[] {
  const position = whole.getAttribute("position");
  const corners = whole.index?.array;
  const squares = new Map<string, number[]>();
  for (let at = 0; at < (corners?.length ?? position.count); at += 3) {
    const triangle = corners ? [corners[at]!, corners[at + 1]!, corners[at + 2]!] : [at, at + 1, at + 2];
    const [x, z] = [position.getX(triangle[0]!), position.getZ(triangle[0]!)];
    // Sorted by the first corner alone, so a triangle may stick out of its square. Math.floor
    // keeps negative places apart from positive ones: x -5 and z 30 give "-1 1".
    const key = `${Math.floor(x / SQUARE_M)} ${Math.floor(z / SQUARE_M)}`;
    const square = squares.get(key);
    if (square) square.push(...triangle);
    else squares.set(key, triangle);
  }
  return [...squares.values()].map((triangles) => partOf(whole, triangles));
}

/** Some triangles of a mesh, which keep its points. */
export function partOf(whole: BufferGeometry, triangles: readonly number[]): BufferGeometry {
  const geometry = new BufferGeometry();
  for (const [name, attribute] of Object.entries(whole.attributes)) geometry.setAttribute(name, attribute);
  const position = whole.getAttribute("position");
  // 16 bits hold indices up to 65535; more points need the wider array.
  const Index = position.count > 0xffff ? Uint32Array : Uint16Array;
  geometry.setIndex(new BufferAttribute(new Index(triangles), 1));
  const low = new Vector3(Infinity, Infinity, Infinity);
  const high = new Vector3(-Infinity, -Infinity, -Infinity);
  const corner = new Vector3();
  for (const index of triangles) {
    corner.fromBufferAttribute(position, index);
    low.min(corner);
    high.max(corner);
  }
  // Taken from this piece's corners alone. Left to itself, three.js would measure the shared
  // points of the whole, and a piece would hardly ever count as out of sight.
  geometry.boundingSphere = new Sphere(
    low.clone().add(high).multiplyScalar(0.5),
    low.distanceTo(high) / 2 + 1,
  );
  return geometry;
}
