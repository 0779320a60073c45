import { lazy, Suspense, useEffect } from "react";
import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import type { HudPanels } from "../useHudPanels";

const SocialDrawer = lazy(() => import("../../social/chat/SocialDrawer"));
const SignalWheel = lazy(() => import("../../social/chat/SignalWheel"));

/** The chat, and the signals: inside the chat while it is open, and else on their own. */
export function ChatPlace(props: GameplayHudProps & { panels: HudPanels }) {
  const { game, panels, pending, selected, socialTextMuted, nearbyExplorers } = props;
  const { context, open, close } = panels.wheel;
  const aim = context?.target;
  const isOutOfReach =
    aim?.kind === "player" &&
    !nearbyExplorers.some(({ accountId, canSignal }) => accountId === aim.id && canSignal);
  useEffect(() => {
    if (isOutOfReach) close();
  });

  const isChatting = panels.panel === "chat";
  const signals = context && !isOutOfReach && (
    <SignalWheel
      context={context}
      canGroup={false}
      pending={pending}
      embedded={isChatting}
      close={close}
      send={props.sendSignal}
    />
  );
  if (!isChatting) return <Suspense>{panels.panel === null && signals}</Suspense>;
  const target = game.targets.find(({ id }) => id === selected);
  return (
    <Suspense>
      <SocialDrawer
        youId={game.you.id}
        textMuted={socialTextMuted}
        signals={signals}
        onOpenSignals={() =>
          open(target ? { target: { kind: "world", id: target.id }, label: target.label } : {})
        }
        onCloseSignals={close}
        onLocalMessage={props.onChatEmote}
        onClose={panels.close}
      />
    </Suspense>
  );
}
