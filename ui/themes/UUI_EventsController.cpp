/*
 * Switches touch input through the single controller and does nothing while there is none. The
 * controller survives scene changes, so its listener can turn touches on again after each load,
 * even if the last scene left them off.
 */
#include "ui/themes/UUI_EventsController.h"

#include "app/SceneManagers.h"
#include "engine/ui/touch/Input.h"

DESCRIBE(UUI_EventsController, Component) {}
static const SceneManager<UUI_EventsController> uuiEventsManager(kAllGames, "UUI_EventsController",
                                                                 SceneType::Bootstrap, -50);

void UUI_EventsController::InitKestrelSingleton() {
  object()->Survive();
  DisallowInputMultiTouch();
  Scenes::loaded.Add(this, [](Scene*, LoadKind) { EnableInputs(); });
}

void UUI_EventsController::EnableInputs() {
  if (auto* controller = Instance()) Input::SwitchOn(controller);
}

void UUI_EventsController::DisableInputs() {
  if (auto* controller = Instance()) Input::SwitchOff(controller);
}

void UUI_EventsController::DisallowInputMultiTouch() {
  Input::SetSeveralFingers(false);
}
