#pragma once
// Turns the finger's way over the letter wheel into a word: keeps the letters it took, draws the
// line through them and on to the finger, and hands the word to the board at the end. The wheel
// tells it what the finger does. One stands in each game scene.

#include "ui/stage/OneInScene.h"

#include <string_view>
#include <vector>

class LineDrawerParticles;

class LineDrawer : public OneInScene<LineDrawer> {
 public:
  // Posted by tutorials, to free all letters.
  static constexpr std::string_view Event_OnEnableAllLetters = "OnEnableAllLetters";

  // ---- the finger; places on the screen ----
  void DoPointerDown(Vec2 screenPoint);
  void BeginDrag();
  void DoDrag(Vec2 screenPoint);
  // Submits the word, or drops it. Does nothing when that has happened already.
  void EndDrag(bool checkAnswer);
  bool IsDragging() const { return isDragging; }  // Nothing calls this yet.

  std::vector<int> currentIndexes;     // slots of the wheel that were taken, in order
  std::vector<bool> allowedPositions;  // by slot; nothing can be taken while it is empty
  void AllowAll();
  void OnEnableAllLetters() { AllowAll(); }

  void OnWordFound();  // on the board

  Ref<LineDrawerParticles> lineDrawerParticles;  // may be missing

  void OnCreated() override;
  void OnStart() override;

 private:
  int SlotToTake(Vec2 screenPoint, float part = 1) const;  // -1: none
  void Select(int slot);
  void DropLast();
  void PassOver(int slot);
  void ShowWord() const;
  std::vector<Vec2> BuildPoints(bool includeMousePoint) const;  // on the screen
  void Draw(bool includeMousePoint);

  Vec2 mousePoint;
  bool isDragging = false;
};
