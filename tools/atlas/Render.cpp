#include "tools/atlas/Render.h"

#include "tools/atlas/Drawing.h"

#include <SDL_image.h>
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
