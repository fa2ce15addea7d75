/*
 * Asks the controller for the next unlock when enabled, writes it as one line, and fades that line
 * out at the first found word.
 */
#include "events/tasks/WGTaskDisplay.h"

#include "common/Localization.h"
#include "engine/data/Text.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "events/tasks/WGTaskController.h"
#include "ui/stage/StagePart.h"
#include "words/board/WordRegion.h"

DESCRIBE(WGTaskDisplay, Component) {
  REQUIRED(taskText);
}
static const StagePart part(kWordGames, StagePart::Board, 50, "events/tasks/Task");

void WGTaskDisplay::OnEnabled() {
  WGTaskController* const tasks = WGTaskController::Instance();
  const int unlockLevel = tasks ? tasks->getNextUnlockLevel() : 0;
  if (unlockLevel == 0) return object()->SetActive(false);
  // A feature opens on reaching its level, so the level to complete is one lower: for an unlock at
  // 8 the player reads 7.
  taskText->SetText(
      Format(Localization::Localize("new_user_task_field", "Complete Level {0} to unlock {1}"),
             unlockLevel - 1, tasks->getNextUnlockableEvent()));
}

void WGTaskDisplay::OnStart() {
  if (WordRegion* const board = WordRegion::instance())
    board->addOnWordFoundAction(this, &WGTaskDisplay::MakeRoom);
}

void WGTaskDisplay::MakeRoom(const std::string& /*foundWord*/) {
  // Only the alpha changes; the object itself stays active.
  Tween::Alpha(object(), 0, 0.2f);
}
