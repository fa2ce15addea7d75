/*
 * Draws the club's bank window from the static state of LetterBankEventHandler and hands out a
 * gift that is due. An opening and four notices all end in RefreshUI, but only the opening passes
 * true, which starts HandOutGift and refills the ranking. FrameSkipper drives UpdateTimer apart
 * from this, and after the end of the event that can start a gift as well. HandOutGift takes the
 * payment first and shows it later, holding the window in between.
 */
#include "social/letterbank/LetterBankEventPopup.h"

#include "app/NotificationCenter.h"
#include "app/scenes/SceneDictator.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/kit/TimeLeft.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/contests/ContestText.h"
#include "social/letterbank/LetterBankViews.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(LetterBankEventPopup, EventPopup) {
  REQUIRED(timer_group, leaderboard_group, min_requirements_group, info_popup, text_timer,
           text_play_level, text_min_requirements, text_club_bank, text_body_message,
           membersListView, progress_bar, button_info, button_play_level, button_continue_level,
           button_join_club);
  // These names have to match those that OnCreated observes, and the last also
  // LetterBankEventHandler::kDataUpdated. They share one handler because every redraw reads the
  // whole state again.
  Function("OnMyProfileUpdate", &LetterBankEventPopup::OnNews);
  Function("OnFacebookPluginUpdate", &LetterBankEventPopup::OnNews);
  Function("OnMyGuildUpdate", &LetterBankEventPopup::OnNews);
  Function("OnLetterBankEventDataUpdate", &LetterBankEventPopup::OnNews);
}

void LetterBankEventPopup::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnMyProfileUpdate", "OnFacebookPluginUpdate", "OnMyGuildUpdate",
             "OnLetterBankEventDataUpdate"});
  button_info->clicked.Add(this, &LetterBankEventPopup::OnInfoClicked);
  button_play_level->clicked.Add(this, &LetterBankEventPopup::OnPlayClicked);
  button_continue_level->clicked.Add(this, &LetterBankEventPopup::OnPlayClicked);
  button_join_club->OnConnectionClick.Add(this, &LetterBankEventPopup::OnJoinClubClicked);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &LetterBankEventPopup::UpdateTimer};
  // The others go on banking while the player looks.
  window().refreshed.Add(this,
                         [] { GameEventsManager::Instance()->CheckAndRequestServerEvents(); });
}

void LetterBankEventPopup::OnNews() {
  // News may come while the window is not running, and then it is dropped; OnEnabled draws afresh.
  // Passing false keeps a burst of notices from starting a gift each.
  if (running()) RefreshUI(false);
}

// Two flags give three pictures. Not eligible: only the message. Eligible, but the club is too
// small to win: bank, ranking and the minimum. Both: bank, ranking and the bar.
void LetterBankEventPopup::RefreshUI(bool opening) {
  const bool inClub = LetterBankEventHandler::InClub(), inLevel = SceneDictator::IsInGameScene();
  const bool eligible = LetterBankEventHandler::EligibleForEvent(),
             mayWin = LetterBankEventHandler::EligibleForRewards();
  text_play_level->SetText(ContestText::PlayLevel());
  // Exactly one of the three buttons shows: join outside a club, continue in a club during a
  // level, play in a club elsewhere.
  button_join_club->object()->SetActive(!inClub);
  button_play_level->object()->SetActive(inClub && !inLevel);
  button_continue_level->object()->SetActive(inClub && inLevel);
  text_club_bank->object()->parent()->SetActive(eligible);
  leaderboard_group->SetActive(eligible);
  text_body_message->object()->parent()->SetActive(!eligible);
  progress_bar->object()->SetActive(eligible && mayWin);
  min_requirements_group->SetActive(eligible && !mayWin);
  // Leaving here also skips HandOutGift, so an opening pays nothing to a player who is not
  // eligible.
  if (!eligible)
    return text_body_message->SetText(
        inClub
            ? Localization::Localize("letter_bank_ineligible",
                                     "YOU ARE NOT ELIGIBLE TO PARTICIPATE IN THIS EVENT. PLEASE "
                                     "SEE EVENT INFO FOR EVENT RULES.")
            : Localization::Localize("letter_bank_must_join", "MUST JOIN A CLUB TO PARTICIPATE"));

  text_club_bank->SetText(AmountText(LetterBankEventHandler::TotalClubBank(), "#,##0"));
  // UpdateSlider shows the collected marks too, and a tier is marked as soon as it is paid. A
  // redraw while the window is busy would give the gift away before it comes.
  if (!window().busy()) progress_bar->UpdateSlider();
  // Must follow the bar's update, which still draws the due tier as not collected.
  if (opening) HandOutGift();
  text_min_requirements->SetText(
      Format(Localization::Localize(
                 "letter_bank_minimum",
                 "CLUB MUST HAVE AT LEAST {0} MEMBERS AND {1} PARTICIPANTS TO WIN AWARDS."),
             LetterBankEventHandler::MembersRequirement(),
             LetterBankEventHandler::ParticipantsRequirement()));
  membersListView->Refresh(object(), LetterBankEventHandler::EventPlayers(), opening);
}

// It is paid at once, but comes only when the bar has been seen to reach it. Held from before the
// payment on, the window stays for it even after the event.
void LetterBankEventPopup::HandOutGift() {
  constexpr float kLook = 1.2f;  // seconds
  window().Hold(true);
  const Gift rewards = LetterBankEventHandler::GetCollectableRewards();
  // Empty means that no tier was due, or that the due tier had an empty gift. Either way there is
  // nothing to wait for, so the hold has to end here.
  if (rewards.empty()) return window().Hold(false);
  // The gift is captured by copy, as this runs 1.2 seconds after the method has returned. The bar
  // is updated here to show the tier as collected.
  const Action hand(this, [this, rewards] {
    window().Hold(false);
    progress_bar->UpdateSlider();
    if (auto* const box = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>())
      box->Setup(rewards, GiftRewardSource::LetterBank);
  });
  After(kLook, "gift", hand);
}

// If two tiers are still due after the end, the first is handed out on one tick and the second on
// a later one, when the window is no longer busy.
void LetterBankEventPopup::UpdateTimer() {
  const TimeSpan left = TimeLeft::Until(LetterBankEventHandler::EventEndTime());
  text_timer->SetText(FormatTimeRemaining(left));
  // Else it would stand at 0 for a gift that waits for another opening.
  if (left <= TimeSpan() && LetterBankEventHandler::RewardsAvailable() && !window().busy())
    HandOutGift();
}

std::string LetterBankEventPopup::FormatTimeRemaining(TimeSpan span) {
  return ClockText::Hours(span);
}

void LetterBankEventPopup::OnCloseClicked() {
  window().Close();
}

void LetterBankEventPopup::OnPlayClicked() {
  if (!window().busy()) window().Play();
}

void LetterBankEventPopup::OnJoinClubClicked(bool connected) {
  // Without a connection the window stays open, and neither the access point nor the close action
  // is touched.
  if (!connected) return WGMessagePopup::TellOffline();
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::letter_bank_event_leagues_entry;
  if (SceneDictator::GetActiveSceneType() != SceneType::Leagues)
    MetaGame().ShowNext("WGLeaguesLoadingPopup");
  // To be cleared before the close below, so that closing on the way to the leagues does not set
  // off what was to follow this popup.
  if (LetterBankEventHandler::Instance)
    LetterBankEventHandler::Instance->OnMyPopupWasClosed_action = nullptr;
  OnCloseClicked();
}
