/*
 * Keeps a difficulty icon in step with the player's chosen mode. It refreshes once at the start
 * and again at each UPDATE_DIFFICULTY_SETTING_ICON notification, which the settings popup posts
 * after a change. A touch on it is passed on to DifficultySettingManager, which owns the popup.
 */
#include "words/difficulty/DifficultySettingUIController_Leagues.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "words/difficulty/DifficultySettingManager.h"

DESCRIBE(DifficultySettingUIController_Leagues, Component) {
  REQUIRED(difficultyMeter, normalDifficultySp, challengingDifficultySp);
  FIELDS(difficultySettingGroup);
  FUNCTIONS(ShowDifficultySettingPopup_Leagues);
  Function(DifficultySettingUIController_Leagues::UPDATE_DIFFICULTY_SETTING_ICON,
           &DifficultySettingUIController_Leagues::UpdateDifficultySettingIcon_Leagues);
}

void DifficultySettingUIController_Leagues::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, UPDATE_DIFFICULTY_SETTING_ICON);
  // The notification tells of changes alone, so the first state has to be fetched here.
  UpdateDifficultySettingIcon_Leagues();
}

void DifficultySettingUIController_Leagues::UpdateDifficultySettingIcon_Leagues() {
  const DifficultySettingManager* const difficulty = DifficultySettingManager::Instance();
  // The prompt level itself counts: if it were 30, the icon would be hidden at 29 and shown at 30.
  const bool shows = difficulty && DifficultySettingManager::IsOffered() &&
                     MetaGame().PlayerLevel() >= App::getGameEcon()->difficultySettingPromptLevel;
  if (difficultySettingGroup) difficultySettingGroup->SetActive(shows);
  // A true value also means that the manager exists, which makes the use of the pointer below
  // valid.
  if (shows)
    difficultyMeter->SetSprite(difficulty->GetMode() == DifficultyMode::Normal
                                   ? normalDifficultySp
                                   : challengingDifficultySp);
}

void DifficultySettingUIController_Leagues::ShowDifficultySettingPopup_Leagues() {
  if (auto* const difficulty = DifficultySettingManager::Instance())
    difficulty->ShowDifficultySettingPopup_Leagues();
}
