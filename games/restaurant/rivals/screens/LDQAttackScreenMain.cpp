/*
 * Runs the attack from the choice of a target to the result. OnEnabled sets the starting positions
 * and starts the timed entrance, while OnStart loads a random opponent through ShowUserRestaurant,
 * which rebuilds the targets whenever the restaurant changes. A click on a target sets attacked_,
 * which stops further clicks, late targets and changes of opponent. EndAttack then settles the
 * outcome and the coins before Strike plays them, and ShowResultScreen shows isSuccessful and
 * rawCoinsRewarded.
 */
#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"

#include "engine/ui/FadeGroup.h"
#include "features/raids/RaidAttackWindowManager.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/building/LDQRestaurantObject.h"
#include "games/restaurant/building/Person.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/rivals/LDQRaidAttackDataController.h"
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenTransition.h"
#include "games/restaurant/rivals/screens/LDQRevengePopup.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQAttackExplosionEffects, AttackStartLightning) {
  REQUIRED(explosion);
}
static const auto attackScreenDescribed =
    RivalScreen::Described<LDQAttackScreenMain>("LDQAttackScreenMain")
        .Required("buttonRevenge", &LDQAttackScreenMain::buttonRevenge)
        .Required("topUI", &LDQAttackScreenMain::topUI)
        .Required("RevengeBtnGo", &LDQAttackScreenMain::RevengeBtnGo)
        .Required("restaurantLabel", &LDQAttackScreenMain::restaurantLabel)
        .Required("targetContainer", &LDQAttackScreenMain::targetContainer)
        .Required("moldkitTarget", &LDQAttackScreenMain::moldkitTarget)
        .Required("bottomUIScale", &LDQAttackScreenMain::bottomUIScale)
        .Required("hammerTransform", &LDQAttackScreenMain::hammerTransform)
        .Required("attackBg", &LDQAttackScreenMain::attackBg)
        .Required("blockShield", &LDQAttackScreenMain::blockShield)
        .Required("attackStartLightning", &LDQAttackScreenMain::attackStartLightning)
        .Required("attackExplosionEffects", &LDQAttackScreenMain::attackExplosionEffects)
        .Required("successGroup", &LDQAttackScreenMain::successGroup)
        .Required("blockedGroup", &LDQAttackScreenMain::blockedGroup)
        .Required("successPicture", &LDQAttackScreenMain::successPicture)
        .Required("blockedPicture", &LDQAttackScreenMain::blockedPicture)
        .Required("successMessageOpponent", &LDQAttackScreenMain::successMessageOpponent)
        .Required("successMessageCoins", &LDQAttackScreenMain::successMessageCoins)
        .Required("blockedMessageOpponent", &LDQAttackScreenMain::blockedMessageOpponent)
        .Required("blockedMessageCoins", &LDQAttackScreenMain::blockedMessageCoins);

// Heights of bottomUIScale: -700 keeps it below the screen, 0 is its place while the player
// chooses, and 120 lifts it for the blow.
static constexpr float kMalletAway = -700, kMalletRaised = 120;

static LDQRaidAttackManager& Hub() {
  return *LDQRaidAttackManager::Instance();
}

// Turns the bolt to the angle that touches the fewest people and shrinks the explosion to keep off
// faces. It measures from the object's world position, so the bolt must be put in place first.
void LDQAttackExplosionEffects::SparePeople(const SceneObject* room) {
  constexpr float kBlast = 230, kBolt = 30;
  const std::vector<Rect> figures = PeopleIn(room, false), faces = PeopleIn(room, true);
  const auto struck = [&](float angle) {
    object()->SetRotation(angle);
    int hits = 0;
    // Each stretch between two points is sampled at every tenth of its length, and each sample
    // near a person counts, so a longer overlap weighs more. One sample on a face costs as much as
    // 100 on figures.
    for (size_t i = 1; i < electricityPositions.size(); ++i)
      for (float share = 0; share < 1; share += 0.1f) {
        const Vec2 on = room->FromWorld(Lerp(electricityPositions[i - 1]->worldPosition(),
                                             electricityPositions[i]->worldPosition(), share));
        const auto touches = [on](const Rect& part) { return Distance(part, on) < kBolt; };
        hits += static_cast<int>(std::ranges::count_if(figures, touches) +
                                 100 * std::ranges::count_if(faces, touches));
      }
    return hits;
  };
  // The first of equally good angles wins, and the list runs from upright outwards, so the bolt
  // leans no further than it has to. The rotation is set again here because the trials leave the
  // object at the last angle tried.
  object()->SetRotation(std::ranges::min(
      {0.f, 15.f, -15.f, 30.f, -30.f, 45.f, -45.f, 60.f, -60.f, 75.f, -75.f, 90.f, -90.f}, {},
      struck));
  // Turned back by the same angle, so that the explosion does not lean with the bolt.
  explosion->SetRotation(-object()->rotation());

  float free = kBlast;
  for (const Rect& face : faces)
    free = std::min(free, Distance(face, room->FromWorld(object()->worldPosition())));
  // With the nearest face 161 away the scale is 161 / 230 = 0.7; at 50 it would be 0.22 and is
  // held at 0.45. Without faces it stays 1.
  explosion->SetScale(std::max(free / kBlast, 0.45f));
}

void LDQAttackExplosionEffects::OnEnabled() {
  // Strike waits for the explosion to become active, so it has to start out hidden.
  explosion->SetActive(false);
  AttackStartLightning::OnEnabled();
}

// ---- the opening ----

void LDQAttackScreenMain::OnEnabled() {
  PrepareUI();
  rootScale->SetActive(false);
  topUIScale->SetActive(false);
  // With its pivot at the bottom edge the panel sits above its anchor; ShowTopUI slides it in by
  // moving the pivot to the top edge.
  topUIScale->SetPivot({0.5f, 0});
  topUIScale->Get<FadeGroup>()->SetAlpha(0);
  topMultiplierScale->SetActive(Bet() > 1);
  bottomUIScale->SetAnchored({0, kMalletAway});
  StartRoutine(ShowStartUI());
}

void LDQAttackScreenMain::OnStart() {
  buttonRevenge->clicked.Add(this, &LDQAttackScreenMain::OnRevengeButtonClicked);
  buttonRewardNext->clicked.Add(this, [this] { OnExitScreenClicked(); });
  const bool knowsShields = Me().IsCompleteFTUX(LDQFTUXType::Shield_7);
  // The two flags cannot both be true, since one needs the shield step undone and the other needs
  // it done.
  isFirstAttackFTUX = Me().IsCompleteFTUX(LDQFTUXType::Attack_6) && !knowsShields;
  isSecondAttackFTUX = knowsShields && !LDQManager::IsGameStartFtuxFinished();
  ShowUserRestaurant(nullptr, AttackOpponentType::Random);
}

// The transition starts after 0.5 seconds, the top slides in at 1.5, the mallet at 2.5 and the
// targets appear at 2.7.
Routine LDQAttackScreenMain::ShowStartUI() {
  const Action show(this, [this] { Reveal(); });
  co_await Seconds(0.5);
  LDQRaidAttackScreenTransition::Instance()->ShowReavelAnimation(show);
  co_await Seconds(1);
  ShowTopUI();
  co_await Seconds(1);
  Tween::AnchoredY(bottomUIScale, 0, kSlide).SetEase(Ease::kOutBack);
  ShowAttackSpots(0.2f);
}

void LDQAttackScreenMain::ShowTopUI() {
  topUIScale->SetActive(true);
  Tween::Alpha(topUIScale, 1, kSlide);
  Tween::Pivot(topUIScale, {0.5f, 1}, kSlide).OnComplete(this, &LDQAttackScreenMain::CheckShowFtux);
  Tween::AnchoredY(topMultiplierScale, -260, kSlide).SetEase(Ease::kOutBack);
}

void LDQAttackScreenMain::HideTopUI() {
  Tween::Alpha(topUIScale, 0, kSlide);
  Tween::Pivot(topUIScale, {0.5f, 0}, kSlide);
  Tween::AnchoredY(topMultiplierScale, 100, kSlide).SetEase(Ease::kInBack);
}

// The hand of the opening's attacks comes with the targets.
void LDQAttackScreenMain::CheckShowFtux() {
  // Nothing is explained during the first attack, a second time, or while there is nobody to take
  // revenge on.
  if (isFirstAttackFTUX || Me().revenge_tutorial_completed || Hub().Data->RevengeList().empty())
    return;
  RestaurantHooks::Get().showFTUX(LDQFTUXType::Revenge, [] {
    Me().revenge_tutorial_completed = 1;
    Me().SaveState();
  });
}

// ---- choosing ----

void LDQAttackScreenMain::ShowUserRestaurant(const UserRestaurantProfile* target,
                                             AttackOpponentType type) {
  if (attacked_) return;
  Clear();
  opponentType = type;
  // Drawn once and kept, so coming back from a revenge target shows the same stranger again.
  if (!target && !initialRandomOpponent) initialRandomOpponent = Hub().GetAttackRandomOpponent();
  ShowRestaurant(target ? *target : *initialRandomOpponent);
  restaurantLabel->SetText(opponent.name + "'s");
  InitializeAttackSpots();
}

void LDQAttackScreenMain::Clear() {
  ftuxHandRoot->SetActive(false);
  // Emptying the list of pulses also lets ShowAttackSpots run again for the next restaurant.
  for (Tween& pulse : std::exchange(buttonAttackSpotsIdleSeq, {})) pulse.Kill();
  for (const Button* const target : std::exchange(buttonAttackSpots, {}))
    target->object()->Destroy();
}

void LDQAttackScreenMain::InitializeAttackSpots() {
  const auto& objects = restaurantContent->Objects();
  const auto stands = [](const LDQRestaurantObject* item) {
    return item->GrowthState() == LDQRestaurantObject::kBuilt;
  };
  // A bare wall is only for those who have nothing else.
  const bool hasThings = std::ranges::any_of(
      objects, [&](const auto& item) { return stands(item) && !item->IsPartOfRoom(); });
  for (int i = 0; i < std::ssize(objects); ++i) {
    // Only what is in the built state can be aimed at, and parts of the room are passed over as
    // soon as one other thing stands.
    if (!stands(objects[i]) || (hasThings && objects[i]->IsPartOfRoom())) continue;
    SceneObject* const target = SceneObject::Copy(moldkitTarget, targetContainer);
    target->SetName(Concat("Target", buttonAttackSpots.size()));
    target->SetWorldPosition(objects[i]->AttackTransform()->worldPosition());
    target->SetScale(0.9f);
    target->SetActive(false);
    buttonAttackSpots.emplace_back(target->Get<Button>());
    // The index is that of the object, not of the target: if only objects 1 and 3 qualify, Target0
    // passes 1 and Target1 passes 3. EndAttack looks the object up by it.
    buttonAttackSpots.back()->clicked.Add(this, [this, i] { OnAttackSpotClicked(i); });
  }
}

void LDQAttackScreenMain::ShowAttackSpots(float delay) {
  After(delay, "targets", [this] {
    // Checked when the delay is over, as the player may have attacked meanwhile; targets that
    // already pulse are not given a second tween.
    if (attacked_ || !buttonAttackSpotsIdleSeq.empty()) return;
    for (const Button* const target : buttonAttackSpots) {
      target->object()->SetActive(true);
      // Swells from the 0.9 set at creation to 1.05 and back, 0.9 seconds each way.
      buttonAttackSpotsIdleSeq.push_back(Tween::Scale(target->object(), 1.05f, 0.9f)
                                             .SetEase(Ease::kInOutSine)
                                             .SetLoops(-1, Loop::kBackAndForth));
    }
    PlaySound("TargetsLocked");
    if (isFirstAttackFTUX || isSecondAttackFTUX)
      PointAt(Random().Pick(buttonAttackSpots)->object());
  });
}

void LDQAttackScreenMain::OnRevengeButtonClicked() {
  Hub().GetRevengeOpponentPool([this](const std::vector<UserRestaurantProfile>& rivals) {
    const RestaurantHooks& hooks = RestaurantHooks::Get();
    // The revenge lesson ends only if there are rivals to show.
    if (!rivals.empty() && hooks.currentFTUX() == LDQFTUXType::Revenge) hooks.ftuxUsed.Run(false);
    if (auto* const popup =
            RaidAttackWindowManager::Instance()->ShowPanelryMonolith<LDQRevengePopup>())
      popup->Initialize(*initialRandomOpponent, rivals);
  });
}

// ---- the attack ----

void LDQAttackScreenMain::OnAttackSpotClicked(int spotId) {
  // The exchange lets only the first click through, so one visit cannot pay out two attacks.
  if (std::exchange(attacked_, true)) return;
  HideTopUI();
  buttonRevenge->SetInteractable(false);
  ftuxHandRoot->SetActive(false);
  EndAttack(spotId);
}

void LDQAttackScreenMain::EndAttack(int restaurantId) {
  LDQManager& game = *LDQManager::Instance();
  isSuccessful = game.DoAttackAction();
  // The gain already includes the bet, so it is divided out: 30,000 at a bet of 3 is kept as
  // 10,000. Without a spin result the amount stays as it was.
  if (game.SpinResult) rawCoinsRewarded = game.SpinResult->coinGain / Bet();
  Hub().NotifyAPI->Notify(RaidAttackNotifyType::OnAttackSent,
                          Json().Set("acornsEarned", rawCoinsRewarded));
  // The rival leaves the revenge list whether the attack hit or was blocked.
  Hub().Data->RemoveRevengeOpponent(opponent);
  Json facts;
  if (!opponent.IsDummyAccount()) facts.Set("Attacked Opponent ID", opponent.serverId);
  facts.Set("Attack Successful", isSuccessful).Set("Type", NameOf(opponentType));
  TrackerManager::Instance()->track("Attack Complete", facts);

  // The endless pulses drive the same scale as the shrinking below, so they must stop first.
  for (Tween& pulse : buttonAttackSpotsIdleSeq) pulse.Kill();
  for (Button* const target : buttonAttackSpots) {
    target->SetInteractable(false);
    Tween::Scale(target->object(), 0, Random().FloatFromTo(0.1f, 0.3f)).SetEase(Ease::kInBack);
  }
  StartRoutine(Strike(restaurantContent->Objects()[restaurantId]));
}

// Nothing gives the outcome away before the mallet falls.
Routine LDQAttackScreenMain::Strike(Ref<LDQRestaurantObject> attacked) {
  SceneObject* const bolt = attackExplosionEffects->object();
  // Aims at the attacked object, or at the shield if the attack was blocked, and has to come
  // before SparePeople, which measures from here.
  bolt->SetWorldPosition(
      (isSuccessful ? attacked->AttackTransform() : blockShield.get())->worldPosition());
  attackExplosionEffects->SparePeople(restaurantContent->room);
  attackBg->SetActive(true);
  Tween::Alpha(attackBg, 0.5f, 0.3f).From(0.f);
  Tween::AnchoredY(bottomUIScale, kMalletRaised, 0.3f);
  Tween::Rotate(hammerTransform, 40, 0.7f).SetEase(Ease::kInOutQuad);
  PlaySound("Thunder Charge Up");
  co_await Seconds(0.3);
  // By now the targets have shrunk away, as that takes at most 0.3 seconds.
  targetContainer->SetActive(false);
  attackStartLightning->object()->SetActive(true);
  co_await Seconds(0.7);
  Tween::Alpha(attackBg, 0.3f, 0.3f);
  Tween::Shake(hammerTransform, 9, 0.75f, 30, Shaking::kSteady);
  co_await Seconds(0.8);
  co_await Tween::Rotate(hammerTransform, -31, 0.13f);

  // Comes about 1.9 seconds after the start: 0.3, 0.7 and 0.8 of waiting, then 0.13 for the fall
  // of the mallet.
  bolt->SetActive(true);
  Tween::Rotate(hammerTransform, 0, 0.2f).SetEase(Ease::kOutBack);
  Tween::Shake(restaurantContainer, isSuccessful ? 34 : 12, 0.7f, 18);
  if (isSuccessful) {
    // Else the damage would show before the bolt is there.
    co_await While([this] { return !attackExplosionEffects->explosion->active(); });
    PlaySound("Attack Hit");
    attacked->SetObjectState(LDQRestaurantObject::kDamaged, true, false);
    restaurantContent->StartlePeople(attacked);
  } else {
    blockShield->SetActive(true);
    Tween::Scale(blockShield, 1, 0.11f).From(0.f);
    // Just longer than the 0.11 seconds the shield takes to grow, so the sound meets the full
    // shield.
    co_await Seconds(0.12);
    PlaySound("Attack Blocked");
  }
  co_await Seconds(1.25);
  Tween::Alpha(attackBg, 0, 0.13f);
  ShowResultScreen();
}

void LDQAttackScreenMain::ShowResultScreen() {
  successGroup->SetActive(isSuccessful);
  successPicture->SetActive(isSuccessful);
  blockedGroup->SetActive(!isSuccessful);
  blockedPicture->SetActive(!isSuccessful);
  successMessageOpponent->SetText(Format("Your attack on {0}", opponent.name));
  blockedMessageOpponent->SetText(Format("{0} blocked the attack", opponent.name));
  // Both messages are filled in, but only the label in the visible group gets the coins, and
  // ShowRewardUI works on that same label.
  Label* const conclusionMessageCoins = isSuccessful ? successMessageCoins : blockedMessageCoins;
  conclusionMessageCoins->SetText(Format("<color=#E9E166>{0}</color>", Coins(rawCoinsRewarded)));
  Tween::AnchoredY(bottomUIScale, kMalletAway, kSlide);
  Tween::Scale(blockShield, 0, kSlide);
  ShowRewardUI(conclusionMessageCoins, rawCoinsRewarded, 50);
}

}  // namespace Larderlux
