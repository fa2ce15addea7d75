/*
 * Shows the outcome of a challenge and runs the given conclusion once the player has closed it.
 * Setup has to come first: its reward decides between the winning and the losing look, and between
 * a flight of coins and closing at once.
 */
#include "games/trivia/challenge/ChallengeFriendResultPopup.h"

#include "app/econ/CurrencyController.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(ChallengeFriendResultPopup, Component) {
  REQUIRED(text_message, text_reward, button_lose, button_collect, wonLook, lostLook);
  FIELDS(coinsAnim);
}

void ChallengeFriendResultPopup::OnCreated() {
  button_lose->clicked.Add(this, &ChallengeFriendResultPopup::OnClick);
  button_collect->clicked.Add(this, &ChallengeFriendResultPopup::OnClick);
}

void ChallengeFriendResultPopup::Setup(const Decimal& reward, std::string_view message,
                                       Action windowConclusionCallback) {
  playerReward = reward;
  callback_window_conclusion = std::move(windowConclusionCallback);
  text_reward->SetText(ToText(reward));
  text_message->SetText(message);
  // The coins are in the balance already. With 500 there and a reward of 50, the counter starts at
  // 450 and the flight brings it back to 500.
  if (coinsAnim && reward > 0) coinsAnim->Set(CurrencyController::GetBalance() - reward);
  for (SceneObject* const part : {button_collect->object(), wonLook.get()})
    part->SetActive(reward > 0);
  for (SceneObject* const part : {button_lose->object(), lostLook.get()})
    part->SetActive(reward <= 0);
}

void ChallengeFriendResultPopup::OnClick() {
  // A second tap must not start the coins again.
  button_collect->SetInteractable(false);
  if (playerReward <= 0 || !coinsAnim) return OnCoinsAnimFinished();
  coinsAnim->PlayGain(playerReward, {this, &ChallengeFriendResultPopup::OnCoinsAnimFinished},
                      text_reward->object());
}

void ChallengeFriendResultPopup::OnCoinsAnimFinished() {
  // Taken out before the window closes, so it outlives the window's members and can't run twice.
  const Action conclude = std::exchange(callback_window_conclusion, {});
  KVQWindow::CloseWindow(object());
  conclude();
}
