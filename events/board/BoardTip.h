#pragma once
// The bubbles that tell what a thing on the word board is good for take turns: each waits until no
// window covers the board and the one before it is gone.

class SceneObject;

struct BoardTip {
  static bool MustWait(const SceneObject* tip = nullptr);  // never for itself
  static void Begin(SceneObject& tip);                     // until it is destroyed
};
