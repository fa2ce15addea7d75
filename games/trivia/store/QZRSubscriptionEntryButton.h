#pragma once
// The lobby's ways to buy: the entry of the ticket, and the mark on buttons that open the store.

#include "ui/stage/StageEntry.h"

class PanelryNetworkedButton;

class QZRSubscriptionEntryButton : public EntrySource {
 public:
  Ref<PanelryNetworkedButton> targetButton;

  EntryState State() const override;
  void onClickButton(bool connected);

  void OnCreated() override;
};

// Beside a Button: tells tracking that the store was opened from the lobby.
class QZRPurchasePointTracker : public Component {
 public:
  void OnClick();

  void OnEnabled() override;
};
