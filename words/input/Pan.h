#pragma once
// The wheel of letters below the word board, which the player swipes over. It places and shuffles
// the letters and passes the finger on to the LineDrawer. One stands in each game scene.
//
// Two ways to count letters: a tile index follows the level's own order, a slot is a place on the
// ring (0 at the top, then against the clock). Everybody outside speaks in slots.

#include "engine/ui/touch/Pointer.h"
#include "ui/stage/OneInScene.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class GameLevel;
class LetterTile;

class Pan : public OneInScene<Pan>, public PressHandler, public DragHandler {
 public:
  void Load(const std::shared_ptr<GameLevel>& level);
  void EnablePan();  // it appears, and takes fingers from here on
  void Shuffle();

  // ---- letters, by slot ----
  int numberOfLetters() const { return static_cast<int>(tileStrings.size()); }
  LetterTile* TileAt(int slot) const;  // none when there is no such slot
  std::string GetLetter(int slot) const;
  Vec2 LetterPosition(int slot) const;  // on the screen, whatever flies about there
  // -1: on none. The last number is for the middle of the tiles: see LetterTile.
  int IsInRectofAnyTile(Vec2 mousePos, float part = 1) const;
  bool IsInRectofTile(int slot, Vec2 mousePos, float part = 1) const;
  void HighlightLetter(int slot, bool on);
  void UnhighlightAllLetters();

  // ---- letters, by tile index ----
  // Nothing calls this yet.
  const std::vector<std::string>& getTileStrings() const { return tileStrings; }
  std::vector<Ref<LetterTile>> letterTexts;
  std::vector<int> indexes;  // from slot to tile

  bool isShuffling = false;

  Ref<SceneObject> centerPoint;  // of the ring; holds the tiles, and its scale sizes them

  void OnWordFound();      // on the board
  void OnLevelComplete();  // the letters leave

  void OnCreated() override;
  void OnStart() override;
  void OnResized() override { RecalculatePanPositions(); }
  void OnDisabled() override;
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerUp(const Pointer& pointer) override;
  void OnDragBegin(const Pointer& pointer) override;
  void OnDrag(const Pointer& pointer) override;

 private:
  void MakeTiles();
  std::vector<int> FirstOrder(const GameLevel& level) const;
  std::vector<int> OrderForLongestAnswer(const GameLevel& level) const;
  void ShowOrderInPreview() const;
  Routine EnableLetters();

  void CalculatePostions();
  void RecalculatePanPositions();
  Vec2 PlaceOfTile(size_t tile) const;  // in centerPoint

  void MoveLettersToCenter();
  void MoveLettersToPositions();
  void CountTap();

  std::vector<std::string> tileStrings;
  std::vector<Vec2> letterLocalPositions;  // by slot, in centerPoint
  Ref<FadeGroup> canvasGroup;
  int wrongClickCount = 0;     // taps since the last swipe
  std::optional<int> finger_;  // that is down; others do nothing meanwhile
  bool didDrag = false;
};
