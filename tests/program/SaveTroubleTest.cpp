// The real program with a save that it cannot use, or has lost.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <linux/capability.h>
#include <optional>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

using testing::HasSubstr;

namespace fs = std::filesystem;

// Stands for a full disk, whoever runs the test. Process 0 is this one, and what it starts.
static void LimitFiles(pid_t process, bool full) {
  // The first call only reads the limits and the second sets them. Just the soft limit changes:
  // the hard one stays, so that the limit can be raised again without special rights.
  rlimit limit;
  ASSERT_EQ(prlimit(process, RLIMIT_FSIZE, nullptr, &limit), 0);
  limit.rlim_cur = full ? 1 : limit.rlim_max;  // with 0, a sanitizer could not begin
  ASSERT_EQ(prlimit(process, RLIMIT_FSIZE, &limit, nullptr), 0);
}

// Each test has a folder and a local server of its own. Games come and go in game_ while both
// stay, so a test can end a game, change its save or the disk, and see what the next game makes of
// it.
class SaveTroubleTest : public testing::Test {
 protected:
  // This body runs before the members are destroyed, so Http is reset while the server still
  // lives.
  ~SaveTroubleTest() override { Http::Reset(); }

  std::string Online() const { return Concat("--server ", server_.Url()); }
  // emplace destroys the PlayedGame that was there before it makes the new one. A second Start is
  // thus a restart on the same folder, not a second game beside the first.
  void Start() { game_.emplace(data_.path(), Online()); }
  void StartOffline() { game_.emplace(data_.path()); }
  void Do(std::initializer_list<std::string> commands) {
    // A command that fails is reported, but the rest are still sent.
    for (const std::string& command : commands) EXPECT_TRUE(game_->Does(command)) << command;
  }
  // Leaves a game running whose player has this level and 7777 credits, both known to the server.
  // For 30 the command reads: player {"credits": 7777, "level": 30}. ExpectPlayer looks for the
  // same 7777, so the two numbers must change together.
  void StartAs(int level) {
    WithoutDailyWindows(server_);
    Start();
    Do({"until Play", "idle", "knob word_gameplay.ac_l -1",
        Concat(R"(player {"credits": 7777, "level": )", level, "}"), "leave", "wait 1"});
  }

  // Only the first line of the answer is read. If it is not JSON, an empty Json is compared, so
  // that the test goes on instead of opening an empty optional.
  void ExpectPlayer(int level) {
    const Json player = Json::Parse(Split(game_->Do("player"), "\n").at(0)).value_or(Json());
    EXPECT_EQ(player["level"].Int(), level);
    EXPECT_EQ(player["credits"].Int(), 7777);
  }
  void ExpectBack(int level) {
    Do({"until Play", "gone SaveNotice", "idle"});
    ExpectPlayer(level);
  }
  // Static, and given its game, because it also checks games other than game_. Two seconds pass
  // before Play is looked for, so that a lobby which comes up late behind the notice is caught
  // too.
  static void ExpectOnlyNotice(PlayedGame& game, std::string_view text) {
    EXPECT_TRUE(game.Does("until SaveNotice") && game.Does("wait 2"));
    EXPECT_THAT(game.Text("Card"), HasSubstr(text));
    EXPECT_EQ(game.Text("Play"), "");
  }

  std::string Save() const { return data_ / "Lexomire/settings.db"; }
  // The game must end first, or it could still write to the file. The -wal goes too, since SQLite
  // could otherwise bring back newer pages from it and undo part of the damage.
  void Damage(const std::string& bytes) {
    game_.reset();
    data_.Write("Lexomire/settings.db", bytes);
    Files::Remove(Save() + "-wal");
  }
  // F_GETLK takes no lock. It asks who stands in the way of a write lock on the whole file, and
  // the kernel fills in that process. If nobody does, l_pid stays 0 and the answer is -1, with
  // which LimitFiles fails.
  pid_t HolderOfSave() const {
    struct flock lock = {.l_type = F_WRLCK, .l_whence = SEEK_SET};
    const int file = open(Save().c_str(), O_RDONLY);
    fcntl(file, F_GETLK, &lock);
    close(file);
    return lock.l_pid > 0 ? lock.l_pid : -1;  // 0 would mean this process
  }

  // Folder and server are declared before the game, so they are destroyed after it.
  const TestFolder data_;
  const LocalServer server_;
  std::optional<PlayedGame> game_;
};

TEST_F(SaveTroubleTest, ASecondGameSaysSoInTheLanguageOfTheDeviceAndLeavesTheFirstAlone) {
  StartAs(30);
  Do({"idle"});
  // Counted once the first game is idle. From here on, any request would have to come from the
  // games that should have stopped at their notice.
  const size_t requests = server_.Requests().size();
  const std::pair<const char*, const char*> cases[] = {{"en_US", "ALREADY OPEN"},
                                                       {"es_ES", "YA ESTÁ ABIERTO"},
                                                       {"fr_FR", "DÉJÀ OUVERT"},
                                                       {"de_DE", "SCHON GEÖFFNET"}};
  const std::string language = std::getenv("LANG") ? std::getenv("LANG") : "";
  std::optional<PlayedGame> others[std::size(cases)];  // together: each waits a second for the file
  for (size_t i = 0; i < std::size(cases); ++i) {
    // A game inherits LANG when it starts, so it is set before each one and put back after the
    // last.
    setenv("LANG", cases[i].first, 1);
    others[i].emplace(data_.path(), Online());
  }
  setenv("LANG", language.c_str(), 1);
  for (size_t i = 0; i < std::size(cases); ++i) {
    ExpectOnlyNotice(*others[i], cases[i].second);
    // Both ways out are tried: the first and third game leave by the button, the second and fourth
    // by the key.
    others[i]->Do(i % 2 ? "key Back" : "tap Quit");
    EXPECT_EQ(others[i]->Do("wait 1"), "") << "it has ended";
  }
  EXPECT_EQ(server_.Requests().size(), requests);
  ExpectBack(30);
}

TEST_F(SaveTroubleTest, AFullDiskAtTheStartIsToldAndCostsNothing) {
  const auto startOnFullDisk = [&] {
    LimitFiles(0, true);
    Start();
    // The game has inherited the limit and keeps it. Only the test itself gets its room back here.
    LimitFiles(0, false);
    Do({"until SaveNotice", "wait 1"});
    EXPECT_THAT(game_->Text("Card"), HasSubstr("the disk is full"));
  };
  startOnFullDisk();
  StartOffline();
  Do({"until Play"});  // a save that never came about is not a damaged one

  StartAs(30);
  Do({"quit"});
  startOnFullDisk();
  // The start without a server shows that the player comes from the disk, untouched by the failed
  // start.
  StartOffline();
  ExpectBack(30);
}

TEST_F(SaveTroubleTest, AReadOnlySaveIsToldAndCostsNothing) {
  StartAs(30);
  // The game must have let go of the save before the permissions change under it.
  game_.reset();
  // The folder counts as well, since SQLite creates files beside the database. fs::permissions
  // throws for a path that does not exist, so the -wal must still be there after the game has
  // ended.
  const auto permit = [&](fs::perm_options change) {
    for (const std::string& path : {Save(), Save() + "-wal", std::string(data_ / "Lexomire")})
      fs::permissions(path, fs::perms::owner_write, change);
  };
  permit(fs::perm_options::remove);
  // What this thread starts must obey permissions, even for the superuser.
  std::thread([&] {
    // The drop lasts as long as the thread, hence a thread of its own. An ordinary user may not
    // drop it, but has to obey permissions anyway, so only a failure as superuser skips.
    // GTEST_SKIP leaves just this lambda; the permissions are still given back below.
    if (prctl(PR_CAPBSET_DROP, CAP_DAC_OVERRIDE) != 0 && geteuid() == 0)
      GTEST_SKIP() << "nothing is read-only here";
    Start();
    Do({"until SaveNotice", "wait 1"});
    EXPECT_THAT(game_->Text("Card"), HasSubstr("read-only"));
    game_.reset();
  }).join();
  permit(fs::perm_options::add);
  StartOffline();
  ExpectBack(30);
}

TEST_F(SaveTroubleTest, ADiskThatFillsInPlayStopsTheGameUntilThereIsRoom) {
  StartAs(30);
  // The game already runs, so the limit has to be set on its process, which is found by its lock
  // on the save.
  const pid_t process = HolderOfSave();
  LimitFiles(process, true);
  Do({R"(player {"level": 31})", "until SaveNotice", "wait 7"});
  EXPECT_THAT(game_->Text("Card"), HasSubstr("goes on by itself"));
  EXPECT_FALSE(game_->Does("tap Play"));

  LimitFiles(process, false);
  Do({"gone SaveNotice", "wait 1", "tap Play", "until HintButton"});
  // Offline, level 31 can only come from the disk: what could not be written while it was full was
  // written later.
  StartOffline();
  ExpectBack(31);

  // This is another process than the one above, so it has to be looked up again.
  LimitFiles(HolderOfSave(), true);
  Do({"leave", "until SaveNotice", "wait 1"});
  game_->Do("tap Quit");
  EXPECT_EQ(game_->Do("wait 1"), "") << "who cannot make room can leave";
}

TEST_F(SaveTroubleTest, AfterDamageTheFirstSceneWaitsForThePlayerOfTheServer) {
  StartAs(30);
  // An empty file and one that is no database, each in place of a good save.
  for (const std::string& bytes : {std::string(), std::string(9000, 'x')}) {
    SCOPED_TRACE(bytes.size());
    Damage(bytes);
    StartOffline();
    ExpectOnlyNotice(*game_, "Until then you can play");

    game_.reset();
    // The first question about the player fails, so the lobby with level 30 shows that the game
    // has asked once more.
    server_.Next(R"({"path": "/api/users", "status": 500})");  // it asks again by itself
    Start();
    Do({"until Play"});
    ExpectPlayer(30);
  }
}

TEST_F(SaveTroubleTest, WhoPlaysOfflineMeanwhileNeverReplacesThePlayerOfTheServer) {
  StartAs(1);
  Damage(std::string(9000, 'x'));
  StartOffline();
  Do({"until Meanwhile", "tap Meanwhile", "until Play", "wait 1", "tap Play", "wait 3", "solve",
      "wait 4", "leave"});

  Start();
  ExpectBack(2);  // the coins of the server, and the level won meanwhile
  Do({"leave", "wait 1", "idle"});
  const Json users = Json::Parse(server_.Ask("GET", "/local/users").body).value();
  // A second user here would mean that the offline game had been sent to the server as a new
  // player.
  ASSERT_EQ(users.size(), 1u);
  for (const Json& user : users) {
    EXPECT_EQ(user["credits"].Int(), 7777);
    EXPECT_EQ(user["level"].Int(), 2);
  }
}
