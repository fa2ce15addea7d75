/*
 * Closes a won level: ZVTMainController calls ShowWithEffects, which copies the word counts while
 * the level still exists. Once the window is enabled, a short delay leads to WaitAndPlayAnim,
 * which turns those counts into praise and starts the animations. Closing the window loads the
 * game scene again and offers the ads between levels.
 */
#include "games/tiles/play/ZVTLevelClearPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsUIController.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/level/ZVTLevelProgress.h"
#include "games/tiles/play/ZVTMainController.h"
#include "ui/windows/KVQWindow.h"
#include "words/completion/LevelPraise.h"
#include "words/completion/WGLevelClearPopup.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTLevelClearPopup, LevelCompletePopup) {
  REQUIRED(praise);
}

// The window may still wait for its turn, and by then the level's counts are gone.
void ZVTLevelClearPopup::ShowWithEffects() {
  ZVTLevel& level = *ZVTMainController::Instance()->CurrentLevel();
  words_ = level.wordsCount();
  extraWords_ = level.progress().trackingLevelComplete.extraWordsFound;
  levelClearPopup->Setup(true);
}

void ZVTLevelClearPopup::OnEnabled() {
  After(0.1f, "WaitAndPlayAnim", {this, &ZVTLevelClearPopup::WaitAndPlayAnim});
}

void ZVTLevelClearPopup::WaitAndPlayAnim() {
  praise->Show(static_cast<size_t>(words_), extraWords_);
  // Must follow Show, whose text it replaces for a level with a single answer.
  if (words_ == 1) praise->found->SetText("You traced your first word");
  levelClearPopup->PlayStartAnims();
}

void ZVTLevelClearPopup::HandleWindowClose(bool) {
  MetaGame().LoadScene(SceneType::Game, false);
  KVQWindow::CloseWindow(object());
  AdsUIController::ShowBetweenLevels();
}

}  // namespace KVQ::Tilewhirl
