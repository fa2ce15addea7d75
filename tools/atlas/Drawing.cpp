/*
 * Turns the SVG files and picture lists of an art folder into drawings that need no other file:
 * each ends as one SVG text with its size and borders. Read collects a folder through ReadFile and
 * ReadList, and both lead to Complete, which replaces the picture elements by the art they name
 * and then copies in shared elements that are pointed to by id. A placed picture goes through the
 * same two steps, so pictures can nest. The reader keeps shared files parsed between drawings. Bad
 * art is reported by a runtime_error, before which In puts the file's name.
 */
#include "tools/atlas/Drawing.h"

#include "tools/atlas/Cache.h"

#include <algorithm>
#include <optional>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;
using pugi::xml_node;

namespace {

constexpr const char *kShared = "shared.svg", *kList = "pictures.txt";

std::string ReplaceAll(std::string text, const std::string& from, const std::string& to) {
  // Goes on behind the inserted text, which may contain the searched one: url(#a) becomes
  // url(#picture1-a), where url(# would be found again without end. The searched text must not be
  // empty.
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
    text.replace(at, from.size(), to);
  return text;
}

std::vector<std::string> Words(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}

std::string Lower(std::string text) {
  for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  return text;
}

bool IsDrawing(const fs::path& file) {
  return file.extension() == ".svg" && file.filename() != kShared;
}

// The returned node belongs to the document, which must live as long as the node is used.
xml_node Parse(pugi::xml_document& document, const std::string& svg) {
  const pugi::xml_parse_result result = document.load_string(svg.c_str());
  if (!result) {
    const auto end = svg.begin() + std::min<size_t>(result.offset, svg.size());
    throw std::runtime_error("line " + std::to_string(1 + std::count(svg.begin(), end, '\n')) +
                             ": " + result.description());
  }
  if (!document.child("svg")) throw std::runtime_error("is no SVG");
  return document.child("svg");
}

std::string TextOf(xml_node node) {
  std::ostringstream text;
  node.print(text, "", pugi::format_raw);
  return text.str();
}

// Runs `work` and says in which file it failed.
void In(const fs::path& file, const auto& work) {
  try {
    // Nested calls put one name before the other, so an error inside a placed picture names the
    // drawing first and then the picture.
    work();
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

void ForEachAttribute(xml_node node, const auto& visit) {
  for (pugi::xml_attribute attribute : node.attributes()) visit(attribute);
  for (xml_node child : node.children()) ForEachAttribute(child, visit);
}

// Where the id that an attribute points to begins in its value; npos when it points to none.
size_t IdInside(pugi::xml_attribute attribute) {
  const std::string_view name = attribute.name(), value = attribute.value();
  // A result of 1 can only mean a plain reference such as #sky, as a url(# gives at least 5;
  // PrefixIds tells the two kinds apart by it.
  if (name.ends_with("href") && value.starts_with('#')) return 1;
  const size_t url = value.find("url(#");
  return url == value.npos ? url : url + 5;
}

// The ids that are pointed to but are not there.
std::set<std::string> MissingIds(xml_node root) {
  std::set<std::string> named, present;
  ForEachAttribute(root, [&](pugi::xml_attribute attribute) {
    const std::string value = attribute.value();
    if (std::string_view(attribute.name()) == "id") present.insert(value);
    // A value may name several ids: url(#a) url(#b) gives a and b. A plain #sky has no closing
    // bracket, and substr then takes the rest.
    for (size_t at = IdInside(attribute); at != value.npos;) {
      named.insert(value.substr(at, value.find(')', at) - at));
      if ((at = value.find("url(#", at)) != value.npos) at += 5;
    }
  });
  std::erase_if(named, [&](const std::string& id) { return present.contains(id); });
  return named;
}

// Pictures bring ids of their own, and many the same ones.
void PrefixIds(xml_node root, const std::string& prefix) {
  ForEachAttribute(root, [&](pugi::xml_attribute attribute) {
    // With the prefix picture1- the reference url(#sky), the link #sky and the id sky all change
    // alike, so they still meet at picture1-sky.
    std::string value = ReplaceAll(attribute.value(), "url(#", "url(#" + prefix);
    if (std::string_view(attribute.name()) == "id") value.insert(0, prefix);
    if (IdInside(attribute) == 1) value.insert(1, prefix);
    attribute.set_value(value.c_str());
  });
}

// `changes`: "#old:#new #old:#new ..."
void Recolor(xml_node root, const std::string& changes) {
  std::map<std::string, std::string> colors;
  for (const std::string& change : Words(changes)) {
    const size_t colon = change.find(':');
    if (colon == change.npos) throw std::runtime_error("recolor needs pairs like #old:#new");
    colors[Lower(change.substr(0, colon))] = change.substr(colon + 1);
  }
  std::map<std::string, std::string> unused = colors;
  ForEachAttribute(root, [&](pugi::xml_attribute attribute) {
    // Only a whole value counts, in upper or lower case, so a colour within a longer style is not
    // found. Each attribute is changed once at most: #aaa:#bbb #bbb:#aaa swaps two colours.
    const auto found = colors.find(Lower(attribute.value()));
    if (found == colors.end()) return;
    attribute.set_value(found->second.c_str());
    unused.erase(found->first);
  });
  if (!unused.empty()) throw std::runtime_error("has no colour " + unused.begin()->first);
}

// The steps of a filter that changes all colours of a picture; empty when none is asked for.
std::string ColorFilter(xml_node picture) {
  std::string steps;
  if (const auto hue = picture.attribute("hue"))
    steps += "<feColorMatrix type='hueRotate' values='" + std::string(hue.value()) + "'/>";
  if (const auto amount = picture.attribute("saturation"))
    steps += "<feColorMatrix type='saturate' values='" + std::string(amount.value()) + "'/>";
  // Comes last because it keeps nothing but the shape: the flood replaces the colours changed
  // before and is cut to the alpha of the source.
  if (const auto color = picture.attribute("silhouette")) {
    steps += "<feFlood flood-color='" + std::string(color.value()) +
             "'/><feComposite in2='SourceAlpha' operator='in'/>";
  }
  return steps;
}

// What a ground shows beyond its sides: its outermost part on the left, and beside it that on the
// right, both without what is there only once. Other drawings have none.
std::optional<Drawing> SidesOf(const Drawing& ground) {
  pugi::xml_document document;
  xml_node root = Parse(document, ground.svg);
  const auto attribute = root.attribute("data-sides");
  if (!attribute) return std::nullopt;
  const float part = attribute.as_float();
  if (part <= 0 || part > ground.width)
    throw std::runtime_error("data-sides needs a width within the picture");
  const auto isOnce = [](xml_node node) { return node.attribute("data-once").as_bool(); };
  while (const xml_node once = root.find_node(isOnce)) once.parent().remove_child(once);

  const std::string width = std::to_string(part), height = std::to_string(ground.height);
  // Opens a window onto the ground: its place in the result, then where in the ground it begins.
  // For a ground 400 wide with sides of 50, the left piece stands at 0 and begins at 0, the right
  // one stands at 50 and begins at 350, and the result is 100 wide. The x is set anew in each
  // call, so either may run first.
  const auto cut = [&](float at, float from) {
    root.remove_attribute("x");
    root.append_attribute("x") = -from;
    return "<svg x='" + std::to_string(at) + "' width='" + width + "' height='" + height + "'>" +
           TextOf(root) + "</svg>";
  };
  return Drawing{.name = ground.name + "~sides",
                 .svg = "<svg xmlns='http://www.w3.org/2000/svg' width='" +
                        std::to_string(2 * part) + "' height='" + height + "'>" + cut(0, 0) +
                        cut(part, ground.width - part) + "</svg>",
                 .width = 2 * part,
                 .height = ground.height,
                 .soft = ground.soft};
}

}  // namespace

DrawingReader::DrawingReader(fs::path art, fs::path pictureSet)
    : art_(std::move(art)), set_(std::move(pictureSet)) {}
DrawingReader::~DrawingReader() = default;

std::vector<std::string> DrawingReader::Folders() const {
  std::set<std::string> folders;
  for (const fs::path& file : fs::recursive_directory_iterator(art_)) {
    if (!IsDrawing(file) && file.filename() != kList) continue;
    const std::string folder = file.lexically_relative(art_).parent_path().generic_string();
    if (folder.empty()) throw std::runtime_error(file.string() + ": belongs into a folder");
    folders.insert(folder);
  }
  return {folders.begin(), folders.end()};
}

std::vector<Drawing> DrawingReader::Read(const std::string& folder) {
  std::vector<Drawing> drawings;
  for (const fs::path& file : fs::directory_iterator(art_ / folder)) {
    if (IsDrawing(file)) In(file, [&] { ReadFile(folder + "/" + file.stem().string(), drawings); });
    if (file.filename() == kList) In(file, [&] { ReadList(folder, drawings); });
  }
  // A directory is listed in no fixed order. Sorting keeps the digest of an atlas the same from
  // build to build and puts equal names side by side for the check below.
  std::ranges::sort(drawings, {}, &Drawing::name);
  const auto twice = std::ranges::adjacent_find(drawings, {}, &Drawing::name);
  if (twice != drawings.end()) throw std::runtime_error(twice->name + ": is there twice");
  return drawings;
}

void DrawingReader::ReadFile(const std::string& name, std::vector<Drawing>& drawings) {
  const std::string svg = ReadText(art_ / (name + ".svg"));
  pugi::xml_document document;
  const auto variants = Words(Parse(document, svg).attribute("data-variants").value());
  // A button.svg with the variants red and blue gives button-red and button-blue; {} is replaced
  // in the whole text, which is then parsed anew for each.
  if (variants.empty()) Add(name, svg, drawings);
  for (const std::string& variant : variants)
    Add(name + "-" + variant, ReplaceAll(svg, "{}", variant), drawings);
}

void DrawingReader::Add(const std::string& name, const std::string& svg,
                        std::vector<Drawing>& drawings) {
  drawings.push_back(Complete(name, svg));
  if (auto sides = SidesOf(drawings.back())) drawings.push_back(std::move(*sides));
}

// Names of pictures; a number sets the size of those that follow.
void DrawingReader::ReadList(const std::string& folder, std::vector<Drawing>& drawings) {
  std::istringstream lines(ReadText(art_ / folder / kList));
  int size = 256;
  for (std::string line; std::getline(lines, line);) {
    for (const std::string& word : Words(line.substr(0, line.find('#')))) {
      // Up to four digits are a size, which holds across lines until the next one; a longer number
      // is taken for a name.
      if (word.size() <= 4 && word.find_first_not_of("0123456789") == word.npos) {
        size = std::stoi(word);
      } else {
        // The word coin=gold takes gold from the set and calls it coin; gold alone keeps its name,
        // as substr up to npos is the whole word.
        const size_t equals = word.find('=');  // none: the picture's own name
        const std::string picture = equals == word.npos ? word : word.substr(equals + 1);
        drawings.push_back(FromSet(picture, folder + "/" + word.substr(0, equals), size));
      }
    }
  }
}

bool DrawingReader::SetHas(const std::string& picture) const {
  return fs::exists(set_ / (picture + ".svg"));
}

Drawing DrawingReader::FromSet(const std::string& picture, const std::string& name, int size) {
  const std::string side = "'" + std::to_string(size) + "'";
  return Complete(name, "<svg xmlns='http://www.w3.org/2000/svg' width=" + side + " height=" +
                            side + "><picture name='" + picture + "' size=" + side + "/></svg>");
}

Drawing DrawingReader::Complete(const std::string& name, const std::string& svg) {
  pugi::xml_document document;
  const xml_node root = Parse(document, svg);
  Drawing drawing{.name = name,
                  .width = root.attribute("width").as_float(),
                  .height = root.attribute("height").as_float(),
                  .soft = root.attribute("data-soft").as_bool()};
  if (drawing.width <= 0 || drawing.height <= 0)
    throw std::runtime_error("needs a width and a height");
  if (name.find(' ') != name.npos) throw std::runtime_error("has a space in its name");
  // Fonts differ from machine to machine, and words need translating.
  if (svg.find("<text") != std::string::npos) throw std::runtime_error("contains text");

  if (const auto slice = root.attribute("data-slice")) {
    std::istringstream numbers(slice.value());
    // The order is left, bottom, right, top. Fewer than four numbers are refused, and so are
    // borders that overlap: 40 and 30 do not fit into a width of 64.
    numbers >> drawing.left >> drawing.bottom >> drawing.right >> drawing.top;
    if (!numbers || drawing.left + drawing.right > drawing.width ||
        drawing.bottom + drawing.top > drawing.height)
      throw std::runtime_error("data-slice needs four borders that fit into the picture");
  }
  // Placed pictures get their ids resolved and prefixed first, so AddShared then adds just what
  // the drawing itself lacks.
  PlacePictures(root, 0);
  AddShared(root, name);
  drawing.svg = TextOf(root);
  return drawing;
}

// Only what the drawing names, from the nearest file that has it: so a new shared colour makes no
// other drawing be drawn again.
void DrawingReader::AddShared(xml_node root, const std::string& name) {
  const auto find = [&](const std::string& id) {
    if (id.empty()) throw std::runtime_error("names # without an id; is a variant missing?");
    // For events/piggy/coin it asks events/piggy, then events, then the art folder. An empty name,
    // which Place gives for pictures of the set, asks none, so these must bring all their ids
    // along.
    for (fs::path folder = name; !folder.empty();) {
      folder = folder.parent_path();
      const fs::path file = art_ / folder / kShared;
      // An absent file is remembered as an empty document, so the disk is asked once for each
      // folder.
      auto& shared = shared_[file];
      if (!shared) {
        shared = std::make_unique<pugi::xml_document>();
        if (fs::exists(file)) In(file, [&] { Parse(*shared, ReadText(file)); });
      }
      const auto isIt = [&](xml_node node) { return node.attribute("id").value() == id; };
      if (const xml_node found = shared->find_node(isIt)) return found;
    }
    throw std::runtime_error("names #" + id + ", which is neither in it nor shared");
  };
  xml_node defs = root.prepend_child("defs");
  // A copied element may point to further ids, so the search starts over after each copy until
  // nothing is missing.
  for (std::set<std::string> missing; !(missing = MissingIds(root)).empty();)
    defs.append_copy(find(*missing.begin()));
}

void DrawingReader::PlacePictures(xml_node root, int depth) {
  constexpr int kMostDepth = 8;
  // The drawing itself has depth 0 and each picture within a picture adds one; without a limit, a
  // drawing that contains itself would recurse without end.
  if (depth > kMostDepth) throw std::runtime_error("drawings take one another in, in a circle");
  const auto isPicture = [](xml_node node) { return std::string_view(node.name()) == "picture"; };
  // Place renames the element, so the next search finds the one after it. The count keeps the
  // prefixes apart: picture1-, then picture2-.
  for (int count = 1; const xml_node picture = root.find_node(isPicture); ++count) {
    In(picture.attribute("name").value(),
       [&] { Place(picture, "picture" + std::to_string(count) + "-", depth); });
  }
}

// Turns a <picture> into a group, which keeps the attributes that any group may have.
void DrawingReader::Place(xml_node picture, const std::string& prefix, int depth) {
  const std::string name = picture.attribute("name").value();
  const bool own = name.find('/') != name.npos;
  const fs::path file = (own ? art_ : set_) / (name + ".svg");
  if (!fs::exists(file)) throw std::runtime_error("there is no such picture");

  pugi::xml_document document;
  xml_node source =
      Parse(document, ReplaceAll(ReadText(file), "{}", picture.attribute("variant").value()));
  // Nested pictures and shared elements come in first so that Recolor reaches them. The prefix
  // comes last: put on earlier, it would make AddShared look for ids that the shared files do not
  // have.
  PlacePictures(source, depth + 1);
  AddShared(source, own ? name : "");
  Recolor(source, picture.attribute("recolor").value());
  PrefixIds(source, prefix);

  const float width = source.attribute("width").as_float();
  const float height = source.attribute("height").as_float();
  const float longer = std::max(width, height);
  // The longer side gets the size asked for: 512 by 256 with a size of 256 is scaled by 0.5 to 256
  // by 128. Without a size the scale is 1.
  const float scale = picture.attribute("size").as_float(longer) / longer;
  std::ostringstream transform;
  transform << "translate(" << picture.attribute("x").as_float() << ' '
            << picture.attribute("y").as_float() << ") scale(" << scale << ')';
  // Takes effect before the scaling, as SVG applies the last transform first: x becomes width - x,
  // so the mirrored picture covers the same place.
  if (picture.attribute("flip").as_bool()) transform << " matrix(-1 0 0 1 " << width << " 0)";

  xml_node placed = picture.append_child("g");
  placed.append_attribute("transform") = transform.str().c_str();
  if (const std::string steps = ColorFilter(picture); !steps.empty()) {
    const std::string id = "colors-" + prefix;
    // Filters reckon in linear RGB unless told otherwise, which would give other colours.
    const std::string filter =
        "<filter id='" + id + "' color-interpolation-filters='sRGB'>" + steps + "</filter>";
    picture.append_buffer(filter.data(), filter.size());
    placed.append_attribute("filter") = ("url(#" + id + ")").c_str();
  }
  placed.append_copy(source);
  // Ends the search for this element in PlacePictures. Attributes that are not removed below, such
  // as an opacity, now act on the whole group.
  picture.set_name("g");
  for (const char* used :
       {"name", "variant", "x", "y", "size", "flip", "recolor", "hue", "saturation", "silhouette"})
    picture.remove_attribute(used);
}
