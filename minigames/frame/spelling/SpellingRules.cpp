/*
 * Holds the rules that spelling games share: reading word rows, dealing keys and judging answers.
 * BeginWord sets the letters, progress and hint order for a word, and CheckAnswerCorrect compares
 * a full answer with those letters and ends in Won or Lost. What the player sees goes through
 * screen(). Delayed work hangs on self(), so that BeginWord can cancel it in one call.
 */
#include "minigames/frame/spelling/SpellingRules.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/spelling/Keys.h"
#include "minigames/frame/spelling/SpellingScreen.h"
#include "minigames/frame/windows/MinigamesUIController.h"

#include <algorithm>
#include <numeric>

namespace KVQ::Minigames {

const std::array<std::string, 26> SpellingRules::vocabulary = {
    "A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L", "M",
    "N", "O", "P", "Q", "R", "S", "T", "U", "V", "W", "X", "Y", "Z"};

Decimal SpellingRules::hintCost() {
  const MinigameManager* const session = MinigameManager::Instance();
  // Without a session the cost is a default Decimal.
  return session ? session->GetCurrentHintCost() : Decimal();
}

int SpellingRules::GetKeyboardLetterNumByLevel(int levelIndex) {
  constexpr std::pair<int, int> kUpToLevel[] = {{25, 8},   {75, 10},  {125, 12},
                                                {200, 14}, {300, 16}, {400, 18}};
  // The bounds are inclusive and must ascend, as the first match wins: level 25 gets 8 keys, level
  // 26 gets 10, and from 401 on it is 21.
  for (const auto& [last, keys] : kUpToLevel)
    if (levelIndex <= last) return keys;
  return 21;
}

void SpellingRules::QuitGame() {
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowGameOver();
}

Json SpellingRules::ReadRows(std::string_view path) {
  // A missing file becomes empty text and ends in the same error as a broken one.
  const Json rows = Json::Parse(Resources::Text(path).value_or("")).value_or(Json());
  const auto whole = [](const Json& row) { return row.IsArray() && row.size() >= 3; };
  // One row that is no array or has fewer than three entries rejects the whole file, so callers
  // can read the first three of each row unchecked.
  if (rows.IsArray() && !rows.empty() && std::ranges::all_of(rows, whole)) return rows;
  Log::Error("The word file ", path, " cannot be read");
  return {};
}

std::vector<std::string> SpellingRules::LettersFor(std::string_view word, int keyboardLetterNum) {
  // "CAT" with 8 keys gives C, A, T and five random letters; nothing is shuffled here, so the word
  // still stands readable in front.
  return Letters(FillKeys(word, keyboardLetterNum, [] { return Random().Pick(vocabulary)[0]; }));
}

void SpellingRules::BeginWord(std::string_view word) {
  Tween::KillAll(self());  // an answer that was still to be revealed
  answerLetters_ = Letters(word);
  answerProgress = 0;
  // Becomes a random order of the positions, each once: for four letters perhaps 2, 0, 3, 1.
  hintOrder.resize(answerLetters_.size());
  std::iota(hintOrder.begin(), hintOrder.end(), 0);
  Random().Shuffle(hintOrder);
}

void SpellingRules::CheckAnswerCorrect(std::string_view answer) {
  const std::vector<std::string> given = Letters(answer);
  // An unfinished answer is not a wrong one, so it is ignored, as is anything that comes after the
  // word is decided.
  if (decided() || given.empty() || given.size() != answerLetters_.size()) return;
  const bool right = given == answerLetters_;
  Audio().PlayGameSpecificSound(right ? "Win" : "Lose");
  OnAnswer(right);
  if (right) {
    screen().UpdateSuccessLevelUI();
    return Won(kMarkSeconds);
  }
  screen().UpdateFailedLevelUI();
  // Runs as a tween on self(), so a word begun earlier cancels it and the old answer is not shown
  // over the new word.
  Tween::Delay(self(), kMarkSeconds, [this] { RevealAnswer(); });
  Lost(kFailSeconds);
}

void SpellingRules::RevealAnswer() {
  screen().ShowWholeAnswer();
}

// The next word is dealt beneath the window of a checkpoint.
void SpellingRules::GiveWay(Window window) {
  // Any other window leaves the current word as it stands.
  if (window == Window::kCheckpoint) BeginNext();
}

DriverAnswer SpellingRules::Solve(Hands& hands, int moves) {
  return screen().Solve(hands, moves);
}

}  // namespace KVQ::Minigames
