#include "words/difficulty/DifficultySettingUIController_Leagues.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "words/difficulty/DifficultySettingManager.h"

using This = DifficultySettingUIController_Leagues;
static const auto described =
    Describe<This, Component>("DifficultySettingUIController_Leagues")
        .Field("difficultySettingGroup", &This::difficultySettingGroup)
        .Required("difficultyMeter", &This::difficultyMeter)
        .Required("normalDifficultySp", &This::normalDifficultySp)
        .Required("challengingDifficultySp", &This::challengingDifficultySp)
        .Function("ShowDifficultySettingPopup_Leagues", &This::ShowDifficultySettingPopup_Leagues)
        .Function(This::UPDATE_DIFFICULTY_SETTING_ICON, &This::UpdateDifficultySettingIcon_Leagues);

void This::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, UPDATE_DIFFICULTY_SETTING_ICON);
  UpdateDifficultySettingIcon_Leagues();
}

void This::UpdateDifficultySettingIcon_Leagues() {
  const DifficultySettingManager* const difficulty = DifficultySettingManager::Instance();
  const bool shows =
      difficulty && MetaGame().PlayerLevel() >= App::getGameEcon()->difficultySettingPromptLevel;
  if (difficultySettingGroup) difficultySettingGroup->SetActive(shows);
  if (shows)
    difficultyMeter->SetSprite(difficulty->GetMode() == DifficultyMode::Normal
                                   ? normalDifficultySp
                                   : challengingDifficultySp);
}

void This::ShowDifficultySettingPopup_Leagues() {
  if (auto* const difficulty = DifficultySettingManager::Instance())
    difficulty->ShowDifficultySettingPopup_Leagues();
}
