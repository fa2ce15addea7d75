#include "games/trivia/challenge/ChallengeFriendResultPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/KVQWindow.h"

using This = ChallengeFriendResultPopup;
static const auto described = Describe<This, Component>("ChallengeFriendResultPopup")
                                  .Required("text_message", &This::text_message)
                                  .Required("text_reward", &This::text_reward)
                                  .Required("button_lose", &This::button_lose)
                                  .Required("button_collect", &This::button_collect)
                                  .Field("coinsAnim", &This::coinsAnim)
                                  .Required("wonLook", &This::wonLook)
                                  .Required("lostLook", &This::lostLook);

void This::OnCreated() {
  button_lose->clicked.Add(this, &This::OnClick);
  button_collect->clicked.Add(this, &This::OnClick);
}

void This::Setup(const Decimal& reward, std::string_view message, Action windowConclusionCallback) {
  playerReward = reward;
  callback_window_conclusion = std::move(windowConclusionCallback);
  text_reward->SetText(ToText(reward));
  text_message->SetText(message);
  for (SceneObject* const part : {button_collect->object(), wonLook.get()})
    part->SetActive(reward > 0);
  for (SceneObject* const part : {button_lose->object(), lostLook.get()})
    part->SetActive(reward <= 0);
}

void This::OnClick() {
  button_collect->SetInteractable(false);
  if (playerReward <= 0 || !coinsAnim) return OnCoinsAnimFinished();
  const Decimal coins = App::Player()->credits();
  coinsAnim->OnCompleteCallback = Action(this, &This::OnCoinsAnimFinished);
  coinsAnim->SetCoinStartPosition(text_reward->object()->worldPosition());
  coinsAnim->Play(coins - playerReward, coins);
}

void This::OnCoinsAnimFinished() {
  const Action conclude = std::exchange(callback_window_conclusion, {});
  KVQWindow::CloseWindow(object());
  conclude();
}
