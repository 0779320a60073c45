/** An id from outside as one segment of a path: it can't lead to another address. */
export function pathSegment(id: string): string {
  if (id === "" || id === "." || id === "..") throw new Error("That is no id.");
  return encodeURIComponent(id);
}
