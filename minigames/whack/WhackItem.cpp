/*
 * Shows one hole's melon by switching its scene parts on and off. Setup gives it a word or leaves
 * it empty, and the screen then moves it through the display states. Those states switch only some
 * of the parts, so each relies on what the earlier ones left. Clicks are passed on to the game
 * manager, which judges them.
 */
#include "minigames/whack/WhackItem.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/whack/WhackGameManager.h"

namespace KVQ::Minigames::Whack {

DESCRIBE(WhackItem, Component) {
  REQUIRED(word, melonSlot, hitSprite, winningSprite, losingSprite, victoryArmGroup, checkMark,
           xMark);
  FIELDS(emptySlot);
  FUNCTIONS(OnClick);
}

static void Switch(std::initializer_list<SceneObject*> on,
                   std::initializer_list<SceneObject*> off) {
  // Off goes first, so a part named in both lists would end up on. Parts in neither list keep
  // their state.
  for (SceneObject* const part : off) part->SetActive(false);
  for (SceneObject* const part : on) part->SetActive(true);
}

SceneObject* WhackItem::plate() const {
  return word->object()->parent();
}

// Starts with these parts hidden, so that Setup needs to switch on only what a waiting melon
// shows.
void WhackItem::OnCreated() {
  Switch({}, {melonSlot, winningSprite, losingSprite, hitSprite, victoryArmGroup, plate(),
              checkMark, xMark});
}

void WhackItem::Setup(std::optional<WhackWord> definition) {
  wordDefinition = std::move(definition);
  // The unset definition is what marks the hole as empty for the manager and the screen.
  if (!wordDefinition) return melonSlot->SetActive(false);
  word->SetText(wordDefinition->word);
  SetDisplayState(MelonState::waiting);
}

// The melon that was hit comes here from the hit state, which has already hidden melonSlot; the
// others come straight from waiting and must hide it themselves. After a loss the odd melon keeps
// its plate, so its word can still be read.
void WhackItem::SetDisplayState(MelonState state) {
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

void WhackItem::SetInteractable(bool interactable) const {
  Get<Button>()->SetInteractable(interactable);
}

void WhackItem::OnClick() {
  WhackGameManager::Instance()->ItemClicked(this);
}

void WhackItem::UpdateOnLevelComplete(bool correctAnswer) const {
  if (wordDefinition) Switch({correctAnswer ? winningSprite : losingSprite}, {melonSlot});
}

}  // namespace KVQ::Minigames::Whack
