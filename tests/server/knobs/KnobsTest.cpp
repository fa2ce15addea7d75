/*
 * Checks how the server joins the settings files into the knobs that a game is sent, and what it
 * does with mistakes in them. The tests write files while the server runs, ask for the knobs as a
 * game would and look in the captured log for the complaint. Many ask again after Start, because
 * the last good values must survive a restart. The two tests at the end read the real settings
 * folder without a server.
 */
#include "engine/data/Log.h"
#include "server/Schema.h"
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>

class KnobsTest : public ServerTest {
 protected:
  // A feature may be a path such as "events/piggy", so its folder is made before the file is
  // written.
  void Ship(const std::string& feature, const std::string& file, std::string_view text) {
    Files::MakeFolder(Concat(folder_, "/settings/", feature));
    Files::Write(Concat(folder_, "/settings/", feature, "/", file), text);
  }
  // The game is named in the path, so two games can be compared on one server.
  Json Gameplay(std::string_view game) {
    return AskJson("POST", Concat("/games/", game, "/api/users"))["data"]["knobs"]["gameplay"];
  }
};

TEST_F(KnobsTest, ReadsEditedKnobsAtOnce) {
  const std::string id = Register("phone");
  SetKnobs("{\"gameplay\": {\"price\": 5}}");
  EXPECT_EQ(Update(id, "{}")["data"]["knobs"]["gameplay"]["price"].Int(), 5);
  const LogCapture log;
  // The text breaks off in the middle, like a file that is still being saved. The price 5 from
  // before must stay, and the log names the file.
  SetKnobs("{\"gameplay\": {\"price\": ");
  EXPECT_EQ(Update(id, "{}")["data"]["knobs"]["gameplay"]["price"].Int(), 5);
  EXPECT_TRUE(log.Has("knobs.json"));
}

TEST_F(KnobsTest, JoinsTheFilesOfAllFeaturesAndNamesADoubledKey) {
  const LogCapture log;
  Ship("events/piggy", "knobs.json", R"({"gameplay": {"piggy": 1}})");
  // A file with a game's name in the same folder replaces the general value for that game and is
  // no doubled key. The same key from another feature is one: the first value, 1, stays and the
  // log tells of it.
  Ship("events/piggy", "knobs.Pocketril.json", R"({"gameplay": {"piggy": 2}})");
  EXPECT_EQ(Gameplay("Lexomire"), Parse(R"({"price": 0.10, "piggy": 1})"));
  EXPECT_EQ(Gameplay("Pocketril"), Parse(R"({"price": 0.10, "piggy": 2})"));
  EXPECT_THAT(log.lines(), testing::IsEmpty());

  Ship("pets", "knobs.json", R"({"gameplay": {"piggy": 3}})");
  EXPECT_EQ(Gameplay("Lexomire")["piggy"].Int(), 1);
  EXPECT_TRUE(log.Has("pets/knobs.json: gameplay.piggy is given by another file"));
}

TEST_F(KnobsTest, OneThatIsSetStaysSetInItsGame) {
  // A knob set this way outranks the files, in this game only, and may even change its type.
  // Setting it to null gives the file's value back.
  AskJson("POST", "/games/Pocketril/local/knobs", Parse(R"({"gameplay": {"price": [1]}})"));
  Start();
  EXPECT_EQ(Gameplay("Pocketril")["price"], Parse("[1]"));
  EXPECT_EQ(Gameplay("Lexomire")["price"].Text(), "0.10");
  AskJson("POST", "/games/Pocketril/local/knobs", Parse(R"({"gameplay": {"price": null}})"));
  EXPECT_EQ(Gameplay("Pocketril")["price"].Text(), "0.10");
  EXPECT_EQ(Ask("POST", "/local/knobs", Parse(R"({"gameplay": 5})")).status, 400);
}

// While a game plays, and over a restart.
TEST_F(KnobsTest, AMistakeIsNamedWithItsPlaceAndTheLastGoodFileCounts) {
  Files::Write(folder_ + "/settings/knobs.schema.json", R"({
      "properties": {"gameplay": {"properties": {"price": {"type": "number", "minimum": 0}},
                                  "propertyNames": {"anyOf": [{"enum": ["price"]},
                                                              {"pattern": "^[0-9]$"}]}}}})");
  Ship("shop", "knobs.json", R"({"gameplay": {"price": 5}})");
  SetKnobs("{}");
  EXPECT_EQ(Gameplay("Lexomire")["price"].Int(), 5);
  const std::pair<const char*, const char*> cases[] = {
      {R"({"gameplay": {"price": -5}})", "gameplay.price is -5, below 0"},
      {R"({"gameplay": {"price": "5O"}})", R"(gameplay.price is "5O", not of type "number")"},
      {R"({"gameplay": {"price": 3e5}})", "has a letter in a number (line 1)"},
      {R"({"gameplay": {"prize": 5}})", "gameplay.prize is no name that is known here, and"},
      {R"({"gameplay": {"price": 5})", "Missing a comma or"},
      {"[]", "is no JSON object"}};
  // The file with 5 was read before the loop, so each mistake falls back to it, both at once and
  // after a restart. "prize" is refused because it is so close to the known name "price".
  for (const auto& [text, fault] : cases) {
    const LogCapture log;
    Ship("shop", "knobs.json", text);
    EXPECT_EQ(Gameplay("Lexomire")["price"].Int(), 5) << text;
    EXPECT_TRUE(log.Has(Concat("shop/knobs.json: ", fault))) << testing::PrintToString(log.lines());
    Start();
    EXPECT_EQ(Gameplay("Lexomire")["price"].Int(), 5) << text;
  }
  const LogCapture log;
  // "7" fits the pattern of the known names and passes silently. "new" resembles no known name, so
  // it counts but is mentioned in the log. The "$schema" entry is not sent on.
  Ship("shop", "knobs.json",
       R"({"$schema": "../knobs.schema.json", "gameplay": {"price": 6, "7": 1, "new": 2}})");
  EXPECT_EQ(Gameplay("Lexomire"), Parse(R"({"price": 6, "7": 1, "new": 2})"));
  EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr(
                               "gameplay.new is no name that is known here; is it mistyped?")));
}

// Also in a file that was never right.
TEST_F(KnobsTest, AMistakeCostsOnlyItsOwnRow) {
  Files::Write(folder_ + "/settings/knobs.schema.json", R"({
      "properties": {"gameplay": {"additionalProperties": {"type": "number"}, "properties": {
          "gift": {"required": ["coins"], "properties": {"coins": {"type": "number"}}}}}}})");
  SetKnobs("{}");
  const LogCapture log;
  // In the first case there is no earlier value, so the bad price and the whole gift are left out
  // and the hint counts. The third falls back to price 5 and to the entire old gift: its new food
  // 2 is dropped too, because the gift lacks its coins.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"price": "5O", "hint": 7, "gift": {"coins": "x", "food": 1}})", R"({"hint": 7})"},
      {R"({"price": 5, "gift": {"coins": 3, "food": 1}})",
       R"({"price": 5, "gift": {"coins": 3, "food": 1}})"},
      {R"({"price": "5O", "hint": 8, "gift": {"food": 2}})",
       R"({"price": 5, "hint": 8, "gift": {"coins": 3, "food": 1}})"}};
  for (const auto& [written, counts] : cases) {
    Ship("shop", "knobs.json", Concat(R"({"gameplay": )", written, "}"));
    EXPECT_EQ(Gameplay("Lexomire"), Parse(counts)) << written;
  }
  EXPECT_TRUE(log.Has("shop/knobs.json: gameplay.gift does not count"));
  EXPECT_TRUE(log.Has("shop/knobs.json: gameplay.price counts as it was before"));
}

TEST_F(KnobsTest, WhatABrokenSchemaCantCheckStaysAsItWas) {
  // The first schema lacks its closing brace, the second has a pattern with an open bracket.
  for (const char* broken :
       {R"({"type": "object")", R"({"patternProperties": {"^(game": {"type": "object"}}})"}) {
    SetKnobs(R"({"gameplay": {"price": 5}})");
    Files::Write(folder_ + "/settings/knobs.schema.json", "{}");
    // The server has to read the good price while the schema still works; otherwise there would be
    // nothing to fall back to.
    EXPECT_EQ(Gameplay("Lexomire")["price"].Int(), 5);
    const LogCapture log;
    Files::Write(folder_ + "/settings/knobs.schema.json", broken);
    SetKnobs(R"({"gameplay": {"price": -5}})");
    // The first round runs before the restart and the second after it.
    for (int start = 0; start < 2; ++start, Start())
      EXPECT_EQ(Gameplay("Lexomire")["price"].Int(), 5) << broken;
    EXPECT_TRUE(log.Has("knobs.json: can't be checked"));
    EXPECT_TRUE(log.Has("counts as it was before; see " + folder_ + "/settings/knobs.schema.json"));
  }
}

// A game keeps a group that it is not sent.
TEST_F(KnobsTest, AGroupThatIsTakenOutIsSentEmpty) {
  SetKnobs(R"({"gameplay": {"price": 5}, "update_prompt": {"version": "99"}})");
  const auto sent = [this] { return AskJson("POST", "/api/users")["data"]["knobs"]; };
  EXPECT_EQ(sent()["update_prompt"]["version"].Text(), "99");
  const LogCapture log;
  SetKnobs(R"({"gameplay": {"price": 5}})");
  // An empty group makes the game drop what it had kept. It must still be sent after a restart,
  // when no file mentions the group any more.
  for (int start = 0; start < 2; ++start, Start())
    EXPECT_EQ(sent()["update_prompt"], Json::EmptyObject());
  EXPECT_TRUE(log.Has("knobs.json: update_prompt has been taken out"));
}

TEST(ShippedSettings, FitTheirSchemasAndGiveNoKeyTwice) {
  const LogCapture log;
  SettingsFolder shipped(SERVER_SETTINGS);
  for (const auto& file : std::filesystem::recursive_directory_iterator(SERVER_SETTINGS)) {
    const std::string name = file.path().filename().string();
    if (!name.ends_with(".json") || name.ends_with(".schema.json")) continue;
    // "knobs.Pocketril.json" gives the game "Pocketril". Plain "knobs.json" gives "json" as the
    // game, which reads the general files.
    const std::vector<std::string> nameAndGame = Split(name, ".");
    shipped.Read(nameAndGame[0], nameAndGame[1]);
    EXPECT_FALSE(shipped.SchemaOf(file.path().string()).empty()) << name;
  }
  EXPECT_THAT(log.lines(), testing::IsEmpty());
  // Without this an empty folder would pass as well, since nothing read means nothing logged.
  EXPECT_TRUE(shipped.Read("knobs", "Lexomire").Has("word_gameplay"));
}

TEST(ShippedSettings, TheirSchemasFindWhatIsMistyped) {
  struct Row {
    // right is replaced by wrong in the text of file, and place is where the fault must be found.
    // So "[180" becomes a text with the letter O, reported at word_gameplay.h_d_l[0].
    const char *file, *right, *wrong, *place;
  };
  constexpr Row kRows[] = {
      {"words/knobs", "[180", "[\"18O\"", "word_gameplay.h_d_l[0]"},
      {"events/leaderboard/events", "\"max\": 1,", "\"max\": -1,",
       "Leaderboard.data.economy.value[0]"},
      {"events/leaderboard/events", "-1", "1", "Leaderboard.data.economy.value[7]"},
      {"events/puzzle/events", "reef", "reif", "PuzzleCollection.data.economy.puzzles[1]"}};
  SettingsFolder shipped(SERVER_SETTINGS);
  shipped.Refresh();
  for (const Row& row : kRows) {
    const std::string path = Concat(SERVER_SETTINGS, "/", row.file, ".json");
    const auto read = [](const std::string& file) { return Files::Read(file).value_or(""); };
    // A file that can't be read gives an empty text, which doesn't parse, so the assertion below
    // stops the test.
    const auto mistyped = Json::Parse(Replace(read(path), row.right, row.wrong));
    const auto schema = Json::Parse(read(shipped.SchemaOf(path)));
    ASSERT_TRUE(mistyped && schema) << row.file;
    // Exactly one fault is allowed, so a schema that complains about more than the typing mistake
    // fails too.
    EXPECT_THAT(Schema::Look(*schema, *mistyped, {}).faults,
                testing::ElementsAre(testing::StartsWith(row.place)));
  }
}
