/*
 * Fits the shared hint lesson to the letter-tile game: it names the last free level, supplies the
 * button to point at, and leaves through OnClick_UseHint once a hint is used or when there is no
 * level to play.
 */
#include "games/tiles/tutorials/ZVTHintButtonDemoPopup.h"

#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/play/ZVTHintButton.h"
#include "games/tiles/play/ZVTMainController.h"

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTHintButtonDemoPopup, WGHintButtonDemoPopup) {
  REQUIRED(messageText);
}

void ZVTHintButtonDemoPopup::OnStart() {
  // The level may have ended while the window waited for its turn.
  ZVTMainController* const game = ZVTMainController::Instance();
  if (!game || game->isLevelCompleted) return OnClick_UseHint();
  game->OnHintedUsed.Add(this, &ZVTHintButtonDemoPopup::OnHintUsed);
  messageText->SetText(Format(
      Localization::Localize("try_hints_until_level_x", "Try a Hint! \nFree until Level {0}"),
      ZVTGameEcon::Instance()->freeHintFinalLevel));
  WGHintButtonDemoPopup::OnStart();
}

void ZVTHintButtonDemoPopup::SetupButton() {
  // Without the ads controller targetButtonObject keeps whatever it held.
  if (const auto* const ads = AdsUIController::Instance())
    targetButtonObject = ads->HintButtonGroup();
}

void ZVTHintButtonDemoPopup::OnKeyBoardPress() {
  // Whether the hint is free is asked at the press, not when the window opened.
  ZVTMainController::Instance()->HintClick(ZVTHintButton::isFree());
}

}  // namespace KVQ::Tilewhirl
