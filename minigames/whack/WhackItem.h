#pragma once
// One hole of the field, and the melon that looks out of it.

#include "engine/scene/Component.h"
#include "minigames/whack/WhackLevel.h"

#include <optional>

namespace KVQ::Minigames::Whack {

enum class MelonState {
  absent,
  waiting,
  hit,
  hitVictory,          // won; one of those that belong
  hitVIctorySelected,  // won; the odd one
  hitLoss,             // lost; the one that was hit
  hitLossCorrect,      // lost; the odd one
  hitLossOther,
};

class WhackItem : public Component {
 public:
  Ref<Label> word;  // on its plate
  Ref<SceneObject> melonSlot, hitSprite, winningSprite, losingSprite, victoryArmGroup;
  Ref<SceneObject> checkMark, xMark, emptySlot;
  std::optional<WhackWord> wordDefinition;

  void Setup(std::optional<WhackWord> definition);
  void SetDisplayState(MelonState state);
  void SetInteractable(bool interactable) const;
  void OnClick();
  void UpdateOnLevelComplete(bool correctAnswer) const;  // Nothing calls this yet.

  void OnCreated() override;

 private:
  SceneObject* plate() const;
};

}  // namespace KVQ::Minigames::Whack
