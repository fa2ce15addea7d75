/*
 * Runs a raid from the first slide of the top bar to the result panel. OnEnabled lays out the
 * hidden parts and starts the timers, OnStart loads the rival, prizes and dishes, and the
 * curtain's ring calls OnRevealed when the view is covered. From then on each tap takes the next
 * prize in the list, blocks further taps for a while and plays a sequence kept in raidSeq. The
 * third tap books the sum at once, before its own show has begun, so the result does not depend on
 * the animation.
 */
#include "games/restaurant/rivals/screens/LDQRaidScreenMain.h"

#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Particles.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/building/RaidXSpotButton.h"
#include "games/restaurant/hud/SlotPanels.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenTransition.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE_AS("LDQRaidSpotResult", RaidSpotResult, Component) {
  REQUIRED(normalLabel, noCoinsLabel);
}
static const auto raidScreenDescribed =
    RivalScreen::Described<LDQRaidScreenMain>("LDQRaidScreenMain")
        .Required("subtitleScale", &LDQRaidScreenMain::subtitleScale)
        .Required("pickerUIScale", &LDQRaidScreenMain::pickerUIScale)
        .Required("opponentAvatarPos", &LDQRaidScreenMain::opponentAvatarPos)
        .Required("perfectBanner", &LDQRaidScreenMain::perfectBanner)
        .Required("confetti", &LDQRaidScreenMain::confetti)
        .Field("pickerIconList", &LDQRaidScreenMain::pickerIconList)
        .Required("forestLabel", &LDQRaidScreenMain::forestLabel)
        .Required("subtitleLabel", &LDQRaidScreenMain::subtitleLabel)
        .Required("rewardMessageCoins", &LDQRaidScreenMain::rewardMessageCoins)
        .Required("rewardMessagePlayer", &LDQRaidScreenMain::rewardMessagePlayer)
        .Required("raidSpotResult", &LDQRaidScreenMain::raidSpotResult)
        .Required("coinSpring", &LDQRaidScreenMain::coinSpring)
        .Field("spotCurve", &LDQRaidScreenMain::spotCurve);
// Lives outside the screen object, so the value can still be read after the screen has gone.
// BeginRaid overwrites it.
bool& LDQRaidScreenMain::isPerfectRaid = PerWorld(true);

void RaidSpotResult::Setup(const Decimal& amount) {
  // Exactly one of the two labels shows, whatever the previous dish left behind.
  noCoinsLabel->object()->SetActive(amount == 0);
  normalLabel->object()->SetActive(amount != 0);
  normalLabel->SetText(RivalScreen::Coins(amount));
}

// ---- the opening ----

void LDQRaidScreenMain::InitKestrelSingleton() {
  rootScale->SetActive(false);
  pickerUIScale->SetActive(false);
}

void LDQRaidScreenMain::OnEnabled() {
  PrepareUI();
  // Read before the first pick, because a prize moves this panel up to the subtitle and ShowPrize
  // has to put it back.
  raidSpotResultOriginalPosition = raidSpotResult->object()->anchored();
  for (SceneObject* const later :
       {opponentAvatarPos.get(), subtitleScale.get(), topMultiplierScale.get(), confetti.get()})
    later->SetActive(false);
  for (SceneObject* const icon : pickerIconList) icon->SetActive(false);
  subtitleScale->SetAnchored({0, 0});
  // The bar starts one full height above its place: at a height of 200 it slides from y = 200 to
  // 0.
  topUIScale->SetAnchored({0, topUIScale->height()});
  Tween::AnchoredY(topUIScale, 0, 0.4f);
  // The bar is in place after 0.4 s, so the portrait flies to a resting target at 0.5 s. The ring
  // follows a second later.
  After(0.5f, "top", {this, &LDQRaidScreenMain::ShowTopUI});
  After(1.5f, "restaurant", {this, &LDQRaidScreenMain::ShowRestaurantWindow});
}

void LDQRaidScreenMain::OnStart() {
  buttonRewardNext->clicked.Add(this, [this] { OnExitScreenClicked(); });
  Initialize();
}

void LDQRaidScreenMain::Initialize() {
  // Must come first: it sets the opponent and the restaurant that the lines below read.
  BeginRaid();
  forestLabel->SetText(
      Format("<color=#FFFAA8>{0}</color> hid \n{1}", opponent.name, Coins(opponent.credits)));
  RefreshSubtitle();
  const auto spots = restaurantContent->PickRaidSpotButtons();
  pickedRaidSpots.assign(spots.begin(), spots.end());
}

void LDQRaidScreenMain::BeginRaid() {
  const LDQRaidAttackManager& hub = *LDQRaidAttackManager::Instance();
  // A rival must have been chosen by now, since value() throws on an empty optional.
  ShowRestaurant(hub.currentRaidOpponent.value());
  Resources::Make("games/restaurant/rivals/lightsOut", restaurantContent->object());
  // The darkening overlay was just added to the same restaurant. Without this move it would lie
  // over the dishes.
  restaurantContent->RaidRaycaster()->object()->MoveToFront();
  pickerRewards = hub.currentRaidPickerOptions;
  isPerfectRaid = SlotHooks::Get().raidOpponent()->perfect;
}

void LDQRaidScreenMain::ShowTopUI() {
  LDQRaidAttackScreenTransition::Instance()->MoveOpponentAvatarPosTo(opponentAvatarPos);
  // The curtain's copy of the portrait needs 0.3 s for its flight and then disappears, and this
  // one takes over.
  After(0.3f, "avatar", [this] { opponentAvatarPos->SetActive(true); });
}

void LDQRaidScreenMain::ShowRestaurantWindow() {
  LDQRaidAttackScreenTransition::Instance()->ShowReavelAnimation(
      {this, &LDQRaidScreenMain::OnRevealed});
}

void LDQRaidScreenMain::OnRevealed() {
  // Not before all is covered, or the slot would light up once more.
  LDQRaidAttackScreenTransition::Instance()->OpponentAvatarBg->SetAlpha(0);
  Reveal();
  pickerUIScale->SetActive(true);
  if (const auto* const slot = LDQSlotUIManager::Instance())
    slot->headChefController->ShowProfileHead(true);
  After(0.8f, "subtitle", [this] {
    subtitleScale->SetActive(true);
    // The multiplier badge appears for bets above 1 alone, as a bet of 1 changes nothing.
    topMultiplierScale->SetActive(Bet() > 1);
    Tween::AnchoredY(subtitleScale, -165.4f, kSlide).SetEase(Ease::kOutBack);
    Tween::AnchoredY(topMultiplierScale, -300, kSlide);
  });
  StartRoutine(ShowPickedRaidSpots());
}

// No dish can be lifted before all stand.
Routine LDQRaidScreenMain::ShowPickedRaidSpots() {
  ToggleRaidXButtonsActive(false);
  co_await Seconds(0.5);
  for (size_t i = 0; i < pickedRaidSpots.size(); ++i) {
    // The dishes rise one by one: with four, the last appears 0.5 + 4 × 0.1 = 0.9 s after the
    // start. The index is handed over as the dish's id.
    co_await Seconds(0.1);
    RaidXSpotButton& spot = *pickedRaidSpots[i];
    spot.Initialize(static_cast<int>(i), {this, &LDQRaidScreenMain::OnRaidXSpotClicked});
    spot.object()->SetName(Concat("Dish", i));
    spot.object()->SetActive(true);
    Tween::Scale(spot.object(), 1.1f, 0.15f).From(0.f).SetEase(spotCurve);
    PlaySound("ClocheServed");
    // The icons stand for picks and not for dishes, so there may be fewer of them.
    if (i < pickerIconList.size()) pickerIconList[i]->SetActive(true);
  }
  ToggleRaidXButtonsActive(true);
  CheckShowFtux();
}

void LDQRaidScreenMain::CheckShowFtux() {
  LDQPlayer& me = *LDQPlayer::Instance();
  // The hand is shown when the Raid_8 check answers true and the player has spun less than the
  // opening phase lasts. It may point at any dish, since the prizes go by the order of the taps.
  if (!me.IsCompleteFTUX(LDQFTUXType::Raid_8) || me.totalSpinned >= LDQManager::GameStartFtuxLength)
    return;
  me.SaveState();
  PointAt(Random().Pick(pickedRaidSpots)->object());
}

// ---- a pick ----

void LDQRaidScreenMain::OnRaidXSpotClicked(RaidXSpotButton* spot) {
  // A tap on the dish left over must end here, before it could take a further prize.
  if (over()) return;
  // Taps come back while the previous prize is still on show, so that sequence may be running.
  // Killing it also drops its own refresh of the total, which is therefore done here.
  raidSeq.Kill();
  RefreshSubtitle();
  ftuxHandRoot->SetActive(false);
  PlaySound("Open Bag");
  ToggleRaidXButtonsActive(false);

  // The number of earlier picks is the index: the first tap gets entry 0, the third entry 2,
  // whichever dish was lifted. It has to be read before the id is added below.
  const Decimal prize = pickerRewards.at(chosenRewardIndexes.size());
  chosenRewardIndexes.push_back(spot->SpotId);
  coinsRaided += prize;
  if (prize > 0) PlaySound("Raid Success");
  const size_t picks = chosenRewardIndexes.size();
  if (picks == MAX_PICK_CHANCES) EndRaid();

  // Icons go from the end of the list: with three, the picks shrink entries 2, 1 and 0. The test
  // keeps the unsigned subtraction from wrapping when there are fewer icons than picks.
  if (picks <= pickerIconList.size())
    Tween::Scale(pickerIconList[pickerIconList.size() - picks], 0, 0.15f).SetEase(Ease::kInBack);
  Sequence showing = ShowPrize(*spot, prize);
  if (picks == MAX_PICK_CHANCES)
    showing.Wait(1).OnComplete(this, &LDQRaidScreenMain::ShowResultScreen);
  raidSeq = showing;
}

// Builds the show for one dish and returns it, so that the caller can add the result screen. Taps
// return after 0.1 + 1 + 0.15 + 0.2 = 1.45 s for a find and after 0.45 s for an empty dish.
Sequence LDQRaidScreenMain::ShowPrize(const RaidXSpotButton& spot, const Decimal& prize) {
  SceneObject* const panel = raidSpotResult->object();
  raidSpotResult->Setup(prize);
  panel->SetActive(true);
  // The last show may have been killed halfway, with the panel shrunk, moved or faded, so all
  // three are reset.
  panel->SetScale(0);
  panel->SetAnchored(raidSpotResultOriginalPosition);
  panel->Get<FadeGroup>()->SetAlpha(1);
  Tween::PunchRotation(spot.object(), 10, 0.4f, 6);

  Sequence showing(this);
  showing.Wait(0.1f);
  if (prize > 0) {
    showing
        .Call([this, from = spot.CoinSpawnPoint()->worldPosition()] {
          // Each find gets its own copy, so a quick next pick does not cut off coins still in the
          // air. The copy removes itself after 3 s.
          SceneObject* const spring =
              SceneObject::Copy(coinSpring->object(), coinSpring->object()->parent());
          spring->SetWorldPosition(from);
          spring->SetActive(true);
          spring->DestroyAfter(3);
        })
        .Wait(1);
  } else {
    showing.Call([] { PlaySound("ClocheEmpty"); });
  }
  showing.Append(Tween::Scale(panel, 1, 0.15f).SetEase(Ease::kOutBack)).Wait(0.2f).Call([this] {
    ToggleRaidXButtonsActive(true);
  });
  // A find flies into the subtitle, and the total rises when it lands. An empty dish has nothing
  // to add and just fades.
  if (prize > 0)
    showing.Wait(0.3f)
        .Append(Tween::Scale(panel, 0, 0.3f).SetEase(Ease::kInQuad))
        .Join(Tween::MoveWorld(panel, subtitleScale->worldPosition(), 0.3f))
        .Call(this, &LDQRaidScreenMain::RefreshSubtitle);
  else
    showing.Wait(1.7f).Append(Tween::Alpha(panel, 0, 0.3f));
  return showing;
}

void LDQRaidScreenMain::ToggleRaidXButtonsActive(bool on) {
  restaurantContent->RaidRaycaster()->SetBlocksInput(on);
}

void LDQRaidScreenMain::RefreshSubtitle() {
  subtitleLabel->SetText(Format("You stole: {0}", Coins(coinsRaided)));
}

// ---- the end ----

void LDQRaidScreenMain::EndRaid() {
  // Two different sums leave here: the notification carries the plain prizes, the slot's result
  // carries them times the bet. Prizes of 300, 0 and 200 at a bet of 3 give 500 and 1500.
  LDQRaidAttackManager::Instance()->NotifyAPI->Notify(RaidAttackNotifyType::OnRaidSent,
                                                      Json().Set("acornsEarned", coinsRaided));
  LDQManager::Instance()->SetRaidAttackResults(coinsRaided * Bet());
  Json facts = Json::EmptyObject();
  // A dummy rival has no player behind it, so the event goes out without an id.
  if (!opponent.IsDummyAccount()) facts.Set("Raided Opponent ID", opponent.serverId);
  TrackerManager::Instance()->track("Raid Complete", facts);

  for (RaidXSpotButton* const spot : pickedRaidSpots) {
    spot->SetInteractable(false);
    // Lifted dishes stay in view. After picks 2, 0 and 3, dish 1 is the one that shrinks away.
    if (std::ranges::count(chosenRewardIndexes, spot->SpotId) == 0)
      Tween::Scale(spot->object(), 0, 0.15f).SetEase(Ease::kInBack);
  }
}

void LDQRaidScreenMain::ShowResultScreen() {
  rewardMessageCoins->SetText(Coins(coinsRaided));
  rewardMessagePlayer->SetText(Format("coins from {0}", opponent.name));
  HideTopUI();
  HidePickerUI();
  // The flag was set when the raid began and is not worked out from the picks.
  perfectBanner->SetActive(isPerfectRaid);
  Tween::Scale(perfectBanner, 1, kSlide).From(0.f);
  ShowRewardUI(rewardMessageCoins, coinsRaided, 89);
  confetti->SetActive(true);
}

void LDQRaidScreenMain::HideTopUI() {
  // The parts leave one after another, the badge first and the bar last, each waiting for the one
  // before.
  Sequence(this)
      .Append(Tween::AnchoredY(topMultiplierScale, 100, kSlide))
      .Append(Tween::AnchoredY(subtitleScale, 0, kSlide))
      .Append(Tween::AnchoredY(topUIScale, topUIScale->height(), kSlide));
}

void LDQRaidScreenMain::HidePickerUI() {
  Tween::AnchoredY(pickerUIScale, -500, kSlide);
}

}  // namespace Larderlux
