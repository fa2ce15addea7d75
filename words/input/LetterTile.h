#pragma once
// A letter of the wheel. It turns to a bright disc while the swipe holds it.

#include "engine/scene/Component.h"

#include <string>
#include <string_view>

class LetterTile : public Component {
 public:
  const std::string& letter() const;
  virtual void SetLetter(std::string_view letter);

  bool isHiglighted() const { return isHiglighted_; }
  virtual void SetHighlight(bool state);

  // Whether a place on the screen is on the disc, seen or not, or on such a part of its radius.
  bool Contains(Vec2 screenPoint, float part = 1) const;
  SceneObject* CollisionRect() const { return bgRect.get(); }  // Nothing calls this yet.

  Ref<Label> letterText;
  Ref<Graphic> highlight;
  Ref<SceneObject> bgRect;              // around the disc
  Color highlightedLetter{1, 1, 1, 1};  // colour of the letter on the disc

  void OnCreated() override;

 private:
  Color restingLetter_;
  bool isHiglighted_ = false;
};
