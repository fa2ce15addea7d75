#pragma once
// The pieces of the letter bank's window: the bar with its three gifts, which its row in the list
// of events has too, and the ranking of the club's members.

#include "engine/ui/Sprites.h"
#include "events/frame/list/EventListItemContent.h"
#include "social/contests/RankRow.h"
#include "social/letterbank/LetterBankEventHandler.h"

class LetterBankProgressBar : public Component {
 public:
  // The gifts are children of the slider; where they stand decides how its stretches fill.
  Ref<SceneObject> gift_1_group, gift_2_group, gift_3_group;
  Ref<Label> text_gift_1_requirement, text_gift_2_requirement, text_gift_3_requirement;
  Ref<SceneObject> gift_1_rewarded_group, gift_2_rewarded_group, gift_3_rewarded_group;  // optional
  Ref<Slider> slider;
  Ref<Label> text_current_bank_value;
  float gift_1_percent = 0, gift_2_percent = 0, gift_3_percent = 0;

  float fillSeconds = 0;  // on the way to a new value

  void UpdateSlider(float value = 0);  // from the handler, whatever the value
};

class EventListItemContentLetterBank : public EventListItemContentProgressbar {
 public:
  Ref<LetterBankProgressBar> progressBar;

  void SetupSlider(std::string_view sliderText, float sliderValue) override;
};

class LetterBankMemberGridItem : public RankRow {
 public:
  Ref<Image> image_goldenTicket;  // optional
  SpriteRef hasGT, noGT;
  Ref<Label> text_leadership;

  void UpdateUIFromMember(KVQ::Social::ProfilePtr member, int rankIndex, int winnings,
                          ClickAction clickAction, bool isMe);
};

class LetterBankMembersListView : public RankList {
 public:
  void Refresh(SceneObject* window, const std::vector<LetterBankEventPlayer>& players,
               bool refillCells);
  void SetupGridItem(RankRow& row, int index) override;

 private:
  std::vector<LetterBankEventPlayer> eventPlayers;
};
