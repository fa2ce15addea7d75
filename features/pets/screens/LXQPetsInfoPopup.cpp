/*
 * Fills in the one line of the explanation that depends on a setting, the hours a feeding lasts,
 * and connects the close button; with 8 hours it ends in "for 8 hours."
 */
#include "features/pets/screens/LXQPetsInfoPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/pets/LXQPetsRecords.h"

DESCRIBE(LXQPetsInfoPopup, Popup) {
  REQUIRED(description_4, closeButton);
}

void LXQPetsInfoPopup::OnStart() {
  closeButton->clicked.Add(this, &LXQPetsInfoPopup::Close);
  description_4->SetText(Format(
      Localization::Localize("lxqpets_info_desc_4", "• Each food feeds all pets for {0} hours."),
      LXQPetsEcon::Get().FedDurationHours));
}
