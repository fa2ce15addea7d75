#include "minigames/riddles/TwoEmojisTiles.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "minigames/riddles/TwoEmojisUIController.h"

namespace KVQ::Minigames::TwoEmojis {

using Item = TwoEmojisItem;
using Block = TwoEmojisAnswer;
static const auto describedItem = Describe<Item, Component>("TwoEmojisItem")
                                      .Required("label", &Item::label)
                                      .Required("myImage", &Item::myImage)
                                      .Required("myButton", &Item::myButton)
                                      .Field("highlightedSprite", &Item::highlightedSprite)
                                      .Field("unhighlightedSprite", &Item::unhighlightedSprite)
                                      .Function("OnClick", &Item::OnClick);
static const auto describedBlock = Describe<Block, Component>("TwoEmojisAnswer")
                                       .Required("myText", &Block::myText)
                                       .Required("myImage", &Block::myImage)
                                       .Required("myButton", &Block::myButton)
                                       .Required("hintPlate", &Block::hintPlate)
                                       .Function("OnClick", &Block::OnClick);

static void Pop(SceneObject* face) {
  Tween::KillAll(face);
  Tween::Scale(face, 1, 0.2f).From(Vec2{0.6f, 0.6f}).SetEase(Ease::kOutBack);
}

void Item::SetUp(char newLetter) {
  letter = newLetter;
  isHinted = false;
  Show();
}

void Item::Show() {
  Unhighlight();
  myImage->object()->SetActive(true);
  label->SetText(std::string(1, letter));
  myButton->SetInteractable(true);
  isHidden = false;
  Pop(myImage->object());
}

void Item::Hide() {
  myImage->object()->SetActive(false);
  label->SetText("");
  myButton->SetInteractable(false);
  isHidden = true;
}

void Item::Hinted() {
  Hide();
  isHinted = true;
}

void Item::FTUXHighlight() {
  myImage->SetSprite(highlightedSprite);
}

void Item::Unhighlight() {
  myImage->SetSprite(unhighlightedSprite);
}

void Item::OnClick() {
  if (!isHidden) TwoEmojisManager::Instance()->LetterClick(this);
}

std::string Item::ToString() const {
  return Format("J2E Item: {0}", std::string(1, letter));
}

void Block::Fill(char newLetter) {
  const float size = TwoEmojisUIController::Instance()->FindBestAnswerFontSize();
  letter = newLetter;
  myText->SetText(std::string(1, letter));
  myText->SetMinSize(0);
  myText->SetSize(size);
  Pop(myImage->object());
}

void Block::Empty() {
  letter = 0;
  myText->SetText("");
}

void Block::OnClick() {
  TwoEmojisUIController::Instance()->AnswerClicked(this);
}

std::string Block::ToString() const {
  return Format("J2E Answer: {0}, index {1}", myText->text(), index);
}

}  // namespace KVQ::Minigames::TwoEmojis
