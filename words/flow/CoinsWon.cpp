/*
 * Works back from the balance to the count before the win: with 30 won and 130 on the balance, the
 * counter runs from 100 to 130.
 */
#include "words/flow/CoinsWon.h"

#include "app/econ/CurrencyController.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "words/flow/MainController.h"

void ShowCoinsWon(const Decimal& coins, SceneObject* from) {
  const MainController* const level = MainController::instance();
  auto* const flight = level ? level->coinStatViewAnim() : nullptr;
  const Decimal balance = CurrencyController::GetBalance();
  if (flight && coins > 0) flight->Play(balance - coins, balance, from, true);
}
