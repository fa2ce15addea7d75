#include "games/rescue/scenery/PWQBackground.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/graphics/Image.h"
#include "games/rescue/board/PWQGameUIController.h"

namespace Pawlexa {

using This = PWQBackground;

static const auto described = Describe<This, Component>("PWQBackground")
                                  .Required("bgLayer1", &This::bgLayer1)
                                  .Required("bgLayer2", &This::bgLayer2)
                                  .Field("imgHome", &This::imgHome)
                                  .Field("imgGameDay", &This::imgGameDay)
                                  .Field("imgGameDusk", &This::imgGameDusk);

void This::OnStart() {
  auto* const board = PWQGameUIController::Instance();
  if (!board || MetaGame().getActiveSceneType() != SceneType::Game)
    return bgLayer1->SetSprite(imgHome);
  board->OnTileRefillStateChanged.Add(this, &This::OnTileRefillStateChanged);
  OnTileRefillStateChanged(board->isTileRefillActive);
}

void This::OnTileRefillStateChanged(bool isRefillable) {
  SceneObject* const fading = bgLayer2->object();
  tweenSeq.Kill();
  bgLayer2->SetSprite(bgLayer1->sprite());
  bgLayer2->SetAlpha(1);
  fading->SetActive(true);
  bgLayer1->SetSprite(isRefillable ? imgGameDay : imgGameDusk);
  tweenSeq = Tween::Alpha(fading, 0, 2).OnComplete(this, [fading] { fading->SetActive(false); });
}

}  // namespace Pawlexa
