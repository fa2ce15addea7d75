/*
 * Creates the shared hooks on first use and never destroys them.
 */
#include "words/levels/GeneratorHooks.h"

GeneratorHooks& GeneratorHooks::Get() {
  static auto& hooks = *new GeneratorHooks;
  return hooks;
}
