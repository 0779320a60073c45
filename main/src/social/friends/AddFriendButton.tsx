import { askForFriendship } from "../../harbour/shell/people";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { usePending } from "../../harbour/shell/world";
import { HudButton } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";

/** Asks another player for friendship, unless they are friends already. */
export function AddFriendButton({ accountId, name }: { accountId: string; name: string }) {
  const shell = useShellServices();
  const isFriend = useShell(({ friends }) => friends.some((friend) => friend.accountId === accountId));
  const pending = usePending();
  return (
    <KeptRoom shown={!isFriend}>
      <HudButton pending={pending} onPress={() => void askForFriendship(shell, accountId, name)}>
        + Friend
      </HudButton>
    </KeptRoom>
  );
}
