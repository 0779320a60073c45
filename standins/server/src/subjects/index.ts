import { ACCOUNT } from "./account/index";
import { BAG } from "./bag/index";
import { BUILDING } from "./building/index";
import { CRAFTING } from "./crafting/index";
import { CREW } from "./crew/index";
import { DRAGONS } from "./dragons/index";
import { FARMING } from "./farming/index";
import { FEEDBACK } from "./feedback/index";
import { FIRST_STEPS } from "./firstSteps/index";
import { GATHERING } from "./gathering/index";
import { GROUND } from "./ground/index";
import { HOUSE } from "./house/index";
import { MAP } from "./map/index";
import { PARTS } from "./parts/index";
import { PORTALS } from "./portals/index";
import { STORIES } from "./stories/index";
import { STUDIO } from "./studio/index";
import type { Subject } from "./subject";
import { TALK } from "./talk/index";
import { TRADE } from "./trade/index";
import { UNOFFERED } from "./unoffered";
import { USING } from "./using";
import { VITALS } from "./vitals/index";

/** All that the world consists of beside its players, its buildings and its clock. */
export const SUBJECTS: readonly Subject[] = [
  ACCOUNT,
  BAG,
  BUILDING,
  CRAFTING,
  CREW,
  DRAGONS,
  FARMING,
  FEEDBACK,
  FIRST_STEPS,
  GATHERING,
  GROUND,
  HOUSE,
  MAP,
  PARTS,
  PORTALS,
  STORIES,
  STUDIO,
  TALK,
  TRADE,
  USING,
  VITALS,
  UNOFFERED,
];
