#pragma once
// The way into the store: a window with nothing to see, which opens the store when its turn has
// come and holds the other windows back until the store closes. A player who is out of coins may be
// shown a sale first.
//
//   WGStoreProxy::Open(TrackerPurchasePoints::OOG_library_book_pack,
//                      {.focus = GameStoreUI::GemsTitle(), .onClose = {this, &Shop::Return}});

#include "engine/scene/Component.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <string>

struct StoreVisit {
  std::string focus;  // title of the category to begin at
  bool outOfCoins = false;
  bool showNext = false;  // before other windows that wait
  Action onClose;         // not when a change of scene closes it
};

class WGStoreProxy : public Component {
 public:
  static void Open(TrackerPurchasePoints point, const StoreVisit& visit = {});

  // For who shows the window by hand, in the same frame.
  void Init(bool outOfCredits, Action onCloseAction);
  void OnCloseCallback(bool purchased, bool forcedClose);

  void OnEnabled() override { StartRoutine(WaitForInit()); }

 private:
  Routine WaitForInit();
  void ShowContent();
  void OnSaleClosed(bool bought);
  void ShowStore();

  bool oocFlow = false;
  TrackerPurchasePoints originalEntryPoint{};
  Action onClose;
};
