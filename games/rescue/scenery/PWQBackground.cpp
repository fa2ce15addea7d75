/*
 * Shows the home picture outside a game, and otherwise follows the board's refill state. The
 * handler is also called once by hand, since the event reports only later changes.
 */
#include "games/rescue/scenery/PWQBackground.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/graphics/Image.h"
#include "games/rescue/board/PWQGameUIController.h"

namespace Pawlexa {

DESCRIBE(PWQBackground, Component) {
  REQUIRED(bgLayer1, bgLayer2);
  FIELDS(imgHome, imgGameDay, imgGameDusk);
}

void PWQBackground::OnStart() {
  auto* const board = PWQGameUIController::Instance();
  if (!board || MetaGame().getActiveSceneType() != SceneType::Game)
    return bgLayer1->SetSprite(imgHome);
  board->OnTileRefillStateChanged.Add(this, &PWQBackground::OnTileRefillStateChanged);
  OnTileRefillStateChanged(board->isTileRefillActive);
}

void PWQBackground::OnTileRefillStateChanged(bool isRefillable) {
  SceneObject* const fading = bgLayer2->object();
  tweenSeq.Kill();
  // The old picture goes on top at full alpha before the lower layer changes, so the new one
  // appears gradually as the top fades.
  bgLayer2->SetSprite(bgLayer1->sprite());
  bgLayer2->SetAlpha(1);
  fading->SetActive(true);
  bgLayer1->SetSprite(isRefillable ? imgGameDay : imgGameDusk);
  tweenSeq = Tween::Alpha(fading, 0, 2).OnComplete(this, [fading] { fading->SetActive(false); });
}

}  // namespace Pawlexa
