#include "events/bigquiz/QZRBigQuizEvent.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"

#include <algorithm>

namespace {
class EventListItemContentBigQuiz : public EventListItemContentProgressbar {};
}  // namespace

DESCRIBE(QZRBigQuizEvent, WGEventHandler) {
  Field("prog", &Described::startLevel).Mark("kept");
  Field("reached", &Described::reachedLevel).Mark("kept");
  Field("rew", &Described::rewarded).Mark("kept");
  Field("shown", &Described::isShown).Mark("kept").Mark("if any");
}
DESCRIBE(EventListItemContentBigQuiz, EventListItemContentProgressbar) {}
static const LiveEvent<QZRBigQuizEvent> kind(Games{GameId::Quizline, GameId::Saywheel},
                                             {.type = QZRBigQuizEvent::BIG_HINT_ID,
                                              .trackingName = QZRBigQuizEvent::EVENT_TRACKING_ID,
                                              .name = LocalizedText("big_quiz_upper",
                                                                    "THE BIG QUIZ"),
                                              .picture = "events/bigquiz/brain",
                                              .color = "#3f8fe0",
                                              .row = EventRow<EventListItemContentBigQuiz>});

// ---- its life ----

void QZRBigQuizEvent::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  startLevel = reachedLevel = App::Player()->level();
  if (!kept_.LoadFor(*record)) kept_.SaveToJSON();
  ParseEventData();
}

void QZRBigQuizEvent::ParseEventData() {
  const EventData economy = EventData::Economy(*myEvent);
  if (!economy) return;
  reward = levelsNeeded = 100;
  economy.Read("g_rew", reward, 0, 1'000'000);
  economy.Read("lvls", levelsNeeded, 1, Player::kLastLevel);
  rewarded |= myEvent->IsRewarded();
}

bool QZRBigQuizEvent::IsEventValid() {
  const std::string language = MetaGame().GetCurrentLanguage();
  return (language == "en" || language == "es") && levelsNeeded > 0 && !rewarded;
}

// ---- progress and prize ----

void QZRBigQuizEvent::OnLevelComplete(int) {
  if (IsEventExpired()) return;
  reachedLevel = App::Player()->level();
  kept_.SaveToJSON();
}

void QZRBigQuizEvent::OnCategoryComplete() {
  OnLevelComplete(1);
  UpdateProgress();
  if (IsRewardReadyToCollect()) ShowPopup();
}

WonPrize QZRBigQuizEvent::Owes() {
  WonPrize prize{.source = "The Big Quiz Event", .once = OnceInRun()};
  if (IsRewardReadyToCollect()) prize.Add("gems_won", reward);
  return prize;
}

void QZRBigQuizEvent::OnCollect() {
  if (IsRewardReadyToCollect()) PayWhatItOwes();
}

void QZRBigQuizEvent::MarkEventRewarded() {
  rewarded = true;
  kept_.SaveToJSON();
  ReportRewarded();
}

// ---- what it shows ----

void QZRBigQuizEvent::ShowPopup() {
  MetaGame().ShowWindow("QZRBigQuizEventPopup");
}

void QZRBigQuizEvent::OnGameSceneBegan() {
  if (rewarded) return;
  if (IsRewardReadyToCollect()) return ShowPopup();
  if (isShown || !IsItsDay()) return;
  ShowPopup();
  isShown = true;
  kept_.SaveToJSON();
}

std::optional<EventProgress> QZRBigQuizEvent::GetProgressBar() {
  return EventProgress::Of(std::min(levelsNeeded, eventProgress()), levelsNeeded);
}

std::string QZRBigQuizEvent::GetMainMenuButtonText() {
  return Format("{0}\n{1}", GetEventDisplayName(), GetProgressBar()->text);
}
