#include "ui/menus/MenuHooks.h"

MenuHooks& MenuHooks::Get() {
  static auto& hooks = *new MenuHooks;
  return hooks;
}
