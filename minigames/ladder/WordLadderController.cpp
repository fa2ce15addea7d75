/*
 * Loads the levels and the word lists, deals a random level and judges each step in it. A tap on a
 * tile comes from the screen to GenerateLettersForTappedLetter, which answers with the letters
 * that fit or ends the round. The key chosen next comes back as a whole word to SubmitWord. Both
 * work on currentLevel, which is brought up to date before the screen is told, because the screen
 * reads it too.
 */
#include "minigames/ladder/WordLadderController.h"

#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/ladder/WordLadderUIController.h"

#include <algorithm>

namespace KVQ::Minigames::Ladder {

DESCRIBE(WordLadderController, Component) {}

static const Minigame wordLadder(50, {.id = "WordLadder",
                                      .name = "Word Ladder",
                                      .scene = "minigame_word_ladder",
                                      .sprite = "Icon_WordLadder",
                                      .unlockLevel = 20,
                                      .dlcPack = "ladder",
                                      .deeplinkIndex = 11});

static constexpr int kShortestWord = 3;
static constexpr float kResultShows = 1.5f;

static WordLadderUIController& Screen() {
  return *WordLadderUIController::Instance();
}

static std::string ReadFile(std::string_view name) {
  return Resources::Text(Concat("minigames/WordLadder/", name)).value_or("");
}

std::string ToText(const WordLadderLevel& level) {
  return Format("[WordLadderLevel: StartingWord={0}, RequiredWord={1}]", level.startingWord,
                level.requiredWord);
}

// ---- files ----

void WordLadderController::Initialize() {
  if (std::exchange(initialized, true)) return;
  // Levels and words have to be there before play begins, as StartLevel gives up without them.
  LoadLevelDefinitions();
  LoadWordsLists();
  Play();
  Log::Info("Controller has been initialized");
}

void WordLadderController::LoadLevelDefinitions() {
  levels.clear();
  const std::vector<std::string> lines = Split(ReadFile("word_ladder_levels"), "\n");
  // The first line is passed over. A row needs two words of equal length, three to five letters:
  // CAT,DOG is kept and CAT,DOGS is skipped.
  for (size_t line = 1; line < lines.size(); ++line) {
    const std::vector<std::string> cells = Split(lines[line], ",");
    if (cells.size() < 2 || cells[0].size() != cells[1].size()) continue;
    if (cells[0].size() >= kShortestWord && cells[0].size() <= MAX_WORD_LENGTH)
      levels.push_back({cells[0], cells[1]});
  }
}

void WordLadderController::LoadWordsLists() {
  for (int length = kShortestWord; length <= MAX_WORD_LENGTH; ++length) {
    for (const char* const list : {"common_words/", "uncommon_words/"}) {
      const Json words = Json::Parse(ReadFile(Concat(list, length))).value_or(Json());
      // Both lists go into one set per length, in upper case like the keys. A length without words
      // gets no entry here, so validWords stays empty when no list could be read.
      for (const Json& word : words) validWords[length].insert(ToUpper(word.Text()));
    }
  }
}

// ---- a level ----

void WordLadderController::StartLevel() {
  if (levels.empty() || validWords.empty()) {
    Log::Error("Word Ladder has no levels or no words");
    Screen().ToggleUI(false);
    return MinigamesUIController::Instance()->ShowLevelLoadError();
  }
  // Swapping the picked level to the back lets it be taken out without moving the others. The list
  // is refilled once it runs out, so the levels are all played before one comes again.
  std::swap(Random().Pick(levels), levels.back());
  currentLevel = std::move(levels.back());
  currentLevel.chosenWord = currentLevel.startingWord;
  levels.pop_back();
  if (levels.empty()) LoadLevelDefinitions();
  Screen().StartLevel(currentLevel);
}

bool WordLadderController::WasUsed(const std::string& word) const {
  // Looks at the last five words at most, so an older one may be used again. The current word is
  // not among them.
  return std::ranges::count(currentLevel.ladder, word) > 0;
}

std::vector<std::string> WordLadderController::GenerateLettersForTappedLetter(int index) {
  const std::string& word = currentLevel.chosenWord;
  std::vector<std::string> letters;
  for (const std::string& change : Changes(validWords[int(word.size())], word, index))
    if (!WasUsed(change)) letters.push_back(change.substr(index, 1));
  // The tap itself loses the round, before a key is chosen. The empty list still goes back to the
  // screen, which then shows no keys.
  if (letters.empty()) GameOver();
  return letters;
}

void WordLadderController::SubmitWord(const std::string& chosenWord) {
  if (WasUsed(chosenWord)) return ShowWordAlreadyUsed(chosenWord);
  // The word left behind becomes the newest rung: going from CAT to COT puts CAT at the end of the
  // ladder. A sixth rung pushes out the oldest.
  currentLevel.ladder.push_back(std::exchange(currentLevel.chosenWord, chosenWord));
  if (currentLevel.ladder.size() > MAX_FOUND_WORDS) currentLevel.ladder.pop_front();
  Screen().ValidWord(currentLevel);
  if (chosenWord == currentLevel.requiredWord) LevelComplete();
}

void WordLadderController::ShowWordAlreadyUsed(const std::string& chosenWord) {
  Screen().WordAlreadyUsed(chosenWord);
}

// ---- its end ----

void WordLadderController::LevelComplete() {
  Screen().LevelComplete(true);
  Won(kResultShows);
}

void WordLadderController::GameOver() {
  // A round is decided once; a later call must not change the mark or report a second result.
  if (decided()) return;
  Screen().LevelComplete(false);
  Lost(kResultShows);
}

void WordLadderController::GiveWay(Window) {
  Screen().ToggleUI(false);
}

}  // namespace KVQ::Minigames::Ladder
