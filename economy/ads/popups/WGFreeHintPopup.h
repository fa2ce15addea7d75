#pragma once
// Offers coins for a video, as often as the player likes. They are the player's as soon as the
// video has ended; collecting only shows them. Whoever opens it says where the player came from:
//
//   if (auto* popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>())
//     popup->InitWithTag(HeyZapAdTag::rewarded_popup_button, Events::AD_SEEN_REW_VID_BUTTON,
//                        CurrencyRewardType::Coins);

#include "economy/ads/RewardedVideo.h"
#include "economy/ads/popups/VideoReward.h"
#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
class PurchaseExtra;
struct PurchaseModel;
struct PurchaseResult;

class WGFreeHintPopup : public Component {
 public:
  // ---- the offer ----
  Ref<SceneObject> group_start;
  Ref<Label> desc_text, freeCoinButtonText;
  Ref<Line> strikeoutLine;    // optional; fills desc_text
  Ref<SceneObject> pet_icon;  // optional
  Ref<PanelryNetworkedButton> Button_FreeHint;
  Ref<Button> Button_Close_FreeHint;
  // ---- the reward ----
  Ref<SceneObject> group_success, regularRewardGroup;
  Ref<Label> coin_amount, message_thankYou;
  bool hideTextWhileCollecting = false;
  Ref<Button> Button_CollectHint;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // none: collecting closes the popup
  // The coins fly from the first, which is moved to one of the others.
  Ref<SceneObject> coinSource, midCoinTransform, leftCoinTransform, rightCoinTransform;
  // ---- the same during a gala; optional ----
  Ref<SceneObject> galaRewardGroup, galaRewardOverlay;
  Ref<Label> gala_regular_coin_amount, gala_bonus_coin_amount;
  Ref<Button> Button_GalaReward;
  // ---- why there is none ----
  Ref<SceneObject> group_sorry;
  Ref<Label> sorry_banner_text, sorry_message, sorry_button_text;
  Ref<PanelryNetworkedButton> Button_WatchAnother;
  Ref<Button> Button_Close_Sorry;

  Action OnClose;  // once
  // Set by the daily bonus: the next popup that comes by itself offers more.
  static bool& dailyCollected;

  // `source` names the reward for tracking. Only WGRewardedVideoPopup gives anything but coins.
  virtual void InitWithTag(HeyZapAdTag tag, std::string_view source, CurrencyRewardType currency);
  virtual void SetUp();  // offers the next video
  void OnFreeHintClick(bool connected);
  virtual void OnVideoResponse(VideoOutcome outcome);
  virtual void OnCollectClicked();
  virtual void CloseSorry() { ShowOffer(); }
  virtual void Close(bool keep);
  void UpdateGoldenGalaOverlay();
  bool isMinigameWindow() const;

  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void OnDisabled() override;

 protected:
  virtual void UpdateLogic();  // once a second
  virtual Action Payment();    // of what is offered now

  void ShowView(const SceneObject* view);
  void ShowOffer();
  // Takes the better offer that follows a daily bonus, if it is due; else the usual one.
  bool TakeDailyOffer(bool better);
  // With `before` struck out in front of the amount, when the two differ.
  void Explain(const std::string& format, const Decimal& before, const Decimal& amount);
  void ShowButtonText(std::string_view offer, std::string_view untilNext);

  CurrencyRewardType curRewType = CurrencyRewardType::Coins;
  Decimal reward, petsReward;
  HeyZapAdTag initTag = HeyZapAdTag::unknown, currTag = HeyZapAdTag::unknown;
  std::string initFreeCointEvent{kNoSource}, currFreeCoinEvent{kNoSource};

 private:
  static constexpr std::string_view kNoSource = "un-initialized";

  void SetStrikeOutLinePos(std::string_view struck);
  void ShowSorry(std::string_view banner, std::string_view message, std::string_view button);
  void OnWatchAnotherClick(bool connected);
  void MoveCoinSource(const SceneObject* marker) const;
  void SetupGalaRewards(const Decimal& bonus);
  void OnGalaRewardButtonClicked();
  void OnSubscriptionPurchaseAttempt(const PurchaseResult&) { UpdateGoldenGalaOverlay(); }
  void PlayGalaCoinAnim();

  static Json ShareForTicket(const PurchaseModel& purchase);
  static void PayWithTicket(const Json& share);
  static const PurchaseExtra galaShare_;

  Decimal galaPaid_;            // with the last video
  Json missedGala_;             // the gala's share of it, while the player has no ticket
  bool waitsForVideo_ = false;  // a request found none
  bool toldOffline_ = false;
  bool onDetour_ = false;  // closed for another flyout, and kept
};
