/*
 * Starts a server on port 8211 that raises the listed buildings for the first player it welcomes;
 * whoever comes later gets none, because the flag holds for as long as the process runs.
 */
import { startServer } from "@brindova/server/serve";
import { HEAD_START, raise } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";

const LIST = [
  "WORKSHOP",
  "BLACKSMITH",
  "SAWMILL",
  "FOUNDRY",
  "BOATHOUSE",
  "FARM_BARN",
  "GREENHOUSE",
  "MARKET_STORE",
  "GUILD_CHAPTERHOUSE",
  "STUDIO_HALL",
  "FENCE_WOOD",
] as const;
let done = false;
const server = await startServer({
  port: 8211,
  subjects: [
    ...SUBJECTS,
    HEAD_START,
    {
      welcome: (world, player) => {
        if (done) return;
        done = true;
        for (const t of LIST) raise(world, player, t);
      },
    },
  ],
});
console.log("ready", server.url);
