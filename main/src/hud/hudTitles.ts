/** The titles of the gameplay panels. */
export const HUD_PANEL_TITLES = {
  group: "Group",
  guild: "Guild",
  friends: "Friends",
  build: "Build anywhere",
  around: "Nearby",
  materials: "Inventory",
  pavilion: "Pavilion",
  chart_house: "Chart House",
  home_project: "Project",
  lookout: "Lookout",
  community_hall_board: "Community Hall board",
} as const;
