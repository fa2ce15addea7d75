#pragma once
// The banner that tells of a raid or attack on the player while it happens. It goes on with the
// article that waits, if one does.

#include "engine/scene/tweens/Tween.h"
#include "games/restaurant/rivals/LDQNewsPopup.h"

namespace Larderlux {

class LDQRaidAttackFlyout : public NewsView {
 public:
  static bool IsShowing();

  Ref<SceneObject> windowRT;
  Ref<Button> tapArea;
  float slideInDuration = 0.5f, stayDuration = 2, slideOutDuration = 0.5f;
  Ease slideInEase = Ease::kOutQuad, slideOutEase = Ease::kOutQuad;
  float anchorYMax = 20, anchorYMin = -300;  // its parent is upside down: it comes from above

  void Setup(const NewsArticle& article);
  void OnClickFlyout();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  Routine SlideInAndOut();
  Routine SlideIn();
  Routine SlideOut();
  void TakeTaps(bool takes);
  void ShowNextOrClose();
};

}  // namespace Larderlux
