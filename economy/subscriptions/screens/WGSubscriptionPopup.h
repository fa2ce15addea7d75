#pragma once
// The window of a ticket. It offers one that the player lacks; for one that is held it hands out
// the day's reward, or counts down to the next. All state is WGSubscriptionManager's.
//
//   WGSubscriptionPopup::Offer(TrackerPurchasePoints::GT_Mystery_Gift_Popup, {.showNext = true});
//
// Games with other tickets derive from it.

#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/ui/Sprites.h"
#include "ui/windows/Popup.h"

#include <vector>

class WGMessagePopup;

struct TicketVisit {
  SubScriptionType ticket = SubScriptionType::GOLDEN_TICKET;
  bool showNext = false;  // before other windows that wait
  Action onClose;
};

class WGSubscriptionPopup : public Popup {
 public:
  using collectResultStatus = WGSubscriptionManager::collectResultStatus;

  SpriteRef goldenTicket, silverTicket;
  Ref<WGMessagePopup> localMessagePopup;
  // ---- the golden offer ----
  Ref<SceneObject> goldenTicketPromoObject, goldenTicketValueTagObject,
      goldenTicketTrialDescsObject;
  Ref<Label> goldenTicketPromoPurchaseCostText, goldenTicketPromoTrialText1,
      goldenTicketPromoTrialText2, goldenTicketSecondaryDescText, goldenTicketPromoDailyCoins,
      goldenTicketPromoAppleMulti, goldenTicketPromoValueText;
  Ref<PanelryNetworkedButton> goldenTicketPromoPurchaseButton;
  Ref<Button> goldenTicketPromoCloseButton, goldenTicketPrivacyPolicy, goldenTicketTermsOfUse;
  // ---- the silver offer; its last three buttons are optional ----
  Ref<SceneObject> silverTicketPromoObject, silverTicketValueTagObject,
      silverTicketTrialDescsObject, appleRewardGroup, bonusGrid;
  Ref<Label> silverTicketPromoPurchaseCostText, silverTicketPromoTrialText1,
      silverTicketPromoTrialText2, silverTicketSecondaryDescText, silverTicketPromoDailyCoins,
      silverTicketPromoAppleMulti, silverTicketPromoValueText, promoDescText;
  Ref<PanelryNetworkedButton> silverTicketPromoPurchaseButton;
  Ref<Button> silverTicketPromoCloseButton, silverTicketPrivacyPolicy, silverTicketTermsOfUse;
  // ---- the day's reward ----
  Ref<SceneObject> collectObject;
  Ref<Label> coinCollectAmountText;
  Ref<PanelryNetworkedButton> collectButton;
  Ref<GridCoinCollectAnimationInstantiator> collectCoinCollector;
  Ref<Image> collectImage;
  // ---- the wait for the next ----
  Ref<SceneObject> statusObject;
  Ref<Label> statusText, statusCoinTimer;
  Ref<Button> statusInfoButton;
  Ref<Image> statusImage;
  // ---- how it works ----
  Ref<SceneObject> infoObject;
  Ref<Button> infoCloseButton;
  std::vector<Ref<Label>> infoLines;  // four
  Ref<Image> infoImage;

  // For whoever opens it, in the same frame.
  SubScriptionType subPackage = SubScriptionType::GOLDEN_TICKET;
  bool forcePromo = false;  // the offer, also of a ticket that is held
  Action onCloseAction;     // once; not when a change of scene takes the window away

  // `point` is tracked with the purchase.
  static WGSubscriptionPopup* Offer(TrackerPurchasePoints point, const TicketVisit& visit = {});
  static WGSubscriptionPopup* Show(const TicketVisit& visit);  // with the point that is set

  virtual void Init();  // chooses the view
  void tryClickPurchase(bool connected) { tryClickPurchase(connected, subPackage); }
  void tryClickPurchase(bool connected, SubScriptionType ticket);
  void DoCollect(bool connected);
  void CloseInfo();
  void ClickPrivacyPolicy();
  void ClickTermsOfUse();
  void ClosePopup() { Close(); }

  void OnCreated() override;
  void OnStart() override { Init(); }
  void OnDisabled() override;

 protected:
  virtual void InitPromoPopup();
  void InitCollectPopup();
  virtual void CollectAttemptResult(bool result, collectResultStatus status);
  virtual void InitStatusPopup();
  virtual void InitInfoPopup();

  void ShowView(SceneObject* view);  // and no other
  void ShowPurchaseFailed(std::string_view title, std::string_view message);
  void ShowInternetRequired(bool shouldReturn);
  std::string DailyAmount() const;
  static std::string WhatItDoubles();  // "double Golden Apples"

  Ref<SceneObject> promoObject;  // that of subPackage

 private:
  bool golden() const { return subPackage == SubScriptionType::GOLDEN_TICKET; }
  void ShowBenefits();
  void ShowTerms();
  void AllowBuying(bool allowed);
  void OnPurchaseAttemptResult(const PurchaseResult& result);
  WGMessagePopup& ShowMessage();
  Routine AwaitChange();
  Routine CountDown();

  RoutineHandle lookout_;  // of the view shown, for when another one is due
  bool shown_ = false;     // a view, before this one
};
