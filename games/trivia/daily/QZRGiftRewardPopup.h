#pragma once
// The trivia game's gift box. After its coins and cards it offers one video: for one more card, or
// for the coins once more.

#include "features/gifts/GiftRewardUI.h"
#include "features/gifts/WGGiftRewardPopup.h"

#include <optional>

class PanelryNetworkedButton;
enum class VideoOutcome;

class QZRGiftRewardUI : public GiftRewardUI {
 public:
  SceneObject *expertCardMoldkit = nullptr, *coinBagMoldkit = nullptr;

  GiftRewardRevealInfo AddCoinReward(const GiftRewardUIParams& param);
  GiftRewardRevealInfo AddExpertReward(const GiftRewardUIParams& param);
  void RevealOneMore(const GiftRewardUIParams& param);

 protected:
  std::vector<GiftRewardRevealInfo> CreateRewardReveals(
      const std::vector<GiftRewardUIParams>& params) override;
};

class QZRGiftRewardPopup : public WGGiftRewardPopup {
 public:
  // As the next window. When it has closed the player hears of an expert whom it made ready; then
  // `back` runs.
  static QZRGiftRewardPopup* Show(const Gift& gift, GiftRewardSource source, Action back = {});
  // The same with the box that the source holds.
  static QZRGiftRewardPopup* Offer(GiftRewardSource source, Action back = {});

  Ref<PanelryNetworkedButton> doubleCoinButton, extraExpertButton;
  Ref<Button> noThanksButton;
  Ref<Label> noThanksButtonText;

  void SetGiftRevealedState();
  void ExtraExpertClicked(bool /*connected*/) { OnOfferClicked(false); }
  void DoubleCoinClicked(bool /*connected*/) { OnOfferClicked(true); }
  void ShowVideoAd(bool isBonusCoinVideo);
  void OnRewardedVideoLoaded(bool success);

  void Close() override;

 protected:
  void SetupRewards(const Gift& rewards, GiftRewardSource rewardSource,
                    bool postCollectLogic) override;

 private:
  // What a video has paid.
  static GiftRewardUIParams PayExtra(GiftRewardSource source, std::optional<Decimal> coins);

  void HideOffers();
  void OnOfferClicked(bool isBonusCoinVideo);
  void WaitForVideo();
  void OnVideoResponse(VideoOutcome outcome, const GiftRewardUIParams& extra);
  Routine WaitThenClose();

  Decimal coinRewardAmount;
  bool dailyBonus = false;  // but not the first
  GiftRewardSource currentRewardSource{};
};
