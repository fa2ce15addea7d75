/*
 * Shows a result that has already been paid and plays its gains into the counters when the player
 * clicks. ShowResults has to come before OnStart, which uses the amounts to set the counters back.
 * A click starts up to two animations, and the last to finish tells the manager, shows any cards
 * and closes the window.
 */
#include "social/tournaments/TournamentsResultsPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "social/contests/ContestStyle.h"
#include "social/contests/ContestText.h"
#include "social/tournaments/TournamentCards.h"
#include "social/tournaments/TournamentsEconomy.h"
#include "social/tournaments/TournamentsManager.h"
#include "social/tournaments/TournamentsViews.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(TournamentsResultsPopup, Component) {
  REQUIRED(button_continue, button_collect, tier_display, text_rank, text_rank_ordinal,
           text_gemReward, text_coinReward, text_cardReward, giftReward, promotion, demotion,
           victorySystem, coinsAnimControl, gemAnimControl, foodAnimControl);
}

void TournamentsResultsPopup::OnCreated() {
  // Both buttons do the same; ShowResults leaves just one of them visible.
  button_collect->clicked.Add(this, &TournamentsResultsPopup::OnCollectContinueClicked);
  button_continue->clicked.Add(this, &TournamentsResultsPopup::OnCollectContinueClicked);
}

// The counters show what the player had before the prize.
void TournamentsResultsPopup::OnStart() {
  // The prize is already in the balance. With 1200 credits after winning 500, the counter starts
  // at 700 and the animation adds the rest.
  if (coins > 0) coinsAnimControl->Set(App::Player()->credits() - coins);
  if (gemsOrPetFood > 0 && SecondCounter().created())
    SecondCounter().SetStatViewValue(PlayerCurrentGemsOrPetFood() - gemsOrPetFood);
  if (victorySystem->active()) PlaySound("GoalReached");
}

int TournamentsResultsPopup::PlayerCurrentGemsOrPetFood() {
  return ContestStyle::OfThisGame()().paysGems ? App::Player()->gems() : App::Player()->food();
}

// Has to follow the same switch as PlayerCurrentGemsOrPetFood, or one currency's balance would
// appear on the other's counter.
CurrencyCollectAnimationInstantiator& TournamentsResultsPopup::SecondCounter() const {
  return ContestStyle::OfThisGame()().paysGems ? *gemAnimControl : *foodAnimControl;
}

static int CountCards(const Gift& gift) {
  Decimal cards;
  for (const GiftReward& reward : gift) cards += reward.Amount;
  return cards.ToInt();
}

static void ShowGain(Label& text, int amount) {
  text.SetText(Format("+{0}", amount));
  text.object()->parent()->SetActive(amount > 0);
}

void TournamentsResultsPopup::ShowResults(int coinReward, int gemsOrPetFoodReward,
                                          const Gift& gifts, int rankIndex,
                                          int lastTournamentTier) {
  coins = coinReward;
  gemsOrPetFood = gemsOrPetFoodReward;
  giftRewards = gifts;
  // A move up alone does not count as something to collect; it gets the continue button.
  canCollect = coins > 0 || gemsOrPetFood > 0 || !gifts.empty();

  tier_display->RefreshDisplay(lastTournamentTier);
  ContestText::ShowPlace(rankIndex + 1, *text_rank, *text_rank_ordinal);
  ShowGain(*text_cardReward, CountCards(gifts));
  ShowGain(*text_gemReward, gemsOrPetFood);
  ShowGain(*text_coinReward, coins);
  giftReward->parent()->SetActive(canCollect);
  promotion->SetActive(TournamentsEconomy::MovesUp(lastTournamentTier, rankIndex));
  demotion->SetActive(TournamentsEconomy::MovesDown(lastTournamentTier, rankIndex));
  // Reads the promotion object, so that has to be switched first.
  victorySystem->SetActive(canCollect || promotion->active());
  button_collect->object()->SetActive(canCollect);
  button_continue->object()->SetActive(!canCollect);
}

void TournamentsResultsPopup::OnCollectContinueClicked() {
  constexpr float kSecondDelay = 0.9f;
  // A second click would set the count again and start the animations twice.
  button_collect->SetInteractable(false);
  button_continue->SetInteractable(false);
  const bool showsSecond = gemsOrPetFood > 0 && SecondCounter().created();
  // The number of animations to wait for, 0 to 2. It includes the delayed one from the start;
  // otherwise the coins could finish first and close the popup before it had begun.
  counting_ = (coins > 0) + showsSecond;
  // With cards only, or no prize, there is nothing to wait for.
  if (counting_ == 0) return OnCollectAnimsFinished();
  const Action counted(this, [this] {
    if (--counting_ == 0) OnCollectAnimsFinished();
  });
  if (coins > 0) coinsAnimControl->PlayGain(coins, counted, giftReward->parent());
  if (showsSecond)
    After(kSecondDelay, "gems or food",
          [this, counted] { SecondCounter().PlayGain(gemsOrPetFood, counted); });
}

void TournamentsResultsPopup::OnCollectAnimsFinished() {
  // The record goes first, so this result is not shown again.
  if (auto* const tournaments = TournamentsManager::Instance())
    tournaments->HandleTournamentResultsCollected();
  // The exchange empties giftRewards, so the same cards cannot be shown twice.
  if (!giftRewards.empty()) TournamentCards::Provider()()->Show(std::exchange(giftRewards, {}));
  KVQWindow::CloseWindow(object());
}
