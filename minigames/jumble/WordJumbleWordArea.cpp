#include "minigames/jumble/WordJumbleWordArea.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>

namespace KVQ::Minigames::WordJumble {

static void Play(std::string_view sound) {
  MinigameAudioController::Instance()->PlayGameSpecificSound(sound);
}

// ---- a letter to place ----

using Tile = WordJumbleLetterTile;
static const auto describedTile = Describe<Tile, Component>("WordJumbleLetterTile")
                                      .Required("letter", &Tile::letter)
                                      .Required("button", &Tile::button);

void Tile::OnCreated() {
  button->clicked.Add(this, &Tile::OnLetterClick);
}

bool Tile::used() const {
  return !button->interactable();
}

void Tile::Init(WordJumbleWordArea* area, char shown) {
  wordAreaParent = area;
  character = shown;
  letter->SetText(std::string(1, shown));
}

void Tile::OnLetterClick() {
  HideLetter();
  wordAreaParent->LetterTileClicked(this);
}

void Tile::HideLetter() {
  button->SetInteractable(false);
  GetOrAdd<FadeGroup>()->SetAlpha(0);
}

void Tile::ReshowLetter() {
  button->SetInteractable(true);
  GetOrAdd<FadeGroup>()->SetAlpha(1);
}

// ---- a slot ----

using Slot = WordJumbleAnswerLetter;
static const auto describedSlot = Describe<Slot, Component>("WordJumbleAnswerLetter")
                                      .Required("letter", &Slot::letter)
                                      .Required("button", &Slot::button)
                                      .Required("icing", &Slot::icing);

void Slot::OnCreated() {
  button->clicked.Add(this, &Slot::OnLetterClick);
}

bool Slot::IsLetterSet() const {
  return !letter->text().empty();
}

SceneObject* Slot::biscuit() const {
  return letter->object()->parent();
}

void Slot::Init(WordJumbleWordArea* area) {
  wordAreaParent = area;
  ResetLetter();
}

void Slot::SetLetter(Tile* tile, bool confirm) {
  letter->SetText(std::string(1, tile->character));
  confirmed = confirm;
  letterTile = tile;
  icing->SetActive(confirm);
  biscuit()->SetActive(true);
  Tween::KillAll(biscuit());
  biscuit()->SetWorldPosition(tile->object()->worldPosition());
  Tween::Move(biscuit(), {}, 0.16f);
}

void Slot::ResetLetter() {
  if (confirmed) return;
  if (letterTile) letterTile->ReshowLetter();
  letterTile = nullptr;
  letter->SetText("");
  biscuit()->SetActive(false);
}

void Slot::OnLetterClick() {
  wordAreaParent->AnswerLetterClicked(this);
}

// ---- the word ----

using Area = WordJumbleWordArea;
static const auto describedArea = Describe<Area, Component>("WordJumbleWordArea")
                                      .Required("answerArea", &Area::answerArea)
                                      .Required("inputArea", &Area::inputArea)
                                      .Required("doneMark", &Area::doneMark);

void Area::Init(const std::string& word, const SceneObject* slotMoldkit,
                const SceneObject* tileMoldkit) {
  correctAnswer = word;
  for (size_t i = 0; i < word.size(); ++i) {
    Slot* const slot = SceneObject::Copy(slotMoldkit, answerArea)->Get<Slot>();
    slot->object()->SetName(Concat("Slot", i));
    slot->Init(this);
    answerLetters.emplace_back(slot);
    Tile* const tile = SceneObject::Copy(tileMoldkit, inputArea)->Get<Tile>();
    tile->object()->SetName(Concat("Tile", i));
    tile->Init(this, word[i]);
    inputLetters.emplace_back(tile);
  }
  ShuffleTiles();
}

// Once more whenever the tiles happen to spell the answer, or something ugly.
void Area::ShuffleTiles() {
  const int count = int(inputLetters.size());
  for (int attempt = 0; attempt < 20; ++attempt) {
    for (int i = 0; i < count; ++i) inputArea->child(i)->SetIndex(Random().Below(count));
    std::string shown;
    for (const SceneObject* const tile : inputArea->children())
      shown += tile->Get<Tile>()->character;
    if (shown != correctAnswer && !Vocabulary::Of("en").Offends(Letters(shown))) return;
  }
}

void Area::LetterTileClicked(Tile* tile) {
  for (Slot* const slot : answerLetters) {
    if (slot->IsLetterSet()) continue;
    slot->SetLetter(tile, false);
    break;
  }
  Play("Place");
  if (onLetterSubmitted) onLetterSubmitted();
  if (checkCanSubmit()) SubmitWord();
}

void Area::AnswerLetterClicked(const Slot* slot) {
  if (IsCompleted || guided) return;
  ResetLetters(slot->object()->index());
  Play("TakeBack");
}

void Area::ResetLetters(size_t startIndex) {
  for (size_t i = startIndex; i < answerLetters.size(); ++i) answerLetters[i]->ResetLetter();
}

bool Area::checkCanSubmit() const {
  return std::ranges::all_of(answerLetters, [](const Slot* slot) { return slot->IsLetterSet(); });
}

void Area::SubmitWord() {
  std::string entered;
  for (const Slot* const slot : answerLetters) entered += slot->character();
  if (entered != correctAnswer) {
    Log::Info("Wrong Answer");
    Tween::CompleteAll(answerArea);
    Tween::Shake(answerArea, Vec2{18, 0}, 0.4f);
    return Play("Wrong");
  }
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

Tile* Area::FreeTile(char character) const {
  for (Tile* const tile : inputLetters)
    if (tile->character == character && !tile->used()) return tile;
  return nullptr;
}

void Area::Hint() {
  if (IsCompleted || guided) return;
  ResetLetters(0);
  std::vector<size_t> viable;
  for (size_t i = 0; i < answerLetters.size(); ++i)
    if (!answerLetters[i]->confirmed) viable.push_back(i);
  Log::Info("viable ", viable.size());
  const size_t index = Random().Pick(viable);
  Tile* const tile = FreeTile(correctAnswer[index]);
  answerLetters[index]->SetLetter(tile, true);
  tile->HideLetter();
  Play("Place");
  if (checkCanSubmit()) SubmitWord();
}

}  // namespace KVQ::Minigames::WordJumble
