/*
 * Decides whether the challenging difficulty is offered and whether it applies to the level in
 * play, and opens the popup where the player chooses it. The static objects at the top plug these
 * answers into the level hooks, the reward hooks, the popup screens and the feature menu, so those
 * need not know this class. A choice goes through UpdateSetting, which fixes the level it starts
 * from; IsPlayingChallengingLevels later compares the player's level with it.
 */
#include "words/menus/DifficultySettingManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/Translation.h"
#include "app/econ/GameEcon.h"
#include "engine/data/Log.h"
#include "ui/popups/MenuScreens.h"
#include "ui/windows/WGWindowManager.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"
#include "words/menus/DifficultySettingManagerGameplay.h"
#include "words/menus/FeatureMenuItem.h"
#include "words/menus/WGDifficultySettingPopup.h"
#include "words/menus/WGFeatureMenu.h"
#include "words/rewards/RewardHooks.h"

using Manager = DifficultySettingManager;

static MetaGameBehavior& Game() {
  return *App::getBehavior()->metaGameBehavior;
}

// ---- where others meet it ----

static const GameManager<Manager> manager("DifficultySetting", 50);

// Asked through the hook, this may run while no manager exists; the answer is then no.
static const Answer hard(LevelHooks::Get().playsChallengingLevels, [] {
  return Manager::Instance() && Manager::Instance()->IsPlayingChallengingLevels();
});
static const Answer points(RewardHooks::Get().difficultyPoints,
                           &Manager::GetCurrentPointMultiplier);

static const MenuScreenEntry screen(
    MenuScreen::Difficulty, [](const Visit& visit) { visit.Show<WGDifficultySettingPopup>(); },
    [](const Visit&) { return Manager::IsOffered(); });

static const FeatureMenuEntry entry(FeatureMenuEntry::Difficulty, [](WGFeatureMenu& menu) {
  // The entry is left out where the setting is not offered. Below the prompt level it does appear,
  // but disabled and with the level that unlocks it.
  if (!Manager::IsOffered() || !Manager::Instance()) return;
  const int level = App::getGameEcon()->difficultySettingPromptLevel;
  const auto open = [&menu] {
    Log::Warning("Need difficulty entry point tracking");
    Manager::Instance()->ShowDifficultySettingPopup();
    menu.Close();
  };
  menu.getNewItem()->Setup({.onClickAction = {&menu, open},
                            .enabled = Game().PlayerLevel() >= level,
                            .itemSprite = "ui/icons/flame",
                            .featureNameText = Localized("difficulty_upper", "Difficulty"),
                            .featureUnlockLevel = level});
});

// ---- which levels ----

static bool SpeaksEnglish() {
  return Game().GetCurrentLanguage() == "en";
}

bool Manager::IsOffered() {
  return SpeaksEnglish() && Game().supportsDifficultySetting();
}

bool Manager::IsPlayingChallengingLevels() const {
  if (!SpeaksEnglish() || Setting.Mode != DifficultyMode::Challenging) return false;
  // Category packs lie outside the normal progression, so neither the starting level nor the
  // prompt level counts for them.
  if (BehaviorHooks::Get().playingCategoryPack()) return true;
  if (PlayingLevel::CurrentGameplayMode() != GameplayMode::NormalProgression) return false;
  // -1 means that no start was set. Without this test each player level would pass the comparison
  // below.
  if (Setting.StartingLevel == -1) return false;
  const int level = Game().PlayerLevel();
  // Both limits must be reached: with a start at 58 and a prompt level of 60, levels 58 and 59 are
  // not challenging yet.
  return level >= Setting.StartingLevel &&
         level >= App::getGameEcon()->difficultySettingPromptLevel;
}

float Manager::GetCurrentPointMultiplier() {
  // 0 tells the reward hooks that nothing is multiplied; it does not take the points away.
  return DifficultySettingManagerGameplay::IsPlayingDifficultLevel() ? 2 : 0;
}

// The level in play stays as it is. Once it is complete, or before it was begun, the player's level
// is the next one.
void Manager::UpdateSetting(DifficultyMode mode) {
  const int level = Game().PlayerLevel();
  const auto begun = PlayingLevel::GetLevel(GameplayMode::NormalProgression);
  // With level 57 begun and unfinished, the new mode starts at 58. A stored level of another
  // player level does not count as in play.
  const bool inPlay = begun && begun->playerLevel == level && !begun->completed;
  Setting.Update(mode, inPlay ? level + 1 : level);
}

// ---- the popup ----

void Manager::ShowOnPromptLevel() {
  // The exchange sets the flag and tells whether it was set before, so the prompt comes once. The
  // caller has to check that the prompt level is reached.
  if (std::exchange(Setting.FeatureStatus.Prompted, true)) return;
  // Saved before the popup opens, so a player who quits with it open is not prompted again.
  Setting.SaveToJSON();
  ShowDifficultySettingPopup();
}

void Manager::ShowDifficultySettingPopup() {
  if (auto* const windows = WGWindowManager::Instance())
    windows->ShowPanelryMonolith<WGDifficultySettingPopup>();
}

// The screen on top decides where a window opens.
void Manager::ShowDifficultySettingPopup_Leagues() {
  Game().ShowPanelryMonolith<WGDifficultySettingPopup>(false);
}
