#include "games/trivia/events/masters/TriviaMastersEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/masters/TriviaMastersPopups.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"

using This = TriviaMastersEventHandler;
using Progress = TriviaMastersEventProgress;
namespace {
class EventListItemContentTriviaMasters : public EventListItemContentProgressbar {};
}  // namespace

static const auto described = Describe<This, QZRCycleEventHandler>("TriviaMastersEventHandler");
static const auto describedRow =
    Describe<EventListItemContentTriviaMasters, EventListItemContentProgressbar>(
        "EventListItemContentTriviaMasters");
static const LiveEvent<This> kind(kTrivia, {.type = This::TRIVIA_MASTERS_EVENT_ID,
                                            .trackingName = This::EVENT_TRACKING_ID,
                                            .picture = "games/trivia/events/token",
                                            .color = "#8468ee"});

Ref<This> This::Instance;

// ---- what is kept ----

Progress::TriviaMastersEventProgress() : NextTMLevel(App::Player()->level()) {}

void Progress::LoadFromJSON() {
  const Json stored = ReadKey(PREF_EVENT_PROG());
  ReadShared(stored);
  Read(stored, KEY_TOKENS, Tokens);
  Read(stored, KEY_NEXT_LEVEL, NextTMLevel);
}

void Progress::SaveToJSON() {
  WriteKey(PREF_EVENT_PROG(), Stamps()
                                  .Set(KEY_TOKENS, Tokens)
                                  .Set(KEY_NEXT_LEVEL, NextTMLevel)
                                  .Set(KEY_EVENT_SHOWN, IsEventShown));
}

// ---- its data ----

TriviaMastersEcon This::EventEcon() {
  return QZREcon::Get().TriviaMastersEventEcon.value_or(TriviaMastersEcon());
}

void This::Init(const EventRecord& record) {
  Instance = this;
  QZRCycleEventHandler::Init(record);
}

void This::ParseEcon(const EventData& economy) {
  constexpr int kMost = 1'000'000;
  if (!economy) return;
  TriviaMastersEcon econ;
  int& amount = econ.reward.rewardAmount;
  economy.Read("tk_req", econ.requirement, 1, kMost);
  if (!economy["rew"].Read("g", amount, 0, kMost) && economy["rew"].Read("c", amount, 0, kMost))
    econ.reward.rewardType = QZRReward::COIN;
  ReadInterval(economy, "min_int", econ.minInterval, "max_int", econ.maxInterval);
  QZREcon::Get().TriviaMastersEventEcon = econ;
}

void This::FollowData() {
  ParseEcon(EventData::Economy(*myEvent));
  if (const Action show = CheckEventGoal()) showPrizeLater_ = show;
}

// ---- the mark ----

bool This::IsEligible() {
  return PlayerLevel() >= eventProgress.NextTMLevel && GetEventProgressValue() < 1;
}

This::Categories This::GetEventsRegisteredCategories(Categories offer) {
  if (!IsEligible() || offer.empty()) return offer;
  QZRCategorySelectionInfo& marked = *Random().Pick(offer);
  eventProgress.SelectedCategory = marked.categoryName;
  marked.associatedEvents.emplace_back(this);
  return offer;
}

void This::OnCategorySelected(QZRCategorySelectionInfo& category) {
  eventProgress.IsPlayingTMQuiz = category.categoryName == eventProgress.SelectedCategory;
  if (!eventProgress.IsPlayingTMQuiz && PlayerLevel() < eventProgress.NextTMLevel) return;
  const TriviaMastersEcon econ = EventEcon();
  eventProgress.SelectedCategory.clear();
  eventProgress.NextTMLevel = PlayerLevel() + Random().FromTo(econ.minInterval, econ.maxInterval);
  eventProgress.SaveToJSON();
}

// ---- tokens and prize ----

std::optional<EventProgress> This::GetProgressBar() {
  return EventProgress::Of(eventProgress.Tokens, EventEcon().requirement);
}

void This::OnCategoryComplete() {
  if (!std::exchange(eventProgress.IsPlayingTMQuiz, false)) return;
  EarnToken();
  CheckEventGoal()();
  UpdateProgress();
}

void This::EarnToken() {
  ++eventProgress.Tokens;
  eventProgress.SaveToJSON();
}

Action This::CheckEventGoal() {
  if (GetEventProgressValue() < 1) return {};
  CollectReward();
  ResetEventProgress();
  eventProgress.IsEventShown = true;
  eventProgress.SaveToJSON();
  return {this, [this, paid = EventEcon()] { ShowTriviaMastersRewardPopup(paid); }};
}

void This::CollectReward() {
  constexpr std::string_view kSource = "Trivia Masters";
  const auto [type, amount] = EventEcon().reward;
  Player& player = *App::Player();
  if (type == QZRReward::COIN) return player.AddCredits(amount, kSource);
  player.AddGems(amount, kSource);
  player.TrackNonCoinReward(kSource, {}, "Gems", ToText(amount));
}

// ---- what it shows ----

void This::ShowTriviaMastersPopup() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRTriviaMastersEventPopup>(false))
    popup->SetupUI(GetEventProgressText(), GetEventProgressValue());
}

void This::ShowTriviaMastersRewardPopup(const TriviaMastersEcon& paid) {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<QZRTriviaMastersEventRewardPopup>(false))
    popup->SetupUI(paid.requirement, paid.reward);
  ShowTriviaMastersPopup();
}

std::string This::GetEventDisplayName() {
  return Localization::Localize("trivia_masters_upper", "TRIVIA MASTERS");
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentTriviaMasters>())
    row->SetupSlider(GetEventProgressText(), GetEventProgressValue());
}
