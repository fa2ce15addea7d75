#pragma once
// Small parts of the picture quiz's screen: the picture with its marks, the dots that hop while
// pictures load, and the hand of the first level.

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

#include <optional>

namespace KVQ::Minigames::ImageQuiz {

class ImageQuizClueDisplay : public Component {
 public:
  Ref<FadeGroup> clueCanvasGroup;
  Ref<TextureImage> clueImage;
  Ref<SceneObject> correctImage, wrongImage;

  void UpdateClueDisplay();
  void SetImage(TextureRef picture);
  void FadeDisplay(float alpha, float duration);
  void ToggleResultOverlay(bool isVisible, bool isCorrect = false) const;

 private:
  void ResizeImage();

  Tween tweener;
  std::optional<Vec2> preferredDimension;
};

class ImageQuizLoadingIndicator : public Component {
 public:
  std::vector<Ref<SceneObject>> dots;

  void Show(bool isVisible);

 private:
  Tween loadSeq;
};

class ImageQuizFTUXPointer : public Component {
 public:
  Ref<SceneObject> pointerTransform;
  Vec2 moveBy;
  float moveDuration = 0.4f;

  void PointAt(const SceneObject* target, bool flipPointerX = false, bool flipPointerY = false);
  void Stop() { pointerSeq.Kill(); }

 private:
  Tween pointerSeq;
  std::optional<Vec2> originalPointerAnchoredPosition;
};

}  // namespace KVQ::Minigames::ImageQuiz
