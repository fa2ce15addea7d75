/*
 * Compares what each atlas would be made from with what it was last made from, and makes only
 * those that differ. Art folders are grouped into atlases, the project's texts are searched for
 * the names they mention, and each wanted atlas is read and reduced to a digest. Where the receipt
 * in the output folder begins with another digest, the pages are drawn or taken from the cache and
 * copied there, several atlases at a time. The receipt is written last, so after a broken-off
 * build the atlas still counts as out of date.
 */
#include "tools/atlas/Atlases.h"

#include "tools/atlas/Cache.h"
#include "tools/atlas/Drawing.h"
#include "tools/atlas/Pages.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <functional>
#include <map>
#include <set>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kSetFolder = "pictures/";
constexpr int kSetSize = 256;

// Beside drawings, a file of this name says that they show together, with all below their folder up
// to the next such file.
constexpr std::string_view kTogether = "together";

struct Atlas {
  std::string name;
  std::vector<Drawing> drawings;
  bool together;
  std::string digest;
};

// A feature has folders of its name among the code, the art and the templates.
bool IsLeftOut(const fs::path& folder, const std::vector<std::string>& leftOut) {
  // The slashes at both ends let only whole folder names match: events/piggy covers
  // events/piggy/icons, but not events/piggybank.
  const std::string path = "/" + folder.generic_string() + "/";
  return std::ranges::any_of(
      leftOut, [&](const std::string& one) { return path.find("/" + one + "/") != path.npos; });
}

// Templates, data and code.
void ForEachText(const fs::path& project, const std::vector<std::string>& leftOut,
                 const std::function<void(const std::string& text)>& read) {
  const std::set<fs::path> endings = {".xml", ".json", ".csv", ".txt", ".cpp", ".h"};
  for (fs::recursive_directory_iterator entry(project), end; entry != end; ++entry) {
    const fs::path& path = entry->path();
    if (entry->is_directory()) {
      const std::string name = path.filename();
      // A folder with a CMakeCache.txt is a build folder. Features that are left out are not read
      // either, so what only they name is not drawn.
      if (name.starts_with('.') || name == "tests" || fs::exists(path / "CMakeCache.txt") ||
          IsLeftOut(path.lexically_relative(project), leftOut))
        entry.disable_recursion_pending();
    } else if (entry->is_regular_file() && endings.contains(path.extension())) {
      read(ReadText(path));
    }
  }
}

struct Named {
  std::set<std::string> pictures;  // whatever follows "pictures/"
  std::set<std::string> folders;   // of those that are left out
};

Named NamedIn(const fs::path& project, const std::vector<std::string>& leftOut,
              std::set<std::string> folders) {
  Named named;
  ForEachText(project, leftOut, [&](const std::string& text) {
    for (size_t at = 0; (at = text.find(kSetFolder, at)) != text.npos;) {
      at += kSetFolder.size();
      // The name ends at the first other character: pictures/red-star.svg gives red-star. At the
      // end of the text there is none, and substr then takes all that is left.
      const size_t behind = text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-", at);
      named.pictures.insert(text.substr(at, behind - at));
    }
    // A folder once found moves from this set to the result, so later texts are searched for
    // fewer; for that the set is taken by value.
    std::erase_if(folders, [&](const std::string& folder) {
      return text.find(folder + "/") != text.npos && named.folders.insert(folder).second;
    });
  });
  return named;
}

Atlas AtlasOf(std::string name, std::vector<Drawing> drawings, bool together) {
  // The name and the flag count as well as the drawings, because WritePages makes the files from
  // them too.
  std::string source = TOOL_DIGEST + name + (together ? " together" : "");
  for (const Drawing& drawing : drawings) source += "\n" + drawing.name + " " + drawing.svg;
  return {std::move(name), std::move(drawings), together, Digest(source)};
}

// The art folders by the atlas that holds them.
std::map<std::string, std::vector<std::string>> Atlases(const DrawingReader& reader,
                                                        const fs::path& art) {
  std::map<std::string, std::vector<std::string>> atlases;
  for (const std::string& folder : reader.Folders()) {
    // Climbs to the nearest folder with the marker: events/piggy/icons goes to events/piggy if the
    // file lies there, and is an atlas of its own if none is found. A marker in the art folder
    // itself is not looked at, as the path is empty by then.
    fs::path atlas = folder;
    while (!atlas.empty() && !fs::exists(art / atlas / kTogether)) atlas = atlas.parent_path();
    atlases[atlas.empty() ? folder : atlas.string()].push_back(folder);
  }
  return atlases;
}

// Its first line is the digest of what the atlas was made from; the others name its files.
fs::path Receipt(const fs::path& out, const std::string& atlas) {
  return out / (atlas + ".made");
}

bool IsCurrent(const Atlas& atlas, const fs::path& out) {
  const fs::path receipt = Receipt(out, atlas.name);
  return fs::exists(receipt) && ReadText(receipt).starts_with(atlas.digest);
}

void Remove(const fs::path& receipt) {
  if (!fs::exists(receipt)) return;
  std::istringstream lines(ReadText(receipt));
  // The receipt goes before the pages: if this is interrupted, the atlas counts as not made
  // instead of as current with pages missing.
  fs::remove(receipt);
  std::string line;
  std::getline(lines, line);
  while (std::getline(lines, line)) fs::remove(receipt.parent_path() / line);
}

void Make(const Atlas& atlas, const Cache& cache, const fs::path& out) {
  const fs::path made = cache.Get(atlas.digest, [&](const fs::path& folder) {
    std::printf("Drawing %s\n", atlas.name.c_str());
    std::fflush(stdout);
    const std::string name = fs::path(atlas.name).filename();
    const auto full = Render(atlas.drawings, 1), half = Render(atlas.drawings, 0.5f);
    fs::create_directories(folder);
    WritePages(atlas.drawings, full, 1, atlas.together, folder, name);
    WritePages(atlas.drawings, half, 0.5f, atlas.together, folder, name + "@half");
  });
  const fs::path receipt = Receipt(out, atlas.name);
  // The old atlas may have had more pages, which copying alone would leave behind.
  Remove(receipt);
  fs::create_directories(receipt.parent_path());
  std::string lines = atlas.digest + "\n";
  for (const fs::path& file : fs::directory_iterator(made)) {
    fs::copy(file, receipt.parent_path(), fs::copy_options::overwrite_existing);
    lines += file.filename().string() + "\n";
  }
  WriteText(receipt, lines);
}

void RemoveOthers(const std::set<fs::path>& wanted, const fs::path& out) {
  // Gathered first, because removing files while the iterator walks over their folders could upset
  // it.
  std::vector<fs::path> others;
  for (const fs::path& file : fs::recursive_directory_iterator(out))
    if (file.extension() == ".made" && !wanted.contains(file)) others.push_back(file);
  for (const fs::path& receipt : others) Remove(receipt);
}

}  // namespace

bool UpdateAtlases(DrawingReader& reader, const Cache& cache, const fs::path& project,
                   const fs::path& out, const std::vector<std::string>& leftOut) {
  std::atomic<bool> good = true;
  const auto attempt = [&](const auto& work) {
    try {
      work();
    } catch (const std::exception& error) {
      std::fprintf(stderr, "atlas: %s\n", error.what());
      good = false;
    }
  };

  std::set<fs::path> wanted;
  std::vector<Atlas> changed;
  const auto want = [&](const std::string& name, bool together, const auto& read) {
    // Noted before the art is read: an atlas whose art fails is still wanted, and RemoveOthers
    // leaves its last pages alone.
    wanted.insert(Receipt(out, name));
    attempt([&] {
      Atlas atlas = AtlasOf(name, read(), together);
      if (!IsCurrent(atlas, out)) changed.push_back(std::move(atlas));
    });
  };
  const fs::path art = project / "content/art";
  const auto atlases = Atlases(reader, art);
  std::set<std::string> others;
  for (const auto& [name, folders] : atlases)
    if (IsLeftOut(name, leftOut)) others.insert(name);
  const Named named = NamedIn(project, leftOut, others);
  for (const auto& [name, folders] : atlases) {
    if (others.contains(name) && !named.folders.contains(name)) continue;
    want(name, fs::exists(art / name / kTogether), [&] {
      std::vector<Drawing> drawings;
      for (const std::string& folder : folders)
        std::ranges::move(reader.Read(folder), std::back_inserter(drawings));
      return drawings;
    });
  }
  // A name that the set lacks may be any other path; the test of all templates finds the slips.
  for (const std::string& picture : named.pictures) {
    const std::string name = std::string(kSetFolder) + picture;
    if (reader.SetHas(picture))
      want(name, false, [&] { return std::vector{reader.FromSet(picture, name, kSetSize)}; });
  }

  fs::create_directories(out);
  // With features left out their atlases may be unwanted, but they stay for the next full build.
  if (leftOut.empty()) RemoveOthers(wanted, out);
  // The attempt lies inside the parallel work, so the exception of one atlas does not stop the
  // others; this is also why the flag is atomic.
  InParallel(changed.size(), [&](size_t i) { attempt([&] { Make(changed[i], cache, out); }); });
  if (!changed.empty()) cache.Tidy();
  return good;
}
