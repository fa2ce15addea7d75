/*
 * Works down the stack from the newest action, dropping those that test false, and runs the first
 * that is left after removing it.
 */
#include "device/plugins/DeviceKeypressManager.h"

#include "engine/data/Text.h"

std::vector<Action> DeviceKeypressManager::BackStack;

void DeviceKeypressManager::DoFirstValidBackAction() {
  while (!BackStack.empty()) {
    const Action action = BackStack.back();
    BackStack.pop_back();
    if (action) return action();
  }
}

std::string DeviceKeypressManager::FormatAction(std::string_view target, std::string_view method) {
  return Format("{0}.{1}", target, method);
}
