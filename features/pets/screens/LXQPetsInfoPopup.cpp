#include "features/pets/screens/LXQPetsInfoPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/pets/LXQPetsRecords.h"
#include "ui/windows/KVQWindow.h"

using This = LXQPetsInfoPopup;
static const auto described = Describe<This, Component>("LXQPetsInfoPopup")
                                  .Required("description_4", &This::description_4)
                                  .Required("closeButton", &This::closeButton)
                                  .Function("Close", &This::Close);

void This::OnStart() {
  closeButton->clicked.Add(this, &This::Close);
  description_4->SetText(Format(
      Localization::Localize("lxqpets_info_desc_4", "• Each food feeds all pets for {0} hours."),
      LXQPetsEcon::FedDurationHours()));
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
