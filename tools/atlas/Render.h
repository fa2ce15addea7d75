#pragma once
// Turns drawings into pixels, on all processors.

#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

struct Drawing;
struct SDL_Surface;
struct _cairo_surface;

struct FreeSurface {
  void operator()(SDL_Surface* surface) const;
  void operator()(_cairo_surface* surface) const;
};
using Picture = std::unique_ptr<SDL_Surface, FreeSurface>;     // 32 bits a pixel: red first
using Painted = std::unique_ptr<_cairo_surface, FreeSurface>;  // what can be painted on

// `scale` is in pixels a design unit. All throw std::runtime_error with the name of the drawing or
// file.
Painted Paint(const Drawing& drawing, float scale);
void WritePng(_cairo_surface& painted, const std::filesystem::path& file);
std::vector<Picture> Render(const std::vector<Drawing>& drawings, float scale);

// Calls `work` with each number below `count`, on all processors.
void InParallel(size_t count, const std::function<void(size_t)>& work);
