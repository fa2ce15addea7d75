#include "tools/atlas/Sheet.h"

#include "tools/atlas/Cache.h"
#include "tools/atlas/Drawing.h"
#include "tools/atlas/Render.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

void WriteSheet(const std::vector<Drawing>& drawings, const Cache& cache, const fs::path& png) {
  constexpr int kCell = 220, kPicture = 200, kRow = 256, kMostColumns = 8;
  std::vector<fs::path> files(drawings.size());
  InParallel(files.size(), [&](size_t i) { files[i] = RenderToFile(drawings[i], 1, cache); });

  const int count = int(drawings.size()), columns = std::min(count, kMostColumns);
  std::ostringstream svg;
  // On this ground both white icons and dark shadows show.
  svg << "<svg xmlns='http://www.w3.org/2000/svg' width='" << columns * kCell << "' height='"
      << (count + columns - 1) / columns * kRow << "' font-family='Quicksand' font-weight='bold'"
      << " font-size='15' text-anchor='middle' fill='#fff'>"
      << "<rect width='100%' height='100%' fill='#2a6272'/>";
  for (int i = 0; i < count; ++i) {
    const Drawing& drawing = drawings[i];
    const float scale = std::min(1.f, kPicture / std::max(drawing.width, drawing.height));
    const float width = drawing.width * scale, height = drawing.height * scale;
    const fs::path name = drawing.name;
    svg << "<g transform='translate(" << i % columns * kCell + kCell / 2 << ' '
        << i / columns * kRow + kCell / 2 << ")'><g transform='translate(" << -width / 2 << ' '
        << -height / 2 << ")'><rect width='" << width << "' height='" << height
        << "' fill='#3f7f86'/><image width='" << width << "' height='" << height
        << "' href=" << files[i].filename() << "/></g><text y='120'><![CDATA["
        << name.filename().string()
        << "]]></text><text y='138' font-size='12' opacity='.7'><![CDATA["
        << name.parent_path().string() << "]]> " << drawing.width << " x " << drawing.height
        << "</text></g>";
  }
  svg << "</svg>";
  // A drawing may only take in files of its own folder.
  const fs::path sheet =
      cache.Get(svg.str(), ".svg", [&](const fs::path& file) { WriteText(file, svg.str()); });
  if (!Run({"rsvg-convert", "--output", png, sheet}))
    throw std::runtime_error(png.string() + ": cannot be drawn");
}
