/*
 * Fills the bar and the ranking of the letter bank. The bar takes bank, marks and collected tiers
 * straight from the handler, so the window and the row in the list of events show the same state.
 * For the ranking, Refresh keeps a copy of the players and asks for the rows; SetupGridItem then
 * finds the profile for an index and passes it to the row.
 */
#include "social/letterbank/LetterBankViews.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/LeaguesManager.h"

#include <algorithm>

// ---- the bar ----

DESCRIBE(LetterBankProgressBar, Component) {
  REQUIRED(gift_1_group, gift_2_group, gift_3_group, text_gift_1_requirement,
           text_gift_2_requirement, text_gift_3_requirement, slider, text_current_bank_value);
  // These may stay unset: the collected marks are tested before use, and a fillSeconds of 0 makes
  // the bar jump to its value.
  FIELDS(gift_1_rewarded_group, gift_2_rewarded_group, gift_3_rewarded_group, fillSeconds);
}
DESCRIBE(EventListItemContentLetterBank, EventListItemContentProgressbar) {
  REQUIRED(progressBar);
}

// Each stretch between two gifts fills by its own scale. With gifts at 0.3, 0.6 and 1.0 of the
// track, marks of 1000, 2000 and 3000 and a bank of 1500, the first stretch gives 0.3, the second
// half of 0.3 and the third nothing: 0.45.
void LetterBankProgressBar::UpdateSlider(float) {
  // The order of the rows sets the tier numbers, from 1. The percent is a reference, so writing it
  // below changes the component's own field.
  const struct {
    SceneObject* group;
    Label* requirement;
    SceneObject* collected;
    float& percent;
  } gifts[] = {{gift_1_group, text_gift_1_requirement, gift_1_rewarded_group, gift_1_percent},
               {gift_2_group, text_gift_2_requirement, gift_2_rewarded_group, gift_2_percent},
               {gift_3_group, text_gift_3_requirement, gift_3_rewarded_group, gift_3_percent}};
  const Rect track = slider->object()->rect();
  const int bank = LetterBankEventHandler::CurrentBankValue();
  float value = 0, lastPercent = 0;
  int tier = 0, lastRequired = 0;
  for (const auto& gift : gifts) {
    const int required = LetterBankEventHandler::RequiredPoints(++tier);
    gift.requirement->SetText(AmountText(required, "#,##0"));
    if (gift.collected) gift.collected->SetActive(LetterBankEventHandler::Rewarded(tier));
    // Distance from the track's left edge as a share of its width. The floor of 1 keeps a slider
    // without width from dividing by zero.
    gift.percent =
        (gift.group->position().x - track.position().x) / std::max(slider->object()->width(), 1.f);
    // The order of the tests guards the division: it is reached only with the bank strictly
    // between the two marks, so the divisor is positive even if two tiers have equal marks.
    const float filled = bank >= required ? 1
                         : bank <= lastRequired
                             ? 0
                             : static_cast<float>(bank - lastRequired) / (required - lastRequired);
    // The exchange yields the previous gift's place and stores this one for the next round, so
    // only the stretch between them is added.
    value += filled * (gift.percent - std::exchange(lastPercent, gift.percent));
    lastRequired = required;
  }
  text_current_bank_value->SetText(AmountText(bank, "#,##0"));
  slider->fill->SetActive(value > 0);
  // A tween still running from an earlier update would go on moving the slider against the new
  // value.
  Tween::KillAll(slider);
  if (fillSeconds <= 0) return slider->SetValue(value);
  Tween::Number(slider, slider->value(), value, fillSeconds, {slider.get(), &Slider::SetValue});
}

void EventListItemContentLetterBank::SetupSlider(std::string_view sliderText, float sliderValue) {
  EventListItemContentProgressbar::SetupSlider(sliderText, sliderValue);
  progressBar->UpdateSlider(sliderValue);
}

// ---- the ranking ----

DESCRIBE(LetterBankMemberGridItem, RankRow) {
  REQUIRED(text_leadership);
  FIELDS(image_goldenTicket, hasGT, noGT);
}
DESCRIBE(LetterBankMembersListView, RankList) {}

void LetterBankMemberGridItem::UpdateUIFromMember(KVQ::Social::ProfilePtr member, int rankIndex,
                                                  int winnings, ClickAction clickAction,
                                                  bool isMe) {
  // The member has been moved from by now, so what follows reads the row's own profile.
  if (!Show(std::move(member), rankIndex, winnings, std::move(clickAction), isMe)) return;
  if (image_goldenTicket)
    image_goldenTicket->SetSprite(profile->hasSubscriptionActive ? hasGT : noGT);
  // A guild master who is also an officer is shown as leader.
  text_leadership->object()->SetActive(profile->GuildMaster || profile->Officer);
  text_leadership->SetText(profile->GuildMaster
                               ? Localization::Localize("letter_bank_leader", "LEADER")
                               : Localization::Localize("letter_bank_co_leader", "CO-LEADER"));
}

void LetterBankMembersListView::Refresh(SceneObject* window,
                                        const std::vector<LetterBankEventPlayer>& players,
                                        bool refillCells) {
  // Copied before the rows are asked for, since SetupGridItem looks entries up by index in this
  // list and not in the caller's.
  eventPlayers = players;
  SceneObject* const letterBankMemberGridItemMoldkit =
      MoldkitLoader::LoadMoldkit("LetterBankEvent", TypeName<LetterBankMemberGridItem>());
  ShowRows(window, letterBankMemberGridItemMoldkit, players.size(), refillCells);
}

void LetterBankMembersListView::SetupGridItem(RankRow& row, int index) {
  const LetterBankEventPlayer& entry = eventPlayers.at(index);
  const auto* const clubs = KVQ::Social::Leagues::LeaguesManager::DAO();
  // Without club data, or for a member not found there, the entry of the ranking itself supplies
  // the profile.
  KVQ::Social::ProfilePtr profile = clubs ? clubs->GetGuildMember(entry.guildMemberId) : nullptr;
  if (!profile) profile = entry.ToProfile();
  // The cast throws if the row is of another type, so the moldkit loaded in Refresh has to carry a
  // LetterBankMemberGridItem.
  dynamic_cast<LetterBankMemberGridItem&>(row).UpdateUIFromMember(
      profile, index, entry.score, ActionFor(profile, entry.isMe), entry.isMe);
}
