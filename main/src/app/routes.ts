export type AccountRoute = "harbour" | "register" | "recover" | "appeal";
export type Route = "title" | "sample" | AccountRoute;

const WITH_QUERY: readonly Route[] = ["harbour", "register", "recover", "sample"];

/** The screen that an address names. What follows a "?" is the screen's own affair. */
export function routeFromHash(hash: string): Route {
  if (hash === "#appeal") return "appeal";
  return WITH_QUERY.find((route) => hash === `#${route}` || hash.startsWith(`#${route}?`)) ?? "title";
}
