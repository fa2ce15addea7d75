/*
 * Points the tutorial at the mega hint button, and a tap on the marker uses the hint and closes
 * the window in one go.
 */
#include "words/hints/tutorials/WGHintMegaDemoPopup.h"

#include "app/behavior/GameplayBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "words/hints/WGMegaHintButton.h"

DESCRIBE(WGHintMegaDemoPopup, WGHintButtonDemoPopup) {}

void WGHintMegaDemoPopup::SetupButton() {
  // Without such a button the target stays null and OnStart closes the window.
  if (auto* const button = Scenes::FindFirst<WGMegaHintButton>())
    targetButtonObject = button->object();
}

void WGHintMegaDemoPopup::OnKeyBoardPress() {
  Gameplay().OnClick_UseMegaHint();
  OnClick_UseHint();  // the board tells nobody of these hints
}
