#pragma once
// The free-coins popup of games that also give gems for a video. Such a game has a
// "Windows/WGFreeHintPopup@GAME.xml" that uses "economy/ads/gemsPopup", and says how many in its
// MetaGameBehavior::RewardedVideoGemReward.

#include "economy/ads/popups/WGFreeHintPopup.h"
#include "engine/ui/Sprites.h"

class GemsCollectAnimationInstantiator;

class WGRewardedVideoPopup : public WGFreeHintPopup {
 public:
  Ref<GemsCollectAnimationInstantiator> myCollect;  // none: collecting closes the popup
  SpriteRef freeCoinSprite, freeGemSprite, collectCoinIcon, collectGemIcon;
  Ref<Image> freeCurrencyImage, collectCurrencyImage;  // of the offer, and of the reward
  Ref<Label> bannerText;
  Ref<SceneObject> lowGemPopup, regularPromptPopup;  // one of them stands in the offer
  Ref<PanelryNetworkedButton> lowGemWatchButton;
  Ref<Button> lowGemCloseButton;

  // Turns it to gems; `lowGems`: with the words for a player who is running out of them.
  void InitAsLowGems(bool lowGems);

  void SetUp() override;
  void OnVideoResponse(VideoOutcome outcome) override;
  void OnCollectClicked() override;
  void CloseSorry() override { SetUp(); }
  void OnDisabled() override;

 protected:
  void UpdateLogic() override;
  Action Payment() override;

 private:
  bool givesCoins() const { return curRewType == CurrencyRewardType::Coins; }
  void SetUpGems();

  bool isLowGems = false;
};
