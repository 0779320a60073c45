import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: "unit",
          include: ["{api,main,standins,tools,tests}/**/*.test.{ts,tsx}"],
          exclude: ["**/node_modules/**", "**/dist/**"],
          // Some look at the whole world, on machines that may be busy.
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        test: {
          name: "stories",
          include: ["tests/stories/**/*.story.ts"],
          globalSetup: ["tests/stories/start-game.ts"],
          testTimeout: 300_000,
          hookTimeout: 120_000,
          maxWorkers: 3,
          // Software draws these worlds, on a busy machine slowly: as patient as with what stories look for on the page.
          expect: { poll: { timeout: 60_000 } },
        },
      },
    ],
  },
});
