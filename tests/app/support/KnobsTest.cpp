/*
 * Checks that settings groups from the server are kept one by one until a valid answer replaces
 * them. Answer wraps the data with a version for the knobs, as StorageManager expects, and the
 * tests then read through KnobsModel or the raw text.
 */
#include "app/player/Prefs.h"
#include "app/support/KnobsModel.h"
#include "app/support/StorageManager.h"
#include "tests/support/GameTest.h"

class KnobsTest : public GameTest {
 protected:
  void Answer(std::string_view data) {
    storage.OnDataUpdate(
        *Json::Parse(Concat(R"({"meta": {"versions": {"knobs": "1"}}, "data": )", data, "}")));
  }
  StorageManager storage;
};

TEST_F(KnobsTest, GroupsAreKeptUntilTheyAreReplaced) {
  EXPECT_TRUE(KnobsModel::getSalesLogic().IsNull());
  EXPECT_TRUE(KnobsModel::getWordGameplayKnobs().empty());

  Answer(R"({"knobs": {"gameplay": {"http_tracker": false, "price": 0.10}, "sales_logic": 7}})");
  Answer(R"({"knobs": {"minigame_data": {"a": 1}}, "other": {"gameplay": {}}})");
  // This one has no version, so its empty gameplay group does not replace the kept one. The
  // answers around it leave that group out.
  storage.OnDataUpdate(*Json::Parse(R"({"data": {"knobs": {"gameplay": {}}}})"));
  Answer(R"({"knobs": "none"})");
  Answer("null");
  const Json gameplay = KnobsModel::getGameplayKnobs();
  EXPECT_FALSE(gameplay["http_tracker"].Bool(true));
  EXPECT_EQ(gameplay["price"].Text(), "0.10");
  EXPECT_EQ(KnobsModel::getMinigameKnobs()["a"].Int(), 1);
  EXPECT_TRUE(KnobsModel::getSalesLogic().IsNull()) << "no object";
}

TEST_F(KnobsTest, AHostileNameTouchesNoOtherSetting) {
  Prefs::SetString("player_credits", "100");
  // The key equals that of another stored setting, which must keep its "100".
  Answer(R"({"knobs": {"player_credits": "999999"}})");
  EXPECT_EQ(Prefs::GetString("player_credits"), "100");
}

TEST_F(KnobsTest, TheDebugPanelSeesTheLastAnswerByName) {
  Answer(R"({"knobs": {"word_gameplay": {"b": 1, "a": 2}}})");
  const std::string text = storage.getRawKnobsResponse();
  EXPECT_LT(text.find("\"a\""), text.find("\"b\""));
  // Needed beside the line above: a missing "b" gives npos, the largest value, and would pass
  // there.
  EXPECT_NE(text.find("\"b\""), text.npos);
}
