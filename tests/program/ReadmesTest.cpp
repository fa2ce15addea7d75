// What the READMEs promise to somebody new: that ./play and ./test do what they say and end with
// the right status, and that every script they show leads where it says. A script is an indented
// block of commands for the driver, or one in which ./play is given some.

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/play/Driver.h"
#include "tests/support/PlayedTest.h"

#include <chrono>
#include <filesystem>
#include <ostream>
#include <set>
#include <sys/wait.h>

namespace fs = std::filesystem;

namespace {

// A checkout in which all is built already.
class Checkout {
 public:
  // Files are copied from the working directory, which must therefore be the root of the sources.
  // An empty tools/build replaces the real one, and the link leads to the programs already built.
  Checkout() {
    for (const char* file : {"play", "test", "README.md"}) Copy(file);
    fs::create_directories(folder / "games/pairs");
    AddScript("tools/build", "");
    fs::create_directory_symlink(BuiltProgram(""), folder / "build");
  }

  void Copy(const std::string& file) const {
    fs::create_directories(fs::path(folder / file).parent_path());
    fs::copy_file(file, folder / file, fs::copy_options::overwrite_existing);
  }
  void AddScript(const std::string& file, const std::string& script) const {
    folder.Write(file, "#!/bin/sh\n" + script);
    // A file just written can't be run before it gets this permission.
    fs::permissions(folder / file, fs::perms::owner_all);
  }

  // What `command` prints, and the status with which it ends.
  std::pair<std::string, int> Run(const std::string& command) const {
    // The home folder lies inside the checkout, so saved games stay out of the real one. What the
    // commands write to the error stream goes to a file for Errors, and set -e stops at the first
    // command that fails.
    const std::string script = Concat("cd ", folder.path(), "; unset BUILD; export HOME=$PWD ",
                                      "XDG_DATA_HOME=$PWD; exec 2>errors; set -e\n", command);
    FILE* const shell = popen(script.c_str(), "r");
    std::string output;
    // Reads until every process that holds the pipe has closed it, also those left in the
    // background. Only then is the status fetched.
    for (int c; (c = std::fgetc(shell)) != EOF;) output += char(c);
    return {output, WEXITSTATUS(pclose(shell))};
  }
  // Holds the errors of the latest Run only, since each one starts the file anew.
  std::string Errors() const { return Files::Read(folder / "errors").value_or(""); }

  const TestFolder folder;
};

struct Recipe {
  std::string readme;
  int line = 0;  // at which it begins
  std::vector<std::string> lines;
};

// Gives failures and test names a readable place instead of a dump of bytes.
std::ostream& operator<<(std::ostream& out, const Recipe& recipe) {
  return out << recipe.readme << ":" << recipe.line;
}

bool IsForShell(const Recipe& recipe) {
  return recipe.lines.front().starts_with("printf ");
}

// The driver's own help is the list of commands, so a new command is recognised here without a
// change. The first word of each line counts.
std::set<std::string> Commands() {
  std::set<std::string> names;
  for (const std::string& line : Split(Driver::Help(), "\n"))
    names.insert(line.substr(0, line.find(' ')));
  return names;
}

void AddRecipes(const std::string& readme, std::vector<Recipe>& recipes) {
  static const std::set<std::string> commands = Commands();
  constexpr std::string_view kIndent = "    ";
  Recipe block{readme};
  int number = 0;
  // The added line break gives a block at the very end of the file an unindented line after it,
  // which closes it.
  for (const std::string& line : Split(Files::Read(readme).value() + "\n", "\n")) {
    ++number;
    if (line.starts_with(kIndent)) {
      if (block.lines.empty()) block.line = number;
      block.lines.push_back(Trim(line));
      continue;
    }
    // Other indented blocks, such as code or sample output, are dropped unless their first word
    // happens to be a command.
    if (!block.lines.empty() && (IsForShell(block) || commands.contains(block.lines[0].substr(
                                                          0, block.lines[0].find(' ')))))
      recipes.push_back(block);
    block.lines.clear();
  }
}

std::vector<Recipe> Recipes() {
  std::vector<Recipe> recipes;
  for (fs::recursive_directory_iterator entry("."), end; entry != end; ++entry) {
    const std::string name = entry->path().filename();
    if (entry.depth() == 0 && (name.starts_with('.') || name.starts_with("build")))
      entry.disable_recursion_pending();
    else if (name == "README.md")
      AddRecipes(entry->path().lexically_normal(), recipes);
  }
  // The order in which folders are walked is not defined, so sorting keeps the order of the tests
  // the same everywhere.
  std::ranges::sort(recipes, {}, [](const Recipe& r) { return std::pair(r.readme, r.line); });
  return recipes;
}

// The main README names each game beside the folder in which it stands.
std::string GameOf(const std::string& readme) {
  // "games/blocks/README.md" has three parts and belongs to a game. "README.md" has one and falls
  // to Lexomire.
  const std::vector<std::string> folders = Split(readme, "/");
  if (folders.size() < 3 || folders[0] != "games") return "Lexomire";
  const std::string text = Files::Read("README.md").value();
  const size_t link = text.find(Concat("`](games/", folders[1], "/README.md)"));
  // Without a link the result names the folder instead of quietly choosing Lexomire.
  if (link == text.npos) return "of " + folders[1];
  // The link begins with the backtick that closes the name, so the search goes back from before it
  // to the opening one. From "`Timberlyn`](games/blocks/README.md)" it takes Timberlyn.
  const size_t name = text.rfind('`', link - 1) + 1;
  return text.substr(name, link - name);
}

}  // namespace

TEST(PlayTest, EndsWithTheStatusOfWhatItWasAskedFor) {
  const Checkout checkout;
  constexpr const char* kDrive = " | ./play --headless --fast --drive -";
  // The third case closes standard input, which proves that the script is read from its file. In
  // the fourth a folder is given as a script.
  const struct {
    std::string command, output;
    int status;
  } cases[] = {
      {Concat("printf 'until Play\\n'", kDrive), "ok Lobby/Safe/Play\n", 0},
      {Concat("printf 'tap Nothing\\nwait 1\\n'", kDrive), "error no Nothing in sight\nok\n", 1},
      {"echo wait 1 >script; ./play --headless --fast --drive script <&-", "ok\n", 0},
      {"./play --headless --fast --drive games", "", 1},
      {"./play --show ui/tile tile.png && test -s tile.png", "", 0},
      {"./play --show ui/none none.png", "", 1},
      {"./play games/none", "", 2},
      {"./play --nonsense", "", 2},
  };
  for (const auto& [command, output, status] : cases) {
    SCOPED_TRACE(command);
    EXPECT_EQ(checkout.Run(command), std::pair(output, status)) << checkout.Errors();
  }
  for (const char* option : {"--help", "-h", "games/pairs --help"}) {
    const auto [help, status] = checkout.Run(Concat("./play ", option));
    EXPECT_THAT(help, testing::AllOf(testing::HasSubstr("--drive"), testing::HasSubstr("Pairsnap")))
        << option;
    EXPECT_EQ(status, 0) << option;
  }
}

// One in which nothing is built yet; what would install, fetch and build does as it is told.
struct NewCheckout : Checkout {
  // The base has set up a finished checkout first. Removing "build" takes away only the link, not
  // the programs behind it. The real build and fetch tools then meet false programs in bin, which
  // a command finds only if it puts that folder on its PATH.
  explicit NewCheckout(const std::string& npm, const std::string& build) {
    fs::remove(folder / "build");
    for (const char* file : {"tools/build", "tools/atlas/fetch-pictures"}) Copy(file);
    AddScript("tools/install", "");
    AddScript("bin/npm", npm);
    for (const char* program : {"bin/cmake", "bin/ninja"}) AddScript(program, build);
  }

  void HasPictures() const {
    const std::string script = Files::Read("tools/atlas/fetch-pictures").value();
    // The 9 is the length of the text searched for, line break included. What follows up to the
    // end of the line is written as the version, so that the pictures count as fetched.
    const size_t package = script.find("\npackage=") + 9;
    folder.Write("build/pictures/version",
                 script.substr(package, script.find('\n', package) - package));
  }
};

TEST(PlayTest, EndsAllThatTheFirstBuildHasBegunWhenItIsEnded) {
  for (const bool fetched : {false, true}) {
    SCOPED_TRACE(fetched);
    // The file tells the waiting shell that work has begun. With exec the sleep takes over the
    // process of the script, so no shell stands between.
    const std::string sleeps = "touch $HOME/begun; exec sleep 600";
    const NewCheckout checkout(sleeps, sleeps);
    if (fetched) checkout.HasPictures();
    const auto begin = std::chrono::steady_clock::now();
    // What goes on holds the pipe to this test open.
    const auto [output, status] = checkout.Run(
        "PATH=$PWD/bin:$PATH ./play 2>&1 &\n"
        "until [ -e begun ]; do sleep 0.1; done; kill $!; wait $!");
    // This is the status that play chooses itself: a shell reports 143 for a process that dies of
    // a plain kill.
    EXPECT_EQ(status, 130) << output;
    // A sleep left behind would keep the pipe open for its full 600 seconds, so Run would return
    // too late.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(500));
    // An interrupted fetch leaves nothing in the folder, while with pictures the version file
    // remains.
    EXPECT_EQ(fs::is_empty(checkout.folder / "build"), !fetched);
  }
}

TEST(PlayTest, SaysLastWhyTheFirstBuildFailed) {
  // The build speaks only after half a second, when the fetch has long failed, yet the reason must
  // be the last line.
  const NewCheckout checkout("exit 1", "sleep 0.5; echo building");
  const std::string play = "PATH=$PWD/bin:$PATH ./play 2>&1 | tail -1";
  EXPECT_THAT(checkout.Run(play).first, testing::HasSubstr("fetched. Is there a network"));

  checkout.Copy("tools/install");  // on a machine without any of the packages
  checkout.AddScript("bin/dpkg-query", "");
  // User 0 is root, so the installation needs no sudo here.
  checkout.AddScript("bin/id", "echo 0");
  const std::pair<const char*, const char*> reasons[] = {
      {"W: Failed to fetch that: Temporary failure resolving 'there'", "There is no network."},
      {"E: You do not have enough free space in /var", "The disk is full."},
      {"E: Unable to locate package nonsense", "Unable to locate package nonsense"}};
  for (const auto& [error, why] : reasons) {
    // The message goes to the error stream as from the real tool. A failed lookup of a host must
    // come out as "installed. There is no network."
    checkout.AddScript("bin/apt-get", Concat("echo \"", error, "\" >&2; exit 100"));
    EXPECT_THAT(checkout.Run(play).first, testing::HasSubstr(Concat("installed. ", why)));
  }
}

TEST(PlayTest, InstallsOnceAnotherProgramHasDoneSoAndAsksForOnePassword) {
  const NewCheckout checkout("exit 1", "");
  checkout.HasPictures();
  checkout.Copy("tools/install");
  checkout.AddScript("bin/dpkg-query", "");
  checkout.AddScript("bin/id", "echo 1000");
  // Notes each request for a password and then runs the command it was given.
  checkout.AddScript("bin/sudo", "echo asked >>$HOME/log; exec \"$@\"");
  // The first update finds the lock taken and leaves a mark, so the next one succeeds. Downloads
  // pass unnoticed, and whatever remains is noted as an installation.
  checkout.AddScript("bin/apt-get", R"(
    case "$*" in
      *update*) [ -e $HOME/free ] || { touch $HOME/free; echo "E: Could not get lock" >&2; exit 100; } ;;
      *download*) ;;
      *) echo installed >>$HOME/log ;;
    esac)");
  checkout.Run("PATH=$PWD/bin:$PATH tools/build game '' game");
  // One "asked" although apt-get runs several times: all of it has to happen under a single sudo.
  EXPECT_EQ(Files::Read(checkout.folder / "log"), "asked\ninstalled\n") << checkout.Errors();
}

TEST(PlayTest, TwoAtOnceBuildOneAfterTheOther) {
  // The pause between the two notes gives a second build time to show itself if it doesn't wait.
  const NewCheckout checkout("exit 1", "echo begun >>$HOME/log; sleep 0.3; echo done >>$HOME/log");
  checkout.HasPictures();
  checkout.Run("PATH=$PWD/bin:$PATH; ./play & ./play & wait");
  const std::string log = Files::Read(checkout.folder / "log").value_or("");
  // Two builds with a "begun" and a "done" each make at least 4 lines. Without this check an empty
  // log would pass the next one.
  EXPECT_GE(std::ranges::count(log, '\n'), 4);
  EXPECT_EQ(log.find("begun\nbegun"), std::string::npos) << log;
}

TEST(TestTest, FindsATestByNameOnlyWhereItLooks) {
  const Checkout checkout;
  // Only programs listed here belong to the build, so ui_tests, which is not listed, must not be
  // searched.
  checkout.folder.Write("some/CTestTestfile.cmake", "add_test(engine/data:1 true)\n");
  // Names a test only when asked with exactly this filter, so it also checks how ./test passes the
  // name on.
  checkout.AddScript("some/engine_data_tests", "[ $GTEST_FILTER != '*Json*' ] || echo '  Json'\n");
  checkout.AddScript("some/ui_tests", "echo '  Queue'\n");  // of an earlier build
  // A name that is found gives 0, one known only to the unlisted program 1, and an unknown group
  // 2.
  const std::pair<const char*, int> cases[] = {
      {"-R Json", 0}, {"-R Queue", 1}, {"none", 2}, {"-h", 0}, {"games --help", 0}};
  for (const auto& [options, status] : cases)
    EXPECT_EQ(checkout.Run(Concat("BUILD=some ./test ", options)).second, status) << options;
}

// Each recipe from a README becomes a test of its own, played in a shell or by the driver.
class ReadmesTest : public PlayedTest, public testing::WithParamInterface<Recipe> {};

TEST_P(ReadmesTest, ItsScriptLeadsWhereItSays) {
  if (IsForShell(GetParam())) {
    const Checkout checkout;
    // Files meant for /tmp land in the checkout's folder instead, where they can't collide with
    // those of other tests and vanish with it.
    std::string command = Replace(Join(GetParam().lines, "\n"), " /tmp/", " ");
    // A README shows the game in a window, which a test does without.
    if (!Contains(command, "--headless"))
      command = Replace(command, "--drive", "--headless --drive");
    const auto [output, status] = checkout.Run(command);
    EXPECT_EQ(status, 0) << output << checkout.Errors();
    return;
  }
  // The request to rate, which no other test expects.
  server().Ask("POST", "/local/knobs", R"({"ad_display": {"android_app_rating_level": null}})");
  // The README's place decides which game is started, so its commands meet the right screens.
  Start("--game " + GameOf(GetParam().readme));
  for (const std::string& line : GetParam().lines) Do({line});
}

// The recipes are gathered when the tests are registered, before any of them runs, so the working
// directory must be right by then.
INSTANTIATE_TEST_SUITE_P(Shown, ReadmesTest, testing::ValuesIn(Recipes()), [](const auto& info) {
  std::string name = testing::PrintToString(info.param);
  // Test names may hold only letters, digits and underscores: "games/blocks/README.md:12" becomes
  // "games_blocks_README_md_12". The character is unsigned because isalnum is not defined for
  // negative values.
  std::ranges::replace_if(
      name, [](unsigned char c) { return !std::isalnum(c); }, '_');
  return name;
});
