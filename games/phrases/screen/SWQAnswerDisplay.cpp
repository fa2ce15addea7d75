/*
 * Lays out the phrase as rows of letter tiles and keeps those tiles in step with the game state.
 * Setup builds the rows, sizes them to the space there is, and then runs UpdateState, which later
 * changes go through as well. Letter tiles stand in spawnedTiles in slot order, so the same index
 * serves the tile and its entry in phraseSlotState; the gaps between words have a list of their
 * own. The animations move only the child inside a tile, never the tile that the row has placed.
 */
#include "games/phrases/screen/SWQAnswerDisplay.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Row.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "games/phrases/screen/SWQAnswerTile.h"

#include <algorithm>

using enum SWQLetterSlotState;

DESCRIBE(SWQAnswerDisplay, Component) {
  REQUIRED(tileMoldkit, wordRowMoldkit, wordRowParent, labelClue);
  FIELDS(maxSlotsPerRow, maxWidthPerSlot);
}

void SWQAnswerDisplay::OnStart() {
  if (auto* const level = SWQGameplayController::Instance())
    level->OnSolveModeToggled.Add(this, &SWQAnswerDisplay::OnSolveModeToggled);
}

// ---- building ----

void SWQAnswerDisplay::Setup(const SWQGameplayState& state) {
  labelClue->SetText(state.levelData.clue);
  CreateAnswerDisplay(state);
  Resize();
  UpdateState(state);  // a resumed level may have typed letters
  DoStartAnimation();
}

void SWQAnswerDisplay::CreateAnswerDisplay(const SWQGameplayState& state) {
  for (SceneObject* const row : std::exchange(spawnedWordRows, {})) row->Destroy();
  spawnedTiles.clear();
  spawnedSpacingTiles.clear();
  Log::Info("displaying ", state.levelData.phrase);

  // Counts letters and the gaps between words alike, since both take a tile's width.
  int slots = 0;  // in the last row
  for (const std::string& text : Split(state.levelData.phrase, " ")) {
    const std::u32string word = Phrases::Letters(text);
    const int length = static_cast<int>(word.size());
    // A gap is counted only when the row already holds a word. With a limit of 10, THE QUICK FOX
    // puts 3 + 1 + 5 = 9 slots in the first row; FOX would make it 13, so it opens a second.
    if (spawnedWordRows.empty() || slots + (slots > 0) + length > maxSlotsPerRow) {
      spawnedWordRows.push_back(SceneObject::Copy(wordRowMoldkit, wordRowParent));
      slots = 0;
    }
    // Kept out of spawnedTiles, because a gap has no slot in the state and would shift every index
    // after it.
    if (slots > 0) spawnedSpacingTiles.push_back(AddTile(U' ', false));
    slots += (slots > 0) + length;
    widestRowSlotCount = std::max(widestRowSlotCount, slots);
    // The size of spawnedTiles before the push is the slot of the letter being added, also across
    // words and rows.
    for (const char32_t letter : word)
      spawnedTiles.push_back(
          AddTile(letter, state.phraseSlotState[spawnedTiles.size()] == Confirmed));
  }
}

// Adds to the last row, so a row must exist before the first call.
SWQAnswerTile* SWQAnswerDisplay::AddTile(char32_t letter, bool revealed) {
  auto* const tile = SceneObject::Copy(tileMoldkit, spawnedWordRows.back())->Get<SWQAnswerTile>();
  tile->Setup(letter, revealed);
  return tile;
}

// Takes the largest square that fits the widest row across and all rows down, up to
// maxWidthPerSlot. For 10 slots in 872 units with a spacing of 8, the width allows (872 - 72) / 10
// = 80.
void SWQAnswerDisplay::Resize() {
  // Without tiles the counts below may be zero, and the sizes are divided by them.
  if (spawnedTiles.empty()) return;
  const Column& column = *wordRowParent->Get<Column>();
  const Padding& margin = column.padding();
  const float across = static_cast<float>(widestRowSlotCount);
  const float down = static_cast<float>(spawnedWordRows.size());
  const float width = wordRowParent->width() - margin.left - margin.right -
                      wordRowMoldkit->Get<Row>()->spacing() * (across - 1);
  const float height =
      wordRowParent->height() - margin.top - margin.bottom - column.spacing() * (down - 1);
  const float side = std::min({maxWidthPerSlot, width / across, height / down});

  for (SWQAnswerTile* const tile : spawnedTiles) tile->SetSide(side);
  for (SWQAnswerTile* const gap : spawnedSpacingTiles) gap->SetSide(side);
  for (SceneObject* const row : spawnedWordRows) row->SetSize({row->width(), side});
}

// ---- following the level ----

void SWQAnswerDisplay::UpdateState(const SWQGameplayState& state) {
  // Runs over the whole board after each change; a tile that already shows the right thing ignores
  // the call, so only changed slots animate.
  for (size_t slot = 0; slot < spawnedTiles.size(); ++slot) {
    SWQAnswerTile& tile = *spawnedTiles[slot];
    if (state.phraseSlotState[slot] == Confirmed)
      tile.DisplayLetter();
    else if (state.phraseSlotState[slot] == Unconfirmed)
      tile.DisplayUnconfirmedLetter(state.phraseSlotDisplayValue[slot]);
    else
      tile.RemoveLetter();
  }
  // A caret of -1 matches no tile, so solve mode with nowhere to type shows no highlight.
  const SWQGameplayController* const level = SWQGameplayController::Instance();
  level && level->IsSolveModeOn() ? HighlightTile(level->CaretIndex()) : RemoveAllHighlights();
}

void SWQAnswerDisplay::HighlightTile(int index) {
  for (int slot = 0; slot < std::ssize(spawnedTiles); ++slot)
    spawnedTiles[slot]->Highlight(slot == index);
}

// Only places the caret; UpdateState takes the highlight away once solve mode is off.
void SWQAnswerDisplay::OnSolveModeToggled(bool isOn) {
  if (isOn) HighlightTile(SWQGameplayController::Instance()->CaretIndex());
}

// ---- movement ----

// The row places a tile; what moves is its one child, so it always comes back to its place.
static SceneObject* Body(const SWQAnswerTile* tile) {
  return tile->object()->child(0);
}

// Letters hop one after another: the first at 0.1 seconds, the tenth at 0.1 + 9 * 0.06 = 0.64.
void SWQAnswerDisplay::DoStartAnimation() {
  float delay = 0.1f;
  for (SWQAnswerTile* const tile : spawnedTiles) {
    Tween::Jump(Body(tile), {}, 12, 1, 0.3f).SetDelay(delay);
    delay += 0.06f;
  }
}

void SWQAnswerDisplay::DoLevelCompleteAnimation() {
  constexpr float kWave = 0.3f;  // seconds from the first letter to the last
  // The wave takes about as long for any phrase: 10 letters start 0.03 seconds apart, 30 letters
  // 0.01. The lower bound of 1 avoids a division by zero on an empty board.
  const float step = kWave / static_cast<float>(std::max<size_t>(spawnedTiles.size(), 1));
  float delay = 0;
  for (SWQAnswerTile* const tile : spawnedTiles) {
    // The jump has no delay, so the whole board leaps at once while the punch in scale runs along
    // it.
    Tween::Jump(Body(tile), {}, 20, 1, 0.5f);
    Tween::PunchScale(Body(tile), {0.22f, 0.22f}, 0.3f, 1, 0).SetDelay(delay);
    delay += step;
  }
}

void SWQAnswerDisplay::DoLevelFailAnimation() {
  for (SWQAnswerTile* const tile : spawnedTiles) Tween::Shake(Body(tile), {9, 1}, 0.3f);
}
