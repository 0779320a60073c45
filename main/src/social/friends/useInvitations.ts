import { useEffect, useRef, useState } from "react";
import { createInvitationReader, type InvitationListener } from "./invitationReader";

interface InvitationsProps extends InvitationListener {
  /** Rises with every action of the player, after which the list is read anew. */
  revision: number;
}

/** Reads the player's invitations for as long as they are shown. */
export function useInvitations({ revision, ...listener }: InvitationsProps) {
  const latest = useRef<InvitationListener>(listener);
  latest.current = listener;
  const [reader] = useState(() => createInvitationReader(() => latest.current));
  useEffect(() => reader.start(), [reader]);
  useEffect(() => {
    if (revision > 0) reader.refreshQuietly(true);
  }, [reader, revision]);
  return reader;
}
