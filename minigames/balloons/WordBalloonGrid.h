#pragma once
// The balloons of a level, hanging from the top in columns. A swipe selects a straight run of
// them; a word pops, those below rise, and an emptied column closes. Who is whose neighbour is told
// by the slots' links, never by places on the screen.

#include "app/KestrelSingleton.h"
#include "minigames/balloons/WordBalloonLetterSlot.h"

#include <map>

namespace KVQ::Minigames::WordBalloon {

class WordBalloonGrid : public KestrelSingleton<WordBalloonGrid>, public PressHandler {
 public:
  using Slot = WordBalloonLetterSlot;

  static constexpr size_t MINIMUM_LENGTH_PER_WORD = 2;
  static constexpr std::string_view flyoutMessageNoMovesLeft =
      "<b><size=90>No Moves Left</size></b>\nPlan ahead to identify every word!";
  static constexpr std::string_view flyoutMessageWrongWordSubmitted =
      "{0} is not used in this level";

  SceneObject* gridColumnMoldkit = nullptr;
  SceneObject* letterSlotMoldkit = nullptr;
  SceneObject* letterTileMoldkit = nullptr;
  SceneObject* popMoldkit = nullptr;
  Ref<SceneObject> letterSlotGridParent, letterTileParent;  // side by side below one parent
  std::map<int, Ref<SceneObject>> gridColumnCollection;
  std::map<int, Slot*> letterSlotCollection;  // by Uid
  int initialColumnCount = 0;
  std::vector<Slot*> currentInputQueue;  // from the first touched
  bool isInputModeOn = false;
  Event<> OnGridChanged;
  Event<bool, const std::string&> OnWordProcessed;

  const std::map<int, Slot*>& LetterSlots() const { return letterSlotCollection; }
  bool IsInputModeOn() const { return isInputModeOn; }

  void CreateGrid(const std::vector<std::string>& letterTileData, int columnLimit);
  void ClearGrid();
  void RemoveSlotsFromGrid(const std::vector<Slot*>& slotsToRemove);

  void RegisterSlotForInput(Slot* incomingSlot);
  void ResolveInput();

  // The ids of a remaining word that can be popped now; empty when there is none.
  std::vector<int> GetSolvableSlotSequence() const;
  std::vector<int> GetSolvableSlotSequenceByScanningGrid() const;
  void HighlightSlots(const std::vector<int>& slotsToUse) const;

  // `slotsInPath` are those between the two.
  static bool CheckSlotsLinkedInDirection(const Slot* originSlot, const Slot* destinationSlot,
                                          SlotDirection directionToCheck,
                                          std::vector<Slot*>& slotsInPath);
  Slot* GetSlotFromUid(int id) const;
  Slot* GetSlotFromLetterValue(std::string_view letter) const;  // Nothing calls this yet.
  static bool SlotHasLetterValue(const Slot* comparisonSlot, std::string_view value);

  void OnPointerDown(const Pointer&) override { isInputModeOn = true; }
  void OnPointerUp(const Pointer&) override;

 private:
  void FitBoard(int columns, int rows) const;
  void LinkSlots();
  void Burst(const WordBalloonLetterTile& tile) const;
  void Select(std::vector<Slot*> slots);
  bool IsStraight(const std::vector<int>& ids) const;
};

}  // namespace KVQ::Minigames::WordBalloon
