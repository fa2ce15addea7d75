#include "social/letterbank/LetterBankEventPopup.h"

#include "app/NotificationCenter.h"
#include "app/scenes/SceneDictator.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/contests/ContestText.h"
#include "social/letterbank/LetterBankViews.h"
#include "ui/popups/WGMessagePopup.h"

using This = LetterBankEventPopup;
using Handler = LetterBankEventHandler;
static const auto described = Describe<This, Component>("LetterBankEventPopup")
                                  .Required("timer_group", &This::timer_group)
                                  .Required("leaderboard_group", &This::leaderboard_group)
                                  .Required("min_requirements_group", &This::min_requirements_group)
                                  .Required("info_popup", &This::info_popup)
                                  .Required("text_timer", &This::text_timer)
                                  .Required("text_play_level", &This::text_play_level)
                                  .Required("text_min_requirements", &This::text_min_requirements)
                                  .Required("text_club_bank", &This::text_club_bank)
                                  .Required("text_body_message", &This::text_body_message)
                                  .Required("membersListView", &This::membersListView)
                                  .Required("progress_bar", &This::progress_bar)
                                  .Required("button_info", &This::button_info)
                                  .Required("button_play_level", &This::button_play_level)
                                  .Required("button_continue_level", &This::button_continue_level)
                                  .Required("button_join_club", &This::button_join_club)
                                  .Function("OnMyProfileUpdate", &This::OnNews)
                                  .Function("OnFacebookPluginUpdate", &This::OnNews)
                                  .Function("OnMyGuildUpdate", &This::OnNews)
                                  .Function("OnLetterBankEventDataUpdate", &This::OnNews);

void This::OnCreated() {
  for (const char* notice : {"OnMyProfileUpdate", "OnFacebookPluginUpdate", "OnMyGuildUpdate",
                             "OnLetterBankEventDataUpdate"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  button_info->clicked.Add(this, &This::OnInfoClicked);
  button_play_level->clicked.Add(this, &This::OnPlayClicked);
  button_continue_level->clicked.Add(this, &This::OnPlayClicked);
  button_join_club->OnConnectionClick.Add(this, &This::OnJoinClubClicked);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &This::UpdateTimer};
  // The others go on banking while the player looks.
  Get<EventWindow>()->refreshed.Add(
      this, [] { GameEventsManager::Instance()->CheckAndRequestServerEvents(); });
}

void This::OnNews() {
  if (running()) RefreshUI(false);
}

void This::RefreshUI(bool opening) {
  const bool inClub = Handler::InClub(), inLevel = SceneDictator::IsInGameScene();
  const bool eligible = Handler::EligibleForEvent(), mayWin = Handler::EligibleForRewards();
  text_play_level->SetText(ContestText::PlayLevel());
  button_join_club->object()->SetActive(!inClub);
  button_play_level->object()->SetActive(inClub && !inLevel);
  button_continue_level->object()->SetActive(inClub && inLevel);
  text_club_bank->object()->parent()->SetActive(eligible);
  leaderboard_group->SetActive(eligible);
  text_body_message->object()->parent()->SetActive(!eligible);
  progress_bar->object()->SetActive(eligible && mayWin);
  min_requirements_group->SetActive(eligible && !mayWin);
  if (!eligible)
    return text_body_message->SetText(
        inClub
            ? Localization::Localize("letter_bank_ineligible",
                                     "YOU ARE NOT ELIGIBLE TO PARTICIPATE IN THIS EVENT. PLEASE "
                                     "SEE EVENT INFO FOR EVENT RULES.")
            : Localization::Localize("letter_bank_must_join", "MUST JOIN A CLUB TO PARTICIPATE"));

  text_club_bank->SetText(AmountText(Handler::TotalClubBank(), "#,##0"));
  if (!Get<EventWindow>()->busy()) progress_bar->UpdateSlider();
  if (opening) HandOutGift();
  text_min_requirements->SetText(
      Format(Localization::Localize(
                 "letter_bank_minimum",
                 "CLUB MUST HAVE AT LEAST {0} MEMBERS AND {1} PARTICIPANTS TO WIN AWARDS."),
             Handler::MembersRequirement(), Handler::ParticipantsRequirement()));
  membersListView->Refresh(object(), Handler::EventPlayers(), opening);
}

// It is paid at once, but comes only when the bar has been seen to reach it. Held from before the
// payment on, the window stays for it even after the event.
void This::HandOutGift() {
  constexpr float kLook = 1.2f;  // seconds
  EventWindow& window = *Get<EventWindow>();
  window.Hold(true);
  const Gift rewards = Handler::GetCollectableRewards();
  if (rewards.empty()) return window.Hold(false);
  const Action hand(this, [this, &window, rewards] {
    window.Hold(false);
    progress_bar->UpdateSlider();
    if (auto* const box = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>())
      box->Setup(rewards, GiftRewardSource::LetterBank);
  });
  After(kLook, "gift", hand);
}

void This::UpdateTimer() {
  text_timer->SetText(FormatTimeRemaining(TimeLeft::Until(Handler::EventEndTime())));
}

std::string This::FormatTimeRemaining(TimeSpan span) {
  return ContestText::Hours(span);
}

void This::OnCloseClicked() {
  Get<EventWindow>()->Close();
}

void This::OnPlayClicked() {
  if (!Get<EventWindow>()->busy()) Get<EventWindow>()->Play();
}

void This::OnJoinClubClicked(bool connected) {
  if (!connected) {
    if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
      message->SetupInternetRequired();
    return;
  }
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::letter_bank_event_leagues_entry;
  if (SceneDictator::GetActiveSceneType() != SceneType::Leagues)
    MetaGame().ShowWindow("WGLeaguesLoadingPopup", true);
  if (Handler::Instance) Handler::Instance->OnMyPopupWasClosed_action = nullptr;
  OnCloseClicked();
}
