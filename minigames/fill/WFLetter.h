#pragma once
// The small parts of Word Fill's screen: a cell of the board, and a life.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"

namespace KVQ::Minigames::WordFill {

class WFLetter : public Component, public PressHandler, public DragHandler {
 public:
  Ref<Image> border;
  Ref<Label> letter;
  int gridX = 0, gridY = 0;
  bool IsAvailable = true, IsSelected = false, IsUsed = false;
  Color borderAvl{1, 1, 1, 0.5f}, borderSel{0.5f, 0.5f, 0.25f, 1},
      borderUse{0.5f, 0.5f, 0.5f, 0.5f};
  Color letterAvl{0.2f, 0.2f, 0.2f, 1}, letterSel{0.6f, 0.5f, 0.2f, 1},
      letterUse{0.3f, 0.3f, 0.3f, 1};
  Ref<Image> patch;                                // sewn under the letters of a found word
  Event<const Pointer&> pressed, dragged, lifted;  // by a finger that went down here

  char Letter() const;
  void SetLetter(char character);
  void SetGridPos(int x, int y);
  bool IsAdjacent(const WFLetter& other) const;

  void SetAvailable();
  void SetSelected() { Show(IsSelected, 1, borderSel, letterSel); }
  void SetUsed();
  void Sew(const Color& cloth, float delay) const;

  void OnCreated() override { SetAvailable(); }
  void OnPointerDown(const Pointer& finger) override { pressed(finger); }
  void OnDrag(const Pointer& finger) override { dragged(finger); }
  void OnPointerUp(const Pointer& finger) override { lifted(finger); }

 private:
  void Show(bool& state, float size, const Color& borderColor, const Color& letterColor);
  void SetSize(float size) const;
};

class WFLifeIcon : public Component {
 public:
  Ref<Image> border, heart;

  void SetAlive(bool alive) const;

  void OnCreated() override { SetAlive(true); }
};

}  // namespace KVQ::Minigames::WordFill
