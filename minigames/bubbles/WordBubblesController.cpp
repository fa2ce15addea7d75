/*
 * Loads the two tables once, then runs one level after another: it draws the words, hands them to
 * the screen and counts the time down. The screen sends back what the chosen bubbles spell through
 * SubmitWords, and the last word found wins the level. The clock reaching zero loses it. The
 * tables have to be loaded before Play, because levels are drawn from them.
 */
#include "minigames/bubbles/WordBubblesController.h"

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "minigames/bubbles/WordBubblesUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/themes/Resting.h"

#include <algorithm>

namespace KVQ::Minigames::Bubbles {

DESCRIBE(WordBubblesController, Component) {}

static const Minigame bubbles(90, {.id = "WordBubbles",
                                   .name = "Word Bubbles",
                                   .scene = "minigame_bubbles",
                                   .sprite = "Icon_WordBubbles",
                                   .unlockLevel = 20,
                                   .dlcPack = "bubbles",
                                   .deeplinkIndex = 16});

static constexpr int kCategoriesToTry = 8;

static WordBubblesUIController& Screen() {
  return *WordBubblesUIController::Instance();
}

void WordBubblesController::Initialize() {
  // The flag is raised before the work starts, so a repeated call returns at once.
  if (std::exchange(initialized, true)) return;
  LoadCategoryData();
  LoadLevelData();
  Play();
  Log::Info("Controller has been initialized");
}

// ---- the files ----

// The cells of each line below the header.
static std::vector<std::vector<std::string>> ReadTable(std::string_view resource) {
  // Empty lines are dropped first, so the header is the first line with text. A missing resource
  // gives an empty table, which is logged, and the callers carry on with nothing to read.
  const auto lines = Split(Resources::Text(resource).value_or(""), "\n", EmptyParts::Drop);
  std::vector<std::vector<std::string>> table;
  for (size_t i = 1; i < lines.size(); ++i) table.push_back(Split(Trim(lines[i]), ","));
  if (table.empty()) Log::Error("The file ", resource, " cannot be read");
  return table;
}

void WordBubblesController::LoadCategoryData() {
  categoryWords.clear();
  for (const auto& cells : ReadTable("minigames/WordBubbles/WordGameCategoriesCategories")) {
    WordBubblesCategory& category = categoryWords.emplace_back(ToUpper(cells.at(0)));
    // The column gives the length: column 1 holds words of 3 letters, column 6 those of 8. The
    // words themselves are not measured.
    for (int j = 1; j < std::ssize(cells); ++j)
      for (const std::string& word : Split(cells[j], "-", EmptyParts::Drop))
        category.LetterWordsDic[j + 2].push_back(Trim(ToUpper(word)));
  }
}

void WordBubblesController::LoadLevelData() {
  levelDatas.clear();
  for (const auto& cells : ReadTable("minigames/WordBubbles/WordBubblesLevelData")) {
    WordBubblesLevelData row;
    // A time with an "&" in it is not parsed and leaves the row at kNoLimit. A row that cannot be
    // read ends the loading, but the rows before it stay in use.
    if (cells.size() < 3 || !FromText(cells[0], row.LevelIndex) ||
        !(Contains(cells[1], "&") || FromText(cells[1], row.TimeLength)) ||
        !FromText(cells[2], row.FragmentsCount))
      return Log::Error("Word Bubbles cannot read the level ", Join(cells, ","));
    levelDatas.push_back(row);
  }
}

// ---- a level ----

WordBubblesLevelData WordBubblesController::Row(int index) const {
  // Without a table the row asks for 0 fragments and has no time limit. With 30 rows, index 42
  // gets row 29.
  if (levelDatas.empty()) return {};
  return levelDatas[std::min<size_t>(index, levelDatas.size() - 1)];
}

WordBubblesLevel WordBubblesController::DrawLevel(int index, int bubbles) {
  WordBubblesLevelData row = Row(index);
  // With 12 places the count is capped at 11, so the extra fragment still finds a bubble.
  row.FragmentsCount = std::min(row.FragmentsCount, bubbles - 1);  // a level may have one more
  // The oldest entry goes before the new one comes, so the list settles at kHistory + 1 entries.
  if (playedLevel.size() > kHistory) playedLevel.erase(playedLevel.begin());
  std::vector<std::string> names;
  for (const WordBubblesCategory& category : categoryWords) names.push_back(category.Category);

  WordBubblesLevel best;
  // A category may be too small to fill the level. Each one tried is struck from the names, so it
  // is not drawn twice. The fullest level so far is kept, and the search stops early once it has
  // enough fragments.
  for (int tries = 0; tries < kCategoriesToTry && !names.empty(); ++tries) {
    const std::string name = DrawRested(names, playedLevel);
    std::erase(names, name);
    WordBubblesLevel level(row,
                           *std::ranges::find(categoryWords, name, &WordBubblesCategory::Category));
    if (level.Elements.size() > best.Elements.size()) best = std::move(level);
    if (std::ssize(best.Elements) >= row.FragmentsCount) break;
  }
  playedLevel.push_back(best.Category);
  return best;
}

void WordBubblesController::StartLevel() {
  CurrentLevelIndex = PlayerLevel();
  toturalLevel = CurrentLevelIndex == 0;
  FirstLevelCurrentIndex = 0;
  CurrentLevel = toturalLevel
                     ? WordBubblesLevel(Row(0), std::vector<std::string>{"GREEN", "BLUE"})
                     : DrawLevel(CurrentLevelIndex, int(Screen().BubbleElementsPos.size()));
  // Both start equal, so the slider begins at 0.
  totalTime = timer = CurrentLevel.LevelData.TimeLength;
  Screen().StartLevel(CurrentLevel);
  // Pointing comes after the screen's StartLevel, which unlocks the bubbles that PointTo then
  // locks.
  if (toturalLevel) Screen().PointTo(FirstLevelCurrentIndex);
}

void WordBubblesController::OnUpdate() {
  if (!IsPlaying()) return;
  timer -= Time::delta();
  // With 45 of 60 seconds left the slider stands at 0.25. Without a limit both values are the
  // largest float, where subtracting a frame's time is lost in rounding: the slider stays at 0 and
  // the time never runs out.
  Screen().SetTimerSlider(1 - timer / totalTime);
  if (timer <= 0) GameOver();
}

void WordBubblesController::CheckTotural() {
  if (toturalLevel) Screen().PointTo(++FirstLevelCurrentIndex);
}

bool WordBubblesController::SubmitWords(const std::string& word) {
  // The check also strikes the word off the list, so the same word is accepted just once.
  if (!CurrentLevel.IsQulify(word)) return false;
  if (CurrentLevel.IsComplete()) LevelComplete();
  return true;
}

// ---- results ----

void WordBubblesController::LevelComplete() {
  toturalLevel = false;
  Screen().LevelComplete(true);
  Won(kResultSeconds);
}

void WordBubblesController::GameOver() {
  Screen().LevelComplete(false);
  Lost(kResultSeconds);
}

// The count is not refilled by a new level. The screen shows the change when the next StartLevel
// reads it.
bool WordBubblesController::TakeLife() {
  if (remainLives == 0) return false;
  --remainLives;
  return true;
}

void WordBubblesController::GiveWay(Window) {
  Screen().ToggleUI(false);
}

}  // namespace KVQ::Minigames::Bubbles
