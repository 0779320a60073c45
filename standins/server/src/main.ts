import { resolve } from "node:path";
import { startServer } from "./serve";

const server = await startServer({
  port: Number(process.env.PORT ?? 8080),
  stateFolder: resolve(process.env.BRINDOVA_STATE ?? ".state"),
});
console.log(`Brindova is ready: ${server.url}/play/`);

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.on(signal, () => void server.close().then(() => process.exit(0)));
}
