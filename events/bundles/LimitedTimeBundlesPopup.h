#pragma once
// The window of the limited-time bundles: their header and cards. After a purchase it lets the
// goods fly into its counters and leaves; it also leaves when the offer ends.

#include "ui/windows/Popup.h"

class LimitedTimeBundlesHeader;
class LimitedTimeBundlesPackDisplayManager;
struct PurchaseModel;
struct PurchaseResult;

class LimitedTimeBundlesPopup : public Popup {
 public:
  Ref<LimitedTimeBundlesHeader> bundles_header;
  Ref<SceneObject> xfm_pack_container;
  Ref<LimitedTimeBundlesPackDisplayManager> pack_display_manager;
  Ref<Button> button_close;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> foodAnimControl, gemCurrencyAnimControl,
      goldenCurrencyAnimControl, diceAnimControl;
  Action OnAnimationsComplete;  // runs once

  void OnPurchaseFinished(const PurchaseResult& result);  // of one of its cards
  void CloseWindow() { Close(); }

  void OnEnabled() override;
  void OnStart() override;

 private:
  void CloseIfOver();
  void OnCloseClicked();
  void DisplayPurchaseSuccess(const PurchaseModel& purchase);
  void OnAnimFinished();

  bool bought_ = false;
  int counting_ = 0;  // the counters that a purchase still has to reach
};
