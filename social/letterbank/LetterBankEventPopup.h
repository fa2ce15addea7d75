#pragma once
// The letter bank's window: the club's bank on its way to the gifts, and who has banked how much;
// or why the player does not take part. Each opening hands out one gift that is due.

#include "engine/data/DateTime.h"
#include "events/frame/kit/EventWindow.h"

class LetterBankMembersListView;
class LetterBankProgressBar;
class PanelryNetworkedButton;

class LetterBankEventPopup : public EventPopup {
 public:
  Ref<SceneObject> timer_group, leaderboard_group, min_requirements_group, info_popup;
  Ref<Label> text_timer, text_play_level, text_min_requirements;
  Ref<Label> text_club_bank, text_body_message;  // each on an object that comes and goes with it
  Ref<LetterBankMembersListView> membersListView;
  Ref<LetterBankProgressBar> progress_bar;
  Ref<Button> button_info, button_play_level, button_continue_level;
  Ref<PanelryNetworkedButton> button_join_club;

  void RefreshUI(bool opening);
  void ShowGameplayVersion() { timer_group->SetActive(false); }
  void UpdateTimer();
  static std::string FormatTimeRemaining(TimeSpan span);

  void OnCloseClicked();
  void OnInfoClicked() { info_popup->SetActive(true); }
  void OnPlayClicked();
  void OnJoinClubClicked(bool connected);
  void OnNews();

  void OnCreated() override;
  void OnEnabled() override { RefreshUI(true); }

 private:
  void HandOutGift();
};
