/*
 * Shows the configured game name on start in the Label it gets; without a Label nothing happens.
 */
#include "app/behavior/SetTextToGameName.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(SetTextToGameName, Component) {}

void SetTextToGameName::OnStart() {
  if (Label* label = Get<Label>()) label->SetText(App::Configuration()->appConfig->gameName);
}
