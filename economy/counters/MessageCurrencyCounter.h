#pragma once
// Lets a message popup show a gift of gems or food: it stands beside the collect animation of that
// currency on the popup's template.

#include "ui/popups/WGMessagePopup.h"

class MessageCurrencyCounter : public MessageCounter {
 public:
  std::string currency;  // "gems", "pets_food"

  std::string_view collectType() const override { return currency; }
  void Collect(const Decimal& amount, Action then) override;
};
