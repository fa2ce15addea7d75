/*
 * Decides whether levels are to be challenging, and offers the choice in the feature menu and in a
 * popup. The stored Setting holds the mode and its first level; UpdateSetting writes them, and
 * IsPlayingChallengingLevels weighs them against the game, the language and the player's level.
 * The point multiplier goes by the level in play instead, so a change of setting does not alter it
 * midway.
 */
#include "words/difficulty/DifficultySettingManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "words/difficulty/DifficultySettingManagerGameplay.h"
#include "words/difficulty/WGDifficultySettingPopup.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

// ---- where others meet it ----

static const GameManager<DifficultySettingManager> difficultySettingManager(kWordGames,
                                                                            "DifficultySetting",
                                                                            50);

static const Step difficultySettingTold(
    kWordGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
      if (DifficultySettingManager::Instance())
        facts.Set("Difficulty Setting", NameOf(DifficultySettingManager::Instance()->GetMode()));
    });

static const FeatureMenuEntry entry(
    kWordGames, FeatureMenuEntry::Difficulty, [](WGFeatureMenu& menu) {
      // Where the feature is not offered the menu gets no item; below the prompt level it gets a
      // disabled one.
      if (!DifficultySettingManager::IsOffered() || !DifficultySettingManager::Instance()) return;
      const int level = App::getGameEcon()->difficultySettingPromptLevel;
      const auto open = [&menu] {
        Log::Warning("Need difficulty entry point tracking");
        DifficultySettingManager::Instance()->ShowDifficultySettingPopup();
        menu.Close();
      };
      menu.getNewItem()->Setup(
          {.onClickAction = {&menu, open},
           .enabled = MetaGame().PlayerLevel() >= level,
           .itemSprite = "pictures/fire",
           .featureNameText = Localization::Localize("difficulty_upper", "Difficulty"),
           .featureUnlockLevel = level});
    });

// ---- which levels ----

bool DifficultySettingManager::IsOffered() {
  // A prompt level of -1 turns the feature off. It needs this test of its own, because every
  // ordinary level would pass a comparison with -1.
  return MetaGame().GetCurrentLanguage() == "en" && MetaGame().supportsDifficultySetting() &&
         App::getGameEcon()->difficultySettingPromptLevel != -1;
}

bool DifficultySettingManager::IsPlayingChallengingLevels() const {
  if (!IsOffered() || Setting.Mode != DifficultyMode::Challenging) return false;
  // Category packs come before the level tests, so there the mode alone decides, whatever the
  // starting level.
  if (BehaviorHooks::Get().playingCategoryPack()) return true;
  if (PlayingLevel::CurrentGameplayMode() != GameplayMode::NormalProgression) return false;
  if (Setting.StartingLevel == -1) return false;
  const int level = MetaGame().PlayerLevel();
  // Both limits must be reached: with a starting level of 30 and a prompt level of 20, level 29 is
  // normal and level 30 challenging.
  return level >= Setting.StartingLevel &&
         level >= App::getGameEcon()->difficultySettingPromptLevel;
}

float DifficultySettingManager::GetCurrentPointMultiplier() {
  return DifficultySettingManagerGameplay::IsPlayingDifficultLevel() ? 2 : 0;
}

// The level in play stays as it is. Once it is complete, or before it was begun, the player's level
// is the next one.
void DifficultySettingManager::UpdateSetting(DifficultyMode mode) {
  const int level = MetaGame().PlayerLevel();
  const auto begun = PlayingLevel::GetLevel(GameplayMode::NormalProgression);
  // With level 30 begun and unfinished, the new mode starts at 31. If the last level begun was 29
  // and the player is now at 30, it starts at 30.
  const bool inPlay = begun && begun->playerLevel == level && !begun->completed;
  Setting.Update(mode, inPlay ? level + 1 : level);
}

// ---- the popup ----

void DifficultySettingManager::ShowOnPromptLevel() {
  // The flag is set and saved before the popup opens, so closing the game while it is open does
  // not bring the prompt back.
  if (std::exchange(Setting.FeatureStatus.Prompted, true)) return;
  Setting.SaveToJSON();
  ShowDifficultySettingPopup();
}

void DifficultySettingManager::ShowDifficultySettingPopup() {
  MetaGame().ShowPanelryMonolith<WGDifficultySettingPopup>();
}

// The screen on top decides where a window opens.
void DifficultySettingManager::ShowDifficultySettingPopup_Leagues() {
  MetaGame().ShowPanelryMonolith<WGDifficultySettingPopup>();
}
