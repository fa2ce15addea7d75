#pragma once
// What the renderer and its textures share of SDL. Only their own sources include it.

#include "engine/draw/Renderer.h"

#include <SDL.h>
#include <atomic>

struct Renderer::Native {
  bool OpenCard(bool vsync);

  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  // Normal and multiply, for premultiplied colours.
  SDL_BlendMode normal = SDL_BLENDMODE_BLEND, multiply = SDL_BLENDMODE_MOD;
  // Stands for the card memory that textures were made in: another one for each window and after
  // each loss.
  unsigned session = 0, epoch = 0;
  bool software = false;           // no graphics card
  void (*finish)() = nullptr;      // waits for the driver to end its work
  std::atomic<bool> lost = false;  // SDL's events may come from another thread

  static int SDLCALL WatchForLoss(void* native, SDL_Event* event);
};
