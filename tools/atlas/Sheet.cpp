/*
 * Paints each drawing by itself, in parallel, then lays them out in a grid on one PNG. Ground and
 * captions are put together as SVG text and go through the same Paint as the drawings. The
 * finished pictures are then copied on top with cairo, centred on the points that the captions
 * hang from.
 */
#include "tools/atlas/Sheet.h"

#include "tools/atlas/Drawing.h"
#include "tools/atlas/Render.h"

#include <algorithm>
#include <cairo.h>
#include <sstream>

void WriteSheet(const std::vector<Drawing>& drawings, const std::filesystem::path& png) {
  constexpr int kCell = 220, kPicture = 200, kRow = 256, kMostColumns = 8;
  const int count = int(drawings.size()), columns = std::min(count, kMostColumns);
  std::vector<Painted> pictures(drawings.size());
  InParallel(pictures.size(), [&](size_t i) {
    const float side = std::max(drawings[i].width, drawings[i].height);
    // Only shrinks: 400 x 100 units become 200 x 50 pixels, while a small icon keeps one pixel a
    // unit.
    pictures[i] = Paint(drawings[i], std::min(1.f, kPicture / side));
  });

  std::ostringstream svg;
  // On this ground both white icons and dark shadows show.
  svg << "<svg xmlns='http://www.w3.org/2000/svg' font-family='Quicksand' font-weight='bold'"
      << " text-anchor='middle' fill='#fff'><rect width='100%' height='100%' fill='#2a6272'/>";
  const auto middle = [&](int i) {
    // Whole-number division picks the row: with 8 columns, drawing 9 is centred at 330, 366.
    return std::pair(i % columns * kCell + kCell / 2, i / columns * kRow + kCell / 2);
  };
  for (int i = 0; i < count; ++i) {
    const auto [x, y] = middle(i);
    const std::filesystem::path name = drawings[i].name;
    svg << "<g transform='translate(" << x << ' ' << y
        << ")'><text y='120' font-size='15'><![CDATA[" << name.filename().string()
        << "]]></text><text y='138' font-size='12' opacity='.7'><![CDATA["
        << name.parent_path().string() << "]]> " << drawings[i].width << " x " << drawings[i].height
        << "</text></g>";
  }
  svg << "</svg>";
  // Rows are rounded up, so 9 drawings get 2. An error in painting names the PNG.
  const Painted sheet = Paint({.name = png,
                               .svg = svg.str(),
                               .width = float(columns * kCell),
                               .height = float((count + columns - 1) / columns * kRow)},
                              1);

  cairo_t* brush = cairo_create(sheet.get());
  for (int i = 0; i < count; ++i) {
    const auto [x, y] = middle(i);
    const int width = cairo_image_surface_get_width(pictures[i].get());
    const int height = cairo_image_surface_get_height(pictures[i].get());
    cairo_rectangle(brush, x - width / 2, y - height / 2, width, height);
    cairo_set_source_rgb(brush, 0.25, 0.5, 0.53);
    // Keeps the rectangle as the path, for the picture's own fill below.
    cairo_fill_preserve(brush);
    cairo_set_source_surface(brush, pictures[i].get(), x - width / 2, y - height / 2);
    cairo_fill(brush);
  }
  cairo_destroy(brush);
  WritePng(*sheet, png);
}
