#pragma once
// Offers coins for a video, as often as the player likes, shows it, and tells why there is none.
// The coins are his as soon as the video has ended. Whoever opens it says where he came from:
//
//   if (auto* popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>())
//     popup->InitWithTag(HeyZapAdTag::rewarded_popup_button, Events::AD_SEEN_REW_VID_BUTTON,
//                        CurrencyRewardType::Coins);

#include "economy/ads/RewardedVideo.h"
#include "economy/ads/popups/VideoRewardView.h"

class PanelryNetworkedButton;
struct PurchaseResult;

class WGFreeHintPopup : public VideoRewardView {
 public:
  // ---- the offer ----
  Ref<SceneObject> group_start;
  Ref<Label> desc_text, freeCoinButtonText;
  Ref<Line> strikeoutLine;    // optional; fills desc_text
  Ref<SceneObject> pet_icon;  // optional
  Ref<PanelryNetworkedButton> Button_FreeHint;
  Ref<Button> Button_Close_FreeHint;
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

  HeyZapAdTag initTag = HeyZapAdTag::unknown, currTag = HeyZapAdTag::unknown;
  std::string initFreeCointEvent{kNoSource}, currFreeCoinEvent{kNoSource};

 private:
  static constexpr std::string_view kNoSource = "un-initialized";

  void WaitUntilSeen();
  void SetStrikeOutLinePos(std::string_view struck);
  void ShowSorry(std::string_view banner, std::string_view message, std::string_view button);
  void OnWatchAnotherClick(bool connected);
  void OnGalaRewardButtonClicked();
  void OnSubscriptionPurchaseAttempt(const PurchaseResult&) { UpdateGoldenGalaOverlay(); }

  bool waitsForVideo_ = false;  // a request found none
  bool toldOffline_ = false;
  bool onDetour_ = false;  // closed for another flyout, and kept
};
