// The least that any game must do: open a window, show one picture, close. The start of the real
// program is measured against it.

#include <SDL.h>
#include <SDL_image.h>

int main(int argc, char** argv) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
  if (argc != 2 || SDL_Init(SDL_INIT_VIDEO) != 0) return 1;
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 540, 960, SDL_WINDOW_HIDDEN);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
  SDL_Texture* picture = IMG_LoadTexture(renderer, argv[1]);
  if (!picture) return 1;
  SDL_RenderClear(renderer);
  SDL_RenderCopy(renderer, picture, nullptr, nullptr);
  // Reading a pixel waits until all is drawn.
  Uint32 pixel;
  const SDL_Rect corner{0, 0, 1, 1};
  SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
  SDL_DestroyRenderer(renderer);
  SDL_DestroyWindow(window);
  SDL_Quit();
}
