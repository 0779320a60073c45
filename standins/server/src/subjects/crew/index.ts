import type { Subject } from "../subject";

/** Each player's own crew, of which nobody else is. */
export const CREW: Subject = {
  game: (_world, { account, record, room }) => {
    const { username, affinity, specialization, characterName, createdAt } = account;
    const person = { accountId: account.id, username, characterName, affinity, specialization };
    return {
      flotillas: [
        {
          ...{
            id: record.crewId,
            roomId: room,
            version: 0,
            captainId: account.id,
            destination: "HARBOUR",
          },
          members: [{ ...person, joined: createdAt, connected: true }],
          ...(record.outside ?? record.position),
        },
      ],
    };
  },
};
