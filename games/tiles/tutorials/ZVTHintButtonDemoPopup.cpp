#include "games/tiles/tutorials/ZVTHintButtonDemoPopup.h"

#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/ui/graphics/Label.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/play/ZVTHintButton.h"
#include "games/tiles/play/ZVTMainController.h"

namespace KVQ::Tilewhirl {

using This = ZVTHintButtonDemoPopup;
static const auto described = Describe<This, WGHintButtonDemoPopup>("ZVTHintButtonDemoPopup")
                                  .Required("messageText", &This::messageText);

void This::OnStart() {
  // The level may have ended while the window waited for its turn.
  ZVTMainController* const game = ZVTMainController::Instance();
  if (!game || game->isLevelCompleted) return OnClick_UseHint();
  game->OnHintedUsed.Add(this, &This::OnHintUsed);
  messageText->SetText(Format(
      Localization::Localize("try_hints_until_level_x", "Try a Hint! \nFree until Level {0}"),
      ZVTGameEcon::Instance()->freeHintFinalLevel));
  WGHintButtonDemoPopup::OnStart();
}

void This::SetupButton() {
  if (const auto* const ads = AdsUIController::Instance())
    targetButtonObject = ads->HintButtonGroup();
}

void This::OnKeyBoardPress() {
  ZVTMainController::Instance()->HintClick(ZVTHintButton::isFree());
}

}  // namespace KVQ::Tilewhirl
