// Two devices of one person: the second one goes on with the progress of the first.

#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "server/GameServer.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

// Each test gets a server of its own in this process, on a folder whose name holds the process id,
// so that two test programs at once share no files. The folder is wiped before and after, so that
// no account or mail is left over for the next test.
class ImportsTest : public testing::Test {
 protected:
  ImportsTest() {
    std::filesystem::remove_all(folder_);
    for (const char* const part : {"/data", "/settings", "/content"})
      Files::MakeFolder(folder_ + part);
    Files::Write(folder_ + "/settings/knobs.json", "{}");
    // An address with progress that no device has ever sent: whoever confirms it is offered level
    // 120. The settings are written before the server is made, so that it finds them when it comes
    // up.
    Files::Write(folder_ + "/settings/players.json",
                 R"({"marta@example.com": {"support": "M-1", "level": 120, "credits": 5}})");
    server_ = std::make_unique<GameServer>(GameServer::Options{.data = folder_ + "/data",
                                                               .settings = folder_ + "/settings",
                                                               .content = folder_ + "/content"});
  }
  ~ImportsTest() override {
    Http::Reset();
    // The server goes before its folder does, so that it can't write into what is being removed.
    server_.reset();
    std::filesystem::remove_all(folder_);
  }

  Json Ask(const std::string& method, const std::string& path, const std::string& body = "") {
    const auto call =
        Http::Send({.url = server_->Url(path), .method = method, .body = body, .timeout = 10});
    while (!call->done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // The status is not looked at, because the tests ask for refusals too; a body that is no JSON
    // becomes null.
    return Json::Parse(call->answer().body).value_or(Json());
  }
  std::string Player(const std::string& device, const std::string& level) {
    const std::string id =
        Ask("POST", "/api/users", R"({"device":")" + device + "\"}")["user"]["id"].Text();
    Ask("PUT", "/api/users/" + id, R"({"user":{"credits":"7.5","level":")" + level + "\"}}");
    return id;
  }
  // Goes the whole way of a login: asks for a code, reads it from the server's mails and sends it
  // back with the same address. The result is the answer to the verification.
  Json Login(const std::string& player, const std::string& address) {
    const std::string path = "/api/imports/" + player;
    EXPECT_EQ(Ask("POST", path + "/login", R"({"email":")" + address + "\"}")["status"].Text(),
              "email_confirmation");
    // Entry 0 has to be the mail just sent: the first test logs in three times and would otherwise
    // send an old code.
    const std::string code = Ask("GET", "/local/mails")[0]["code"].Text();
    return Ask("PUT", path + "/verification",
               R"({"email":")" + address + R"(","code":")" + code + "\"}");
  }
  // 1 takes the offered progress, 0 turns it down.
  Json Decide(const std::string& player, int import) {
    return Ask("PUT", "/api/imports/" + player + "/login", Format(R"({"import":{0}})", import));
  }

  const std::string folder_ =
      std::filesystem::temp_directory_path() / ("imports-" + ToText(getpid()));
  std::unique_ptr<GameServer> server_;
};

TEST_F(ImportsTest, TheSecondDeviceGoesOnWithTheProgressOfTheFirst) {
  const std::string phone = Player("phone", "50"), tablet = Player("tablet", "3");
  const Json first = Login(phone, "ann@example.com");
  EXPECT_EQ(first["status"].Text(), "new_user");
  EXPECT_TRUE(first["verified"].Bool());

  // Written with a capital A, yet the address has to lead to the phone's progress: level 50
  // against the tablet's own 3.
  const Json second = Login(tablet, "Ann@example.com");
  ASSERT_EQ(second["status"].Text(), "progression");
  EXPECT_EQ(second["progression"]["level"].Int(), 50);
  EXPECT_EQ(second["progression"]["coins"].Text(), "7.5");
  EXPECT_GT(second["progression"]["last_played"].Long(), 0);
  const Json imported = Decide(tablet, 1);
  EXPECT_EQ(imported["status"].Text(), "imported");
  EXPECT_EQ(imported["user"]["id"].Text(), tablet) << "who plays stays the same";
  EXPECT_EQ(imported["user"]["level"].Int(), 50);
  EXPECT_EQ(Login(tablet, "ann@example.com")["status"].Text(), "new_user") << "now it is theirs";
}

TEST_F(ImportsTest, OffersTheTestPlayers) {
  const std::string phone = Player("phone", "2");
  EXPECT_EQ(Login(phone, "marta@example.com")["progression"]["level"].Int(), 120);
  EXPECT_EQ(Decide(phone, 0)["status"].Text(), "new_user");
  EXPECT_EQ(Ask("DELETE", "/api/imports/" + phone + "/login")["status"].Text(), "logout");
}

TEST_F(ImportsTest, OnlyWhoConfirmedAnAddressGetsItsProgress) {
  const std::string thief = Player("thief", "2"), path = "/api/imports/" + thief;
  // The import is refused at three stages: before a login, with a login begun but not confirmed,
  // and after two wrong codes.
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  Ask("POST", path + "/login", R"({"email":"marta@example.com"})");
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  for (const char* const code : {"", "00000"})
    EXPECT_FALSE(Ask("PUT", path + "/verification",
                     Format(R"({"email":"marta@example.com","code":"{0}"})", code))["success"]
                     .Bool());
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  EXPECT_FALSE(Ask("POST", "/api/imports/nobody/login", R"({"email":"a@b.de"})")["success"].Bool());
}
