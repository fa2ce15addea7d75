/*
 * Animates three parts of the quiz's screen: the picture with its right and wrong marks, the
 * loading dots and the guiding hand. Each looping or fading tween is kept in a member and killed
 * before it is started anew, so repeated calls do not pile up. The picture and the hand also
 * remember their first size or place, since later calls find them already changed.
 */
#include "minigames/picturequiz/ImageQuizWidgets.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/TextureImage.h"
#include "minigames/picturequiz/ImageQuizMinigameManager.h"

namespace KVQ::Minigames::ImageQuiz {

// ---- the picture ----

DESCRIBE(ImageQuizClueDisplay, Component) {
  REQUIRED(clueCanvasGroup, clueImage, correctImage, wrongImage);
}

void ImageQuizClueDisplay::UpdateClueDisplay() {
  SetImage(ImageQuizMinigameManager::GetCurrentQuizImage());
  clueCanvasGroup->SetAlpha(0);
  FadeDisplay(1, 0.3f);
  Tween::Scale(clueImage->object(), 1, 0.4f).From(0.6f).SetEase(Ease::kOutBack);
}

void ImageQuizClueDisplay::SetImage(TextureRef picture) {
  clueImage->SetPicture(std::move(picture));
  // Comes after SetPicture because the size is worked out from the picture now in place.
  ResizeImage();
}

void ImageQuizClueDisplay::ResizeImage() {
  SceneObject* const box = clueImage->object();
  // Taken once, before the first SetSize; measured anew each time, the box would shrink from
  // picture to picture.
  if (!preferredDimension) preferredDimension = box->size();
  const Texture& picture = *clueImage->picture();
  // A tall picture takes the full height, a wide one the full width. In a box of 400 by 400, 300
  // by 600 gives ratio 0.5 and a size of 200 by 400, while 600 by 300 gives ratio 2 and 400 by
  // 200.
  const float ratio = float(picture.width()) / float(picture.height());
  box->SetSize(ratio < 1 ? Vec2{ratio, 1} * preferredDimension->y
                         : Vec2{1, 1 / ratio} * preferredDimension->x);
}

void ImageQuizClueDisplay::FadeDisplay(float alpha, float duration) {
  tweener.Kill();
  tweener = Tween::Alpha(clueCanvasGroup->object(), alpha, duration);
}

void ImageQuizClueDisplay::ToggleResultOverlay(bool isVisible, bool isCorrect) const {
  // Both marks are set on each call, so a change of result never leaves the two showing together.
  correctImage->SetActive(isVisible && isCorrect);
  wrongImage->SetActive(isVisible && !isCorrect);
  if (isVisible)
    Tween::Alpha(isCorrect ? correctImage : wrongImage, 1, 0.1f).From(0.f).SetEase(Ease::kLinear);
}

// ---- the dots ----

DESCRIBE(ImageQuizLoadingIndicator, Component) {
  REQUIRED(dots);
}

void ImageQuizLoadingIndicator::Show(bool isVisible) {
  loadSeq.Kill();
  object()->SetActive(isVisible);
  if (!isVisible) return;
  Sequence hops(this);
  float at = 0;
  for (SceneObject* const dot : dots) {
    // A killed loop can leave a dot in mid-hop, so each is put back on the ground.
    dot->SetPosition({dot->position().x, 0});
    hops.Insert(at, Tween::MoveY(dot, 25, 0.15f))
        .Insert(at + 0.15f, Tween::MoveY(dot, 0, 0.1f).SetEase(Ease::kInQuad));
    // A hop lasts 0.25 seconds, so the next dot leaves 0.05 before this one lands. Three dots
    // start at 0, 0.2 and 0.4, and a round takes 0.65.
    at += 0.2f;
  }
  loadSeq = hops.SetLoops(-1);
}

// ---- the hand ----

DESCRIBE(ImageQuizFTUXPointer, Component) {
  REQUIRED(pointerTransform);
  FIELDS(moveBy, moveDuration);
}

void ImageQuizFTUXPointer::PointAt(const SceneObject* target, bool flipPointerX,
                                   bool flipPointerY) {
  Stop();
  // Remembered on the first call only, as Stop leaves the hand wherever its swing had got to.
  if (!originalPointerAnchoredPosition)
    originalPointerAnchoredPosition = pointerTransform->anchored();
  // Mirrors both the hand and its swing: with moveBy of (10, -20), flipping X gives (-10, -20).
  const Vec2 flip{flipPointerX ? -1.f : 1.f, flipPointerY ? -1.f : 1.f};
  object()->SetWorldPosition(target->worldPosition());
  pointerTransform->SetAnchored(*originalPointerAnchoredPosition);
  pointerTransform->SetScale(flip);
  pointerSeq = Tween::MoveAnchored(pointerTransform,
                                   *originalPointerAnchoredPosition + moveBy * flip, moveDuration)
                   .SetEase(Ease::kInOutQuad)
                   .SetLoops(-1, Loop::kBackAndForth);
  Tween::Alpha(pointerTransform, 1, 0.2f).From(0.f).SetEase(Ease::kLinear);
}

}  // namespace KVQ::Minigames::ImageQuiz
