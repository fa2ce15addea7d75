#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "events/frame/LiveEvent.h"
#include "events/points/GoalsManager.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/events/SlotPointFlow.h"
#include "games/restaurant/events/spicy/HotNSpicyPopup.h"
#include "games/restaurant/model/LDQManager.h"

using namespace Larderlux;
using This = HotNSpicyEventHandler;
using Odds = OutcomeTable::Id;

static const auto described = Describe<This, WGEventHandler>("HotNSpicyEventHandler");
static const LiveEvent<This> spicy(kRestaurantGame, {.type = This::HOTNSPICY_EVENT_ID,
                                                     .trackingName = This::EVENT_TRACKING_ID,
                                                     .picture = "games/restaurant/events/spicy",
                                                     .color = "#ffb23e"});
static const Answer symbolPoints(kRestaurantGame, RestaurantHooks::Get().eventSymbolPoints, [] {
  return This::IsEventActive() ? This::Instance->econ.pointsGainPerHit3Symbols : 0;
});

// ---- a run ----

void This::OnCreated() {
  flow_ = SlotPointFlow::AddTo(
      *this, {"Hot 'n Spicy 3 Symbol Event", Odds::HotNSpicyDefault, Odds::HotNSpicyAlternate});
}

void This::Init(const EventRecord& record) {
  Instance = this;
  GoalsManager& goals = *GoalsManager::Instance();
  goals.AddAttackCompletedListener({this, &This::OnAttackCompleted});
  goals.AddRaidCompletedListener({this, &This::OnRaidCompleted});
  goals.AddEventIconCollectedListener({this, &This::OnEventIconCollected});
  PointEventHandler::Init(record);
}

void This::SetupEvent() {
  PointEventHandler::SetupEvent();
  if (EventCompleted() || IsEventExpired() || std::exchange(isInitialized, true)) return;
  flow_->SetOdds(Odds::HotNSpicyDefault);
}

void This::Dispose() {
  if (Instance == this) Instance = nullptr;
  GoalsManager& goals = *GoalsManager::Instance();
  goals.RemoveAttackCompletedListener({this, &This::OnAttackCompleted});
  goals.RemoveRaidCompletedListener({this, &This::OnRaidCompleted});
  goals.RemoveEventIconCollectedListener({this, &This::OnEventIconCollected});
  flow_->GiveOddsBack();
}

void This::ForgetProgress() {
  progressData.Delete();
  progressData = {};
}

// ---- points ----

void This::OnSpinStarted() {
  const std::optional<LDQSpin>& spin = LDQManager::Instance()->SpinResult;
  if (!spin) return;
  if (spin->payout == LDQPayout::Attack) flow_->Expect(econ.pointsGainPerAttackBlocked);
  if (spin->payout == LDQPayout::Raid) flow_->Expect(econ.pointsGainPerRaid);
  if (spin->payout == LDQPayout::EventSymbol) flow_->Expect(econ.pointsGainPerHit3Symbols);
}

void This::OnAllReelsStopped() {
  flow_->FollowAverage();
}

void This::OnAttackCompleted(bool success) {
  AddPointsCollected_LDQ(success ? econ.pointsGainPerAttack : econ.pointsGainPerAttackBlocked);
}

void This::OnRaidCompleted(bool perfect) {
  AddPointsCollected_LDQ(perfect ? econ.pointsGainPerRaidPerfect : econ.pointsGainPerRaid);
}

void This::AddPointsCollected_LDQ(int points) {
  if (const int gained = flow_->Earn(points); gained > 0) flow_->Show(gained, false);
}

void This::ShowRewardCollection() {
  flow_->OfferReward();
}

// ---- what it shows ----

void This::OnMainMenuButtonPressed(bool connected) {
  if (!EventCompleted()) OnGameButtonPressed(connected);
}

void This::OnGameButtonPressed(bool) {
  MetaGame().ShowPanelryMonolith<HotNSpicyPopup>(false);
}

std::string This::GetEventDisplayName() {
  return Localization::Localize("hot_n_spicy_upper", "HOT 'N SPICY");
}
