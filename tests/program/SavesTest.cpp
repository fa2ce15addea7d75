// What players have left, half-played, owed, paid and running, arrives in this version, and once.
// See saves/README.md.

#include "engine/data/Files.h"
#include "platform/Device.h"
#include "tests/support/PlayedTest.h"

#include <filesystem>
#include <sqlite3.h>

namespace fs = std::filesystem;

// Relative, so the tests must run from the root of the sources.
static const fs::path kSaves = "tests/program/saves";

// Names are relative to kSaves and become the parameters of SavesTest. They are sorted because a
// directory is listed in no particular order. If the folder can't be opened, the list is empty.
static std::vector<std::string> AllScripts() {
  std::vector<std::string> scripts;
  std::error_code elsewhere;  // the program only lists its tests
  for (const auto& file : fs::recursive_directory_iterator(kSaves, elsewhere))
    if (file.path().extension() == ".txt") scripts.push_back(fs::relative(file, kSaves));
  std::ranges::sort(scripts);
  return scripts;
}

// A file that can't be read counts as empty.
static std::string ReadAll(const fs::path& file) {
  return Files::Read(file.string()).value_or("");
}

// Saves are kept as SQL text, and the whole text is run at once on a new database.
static void MakeDatabase(const fs::path& file, const std::string& text) {
  sqlite3* database = nullptr;
  ASSERT_EQ(sqlite3_open(file.c_str(), &database), SQLITE_OK);
  EXPECT_EQ(sqlite3_exec(database, text.c_str(), nullptr, nullptr, nullptr), SQLITE_OK)
      << sqlite3_errmsg(database);
  sqlite3_close(database);
}

class SavesTest : public PlayedTest, public testing::WithParamInterface<std::string> {
 protected:
  // Copies the folder of a script into the data folder. There save.sql becomes the database
  // settings.db, another file such as users.sql becomes users.db, and the rest is copied as it is.
  // A directory is visited before what it holds, so it exists when its files come.
  void Unpack(const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      const fs::path to = data.path() / fs::relative(entry, folder);
      if (entry.is_directory())
        fs::create_directories(to);
      else if (to.filename() == "save.sql")
        MakeDatabase(fs::path(to).replace_filename("settings.db"), ReadAll(entry));
      else if (to.extension() == ".sql")
        MakeDatabase(fs::path(to).replace_extension(".db"), ReadAll(entry));
      else
        fs::copy_file(entry, to);
    }
  }

  // A line of the script after `then`: a command of the driver, or one of these.
  void Follow(const std::string& line) {
    const std::vector<std::string> words = Split(line, " ");
    if (line == "again") {
      Start(Concat("--game ", game_));
    } else if (line == "collect") {
      Collect();
    } else if (words[0] == "has") {
      const Json player = game->Ask("player");
      // Pairs of field and value, compared as text: "has level 5 gems 20" checks two fields.
      for (size_t at = 1; at + 1 < words.size(); at += 2)
        EXPECT_EQ(player[words[at]].Text(), words[at + 1]) << line;
    } else if (words[0] == "reads") {
      // All that follows the name is expected, spaces included: "reads Title Well done" wants
      // "Well done". Some text must follow the name, or substr throws.
      EXPECT_EQ(game->Text(words[1]), line.substr(Concat("reads ", words[1], " ").size())) << line;
    } else {
      Run({line});
    }
  }

  // Until nothing has come for a while.
  void Collect() {
    Does("wait 3");
    // Counts the seconds in a row in which "on" found nothing to do. One success sets it back to
    // 0, so it ends only after twelve quiet rounds.
    for (int quiet = 0; quiet < 12; Does("wait 1")) quiet = Does("on") ? 0 : quiet + 1;
  }

  std::string game_;
};

// A script such as 1.2/gift.txt stands beside its folder 1.2/gift. Its first line without # names
// the game, and it must hold a line that is just "then". What follows that line is carried out in
// order, so no # comments may stand there.
TEST_P(SavesTest, ArriveWholeAndOnce) {
  const fs::path script = kSaves / GetParam();
  Unpack(fs::path(script).replace_extension());
  ServerGoesOnWith(data / "server");
  const std::vector<std::string> lines = Split(ReadAll(script), "\n", EmptyParts::Drop);
  game_ = *std::ranges::find_if_not(lines, [](auto& line) { return line.starts_with("#"); });
  Follow("again");
  for (auto line = std::ranges::find(lines, "then") + 1; line != lines.end(); ++line) {
    // Later lines build on earlier ones, so the first failure ends the test.
    if (HasFailure()) return;
    Follow(Trim(*line));
  }
  const Json before = game->Ask("player");
  // A reward that is still owed after it was paid would come again at this start and raise a
  // balance.
  Follow("again");
  Collect();
  const Json after = game->Ask("player");
  for (const char* balance : {"credits", "gems", "stars"})
    EXPECT_LE(after[balance].Decimal(), before[balance].Decimal()) << "nothing comes twice";
}
// GoogleTest allows only letters, digits and underscores in these names, so 1.2/gift.txt becomes
// 1_2_gift. Two scripts must not differ in punctuation alone, because names have to be unique.
INSTANTIATE_TEST_SUITE_P(Saves, SavesTest, testing::ValuesIn(AllScripts()), [](const auto& script) {
  std::string name = script.param.substr(0, script.param.size() - 4);
  std::ranges::replace_if(
      name, [](char c) { return !std::isalnum(c); }, '_');
  return name;
});

// A version that has left saves is with the players.
TEST(VersionTest, HasANumberOfItsOwnWhichOlderGamesHearOf) {
  const std::string version = Device::facts().clientVersion;
  EXPECT_FALSE(fs::exists(kSaves / version)) << "Raise clientVersion in platform/Device.h";
  const Json knobs = Json::Parse(ReadAll("server/data/device/knobs.json")).value();
  // Only the first word of the knob is compared with the version.
  EXPECT_EQ(Split(knobs["update_prompt"]["android_version_code"].Text(), " ")[0], version);
}
