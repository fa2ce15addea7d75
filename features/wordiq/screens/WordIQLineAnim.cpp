/*
 * Plays a rise and fade once on the image, or on the group if there is no image, then destroys its
 * own object.
 */
#include "features/wordiq/screens/WordIQLineAnim.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(WordIQLineAnim, Component) {
  FIELDS(playOnAwake, imageToTween, canvasToTween, localYMove);
}

void WordIQLineAnim::Play() {
  if (!imageToTween && !canvasToTween) return;
  SceneObject* const target = imageToTween ? imageToTween->object() : canvasToTween->object();
  Tween::Alpha(target, 1, 0.2f).SetDelay(0.25f);
  Tween::MoveY(target, localYMove, 1).SetDelay(0.25f);
  // Starts at 1.25 seconds, just as the rise ends (0.25 + 1).
  Tween::Alpha(target, 0, 0.5f).SetDelay(1.25f).OnComplete(this, [this] { object()->Destroy(); });
}
