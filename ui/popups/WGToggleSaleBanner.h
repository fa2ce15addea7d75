#pragma once
// Shows its object only while there is a sale. Offers register themselves in Sales.

#include "app/Steps.h"
#include "engine/scene/Component.h"

class WGToggleSaleBanner : public Component {
 public:
  // Each sets the answer to true while it is on.
  static inline Lasting<Steps<bool&>> Sales;

  void UpdateDisplay();

  void OnEnabled() override;

 private:
  static bool ShouldShowBanner();

  Ref<FadeGroup> cg;
};
