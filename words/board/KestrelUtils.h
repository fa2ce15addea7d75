#pragma once
// The templates and the place in the scene that everything around the word board shares. One stands
// in each game scene.

#include "ui/stage/OneInScene.h"

class KestrelUtils : public OneInScene<KestrelUtils> {
 public:
  // As the theme has them, else those given here.
  const SceneObject* cell() const;        // a place on the board, with Cell
  const SceneObject* letterTile() const;  // a letter of the wheel

  SceneObject* lineWord = nullptr;         // an empty answer line, with LineWord
  SceneObject* letter = nullptr;           // a text that flies alone, as an extra word does
  SceneObject* tileTrailEffect = nullptr;  // behind a flying letter; may be missing
  SceneObject* plainCell = nullptr;
  SceneObject* plainLetterTile = nullptr;
  Ref<SceneObject> textFlyTransform;  // letters on their way are below it, and so above the board
  Ref<SceneObject> textFlySource;     // where they set out, in a scene without a TextPreview

  void OnCreated() override;
};
