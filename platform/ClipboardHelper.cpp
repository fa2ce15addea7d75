/*
 * Wraps SDL's clipboard.
 */
#include "platform/ClipboardHelper.h"

#include <SDL2/SDL_clipboard.h>

std::string ClipboardHelper::clipBoard() {
  char* const text = SDL_GetClipboardText();
  // A std::string must not be made from null.
  const std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void ClipboardHelper::SetClipBoard(const std::string& text) {
  SDL_SetClipboardText(text.c_str());
}
