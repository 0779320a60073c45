/** What the screen of goods can show, each with the key of its title and its English. */
export const GOODS_TABS = {
  inventory: ["hud.inventory", "Inventory"],
  craft: ["hud.crafting", "Crafting"],
  fittings: ["hud.regionalFitting", "Regional Fitting"],
  pavilion_upgrade: ["hud.pavilionUpgrade", "Crafting Pavilion Upgrade"],
  farm_plot: ["farm.tilledPlot", "Tilled Farm Plot"],
  silo: ["farm.silo", "Storage Silo"],
  barn: ["farm.barn", "Farm Barn Mill & Bakery"],
  farm: ["farm.homestead", "Agricultural Homestead"],
  studio: ["studio.artisan", "Artisan Studio"],
  storage: ["hud.storage", "House Cabinet"],
  market: ["hud.market", "Coastal Market"],
} as const;

export type HubTab = keyof typeof GOODS_TABS;
