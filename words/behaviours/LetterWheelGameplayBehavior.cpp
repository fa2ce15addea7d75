#include "words/behaviours/LetterWheelGameplayBehavior.h"

#include "app/App.h"
#include "app/behavior/Translation.h"
#include "app/player/Player.h"
#include "engine/scene/SceneObject.h"
#include "ui/themes/ScreenOverlay.h"
#include "words/board/WordRegion.h"
#include "words/hints/HintMegaController.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/WGHintButtonDemoPopup.h"
#include "words/hints/WGHintPickerDemoPopup.h"

// Whatever hint the player took: the demonstration of hints is over.
static void EndHintDemo(const GameplayBehavior& puzzle) {
  WordRegion* const board = WordRegion::instance();
  if (board && puzzle.DemoPopupEnabled()) board->OnHintDemoDisable();
}

void LetterWheelGameplayBehavior::OnClick_UseHint() {
  if (WordRegion* const board = WordRegion::instance())
    board->HintClick(WGHintButtonDemoPopup::IsShowing(), nullptr, nullptr, false);
  EndHintDemo(*this);
}

void LetterWheelGameplayBehavior::OnClick_UsePickerHint() {
  if (auto* const picker = HintPickerController::Instance())
    picker->OnPickButton(WGHintPickerDemoPopup::IsShowing());
  EndHintDemo(*this);
}
