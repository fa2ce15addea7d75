#pragma once
// The demo of all games with a wheel of letters: a hand traces a word of the first level over the
// real wheel, while the rest of the screen is dimmed, until the player has found two words. The
// level itself says which: the first answers on the board, in any order and any direction.

#include "engine/scene/tweens/Tween.h"
#include "ui/tutorials/FTUXDemoWindow.h"

#include <string>
#include <vector>

class LineWord;
class WGGameplayMessage;

class LexomireFTUXDemoWindow : public FTUXDemoWindow {
 public:
  Ref<SceneObject> handCursor;  // its pivot is the tip of the finger
  Ref<SceneObject> wordFrame;   // around the cells of the word
  Ref<Label> sentence;
  Ref<Button> SkipTutorialBtn;
  float padding = 10;  // between the frame and the cells

  void Progress();  // to the next word, or to the end
  void CloseWindow();
  void OnSkipTutorialClick();

  void OnEnabled() override;
  void OnUpdate() override;
  void OnResized() override;
  void OnDisabled() override;

 protected:
  virtual const LineWord* NextLine() const;  // the one to teach; none when the demo is over
  virtual void UpdateState(const std::string& /*word*/) {}  // the player has found it

 private:
  void OnWordFound(const std::string& word);
  void FreeAllLetters();
  void Pause(bool atOnce, float seconds);
  void FrameWord(const LineWord& line);
  void AnimateCursor();

  std::vector<Vec2> allowedPoints;  // the hand's way, on the screen
  Tween cursorSeq;
  Ref<WGGameplayMessage> message_;
};
