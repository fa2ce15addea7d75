#pragma once
// The way into the store, and back to where the player stood: a window with nothing to see, which
// opens the store when its turn has come and holds the other windows back until he is through. Who
// is out of coins may be shown a sale first.
//
//   WGStoreProxy::Open(TrackerPurchasePoints::OOG_library_book_pack,
//                      {.outOf = CurrencyType::gems, .onClose = {this, &Shop::Return}});

#include "app/due/Price.h"
#include "engine/scene/Component.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <string>

struct StoreVisit {
  CurrencyType outOf = CurrencyType::none;  // what the player lacks for what he was about to buy
  std::string focus;     // title of the category to begin at; who lacks gems begins at theirs
  bool showNext = true;  // before other windows that wait
  // Who lacks coins is offered the starter pack before the store, while it is on.
  bool starterPackFirst = false;
  // Over the window that asks, which stays where it is. Else the store waits until that has closed.
  bool asFlyout = false;
  // A window that gives way instead, and comes back after it with what was to follow it.
  const Component* from = nullptr;
  // Once, however he is through, bought or not, and before the windows that wait; after `from` has
  // been called back. Not when the scene to which it would lead is replaced.
  Action onClose;
};

class WGStoreProxy : public Component {
 public:
  // For who goes there by his own wish. Who can't pay is led there by the next two.
  static void Open(TrackerPurchasePoints point, StoreVisit visit = {});
  // False when the player has less than that: then the store opens for what he lacks.
  static bool Affords(const Price& price, TrackerPurchasePoints point, StoreVisit visit = {});
  // The same, and he pays. Where that has to wait for the deed, ask Affords, and charge the price.
  static bool Charge(const Price& price, TrackerPurchasePoints point, StoreVisit visit = {});

  // For who shows the window by hand, in the same frame.
  void Init(bool outOfCredits, Action onCloseAction);
  void OnCloseCallback(bool purchased, bool forcedClose);

  void OnEnabled() override { StartRoutine(WaitForInit()); }

 private:
  static void Show(const StoreVisit& visit);
  Routine WaitForInit();
  void ShowContent();
  void OnSaleClosed(bool bought);
  void ShowStore();
  void GoBack();
  void Close();

  CurrencyType outOf_ = CurrencyType::none;
  bool asFlyout_ = false;
  TrackerPurchasePoints originalEntryPoint{};
  Action onClose;
};
