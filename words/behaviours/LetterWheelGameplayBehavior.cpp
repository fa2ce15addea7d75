/*
 * Passes taps on the hint buttons to the board or to the controller of that hint, then ends a
 * demonstration that may be running. The board, the controllers and the overlay are looked up at
 * each call and may be absent, in which case that step is skipped.
 */
#include "words/behaviours/LetterWheelGameplayBehavior.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "ui/themes/ScreenOverlay.h"
#include "words/board/WordRegion.h"
#include "words/hints/HintPickerController.h"
#include "words/hints/WGMegaHintController.h"
#include "words/hints/tutorials/WGHintPickerDemoPopup.h"

// The hint that a demonstration teaches is free. Whatever hint was taken, it ends the
// demonstration.
static void EndHintDemo() {
  if (WordRegion* const board = WordRegion::instance()) board->OnHintDemoDisable();
}

void LetterWheelGameplayBehavior::OnClick_UseHint() {
  if (WordRegion* const board = WordRegion::instance())
    board->HintClick(WGHintButtonDemoPopup::IsShowing(), nullptr, nullptr, false);
  if (DemoPopupEnabled()) EndHintDemo();
}

void LetterWheelGameplayBehavior::OnClick_UsePickerHint() {
  if (auto* const picker = HintPickerController::Instance())
    picker->OnHintPickButtonClicked(WGHintPickerDemoPopup::IsShowing());
  if (DemoPopupEnabled()) EndHintDemo();
}

void LetterWheelGameplayBehavior::OnClick_UseMegaHint() {
  if (auto* const hint = WGMegaHintController::Instance()) hint->OnMegaHintPressed(true);
  // Unlike the other two hints, this does not ask DemoPopupEnabled.
  EndHintDemo();
  // The board is free to hint again unless the reveal has begun, which takes a while.
  const WordRegion* const board = WordRegion::instance();
  ScreenOverlay* const overlay = ScreenOverlay::Instance();
  if (overlay && board && !board->canHint) overlay->ToggleDarkener(true, false, 0.4f);
  App::Player()->properties->Save(true);
}

bool LetterWheelGameplayBehavior::IsPickerHintActivated() const {
  return HintPickerController::IsPickingHint;
}

std::string LetterWheelGameplayBehavior::StoreBonusAmountText(const Decimal& bonus) const {
  // The bonus is a fraction: 0.25 becomes 25 and, with the English text, "25% FREE".
  return Format(Localization::Localize("#_pct_free_upper", "{0}% FREE"), (bonus * 100).Round());
}

std::string LetterWheelGameplayBehavior::GetExtraReqWordsInfo() const {
  const WordRegion* const board = WordRegion::instance();
  return board ? board->Debug_GetExtraRequiredWordsInfo() : "";
}
