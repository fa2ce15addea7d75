/*
 * Builds the track from LevelData in sections, each a holder with one parent per row and copies of
 * the templates below it. Spawnlevel clears everything and lays the start; SpawnNextSections then
 * adds a section at a time, reaching to the next row of words. Both go on from lastRowSpawned, so
 * rows are made once and in order. New holders join at the back and the oldest leaves at the
 * front.
 */
#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"

#include "engine/data/Random.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/blocksnake/BlockSnakeManager.h"

namespace KVQ::Minigames::SnackBlock {

using enum SnakeGridSpaceType;

// ---- one block ----

DESCRIBE(BlockSnakeBlock, Component) {
  FIELDS(myType, wordText);
}

// The FTUX word types do not count, so a tutorial block is a word only if its own myType is one of
// these two.
bool BlockSnakeBlock::IsWord() const {
  return myType == wordBlockadeValid || myType == wordBlockadeInvalid;
}

bool BlockSnakeBlock::Hurts() const {
  return myType == obstacle || myType == wordBlockadeInvalid;
}

void BlockSnakeBlock::SetupFromData(int row, int column) const {
  // Word 0 of an entry is the correct one, and a wrong word takes its column plus one: column 2
  // shows word 3. So no wrong block can show the correct entry.
  if (IsWord()) wordText->SetText(Game().GetWordForRowColumnIndex(row, Hurts() ? column + 1 : 0));
}

bool BlockSnakeBlock::RemoveLastLetter() const {
  std::vector<std::string> letters = Letters(wordText->text());
  if (!letters.empty()) letters.pop_back();
  wordText->SetText(Join(letters, ""));
  return letters.empty();
}

// ---- all of them ----

DESCRIBE(BlockSnakeLevelStreamer, Component) {
  REQUIRED(blockerObject, blockerObject2, correctWord, incorrectWord, correctWordFtux,
           incorrectWordFtux, foodObject, finishLinePart, ftuxMessageBlank);
  FIELDS(spriteWidth);
}

SceneObject* BlockSnakeLevelStreamer::getSnakeLevel() const {
  return sectionHolders.empty() ? nullptr : sectionHolders.front().get();
}

// Centres four columns on x = 0: at a width of 1.5 they stand at -2.25, -0.75, 0.75 and 2.25.
float BlockSnakeLevelStreamer::ColumnX(int column) const {
  return (float(column) - 1.5f) * spriteWidth;
}

void BlockSnakeLevelStreamer::Spawnlevel() {
  // A SpawnNext still running would otherwise go on adding rows to the new track.
  StopAllRoutines();
  for (SceneObject* const holder : std::exchange(sectionHolders, {})) holder->DestroyNow();
  lastRowSpawned = -1;
  AddSectionHolder();
  for (int wordRows = 0; wordRows < 2 && lastRowSpawned + 1 < std::ssize(Game().LevelData());)
    wordRows += SpawnRow();
}

void BlockSnakeLevelStreamer::SpawnNextSections() {
  StartRoutine(SpawnNext());
}

// Lays one row a frame, to spread the work, and ends with a row of words or the end of the track.
// With three holders present the oldest goes first, so there are never more than three.
Routine BlockSnakeLevelStreamer::SpawnNext() {
  constexpr size_t kMostHolders = 3;
  if (sectionHolders.size() >= kMostHolders) {
    getSnakeLevel()->Destroy();
    sectionHolders.pop_front();
  }
  AddSectionHolder();
  while (lastRowSpawned + 1 < std::ssize(Game().LevelData()) && !SpawnRow()) co_await NextFrame();
}

void BlockSnakeLevelStreamer::AddSectionHolder() {
  sectionHolders.emplace_back(
      SceneObject::Make(Concat("SectionHolder ", std::max(lastRowSpawned, 0)), object()));
}

bool BlockSnakeLevelStreamer::SpawnRow() {
  // Callers check that another row exists before they call.
  const int index = ++lastRowSpawned;
  const Row& row = Game().LevelData()[index];
  SceneObject* const parent = SceneObject::Make(Concat("RowParent ", index), sectionHolders.back());
  for (int column = 0; column < kColumns; ++column) {
    SceneObject* const thing = SpawnThing(row[column], ColumnX(column), index);
    if (!thing) continue;
    // Every template needs a BlockSnakeBlock for this.
    thing->Get<BlockSnakeBlock>()->SetupFromData(index, column);
    thing->SetParent(parent, false);
  }
  return IsWordRow(row);
}

SceneObject* BlockSnakeLevelStreamer::SpawnThing(SnakeGridSpaceType type, float x, int y) const {
  const SceneObject* const original = TemplateOf(type);
  if (!original) return nullptr;
  SceneObject* const thing = SceneObject::Copy(original, getSnakeLevel());
  thing->SetPosition(Vec2{x, float(y)} * kUnit);
  // Kept so that DisableAvoidText can hide it later.
  if (type == blankFtuxMessage) Game().avoidText = thing;
  return thing;
}

SceneObject* BlockSnakeLevelStreamer::TemplateOf(SnakeGridSpaceType type) const {
  // Hedges come in two looks, chosen at random. A type without a template gives null, which leaves
  // the space empty.
  if (type == obstacle) return Random().Below(2) == 1 ? blockerObject2 : blockerObject;
  const std::pair<SnakeGridSpaceType, SceneObject*> templates[] = {
      {wordBlockadeValid, correctWord},
      {wordBlockadeInvalid, incorrectWord},
      {wordBlockadeValidFTUX, correctWordFtux},
      {wordBlockadeInvalidFTUX, incorrectWordFtux},
      {foodSpace, foodObject},
      {finishLine, finishLinePart},
      {blankFtuxMessage, ftuxMessageBlank}};
  for (const auto& [kind, original] : templates)
    if (kind == type) return original;
  return nullptr;
}

}  // namespace KVQ::Minigames::SnackBlock
