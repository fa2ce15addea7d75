#include "games/trivia/events/championship/QZRStarChampionshipEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/championship/QZRStarChampionshipEventPopup.h"

#include <algorithm>
#include <climits>

using This = QZRStarChampionshipEventHandler;
using Progress = StarChampionshipEventProgress;
using Popup = QZRStarChampionshipEventPopup;
using Tier = StarChampionshipTier;
using L = Localization;

static const auto described =
    Describe<This, QZRCycleEventHandler>("QZRStarChampionshipEventHandler");
static const LiveEvent<This> kind(kTrivia, {.type = This::STAR_CHAMPIONSHIP_EVENT_ID,
                                            .trackingName = This::EVENT_TRACKING_ID,
                                            .picture = "games/trivia/events/cup",
                                            .color = "#3d5fd0"});

Ref<This> This::Instance;

// ---- what is kept ----

void Progress::LoadFromJSON() {
  const Json stored = ReadKey(PREF_EVENT_PROG());
  if (!stored.Has(KEY_EVENT_ID) || stored[KEY_EVENT_ID].Int() != eventID) return Delete();
  ReadShared(stored);
  Read(stored, KEY_STARS, Stars);
  Read(stored, KEY_REWARDED, Rewarded);
  Stars = std::max(Stars, 0);
}

void Progress::SaveToJSON() {
  WriteKey(PREF_EVENT_PROG(), Stamps()
                                  .Set(KEY_STARS, Stars)
                                  .Set(KEY_REWARDED, Rewarded)
                                  .Set(KEY_EVENT_SHOWN, IsEventShown)
                                  .Set(KEY_EVENT_ID, eventID));
}

// ---- its data ----

const std::vector<Tier>& This::EventEcon() {
  return QZREcon::Get().StarChampionshipEventEcon;
}

void This::Init(const EventRecord& record) {
  Instance = this;
  eventProgress.eventID = record->id;
  QZRCycleEventHandler::Init(record);
}

void This::ClearProgress() {
  eventProgress = {};
  eventProgress.eventID = myEvent->id;
}

void This::FollowData() {
  ParseEcon(EventData::Economy(*myEvent));
  ParseServerProgress(EventData::Progress(*myEvent));
}

// A list that the bar cannot show, or whose goals do not rise, leaves the one before.
void This::ParseEcon(const EventData& economy) {
  std::vector<Tier> tiers = {{0, 0, 0}};
  for (const EventData& item : economy.Items()) {
    const Tier tier{static_cast<int>(tiers.size()), item.Get("req", 0), item.Get("rew", 0)};
    if (tier.goal <= tiers.back().goal || tier.reward < 0) return;
    tiers.push_back(tier);
  }
  if (tiers.size() == 1 || tiers.size() > 1 + kMostTiers) return;
  tiers.back().isTopTier = true;
  QZREcon::Get().StarChampionshipEventEcon = std::move(tiers);
}

void This::ParseServerProgress(const EventData& progress) {
  if (progress.Get("rewarded", false))
    eventProgress.Rewarded = true;
  else if (eventProgress.Rewarded && !std::exchange(resent_, true))
    UpdateRewardStatus();
}

void This::UpdateRewardStatus() {
  UpdateToServer(Json().Set("rewarded", true));
}

void This::UpdateToServer(Json data) {
  GameEventsManager::Instance()->PutUpdate(myEvent->id, std::move(data));
}

// ---- tiers ----

Tier This::GetCurrentTier() const {
  const auto& tiers = EventEcon();
  return *std::find_if(tiers.rbegin(), tiers.rend() - 1,
                       [this](const Tier& tier) { return tier.goal <= eventProgress.Stars; });
}

Tier This::GetNextTier() const {
  const Tier current = GetCurrentTier();
  return current.isTopTier ? current : EventEcon()[current.tierIndex + 1];
}

float This::GetProgressBarValue(std::span<const float> definedDivisions) const {
  const Tier next = GetNextTier(), last = EventEcon()[next.tierIndex - 1];
  const float from = definedDivisions[last.tierIndex], to = definedDivisions[next.tierIndex];
  const float share = static_cast<float>(eventProgress.Stars - last.goal) / (next.goal - last.goal);
  return std::min(1.f, from + share * (to - from));
}

bool This::EventCompleted() {
  return eventProgress.Rewarded || QZRCycleEventHandler::EventCompleted();
}

// It has to hear when the time has come to show its last prize.
bool This::IsChallengeCompleted() {
  return EventCompleted() && !onLevelCompleteRewardAnimFinished;
}

void This::OnAppleAwarded(int earnedAmount) {
  if (EventCompleted() || earnedAmount <= 0) return;
  const int before = GetCurrentTier().tierIndex;
  eventProgress.Stars += std::min(earnedAmount, INT_MAX - eventProgress.Stars);
  const Tier reached = GetCurrentTier();
  for (int tier = before + 1; tier <= reached.tierIndex; ++tier) CollectReward(EventEcon()[tier]);
  if (reached.isTopTier) MarkEventRewarded();
  UpdateProgress();
  eventProgress.SaveToJSON();
}

void This::CollectReward(const Tier& tier) {
  Player& player = *App::Player();
  player.AddGems(tier.reward, "QZR Star Championship Reward");
  player.TrackNonCoinReward(
      "QZR Star Championship", {}, "Gems", ToText(tier.reward),
      Json().Set(Format("Star Championship Tier {0}", tier.tierIndex), tier.reward));
  gemsToShow_ += tier.reward;
  onLevelCompleteRewardAnimFinished = {this, &This::ShowStarChampionshipRewardPopup};
}

void This::MarkEventRewarded() {
  eventProgress.Rewarded = true;
  eventProgress.SaveToJSON();
  UpdateRewardStatus();
}

void This::OnLevelCompleteRewardAnimFinished() {
  std::exchange(onLevelCompleteRewardAnimFinished, {})();
}

// ---- what it shows ----

void This::FillBar(QZRStarChampionshipPopupUIParam& param) const {
  param.progress = GetProgressBarValue(param.definedProgressDivisions);
  param.tier = GetCurrentTier().tierIndex - 1;
}

void This::ShowStarChampionshipProgressPopup() {
  QZRStarChampionshipProgressUIParam param;
  FillBar(param);
  param.descriptionTop = L::Localize("star_championship_popup_ln1",
                                     "Earn #currency by completing levels to earn big rewards!");
  param.descriptionBottom = Format(
      L::Localize("star_championship_popup_ln2", "{0} #currency needed to earn the next reward"),
      AmountText(std::max(GetNextTier().goal - eventProgress.Stars, 0), "#,##0"));
  if (Popup* const popup = MetaGame().ShowPanelryMonolith<Popup>(true))
    popup->ShowProgressPopup(param);
}

void This::ShowStarChampionshipRewardPopup() {
  QZRStarChampionshipRewardUIParam param;
  FillBar(param);
  param.descriptionTop = Concat(
      Format(
          L::Localize("star_championship_reward", "Congratulations! You've earned {0} #currency!"),
          AmountText(GetCurrentTier().goal, "#,##0")),
      "\n", L::Localize("collect_your_reward_exc", "Collect your reward!"));
  param.reward = std::exchange(gemsToShow_, 0);
  if (Popup* const popup = MetaGame().ShowPanelryFlyOut<Popup>()) popup->ShowRewardPopup(param);
}

std::string This::GetEventDisplayName() {
  return L::Localize("star_championship_upper", "STAR CHAMPIONSHIP");
}

std::optional<EventProgress> This::GetProgressBar() {
  return EventProgress::Of(eventProgress.Stars, GetNextTier().goal);
}

std::string This::GetMainMenuButtonText() {
  return Format("<size={0}>{1} {2}</size>", "30", GetEventDisplayName(), GetEventProgressText());
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  QZRStarChampionshipProgressUIParam param;
  FillBar(param);
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentStarChampionship>())
    row->UpdateProgressBar(param);
}
