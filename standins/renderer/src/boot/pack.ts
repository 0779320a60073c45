/** Fetches a file piece by piece and tells how far it has come. */
export async function fetchPack(
  url: string,
  onProgress: (done: number, total: number) => void = () => {},
): Promise<ArrayBuffer> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`Failed to load ${new URL(url, location.href).pathname}`);
  const total = Number(response.headers.get("Content-Length") ?? 0);
  if (!response.body) return response.arrayBuffer();
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  let done = 0;
  const reader = response.body.getReader();
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    pieces.push(piece.value);
    done += piece.value.byteLength;
    // A compressed answer is longer than it said.
    onProgress(done, total > 0 ? Math.max(total, done) : 0);
  }
  return new Blob(pieces).arrayBuffer();
}
