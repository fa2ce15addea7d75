/*
 * Plays the piggy bank event over HTTP with two real players, Ann and Ben. The fixture starts a
 * run of the event, and the tests upload banks to it, look into the raid pools, raid and then read
 * the banks back. Since seeded people raid banks as the clock moves, the tests that count coins
 * exactly either let no time pass or reckon with the news.
 */
#include "tests/server/ServerTest.h"

class PiggyRaidsTest : public ServerTest {
 protected:
  PiggyRaidsTest() {
    const Json run = AskJson("POST", "/local/events", Parse(R"({"type": "PiggyBankRaid"})"));
    event_ = "/api/game_events/" + run["id"].Text();
  }

  void Upload(const std::string& player, int coins, int level = 1) {
    AskJson("PUT", event_, Json().Set("user_id", player).Set("coins", coins).Set("level", level));
  }
  Json DataOf(const std::string& player) {
    return Parse(AskJson("GET", event_ + "?user_id=" + player)["data"].Text());
  }
  Json PoolOf(const std::string& player) {
    return AskJson("GET", event_ + "/raid_pool?user_id=" + player)["pool"];
  }
  bool Raid(const std::string& raider, const std::string& victim, int coins) {
    const Json body = Json().Set("user_id", raider).Set("receiver_id", victim).Set("coins", coins);
    return AskJson("POST", event_ + "/raid", body)["success"].Bool();
  }
  void PassHours(int hours) { AskJson("POST", "/local/clock", Json().Set("pass", hours * 3600)); }

  std::string event_;
  const std::string ann_ = Register("ann"), ben_ = Register("ben");
};

TEST_F(PiggyRaidsTest, RealPlayersMeetInThePoolAndHearOfTheRaid) {
  Upload(ann_, 300);
  Upload(ben_, 500);
  const Json pool = PoolOf(ann_);
  ASSERT_EQ(pool.size(), 20u);
  EXPECT_FALSE(Contains(pool.Write(), ben_)) << "his id would let her act as him";
  EXPECT_EQ(pool[0]["raidable_coins"].Int(), 500);
  // The first entry of Ben's pool is Ann as others see her, and that public id must not turn up in
  // her own pool.
  for (const Json& entry : pool) {
    EXPECT_NE(entry["user_id"], PoolOf(ben_)[0]["user_id"]) << "herself";
    EXPECT_LE(entry["level"].Int(), 2);
  }

  EXPECT_TRUE(Raid(ann_, pool[0]["user_id"].Text(), 75));
  const Json data = DataOf(ben_);
  EXPECT_EQ(data["coins"].Int(), 425);
  ASSERT_EQ(data["progress"]["news"].size(), 1u);
  // The news names the raider by her public id, and her private one may not appear anywhere in the
  // data.
  EXPECT_EQ(data["progress"]["news"][0]["user_id"], PoolOf(ben_)[0]["user_id"]);
  EXPECT_FALSE(Contains(data.Write(), ann_));
  EXPECT_EQ(data["progress"]["news"][0]["coins"].Int(), 75);
}

TEST_F(PiggyRaidsTest, ARaidTakesNoMoreThanThreePiggiesHold) {
  Upload(ben_, 1000);
  // None of these four may take a coin, or the balance below would fall short of 650.
  EXPECT_FALSE(Raid("stranger", ben_, 10));
  EXPECT_FALSE(Raid("person-1", ben_, 10));
  EXPECT_FALSE(Raid(ben_, ben_, 10));
  EXPECT_FALSE(Raid(ann_, ben_, -10));
  EXPECT_TRUE(Raid(ann_, ben_, 5000));
  // Of the 5000 asked for, only 35% of the 1000 is taken, which leaves about 650.
  EXPECT_NEAR(DataOf(ben_)["coins"].Int(), 650, 2);
}

TEST_F(PiggyRaidsTest, SeededPeopleLoseWhatIsStolen) {
  const Json victim = PoolOf(ann_)[0];
  ASSERT_TRUE(Raid(ann_, victim["user_id"].Text(), 30));
  for (const Json& entry : PoolOf(ann_)) {
    // Looked up by id, as the order of the pool may have changed.
    if (entry["user_id"] != victim["user_id"]) continue;
    EXPECT_NEAR(entry["raidable_coins"].Int(), victim["raidable_coins"].Int() - 30, 1);
  }
}

TEST_F(PiggyRaidsTest, ABankThatIsLeftAloneIsRaidedOnceForEachTime) {
  Upload(ann_, 600, 2);
  // A later upload with a lower level does not bring the level down: it still reads 2 below.
  Upload(ann_, 600, 1);
  PassHours(7);
  EXPECT_EQ(DataOf(ann_)["coins"].Int(), 600);

  // With the 7 hours before, this makes 48, enough for at least two raids.
  PassHours(41);
  const Json data = DataOf(ann_);
  EXPECT_EQ(data["progress"]["level"].Int(), 2);
  EXPECT_GE(data["progress"]["news"].size(), 2u);
  int stolen = 0;
  for (const Json& article : data["progress"]["news"]) stolen += article["coins"].Int();
  EXPECT_EQ(data["coins"].Int(), 600 - stolen);
  EXPECT_LT(stolen, 300);
  // Reading again changes nothing, so raids are booked by the time that passed and not by each
  // look.
  EXPECT_EQ(DataOf(ann_), data);

  // Back at the hour of the upload, the raids of those 48 hours have not happened, so their coins
  // return and their news goes.
  SetClockBack(48);  // the clock had been ahead
  EXPECT_EQ(DataOf(ann_)["coins"].Int(), 600);
  EXPECT_EQ(DataOf(ann_)["progress"]["news"].size(), 0u);
}
