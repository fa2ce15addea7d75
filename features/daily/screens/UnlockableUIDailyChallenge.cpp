/*
 * Puts the daily challenge on a lobby card and leads a tap to its calendar. State and UpdateButton
 * both read the manager's open challenge, one for the badge or countdown, the other for the
 * pictures and stars. A tap opens the calendar directly when the data is ready; otherwise it asks
 * the server first and OnComplete finishes the job.
 */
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

DESCRIBE(UnlockableUIDailyChallenge, WGUnlockableUIElement) {
  REQUIRED(morningImage, eveningImage, starsParent);
}
static const StagePart card(kWordGames, StagePart::Cards, 10, "features/daily/Card",
                            [] { return MetaGame().DailyChallengeSupported(); });

// ---- its look ----

bool UnlockableUIDailyChallenge::FeatureHidden() const {
  // A negative level hides the card altogether, whatever the player's own level.
  const int shownFrom = App::getGameEcon()->dcButtonDisplayLevel;
  if (shownFrom < 0 || !WGDailyChallengeManager::Instance() ||
      !WGDailyChallengeManager::CurrentLanguageSupported())
    return true;
  // The display level matters just while the feature is locked: an unlocked card stays in view
  // even below it.
  return FeatureLocked() && MetaGame().PlayerLevel() < shownFrom;
}

int UnlockableUIDailyChallenge::UnlockLevel() const {
  return WGDailyChallengeManager::DAILY_CHALLENGE_UNLOCK_LEVEL;
}

EntryState UnlockableUIDailyChallenge::State() const {
  EntryState state = WGUnlockableUIElement::State();
  if (state.hidden) return state;
  if (WGDailyChallengeManager::Instance()->OpenChallenge().done)
    state.timeLeft = WGDailyChallengeManagerHelper::GetTimeSpanToNextChallenge();
  else
    state.badge = "!";
  return state;
}

void UnlockableUIDailyChallenge::UpdateButton() {
  // Also true when there is no manager, so this return guards the dereference below.
  if (FeatureHidden()) return;
  const DailyChallengeSimplifiedLevel& open = WGDailyChallengeManager::Instance()->OpenChallenge();
  const bool unlocked = !FeatureLocked();
  morningImage->SetActive(unlocked && open.isMorning);
  eveningImage->SetActive(unlocked && !open.isMorning);
  starsParent->object()->SetActive(unlocked && open.done);
  starsParent->Setup(open.stars);
}

// ---- a tap ----

PanelryNetworkedButton* UnlockableUIDailyChallenge::netWorkedButton() const {
  return Get<PanelryNetworkedButton>();
}

void UnlockableUIDailyChallenge::TakeClicks() {
  // Set rather than Add, because this runs again after a tutorial has had the clicks.
  netWorkedButton()->OnConnectionClick.Set(this, &UnlockableUIDailyChallenge::OnConnectionClicked);
}

void UnlockableUIDailyChallenge::OnConnectionClicked(bool connected) {
  if (!connected) return ShowConnectionRequired();
  if (WGDailyChallengeManager::Instance()->IsDataReady) return WGDailyChallengeV2Popup::Open();
  // Has to come before the request, since OnComplete asks the button whether the answer is still
  // wanted.
  netWorkedButton()->AskOn();
  WGDailyChallengeManager::Instance()->RequestServerUpdate(
      {this, &UnlockableUIDailyChallenge::OnComplete});
}

void UnlockableUIDailyChallenge::OnComplete(bool success) {
  // A late answer is dropped whether it succeeded or not, so neither the calendar nor the offline
  // message appears unasked.
  if (!netWorkedButton()->IsAnswerWanted()) return;
  success ? WGDailyChallengeV2Popup::Open() : ShowConnectionRequired();
}

void UnlockableUIDailyChallenge::ShowConnectionRequired() {
  WGMessagePopup::TellOfflineNext();
}
