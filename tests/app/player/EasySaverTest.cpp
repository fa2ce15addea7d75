/*
 * Tests how a record's fields are stored, loaded, uploaded and taken from a server's answer. Two
 * static tables tie each member to its key and to the ways it may go; an EasySaver bound to a
 * record then follows them, the base class's fields included. The tests check the stored text
 * itself as well as what comes back, since saves that exist already depend on that form. What is
 * missing or can't be read leaves the member as it was, unless the table gives a value for it.
 */
#include "app/player/CKeystash.h"
#include "app/player/EasySaver.h"
#include "app/player/Prefs.h"
#include "app/player/SavedFields.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/scene/World.h"
#include "tests/support/GameTest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

// The starting values matter: tests compare with them to see that a field was left alone.
struct SavedBase {
  virtual ~SavedBase() = default;
  int level = 1;
  Decimal coins = 100;
};

struct SavedRecord : SavedBase {
  float price = 1.5f;
  bool adult = true;
  std::string name;
  std::string token = "secret";
  std::vector<std::string> letters;
  std::map<std::string, Decimal> stats;
  DateTime until = DateTime(2024, 5, 6, 7, 8, 9);
  int best = 10;
  int size = 10;
};

// Constructed before any test runs, and before recordFields, which stands below it in the same
// file.
static const struct SavedBaseFields : SavedFields<SavedBase> {
  SavedBaseFields() : SavedFields("SavedBase") {
    // Taken without a name reads the name given to Sent, so this one comes from "level" and the
    // coins from "credits".
    Stored<&SavedBase::level>("test_level").Sent("level").Taken().Quick();
    Stored<&SavedBase::coins>("test_coins").Quick().Sent("credits").Taken();
  }
} baseFields;

static const struct SavedRecordFields : SavedFields<SavedRecord, SavedBase> {
  SavedRecordFields() : SavedFields("SavedRecord") {
    using R = SavedRecord;
    // Sent without a name uploads under the stored key, here "test_price".
    Stored<&R::price>("test_price").Sent().Taken();
    Stored<&R::adult>("test_adult").Sent("adult").Taken();
    Stored<&R::name>("test_name").Taken("name");
    Stored<&R::token>("test_token").Secret().Sent("token");
    // The dot leads into a nested object: the server's list is at "letters" within "abc", though
    // it is uploaded at the top.
    Stored<&R::letters>("test_letters").Sent("letters").Taken("abc.letters");
    Stored<&R::stats>("test_stats").Sent("stats");
    Stored<&R::until>("test_until").Sent("until").Taken().AsSeconds();
    Stored<&R::best>("test_best").TakenIfHigher("best");
    // 6 differs from the member's own 10, so a test can tell which of the two was used.
    Stored<&R::size>("test_size").IfMissing("6");
  }
} recordFields;

class EasySaverTest : public GameTest {
 protected:
  SavedRecord record_;
  EasySaver saver_{record_};
};

TEST_F(EasySaverTest, StoresEachKindInItsForm) {
  record_.letters = {"a", "b,c"};
  record_.stats["x"] = Decimal("1.10");
  saver_.SoftSaveFull();
  EXPECT_EQ(Prefs::GetInt("test_level"), 1);
  EXPECT_EQ(Prefs::GetFloat("test_price"), 1.5f);
  EXPECT_EQ(Prefs::GetString("test_coins"), "100");
  EXPECT_EQ(Prefs::GetString("test_adult"), "True");
  EXPECT_EQ(Prefs::GetString("test_letters"), R"(["a","b,c"])");
  EXPECT_EQ(Prefs::GetString("test_stats"), R"({"x":"1.10"})");
  EXPECT_EQ(Prefs::GetString("test_until"), "2024-05-06T07:08:09Z");
  // A secret is not legible in Prefs; CKeystash reads the same key in the clear.
  EXPECT_NE(Prefs::GetString("test_token"), "secret");
  EXPECT_EQ(CKeystash::GetString("test_token"), "secret");
}

TEST_F(EasySaverTest, LoadsWhatItStored) {
  record_.coins = Decimal("12345678901234567890.5");
  record_.name = "";
  record_.letters = {"a", "b,c"};
  record_.stats["x"] = Decimal("1.10");
  record_.adult = false;
  saver_.SoftSaveFull();

  SavedRecord loaded;
  // Set to something else first, so that the checks prove that loading overwrites, also with an
  // empty name.
  loaded.name = loaded.token = "other";
  EasySaver(loaded).Load();
  EXPECT_EQ(loaded.coins, record_.coins);
  EXPECT_EQ(loaded.name, "");
  EXPECT_EQ(loaded.token, "secret");
  EXPECT_EQ(loaded.letters, record_.letters);
  EXPECT_EQ(loaded.stats, record_.stats);
  EXPECT_FALSE(loaded.adult);
  EXPECT_EQ(loaded.until, record_.until);
  // It was stored as 10, so the 6 for a missing value must not step in.
  EXPECT_EQ(loaded.size, 10);
}

TEST_F(EasySaverTest, LoadsWhatIsMissingOrOdd) {
  // Coins are normally stored as text, but a whole number under that key has to load as well.
  Prefs::SetInt("test_coins", 250);
  Prefs::SetString("test_until", "soon");
  saver_.Load();
  EXPECT_EQ(record_.coins, 250);
  EXPECT_EQ(record_.until, DateTime(2024, 5, 6, 7, 8, 9));
  EXPECT_EQ(record_.size, 6);
  EXPECT_EQ(record_.best, 10);
  // Loading keeps the member's 10 and doesn't write it back under the missing key.
  EXPECT_FALSE(Prefs::HasKey("test_best"));
  EXPECT_TRUE(Logged("test_until cannot be read"));
}

TEST_F(EasySaverTest, TheQuickSaveWritesOnlyItsOwn) {
  saver_.SoftSaveFull();
  record_.level = 2;
  record_.best = 11;
  // Level is marked Quick and is written; best is not, so the store keeps 10 while the record has
  // 11.
  saver_.SoftSaveLite();
  EXPECT_EQ(Prefs::GetInt("test_level"), 2);
  EXPECT_EQ(Prefs::GetInt("test_best"), 10);
}

TEST_F(EasySaverTest, UploadsTexts) {
  Json upload;
  saver_.AddHardSavesToDictionary(upload);
  // All values go up as texts, those of the base first. Name, best and size have no Sent and are
  // left out. AsSeconds turns the date into Unix time: 07:08:09 on that day is 1714979289.
  EXPECT_EQ(upload.Write(),
            R"({"level":"1","credits":"100","test_price":"1.5","adult":"True","token":"secret",)"
            R"("letters":"[]","stats":"{}","until":"1714979289"})");
}

TEST_F(EasySaverTest, TakesWhatTheServerHas) {
  // Numbers may come as texts and the reverse, and the list comes as a text that holds JSON. The
  // fraction of the seconds is kept: 1714979290.5 is 07:08:10 and 500 milliseconds.
  saver_.TakeFrom(*Json::Parse(
      R"({"level": "7", "credits": 12.25, "test_price": "cheap", "adult": false, "name": null,
          "best": 9, "until": 1714979290.5, "abc": {"letters": "[\"x\"]"}})"));
  EXPECT_EQ(record_.level, 7);
  EXPECT_EQ(record_.coins, Decimal("12.25"));
  EXPECT_EQ(record_.price, 1.5f) << "unreadable";
  EXPECT_FALSE(record_.adult);
  EXPECT_EQ(record_.best, 10) << "not higher";
  EXPECT_EQ(record_.until, DateTime(2024, 5, 6, 7, 8, 10, 500));
  EXPECT_THAT(record_.letters, ElementsAre("x"));
  // An answer may hold a single field; 11 is above 10 and is taken, where 9 was not.
  saver_.TakeFrom(*Json::Parse(R"({"best": 11})"));
  EXPECT_EQ(record_.best, 11);
  EXPECT_TRUE(Logged("test_price cannot be read"));
}
