/*
 * Fills the popup from Prefs and GameEcon each time it is enabled, and pays from the same state.
 * UpdateUI decides whether the reward is due and remembers its size in curr_reward, which
 * OnClick_Collect later pays out. The coin animation ends the round by calling UpdateUI again.
 */
#include "words/extra/WGExtraWordsPopup.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/meters/ExtraProgress.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"
#include "words/extra/ExtraWordsAnimationControl.h"
#include "words/extra/WGExtraWordsInfoPopup.h"
#include "words/flow/MainController.h"

DESCRIBE(WGExtraWordsPopup, Component) {
  REQUIRED(button_info, button_close, button_collect, rewardAmount, text_progress, coinsAnim,
           progress, idleAnimation, collectAnimation);
  FIELDS(collectable_objects, uncollectable_objects);
}

void WGExtraWordsPopup::OnCreated() {
  button_collect->clicked.Add(this, &WGExtraWordsPopup::OnClick_Collect);
  button_info->clicked.Add(this, &WGExtraWordsPopup::OnClick_Info);
  button_close->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
}

void WGExtraWordsPopup::UpdateUI() {
  const GameEcon& econ = *App::getGameEcon();
  const int found = Prefs::extraProgress, target = econ.ExtraWordsTarget();
  const bool collectable = found >= target;
  curr_reward = econ.ExtraWordsReward;
  button_collect->SetInteractable(true);
  rewardAmount->SetText(AmountText(curr_reward));
  progress->target = static_cast<float>(target);
  progress->SetCurrent(static_cast<float>(found));
  // Words beyond the target are shown as they are: 12 found for a target of 10 reads "12/10".
  text_progress->SetText(Concat(found, "/", target));
  for (SceneObject* const shown : collectable_objects) shown->SetActive(collectable);
  for (SceneObject* const shown : uncollectable_objects) shown->SetActive(!collectable);

  if (collectable)
    collectAnimation->object()->parent()->SetActive(true);
  else
    collectAnimation->StopAnimation();
  // A fade from an earlier call may still be running. Unless it is ended first, two tweens would
  // set the same alpha.
  Tween::KillAll(idleAnimation);
  Tween::Alpha(idleAnimation, collectable ? 0 : 1, 0.3f);
}

// Without a MainController nothing is paid, because the progress could not be lowered for it. The
// button goes dead before anything else, so a second tap during the flight of the coins finds it
// off; UpdateUI turns it on again.
void WGExtraWordsPopup::OnClick_Collect() {
  MainController* const flow = MainController::instance();
  if (!flow || Prefs::extraProgress < App::getGameEcon()->ExtraWordsTarget()) return;
  button_collect->SetInteractable(false);
  flow->UpdateExtraWordProgress();
  const Ledger::Once once(Ledger::Earned("extra words"));
  Winnings::MarkHad("extra words");
  Rewards::Give("credits", curr_reward, {"Extra Words"});
  coinsAnim->PlayGain(curr_reward, {this, &WGExtraWordsPopup::UpdateUI});
}

void WGExtraWordsPopup::OnClick_Info() {
  // Queue the explanation first, then close this window, so that the explanation is next in line.
  // The action captures nothing, since this popup has been closed by the time it runs.
  WGExtraWordsInfoPopup::Open([] { MetaGame().ShowNext<WGExtraWordsPopup>(); });
  KVQWindow::CloseWindow(object());
}
