import { Suspense, useEffect, useRef, useState } from "react";
import { lazy } from "../ui/lazy";
import { LoadFailure } from "./LoadFailure";
import { type Route, routeFromHash } from "./routes";
import { TitleScreen } from "./TitleScreen";

const Vavivid = lazy(() => import("./online/Vavivid"));
const Practice = lazy(() => import("../practice/Practice"));

/** Shows the screen that the page's address names. */
export function AppRouter() {
  const [route, setRoute] = useState(() => routeFromHash(location.hash));
  const current = useRef(route);
  current.current = route;

  useEffect(() => {
    const follow = () => {
      const next = routeFromHash(location.hash);
      // Nothing of the sample may outlive it.
      if (current.current === "sample" && next !== "sample") location.reload();
      else setRoute(next);
    };
    window.addEventListener("hashchange", follow);
    return () => window.removeEventListener("hashchange", follow);
  }, []);

  if (route === "title") return <TitleScreen onNavigate={setRoute} />;
  return (
    <LoadFailure>
      <Suspense fallback={<div className="opening">Opening Brindova…</div>}>{screenOf(route)}</Suspense>
    </LoadFailure>
  );
}

/** The four account routes share one game, which only changes its mode. */
function screenOf(route: Exclude<Route, "title">) {
  if (route === "sample") return <Practice />;
  return <Vavivid initialMode={route === "harbour" ? "login" : route} />;
}
