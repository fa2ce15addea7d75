#include "words/board/BoardHooks.h"

BoardHooks& BoardHooks::Get() {
  static BoardHooks hooks;
  return hooks;
}
