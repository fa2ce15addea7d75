#include "minigames/blocksnake/BlockSnakeLevelStreamer.h"

#include "engine/data/Random.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/blocksnake/BlockSnakeManager.h"

namespace KVQ::Minigames::SnackBlock {

using enum SnakeGridSpaceType;

static BlockSnakeManager& Game() {
  return *BlockSnakeManager::Instance();
}

// ---- one block ----

using Block = BlockSnakeBlock;
static const auto describedBlock = Describe<Block, Component>("BlockSnakeBlock")
                                       .Field("myType", &Block::myType)
                                       .Field("wordText", &Block::wordText);

bool Block::IsWord() const {
  return myType == wordBlockadeValid || myType == wordBlockadeInvalid;
}

bool Block::Hurts() const {
  return myType == obstacle || myType == wordBlockadeInvalid;
}

void Block::SetupFromData(int row, int column) const {
  if (IsWord()) wordText->SetText(Game().GetWordForRowColumnIndex(row, Hurts() ? column + 1 : 0));
}

bool Block::RemoveLastLetter() const {
  std::vector<std::string> letters = Letters(wordText->text());
  if (!letters.empty()) letters.pop_back();
  wordText->SetText(Join(letters, ""));
  return letters.empty();
}

// ---- all of them ----

using This = BlockSnakeLevelStreamer;
static const auto described = Describe<This, Component>("BlockSnakeLevelStreamer")
                                  .Required("blockerObject", &This::blockerObject)
                                  .Required("blockerObject2", &This::blockerObject2)
                                  .Required("correctWord", &This::correctWord)
                                  .Required("incorrectWord", &This::incorrectWord)
                                  .Required("correctWordFtux", &This::correctWordFtux)
                                  .Required("incorrectWordFtux", &This::incorrectWordFtux)
                                  .Required("foodObject", &This::foodObject)
                                  .Required("finishLinePart", &This::finishLinePart)
                                  .Required("ftuxMessageBlank", &This::ftuxMessageBlank)
                                  .Field("spriteWidth", &This::spriteWidth);

SceneObject* This::getSnakeLevel() const {
  return sectionHolders.empty() ? nullptr : sectionHolders.front().get();
}

float This::ColumnX(int column) const {
  return (float(column) - 1.5f) * spriteWidth;
}

void This::Spawnlevel() {
  StopAllRoutines();
  for (SceneObject* const holder : std::exchange(sectionHolders, {})) holder->DestroyNow();
  lastRowSpawned = -1;
  AddSectionHolder();
  for (int wordRows = 0; wordRows < 2 && lastRowSpawned + 1 < std::ssize(Game().LevelData());)
    wordRows += SpawnRow();
}

void This::SpawnNextSections() {
  StartRoutine(SpawnNext());
}

Routine This::SpawnNext() {
  constexpr size_t kMostHolders = 3;
  if (sectionHolders.size() >= kMostHolders) {
    getSnakeLevel()->Destroy();
    sectionHolders.pop_front();
  }
  AddSectionHolder();
  while (lastRowSpawned + 1 < std::ssize(Game().LevelData()) && !SpawnRow()) co_await NextFrame();
}

void This::AddSectionHolder() {
  sectionHolders.emplace_back(
      SceneObject::Make(Concat("SectionHolder ", std::max(lastRowSpawned, 0)), object()));
}

bool This::SpawnRow() {
  const int index = ++lastRowSpawned;
  const Row& row = Game().LevelData()[index];
  SceneObject* const parent = SceneObject::Make(Concat("RowParent ", index), sectionHolders.back());
  for (int column = 0; column < kColumns; ++column) {
    SceneObject* const thing = SpawnThing(row[column], ColumnX(column), index);
    if (!thing) continue;
    thing->Get<Block>()->SetupFromData(index, column);
    thing->SetParent(parent, false);
  }
  return IsWordRow(row);
}

SceneObject* This::SpawnThing(SnakeGridSpaceType type, float x, int y) const {
  const SceneObject* const original = TemplateOf(type);
  if (!original) return nullptr;
  SceneObject* const thing = SceneObject::Copy(original, getSnakeLevel());
  thing->SetPosition(Vec2{x, float(y)} * kUnit);
  if (type == blankFtuxMessage) Game().avoidText = thing;
  return thing;
}

SceneObject* This::TemplateOf(SnakeGridSpaceType type) const {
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
