/*
 * Keeps the single ChestHooks, made when Get is first called.
 */
#include "games/forest/chests/ChestHooks.h"

namespace Groveline {

ChestHooks& ChestHooks::Get() {
  static ChestHooks hooks;
  return hooks;
}

}  // namespace Groveline
