#pragma once
// Marks a button as a place from which players come to buy: after a click, purchases are tracked as
// started there. Put on buttons in templates.

#include "engine/scene/Component.h"
#include "net/tracking/TrackerPurchasePoints.h"

class PurchasePointTracker : public Component {
 public:
  TrackerPurchasePoints currentPoint{};

  void OnCreated() override;
  void OnClick() { PurchasePoint::current = currentPoint; }
};
