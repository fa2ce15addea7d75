#include "features/daily/screens/UnlockableUIDailyChallenge.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/Type.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StagePart.h"

using This = UnlockableUIDailyChallenge;
using Manager = WGDailyChallengeManager;
static const auto described = Describe<This, WGUnlockableUIElement>("UnlockableUIDailyChallenge")
                                  .Required("morningImage", &This::morningImage)
                                  .Required("eveningImage", &This::eveningImage)
                                  .Required("starsParent", &This::starsParent);
static const StagePart card(kWordGames, StagePart::Cards, 10, "features/daily/Card",
                            [] { return MetaGame().DailyChallengeSupported(); });

// ---- its look ----

bool This::FeatureHidden() const {
  const int shownFrom = App::getGameEcon()->dcButtonDisplayLevel;
  if (shownFrom < 0 || !Manager::Instance() || !Manager::CurrentLanguageSupported()) return true;
  return FeatureLocked() && MetaGame().PlayerLevel() < shownFrom;
}

int This::UnlockLevel() const {
  return Manager::DAILY_CHALLENGE_UNLOCK_LEVEL;
}

EntryState This::State() const {
  EntryState state = WGUnlockableUIElement::State();
  if (state.hidden) return state;
  if (Manager::Instance()->OpenChallenge().done)
    state.timeLeft = WGDailyChallengeManagerHelper::GetTimeSpanToNextChallenge();
  else
    state.badge = "!";
  return state;
}

void This::UpdateButton() {
  if (FeatureHidden()) return;
  const DailyChallengeSimplifiedLevel& open = Manager::Instance()->OpenChallenge();
  const bool unlocked = !FeatureLocked();
  morningImage->SetActive(unlocked && open.isMorning);
  eveningImage->SetActive(unlocked && !open.isMorning);
  starsParent->object()->SetActive(unlocked && open.done);
  starsParent->Setup(open.stars);
}

// ---- a tap ----

PanelryNetworkedButton* This::netWorkedButton() const {
  return Get<PanelryNetworkedButton>();
}

void This::TakeClicks() {
  netWorkedButton()->OnConnectionClick.Set(this, &This::OnConnectionClicked);
}

void This::OnConnectionClicked(bool connected) {
  if (!connected) return ShowConnectionRequired();
  if (Manager::Instance()->IsDataReady) return WGDailyChallengeV2Popup::Open();
  netWorkedButton()->WaitingStatus(true);
  Manager::Instance()->RequestServerUpdate({this, &This::OnComplete});
}

void This::OnComplete(bool success) {
  netWorkedButton()->WaitingStatus(false);
  success ? WGDailyChallengeV2Popup::Open() : ShowConnectionRequired();
}

void This::ShowConnectionRequired() {
  if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>(true))
    message->SetupInternetRequired();
}
