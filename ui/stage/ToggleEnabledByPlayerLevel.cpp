#include "ui/stage/ToggleEnabledByPlayerLevel.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/stage/StageHooks.h"

using This = ToggleEnabledByPlayerLevel;
static const auto described = Describe<This, Component>("ToggleEnabledByPlayerLevel")
                                  .Field("target", &This::target)
                                  .Field("unlockLevel", &This::unlockLevel)
                                  .Field("enableAtLevel", &This::enableAtLevel)
                                  .Field("awake", &This::awake)
                                  .Field("start", &This::start)
                                  .Field("enable", &This::enable)
                                  .Field("ToggleInDailyChallenge", &This::ToggleInDailyChallenge)
                                  .Field("hideInFTUX", &This::hideInFTUX)
                                  .Function("OnRefreshNotification", &This::DoUnlockLogic);

void This::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, ON_REFRESH_NOTIFICATION);
  if (awake) DoUnlockLogic();
}

void This::OnEnabled() {
  if (enable) DoUnlockLogic();
}

void This::OnStart() {
  if (start) DoUnlockLogic();
}

bool This::AwayForChallenge() const {
  return !ToggleInDailyChallenge && PlayerHooks::Get().playingDailyChallenge();
}

void This::DoUnlockLogic() {
  using enum StageHooks::DailyTutorial;
  const StageHooks& hooks = StageHooks::Get();
  if ((hideInFTUX && hooks.firstTutorial()) || AwayForChallenge())
    return Target()->SetActive(false);
  if (ToggleInDailyChallenge && hideInFTUX && hooks.dailyTutorial() != Off)
    MakeChildButtonsInteractable(hooks.dailyTutorial() != OnTheBoard);
  Target()->SetActive((MetaGame().PlayerLevel() >= unlockLevel) == enableAtLevel);
}

void This::SetLevelRequirement(int level) {
  unlockLevel = level;
  if (MetaGame().PlayerLevel() >= level) Target()->SetActive(enableAtLevel);
  if (AwayForChallenge()) object()->SetActive(false);
}

std::vector<Button*> This::GetChildButtons() const {
  return Target()->GetAllBelow<Button>(true);
}

void This::MakeChildButtonsInteractable(bool interactable) {
  for (Button* const button : GetChildButtons()) button->SetInteractable(interactable);
}
