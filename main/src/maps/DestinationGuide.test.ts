/*
 * Renders the guide to static markup, strips the tags and compares the text that is left.
 */
import { createElement } from "react";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { DestinationGuide } from "./DestinationGuide";

/**
 * An angle of π/2 points south, since y grows downwards: it is two eighths of a turn, and the key
 * at that index is S.
 */
const guide = { id: "peer:mira", label: "mira", angle: Math.PI / 2, tiles: 5, near: false } as const;

test.each([
  ["on foot", { travel: "Walk" }, "Walk · 5 tiles away · S leads there"],
  ["at sea", { travel: "Autopilot" }, "Autopilot · 5 tiles away"],
  ["beside it", { travel: "Walk", near: true }, "Within reach"],
] as const)("the guide tells the way %s", (_, more, line) => {
  const props = { guide: { ...guide, ...more }, show() {}, clear() {} };
  const text = renderToStaticMarkup(createElement(DestinationGuide, props)).replaceAll(/<[^>]*>/g, "");
  expect(text).toBe(`mira${line} Tap to see the destination`);
});
