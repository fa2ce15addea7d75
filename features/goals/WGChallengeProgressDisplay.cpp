/*
 * Fills the row of one goal and handles its button. Init may run many times on the same row, since
 * the window reuses its rows, so it sets each visible part again. A press leads to the daily
 * challenge, the invite popup or a tweet; without a connection it leads to an offline message.
 * Except after a tweet, which redraws the window, a press that gets through ends with the goals
 * window closed.
 */
#include "features/goals/WGChallengeProgressDisplay.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "common/AmountText.h"
#include "device/apps/SharePlugin.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/goals/WGChallengeController.h"
#include "features/goals/WGChallengeWindow.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackingComponent.h"
#include "social/invites/WGInvite.h"
#include "social/invites/WGInviteManager.h"
#include "ui/menus/DailyChallengeShortcut.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(WGChallengeProgressDisplay, Component) {
  REQUIRED(challengeImage, challengeNameText, fillBarParentObject, progressBar, progressText,
           collectButton, buttonCoinValueText, challenge_Button);
}

// Due alone is not enough: a player who is in the daily challenge now gets no button to it.
static bool DailyChallengeDue() {
  return DailyChallengeHooks::Get().now().due && !PlayerHooks::Get().playingDailyChallenge();
}

void WGChallengeProgressDisplay::Init(const ChallengeTask& task, WGChallengeWindow& window,
                                      const PerChallengeInfo& info) {
  parentPopup = &window;
  myInfo = info;
  challengeImage->SetSprite(info.picture());
  challengeNameText->SetText(info.name());
  // The collect button and the bar exclude each other: a complete task shows the first, an
  // unfinished one the second.
  collectButton->object()->SetActive(task.isComplete());
  // The window turns the button off while coins fly, so it has to be turned on again here.
  collectButton->SetInteractable(true);
  buttonCoinValueText->SetText(ToText(WGChallengeController::Instance()->challengeReward()));
  fillBarParentObject->SetActive(!task.isComplete());
  progressBar->SetFill(task.getPercent());
  progressText->SetText(Format("{0}/{1}", AmountText(task.progress), AmountText(task.target)));

  using enum ChallengeType;
  challenge_Button->object()->SetActive(info.usesButton &&
                                        (getType() != DailyChallenge || DailyChallengeDue()));
  Event<bool>& pressed = challenge_Button->OnConnectionClick;
  if (getType() == DailyChallenge)
    pressed.Set(this, &WGChallengeProgressDisplay::OnDailyChallengePressed);
  if (getType() == FriendInvite)
    pressed.Set(this, &WGChallengeProgressDisplay::OnShareButtonPressed);
  if (getType() == TwitterPost)
    pressed.Set(this, &WGChallengeProgressDisplay::OnTwitterButtonPressed);
}

void WGChallengeProgressDisplay::OnDailyChallengePressed(bool connected) {
  constexpr float kPatience = 10;  // seconds; a request that was refused has no answer
  if (!connected) return ShowInternetConnection();
  // Asked again at the press, as the state may have changed since Init showed the button.
  if (!DailyChallengeDue()) return;
  challenge_Button->AskOn();
  // A second press during a request stops here, after AskOn, and sends no further refresh.
  if (std::exchange(inRequest, true)) return;
  // The timer and the answer both end in OnComplete, so the wait ends after ten seconds at the
  // latest.
  After(kPatience, "request", {this, [this] { OnComplete(false); }});
  DailyChallengeHooks::Get().refresh({this, &WGChallengeProgressDisplay::OnComplete});
}

// Whichever call comes first clears inRequest, and a second one for the same request stops there.
// The result is ignored: the popup opens after a failure or a timeout too, provided the button
// still wants the answer.
void WGChallengeProgressDisplay::OnComplete(bool) {
  if (!std::exchange(inRequest, false) || !challenge_Button->IsAnswerWanted()) return;
  MetaGame().ShowPanelryMonolith<WGDailyChallengeV2Popup>();
  parentPopup->Close();
}

void WGChallengeProgressDisplay::OnTwitterButtonPressed(bool connected) {
  if (!connected) return ShowInternetConnection();
  const GameConfig& config = *App::Configuration()->gameConfig;
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Twitter);
  SharePlugin::ShareTwitter(config.twitterViralText, config.twitterInviteURL);
  // Counted as soon as the share call returns; SetupUI then redraws the rows, as the progress or
  // the availability of this goal may have changed.
  WGChallengeController::Instance()->OnTweetSent();
  parentPopup->SetupUI();
}

void WGChallengeProgressDisplay::OnShareButtonPressed(bool connected) {
  if (!connected) return ShowInternetConnection();
  WGInviteManager::ShowInvitePopup(WGInvite::WGInviteStatus::INVITE);
  parentPopup->Close();
}

// This window closes, so the message gets a callback that opens the goals again.
void WGChallengeProgressDisplay::ShowInternetConnection() {
  WGMessagePopup::TellOfflineNext([] { MetaGame().ShowPanelryMonolith<WGChallengeWindow>(); });
  parentPopup->Close();
}
