#include "engine/data/Log.h"
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>

class KnobsTest : public ServerTest {
 protected:
  void Ship(const std::string& feature, const std::string& file, std::string_view text) {
    Files::MakeFolder(Concat(folder_, "/settings/", feature));
    Files::Write(Concat(folder_, "/settings/", feature, "/", file), text);
  }
  Json Gameplay(std::string_view game) {
    return AskJson("POST", Concat("/games/", game, "/api/users"))["data"]["knobs"]["gameplay"];
  }
};

TEST_F(KnobsTest, ReadsEditedKnobsAtOnce) {
  const std::string id = Register("phone");
  SetKnobs("{\"gameplay\": {\"price\": 5}}");
  EXPECT_EQ(Update(id, "{}")["data"]["knobs"]["gameplay"]["price"].Int(), 5);
  const LogCapture log;
  SetKnobs("{\"gameplay\": {\"price\": ");
  EXPECT_EQ(Update(id, "{}")["data"]["knobs"]["gameplay"]["price"].Int(), 5);
  EXPECT_TRUE(log.Has("knobs.json"));
}

TEST_F(KnobsTest, JoinsTheFilesOfAllFeaturesAndNamesADoubledKey) {
  const LogCapture log;
  Ship("events/piggy", "knobs.json", R"({"gameplay": {"piggy": 1}})");
  Ship("events/piggy", "knobs.Pocketril.json", R"({"gameplay": {"piggy": 2}})");
  EXPECT_EQ(Gameplay("Lexomire"), Parse(R"({"price": 0.10, "piggy": 1})"));
  EXPECT_EQ(Gameplay("Pocketril"), Parse(R"({"price": 0.10, "piggy": 2})"));
  EXPECT_THAT(log.lines(), testing::IsEmpty());

  Ship("pets", "knobs.json", R"({"gameplay": {"piggy": 3}})");
  EXPECT_EQ(Gameplay("Lexomire")["piggy"].Int(), 1);
  EXPECT_TRUE(log.Has("pets/knobs.json: gameplay.piggy is given by another file"));
}

TEST_F(KnobsTest, OneThatIsSetStaysSetInItsGame) {
  AskJson("POST", "/games/Pocketril/local/knobs", Parse(R"({"gameplay": {"price": [1]}})"));
  Start();
  EXPECT_EQ(Gameplay("Pocketril")["price"], Parse("[1]"));
  EXPECT_EQ(Gameplay("Lexomire")["price"].Text(), "0.10");
  AskJson("POST", "/games/Pocketril/local/knobs", Parse(R"({"gameplay": {"price": null}})"));
  EXPECT_EQ(Gameplay("Pocketril")["price"].Text(), "0.10");
  EXPECT_EQ(Ask("POST", "/local/knobs", Parse(R"({"gameplay": 5})")).status, 400);
}

TEST(ShippedSettings, AreSoundAndGiveNoKeyTwice) {
  const LogCapture log;
  SettingsFolder shipped(SERVER_SETTINGS);
  for (const auto& file : std::filesystem::recursive_directory_iterator(SERVER_SETTINGS)) {
    if (file.path().extension() != ".json") continue;
    const std::vector<std::string> nameAndGame = Split(file.path().stem().string(), ".");
    shipped.Read(nameAndGame.front(), nameAndGame.back());
  }
  EXPECT_THAT(log.lines(), testing::IsEmpty());
  EXPECT_TRUE(shipped.Read("knobs", "Lexomire").Has("word_gameplay"));
}
