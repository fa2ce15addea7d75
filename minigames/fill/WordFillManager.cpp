/*
 * Loads the tables once, builds a board for the player's level and reports wins and losses to the
 * round it is derived from. Begin is the path for a new board: CreateLevel chooses size, time,
 * category and letters, the tutorial gets its phase, and the screen then lays the board out.
 * Building tries combinations in random order and, for each, the categories that have enough
 * words. The screen calls back through BeatLevel and LostLife when a board is decided.
 */
#include "minigames/fill/WordFillManager.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/fill/WordFillFTUXManager.h"
#include "minigames/fill/WordFillUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/themes/Resting.h"
#include "words/levels/Vocabulary.h"

namespace KVQ::Minigames::WordFill {

DESCRIBE(WordFillManager, Component) {}

static const Minigame fill(140, {.id = "WordFill",
                                 .name = "Word Fill",
                                 .scene = "minigame_fill",
                                 .sprite = "Icon_WordFill",
                                 .unlockLevel = 20,
                                 .dlcPack = "fill",
                                 .deeplinkIndex = 10});

// There may be no session, and the board is then played without one.
void WordFillManager::OnStart() {
  if (auto* const session = MinigameManager::Instance()) session->livesOfAContinue = kLives;
  Play();
}

// The flag is set in the same step as it is read, so later calls do not load again.
void WordFillManager::Initialize() {
  if (!std::exchange(init, true)) LoadData();
}

// ---- the files ----

static Json Read(std::string_view resource) {
  // A file that is missing or cannot be parsed becomes an empty value, so the loading goes on with
  // an empty table after the error is logged.
  const Json file = Json::Parse(Resources::Text(resource).value_or("")).value_or(Json());
  if (file.empty()) Log::Error("The file ", resource, " cannot be read");
  return file;
}

void WordFillManager::LoadData() {
  levelTimers.clear();
  levelSizes.clear();
  const Json levels = Read("minigames/WordFill/word_fill_levels");
  // The file is a flat list of pairs, time first: 30, 6, 45, 9 gives the times 30 and 45 and the
  // sizes 6 and 9. An odd value at the end is dropped, which keeps both lists equally long.
  for (size_t i = 0; i + 1 < levels.size(); i += 2) {
    levelTimers.push_back(float(levels[i].Double()));
    levelSizes.push_back(levels[i + 1].Int());
  }

  categories.clear();
  categoryNames.clear();
  for (const Json& row : Read("minigames/WordFill/word_fill_categories")) {
    const WFCategory category(row);
    // A repeated name ends the whole loading here, before shapes, configurations and words are
    // read.
    if (!categories.emplace(category.name, category).second)
      return Log::Error("Word Fill has two categories named ", category.name);
    categoryNames.push_back(category.name);
  }

  shapeDefs.clear();
  for (const Json& text : Read("minigames/WordFill/shape_def")) {
    const WFLShapeDef shape(text.Text());
    shapeDefs.emplace(shape.id, shape);
  }

  levelConfigs.clear();
  const Json configurations = Read("minigames/WordFill/word_fill_configurations");
  for (const auto& [cells, texts] : configurations.Members())
    for (const Json& text : texts) levelConfigs[Json(cells).Int()].emplace_back(text.Text());

  const Json words = Read("minigames/WordFill/word_fill_words");
  commonAndUncommonWords.clear();
  commonAndUncommonWords.reserve(words.size());
  // The screen looks words up in lower case, so an entry with capitals would not be found.
  for (const Json& word : words) commonAndUncommonWords.insert(word.Text());
}

// ---- boards ----

void WordFillManager::CreateLevel() {
  if (!WordFillFTUXManager::IsFtuxLevel(playerLevel)) {
    if (!levelSizes.empty()) {
      // Levels beyond the table repeat its last row: with 10 rows, level 25 uses row 9. With an
      // empty table the size and time stay as they were.
      const size_t row = std::min<size_t>(playerLevel, levelSizes.size() - 1);
      playerLevelSize = levelSizes[row];
      playerLevelTime = levelTimers[row];
    }
    // A copy, so shuffling leaves the loaded order alone. A size without combinations gives an
    // empty list and leads to the error below.
    std::vector<WFLComb> combinations = levelConfigs[playerLevelSize];
    Random().Shuffle(combinations);
    for (const WFLComb& combination : combinations)
      if (Build(combination)) return;
    Log::Error("Word Fill has no words for a board of ", playerLevelSize, " cells");
  }
  // Reached by tutorial levels, and also by later ones when no combination could be built. Those
  // get the second tutorial board, but SetLevel still ends the tutorial for them, so the clock
  // runs.
  playerLevelSize = WordFillFTUXManager::GetFtuxLevelSize(playerLevel);
  playerLevelTime = WordFillFTUXManager::GetFtuxLevelTime(playerLevel);
  currentLevel = WordFillFTUXManager::GetFtuxLevel(playerLevel);
  playerLevelCategory = WordFillFTUXManager::GetFtuxLevelCategory(playerLevel);
  categoryHist.push_back(playerLevelCategory);
}

bool WordFillManager::Build(const WFLComb& combination) {
  std::vector<std::string> fitting;
  for (const std::string& name : categoryNames)
    if (combination.CanSupport(categories.at(name))) fitting.push_back(name);
  // The drawn category is struck off whether or not it works, so each is tried at most once per
  // combination and the loop ends. A board with too few different words, or with offending rows,
  // passes on to the next category.
  while (!fitting.empty()) {
    const std::string name = DrawRested(fitting, categoryHist);
    std::erase(fitting, name);
    const auto level = combination.CreateLevel(categories.at(name), shapeDefs);
    if (!level || Vocabulary::Of("en").BoardOffends(level->Rows(), level->answers)) continue;
    currentLevel = *level;
    playerLevelCategory = name;
    // Only a board that is really used enters the history that DrawRested is given; beyond 50
    // names the oldest goes.
    categoryHist.push_back(name);
    if (categoryHist.size() > kHistory) categoryHist.erase(categoryHist.begin());
    return true;
  }
  return false;
}

// The order matters: StartLevel reads the time and category that CreateLevel sets, and moves the
// tutorial on from the phase that SetLevel sets.
void WordFillManager::Begin(int level) {
  playerLevel = level;
  CreateLevel();
  WordFillFTUXManager::Instance()->SetLevel(playerLevel);
  Screen().StartLevel(currentLevel);
}

void WordFillManager::ResetLevel() {
  // Has to come before Begin, because starting the board already draws the lives.
  playerLives = kLives;
  Begin(PlayerLevel());
}

// ---- results ----

void WordFillManager::LostLife() {
  Lost(0, WordFillUIController::kEndSeconds);
}

void WordFillManager::BeatLevel() {
  Screen().confetti->SetActive(true);
  Won(0, WordFillUIController::kEndSeconds);
}

// The confetti comes once the window is gone.
void WordFillManager::GiveWay(Window) {
  Screen().confetti->SetActive(false);
}

void WordFillManager::OnRankUpContinue() {
  Screen().confetti->SetActive(true);
  BeginAfter(WordFillUIController::kEndSeconds);
}

// The overlay is up while a tutorial step is being prepared.
bool WordFillManager::IsFrozen() const {
  return Screen().overlay;
}

}  // namespace KVQ::Minigames::WordFill
