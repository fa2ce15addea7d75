// The rules of the code base itself: who may know whom, and that nothing is registered twice.

#include "app/GameTypes.h"
#include "app/Plugs.h"
#include "engine/data/Text.h"
#include "engine/play/Driver.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <map>
#include <regex>
#include <set>
#include <sstream>

namespace {

namespace fs = std::filesystem;

// The height of each top folder. A module may use its own floor and those below: words (4) may use
// ui (3) but not events (5). The keys are also the folders that Files walks, so a folder that is
// not entered here escapes the checks built on that walk.
const std::map<std::string, int> kFloors = {
    {"engine", 0},   {"platform", 1}, {"app", 2},    {"common", 2},    {"net", 2},
    {"ui", 3},       {"economy", 3},  {"device", 3}, {"words", 4},     {"events", 5},
    {"features", 5}, {"social", 5},   {"games", 6},  {"minigames", 6}, {"debug", 7}};
// Has to stay equal to the floor of games and minigames in the map, as the tests compare against
// it.
constexpr int kGamesFloor = 6;

// A folder that is not in the map counts as INT_MAX, so a listed module that uses it fails the
// floor check. A path without a slash is taken whole.
int FloorOf(const std::string& path) {
  const auto floor = kFloors.find(path.substr(0, path.find('/')));
  return floor == kFloors.end() ? INT_MAX : floor->second;
}

// Climbs until a folder holds a module.cmake, so the innermost module owns a file, and the path
// itself need not exist. It takes paths relative to the root of the sources: the parent of a
// single folder name is empty, which ends the loop. An empty result means that no module owns it.
std::string ModuleOf(fs::path path) {
  while (!path.empty() && !fs::exists(path / "module.cmake")) path = path.parent_path();
  return path;
}

// A file that cannot be opened reads as an empty text, which UsedBy then takes for a module that
// uses nothing.
std::string Read(const fs::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

// Takes the names between "uses(" and the next bracket, parted by any white space. In "uses(app
// ui)" the text starts at 0 and the bracket is at 11, so 11 - 0 - 5 = 6 letters remain: "app ui".
// A second uses( in the same file is not read.
std::vector<std::string> UsedBy(const std::string& module) {
  const std::string text = Read(module + "/module.cmake");
  const size_t start = text.find("uses(");
  if (start == text.npos) return {};
  std::istringstream names(text.substr(start + 5, text.find(')', start) - start - 5));
  return {std::istream_iterator<std::string>(names), {}};
}

void AddWithUsed(const std::string& module, std::set<std::string>& known) {
  // The module itself goes into the set, and one that is already there ends the descent. Without
  // this, modules that use each other would recurse without end.
  if (!known.insert(module).second) return;
  for (const std::string& used : UsedBy(module)) AddWithUsed(used, known);
}

// Folders are in the list as well as files, so each caller sorts out by name or extension what it
// wants to read.
std::vector<fs::path> Files() {
  std::vector<fs::path> files;
  for (const auto& [folder, floor] : kFloors)
    if (fs::exists(folder))
      for (const auto& entry : fs::recursive_directory_iterator(folder)) files.push_back(entry);
  return files;
}

// Sees just the quoted includes that begin a line; system headers in angle brackets are left out.
// The 10 is the length of the text up to and including the opening quote.
std::vector<std::string> Includes(const fs::path& path) {
  std::vector<std::string> includes;
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);)
    if (line.starts_with("#include \""))
      includes.push_back(line.substr(10, line.find('"', 10) - 10));
  return includes;
}

TEST(HouseTest, NoModuleUsesAHigherFloorOrAnotherGame) {
  int modules = 0;
  for (const fs::path& file : Files()) {
    if (file.filename() != "module.cmake") continue;
    ++modules;
    const std::string module = file.parent_path();
    for (const std::string& used : UsedBy(module)) {
      EXPECT_LE(FloorOf(used), FloorOf(module)) << module << " uses " << used;
      // Cuts a module down to its first two folders, so that "games/a/b" and "games/a" count as
      // one game.
      const auto gameOf = [](const std::string& folder) {
        return folder.substr(0, folder.find('/', folder.find('/') + 1));
      };
      EXPECT_FALSE(FloorOf(module) == kGamesFloor && FloorOf(used) == kGamesFloor &&
                   gameOf(module) != gameOf(used) &&
                   !(module.starts_with("minigames/") && used == "minigames/frame"))
          << module << " uses " << used;
      // Only the core and the services are rooms that know one another.
      std::set<std::string> below;
      // Finds circles of any length: if a uses b, b uses c and c uses a, then what lies below b
      // contains a.
      AddWithUsed(used, below);
      EXPECT_TRUE(!below.contains(module) || FloorOf(module) == 2 || FloorOf(module) == 3)
          << module << " and " << used << " use each other";
    }
  }
  // Started from another folder, the walk would find no files and the loops would pass without
  // checking a thing.
  EXPECT_GT(modules, 0);
}

TEST(HouseTest, AModuleIncludesOnlyWhatItUses) {
  std::map<std::string, std::set<std::string>> known;
  for (const fs::path& file : Files()) {
    if (file.extension() != ".h" && file.extension() != ".cpp") continue;
    const std::string module = ModuleOf(file);
    // Costs little for the second file of a module, as its name is already in the set. The set
    // holds indirect uses too, so a header may come from a module further down.
    AddWithUsed(module, known[module]);
    for (const std::string& header : Includes(file))
      EXPECT_TRUE(known[module].contains(ModuleOf(header))) << file << " includes " << header;
  }
  EXPECT_FALSE(known.empty());
}

// A feature's folder can be deleted, and its pictures with it.
TEST(HouseTest, AFeatureShowsOnlyPicturesThatItMayUse) {
  std::map<std::string, std::set<std::string>> known;
  int pictures = 0;
  for (const fs::path root : {"content/art", "content/served", "content/resources"})
    for (const fs::path& file : fs::recursive_directory_iterator(root)) {
      if (file.extension() != ".svg" && file.extension() != ".xml") continue;
      // The content folders repeat the source tree: what follows the root is looked up among the
      // modules, so a picture under content/art/games/a belongs to the module games/a, if there is
      // one.
      const std::string owner = ModuleOf(fs::relative(file, root));
      AddWithUsed(owner, known[owner]);
      const std::string text = Read(file);
      for (const std::string_view before : {"<picture name=\"", "sprite=\""})
        for (size_t at = text.find(before); at != text.npos; at = text.find(before, at)) {
          // Steps over the marker to the name, and the next search goes on from there; otherwise
          // it would find the same marker again.
          at += before.size();
          const std::string picture =
              Replace(text.substr(at, text.find('"', at) - at), "../art/", "");
          const std::string module = ModuleOf(picture);
          // Pictures up to floor 3, or of no module, are open to everyone. Those from higher
          // floors need a direct or indirect use by the owner.
          EXPECT_TRUE(module.empty() || FloorOf(module) <= 3 || known[owner].contains(module))
              << file << " shows " << picture;
          ++pictures;
        }
    }
  EXPECT_GT(pictures, 0);
}

// What a source keeps to itself: names at the start of a line; of functions, what they take, too.
std::set<std::string> OwnNames(const fs::path& path) {
  static const std::regex kType(R"((?:struct|class|enum|enum class) (\w+).*\{)");
  static const std::regex kOther(
      R"((?:template <.*> )?(?:[\w:<>,*&]+ )+(\w+)(?:\[\w*\])?(?: =|;|\{|\((.*)).*)");
  // Drops the names and defaults of arguments but keeps their types, so that overloads differ
  // while a mere renaming does not. From "int F(const A& one, int two = 2) {" remains "Fconst A&,
  // int) {".
  static const std::regex kNameOfArgument(R"( ?\w+( = [^,]*)?(,|\)|$))");
  std::set<std::string> names;
  std::ifstream file(path);
  bool unnamed = false;
  for (std::string line; std::getline(file, line);) {
    // Flips at both ends of an unnamed namespace, so the closing line has to be written exactly
    // like this, or the state is wrong for the rest of the file.
    if (line == "namespace {" || line == "}  // namespace") unnamed = !unnamed;
    const bool own = unnamed || line.starts_with("static ") || line.starts_with("constexpr ") ||
                     line.starts_with("const ");
    // Indented lines are members or bodies, whose names do not clash between sources.
    if (!own || line.empty() || line[0] == ' ' || line.starts_with("using ")) continue;
    if (std::smatch found;
        std::regex_match(line, found, kType) || std::regex_match(line, found, kOther))
      names.insert(found[1].str() + std::regex_replace(found[2].str(), kNameOfArgument, "$2"));
  }
  return names;
}

// Sources are compiled together, and which ones changes when a module grows or shrinks.
TEST(HouseTest, NoTwoSourcesOfAModuleKeepTheSameName) {
  std::map<std::string, std::map<std::string, fs::path>> known;
  for (const fs::path& file : Files()) {
    if (file.extension() != ".cpp") continue;
    for (const std::string& name : OwnNames(file)) {
      // A failed emplace leaves the earlier entry in place, so the message can name both files.
      // The map is kept for each module, as equal names in different modules are allowed.
      const auto [other, isNew] = known[ModuleOf(file)].emplace(name, file);
      EXPECT_TRUE(isNew) << name << " is in " << file << " and in " << other->second;
    }
  }
  EXPECT_FALSE(known.empty());
}

// The engine's own list knows no games, and its last entry wins: it is for tests, and for the
// overlay kit, which asks first.
TEST(HouseTest, ScenesAreRegisteredForTheirGames) {
  for (const fs::path& path : Files()) {
    if (path.extension() != ".cpp" || FloorOf(path) == 0 || path.stem() == "OverlayScene") continue;
    EXPECT_FALSE(Contains(Read(path), "Scenes::Register(")) << path << " wants a GameScene";
  }
}

// A game says in its own folder what is different in it; app/README.md names the ways.
TEST(HouseTest, FewAskBelowTheGamesWhichOneRuns) {
  constexpr int kStillAsked = 11;  // only ever lower it
  // One entry for each phrase found, so a line that holds two of them counts twice.
  std::vector<std::string> asked;
  for (const fs::path& path : Files()) {
    const bool source = path.extension() == ".h" || path.extension() == ".cpp";
    if (!source || FloorOf(path) >= kGamesFloor || path.stem() == "Games") continue;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
      for (const char* question : {"App::Game() ==", "App::Game() !=", "switch (App::Game())",
                                   "= App::Game();", ".HasRunning()", ".Has(App::Game())"})
        if (Contains(line, question)) asked.push_back(Concat(path.string(), ": ", Trim(line)));
  }
  // Equality, not a limit: taking a question away fails too, until the constant is lowered, so the
  // gain cannot be used up again unnoticed.
  EXPECT_EQ(std::ssize(asked), kStillAsked) << Join(asked, "\n");
}

// Price refuses who has less, tells the counters, and a test finds where it is charged. Debug pages
// may take what they like.
TEST(HouseTest, ThePlayerPaysOnlyByAPrice) {
  // Matches a negative amount, as in "AddCredits(-price)", and a new sum that is worked out from
  // the old one, as in "SetCredits(player->credits()-5)". A plain "SetCredits(100)" passes.
  const std::regex otherWay(R"(^(Add\w+\(-|Set\w+\([\w:>().-]*(credits|stars)\(\)-))");
  for (const fs::path& path : Files()) {
    const bool source = path.extension() == ".h" || path.extension() == ".cpp";
    const std::string top = *path.begin();
    if (!source || top == "app" || top == "debug") continue;
    std::ifstream file(path);
    std::string text(std::istreambuf_iterator<char>(file), {});
    // The pattern knows no spaces, so a call that is broken over lines or written "( -5" is still
    // found. The argument is unsigned because isspace is undefined for negative letters.
    std::erase_if(text, [](unsigned char letter) { return std::isspace(letter); });
    for (const char* const change : {"AddCredits(", "AddGems(", "SetCredits(", "SetStars("})
      for (size_t at = 0; (at = text.find(change, at)) != text.npos; ++at) {
        const std::string call = text.substr(at, text.find(';', at) - at);
        EXPECT_FALSE(std::regex_search(call, otherWay)) << path << " has " << call;
      }
  }
}

// Whoever asks the main manager for a window gets it below a store or a club that lies above.
TEST(HouseTest, WindowsOpenThroughTheGame) {
  // Three ways to reach the manager: directly, through a variable named windows later in the same
  // block, or through one declared in an if condition. The match stops at a closing brace, so a
  // windows of the next function is not blamed.
  static const std::regex kPastIt(
      R"(WGWindowManager::Instance\(\)(;[^}]*windows|\)\s*windows)?(->|\.)Show(Window|PanelryM))");
  for (const fs::path& path : Files()) {
    if (path.extension() != ".cpp") continue;
    std::ifstream file(path);
    std::string text;
    // Source text holds no null character, so this reads the whole file as one line.
    std::getline(file, text, '\0');
    if (!Contains(text, "WGWindowManager::Instance()")) continue;
    EXPECT_FALSE(std::regex_search(text, kPastIt))
        << path << " wants MetaGame().ShowPanelryMonolith";
  }
}

TEST(HouseTest, NoTwoCommandsOfTheDriverHaveOneName) {
  std::set<std::string> names;
  for (const std::string& line : Split(Trim(Driver::Help()), "\n"))
    EXPECT_TRUE(names.insert(line.substr(0, line.find(' '))).second) << line;
  // Shows that Help was really split into commands; an empty text would give no duplicates either.
  EXPECT_TRUE(names.contains("tap"));
}

TEST(HouseTest, NoGameHasAnythingTwice) {
  EXPECT_THAT(GameTypes::Faults(), testing::IsEmpty());
  for (const GameId game : GameTypes::All())
    EXPECT_THAT(AnyPlugs::Faults(game), testing::IsEmpty());
}

}  // namespace
