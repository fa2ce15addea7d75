/*
 * Switches an event window between its rule and its prize, and flies the amount to a counter
 * before it goes on.
 */
#include "events/frame/goal/PrizePopup.h"

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "ui/audio/Play.h"

DESCRIBE(PrizePopup, EventPopup) {}

void PrizePopup::ShowPrizeFace(bool prize) {
  window().Hold(prize);
  window().closeButton->object()->SetActive(!prize);
  object()->Find("Card/Victory")->SetActive(prize);
  if (prize) PlaySound("GoalReached");
}

void PrizePopup::FlyPrize(Button& button, Counter& counter, int amount, Action then) {
  if (!button.interactable()) return;
  button.SetInteractable(false);
  if (!then) then = {this, &PrizePopup::Close};
  SceneObject* const prize = object()->FindBelow("Prize");
  const bool shown = prize && prize->activeInTree();
  // The flight starts at the prize if that can be seen, else at the button. With nothing to fly,
  // `then` runs at once.
  amount > 0 ? counter.PlayGain(amount, then, shown ? prize : button.object()) : then();
}
