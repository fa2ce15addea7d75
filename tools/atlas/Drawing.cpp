#include "tools/atlas/Drawing.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

std::string ReadText(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

// Where the root element's start tag ends.
size_t EndOfRootTag(const std::string& svg) {
  const size_t root = svg.find("<svg");
  const size_t end = root == std::string::npos ? root : svg.find('>', root);
  if (end == std::string::npos) throw std::runtime_error("is no SVG");
  return end + 1;
}

// The value of an attribute of the root element, empty when it has none.
std::string RootAttribute(const std::string& svg, const std::string& name) {
  const std::string tag = svg.substr(0, EndOfRootTag(svg));
  const size_t begin = tag.find(" " + name + "=\"");
  if (begin == std::string::npos) return "";
  const size_t value = begin + name.size() + 3;
  return tag.substr(value, tag.find('"', value) - value);
}

std::string ReplaceAll(std::string text, const std::string& from, const std::string& to) {
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
    text.replace(at, from.size(), to);
  return text;
}

Drawing Complete(std::string name, std::string svg, const std::string& shared) {
  Drawing drawing{.name = std::move(name)};
  std::istringstream(RootAttribute(svg, "width")) >> drawing.width;
  std::istringstream(RootAttribute(svg, "height")) >> drawing.height;
  if (drawing.width <= 0 || drawing.height <= 0)
    throw std::runtime_error("needs a width and a height");
  // Fonts differ from machine to machine, and words need translating.
  if (svg.find("<text") != std::string::npos) throw std::runtime_error("contains text");

  if (const std::string slice = RootAttribute(svg, "data-slice"); !slice.empty()) {
    std::istringstream numbers(slice);
    numbers >> drawing.left >> drawing.bottom >> drawing.right >> drawing.top;
    if (!numbers || drawing.left + drawing.right > drawing.width ||
        drawing.bottom + drawing.top > drawing.height)
      throw std::runtime_error("data-slice needs four borders that fit into the picture");
  }
  drawing.soft = RootAttribute(svg, "data-soft") == "true";
  drawing.svg = svg.insert(EndOfRootTag(svg), shared);
  return drawing;
}

}  // namespace

std::vector<Drawing> ReadDrawings(const fs::path& art, const std::string& atlas) {
  std::string shared = ReadText(art / "shared.svg");
  shared = shared.substr(EndOfRootTag(shared), shared.rfind("</svg>") - EndOfRootTag(shared));

  std::vector<Drawing> drawings;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(art / atlas)) {
    if (entry.path().extension() != ".svg") continue;
    const std::string name = fs::relative(entry.path(), art).replace_extension().generic_string();
    const std::string svg = ReadText(entry.path());
    try {
      std::istringstream variants(RootAttribute(svg, "data-variants"));
      std::string variant;
      if (!(variants >> variant)) drawings.push_back(Complete(name, svg, shared));
      for (; variants; variants >> variant)
        drawings.push_back(Complete(name + "-" + variant, ReplaceAll(svg, "{}", variant), shared));
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(entry.path().string() + ": " + error.what());
    }
  }
  std::ranges::sort(drawings, {}, &Drawing::name);
  return drawings;
}
