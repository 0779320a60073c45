import { Suspense, useEffect, useRef, useState } from "react";
import { useI18n } from "../i18n";
import { lazy } from "../ui/lazy";
import { LoadFailure } from "./LoadFailure";
import { type Route, routeFromHash } from "./routes";
import { TitleScreen } from "./TitleScreen";

/** This page begins with the words of the title screen; the worlds need all of them. */
async function inWorldWords<Screen>(screen: Promise<Screen>): Promise<Screen> {
  const { speakOfEverything } = await import("../i18n/loader");
  await speakOfEverything();
  return screen;
}

const Vavivid = lazy(() => inWorldWords(import("./online/Vavivid")));
const Practice = lazy(() => inWorldWords(import("../practice/Practice")));

/** Shows the screen that the page's address names. */
export function AppRouter() {
  const { t } = useI18n();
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
      <Suspense fallback={<div className="opening">{t("app.opening", {}, "Opening Brindova…")}</div>}>
        {screenOf(route)}
      </Suspense>
    </LoadFailure>
  );
}

/** The four account routes share one game, which only changes its mode. */
function screenOf(route: Exclude<Route, "title">) {
  if (route === "sample") return <Practice />;
  return <Vavivid initialMode={route === "harbour" ? "login" : route} />;
}
