#include "minigames/emojimatch/EmojiMatchDisplay.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/emojimatch/EmojiMatchUIController.h"
#include "minigames/frame/emoji/EmojiManagerMinigames.h"

namespace KVQ::Minigames::EmojiMatch {

using This = EmojiMatchDisplay;
using Card = EmojiMatchCardDisplay;
using Phrase = EmojiMatchPhraseDisplay;
static const auto described = Describe<This, Component>("EmojiMatchDisplay")
                                  .Required("backgrounds", &This::backgrounds)
                                  .Required("circles", &This::circles)
                                  .Required("correct_check", &This::correct_check)
                                  .Required("incorrect_x", &This::incorrect_x);
static const auto describedCard =
    Describe<Card, This>("EmojiMatchCardDisplay").Required("emoji_grid", &Card::emoji_grid);
static const auto describedPhrase =
    Describe<Phrase, This>("EmojiMatchPhraseDisplay").Required("phraseText", &Phrase::phraseText);

static EmojiMatchUIController& Ui() {
  return *EmojiMatchUIController::Instance();
}

void This::SetState(MatchDisplayState state) {
  for (size_t i = 0; i < backgrounds.size(); ++i) {
    backgrounds[i]->SetActive(i == size_t(state));
    circles[i]->SetActive(i == size_t(state));
  }
  correct_check->SetActive(state == MatchDisplayState::Correct);
  incorrect_x->SetActive(state == MatchDisplayState::Incorrect);
}

void This::DisplaySelectedState(bool selected) {
  SetState(selected ? MatchDisplayState::Selected : MatchDisplayState::Unselected);
}

void This::CompleteMe(bool matched) {
  completed = matched;
  SetState(matched ? MatchDisplayState::Correct : MatchDisplayState::Incorrect);
  Tween::PunchScale(matched ? correct_check : incorrect_x, {0.5f, 0.5f}, 0.3f, 2);
}

Vec2 This::GetLinePosition() const {
  return circles[0]->worldPosition();
}

void This::OnPointerUp(const Pointer&) {
  if (!Ui().dragging()) MaybeDeselectMe(false);
}

void This::OnPointerEnter(const Pointer&) {
  if (Ui().dragging()) SelectMe();
}

// A quick finger has left the piece before its drag is told.
void This::OnPointerExit(const Pointer& pointer) {
  MaybeDeselectMe(Ui().dragging() || pointer.down());
}

void This::OnDragBegin(const Pointer&) {
  Ui().BeginDrag();
}

void This::OnDrag(const Pointer& pointer) {
  Ui().UpdateLineRenderer(pointer);
}

void This::OnDragEnd(const Pointer&) {
  Ui().EndDrag();
}

void Card::Init(std::string_view emojis, int pairIndex) {
  index = pairIndex;
  for (const std::string& key : Split(emojis, ","))
    SceneObject::Make(Format("Emoji_{0}", emoji_grid->children().size()), emoji_grid)
        ->Add<EmojiDisplay>()
        ->DisplayEmoji(key);
  SetState(MatchDisplayState::Unselected);
}

void Card::SelectMe() {
  if (!completed) Ui().SelectCard(this);
}

void Card::MaybeDeselectMe(bool isDragging) {
  if (!completed) Ui().MaybeDeselectCard(this, isDragging);
}

void Phrase::Init(std::string_view phrase, int pairIndex) {
  index = pairIndex;
  phraseText->SetText(phrase);
  SetState(MatchDisplayState::Unselected);
}

void Phrase::SelectMe() {
  if (!completed) Ui().SelectPhrase(this);
}

void Phrase::MaybeDeselectMe(bool isDragging) {
  if (!completed) Ui().MaybeDeselectPhrase(this, isDragging);
}

}  // namespace KVQ::Minigames::EmojiMatch
