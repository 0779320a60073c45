import { resolve } from "node:path";
import { startServer } from "./serve";
import { HEAD_START } from "./subjects/headStart";
import { SUBJECTS } from "./subjects/index";

const server = await startServer({
  port: Number(process.env.PORT ?? 8080),
  stateFolder: resolve(process.env.BRINDOVA_STATE ?? ".state"),
  subjects: process.env.BRINDOVA_HEAD_START ? [...SUBJECTS, HEAD_START] : SUBJECTS,
});
console.log(`Brindova is ready: ${server.url}/play/`);

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.on(signal, () => void server.close().then(() => process.exit(0)));
}
