/*
 * Decides whether the target is active. The flags awake, enable and start choose at which moments
 * of the object's life DoUnlockLogic() runs, and the refresh notification runs it again later.
 * Tutorial and daily challenge are looked at before the level.
 */
#include "ui/stage/ToggleEnabledByPlayerLevel.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/stage/StageHooks.h"

DESCRIBE(ToggleEnabledByPlayerLevel, Component) {
  FIELDS(target, unlockLevel, enableAtLevel, awake, start, enable, ToggleInDailyChallenge,
         hideInFTUX);
  // This name equals ON_REFRESH_NOTIFICATION, under which OnCreated registers the object, so the
  // two must change together.
  Function("OnRefreshNotification", &ToggleEnabledByPlayerLevel::DoUnlockLogic);
}

void ToggleEnabledByPlayerLevel::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, ON_REFRESH_NOTIFICATION);
  if (awake) DoUnlockLogic();
}

void ToggleEnabledByPlayerLevel::OnStart() {
  if (start) DoUnlockLogic();
}

bool ToggleEnabledByPlayerLevel::AwayForChallenge() const {
  return !ToggleInDailyChallenge && PlayerHooks::Get().playingDailyChallenge();
}

void ToggleEnabledByPlayerLevel::DoUnlockLogic() {
  using enum StageHooks::DailyTutorial;
  const StageHooks& hooks = StageHooks::Get();
  if ((hideInFTUX && hooks.firstTutorial()) || AwayForChallenge())
    return Target()->SetActive(false);
  // The buttons are dead while the tutorial is on the board and work again while it is Active.
  // With Off they are left as they are.
  if (ToggleInDailyChallenge && hideInFTUX && hooks.dailyTutorial() != Off)
    MakeChildButtonsInteractable(hooks.dailyTutorial() != OnTheBoard);
  // With unlockLevel 5 and enableAtLevel off, level 4 gives false == false and switches on, level
  // 5 switches off.
  Target()->SetActive((MetaGame().PlayerLevel() >= unlockLevel) == enableAtLevel);
}

void ToggleEnabledByPlayerLevel::SetLevelRequirement(int level) {
  unlockLevel = level;
  if (MetaGame().PlayerLevel() >= level) Target()->SetActive(enableAtLevel);
  if (AwayForChallenge()) object()->SetActive(false);
}

std::vector<Button*> ToggleEnabledByPlayerLevel::GetChildButtons() const {
  return Target()->GetAllBelow<Button>(true);
}

void ToggleEnabledByPlayerLevel::MakeChildButtonsInteractable(bool interactable) {
  for (Button* const button : GetChildButtons()) button->SetInteractable(interactable);
}
