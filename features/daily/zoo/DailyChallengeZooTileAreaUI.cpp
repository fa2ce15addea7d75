/*
 * Fills the stars, the two goal tiles and the gallery from the daily challenge manager and the
 * player's record. SetupZooTiles does this on each enabling and whenever the data is reported
 * changed, and ends with UpdateZooTiles, which also serves the arrows. The gallery is a fixed row
 * of views that slides over the collection by a start index, and a refresh keeps that place where
 * it can.
 */
#include "features/daily/zoo/DailyChallengeZooTileAreaUI.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "common/MetricSystem.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/zoo/WGDailyChallengeFunFact.h"
#include "features/daily/zoo/WGDailyChallengeZooTile.h"
#include "features/daily/zoo/ZooTile.h"

#include <algorithm>

DESCRIBE(DailyChallengeZooTileAreaUI, Component) {
  REQUIRED(month, currentMonthStars, lifetimeStars, monthTile, lifetimeTile, tilesGallery,
           zooTilesParent, arrowsGroup, emptyGallery, leftArrowBtn, rightArrowBtn, funFact);
  // OnCreated registers for this notice by name alone; this entry ties the name to the method.
  Function(WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE,
           &DailyChallengeZooTileAreaUI::SetupZooTiles);
}

void DailyChallengeZooTileAreaUI::OnCreated() {
  for (auto* const view : object()->GetAllBelow<WGDailyChallengeZooTile>(true))
    view->funFact = funFact;
  leftArrowBtn->clicked.Add(this, [this] { UpdateZooTiles(PREV); });
  rightArrowBtn->clicked.Add(this, [this] { UpdateZooTiles(NEXT); });
  NotificationCenter::DefaultCenter()->AddObserver(
      this, WGDailyChallengeManager::DAILY_CHALLENGE_DATA_UPDATE);
}

void DailyChallengeZooTileAreaUI::SetupZooTiles() {
  WGDailyChallengeManager* const manager = WGDailyChallengeManager::Instance();
  if (!manager) return;
  const int ofMonth = manager->MonthHistory.stars, ofLife = App::Player()->dcStars;
  month->SetText(WGDailyChallengeManagerHelper::GetLocMonth(DateTimeCheat::Now().month()));
  currentMonthStars->SetText(MetricSystem::Abbreviate(ofMonth, 3, false));
  lifetimeStars->SetText(MetricSystem::Abbreviate(ofLife, 3, false));

  // Written first, because the next line looks the tile up by this name.
  manager->MonthHistory.tile = manager->GetMonthTileName();
  monthTile->Setup(ZooTilePool::Monthly(manager->MonthHistory.tile), ofMonth,
                   manager->MonthTileStars());
  const ZooTile* const next = WGDailyChallengeManager::GetNextLifetimeTile();
  // next can be null, so its stars are read only when there is one, and 0 is passed otherwise.
  lifetimeTile->Setup(next, ofLife, next ? next->requiredStars : 0);
  UpdateZooTiles(0);
}

void DailyChallengeZooTileAreaUI::UpdateZooTiles(int cmd) {
  const WGDailyChallengeManager::Tiles owned =
      WGDailyChallengeManager::Instance()->ZooTileCollection();
  const auto views = zooTilesParent->GetAllBelow<WGDailyChallengeZooTile>(true);
  // The sizes are signed so that 2 tiles in 3 views give -1, raised to 0, instead of wrapping to a
  // huge number. With 7 tiles and 3 views the last start is 4, and NEXT at 4 stays there.
  const int lastStart = std::max<int>(std::ssize(owned) - std::ssize(views), 0);
  currentStartNavigationIndex = std::clamp(currentStartNavigationIndex + cmd, 0, lastStart);

  tilesGallery->SetActive(!owned.empty());
  emptyGallery->SetActive(owned.empty());
  arrowsGroup->SetActive(lastStart > 0);
  leftArrowBtn->SetInteractable(currentStartNavigationIndex > 0);
  rightArrowBtn->SetInteractable(currentStartNavigationIndex < lastStart);
  for (size_t i = 0; i < views.size(); ++i) {
    views[i]->object()->SetActive(i < owned.size());
    // The clamp above keeps this in range: from start 4 the third view takes index 6, the last of
    // 7 tiles.
    if (i < owned.size()) views[i]->Setup(owned[currentStartNavigationIndex + i], 0, 0);
  }
}

void DailyChallengeZooTileAreaUI::HideFunFactPopup() {
  if (funFact) funFact->HideFunFact();
}
