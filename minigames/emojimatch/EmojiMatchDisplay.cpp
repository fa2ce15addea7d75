/*
 * Turns touches on cards and phrases into calls on the UI controller, and shows the state it sends
 * back. A press selects a piece, entering one during a drag selects it too, and leaving or
 * releasing it may let it go. The pieces know nothing of each other: the controller holds the
 * selection, and equal index values mark a pair.
 */
#include "minigames/emojimatch/EmojiMatchDisplay.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/emojimatch/EmojiMatchUIController.h"
#include "minigames/frame/emoji/EmojiManagerMinigames.h"

namespace KVQ::Minigames::EmojiMatch {

DESCRIBE(EmojiMatchDisplay, Component) {
  REQUIRED(backgrounds, circles, correct_check, incorrect_x);
}
DESCRIBE(EmojiMatchCardDisplay, EmojiMatchDisplay) {
  REQUIRED(emoji_grid);
}
DESCRIBE(EmojiMatchPhraseDisplay, EmojiMatchDisplay) {
  REQUIRED(phraseText);
}

void EmojiMatchDisplay::SetState(MatchDisplayState state) {
  // Both lists follow the order of MatchDisplayState, so Selected lights entry 1 of each; circles
  // must be at least as long as backgrounds.
  for (size_t i = 0; i < backgrounds.size(); ++i) {
    backgrounds[i]->SetActive(i == size_t(state));
    circles[i]->SetActive(i == size_t(state));
  }
  correct_check->SetActive(state == MatchDisplayState::Correct);
  incorrect_x->SetActive(state == MatchDisplayState::Incorrect);
}

void EmojiMatchDisplay::DisplaySelectedState(bool selected) {
  SetState(selected ? MatchDisplayState::Selected : MatchDisplayState::Unselected);
}

void EmojiMatchDisplay::CompleteMe(bool matched) {
  // A wrong piece stays open, so it can be selected again once its mark is taken off.
  completed = matched;
  SetState(matched ? MatchDisplayState::Correct : MatchDisplayState::Incorrect);
  Tween::PunchScale(matched ? correct_check : incorrect_x, {0.5f, 0.5f}, 0.3f, 2);
}

Vec2 EmojiMatchDisplay::GetLinePosition() const {
  // The first circle serves in every state, so a line's end doesn't depend on which circle is lit.
  return circles[0]->worldPosition();
}

void EmojiMatchDisplay::OnPointerUp(const Pointer&) {
  // During a drag the release is left to EndDrag, which still needs both selections to judge the
  // pair.
  if (!Ui().dragging()) MaybeDeselectMe(false);
}

void EmojiMatchDisplay::OnPointerEnter(const Pointer&) {
  // Without a drag, merely passing over a piece must not select it.
  if (Ui().dragging()) SelectMe();
}

// A quick finger has left the piece before its drag is told.
void EmojiMatchDisplay::OnPointerExit(const Pointer& pointer) {
  MaybeDeselectMe(Ui().dragging() || pointer.down());
}

void EmojiMatchDisplay::OnDragBegin(const Pointer&) {
  Ui().BeginDrag();
}

void EmojiMatchDisplay::OnDrag(const Pointer& pointer) {
  Ui().UpdateLineRenderer(pointer);
}

void EmojiMatchDisplay::OnDragEnd(const Pointer&) {
  Ui().EndDrag();
}

void EmojiMatchCardDisplay::Init(std::string_view emojis, int pairIndex) {
  index = pairIndex;
  // Names count the children already there, so "a,b" makes Emoji_0 and Emoji_1 in an empty grid.
  for (const std::string& key : Split(emojis, ","))
    SceneObject::Make(Format("Emoji_{0}", emoji_grid->children().size()), emoji_grid)
        ->Add<EmojiDisplay>()
        ->DisplayEmoji(key);
  SetState(MatchDisplayState::Unselected);
}

void EmojiMatchCardDisplay::SelectMe() {
  // A tied card ignores further touches, which also keeps its Correct mark from being overwritten.
  if (!completed) Ui().SelectCard(this);
}

void EmojiMatchCardDisplay::MaybeDeselectMe(bool isDragging) {
  if (!completed) Ui().MaybeDeselectCard(this, isDragging);
}

void EmojiMatchPhraseDisplay::Init(std::string_view phrase, int pairIndex) {
  index = pairIndex;
  phraseText->SetText(phrase);
  SetState(MatchDisplayState::Unselected);
}

void EmojiMatchPhraseDisplay::SelectMe() {
  if (!completed) Ui().SelectPhrase(this);
}

void EmojiMatchPhraseDisplay::MaybeDeselectMe(bool isDragging) {
  if (!completed) Ui().MaybeDeselectPhrase(this, isDragging);
}

}  // namespace KVQ::Minigames::EmojiMatch
