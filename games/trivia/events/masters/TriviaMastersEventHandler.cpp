/*
 * Marks one category of an offer, counts a token for a quiz completed in it and pays a prize when
 * the tokens reach the requirement. GetEventsRegisteredCategories sets the mark,
 * OnCategorySelected uses it up and schedules the next, and OnCategoryComplete earns the token.
 * Tokens and the next level are saved in eventProgress, while the terms come from QZREcon.
 * CheckEventGoal pays first and returns the showing of the prize as an Action, so that it can run
 * at once or later.
 */
#include "games/trivia/events/masters/TriviaMastersEventHandler.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/masters/TriviaMastersPopups.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"

namespace {
class EventListItemContentTriviaMasters : public EventListItemContentProgressbar {};
}  // namespace

DESCRIBE(TriviaMastersEventHandler, QZRCycleEventHandler) {}
DESCRIBE(EventListItemContentTriviaMasters, EventListItemContentProgressbar) {}
static const LiveEvent<TriviaMastersEventHandler> triviaMastersKind(
    kTrivia, {.type = TriviaMastersEventHandler::TRIVIA_MASTERS_EVENT_ID,
              .trackingName = TriviaMastersEventHandler::EVENT_TRACKING_ID,
              .name = LocalizedText("trivia_masters_upper", "TRIVIA MASTERS"),
              .picture = "games/trivia/events/token",
              .color = "#8468ee",
              .row = EventRow<EventListItemContentTriviaMasters>});

// ---- what is kept ----

TriviaMastersEventProgress::TriviaMastersEventProgress() : NextTMLevel(App::Player()->level()) {}

// SelectedCategory and IsPlayingTMQuiz have no field here and are lost on a restart. A fresh
// object, which ClearProgress also assigns, starts NextTMLevel at the player's present level, so
// the next offer can be marked without a wait.
DESCRIBE(TriviaMastersEventProgress, QZREventProgression) {
  Field(TriviaMastersEventProgress::KEY_TOKENS, &TriviaMastersEventProgress::Tokens);
  Field(TriviaMastersEventProgress::KEY_NEXT_LEVEL, &TriviaMastersEventProgress::NextTMLevel);
  Field(TriviaMastersEventProgress::KEY_EVENT_SHOWN, &TriviaMastersEventProgress::IsEventShown);
}

// ---- its data ----

TriviaMastersEcon TriviaMastersEventHandler::EventEcon() {
  return QZREcon::Get().TriviaMastersEventEcon.value_or(TriviaMastersEcon());
}

// Begins with the default terms, not with the ones in force, and replaces those as a whole.
// Without data the terms in force stay.
void TriviaMastersEventHandler::ParseEcon(const EventData& economy) {
  constexpr int kMost = 1'000'000;
  if (!economy) return;
  TriviaMastersEcon econ;
  int& amount = econ.reward.rewardAmount;
  economy.Read("tk_req", econ.requirement, 1, kMost);
  // Gems come first: "c" is tried only when "g" can't be read, and the type turns to coins only if
  // "c" is read. A reward with both keys therefore pays the amount under "g".
  if (!economy["rew"].Read("g", amount, 0, kMost) && economy["rew"].Read("c", amount, 0, kMost))
    econ.reward.rewardType = QZRReward::COIN;
  ReadInterval(economy, "min_int", econ.minInterval, "max_int", econ.maxInterval);
  QZREcon::Get().TriviaMastersEventEcon = econ;
}

void TriviaMastersEventHandler::FollowData() {
  ParseEcon(EventData::Economy(*myEvent));
  // Comes after the new terms, which can complete the goal by themselves: 4 tokens are short of 5,
  // but enough once the requirement falls to 4. An empty result must not overwrite a prize still
  // waiting to be shown.
  if (const Action show = CheckEventGoal()) showPrizeLater_ = show;
}

// ---- the mark ----

bool TriviaMastersEventHandler::IsEligible() {
  return PlayerLevel() >= eventProgress.NextTMLevel && GetEventProgressValue() < 1;
}

TriviaMastersEventHandler::Categories TriviaMastersEventHandler::GetEventsRegisteredCategories(
    Categories offer) {
  if (!IsEligible() || offer.empty()) return offer;
  // The entry is changed in place, so the returned offer carries the mark. Its name is remembered
  // for the comparison in OnCategorySelected.
  QZRCategorySelectionInfo& marked = *Random().Pick(offer);
  eventProgress.SelectedCategory = marked.categoryName;
  marked.associatedEvents.emplace_back(this);
  return offer;
}

void TriviaMastersEventHandler::OnCategorySelected(QZRCategorySelectionInfo& category) {
  eventProgress.IsPlayingTMQuiz = category.categoryName == eventProgress.SelectedCategory;
  // Once the level is reached, choosing any category uses up the chance, also one without the
  // mark. Below that level an unmarked choice changes nothing.
  if (!eventProgress.IsPlayingTMQuiz && PlayerLevel() < eventProgress.NextTMLevel) return;
  const TriviaMastersEcon econ = EventEcon();
  eventProgress.SelectedCategory.clear();
  // Counts from the level at which the choice was made: at level 20, with both intervals 3, the
  // next mark can come at level 23.
  eventProgress.NextTMLevel = PlayerLevel() + Random().FromTo(econ.minInterval, econ.maxInterval);
  eventProgress.SaveToJSON();
}

// ---- tokens and prize ----

std::optional<EventProgress> TriviaMastersEventHandler::GetProgressBar() {
  return EventProgress::Of(eventProgress.Tokens, EventEcon().requirement);
}

// A quiz that was broken off knows its mark also after a restart.
void TriviaMastersEventHandler::OnCategoryComplete() {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  const bool marked = quiz && quiz->associatedEventID == TRIVIA_MASTERS_EVENT_ID;
  // The exchange stands first so that the flag is cleared in every case; a flag left set would
  // give the next quiz a token as well.
  if (!std::exchange(eventProgress.IsPlayingTMQuiz, false) && !marked) return;
  EarnToken();
  // The token must be counted before the check, and the bar is refreshed last so that it shows the
  // count after a possible reset.
  CheckEventGoal()();
  UpdateProgress();
}

void TriviaMastersEventHandler::EarnToken() {
  ++eventProgress.Tokens;
  eventProgress.SaveToJSON();
}

Action TriviaMastersEventHandler::CheckEventGoal() {
  if (GetEventProgressValue() < 1) return {};
  CollectReward();
  ResetEventProgress();
  eventProgress.IsEventShown = true;
  eventProgress.SaveToJSON();
  // Keeps a copy of the terms just paid, since the window may open later, when the economy has
  // changed.
  return {this, [this, paid = EventEcon()] { ShowTriviaMastersRewardPopup(paid); }};
}

void TriviaMastersEventHandler::CollectReward() {
  // Reads the terms in force, so it has to run before anything replaces them.
  const auto [type, amount] = EventEcon().reward;
  Rewards::Give(type == QZRReward::COIN ? "credits" : "gems_won", amount, {"Trivia Masters"},
                Rewards::kFlies);
}

// ---- what it shows ----

void TriviaMastersEventHandler::ShowTriviaMastersPopup() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRTriviaMastersEventPopup>())
    popup->SetupUI(GetEventProgressText(), GetEventProgressValue());
}

void TriviaMastersEventHandler::ShowTriviaMastersRewardPopup(const TriviaMastersEcon& paid) {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRTriviaMastersEventRewardPopup>())
    popup->SetupUI(paid.requirement, paid.reward);
  // Opened after the prize window; its text and bar show the new count, no longer the one that was
  // paid.
  ShowTriviaMastersPopup();
}
