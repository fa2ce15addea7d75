#include "tools/atlas/Render.h"

#include "tools/atlas/Drawing.h"

#include <SDL_image.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <fstream>
#include <future>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <thread>

namespace fs = std::filesystem;

void FreeSurface::operator()(SDL_Surface* surface) const {
  SDL_FreeSurface(surface);
}

namespace {

bool Run(std::vector<std::string> command) {
  std::vector<char*> arguments;
  for (std::string& word : command) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t process;
  int status;
  return posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0 &&
         waitpid(process, &status, 0) == process && status == 0;
}

bool HoldsText(const fs::path& file, const std::string& text) {
  std::ifstream in(file, std::ios::binary);
  return in && std::string(std::istreambuf_iterator<char>(in), {}) == text;
}

// Eight bits a channel leave steps in a long gradient from top to bottom, which show as bands. Here
// the colour runs evenly from the middle of one step to the middle of the next, as rows of both
// take turns.
void HideSteps(SDL_Surface& picture) {
  constexpr double kGolden = 0.618034;  // its multiples spread most evenly between 0 and 1
  const auto at = [&](int x, int y) -> Uint8& {
    return static_cast<Uint8*>(picture.pixels)[y * picture.pitch + x];
  };
  for (int x = 0; x < picture.w * 4; ++x) {
    double middle = 0;  // of the step before
    int before = at(x, 0);
    for (int begin = 0, end; begin < picture.h; begin = end) {
      const int value = at(x, begin);
      for (end = begin; end < picture.h && at(x, end) == value;) ++end;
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

Picture RenderOne(const Drawing& drawing, float scale, const fs::path& cache) {
  const fs::path svg = cache / (drawing.name + ".svg"), png = cache / (drawing.name + ".png");
  if (!fs::exists(png) || !HoldsText(svg, drawing.svg)) {
    fs::create_directories(svg.parent_path());
    fs::remove(png);
    std::ofstream(svg, std::ios::binary) << drawing.svg;
    // A picture gets its name only when it is whole, so that a build may be interrupted.
    const fs::path unfinished = cache / (drawing.name + ".part");
    const auto pixels = [&](float units) { return std::to_string(std::lround(units * scale)); };
    if (!Run({"rsvg-convert", "--width", pixels(drawing.width), "--height", pixels(drawing.height),
              "--output", unfinished, svg}))
      throw std::runtime_error(drawing.name + ": rsvg-convert cannot render " + svg.string());
    fs::rename(unfinished, png);
  }
  const Picture loaded(IMG_Load(png.c_str()));
  Picture picture(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0)
                         : nullptr);
  if (!picture) throw std::runtime_error(drawing.name + ": " + SDL_GetError());
  if (drawing.soft) HideSteps(*picture);
  return picture;
}

}  // namespace

std::vector<Picture> Render(const std::vector<Drawing>& drawings, float scale,
                            const fs::path& cache) {
  std::vector<Picture> pictures(drawings.size());
  std::atomic<size_t> next = 0;
  const auto work = [&] {
    for (size_t i; (i = next++) < drawings.size();)
      pictures[i] = RenderOne(drawings[i], scale, cache);
  };
  std::vector<std::future<void>> workers(std::max(1u, std::thread::hardware_concurrency()));
  for (std::future<void>& worker : workers) worker = std::async(std::launch::async, work);
  for (std::future<void>& worker : workers) worker.get();
  return pictures;
}
