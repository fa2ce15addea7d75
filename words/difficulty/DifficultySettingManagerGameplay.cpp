/*
 * Keeps hold of the level in play and answers whether it is challenging and how many extra golden
 * apples it has gathered. The board hook calls Follow, which subscribes to loading and completion.
 * OnLevelLoaded stores the level and clears the last result, AwardExtraApples adds to a total kept
 * on the level itself, and OnLevelComplete turns that total into a payment. The static questions
 * answer false or 0 while there is no instance or no level.
 */
#include "words/difficulty/DifficultySettingManagerGameplay.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "words/board/WordRegion.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/difficulty/DifficultySettingUIController_Game.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"
#include "words/streak/GoldenMultiplierManager.h"

static const SceneManager<DifficultySettingManagerGameplay> difficultySettingManagerGameplayManager(
    kWordGames, "DifficultySettingGameplay", SceneType::Game, 50);

static const Step follows(kWordGames, FlowHooks::Get().boardLoads, 40, [](WordRegion& board) {
  if (DifficultySettingManagerGameplay::Instance())
    DifficultySettingManagerGameplay::Instance()->Follow(board);
});

bool DifficultySettingManagerGameplay::IsPlayingDifficultLevel() {
  const DifficultySettingManagerGameplay* const now = Instance();
  return now && now->currentPlayingLevel && now->currentPlayingLevel->isChallengingLevel;
}

int DifficultySettingManagerGameplay::ApplesFromDifficulty() {
  const DifficultySettingManagerGameplay* const now = Instance();
  return now && now->currentPlayingLevel ? now->currentPlayingLevel->goldenApplesExtraDifficulty
                                         : 0;
}

int DifficultySettingManagerGameplay::ApplesPaid() {
  const DifficultySettingManagerGameplay* const now = Instance();
  return now && now->ShouldShowGoldenApplesBonus ? now->GoldenApplesAward : 0;
}

void DifficultySettingManagerGameplay::AwardExtraApples(int earnedAmount) {
  // The total builds up on the level: streak payments of 3 and then 2 leave 5 there.
  if (IsPlayingDifficultLevel()) currentPlayingLevel->goldenApplesExtraDifficulty += earnedAmount;
}

void DifficultySettingManagerGameplay::Follow(WordRegion& board) {
  board.addOnLevelLoadedAction(this, &DifficultySettingManagerGameplay::OnLevelLoaded);
  board.addOnLevelCompleteAction(this, &DifficultySettingManagerGameplay::OnLevelComplete);
}

void DifficultySettingManagerGameplay::OnLevelLoaded(const std::shared_ptr<GameLevel>& level) {
  // Flag and level are set before the early return, because the static questions can be asked even
  // where the setting is not offered. A stale flag would report the last level's apples as paid
  // for this one.
  ShouldShowGoldenApplesBonus = false;
  currentPlayingLevel = level;
  DifficultySettingManager* const difficulty = DifficultySettingManager::Instance();
  if (!difficulty || !DifficultySettingManager::IsOffered()) return;

  DifficultySettingFeatureStatus& status = difficulty->Setting.FeatureStatus;
  status.IsFtuxLevel = level->isChallengingLevel && !status.IsFtuxSeen;
  if (status.IsFtuxLevel) {
    // Saved before the tooltip is asked for, so leaving the level early does not bring it back.
    status.IsFtuxSeen = true;
    difficulty->Setting.SaveToJSON();
    if (auto* const screen = DifficultySettingUIController_Game::Instance()) screen->ShowTooltip();
  }
  if (MetaGame().PlayerLevel() == App::getGameEcon()->difficultySettingPromptLevel)
    difficulty->ShowOnPromptLevel();
}

// What the player has chosen meanwhile counts from the next level on, not here. Where there is a
// golden multiplier, it pays the bonus.
void DifficultySettingManagerGameplay::OnLevelComplete(const std::shared_ptr<GameLevel>& level) {
  const int apples = ApplesFromDifficulty();
  // With a multiplier the flag stays false, so ApplesPaid answers 0 although the total remains on
  // the level.
  if (GoldenMultiplierManager::IsAvaialable() || !IsPlayingDifficultLevel() || apples == 0) return;
  ShouldShowGoldenApplesBonus = true;
  GoldenApplesAward = apples;
  level->goldenApplesExtraDifficulty = apples;
  Rewards::Give("golden_plain", apples, {""});
}
