#pragma once
// This game's popup for a video: it brings spins, or coins by the level of the restaurant.

#include "economy/ads/popups/WGFreeHintPopup.h"
#include "engine/ui/Sprites.h"

namespace Larderlux {

class LDQFreeCoinSpinPopup : public WGFreeHintPopup {
 public:
  Ref<Label> banner_text, reward_text, sorry_message_text;
  Ref<SceneObject> coin_reward_icon, spin_reward_icon, Success_reward_coin, Success_reward_spin;
  Ref<Image> amount_icon;  // beside what was won
  SpriteRef coin_sprite, spin_sprite;

  static bool VideosAreOn();  // and today's are not used up
  static bool GivesCoins();   // they are, and the player has the level for those that pay coins
  static void Open(HeyZapAdTag tag, std::string_view source, CurrencyRewardType currency);

  void SetUp() override;
  void OnVideoResponse(VideoOutcome outcome) override;
  void OnCollectClicked() override;
  void OnDisabled() override;

 protected:
  void UpdateLogic() override;
  Action Payment() override;

 private:
  bool givesSpins() const { return curRewType == CurrencyRewardType::Spin; }

  bool spinsPaid_ = false;  // and not shown yet
};

}  // namespace Larderlux
