#include "minigames/whack/WhackItem.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/whack/WhackGameManager.h"

namespace KVQ::Minigames::Whack {

using This = WhackItem;
static const auto described = Describe<This, Component>("WhackItem")
                                  .Required("word", &This::word)
                                  .Required("melonSlot", &This::melonSlot)
                                  .Required("hitSprite", &This::hitSprite)
                                  .Required("winningSprite", &This::winningSprite)
                                  .Required("losingSprite", &This::losingSprite)
                                  .Required("victoryArmGroup", &This::victoryArmGroup)
                                  .Required("checkMark", &This::checkMark)
                                  .Required("xMark", &This::xMark)
                                  .Field("emptySlot", &This::emptySlot)
                                  .Function("OnClick", &This::OnClick);

static void Switch(std::initializer_list<SceneObject*> on,
                   std::initializer_list<SceneObject*> off) {
  for (SceneObject* const part : off) part->SetActive(false);
  for (SceneObject* const part : on) part->SetActive(true);
}

SceneObject* This::plate() const {
  return word->object()->parent();
}

void This::OnCreated() {
  Switch({}, {melonSlot, winningSprite, losingSprite, hitSprite, victoryArmGroup, plate(),
              checkMark, xMark});
}

void This::Setup(std::optional<WhackWord> definition) {
  wordDefinition = std::move(definition);
  if (!wordDefinition) return melonSlot->SetActive(false);
  word->SetText(wordDefinition->word);
  SetDisplayState(MelonState::waiting);
}

void This::SetDisplayState(MelonState state) {
  using enum MelonState;
  switch (state) {
    case absent:
      return;
    case waiting:
      return Switch({plate(), melonSlot}, {});
    case hit:
      return Switch({hitSprite}, {melonSlot});
    case hitVictory:
      return Switch({winningSprite, victoryArmGroup}, {melonSlot, hitSprite, plate()});
    case hitVIctorySelected:
      return Switch({winningSprite, checkMark}, {hitSprite, word->object()});
    case hitLoss:
      return Switch({losingSprite, xMark}, {hitSprite, word->object()});
    case hitLossCorrect:
      return Switch({losingSprite}, {melonSlot});
    case hitLossOther:
      return Switch({losingSprite}, {melonSlot, plate()});
  }
}

void This::SetInteractable(bool interactable) const {
  Get<Button>()->SetInteractable(interactable);
}

void This::OnClick() {
  WhackGameManager::Instance()->ItemClicked(this);
}

void This::UpdateOnLevelComplete(bool correctAnswer) const {
  if (wordDefinition) Switch({correctAnswer ? winningSprite : losingSprite}, {melonSlot});
}

}  // namespace KVQ::Minigames::Whack
