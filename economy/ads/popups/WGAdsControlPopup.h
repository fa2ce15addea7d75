#pragma once
// The ways out of ads: a series of videos for a day without them, or a pack that ends them for
// good. It also leads to the store and the golden ticket. Whoever opens it says from where:
//
//   WGAdsControlPopup::Open(HeyZapAdTag::qzr_question_complete);

#include "economy/ads/RewardedVideo.h"
#include "economy/purchases/PurchaseResult.h"
#include "ui/windows/Popup.h"

#include <optional>

class WGAdsControlPopup : public Popup {
 public:
  Ref<SceneObject> main_group, sorry_group, unavailable_group;  // one at a time
  // ---- videos ----
  Ref<PanelryNetworkedButton> watchButton, watchAnotherButton;
  Ref<SceneObject> timerGroup;  // only while a time without ads runs
  Ref<Label> xHoursNoAds, watchButtonText, noAdsTimer;
  Ref<Label> watchButtonText2ndLine;  // optional
  Ref<SceneObject> seriesMarks;       // optional; a child for each video, pale until it is seen
  // ---- the pack; all optional ----
  Ref<SceneObject> noAdsGroup;
  Ref<PanelryNetworkedButton> purchaseButton;
  Ref<Label> xMonthNoAds, noAdsButtonTextTop, noAdsButtonPriceText;
  Ref<Image> packIcon;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> gemAnimControl, spinAnimControl;

  Action Action_OnClose;  // once; a message in between only delays it

  static WGAdsControlPopup* Open(HeyZapAdTag tag, bool showNext = false);
  WGAdsControlPopup* InitEntryTag(HeyZapAdTag tag);

  void OnClick_WatchVideo();
  void OnClick_WatchAnotherVideo();
  void OnClick_NoAds(bool connected);
  void OnClick_Store();
  void ActivateMainGroup() { ShowView(main_group); }
  void ActivateSorryGroup() { ShowView(sorry_group); }
  void ActivateUnavailableGroup() { ShowView(unavailable_group); }
  void DoOnCloseAction();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void FetchNoAdsPackage();
  void ShowView(const SceneObject* view);
  void UpdateUI();
  void ShowSeries();
  void ShowPack();
  void FrameSkip_UpdateLogic();
  void SetSubscriptionEntryPoint() const;

  void OnVideoResponse(VideoOutcome outcome);
  void ShowNoVideo();
  void OnPurchaseCompleted(const PurchaseModel& purchase);
  void OnPurchaseNoAdsPackSuccess(const PurchaseModel& purchase);
  void OnPurchaseNoAdsPackFailed(const PurchaseResult& result);
  void OnCoinAnimFinished() { Close(); }

  HeyZapAdTag initTag = HeyZapAdTag::unknown;
  TrackerPurchasePoints currentEntryPoint = TrackerPurchasePoints::Unknown;
  std::optional<PurchaseModel> noAdsPackage;  // none where the game sells none
};
