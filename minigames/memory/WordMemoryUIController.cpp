/*
 * Deals the cards of a level, shows them once and plays the effects of each move. LoadLevel builds
 * the rows and starts FaceUpOnStart, which clears the manager's Locked when the cards are down
 * again. From then on a click turns its card and passes the index to the manager; the two Delay
 * routines then hide a pair or turn it back.
 */
#include "minigames/memory/WordMemoryUIController.h"

#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/memory/WordMemoryManager.h"

namespace KVQ::Minigames::WordMemory {

// ---- a card ----

DESCRIBE(CardItem, MyButton) {
  REQUIRED(label, back, face, content);
}

void CardItem::Init(int position, std::string_view word) {
  constexpr float kDealtEvery = 0.03f;
  index = position;
  object()->SetName(Concat("Card", position + 1));
  label->SetText(word);
  face->object()->SetActive(false);
  Tween::Scale(object(), 1, 0.3f)
      .From(Vec2{0, 0})
      .SetDelay(kDealtEvery * float(position))
      .SetEase(Ease::kOutBack);
}

void CardItem::Turn(bool up) {
  constexpr float kHalfATurn = 0.08f;
  // Turning to the side already shown does nothing, so FaceDownAll and repeated calls start no
  // needless animation.
  if (std::exchange(faceUp, up) == up) return;
  // Ends a turn still under way, or two sequences would work on the same faces and width.
  Tween::CompleteAll(this);
  // The faces are swapped while the card has no width, so the change is not seen; the turn takes
  // 0.16 s.
  Sequence(this)
      .Append(Tween::ScaleX(content, 0, kHalfATurn))
      .Call([this, up] {
        back->object()->SetActive(!up);
        face->object()->SetActive(up);
      })
      .Append(Tween::ScaleX(content, 1, kHalfATurn));
}

// Only the content goes: the card object keeps its place in the row, and faceUp is left as it was,
// so a matched card goes on refusing clicks.
void CardItem::Hide() {
  Tween::Scale(content, 0, 0.22f).SetEase(Ease::kInBack).OnComplete(this, [this] {
    content->SetActive(false);
  });
}

void CardItem::OnButtonClick() {
  WordMemoryManager& game = *WordMemoryManager::Instance();
  if (faceUp || !game.CanPlay()) return;
  Audio().PlayGameSpecificSound("Turn");
  FaceUp();
  game.FaceUpCard(index);
}

// ---- the table ----

DESCRIBE(WordMemoryUIController, Component) {
  REQUIRED(cardItemMoldkit, cardRowMoldkit, cardHolder, livesText, advice, confetti);
}

// The cards of each row, by the number of pairs.
static const std::map<int, std::vector<int>> layout = {
    {3, {3, 3}},       {4, {2, 3, 3}},    {5, {2, 3, 3, 2}},    {6, {3, 3, 3, 3}},
    {7, {3, 4, 4, 3}}, {8, {4, 4, 4, 4}}, {9, {3, 4, 4, 4, 3}}, {10, {4, 4, 4, 4, 4}}};

void WordMemoryUIController::LoadLevel(int, int lives, int pairs,
                                       const std::vector<std::string>& words) {
  constexpr int kMostPairsOfLargeCards = 6;
  // A routine left from the last level would use its old indices on the new cards.
  StopAllRoutines();
  SetLives(lives, lives);
  confetti->SetActive(false);
  // Walks a copy, since destroying a row changes the list of children.
  for (SceneObject* const row : std::vector(cardHolder->children())) row->DestroyNow();
  cards.clear();
  // The rows add up to two cards a pair: 5 pairs give 2 + 3 + 3 + 2 = 10 cards, so words needs 10
  // entries. at() throws for pairs outside 3..10.
  for (const int length : layout.at(pairs)) {
    SceneObject* const row = SceneObject::Copy(cardRowMoldkit, cardHolder);
    for (int i = 0; i < length; ++i) {
      CardItem* const card = SceneObject::Copy(cardItemMoldkit, row)->Get<CardItem>();
      card->Init(int(cards.size()), words[cards.size()]);
      cards.emplace_back(card);
    }
  }
  cardHolder->SetScale(pairs <= kMostPairsOfLargeCards ? 1.22f : 1);
  StartRoutine(FaceUpOnStart());
}

Routine WordMemoryUIController::FaceUpOnStart() {
  advice->SetText(Localization::Localize("word_memory_look", "Remember where the words are!"));
  co_await SecondsOfPlay(1);
  Audio().PlayGameSpecificSound("Turn");
  FaceUpAll();
  co_await SecondsOfPlay(2);
  Audio().PlayGameSpecificSound("Turn");
  FaceDownAll();
  advice->SetText(Localization::Localize("word_memory_find", "Find the pairs!"));
  WordMemoryManager::Instance()->Locked = false;
}

void WordMemoryUIController::SetLives(int lives, int maxLives) const {
  livesText->SetText(Format("{0} / {1}", lives, maxLives));
  // With no life lost, as when a level is loaded, the text is set without a shake.
  if (lives < maxLives) Tween::PunchScale(livesText->object()->parent(), {0.25f, 0.25f}, 0.35f, 3);
}

void WordMemoryUIController::FaceUpAll() const {
  for (CardItem* const card : cards) card->FaceUp();
}

void WordMemoryUIController::FaceDownAll() const {
  for (CardItem* const card : cards) card->FaceDown();
}

Routine WordMemoryUIController::DelayHidePair(int card1, int card2) {
  for (const int card : {card1, card2})
    Tween::Tint(cards[card]->face->object(), Color::Hex(0xb8f5d8), 0.3f);
  co_await SecondsOfPlay(kPairSeconds);
  for (const int card : {card1, card2}) cards[card]->Hide();
}

Routine WordMemoryUIController::DelayFaceDownPair(int card1, int card2) {
  // The shake waits 0.2 s for the second card's turn of 0.16 s, and is over at 0.65 s, before both
  // are turned down.
  for (const int card : {card1, card2})
    Tween::PunchRotation(cards[card]->content, 7, 0.45f, 5).SetDelay(0.2f);
  co_await SecondsOfPlay(kPairSeconds);
  for (const int card : {card1, card2}) cards[card]->FaceDown();
}

}  // namespace KVQ::Minigames::WordMemory
