#include "games/blocks/popups/TKQGameOverZenScreen.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/save/GameProgressManager.h"
#include "ui/windows/KVQWindow.h"

namespace Tessarock {

using This = TKQGameOverZenScreen;

static const auto describedTrigger = Describe<HoldTrigger, Component>("HoldTrigger");
static const auto described = Describe<This, Component>("TKQGameOverZenScreen")
                                  .Required("buttonRestartLevel", &This::buttonRestartLevel)
                                  .Required("buttonReview", &This::buttonReview)
                                  .Required("textScoreCurrent", &This::textScoreCurrent)
                                  .Required("textScoreBest", &This::textScoreBest)
                                  .Required("background", &This::background)
                                  .Required("contentGroupRoot", &This::contentGroupRoot)
                                  .Required("contentGroupPrelude", &This::contentGroupPrelude)
                                  .Required("contentGroupResults", &This::contentGroupResults);

void This::OnStart() {
  const auto* const player = SlabwisePlayer::Instance();
  if (!player) return;
  buttonRestartLevel->clicked.Add(this, &This::OnClickRestartLevel);
  buttonReview->down.Add(this, &This::OnReviewPointerDown);
  buttonReview->up.Add(this, &This::OnReviewPointerUp);
  textScoreCurrent->SetText(ToText(player->zenModeScoreCurrent));
  textScoreBest->SetText(Format("BEST: {0}", player->zenModeScoreBest));
  Sequence(this)
      .Append(Tween::Alpha(contentGroupPrelude->object(), 1, 0.2f))
      .Wait(1)
      .Call(this, &This::ShowResults);
}

void This::ShowResults() {
  contentGroupPrelude->object()->SetActive(false);
  contentGroupResults->object()->SetActive(true);
  Tween::Alpha(background->object(), 1, 0.5f);
  Tween::Alpha(contentGroupResults->object(), 1, 0.3f);
  // Last, so that the results come whatever becomes of it.
  if (const auto* const ads = AdsUIController::Instance())
    ads->ShowInterstitial(InterstitialContext::OnLevelComplete);
}

void This::FadeContent(float alpha) {
  Tween::KillAll(contentGroupRoot->object());
  Tween::Alpha(contentGroupRoot->object(), alpha, 0.15f);
}

void This::OnClickRestartLevel() {
  GameProgressManager::ClearProgress(GameMode::Zen);
  KVQWindow::CloseWindow(object());
  MetaGame().LoadScene(SceneType::GameMode02, false);
}

}  // namespace Tessarock
