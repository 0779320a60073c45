let known: string | undefined;

/** What draws WebGL 2 in this browser; nothing where nothing does. To ask takes a context, which can take long: once a page. */
export function graphicsName(): string | undefined {
  known ??= askBrowser();
  return known;
}

function askBrowser(): string | undefined {
  const probe = document.createElement("canvas").getContext("webgl2");
  if (!probe) return undefined;
  const names = probe.getExtension("WEBGL_debug_renderer_info");
  const name = String(probe.getParameter(names ? names.UNMASKED_RENDERER_WEBGL : probe.RENDERER));
  // A page may hold only a few contexts.
  probe.getExtension("WEBGL_lose_context")?.loseContext();
  return name;
}
