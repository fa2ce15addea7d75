/*
 * Draws the two kinds of letter cells and keeps their state. A tile is hidden while its letter is
 * in the answer and shown again when the letter returns; it keeps its letter throughout, since the
 * screen finds it by that. Taps on a tile go to the manager, taps on a block to the screen, which
 * adds the list of blocks.
 */
#include "minigames/riddles/TwoEmojisTiles.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "minigames/riddles/TwoEmojisUIController.h"

namespace KVQ::Minigames::TwoEmojis {

DESCRIBE(TwoEmojisItem, Component) {
  REQUIRED(label, myImage, myButton);
  FIELDS(highlightedSprite, unhighlightedSprite);
  FUNCTIONS(OnClick);
}
DESCRIBE(TwoEmojisAnswer, Component) {
  REQUIRED(myText, myImage, myButton, hintPlate);
  FUNCTIONS(OnClick);
}

static void Pop(SceneObject* face) {
  // A tween still running would pull on the same scale as the new one.
  Tween::KillAll(face);
  Tween::Scale(face, 1, 0.2f).From(Vec2{0.6f, 0.6f}).SetEase(Ease::kOutBack);
}

void TwoEmojisItem::SetUp(char newLetter) {
  letter = newLetter;
  isHinted = false;
  Show();
}

void TwoEmojisItem::Show() {
  Unhighlight();
  myImage->object()->SetActive(true);
  label->SetText(std::string(1, letter));
  myButton->SetInteractable(true);
  isHidden = false;
  Pop(myImage->object());
}

void TwoEmojisItem::Hide() {
  myImage->object()->SetActive(false);
  label->SetText("");
  myButton->SetInteractable(false);
  isHidden = true;
}

// A tile marked like this is passed over when letters are taken back, so it stays hidden until
// SetUp deals it anew.
void TwoEmojisItem::Hinted() {
  Hide();
  isHinted = true;
}

void TwoEmojisItem::FTUXHighlight() {
  myImage->SetSprite(highlightedSprite);
}

void TwoEmojisItem::Unhighlight() {
  myImage->SetSprite(unhighlightedSprite);
}

void TwoEmojisItem::OnClick() {
  // The flag is checked here because SetLettersInteractable switches the buttons without looking
  // at it.
  if (!isHidden) TwoEmojisManager::Instance()->LetterClick(this);
}

std::string TwoEmojisItem::ToString() const {
  return Format("J2E Item: {0}", std::string(1, letter));
}

void TwoEmojisAnswer::Fill(char newLetter) {
  // Measured before SetSize below, because the measure reads the size that the first block's label
  // has chosen for itself.
  const float size = TwoEmojisUIController::Instance()->FindBestAnswerFontSize();
  letter = newLetter;
  myText->SetText(std::string(1, letter));
  myText->SetMinSize(0);
  myText->SetSize(size);
  Pop(myImage->object());
}

// Leaves found as it is: a place once spelled right still counts after its letter has gone back.
void TwoEmojisAnswer::Empty() {
  letter = 0;
  myText->SetText("");
}

void TwoEmojisAnswer::OnClick() {
  TwoEmojisUIController::Instance()->AnswerClicked(this);
}

std::string TwoEmojisAnswer::ToString() const {
  return Format("J2E Answer: {0}, index {1}", myText->text(), index);
}

}  // namespace KVQ::Minigames::TwoEmojis
