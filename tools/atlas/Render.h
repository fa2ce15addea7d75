#pragma once
// Turns drawings into pixels, on all processors and only where something changed since the last
// time.

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

class Cache;
struct Drawing;
struct SDL_Surface;

struct FreeSurface {
  void operator()(SDL_Surface* surface) const;
};
using Picture = std::unique_ptr<SDL_Surface, FreeSurface>;  // 32 bits a pixel: red first

// `scale` is in pixels a design unit. Both throw std::runtime_error with the name of a drawing that
// cannot be rendered.
std::filesystem::path RenderToFile(const Drawing& drawing, float scale, const Cache& cache);
std::vector<Picture> Render(const std::vector<Drawing>& drawings, float scale, const Cache& cache);

// Calls `work` with each number below `count`, on all processors.
void InParallel(size_t count, const std::function<void(size_t)>& work);
// Runs a program, never more at a time than there are processors. False when it fails.
bool Run(std::vector<std::string> command);
