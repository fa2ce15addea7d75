/*
 * Draws one place in the zoo and keeps the pointer it was given, so that a tap can later pass the
 * same tile to the fun fact. Setup works out the whole look from the tile, the count and the goal,
 * and leaves the parts alone that a layout has not filled in.
 */
#include "features/daily/zoo/WGDailyChallengeZooTile.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"
#include "features/daily/zoo/WGDailyChallengeFunFact.h"
#include "features/daily/zoo/ZooTile.h"

DESCRIBE(WGDailyChallengeZooTile, Component) {
  REQUIRED(animal, animalName, comingSoonText, lockOverlay, lockIcon, tileBtn);
  FIELDS(funFact, tileBackground, requiredStarsGroup, barFill, requiredStars);
}

void WGDailyChallengeZooTile::OnCreated() {
  tileBtn->clicked.Add(this, &WGDailyChallengeZooTile::OnTileClicked);
}

void WGDailyChallengeZooTile::Setup(const ZooTile* shown, int lockCompValue, int goal) {
  tile = shown;
  const bool unlocked = tile && lockCompValue >= goal;
  // An empty place is covered too, but gets no lock: that icon needs a tile behind it.
  lockOverlay->SetActive(!unlocked);
  lockIcon->SetActive(tile);
  animalName->object()->SetActive(unlocked);
  comingSoonText->object()->SetActive(!tile);
  tileBtn->SetInteractable(unlocked);
  if (requiredStarsGroup) requiredStarsGroup->SetActive(tile);
  if (barFill) barFill->SetActive(tile && lockCompValue > 0);
  if (!tile) return animal->SetSprite(tileBackground);

  animal->SetSprite(
      DailyChallengeZooTilesConfig::GetSprite(DailyChallengeZooTileType::SMALL, tile->name));
  animalName->SetText(Localization::Localize(ToLower(tile->name) + "_upper", ToUpper(tile->name)));
  if (requiredStars) requiredStars->SetText(ToText(goal));
  // The bar fills from the left: 25 of 100 puts its right edge at 0.25. A reached goal takes the
  // 1, so 0 of 0 is never divided.
  if (barFill) barFill->SetAnchors({0, 0}, {unlocked ? 1 : float(lockCompValue) / float(goal), 1});
}

void WGDailyChallengeZooTile::OnTileClicked() {
  if (tile && funFact) funFact->ShowFunFact(*tile);
}
