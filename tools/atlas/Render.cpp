#include "tools/atlas/Render.h"

#include "tools/atlas/Cache.h"
#include "tools/atlas/Drawing.h"

#include <SDL_image.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <future>
#include <semaphore.h>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <thread>

namespace fs = std::filesystem;

void FreeSurface::operator()(SDL_Surface* surface) const {
  SDL_FreeSurface(surface);
}

namespace {

const unsigned kProcessors = std::max(1u, std::thread::hardware_concurrency());

// Eight bits a channel leave steps in a long gradient from top to bottom, which show as bands. Here
// the colour runs evenly from the middle of one step to the middle of the next, as rows of both
// take turns. What is not opaque above and below, as at a round corner, stays.
void HideSteps(SDL_Surface& picture) {
  constexpr double kGolden = 0.618034;  // its multiples spread most evenly between 0 and 1
  const auto at = [&](int x, int y) -> Uint8& {
    return static_cast<Uint8*>(picture.pixels)[y * picture.pitch + x];
  };
  for (int x = 0; x < picture.w * 4; ++x) {
    const auto opaque = [&](int y) { return at(x | 3, y) == 255; };
    int top = 0, bottom = picture.h;
    while (top < bottom && !opaque(top)) ++top;
    while (top < bottom && !opaque(bottom - 1)) --bottom;
    if (top == bottom) continue;
    double middle = top;  // of the step before
    int before = at(x, top);
    for (int begin = top, end; begin < bottom; begin = end) {
      const int value = at(x, begin);
      for (end = begin; end < bottom && at(x, end) == value;) ++end;
      const double next = (begin + end - 1) / 2.0;
      for (int y = int(std::ceil(middle)); y <= next; ++y) {
        const double even = before + (value - before) * (y - middle) / std::max(next - middle, 1.0);
        at(x, y) = Uint8(even + std::fmod(y * kGolden, 1));
      }
      middle = next;
      before = value;
    }
  }
}

Picture RenderOne(const Drawing& drawing, float scale, const Cache& cache) {
  // Without this, the first threads to read a picture would all set the library up at once.
  [[maybe_unused]] static const int once = IMG_Init(IMG_INIT_PNG);
  const Picture loaded(IMG_Load(RenderToFile(drawing, scale, cache).c_str()));
  Picture picture(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0)
                         : nullptr);
  if (!picture) throw std::runtime_error(drawing.name + ": " + SDL_GetError());
  if (drawing.soft) HideSteps(*picture);
  return picture;
}

}  // namespace

fs::path RenderToFile(const Drawing& drawing, float scale, const Cache& cache) {
  const auto pixels = [&](float units) {
    return std::to_string(std::max(1L, std::lround(units * scale)));
  };
  return cache.Get(std::to_string(scale) + drawing.svg, ".png", [&](const fs::path& png) {
    const fs::path svg = png.string() + ".svg";
    WriteText(svg, drawing.svg);
    if (!Run({"rsvg-convert", "--width", pixels(drawing.width), "--height", pixels(drawing.height),
              "--output", png, svg}))
      throw std::runtime_error(drawing.name + ": rsvg-convert cannot render " + svg.string());
    fs::remove(svg);
  });
}

std::vector<Picture> Render(const std::vector<Drawing>& drawings, float scale, const Cache& cache) {
  std::vector<Picture> pictures(drawings.size());
  InParallel(drawings.size(),
             [&](size_t i) { pictures[i] = RenderOne(drawings[i], scale, cache); });
  return pictures;
}

void InParallel(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::vector<std::future<void>> workers(std::min<size_t>(count, kProcessors));
  for (std::future<void>& worker : workers) {
    worker = std::async(std::launch::async, [&] {
      for (size_t i; (i = next++) < count;) work(i);
    });
  }
  for (std::future<void>& worker : workers) worker.get();
}

bool Run(std::vector<std::string> command) {
  static sem_t free;
  [[maybe_unused]] static const int once = sem_init(&free, 0, kProcessors);
  std::vector<char*> arguments;
  for (std::string& word : command) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t process;
  int status = 1;
  sem_wait(&free);
  if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0)
    waitpid(process, &status, 0);
  sem_post(&free);
  return status == 0;
}
