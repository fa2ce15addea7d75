// Runs the real program from outside, as ./play and scripts do.

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/draw/Picture.h"
#include "tests/support/TestFolder.h"

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Starts the built program through a shell, feeds it a script on standard input and checks its
// output, its exit status and the pictures it saves. Run does this with a script file and a data
// folder of its own, both removed afterwards. A test that needs the data of one run in the next
// passes its own folder. Templates and windows are judged by the size of the saved picture.
class ProgramTest : public testing::Test {
 protected:
  struct Result {
    std::string output;
    int status;  // below 0: ended by that signal
  };

  // The shell hands the program over to its own process, so its end is the program's.
  static Result Run(const std::string& options, const std::string& script = "",
                    const std::string& environment = "") {
    // Other tests run at the same time.
    const std::string file = Concat(testing::TempDir(), "program-test-", getpid());
    const std::string data = file + "-data";
    Files::Write(file, script);
    // The options come after --data, so a test can name another folder there, which Run then
    // leaves alone.
    const std::string command = Concat("exec env ", environment, " ", BuiltProgram("game"),
                                       " --data ", data, " ", options, " <", file);
    FILE* program = popen(command.c_str(), "r");
    Result result;
    char part[1000];
    while (std::fgets(part, sizeof(part), program)) result.output += part;
    // Waits for the program's end, so the files below are removed only when nobody uses them.
    const int end = pclose(program);
    Files::Remove(file);
    std::filesystem::remove_all(data);
    // An exit status stays as it is, while an end by SIGKILL becomes -9, so the two can't be
    // confused.
    result.status = WIFSIGNALED(end) ? -WTERMSIG(end) : WEXITSTATUS(end);
    return result;
  }
};

}  // namespace

TEST_F(ProgramTest, PlaysAScriptToItsEnd) {
  struct Case {
    const char *options, *script, *output;
    int status;
  };
  // After quit nothing more is answered, hence two lines for three commands. A failed command does
  // not stop the script, but it turns the final status into 1. A wrong option gives 2.
  const Case cases[] = {
      {"--headless --drive -", "wait 0.2\nquit\nwait 1", "ok\nok\n", 0},
      {"--headless --fast --seed 3 --drive -", "wait 3600", "ok\n", 0},
      {"--headless --fast --drive -", "tap Nothing\nwait 1\n", "error no Nothing in sight\nok\n",
       1},
      {"--headless --fast --drive -", "wait 1\nkill\nwait 1\n", "ok\nok\n", -SIGKILL},
      {"--headless --drive /no/script 2>/dev/null", "", "", 1},
      {"--nonsense 2>/dev/null", "", "", 2},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(Concat(c.options, ": ", c.script));
    const Result result = Run(c.options, c.script);
    EXPECT_EQ(result.output, c.output);
    EXPECT_EQ(result.status, c.status);
  }
}

TEST_F(ProgramTest, ShowsTemplatesOnTheirOwn) {
  struct Case {
    const char* path;
    int width, height;  // at least
  };
  for (const Case& c : {Case{"ui/background", 1080, 1920}, Case{"ui/tile", 112, 112},
                        Case{"words/hints/tutorials/Windows/WGHintButtonDemoPopup", 1080, 1920}}) {
    const std::string file = Concat(testing::TempDir(), "program-test-", getpid(), ".png");
    EXPECT_EQ(Run(Concat("--show ", c.path, " ", file)).status, 0);
    const auto picture = Picture::Load(file);
    ASSERT_TRUE(picture) << c.path;
    EXPECT_GE(picture->width(), c.width);
    EXPECT_GE(picture->height(), c.height);
    // The upper bound catches a picture far too tall: a tile may have 112 to 168 rows.
    EXPECT_LE(picture->height(), c.height * 3 / 2);
    Files::Remove(file);
  }
  EXPECT_EQ(Run("--show ui/none /tmp/none.png 2>/dev/null").status, 1);
}

// SDL's display for machines without one is 1024 x 768, lower than the window would like to be.
TEST_F(ProgramTest, ItsWindowFitsASmallDisplay) {
  const std::string file = Concat(testing::TempDir(), "program-test-", getpid(), ".png");
  const Result result = Run("--fast --drive -", "until Play\nshot " + file + "\nquit\n",
                            "SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy");
  EXPECT_EQ(result.status, 0) << result.output;
  const auto picture = Picture::Load(file);
  ASSERT_TRUE(picture);
  // Below 738 rows the window leaves more than 30 of the display's 768 free.
  EXPECT_THAT(picture->height(), testing::AllOf(testing::Gt(600), testing::Lt(768 - 30)));
  // The window is upright, 9 to 16, give or take a pixel for rounding: 720 rows go with 405
  // columns.
  EXPECT_NEAR(picture->width(), picture->height() * 9.0 / 16, 1);
  Files::Remove(file);
}

TEST_F(ProgramTest, ItsWindowKeepsItsSize) {
  // Outlives both runs, since the second must find what the first has saved.
  const TestFolder data;
  const std::string file = data / "screen.png", options = "--fast --drive - --data " + data.path();
  const std::string environment = "SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy";
  EXPECT_EQ(Run(options, "until Play\nsize 400 500\nquit\n", environment).status, 0);
  EXPECT_EQ(Run(options, "until Play\nshot " + file + "\nquit\n", environment).status, 0);
  const auto picture = Picture::Load(file);
  ASSERT_TRUE(picture);
  // 400 by 500 is not 9 to 16, so the size can't be the default one by chance.
  EXPECT_EQ(picture->width(), 400);
  EXPECT_EQ(picture->height(), 500);
}

TEST_F(ProgramTest, AScriptBeginsAtTheFirstScreen) {
  // There is no wait before the command: the Play button must be in the tree when the first line
  // is read.
  const Result result = Run("--headless --drive -", "tree\n");
  EXPECT_TRUE(Contains(result.output, R"(/Play",)")) << result.output;
}

TEST_F(ProgramTest, NamesItsGamesToWhoAsksForAnother) {
  for (const char* name : {"lexomire", "None", "1", "Glyphmoor", "games/nosuch"}) {
    // The list of known games goes to the error stream, so that is joined to the output. Case
    // matters, as the first name shows.
    const Result result = Run(Concat("--headless --drive - --game ", name, " 2>&1"));
    EXPECT_EQ(result.status, 2) << name;
    EXPECT_TRUE(Contains(result.output, "known: Lexomire, Pocketril, ")) << result.output;
  }
}

TEST_F(ProgramTest, PlaysTheGameOfAFolder) {
  const TestFolder data;
  // A folder is taken for a game too, but its settings are kept under the game's name. The empty
  // script ends at once with status 0.
  EXPECT_EQ(Run("--headless --drive - --game games/blocks --data " + data.path()).status, 0);
  EXPECT_TRUE(Files::Exists(data / "Timberlyn/settings.db"));
}
