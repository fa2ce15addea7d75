/*
 * Creates the shared MenuHooks on first use and never destroys it, so static objects can reach it
 * in whatever order they are built.
 */
#include "words/menus/MenuHooks.h"

MenuHooks& MenuHooks::Get() {
  static MenuHooks& hooks = *new MenuHooks;
  return hooks;
}
