/*
 * Stages the parts common to both rival screens: the rival's restaurant, the tutorial hand and the
 * winnings panel. PrepareUI parks the panels below the screen and switches them off, and
 * ShowRewardUI relies on that when it slides them in. The winnings are counted for one spin and
 * multiplied by Bet() on the way, while OnExitScreenClicked takes the panel away and hands control
 * to RaidAttackHost.
 */
#include "games/restaurant/rivals/screens/RivalScreen.h"

#include "economy/ads/AdsUIController.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

namespace Larderlux {

static constexpr float kBelowTheScreen = -400;

// The bet stored in the spin result comes first, because the current SpinBet can be lowered
// between spins; it serves only when there is no result.
int RivalScreen::Bet() {
  const LDQManager& game = *LDQManager::Instance();
  return game.SpinResult ? game.SpinResult->spinBet : game.SpinBet();
}

std::string RivalScreen::Coins(const Decimal& amount) {
  return LDQGameEconHelper::FormatNumberWithLimit(amount, 999'999'999);
}

void RivalScreen::PrepareUI() {
  for (Label* const label : {topMultiplierLabel.get(), multiplierLabel.get()})
    label->SetText(Concat("WIN X", Bet()));
  topMultiplierScale->SetAnchored({0, 100});
  conclusionUIScale->SetAnchored({0, kBelowTheScreen});
  multiplierUIScale->SetAnchored({0, kBelowTheScreen});
  for (SceneObject* const panel : {conclusionUIScale.get(), multiplierUIScale.get(), finale.get()})
    panel->SetActive(false);

  const auto* const ads = AdsUIController::Instance();
  const bool banner = ads && ads->BannerAdsAllowed() && ads->GetBannerAdHeight() > 0;
  adsArea->SetActive(banner);
  aboveAds->Stretch(0, banner ? adsArea->height() : 0, 0, 0);
}

void RivalScreen::Reveal() {
  rootScale->SetActive(true);
  rootScale->GetAbove<OverlayScene>()->HideBelow(true);
}

void RivalScreen::ShowRestaurant(const UserRestaurantProfile& rival) {
  opponent = rival;
  RaidAvatars::Show(*opponentAvatarImage, rival.avatarId);
  // The old restaurant goes first, since the assignment below overwrites the only reference this
  // screen keeps to it.
  if (restaurantContent) restaurantContent->object()->Destroy();
  restaurantContent =
      LDQRestaurantManager::Instance()->ShowRestaurant(rival.level, rival.map, restaurantContainer);
}

void RivalScreen::PointAt(const SceneObject* target) {
  ftuxHandRoot->SetActive(true);
  ftuxHandRoot->SetWorldPosition(target->worldPosition());
  // The pulse loops without end, so a second call has to kill the first one. The scale goes back
  // to 1 because the kill can leave it anywhere up to 1.2, and the new pulse starts from where it
  // stands.
  Tween::KillAll(ftuxTooltip.get());
  ftuxTooltip->SetScale(1);
  Tween::Scale(ftuxTooltip, 1.2f, 1).SetEase(Ease::kInOutSine).SetLoops(-1, Loop::kBackAndForth);
}

void RivalScreen::ShowRewardUI(Label* coinText, const Decimal& coinsForOneSpin,
                               float multiplierHeight) {
  PlaySound("RivalWinnings");
  conclusionUIScale->SetActive(true);
  Tween::AnchoredY(conclusionUIScale, 0, kSlide);
  finale->SetActive(true);
  Tween::Scale(finale, 1, 0.35f).From(0.f).SetEase(Ease::kOutBack).SetDelay(kSlide);
  // A bet of 1 changes nothing in the sum. coinText is not written on this path, so the caller has
  // to have put the one-spin amount there.
  if (Bet() < 2) return;

  // The badge falls into the sum, and multiplies it.
  SceneObject *const badge = multiplierUIScale, *const sum = coinText->object();
  badge->SetActive(true);
  // The badge rises for 0.2 s, becomes a child of the sum, rests 0.6 s and shrinks into it for 0.3
  // s, so the sum swells from 1.1 s. The text changes at 1.2 s, early in the swell; that time is
  // fixed and does not follow kSlide. The total is worked out now, so a later change of bet cannot
  // alter it.
  Sequence(coinText)
      .Append(Tween::AnchoredY(badge, multiplierHeight, kSlide))
      .Call([badge, sum] { badge->SetParent(sum); })
      .Wait(0.6f)
      .Append(Tween::MoveAnchored(badge, {0, -30}, 0.3f))
      .Join(Tween::Scale(badge, 0, 0.3f).SetEase(Ease::kInQuad))
      .Append(Tween::Scale(sum, 1.05f, 0.3f).SetEase(rewardCoinCurve))
      .Insert(1.2f, Tween::Delay(coinText, 0, [coinText, total = coinsForOneSpin * Bet()] {
                coinText->SetText(Coins(total));
                PlaySound("Raid Success");
              }));
}

void RivalScreen::HideRewardUI() {
  // The entrance of the picture may still be waiting or running, and would pull against the
  // shrinking.
  Tween::KillAll(finale.get());
  Tween::Scale(finale, 0, kSlide);
  Tween::AnchoredY(conclusionUIScale, kBelowTheScreen, kSlide);
}

void RivalScreen::OnExitScreenClicked() {
  // Disabled before anything else, so that a second click cannot send BackButtonPressed again.
  buttonRewardNext->SetInteractable(false);
  HideRewardUI();
  RaidAttackHost::Instance()->BackButtonPressed();
}

}  // namespace Larderlux
