/*
 * Keeps the single ForestHooks, made when Get is first called.
 */
#include "games/forest/ForestHooks.h"

namespace Groveline {

ForestHooks& ForestHooks::Get() {
  static ForestHooks hooks;
  return hooks;
}

}  // namespace Groveline
