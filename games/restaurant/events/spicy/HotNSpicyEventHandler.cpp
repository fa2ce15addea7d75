/*
 * Turns attacks, raids and three-symbol spins into event points. OnSpinStarted announces to flow_
 * what the spin should bring, and the listeners on GoalsManager book the points when the deed is
 * done. OnCreated makes flow_, which has to happen before setup, spins or points, as they use it
 * unchecked. Init and Dispose add and remove the same three listeners.
 */
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "events/frame/LiveEvent.h"
#include "events/points/GoalsManager.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/events/spicy/HotNSpicyPopup.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/SlotHooks.h"

using namespace Larderlux;

DESCRIBE(HotNSpicyEventHandler, WGEventHandler) {}
DESCRIBE(HotNSpicyProgress, PointEventProgress) {}
static const LiveEvent<HotNSpicyEventHandler> spicy(
    kRestaurantGame, {.type = HotNSpicyEventHandler::HOTNSPICY_EVENT_ID,
                      .trackingName = HotNSpicyEventHandler::EVENT_TRACKING_ID,
                      .name = LocalizedText("hot_n_spicy_upper", "HOT 'N SPICY"),
                      .picture = "games/restaurant/events/spicy",
                      .color = "#ffb23e"});
static const Answer symbolPoints(kRestaurantGame, RestaurantHooks::Get().eventSymbolPoints, [] {
  // Instance is dereferenced only after IsEventActive has tested it; otherwise three symbols are
  // worth 0.
  return HotNSpicyEventHandler::IsEventActive()
             ? HotNSpicyEventHandler::Instance->econ.pointsGainPerHit3Symbols
             : 0;
});

// ---- a run ----

void HotNSpicyEventHandler::OnCreated() {
  flow_ = SlotPointFlow::AddTo(*this,
                               {"Hot 'n Spicy 3 Symbol Event", OutcomeTable::Id::HotNSpicyDefault,
                                OutcomeTable::Id::HotNSpicyAlternate});
}

void HotNSpicyEventHandler::Init(const EventRecord& record) {
  GoalsManager& goals = *GoalsManager::Instance();
  goals.AddAttackCompletedListener({this, &HotNSpicyEventHandler::OnAttackCompleted});
  goals.AddRaidCompletedListener({this, &HotNSpicyEventHandler::OnRaidCompleted});
  goals.AddEventIconCollectedListener({this, &HotNSpicyEventHandler::OnEventIconCollected});
  PointEventHandler::Init(record);
}

void HotNSpicyEventHandler::SetupEvent() {
  PointEventHandler::SetupEvent();
  // The exchange stands last, so the flag is set only when the event can be played. A setup while
  // expired leaves it false, and a later one still sets the odds; after that they are not set
  // again.
  if (EventCompleted() || IsEventExpired() || std::exchange(isInitialized, true)) return;
  flow_->SetOdds(OutcomeTable::Id::HotNSpicyDefault);
}

// Each listener is named by the same object and method as in Init; one added there needs its
// removal here.
void HotNSpicyEventHandler::Dispose() {
  GoalsManager& goals = *GoalsManager::Instance();
  goals.RemoveAttackCompletedListener({this, &HotNSpicyEventHandler::OnAttackCompleted});
  goals.RemoveRaidCompletedListener({this, &HotNSpicyEventHandler::OnRaidCompleted});
  goals.RemoveEventIconCollectedListener({this, &HotNSpicyEventHandler::OnEventIconCollected});
  AtSlotMachine::Dispose();
}

// A fresh record runs the constructor again, so the tier returns to -1, not 0.
void HotNSpicyEventHandler::ForgetProgress() {
  progressData = {};
}

// ---- points ----

void HotNSpicyEventHandler::OnSpinStarted() {
  const std::optional<LDQSpin>& spin = Game().SpinResult;
  // Without a result there is nothing to announce.
  if (!spin) return;
  if (spin->payout == LDQPayout::Attack) flow_->Expect(PointsForAttack(Game().AttackWillHit()));
  // With no rival known, the raid counts as an ordinary one: 4 points by the defaults, not the 5
  // of a perfect raid.
  if (const auto rival = SlotHooks::Get().raidOpponent(); spin->payout == LDQPayout::Raid)
    flow_->Expect(PointsForRaid(rival && rival->perfect));
  if (spin->payout == LDQPayout::EventSymbol) flow_->Expect(econ.pointsGainPerHit3Symbols);
}

// A blocked attack earns too: by the defaults 2 points against 3 for a hit.
int HotNSpicyEventHandler::PointsForAttack(bool success) const {
  return success ? econ.pointsGainPerAttack : econ.pointsGainPerAttackBlocked;
}

int HotNSpicyEventHandler::PointsForRaid(bool perfect) const {
  return perfect ? econ.pointsGainPerRaidPerfect : econ.pointsGainPerRaid;
}

void HotNSpicyEventHandler::AddPointsCollected_LDQ(int points) {
  // What Earn returns is shown, not the points passed in. At zero or below nothing is shown.
  if (const int gained = flow_->Earn(points); gained > 0) flow_->Show(gained, false);
}

void HotNSpicyEventHandler::ShowRewardCollection() {
  flow_->OfferReward();
}

// ---- what it shows ----

void HotNSpicyEventHandler::OnMainMenuButtonPressed(bool connected) {
  // Once completed, the main menu button does nothing, while the game button still opens the
  // popup.
  if (!EventCompleted()) OnGameButtonPressed(connected);
}

void HotNSpicyEventHandler::OnGameButtonPressed(bool) {
  MetaGame().ShowPanelryMonolith<HotNSpicyPopup>();
}
