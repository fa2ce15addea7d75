/*
 * Shows the state of the level and passes the player's choices to the controller. A tapped tile
 * becomes chosenLetter and brings up the keys that fit; a tapped key is put into the word and
 * submitted. When the controller accepts it, ValidWord sends the key flying, and LandLetter writes
 * the new word on the tiles. Until then the tiles show the old word, so whatever reads them has to
 * land the letter first.
 */
#include "minigames/ladder/WordLadderUIController.h"

#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/ladder/WordLadderController.h"

#include <algorithm>

namespace KVQ::Minigames::Ladder {

DESCRIBE(WordLadderUIController, Component) {
  REQUIRED(container, chosenWord, chosenWordRoot, levelTitle, advice, keyboardLetter,
           keyboardContainers, Arrow, foundWords, checkMark, crossMark, FlyKeyBoardLetter);
  FIELDS(chosenLetterSprite, unChosenLetterSprite);
}

static constexpr int kKeysInARow = 9;
static constexpr float kPlainLetter = 100, kChosenLetter = 90;

static void Bounce(SceneObject* object) {
  // Ends a bounce still under way, so that the new one does not start from a half-changed scale.
  Tween::CompleteAll(object);
  Tween::PunchScale(object, {0.16f, 0.16f}, 0.25f, 3);
}

void WordLadderUIController::Initialize() {
  if (std::exchange(initialized, true)) return;
  for (int i = 0; i < MAX_LETTER_UNICODE - MIN_LETTER_UNICODE; ++i) {
    // Nine keys go into each container: A to I, J to R, S to Z, so three containers are needed.
    // The keys are stored in alphabetical order, and the driver finds them by that order.
    SceneObject* const key = SceneObject::Copy(keyboardLetter, keyboardContainers[i / kKeysInARow]);
    const std::string letter(1, char(MIN_LETTER_UNICODE + i));
    keyboardLetters.emplace_back(key->Get<WordLadderKeyboardLetter>())->Setup(letter, i);
    key->SetName("Key" + letter);
    key->SetActive(false);
  }
  for (int i = 0; i < WordLadderController::MAX_WORD_LENGTH; ++i) {
    SceneObject* const tile = SceneObject::Copy(chosenWord, chosenWordRoot);
    // The A is a filler; SetupChosenLetters writes the real letters.
    chosenLetters.emplace_back(tile->Get<WordLadderLetter>())->Setup("A", i);
    tile->SetName(Concat("Tile", i));
    tile->SetActive(false);
  }
}

// ---- a new level ----

void WordLadderUIController::StartLevel(const WordLadderLevel& level) {
  // Does nothing if the screen was already built, so it does not matter which of the two calls
  // comes first.
  Initialize();
  FlyKeyBoardLetter->Hide();
  chosenLetter = nullptr;
  SetupChosenLetters(level);
  Arrow->SetActive(false);
  RestChosenLetters();
  checkMark->SetActive(false);
  crossMark->SetActive(false);
  RestFoundWord();
  HideKeyboard();
  // The places are numbered so that the words of the sentence can be translated apart from the
  // level's own: {2} {0} {3} {1} reads "Change CAT to DOG".
  levelTitle->SetText(Format(
      "<color=#ffe14d> <size=50>{2}</size></color> <size=70>{0}</size> "
      "<color=#ffe14d><size=70>{3}</size></color> <size=90>{1}</size>",
      level.startingWord, level.requiredWord, Localization::Localize("ladder_change", "Change"),
      Localization::Localize("ladder_to", "to")));
  // LevelComplete has put the result of the last round here, so the advice is written anew for
  // each level.
  advice->SetText(Localization::Localize(
      "ladder_advice",
      "Tap a letter to change it.<br>Choose well: if it makes no new word, you fall!"));
  ToggleUI(true);
  Bounce(chosenWordRoot);
}

void WordLadderUIController::ToggleUI(bool state) {
  ShowField(container, state);
}

void WordLadderUIController::SetupChosenLetters(const WordLadderLevel& level) {
  for (size_t i = 0; i < chosenLetters.size(); ++i) {
    // A word of three letters uses tiles 0 to 2 and switches off 3 and 4. CalculateWord relies on
    // this to know where the word ends.
    const bool shown = i < level.startingWord.size();
    chosenLetters[i]->object()->SetActive(shown);
    if (shown) chosenLetters[i]->Setup(level.chosenWord.substr(i, 1), int(i));
  }
  RestChosenLetters();
}

void WordLadderUIController::RestChosenLetters() {
  for (WordLadderLetter* const tile : chosenLetters)
    tile->SetSpriteAndText(unChosenLetterSprite, kPlainLetter);
}

void WordLadderUIController::RestFoundWord() {
  for (Label* const word : foundWords) word->SetText(" ");
}

void WordLadderUIController::HideKeyboard() {
  for (const WordLadderKeyboardLetter* const key : keyboardLetters) key->object()->SetActive(false);
  advice->object()->SetActive(true);
}

// ---- a step ----

void WordLadderUIController::LetterChosen(int clickedIndex) {
  LandLetter();  // the next word is read from the tiles, so they must be up to date
  // Comes after LandLetter, because hiding drops the callback that would have landed the letter.
  FlyKeyBoardLetter->Hide();
  // The tile is marked after landing, since SetupChosenLetters puts all tiles back to their plain
  // look.
  chosenLetter = chosenLetters[clickedIndex];
  chosenLetter->SetSpriteAndText(chosenLetterSprite, kChosenLetter);
  Audio().PlayGameSpecificSound("Pick");
  // Two moves at once would pull the arrow towards different tiles.
  arrowMove.Stop();
  arrowMove = StartRoutine(MoveArrow(chosenLetter->object()->worldPosition().x));

  // This may lose the round and call LevelComplete before it returns. The list is then empty, so
  // the lines below keep the keys hidden and the advice, now with the result, visible.
  const auto letters =
      WordLadderController::Instance()->GenerateLettersForTappedLetter(clickedIndex);
  for (const WordLadderKeyboardLetter* const key : keyboardLetters)
    key->object()->SetActive(std::ranges::count(letters, key->Letter()) > 0);
  advice->object()->SetActive(letters.empty());
}

Routine WordLadderUIController::MoveArrow(float x) {
  Arrow->SetActive(true);
  const Vec2 stop{x, Arrow->worldPosition().y};
  co_await Approach(Arrow, stop, 0.3f);
}

void WordLadderUIController::SubmitLetter(WordLadderKeyboardLetter* item) {
  // ValidWord clears chosenLetter, so a second key pressed after an accepted one does nothing
  // until a tile is picked again.
  if (!chosenLetter) return;
  // Has to be set before SubmitWord, which calls ValidWord, where the flight takes its start from
  // this key.
  itemClicked = item;
  Arrow->SetActive(false);
  WordLadderController::Instance()->SubmitWord(CalculateWord(item));
}

std::string WordLadderUIController::CalculateWord(
    const WordLadderKeyboardLetter* toCalculate) const {
  std::string word;
  // With C, A, T on the tiles, the A chosen and the key O, this gives COT.
  for (const WordLadderLetter* const tile : chosenLetters)
    if (tile->object()->active())
      word += tile == chosenLetter ? toCalculate->Letter() : tile->Letter();
  return word;
}

void WordLadderUIController::ValidWord(const WordLadderLevel& level) {
  UpdateFoundWords(level);
  HideKeyboard();
  Audio().PlayGameSpecificSound("Step");
  const WordLadderLetter* const key = std::exchange(itemClicked, nullptr);
  const WordLadderLetter* const tile = std::exchange(chosenLetter, nullptr);
  // With no key or tile to fly between, the word is shown at once.
  if (!key || !tile) return SetupChosenLetters(level);
  FlyKeyBoardLetter->setUp(key->Letter(), key->object()->worldPosition(),
                           tile->object()->worldPosition(),
                           {this, &WordLadderUIController::LandLetter});
}

void WordLadderUIController::LandLetter() {
  // Takes the word as it is now, not as it was when the flight began.
  SetupChosenLetters(WordLadderController::Instance()->currentLevel);
}

void WordLadderUIController::UpdateFoundWords(const WordLadderLevel& level) {
  const size_t rungs = std::min(foundWords.size(), level.ladder.size());
  // The ladder has its oldest word first and the labels run from the top down, so they are filled
  // from the back. For CAT, COT the lowest label gets CAT and the one above it COT, which then
  // bounces as the newest.
  for (size_t i = 0; i < rungs; ++i) foundWords.rbegin()[i]->SetText(level.ladder[i]);
  if (rungs > 0) Bounce(foundWords.rbegin()[rungs - 1]->object()->parent());
}

void WordLadderUIController::LevelComplete(bool victory) {
  // Brings the advice back into view, where the result is written next.
  HideKeyboard();
  (victory ? checkMark : crossMark)->SetActive(true);
  advice->SetText(
      victory ? Localization::Localize("ladder_won", "You reached the top!")
              : Localization::Localize("ladder_lost", "No other letter makes a new word there."));
  Audio().PlayGameSpecificSound(victory ? "Win" : "Lose");
}

}  // namespace KVQ::Minigames::Ladder
