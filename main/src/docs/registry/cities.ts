/*
 * Supplies the guide entries on founding and growing a city, on its shared treasury and landmarks,
 * and on the Community Hall. The first two form one chain: citizens give money and material, these
 * become landmarks, and landmarks count towards the next era together with people and trades. The
 * Hall entry stands apart, because a Hall is raised as a building project and gathers a
 * neighbourhood, not the citizens of a city. All three are Complete, so their work is listed under
 * done, though FEAT-0030 tells players that some of what its table says of the landmarks is still
 * to come.
 */
import type { FeatureText } from "./types";

/**
 * FEAT-0054 gives two prices for a Hall that are easy to mix up: 4 Frames and 3 Footings to build
 * it, then 3 Frames and 2 Footings more to expand it. facts.test.ts checks the second against
 * COMMUNITY_HALL_REFINED_COST and begins its phrase with the opening bracket, so the expansion
 * price has to stay right behind “(”. In FEAT-0029 it checks “a Hamlet needs 4 citizens” against
 * the second era of CITY_ERAS. The landmark and trade counts beside it, the Metropolis figures and
 * the givers named in FEAT-0030 are not compared there and need a look whenever those tables
 * change.
 */
export const CITIES: readonly FeatureText[] = [
  {
    id: "FEAT-0029",
    slug: "generational-city-growth-eras",
    title: "Multi-Year Generational City Growth Across Six Eras",
    delivery_stage: "Complete",
    content_tables: ["CITY_ERAS"],
    summary:
      "Neighbours can charter a city and see it grow from a Homestead to a Metropolis. That takes people, landmarks and time.",
    player_guide:
      "Open Group and choose the Cities tab. To found a city you need a House and a Workshop, and a name of at least two letters. To join one, press “Become Citizen”, and choose well: you stay its citizen for good, and can found no other. An era begins when enough people, landmarks and trades have come together: a Hamlet needs 4 citizens, 1 landmark and 2 trades, a Metropolis 150, 8 and 6. Your own House stays yours whatever the city decides, and nobody has to live close by.",
    technical_contract:
      "CITY_ERAS holds what each era asks for. CITY_FOUND and CITY_JOIN are the ways in; each snapshot lists the cities near the player.",
    requirements: { "REQ-0049": "A city grows by its people, not by one purse" },
    done: { "IMP-0049": "Write down what each era asks for" },
  },
  {
    id: "FEAT-0030",
    slug: "public-trust-treasury-civic-projects-chronicle",
    title:
      "Non-Skimmable Public Trust City Treasury, 10 Civic Landmarks, Paid Supply Contracts & City Chronicle",
    delivery_stage: "Complete",
    content_tables: ["CIVIC_PROJECTS"],
    summary:
      "A city’s money can only become landmarks or pay for deliveries. Nobody can take it out, not even the founder.",
    player_guide:
      "As a citizen, give Crowns to the treasury, or bring Wood, Stone and Glass to a landmark under “Civic Landmark Projects”. Each landmark also wants a number of different givers: the Town Hall 2, the Harmonic Spire 40. To earn, look at the Paid Civic Supply Contracts: they name an item and a price, and you are paid for each piece as you deliver it. The Chronicle notes who did what. Once the Craft Academy stands, citizens can archive scrolls in it and study those that others left. Every landmark counts towards the next era; what else the table says of them is still to come.",
    technical_contract:
      "CIVIC_PROJECTS holds materials, givers and cost of each landmark. CITY_TREASURY_DONATE, CITY_PROJECT_CONTRIBUTE and CITY_CONTRACT_DELIVER are the ways to give; there is no command that takes out.",
    requirements: { "REQ-0050": "Common money cannot end in one pocket" },
    done: { "IMP-0050": "Ask each landmark for several givers" },
  },
  {
    id: "FEAT-0054",
    slug: "community-hall-board-and-events",
    title: "Community Hall: board, neighbourhood and events",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "A hall that neighbours build together, with a board for jobs and, once it is expanded, a calendar for meeting up.",
    player_guide:
      "One stands beside the Craft Quarter already, expanded and open to everybody. For another, somebody opens the project in Build: 4 Frames, 3 Footings and 2 Reedbinding, fitted by whoever helps. At a finished Hall’s board you find jobs to take and can post a project of your own. Expanded (3 Frames, 2 Footings, 2 Reedbinding more), it shows events. Join the neighbourhood, then press “New event”: gather, build, walk or meet, now, in a quarter of an hour, in an hour or tomorrow. Up to 16 can come, and a reminder reaches those who ask for one. The neighbourhood also has its own chat.",
    technical_contract:
      "HALL_EVENT_KINDS and HALL_EVENT_RSVP_LIMIT bound the events; COMMUNITY_HALL_REFINED_COST is the price of the expansion. HALL_PRESET_LABELS are the labels a posted project can carry, and HallBoardBody checks what is sent to the board.",
    requirements: { "REQ-0051": "Strangers can meet around something useful" },
    done: { "IMP-0051": "Give halls a fixed set of labels that need no moderation" },
  },
];
