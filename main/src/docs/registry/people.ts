/*
 * Gathers the guide's texts on dealing with other players, from chat, groups and guilds to mail,
 * voice and moderation, in nine constant records. They refer to one another in prose alone, with
 * no links by id, so a renamed screen or button has to be searched for in the text. Slugs are
 * stored, not derived from titles: FEAT-0031 says crews in its slug and Groups in its title, and
 * editing one leaves the other as it is. Six records have an empty content_tables. Where tables
 * are named, technical_contract may speak of other constants, as SOCIAL_AND_REFERRAL_RULES stands
 * beside REFERRAL_REWARD.
 */
import type { FeatureText } from "./types";

/**
 * Some limits are repeated, partly in words, so search for both forms: nearby talk reaches “50
 * tiles” in one field of FEAT-0031 and “fifty tiles” in another, and the group limit of sixteen is
 * stated in FEAT-0034 as well as FEAT-0041. Other figures follow from each other. A guild begins
 * with three people because the founder needs two co-signers. In an endeavor of 400 pieces one
 * member may give a quarter, 100, hence at least four givers. An invited friend gets 12 Wood and 2
 * Glass, half of the inviter's 24 and 4. A parcel costs 2 Crowns and takes up to four items.
 */
export const PEOPLE: readonly FeatureText[] = [
  {
    id: "FEAT-0031",
    slug: "adult-social-chat-friends-dms-referrals-crews",
    title: "Nearby Chat, Friends, Direct Messages and Groups",
    delivery_stage: "Complete",
    content_tables: ["SOCIAL_AND_REFERRAL_RULES"],
    summary:
      "Talk to those around you, keep friends, write to them directly. Brindova is for adults, and you decide who reaches you.",
    player_guide:
      "Open Chat: what you say under Nearby is heard within 50 tiles. Ten preset signals, such as “Help here” or “Thanks”, are understood in every language. To make a friend, open Friends and type the user name, or pass on a friend code. You can also invite somebody who does not play yet: after 5 minutes of their playing you receive 24 Wood and 4 Glass, they 12 and 2. If somebody bothers you, press Report beside the message; once it is sent, you can block them too. In Account you can appear invisible, mute what you like, and set quiet hours.",
    technical_contract:
      "NEARBY_CHAT_RANGE is how far a voice carries; PRESET_SIGNALS lists the signals. requestFriendByUsername, blockAccount and reportAccount do what they say. REFERRAL_REWARD holds the gifts for an invitation.",
    requirements: { "REQ-0052": "Nobody has to be reachable in order to play" },
    done: { "IMP-0052": "Carry nearby talk fifty tiles and no further" },
  },
  {
    id: "FEAT-0034",
    slug: "guilds-charters-harmony-and-wings",
    title: "Persistent Guilds, Charter Ranks I-V, Three-Pillar Harmony & 1-16 Player Groups",
    delivery_stage: "Complete",
    content_tables: ["GUILD_RANKS"],
    summary:
      "A guild lasts when its members sign out. It begins with three people and 15 places, and can grow to 150.",
    player_guide:
      "Open Guild. Without one you see the directory: filter by region, language or style, and join, apply, or answer an invitation. To found one you need level 3, a House, a Workshop, 150 Crowns for its treasury, and two people who co-sign the charter. Inside you find the roster, the guild’s chat and its message of the day. Bigger guilds have more room and more social choices; your own bonus does not grow with their size. To go out together, make a Group of up to 16 as always.",
    technical_contract:
      "GUILD_RANKS holds members, renown and places of each rank, GUILD_ROLES who may do what. The guild screens speak to the server under v1/guilds.",
    requirements: { "REQ-0053": "A small guild plays as well as a large one" },
    done: { "IMP-0053": "Write down what each charter rank brings" },
  },
  {
    id: "FEAT-0035",
    slug: "guild-endeavors-hearth-boons-and-trust-depot",
    title: "Async Guild Endeavors, Hearth Boons, Non-Skimmable Trust & Craft-Bound Supply Depot",
    delivery_stage: "Complete",
    content_tables: ["GUILD_HEARTH_BOONS", "GUILD_ENDEAVOR_TEMPLATES"],
    summary:
      "A guild works towards common goals without a deadline, and turns what it earns into a boon that helps all members for a day.",
    player_guide:
      "At the Charter Desk of your Chapterhouse, start an endeavor, such as the Coastal Timber & Stone Drive: 400 pieces, brought whenever members have some to spare. One member can give at most a quarter of it, so it takes four. A finished endeavor earns renown and Seals, and one Seal buys a Hearth Boon for 24 hours, for instance a skiff that sails 8% faster. The Supply Depot holds spare goods for everybody in the guild. Crowns given to the guild stay with it; no rank can withdraw them.",
    technical_contract:
      "GUILD_ENDEAVOR_TEMPLATES holds target, renown and Seals; GUILD_HEARTH_BOONS price, length and effect. GUILD_STATION_ACTION_TABS sorts the entries of the audit log.",
    requirements: { "REQ-0054": "Nobody lets the guild down by having a busy week" },
    done: { "IMP-0054": "Give every boon the same price and length" },
  },
  {
    id: "FEAT-0036",
    slug: "guild-chapterhouse-banquet-folio-and-patronage",
    title: "3D Guild Chapterhouse, Banquet Table, Scroll Folio, Waygate Link & City Civic Patronage",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "A guild’s own hall, with five places to use: desk, depot, banquet table, scroll folio and a gate in the courtyard.",
    player_guide:
      "The guildmaster stands on free ground, opens Guild and chooses “Establish Chapterhouse site beside me”. Members then bring 120 Wood, 80 Stone and 12 Glass. Walk in and step up to a station: take goods from the Depot and, from the second tier on, dine at the Banquet Table and study scrolls that others archived in the Folio. From its third tier and charter rank 3 on, the courtyard has a gate; attune it once, and it takes you to the nearest World Gateway, and at higher ranks to one or two more. At the Charter Desk the guild can also become patron of a city and give to its landmarks.",
    technical_contract:
      "The GUILD_CHAPTERHOUSE template gives size and price. Using a station opens its shelf only within reach; WAYGATE_TRAVEL takes members through the courtyard’s gate.",
    requirements: { "REQ-0055": "A guild has a place that one can walk into" },
    done: { "IMP-0055": "Give the Chapterhouse its place among the buildings" },
  },
  {
    id: "FEAT-0041",
    slug: "player-groups-discovery-comms-mapping",
    title: "Player Groups, Discovery, Group Chat & Off-Screen Directional Arrows",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Two to sixteen people who want to be out together: with a chat, a common waypoint, and arrows that point to one another.",
    player_guide:
      "Press Group. Create one with a goal, a size and the choice whether anybody may join, or look through the open groups nearby. Members out of sight show as arrows at the edge of the screen, with name and distance; choose one to be guided there. The leader sets a waypoint on the World Map. Four quick pings (on my way, help, ready, rally) save typing. Leave whenever you like: your things and your House stay yours.",
    technical_contract:
      "GROUP_CREATE, GROUP_JOIN_OPEN and GROUP_REQUEST_JOIN are the ways in, FLOTILLA_LEAVE the way out. GROUP_PING sends a ping; the arrows are placed by the scene’s own projection.",
    requirements: { "REQ-0056": "Joining and leaving a group take one press each" },
    done: { "IMP-0056": "Hold a group’s size between two and sixteen" },
  },
  {
    id: "FEAT-0051",
    slug: "in-game-mailbox-and-cod-parcels",
    title: "In-Game Mailbox, Actionable Invites & Creator-Economy COD Parcels",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Letters are free. A parcel costs 2 Crowns and can be a gift or be paid for on delivery. Both wait until the other signs in.",
    player_guide:
      "Go to any Mailbox, the public one in the Craft Quarter or your own (6 Wood, 2 Stone, beside your House), and open it. Under Compose, type the user name and write. A parcel takes up to four items from your Backpack or Cabinet. For cash on delivery, set a price within the fair band: the receiver pays when claiming it, and you get the Crowns. A parcel that is refused or forgotten comes back to you. Invitations to a group, guild or home can be answered straight from the letter. Craft-Bound goods cannot be mailed.",
    technical_contract:
      "MAX_PARCEL_ATTACHMENTS and PARCEL_POSTAGE_CROWNS bound a parcel, fairValuePriceBand its price. mailClient reads, sends and claims.",
    requirements: { "REQ-0057": "Friends need not be online together to help one another" },
    done: { "IMP-0057": "Price parcels within the fair band" },
  },
  {
    id: "FEAT-0059",
    slug: "companion-compass-trails",
    title: "Companions and compass trails",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Say what you feel like doing and for how long, and find somebody who feels the same. You meet at a public place.",
    player_guide:
      "Open Group and switch to the compass trails. “Share an activity signal” asks what you want to do (explore, gather, build together, or sail quietly), at which pace, for 15, 30 or 60 minutes, and where to meet. Others see it and can follow a trail to that place; you can follow theirs in the same way. Nobody learns where you are, only where you agreed to meet. Once there, join their Group or just walk along. Withdraw your signal whenever you have had company enough.",
    technical_contract:
      "VOYAGE_ACTIVITIES, VOYAGE_PACES and VOYAGE_MINUTES are the choices of a signal, and CompanionSignalBody admits nothing else. The trail leads to the meeting point alone; a player’s position is never part of it.",
    requirements: { "REQ-0058": "Company can be found without giving away one’s place" },
    done: { "IMP-0058": "Let signals say what, how fast and how long" },
  },
  {
    id: "FEAT-0067",
    slug: "group-voice-rooms",
    title: "Group voice",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Talk aloud within your Group. You always join as a listener; your microphone is off until you turn it on.",
    player_guide:
      "Open Group and press “Join voice” under Members. You hear the others at once, and nobody hears you. Turn the microphone on when you want to speak; your browser or phone asks for permission the first time. You can go on playing with the panel closed. When you leave the page or the Group, the room closes for you. To keep voices away altogether, mute Group voice in Account under social privacy. Chat and signals work without it.",
    technical_contract:
      "The server decides who may enter and hands out address and token for one connection; the token is never stored. In the Android app BrindovaVoice takes the phone’s audio. muteVoice keeps a player out of it.",
    requirements: { "REQ-0059": "No microphone is ever on without a press" },
    done: { "IMP-0059": "Keep the choice to hear no voices with the account" },
  },
  {
    id: "FEAT-0068",
    slug: "account-standing-and-appeals",
    title: "Account standing and appeals",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "If a moderator has acted on your account, you can read what was decided and why, and ask an administrator to look again.",
    player_guide:
      "Open Account and choose “Account status and appeals”. Each decision says what it is (a warning, a restriction on talking, a suspension), the reason, and when it ends. Where an appeal is possible, write what happened in your own words and send it once; the same page later shows whether the decision was upheld or reversed. If you cannot sign in, the sign-in page leads you to the same place. A restriction on talking leaves your House and your things as they are. The recovery e-mail for a lost password and the button to delete your account are in Account as well.",
    technical_contract:
      "MODERATION_ACTION_LABELS and APPEAL_STATE_LABELS word the decisions. Those who are locked out send their name and password with the appeal, since they have no session.",
    requirements: { "REQ-0060": "Every decision has a reason and a way to question it" },
    done: { "IMP-0060": "Word every decision and the state of its appeal" },
  },
];
