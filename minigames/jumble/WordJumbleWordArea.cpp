/*
 * Holds the play within one word: a row of slots for the answer and a shuffled row of tiles, one
 * for each letter. A tapped tile hides itself and goes to the first empty slot; a tapped slot
 * gives back its letter and those behind it. When the last slot fills, SubmitWord compares the
 * word and either shakes the row or marks it complete for good. Hints fill a slot with a confirmed
 * letter that can't be taken back. A tile and its slot stay linked through letterTile, so that a
 * reset can show the tile again.
 */
#include "minigames/jumble/WordJumbleWordArea.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/HintPlaces.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>

namespace KVQ::Minigames::WordJumble {

static void Play(std::string_view sound) {
  Audio().PlayGameSpecificSound(sound);
}

// ---- a letter to place ----

DESCRIBE(WordJumbleLetterTile, Component) {
  REQUIRED(letter, button);
}

void WordJumbleLetterTile::OnCreated() {
  button->clicked.Add(this, &WordJumbleLetterTile::OnLetterClick);
}

// The button's state is the sole record of use, so tiles locked by the tutorial count as used too.
bool WordJumbleLetterTile::used() const {
  return !button->interactable();
}

void WordJumbleLetterTile::Init(WordJumbleWordArea* area, char shown) {
  wordAreaParent = area;
  character = shown;
  letter->SetText(std::string(1, shown));
}

void WordJumbleLetterTile::OnLetterClick() {
  HideLetter();
  wordAreaParent->LetterTileClicked(this);
}

void WordJumbleLetterTile::HideLetter() {
  button->SetInteractable(false);
  GetOrAdd<FadeGroup>()->SetAlpha(0);
}

void WordJumbleLetterTile::ReshowLetter() {
  button->SetInteractable(true);
  GetOrAdd<FadeGroup>()->SetAlpha(1);
}

// ---- a slot ----

DESCRIBE(WordJumbleAnswerLetter, Component) {
  REQUIRED(letter, button, icing);
}

void WordJumbleAnswerLetter::OnCreated() {
  button->clicked.Add(this, &WordJumbleAnswerLetter::OnLetterClick);
}

bool WordJumbleAnswerLetter::IsLetterSet() const {
  return !letter->text().empty();
}

SceneObject* WordJumbleAnswerLetter::biscuit() const {
  return letter->object()->parent();
}

void WordJumbleAnswerLetter::Init(WordJumbleWordArea* area) {
  wordAreaParent = area;
  ResetLetter();
}

void WordJumbleAnswerLetter::SetLetter(WordJumbleLetterTile* tile, bool confirm) {
  letter->SetText(std::string(1, tile->character));
  confirmed = confirm;
  letterTile = tile;
  icing->SetActive(confirm);
  biscuit()->SetActive(true);
  // A slide still running from an earlier letter would pull against the new one, so it is stopped
  // before the letter jumps to the tile and glides to its slot.
  Tween::KillAll(biscuit());
  biscuit()->SetWorldPosition(tile->object()->worldPosition());
  Tween::Move(biscuit(), {}, 0.16f);
}

void WordJumbleAnswerLetter::ResetLetter() {
  // Keeps hinted letters in place, whichever slot a reset starts from.
  if (confirmed) return;
  if (letterTile) letterTile->ReshowLetter();
  letterTile = nullptr;
  letter->SetText("");
  biscuit()->SetActive(false);
}

void WordJumbleAnswerLetter::OnLetterClick() {
  wordAreaParent->AnswerLetterClicked(this);
}

// ---- the word ----

DESCRIBE(WordJumbleWordArea, Component) {
  REQUIRED(answerArea, inputArea, doneMark);
}

void WordJumbleWordArea::Init(const std::string& word, const SceneObject* slotMoldkit,
                              const SceneObject* tileMoldkit) {
  correctAnswer = word;
  for (size_t i = 0; i < word.size(); ++i) {
    WordJumbleAnswerLetter* const slot =
        SceneObject::Copy(slotMoldkit, answerArea)->Get<WordJumbleAnswerLetter>();
    slot->object()->SetName(Concat("Slot", i));
    slot->Init(this);
    answerLetters.emplace_back(slot);
    WordJumbleLetterTile* const tile =
        SceneObject::Copy(tileMoldkit, inputArea)->Get<WordJumbleLetterTile>();
    tile->object()->SetName(Concat("Tile", i));
    tile->Init(this, word[i]);
    inputLetters.emplace_back(tile);
  }
  ShuffleTiles();
}

// Once more whenever the tiles happen to spell the answer, or something ugly.
void WordJumbleWordArea::ShuffleTiles() {
  // The shuffle moves the scene objects alone; inputLetters keeps the order of the word.
  const int count = int(inputLetters.size());
  // The tries are limited because some words can't pass: AAA spells the answer in any order. After
  // the last try the tiles stay as they lie.
  for (int attempt = 0; attempt < 20; ++attempt) {
    for (int i = 0; i < count; ++i) inputArea->child(i)->SetIndex(Random().Below(count));
    std::string shown;
    for (const SceneObject* const tile : inputArea->children())
      shown += tile->Get<WordJumbleLetterTile>()->character;
    if (shown != correctAnswer && !Vocabulary::Of("en").Offends(Letters(shown))) return;
  }
}

void WordJumbleWordArea::LetterTileClicked(WordJumbleLetterTile* tile) {
  for (WordJumbleAnswerLetter* const slot : answerLetters) {
    if (slot->IsLetterSet()) continue;
    slot->SetLetter(tile, false);
    // Compares by the slot's place among its siblings, so answerArea must hold the slots in the
    // order of the word. The mark outlasts a reset and changes when another tile is placed here.
    slot->found = tile->character == correctAnswer[slot->object()->index()];
    break;
  }
  Play("Place");
  // Called before the word is checked, so the tutorial hears of the last letter before it hears of
  // the finished word.
  if (onLetterSubmitted) onLetterSubmitted();
  if (checkCanSubmit()) SubmitWord();
}

void WordJumbleWordArea::AnswerLetterClicked(const WordJumbleAnswerLetter* slot) {
  if (IsCompleted || guided) return;
  ResetLetters(slot->object()->index());
  Play("TakeBack");
}

void WordJumbleWordArea::ResetLetters(size_t startIndex) {
  for (size_t i = startIndex; i < answerLetters.size(); ++i) answerLetters[i]->ResetLetter();
}

bool WordJumbleWordArea::checkCanSubmit() const {
  return std::ranges::all_of(
      answerLetters, [](const WordJumbleAnswerLetter* slot) { return slot->IsLetterSet(); });
}

// True when each letter has been found but the word is not filled. For CAT, trying ACT marks the
// T; after taking all back, C and A mark the other two, and the empty last slot still counts as
// found.
bool WordJumbleWordArea::IsFound() const {
  return !checkCanSubmit() &&
         std::ranges::all_of(answerLetters, [](const WordJumbleAnswerLetter* slot) {
           return slot->found || slot->confirmed;
         });
}

void WordJumbleWordArea::SubmitWord() {
  std::string entered;
  for (const WordJumbleAnswerLetter* const slot : answerLetters) entered += slot->character();
  if (entered != correctAnswer) {
    Log::Info("Wrong Answer");
    // Brings a running shake to its end first, so that the new one starts from the resting place
    // and the row does not drift.
    Tween::CompleteAll(answerArea);
    Tween::Shake(answerArea, Vec2{18, 0}, 0.4f);
    return Play("Wrong");
  }
  // Set before the callback and the effects; from here on, taps on slots and hints are ignored,
  // and the gameplay controller sees the word as done.
  IsCompleted = true;
  if (onWordComplete) onWordComplete();
  Log::Info("Correct Answer");
  for (size_t i = 0; i < answerLetters.size(); ++i) {
    answerLetters[i]->icing->SetActive(true);
    Tween::PunchScale(answerLetters[i]->biscuit(), {0.2f, 0.2f}, 0.3f, 1)
        .SetDelay(0.05f * float(i));
  }
  doneMark->SetActive(true);
  Tween::Scale(doneMark, 1, 0.25f).From(Vec2{}).SetEase(Ease::kOutBack);
  Play("Baked");
}

WordJumbleLetterTile* WordJumbleWordArea::FreeTile(char character) const {
  for (WordJumbleLetterTile* const tile : inputLetters)
    if (tile->character == character && !tile->used()) return tile;
  return nullptr;
}

void WordJumbleWordArea::Hint() {
  if (IsCompleted || guided) return;
  std::vector<int> viable;
  // An open word has at least one such slot, since a word with each letter confirmed would have
  // been submitted as correct.
  for (int i = 0; i < std::ssize(answerLetters); ++i)
    if (!answerLetters[i]->confirmed) viable.push_back(i);
  Log::Info("viable ", viable.size());
  const int index =
      Random().Pick(WorthAHint(viable, [this](int i) { return answerLetters[i]->found; }));
  // The wanted letter may lie in a wrong slot, so the unconfirmed ones are emptied first. After
  // that FreeTile finds a tile, because confirmed slots hold just the letters that belong there.
  ResetLetters(0);
  WordJumbleLetterTile* const tile = FreeTile(correctAnswer[index]);
  answerLetters[index]->SetLetter(tile, true);
  tile->HideLetter();
  Play("Place");
  // A hint may fill the last gap, and then it completes the word as a tap would.
  if (checkCanSubmit()) SubmitWord();
}

}  // namespace KVQ::Minigames::WordJumble
