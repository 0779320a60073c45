let early: Worker | undefined;

function createGroundWorker(): Worker {
  return new Worker(new URL("../ground.worker.ts", import.meta.url), { type: "module" });
}

/** For the first world that comes: until then its script is read, which takes as long as a piece of ground. */
export function startGroundWorkerEarly(): void {
  if (early) return;
  early = createGroundWorker();
  early.onerror = (event) => {
    event.preventDefault();
    early = undefined;
  };
}

export function takeGroundWorker(): Worker {
  const worker = early ?? createGroundWorker();
  early = undefined;
  return worker;
}
