/*
 * Passes word of finished attacks and collected event symbols on to the listeners, and registers
 * the manager for two games in the Bootstrap scene.
 */
#include "events/points/GoalsManager.h"

#include "app/SceneManagers.h"

DESCRIBE(GoalsManager, Component) {}
static const SceneManager<GoalsManager> manager(Games{GameId::Groveline, GameId::Larderlux},
                                                "GoalsManager", SceneType::Bootstrap, 69);

void GoalsManager::NotifyAttackCompleted(bool isAttackSuccessful) {
  OnAttackCompleted.Notify(this, isAttackSuccessful);
}

void GoalsManager::NotifyEventIconCollected(int amtCollected) {
  OnEventIconCollected.Notify(this, amtCollected);
}
