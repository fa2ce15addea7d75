#pragma once
// A pet as a small picture: by itself in popups, with its number in the shelter, and with its name,
// too, in the journal.

#include "engine/scene/Component.h"
#include "games/rescue/pets/SnugpawType.h"

namespace Pawlexa {

class PWQCapturedPetDisplay : public Component {
 public:
  // A copy of `moldkit`, which carries one.
  static SceneObject* Make(const SceneObject* moldkit, SceneObject* parent, SnugpawType type,
                           bool isNew = false);

  Ref<Image> petImage;
  Ref<SceneObject> newText;

  // Lets all in `group` stand side by side on its lower edge, as large as its height and width
  // allow; more than `perRow` stand in two rows, the first ones behind.
  static void LineUp(SceneObject* group, size_t perRow);

  void SetPet(SnugpawType type);
  void Setup(SnugpawType type, bool isNew);
};

class PWQStoredPetDisplay : public PWQCapturedPetDisplay {
 public:
  Ref<Label> petAmount;

  void Setup(SnugpawType type, int amount);
  void SetAmount(int amount);
};

class PWQPetJournalEntry : public PWQStoredPetDisplay {
 public:
  Ref<Label> petName;

  void ScrollCellIndex(int index);
};

}  // namespace Pawlexa
