#include "events/wordhunt/ExtraChapterEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/PlayerHooks.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/EventHooks.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/wordhunt/ExtraChapterPopups.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/levels/LXQChapterManager.h"

using This = ExtraChapterEventHandler;
using enum AmplitudePluginHelper::FeatureAccessPoints;

static const auto described = Describe<This, WGEventHandler>("ExtraChapterEventHandler");
static const LiveEvent<This> chapters(kWordGames, {.type = This::EXTRA_CHAPTER_EVENT_ID,
                                                   .picture = "events/wordhunt/chapter",
                                                   .color = "#f0903c"});

class EventListItemContentExtraChapterRewards : public EventListItemContentProgressbar {};
static const auto describedRow =
    Describe<EventListItemContentExtraChapterRewards, EventListItemContentProgressbar>(
        "EventListItemContentExtraChapterRewards");

static std::string DateText(DateTime day) {
  return day.Format("yyyy-MM-dd");
}

static bool InDailyChallenge() {
  return PlayerHooks::Get().playingDailyChallenge();
}

// ---- taking part ----

void This::Init(const EventRecord& eventV2) {
  WGEventHandler::Init(eventV2);
  _Instance = this;
  participatingInEvent = CKeystash::GetString(ExtraChapterKey) == DateText(GetTimeStart());
  if (!participatingInEvent) CKeystash::DeleteKey(ExtraChapterKey);
  ApplyMultiplier();

  showParticipationPopup =
      CKeystash::GetString(RewardPopupShownToday) != DateText(DateTimeCheat::Today());
  if (showParticipationPopup) CKeystash::DeleteKey(RewardPopupShownToday);
}

void This::OnEventEnded() {
  App::getGameEcon()->ChapterClearedRewardMulitplier = 1;
  _Instance = nullptr;
}

float This::Multiplier() {
  return App::getGameEcon()->extraChapterEventMultiplier;
}

// By the clock too: offline, nobody says that the event has ended.
void This::ApplyMultiplier() {
  const bool applies = participatingInEvent && TimeRemaining() > TimeSpan();
  App::getGameEcon()->ChapterClearedRewardMulitplier = applies ? Multiplier() : 1;
}

void This::OnBeforeLevelComplete(int) {
  ApplyMultiplier();
}

void This::OnGameSceneBegan() {
  if (InDailyChallenge() || !showParticipationPopup) return;
  ApplyMultiplier();
  ShowRewardsPopup();
  CKeystash::SetString(RewardPopupShownToday, DateText(DateTimeCheat::Today()));
  showParticipationPopup = false;
}

// The chapter by which a player joins still pays as usual.
void This::OnLevelComplete(int) {
  if (InDailyChallenge() || TimeRemaining() <= TimeSpan()) return;
  if (participatingInEvent) {
    MetaGame().ShowPanelryMonolith<WGExtraChapterEventProgressPopup>(false);
  } else if (EventHooks::Get().chapterComplete()) {
    CKeystash::SetString(ExtraChapterKey, DateText(GetTimeStart()));
    participatingInEvent = showParticipationPopup = true;
  }
}

// ---- buttons and row ----

std::string This::GetEventDisplayName() {
  return Localization::Localize("extra_chapter_reward_upper", "EXTRA CHAPTER REWARDS");
}

std::string This::GetMainMenuButtonText() {
  constexpr size_t kTooLongForALine = 16;
  std::string text = GetEventDisplayName();
  const size_t gap = text.rfind(' ');
  if (LetterCount(text) >= kTooLongForALine && !Contains(text, "\n") && gap != text.npos && gap > 0)
    text[gap] = '\n';
  return text;
}

std::string This::TimeRemainingFormatted() {
  return TimeLeft::ToMinutes(TimeRemaining());
}

std::optional<EventProgress> This::GetProgressBar() {
  const int first = LXQChapterManager::GetCurrentChapterFirstLevel();
  EventProgress bar =
      EventProgress::Of(MetaGame().PlayerLevel() - first,
                        LXQChapterManager::GetCurrentChapterLastLevel() + 1 - first);
  bar.text = participatingInEvent
                 ? Format(Localization::Localize("x_chapter_rewards_upper", "{0}X CHAPTER REWARDS"),
                          Multiplier())
                 : Localization::Localize("complete_a_chapter_upper", "COMPLETE A CHAPTER");
  return bar;
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const EventProgress bar = *GetProgressBar();
  if (auto* const row =
          loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentExtraChapterRewards>())
    row->SetupSlider(bar.text, bar.value);
}

void This::ShowRewardsPopup() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGExtraChapterRewardsPopup>(false))
    popup->Init(participatingInEvent);
}

void This::OnMainMenuButtonPressed(bool) {
  AmplitudePluginHelper::lastFeatureAccessPoint = ecr_lobby_event_button;
  ShowRewardsPopup();
}

void This::OnGameButtonPressed(bool) {
  AmplitudePluginHelper::lastFeatureAccessPoint =
      InDailyChallenge() ? ecr_dc_event_button : ecr_gameplay_event_button;
  ShowRewardsPopup();
}
