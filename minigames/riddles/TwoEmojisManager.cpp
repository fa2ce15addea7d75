/*
 * Deals riddles from a shrinking pool and judges the spelled answer. Taps on tiles and blocks come
 * in here, change currentAnswerCharacters, and go on to the screen, which moves the letters. As
 * soon as no cell is empty, CheckForAnswer marks the riddle won or lost and the round takes over.
 * The screen's ShouldDisable holds input back while letters are returning.
 */
#include "minigames/riddles/TwoEmojisManager.h"

#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/HintPlaces.h"
#include "minigames/frame/Minigame.h"
#include "minigames/riddles/TwoEmojisFTUXManager.h"
#include "minigames/riddles/TwoEmojisTiles.h"
#include "minigames/riddles/TwoEmojisUIController.h"

#include <algorithm>

namespace KVQ::Minigames::TwoEmojis {

DESCRIBE(TwoEmojisManager, Component) {}

static const Minigame twoEmojis(40, {.id = "TwoEmojis",
                                     .name = "Two Emojis",
                                     .scene = "minigame_twoemojis",
                                     .sprite = "Icon_TwoEmojis",
                                     .unlockLevel = 20,
                                     .dlcPack = "riddles",
                                     .deeplinkIndex = 7});

static constexpr int kTutorialLetters = 9;
static constexpr size_t kRefillAt = 9;
static constexpr float kAnswerSeconds = 1;

void TwoEmojisManager::OnStart() {
  Play();
  hasAdded = true;
}

// ---- levels ----

void TwoEmojisManager::LoadData() {
  // A missing or unreadable file leaves the pool empty, which LoadLevel reports. The index of a
  // riddle is its place in the file, from 0.
  levels.clear();
  const Json file = Json::Parse(Resources::Text("minigames/TwoEmojis/emojis_levels").value_or(""))
                        .value_or(Json());
  for (const Json& row : file)
    levels.emplace_back(int(levels.size()), row["emojis"], row["answer"].Text());
}

// When the draws find none that is short enough, the last one stands; in the tutorial the shortest.
int TwoEmojisManager::DrawLevel() const {
  // The pool must not be empty; LoadLevel checks that. There are at most as many redraws as
  // riddles, so the search ends even when none is short enough.
  const int pool = int(levels.size());
  const int most = Tutorial().ftux ? kTutorialLetters
                                   : J2ELevel::GetNumberOfLettersForIndex(GetPlayerCurrentLevel());
  int drawn = Random().Below(pool);
  for (int i = 0; i < pool && levels[drawn].LetterCount() > most; ++i) drawn = Random().Below(pool);
  if (!Tutorial().ftux || levels[drawn].LetterCount() <= most) return drawn;
  return int(std::ranges::min_element(levels, {}, &J2ELevel::LetterCount) - levels.begin());
}

void TwoEmojisManager::LoadLevel() {
  if (levels.empty()) return Log::Error("Two Emojis has no levels");
  const int drawn = DrawLevel();
  // A copy, because the riddle is erased from the pool just below.
  currentLevel = levels[drawn];
  if (hasAdded) TrackRemovedLevel(currentLevel);
  levels.erase(levels.begin() + drawn);
  // The cells and ftuxIndex are reset before StartLevel, which may start the tutorial and so ask
  // for the next letter.
  currentAnswerCharacters.assign(currentLevel.LetterCount(), kEmpty);
  ftuxIndex = 0;
  // Otherwise the timer of a lost riddle could still fill the new blocks by way of DisplayAnswer.
  CancelTimer("answer");
  Ui().ToggleUI(true);
  Ui().StartLevel(currentLevel);
  // Reloads the whole list, played riddles included. With 50 in the file, the 41st deal leaves 9
  // and brings back all 50.
  if (levels.size() <= kRefillAt) LoadData();
}

// ---- the answer ----

bool TwoEmojisManager::TakesInput() const {
  return TakesMoves() && !Ui().ShouldDisable() && !currentAnswerCharacters.empty();
}

// Empty once the last letter is placed. Callers on the screen turn that into 0, a letter that no
// dealt tile has.
std::optional<char> TwoEmojisManager::GetAnswerNextLetter() const {
  if (ftuxIndex >= currentLevel.LetterCount()) return std::nullopt;
  return currentLevel.StrippedAnswer()[ftuxIndex];
}

void TwoEmojisManager::LetterClick(TwoEmojisItem* tile) {
  // In the tutorial only the letter asked for is taken. An empty optional equals no letter, so
  // after the last one every tile is refused.
  if (!TakesInput() || (Tutorial().ftux && tile->letter != GetAnswerNextLetter())) return;
  // The leftmost gap, which may lie before hinted letters: with C-T- the next letter goes to cell
  // 1.
  const size_t cell = currentAnswerCharacters.find(kEmpty);
  currentAnswerCharacters[cell] = tile->letter;
  Ui().OnLetterBlockClicked(tile->letter, int(cell), tile);
  CheckForAnswer();
}

void TwoEmojisManager::AnswerClick(const TwoEmojisAnswer* block,
                                   const std::vector<Ref<TwoEmojisAnswer>>& blocks) {
  if (!TakesInput() || currentAnswerCharacters[block->index] == kEmpty) return;
  // Everything from the tapped block on goes, except hints. With CATS and a hinted T, tapping A
  // leaves C-T-. The cells are cleared at once, while the screen returns the letters one after
  // another.
  for (int i = block->index; i < std::ssize(blocks); ++i)
    if (!blocks[i]->isHinted) ClearCurrentAnswerChar(i);
  Ui().OnAnswerBlockClicked(block->index);
}

// A wrong letter is put right only when every empty place has been found.
void TwoEmojisManager::Hint() {
  std::vector<const TwoEmojisAnswer*> open;
  for (const TwoEmojisAnswer* const block : Ui().answerBlocks)
    if (!block->isHinted) open.push_back(block);
  if (open.empty()) return;
  open = WorthAHint(open, [](const TwoEmojisAnswer* block) { return block->found; });
  open = WorthAHint(open, [](const TwoEmojisAnswer* block) { return block->letter != 0; });
  const int cell = Random().Pick(open)->index;
  Ui().Hinted(cell);
  // Written after Hinted, whose TakeBack sets this very cell to kEmpty; in the other order the
  // letter would be lost.
  currentAnswerCharacters[cell] = currentLevel.StrippedAnswer()[cell];
  if (!Ui().ShouldDisable()) CheckForAnswer();  // else typed letters are on their way back
}

void TwoEmojisManager::CheckForAnswer() {
  // The first check keeps a riddle from being judged twice, which would count a second loss.
  if (decided() || currentAnswerCharacters.find(kEmpty) != std::string::npos) return;
  if (currentAnswerCharacters == currentLevel.StrippedAnswer()) {
    _continuesUsed = 0;
    Ui().MarkCorrectAnswer();
    Won(kMarkSeconds);
    if (Tutorial().ftux) Tutorial().EndFTUX();
  } else {
    ++_continuesUsed;
    Ui().MarkWrongAnswer();
    // The cross stands for 0.5 seconds, then the right answer for 1, so the loss is passed on
    // after 1.5.
    After(kMarkSeconds, "answer", [] { Ui().DisplayAnswer(); });
    Lost(kMarkSeconds + kAnswerSeconds);
  }
}

// ---- for the frame ----

void TwoEmojisManager::OnRestartFromCheckpoint() {
  _continuesUsed = 0;
  LoadLevel();
}

// The next riddle is dealt beneath the window of a checkpoint.
void TwoEmojisManager::GiveWay(Window window) {
  if (window == Window::kCheckpoint) return BeginNext();
  Ui().ToggleUI(window == Window::kEnd);
}

void TwoEmojisManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Continues Used", _continuesUsed);
}

std::string TwoEmojisManager::ReturnWordPool() const {
  std::string text = "CURRENT J2E LEVEL POOL\n";
  for (const J2ELevel& level : levels) text += Format("Level: {0}\n", level.Answer());
  text += "\nJ2E LEVEL GRAVEYARD\n";
  for (const J2ELevel& level : removedLevels) text += Format("Used level: {0}\n", level.Answer());
  return text;
}

}  // namespace KVQ::Minigames::TwoEmojis
