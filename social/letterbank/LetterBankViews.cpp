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

using Handler = LetterBankEventHandler;

// ---- the bar ----

using Bar = LetterBankProgressBar;
using Content = EventListItemContentLetterBank;
static const auto bar = Describe<Bar, Component>("LetterBankProgressBar")
                            .Required("gift_1_group", &Bar::gift_1_group)
                            .Required("gift_2_group", &Bar::gift_2_group)
                            .Required("gift_3_group", &Bar::gift_3_group)
                            .Required("text_gift_1_requirement", &Bar::text_gift_1_requirement)
                            .Required("text_gift_2_requirement", &Bar::text_gift_2_requirement)
                            .Required("text_gift_3_requirement", &Bar::text_gift_3_requirement)
                            .Field("gift_1_rewarded_group", &Bar::gift_1_rewarded_group)
                            .Field("gift_2_rewarded_group", &Bar::gift_2_rewarded_group)
                            .Field("gift_3_rewarded_group", &Bar::gift_3_rewarded_group)
                            .Required("slider", &Bar::slider)
                            .Field("fillSeconds", &Bar::fillSeconds)
                            .Required("text_current_bank_value", &Bar::text_current_bank_value);
static const auto content =
    Describe<Content, EventListItemContentProgressbar>("EventListItemContentLetterBank")
        .Required("progressBar", &Content::progressBar);

void Bar::UpdateSlider(float) {
  const struct {
    SceneObject* group;
    Label* requirement;
    SceneObject* collected;
    float& percent;
  } gifts[] = {{gift_1_group, text_gift_1_requirement, gift_1_rewarded_group, gift_1_percent},
               {gift_2_group, text_gift_2_requirement, gift_2_rewarded_group, gift_2_percent},
               {gift_3_group, text_gift_3_requirement, gift_3_rewarded_group, gift_3_percent}};
  const Rect track = slider->object()->rect();
  const int bank = Handler::CurrentBankValue();
  float value = 0, lastPercent = 0;
  int tier = 0, lastRequired = 0;
  for (const auto& gift : gifts) {
    const int required = Handler::RequiredPoints(++tier);
    gift.requirement->SetText(AmountText(required, "#,##0"));
    if (gift.collected) gift.collected->SetActive(Handler::Rewarded(tier));
    gift.percent =
        (gift.group->position().x - track.position().x) / std::max(slider->object()->width(), 1.f);
    const float filled = bank >= required ? 1
                         : bank <= lastRequired
                             ? 0
                             : static_cast<float>(bank - lastRequired) / (required - lastRequired);
    value += filled * (gift.percent - std::exchange(lastPercent, gift.percent));
    lastRequired = required;
  }
  text_current_bank_value->SetText(AmountText(bank, "#,##0"));
  slider->fill->SetActive(value > 0);
  Tween::KillAll(slider);
  if (fillSeconds <= 0) return slider->SetValue(value);
  Tween::Number(slider, slider->value(), value, fillSeconds, {slider.get(), &Slider::SetValue});
}

void Content::SetupSlider(std::string_view sliderText, float sliderValue) {
  EventListItemContentProgressbar::SetupSlider(sliderText, sliderValue);
  progressBar->UpdateSlider(sliderValue);
}

// ---- the ranking ----

using Item = LetterBankMemberGridItem;
using List = LetterBankMembersListView;
static const auto item = Describe<Item, RankRow>("LetterBankMemberGridItem")
                             .Field("image_goldenTicket", &Item::image_goldenTicket)
                             .Field("hasGT", &Item::hasGT)
                             .Field("noGT", &Item::noGT)
                             .Required("text_leadership", &Item::text_leadership);
static const auto list = Describe<List, RankList>("LetterBankMembersListView");

void Item::UpdateUIFromMember(KVQ::Social::ProfilePtr member, int rankIndex, int winnings,
                              ClickAction clickAction, bool isMe) {
  if (!Show(std::move(member), rankIndex, winnings, std::move(clickAction), isMe)) return;
  if (image_goldenTicket)
    image_goldenTicket->SetSprite(profile->hasSubscriptionActive ? hasGT : noGT);
  text_leadership->object()->SetActive(profile->GuildMaster || profile->Officer);
  text_leadership->SetText(profile->GuildMaster
                               ? Localization::Localize("letter_bank_leader", "LEADER")
                               : Localization::Localize("letter_bank_co_leader", "CO-LEADER"));
}

void List::Refresh(SceneObject* window, const std::vector<LetterBankEventPlayer>& players,
                   bool refillCells) {
  eventPlayers = players;
  SceneObject* const letterBankMemberGridItemMoldkit =
      MoldkitLoader::LoadMoldkit("LetterBankEvent", TypeName<Item>());
  ShowRows(window, letterBankMemberGridItemMoldkit, players.size(), refillCells);
}

void List::SetupGridItem(RankRow& row, int index) {
  const LetterBankEventPlayer& entry = eventPlayers.at(index);
  const auto* const clubs = KVQ::Social::Leagues::LeaguesManager::DAO();
  KVQ::Social::ProfilePtr profile = clubs ? clubs->GetGuildMember(entry.guildMemberId) : nullptr;
  if (!profile) profile = entry.ToProfile();
  dynamic_cast<Item&>(row).UpdateUIFromMember(profile, index, entry.score,
                                              ActionFor(profile, entry.isMe), entry.isMe);
}
