#pragma once
// A lesson in one sentence, which the next touch ends. In the first level a hand also shows the way
// over the tiles, until the player takes the first one.

#include "engine/scene/tweens/Tween.h"
#include "ui/tutorials/FTUXDemoWindow.h"

#include <optional>
#include <string>
#include <vector>

namespace KVQ::Tilewhirl {

enum class FTUX_TYPE {
  SWIPE_TO_MAKE_WORDS = 0,
  EACH_WORD_GIVES_RANDOM_FREE_LETTER = 1,
  TILE_REMOVED = 3,
  SIX_SEVEN_WORDS_GIVES_TWO_RANDOM_FREE_LETTERS = 4,
};

class ZVTFtuxDemoWindow : public FTUXDemoWindow {
 public:
  Ref<Image> handCursor;
  Ref<Label> tutorialMessage;
  Ref<SceneObject> maskTutorialMessage;
  std::vector<Ref<SceneObject>> maskActionStep1;  // behind the answer, and behind the tiles

  // Also while the window waits for its turn: the lesson begins when it shows.
  void ShowFtux(FTUX_TYPE type);
  void Setup(FTUX_TYPE type) { ShowFtux(type); }
  void CloseWindow();

  void OnStart() override;
  void OnResized() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  void Show();
  void ShowSwipe();
  void AnimateCursor();
  void OnCompleteCycle();
  void OnWord(const std::string&) { CloseWindow(); }
  void PutBack();

  FTUX_TYPE type_ = FTUX_TYPE::SWIPE_TO_MAKE_WORDS;
  std::vector<Ref<SceneObject>> allowedPoints;  // the tiles that the hand passes
  Tween cursorSeq;
  bool checkTouch = false;
  bool hasOverlay_ = false, touched_ = false;
};

}  // namespace KVQ::Tilewhirl
