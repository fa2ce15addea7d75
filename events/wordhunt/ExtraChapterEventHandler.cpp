/*
 * Pays more for chapters to a player who has joined, by setting a factor on the shared economy
 * object. Completing a chapter joins: OnLevelComplete stores the day of the run, and Init finds it
 * again in a later session. ApplyMultiplier works the factor out anew from participation and
 * expiry, and it runs at Init, on entering a level, before a level completes and once the time is
 * up. A second stored day keeps the offer window from introducing the same run twice.
 */
#include "events/wordhunt/ExtraChapterEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/EventProgression.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/CameBy.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/wordhunt/ExtraChapterPopups.h"
#include "words/flow/MainController.h"
#include "words/levels/LXQChapterManager.h"

using enum AmplitudePluginHelper::FeatureAccessPoints;

class EventListItemContentExtraChapterRewards : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentExtraChapterRewards, EventListItemContentProgressbar) {}
DESCRIBE(ExtraChapterEventHandler, WGEventHandler) {}
static const LiveEvent<ExtraChapterEventHandler> chapters(
    kWordGames,
    {.type = ExtraChapterEventHandler::EXTRA_CHAPTER_EVENT_ID,
     .name = LocalizedText("extra_chapter_reward_upper", "EXTRA CHAPTER REWARDS"),
     .picture = "events/wordhunt/chapter",
     .color = "#f0903c",
     .news = {"extra_chp_pnl", LocalizedText("notif_extra_chapter",
                                             "Extra Chapter Rewards are now available! Earn EXTRA "
                                             "coins for every Chapter completed!")},
     .row = EventRow<EventListItemContentExtraChapterRewards>});

// By which a run is known. The feed tells the start in seconds from now, so it may come out a
// little before midnight on one day, and at midnight on the next.
static std::string DayOf(DateTime start) {
  // A start that comes out as 23:59:40 becomes 00:00:40 of the next day, and one at 00:00:00
  // becomes 00:01:00 of that same day, so both give one name.
  return (start + TimeSpan::FromMinutes(1)).Format("yyyy-MM-dd");
}

static bool InDailyChallenge() {
  return PlayerHooks::Get().playingDailyChallenge();
}

// ---- taking part ----

void ExtraChapterEventHandler::Init(const EventRecord& eventV2) {
  WGEventHandler::Init(eventV2);
  _Instance = this;
  // Has to come before the HasKey below, which takes any stored day as having joined, whichever
  // run it belongs to.
  EventProgression::ChangeRun({std::string(ExtraChapterKey)}, CKeystash::GetString(ExtraChapterKey),
                              DayOf(GetTimeStart()));
  participatingInEvent = CKeystash::HasKey(ExtraChapterKey);
  ApplyMultiplier();
  Every(1, "end", [this] {  // which nobody tells to a player offline
    if (IsEventExpired()) ApplyMultiplier();
  });

  // Compares days instead of testing for presence, so a day left from an earlier run does not
  // silence this one.
  showParticipationPopup = CKeystash::GetString(RewardPopupShownToday) != DayOf(GetTimeStart());
}

void ExtraChapterEventHandler::OnEventEnded() {
  // The factor lives in the economy and not in this object, so it must be put back here or later
  // chapters would go on paying more.
  App::getGameEcon()->ChapterClearedRewardMulitplier = 1;
  _Instance = nullptr;
}

float ExtraChapterEventHandler::Multiplier() {
  return App::getGameEcon()->extraChapterEventMultiplier;
}

void ExtraChapterEventHandler::ApplyMultiplier() {
  // Works from the present state and not from the old factor, so repeated calls do not multiply it
  // up.
  const bool applies = participatingInEvent && !IsEventExpired();
  App::getGameEcon()->ChapterClearedRewardMulitplier = applies ? Multiplier() : 1;
}

void ExtraChapterEventHandler::OnGameSceneBegan() {
  if (InDailyChallenge() || !showParticipationPopup) return;
  ApplyMultiplier();
  // Leaving here keeps showParticipationPopup set, so the next game scene tries again.
  if (!IsItsDay()) return;
  ShowRewardsPopup();
  CKeystash::SetString(RewardPopupShownToday, DayOf(GetTimeStart()));
  showParticipationPopup = false;
}

// The chapter by which a player joins still pays as usual.
void ExtraChapterEventHandler::OnLevelComplete(int) {
  if (InDailyChallenge() || IsEventExpired()) return;
  // The strip is for who had joined before this level. The level that completes the joining
  // chapter goes to the other branch and shows no strip.
  if (participatingInEvent) {
    MetaGame().ShowPanelryMonolith<WGExtraChapterEventProgressPopup>();
  } else if (MainController::instance()->IsChapterComplete()) {
    CKeystash::SetString(ExtraChapterKey, DayOf(GetTimeStart()));
    CKeystash::DeleteKey(RewardPopupShownToday);  // it has something else to say now
    // The factor is not raised here. The next ApplyMultiplier does it, on entering a level or
    // before one completes. Setting the window flag again lets the next game scene announce the
    // unlocked reward.
    participatingInEvent = showParticipationPopup = true;
  }
}

// ---- buttons and row ----

std::string ExtraChapterEventHandler::GetMainMenuButtonText() {
  constexpr size_t kTooLongForALine = 16;
  std::string text = GetEventDisplayName();
  const size_t gap = text.rfind(' ');
  // Breaks a long name at its last space: "EXTRA CHAPTER REWARDS" becomes "EXTRA CHAPTER" over
  // "REWARDS". A name with a line break of its own, or without a space to break at, stays as it
  // is.
  if (LetterCount(text) >= kTooLongForALine && !Contains(text, "\n") && gap != text.npos && gap > 0)
    text[gap] = '\n';
  return text;
}

std::string ExtraChapterEventHandler::TimeRemainingFormatted() {
  return TimeLeft::ToMinutes(TimeRemaining());
}

std::optional<EventProgress> ExtraChapterEventHandler::GetProgressBar() {
  const int first = LXQChapterManager::GetCurrentChapterFirstLevel();
  // The last level belongs to the chapter, hence the 1. In a chapter of levels 11 to 20, a player
  // at level 14 has done 3 of 10.
  EventProgress bar =
      EventProgress::Of(MetaGame().PlayerLevel() - first,
                        LXQChapterManager::GetCurrentChapterLastLevel() + 1 - first);
  bar.text = participatingInEvent
                 ? Format(Localization::Localize("x_chapter_rewards_upper", "{0}X CHAPTER REWARDS"),
                          Multiplier())
                 : Localization::Localize("complete_a_chapter_upper", "COMPLETE A CHAPTER");
  return bar;
}

void ExtraChapterEventHandler::ShowRewardsPopup() {
  // No window may come back, and then there is nothing to fill.
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGExtraChapterRewardsPopup>())
    popup->Init(participatingInEvent);
}

void ExtraChapterEventHandler::OnPressed(bool inLevel) {
  CameBy(inLevel, ecr_lobby_event_button, ecr_gameplay_event_button, ecr_dc_event_button);
  ShowRewardsPopup();
}
