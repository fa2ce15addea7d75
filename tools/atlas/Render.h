#pragma once
// Turns drawings into pixels, on all processors and only where something changed since the last
// time.

#include <filesystem>
#include <memory>
#include <vector>

struct Drawing;
struct SDL_Surface;

struct FreeSurface {
  void operator()(SDL_Surface* surface) const;
};
using Picture = std::unique_ptr<SDL_Surface, FreeSurface>;  // 32 bits a pixel: red first

// One picture for each drawing, in the same order, `scale` pixels a design unit. `cache` keeps
// what was rendered. Throws std::runtime_error with the name of a drawing that cannot be rendered.
std::vector<Picture> Render(const std::vector<Drawing>& drawings, float scale,
                            const std::filesystem::path& cache);
