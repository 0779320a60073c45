/*
 * Starts the server from environment variables and stops it on a signal. The settings choose which
 * subjects are added to the usual ones. An error while starting or stopping is printed and ends
 * the process with code 1.
 */
import { resolve } from "node:path";
import { MODERATION_KINDS } from "@brindova/protocol/constants";
import { keepClockRunning } from "./clock";
import { type RunningServer, startServer } from "./serve";
import { appealReview } from "./subjects/appealReview";
import { COMPANY } from "./subjects/company/index";
import { ISLAND_START } from "./subjects/formation/start";
import { FIRST_SIGHT } from "./subjects/gathering/firstSight";
import { GUILD_START } from "./subjects/guilds/start";
import { HEAD_START } from "./subjects/headStart";
import { SUBJECTS } from "./subjects/index";
import { seededDecision } from "./subjects/seededDecision";

const { PORT, BRINDOVA_STATE } = process.env;
/**
 * These count as switched on by any text that is not empty, so even "0" or "false" does it.
 */
const { BRINDOVA_HEAD_START, BRINDOVA_GUILD_START, BRINDOVA_COMPANY, BRINDOVA_DECISION } = process.env;
const { BRINDOVA_ISLANDS, BRINDOVA_APPEALS } = process.env;
/**
 * A value that is not in the list gives undefined, and no decision is seeded.
 */
const decision = MODERATION_KINDS.find((kind) => kind === BRINDOVA_DECISION);

/** An empty setting is none. */
const address = process.env.BRINDOVA_ADDRESS || undefined;
const outcome = (["upheld", "reversed"] as const).find((one) => one === BRINDOVA_APPEALS);

// Runs before the server starts, so that times read during the start already come from the
// replaced clock.
keepClockRunning();
try {
  const server = await startServer({
    port: Number(PORT || 8080),
    address,
    stateFolder: resolve(BRINDOVA_STATE || ".state"),
    subjects: [
      ...SUBJECTS,
      ...(BRINDOVA_HEAD_START ? [HEAD_START] : [FIRST_SIGHT]),
      ...(BRINDOVA_GUILD_START ? [GUILD_START] : []),
      ...(BRINDOVA_COMPANY ? [COMPANY] : []),
      ...(decision ? [seededDecision(decision)] : []),
      ...(outcome ? [appealReview(outcome)] : []),
      ...(BRINDOVA_ISLANDS ? [ISLAND_START] : []),
    ],
  });
  console.log(`Brindova is ready: ${server.playPage}`);
  // One press of Ctrl+C comes several times: from the terminal, and from the programs around this one.
  let isStopping = false;
  for (const signal of ["SIGINT", "SIGTERM"] as const) {
    process.on(signal, () => {
      if (!isStopping) void stop(server);
      isStopping = true;
    });
  }
} catch (error) {
  fail(error);
}

async function stop(server: RunningServer): Promise<void> {
  try {
    // Exiting waits for this, since process.exit would cut off whatever closing still has to do.
    await server.close();
    process.exit(0);
  } catch (error) {
    fail(error);
  }
}

function fail(error: unknown): never {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
}
