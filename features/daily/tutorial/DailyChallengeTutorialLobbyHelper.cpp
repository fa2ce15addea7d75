/*
 * Lifts the daily challenge's card in the lobby and puts its own handler on the card's button. A
 * tap with a connection goes on to Launch, at once or after the manager has asked for its data,
 * and from there to the tutorial's manager, which starts the level. Disabling the window ends the
 * spotlight and the borrowing of clicks.
 */
#include "features/daily/tutorial/DailyChallengeTutorialLobbyHelper.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/UnlockableUIDailyChallenge.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(DailyChallengeTutorialLobbyHelper, Popup) {}

static bool InLobby() {
  return MetaGame().getActiveSceneType() == SceneType::Lobby && !MetaGame().overlaySceneShowing();
}

Routine DailyChallengeTutorialLobbyHelper::Point() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  dailyChallengeButton = Scenes::FindFirst<UnlockableUIDailyChallenge>();
  // Each of these closes the window before the button's handler has been replaced.
  if (!InLobby() || !dailyChallengeButton ||
      dailyChallengeButton->myLastUiState() != WGUnlockableUIElement::UiLockedState::Unlocked)
    co_return Cancel();
  dailyChallengeButton->netWorkedButton()->OnConnectionClick.Set(
      this, &DailyChallengeTutorialLobbyHelper::OnConnectionClicked);
  SceneObject* const card = dailyChallengeButton->object();
  spotlight_.Show({card}, card,
                  {.text = Localization::Localize(
                       "dc_ftux_home", "Play a new puzzle twice a day and earn rewards!"),
                   .height = 250,
                   .offset = {35, 10}},
                  0.25f);
}

void DailyChallengeTutorialLobbyHelper::OnConnectionClicked(bool connected) {
  if (!connected) {
    UnlockableUIDailyChallenge::ShowConnectionRequired();
    return Cancel();
  }
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  if (manager.IsDataReady) return Launch();
  dailyChallengeButton->netWorkedButton()->WaitingStatus(true);
  // The result is not looked at: Launch runs either way, and if the level then cannot be played,
  // the tutorial's manager aborts when Play fails.
  manager.RequestServerUpdate({this, [this](bool) { Launch(); }});
}

void DailyChallengeTutorialLobbyHelper::Launch() {
  Cancel();
  // The update may take a while, and the player may have gone elsewhere meanwhile; then nothing
  // starts.
  if (InLobby()) DailyChallengeTutorialManager::Instance()->HandleLobbyTutorialClicked();
}

void DailyChallengeTutorialLobbyHelper::OnDisabled() {
  spotlight_.Close();
  if (!dailyChallengeButton) return;
  dailyChallengeButton->TakeClicks();
  if (dailyChallengeButton->myLastUiState() == WGUnlockableUIElement::UiLockedState::Unlocked)
    dailyChallengeButton->netWorkedButton()->WaitingStatus(false);
}
