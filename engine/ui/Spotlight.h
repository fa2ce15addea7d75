#pragma once
// Lifts live objects above a dimmed screen, to point at them: tutorials and offers do. An invisible
// placeholder keeps the place of each, and every object comes back to it when the spotlight puts it
// back, closes, is switched off or dies.

#include "engine/scene/Component.h"

#include <vector>

class Spotlight : public Component {
 public:
  // Read whenever an object is lifted.
  Color color{0.04f, 0.11f, 0.19f, 0.62f};  // of the screen behind
  float fadeIn = 0.25f, fadeOut = 0.15f;
  bool blocksInput = true;  // pointers reach lifted objects only
  bool takesInput = true;   // off: lifted buttons do not answer
  int order = 100;          // of the canvas for the dimmed screen; lifted objects are one above

  void Lift(SceneObject* object);
  bool Lifts(const SceneObject* object) const;
  void PutBack(SceneObject* object);
  // The screen brightens, then all are back.
  void Close();
  bool open() const { return !lifted_.empty() || screen_; }

  void OnLateUpdate() override;
  void OnDisabled() override;

 private:
  static const bool described_;
  struct Lifted {
    Ref<SceneObject> object, placeholder, holder;
    Vec2 scale;
    float rotation;

    void PutBack() const;
  };

  void Dim(const SceneObject* beside);
  bool closing() const;
  void PutAllBack();
  void PutObjectsBack();

  std::vector<Lifted> lifted_;
  Ref<SceneObject> screen_;  // the dimmed one
};
