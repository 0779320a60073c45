/*
 * Renders a lazy screen through React's static renderer, with a first load that fails and a second
 * that brings the page.
 */
import { Suspense } from "react";
import { prerender } from "react-dom/static";
import { expect, test, vi } from "vitest";
import { lazy } from "./lazy";

test("a screen that did not come without a connection comes when it is opened again", async () => {
  const load = vi.fn(async () => ({ default: () => <p>The charter</p> }));
  load.mockRejectedValueOnce(new Error("offline"));
  const Screen = lazy(load);
  const open = async () => {
    const faults: unknown[] = [];
    const { prelude } = await prerender(
      <Suspense>
        <Screen />
      </Suspense>,
      { onError: (fault) => void faults.push(fault) },
    );
    return { faults, page: await new Response(prelude).text() };
  };
  expect((await open()).faults).toEqual([new Error("offline")]);
  // A new try is set up only a second after the failure. Openings before that meet the remembered
  // error without calling `load`, so the count stays at two.
  await vi.waitFor(async () => expect((await open()).page).toContain("The charter"), 5000);
  expect(load).toHaveBeenCalledTimes(2);
});
