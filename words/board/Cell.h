#pragma once
// One letter of an answer. Hidden, it is an empty place; revealed, its letter tile lies in it. The
// tile is what flies in from the preview and bounces. Cells come from the theme's template.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <string>

class Cell : public Component {
 public:
  static constexpr float kDrawnSize = 80;  // side of the letter tile at scale 1

  std::string letter;  // one, of any language
  bool isShown = false;
  bool isStarred = false;

  // ---- revealing ----
  // The letter flies in from there, or so far beside it.
  void Animate(SceneObject* from, SceneObject* fromParent, float aside = 0);
  void ShowHint();  // in place, with a bounce
  void ShowExists();
  void SetText();
  void SetAndShowText();  // without movement
  void MarkFound();       // its word is complete: the tile turns golden

  // ---- looks ----
  void SetScale(float newScale);  // of the letter tile
  void ShowStarred();
  void HideStarred();
  void ShowDynamicImage(const SpriteRef& sprite);
  void HideDynamicImage();
  void SetNewBackgroundAndColor(const Color& bgColor);
  virtual void RecolorCell() {}                      // on large crosswords
  virtual void SetPickerHintSpriteSwap(bool state);  // Nothing calls this yet.

  SceneObject* getLetter() const { return letterGroup.get(); }
  Image* DynamicImage() const { return sharedDynamicImage.get(); }

  // ---- taps ----
  void TryDisplayWord();
  void TryCellClickedAction() { CellClickedAction(); }
  Action CellClickedAction;  // on a hidden cell, unless a hint is being placed

  // ---- parts, from the template ----
  Ref<Label> letterText;
  Ref<SceneObject> letterGroup;
  Ref<Image> letterBackground;
  Ref<FadeGroup> cellCanvasGroup;
  Ref<SceneObject> starredCoinGroup;  // may be missing
  Ref<Image> sharedDynamicImage;      // may be missing
  SpriteRef uncoloredBackground;      // under a colour of its own
  SpriteRef foundBackground;          // of a complete word
  Color foundColor;                   // of the letter on it

 private:
  void OnMoveToComplete();
  void FlyOffCoin();

  float finalLetterScale = 1;
};
