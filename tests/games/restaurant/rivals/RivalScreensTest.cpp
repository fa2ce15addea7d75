/*
 * Plays raids and attacks from the spin that opens their screen to the payment after it, mostly on
 * the slot screen and once in the whole program. A test fixes the chances or prizes, spins for the
 * wanted screen, picks dishes or targets, and compares the purse once Continue has closed the
 * screen. Other tests show generated restaurants of many levels on one attack screen and measure
 * where targets, bolts, shield and mallet lie. The raid victim is held by the shared manager, so
 * tests read it there before and after a raid.
 */
#include "events/points/AttackStartLightning.h"
#include "games/restaurant/building/LDQRestaurantObject.h"
#include "games/restaurant/building/Person.h"
#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenUI.h"
#include "games/restaurant/rivals/screens/LDQRaidScreenMain.h"
#include "tests/games/restaurant/PlayedRestaurantTest.h"
#include "tests/games/restaurant/rivals/RivalsTest.h"

namespace Larderlux {
namespace {

using testing::HasSubstr;

TEST_F(RivalsTest, ARaidPaysItsPrizesInTheOrderOfTheTapsTimesTheBet) {
  Begin(R"({"bet": 3})");
  for (const int second : {2000, 0}) {
    const int64_t coins = Coins();
    const int victim = Hub().currentRaidOpponent->serverId;
    // Prizes belong to the order of the taps and not to the dishes: Dish3 pays 1,000, Dish0 pays
    // second and Dish2 pays 4,000.
    Hub().currentRaidPickerOptions = {1000, second, 4000};
    SpinFor("Raid");
    Await("Dish3");
    Tap("Dish3");
    EXPECT_FALSE(Does("tap Dish1")) << "not before the first has shown its prize";
    Tap("Dish0");
    EXPECT_EQ(Text("Stolen"), "You stole: 1,000");
    Tap("Dish2");
    Await("Continue", 0);
    // With second at 2000 the sum is first 7,000 and then, times the bet of 3, 21,000; with 0 it
    // goes from 5,000 to 15,000.
    EXPECT_EQ(Text("Sum"), Format("{0},000", 5 + second / 1000));
    Wait(1.5);
    EXPECT_THAT(Text("Sum"), HasSubstr(Format("{0},000", 15 + 3 * second / 1000)));
    EXPECT_EQ(Sees("Perfect"), second > 0);
    // The purse shows nothing of the raid until Continue is tapped.
    EXPECT_EQ(Coins(), coins);
    Tap("Continue");
    AwaitEnd();
    EXPECT_EQ(Coins(), coins + 3 * (5000 + second));
    EXPECT_EQ(LDQRaidScreenMain::isPerfectRaid, second > 0);
    // A raided victim is replaced at once, so the next raid meets somebody else.
    EXPECT_NE(Hub().currentRaidOpponent->serverId, victim);
    EXPECT_FALSE(LDQRaidAttackScreenUI::Instance());
  }
}

TEST_F(RivalsTest, NobodyFindsARicherVictimByLeaving) {
  Begin();
  // Leaves the slot and returns, then gives the chosen victim in its stored form, so that two
  // visits can be compared as a whole.
  const auto comeAgain = [this] {
    Enter(SceneType::Special);
    Enter(SceneType::Game);
    return Hub().currentRaidOpponent->EncodeStored();
  };
  const Json victim = comeAgain();
  EXPECT_EQ(comeAgain(), victim);
  // One frame is all the game gets to store the victim before the restart.
  Frame();
  Restart();
  EXPECT_EQ(comeAgain(), victim);
}

TEST_F(RivalsTest, TheBackKeyLeadsFromTheSlotOutOfTheGame) {
  Begin();
  SpinFor("Coin1");
  Do("key Back");
  EXPECT_FALSE(App::IsQuitting()) << "in the middle of a spin";
  AwaitEnd();
  Do("key Back");
  EXPECT_TRUE(App::IsQuitting());
}

TEST_F(RivalsTest, TargetsLieOnThingsAndNotOnBareWalls) {
  Begin();
  SpinFor("Attack");
  Await("Target0");
  LDQAttackScreenMain& screen = *LDQAttackScreenMain::Instance();
  for (int level = 1; level <= 18; ++level) {
    const UserRestaurantProfile rival = UserRestaurantProfile::CreateDummyProfile(level, true);
    screen.ShowUserRestaurant(&rival, LDQAttackScreenMain::AttackOpponentType::Friend);
    const auto& objects = screen.object()->GetAllBelow<LDQRestaurantContent>().back()->Objects();
    // Counts what deserves a target: things that are built and are not part of the room itself.
    // There must be at least one, and exactly as many targets as such things.
    const auto things = std::ranges::count_if(objects, [](const auto& item) {
      return item->GrowthState() == LDQRestaurantObject::kBuilt && !item->IsPartOfRoom();
    });
    EXPECT_GT(things, 0) << level;
    EXPECT_EQ(std::ssize(screen.targetContainer->children()), things) << level;
  }
}

TEST_F(RivalsTest, AnAttackHitsOrIsBlockedAndPaysAccordingly) {
  Begin(R"({"bet": 2})");
  const LDQLevelDef& level = LDQGameEconHelper::GetLDQLevelDef(5);
  for (const bool hit : {true, false}) {
    // Rates of 100 and -1 leave nothing to chance, whichever of the two rates applies.
    Econ().attackLowSuccessRate = Econ().attackHighSuccessRate = hit ? 100 : -1;
    const int64_t coins = Coins();
    SpinFor("Attack");
    Await("Target0");
    const std::string name = LDQAttackScreenMain::Instance()->CurrentOponent().name;
    EXPECT_TRUE(Does("on")) << "at a target, and not for revenge on somebody else";
    // The outcome is settled by the first hit. With the rates turned round, a second tap that was
    // counted would give the opposite result.
    Econ().attackLowSuccessRate = Econ().attackHighSuccessRate = hit ? -1 : 100;
    LDQAttackScreenMain::Instance()->OnAttackSpotClicked(0);  // a second finger
    Await("Continue");
    EXPECT_EQ(Text("Who"), hit ? "Your attack on " + name : name + " blocked the attack");
    Tap("Continue");
    AwaitEnd();
    EXPECT_EQ(Coins(), coins + 2 * (hit ? level.attackHitPayout : level.attackBlockPayout));
  }
}

// Neither the bolt that charges the mallet nor the one that strikes, whatever is aimed at.
TEST_F(RivalsTest, NoBoltPassesAFace) {
  Begin(R"({"level": 8})");
  SpinFor("Attack");
  Await("Target0");
  LDQAttackScreenMain& screen = *LDQAttackScreenMain::Instance();
  const UserRestaurantProfile rival = UserRestaurantProfile::CreateDummyProfile(8, true, 25);
  screen.ShowUserRestaurant(&rival, LDQAttackScreenMain::AttackOpponentType::Friend);
  const auto& shown = *screen.object()->GetAllBelow<LDQRestaurantContent>().back();
  const std::vector<Rect> faces = PeopleIn(shown.room, true);
  // Without enough faces the distances below would be checked against next to nothing.
  ASSERT_GE(faces.size(), 5u);
  // Walks along each piece of the bolt in steps of a tenth, because a piece can cross a face
  // though both its ends are clear of it. Points are brought into the room's coordinates, in which
  // the faces are measured.
  const auto passes = [&](const AttackStartLightning& bolt, std::string_view what) {
    const auto& points = bolt.electricityPositions;
    for (size_t i = 1; i < points.size(); ++i)
      for (float share = 0; share <= 1; share += 0.1f) {
        const Vec2 on = shown.room->FromWorld(
            Lerp(points[i - 1]->worldPosition(), points[i]->worldPosition(), share));
        for (const Rect& face : faces)
          EXPECT_GT(on.DistanceTo(face.centre()), 60) << what << " at " << on.x << ' ' << on.y;
      }
  };
  passes(*screen.attackStartLightning, "the mallet's");
  for (const LDQRestaurantObject* const item : shown.objects) {
    // The bolt is first put on the item it strikes and then led around the people, since its path
    // depends on where it ends.
    screen.attackExplosionEffects->object()->SetWorldPosition(
        item->AttackTransform()->worldPosition());
    screen.attackExplosionEffects->SparePeople(shown.room);
    passes(*screen.attackExplosionEffects, item->name());
  }
}

TEST_F(RivalsTest, TheShieldThatBlocksAnAttackCoversNoFaceAndTheMalletNoTarget) {
  Begin();
  SpinFor("Attack");
  Await("Target0");
  LDQAttackScreenMain& screen = *LDQAttackScreenMain::Instance();
  const SceneObject& shield = *screen.blockShield;
  for (int level = 1; level <= std::ssize(LDQGameEcon::LevelDefs()); ++level) {
    const UserRestaurantProfile rival = UserRestaurantProfile::CreateDummyProfile(level, true, 25);
    screen.ShowUserRestaurant(&rival, LDQAttackScreenMain::AttackOpponentType::Friend);
    const SceneObject* const room =
        screen.object()->GetAllBelow<LDQRestaurantContent>().back()->room;
    // The shield is taken as a circle: no face may come nearer to its centre than half its width.
    for (const Rect& face : PeopleIn(room, true))
      EXPECT_GE(Distance(face, room->FromWorld(shield.worldPosition())), shield.width() / 2)
          << level << ": " << face.x << ' ' << face.y << ' ' << face.w << ' ' << face.h;
    for (const SceneObject* const target : screen.targetContainer->children())
      EXPECT_FALSE(target->worldRect().Overlaps(screen.hammerTransform->worldRect())) << level;
  }
}

TEST_F(RivalsTest, RevengeTakesOneRivalOffTheListAndNewsWaitsForTheEnd) {
  Begin();
  SpinFor("Attack");
  Await("Target0");
  Do("intruder attack");
  Do("intruder raid");
  // A copy, because the revenge takes this rival off the list and the checks below still need the
  // name and ID.
  const UserRestaurantProfile attacker = Data().RevengeList().at(0);
  Data().AddRevengeOpponent(UserRestaurantProfile::CreateDummyProfile(5, false, 0));
  Tap("Revenge");
  Tap("Avenge");  // only one has something to hit
  Wait(2);
  EXPECT_EQ(Text("Owner"), attacker.name + "'s");
  Do("until Target0");
  LDQAttackScreenMain::Instance()->OnAttackSpotClicked(0);
  // Asserted rather than expected, as the next line reads the first entry.
  ASSERT_EQ(Data().RevengeList().size(), 1u);
  EXPECT_NE(Data().RevengeList()[0].serverId, attacker.serverId);
  Await("Continue");
  // The raid made during the attack must wait: its banner may appear only after Continue has
  // closed the screen.
  EXPECT_FALSE(Sees("LDQRaidAttackFlyout"));
  Tap("Continue");
  Await("Banner/Face/Body");
  EXPECT_THAT(Text("Banner"), HasSubstr(" stole "));
}

TEST_F(RivalsTest, TheBackKeyIsNoWayOutOfAPoorRaidButOfOneThatIsOver) {
  Begin();
  const int64_t coins = Coins();
  // Two empty dishes make this raid look poor, which is when a player would want to leave it.
  Hub().currentRaidPickerOptions = {0, 0, 4000};
  SpinFor("Raid");
  for (const char* next : {"Dish0", "Dish1", "Dish2"}) {
    // Back is pressed before each dish and must change nothing; after the third dish the same key
    // leaves and the 4,000 are paid.
    Do("key Back");
    Await(next);
    Tap(next);
  }
  Do("key Back");
  AwaitEnd();
  EXPECT_EQ(Coins(), coins + 4000);
}

TEST_F(RivalsTest, TheBackKeyLeadsOutOfAnAttackThatIsOver) {
  Begin();
  const int64_t coins = Coins();
  SpinFor("Attack");
  Await("Target0");
  Do("key Back");
  // Two seconds would be enough to leave, so finding Target0 afterwards shows that Back was
  // ignored.
  Wait(2);
  Tap("Target0");
  Await("Continue");
  Do("key Back");
  AwaitEnd();
  EXPECT_GT(Coins(), coins);
  EXPECT_FALSE(LDQRaidAttackScreenUI::Instance());
}

TEST_F(RivalsTest, WithoutItsScreenASpinStillEnds) {
  Begin();
  // Asks for a raid screen of a class that is none. The spin must first get something to wait for,
  // then be released from it, with the class named in the log.
  ASSERT_TRUE(Screen().OnSpinConclusion =
                  LDQRaidAttackScreenUI::ShowScreen<LDQNewsPopup>(RaidAttackActionType::Raid));
  ASSERT_TRUE(Until([] { return !Screen().OnSpinConclusion; }));
  EXPECT_TRUE(Logged("LDQNewsPopup"));
}

TEST_F(RivalsTest, TheFirstSpinsMeetTheRivalsOfTheirScript) {
  Begin(R"({"spun": 0})");
  const LDQFTUXLevel& script = *LDQGameEconHelper::GetNextRaidLevel(0);
  SlotHooks::Get().pickRaidOpponent.Run();
  EXPECT_EQ(Hub().currentRaidOpponent->credits, script.RaidTreasureAmount);
  EXPECT_EQ(Hub().currentRaidOpponent->level, script.OpponentLevel);
  // The player's own spin count is the loop's counter, so a rival is drawn for each of the first
  // 120 spins, and each must own something that can be attacked.
  for (Me().totalSpinned = 0; Me().totalSpinned < 120; ++Me().totalSpinned)
    ASSERT_TRUE(Hub().GetAttackRandomOpponent().map.ContainsAttackableObjects());
}

class PlayedRivalsTest : public PlayedRestaurantTest {
 protected:
  // Hides the inherited Start, so that the restarts in this class's test also wait for the slot
  // and clear away events before anything is read.
  void Start() {
    PlayedRestaurantTest::Start();
    Do({"until Balances/Stars", "event none", "wait 2"});
  }
};

TEST_F(PlayedRivalsTest, ARaidThatIsKilledAfterItsThirdDishPaysOnce) {
  WithoutDailyWindows(server());
  Start();
  Do({R"(restaurant {"taught": true, "spins": 20})", "wait 1"});
  Start();
  Do({R"(restaurant {"next": "Raid"})"});
  Run({"tap Spin", "until Dish3"});
  const int64_t before = Own("coins");
  Run({"tap Dish0", "tap Dish1", "tap Dish2"});
  Do({"until Continue"});
  const int won = game->Number("Conclusion/Sum");
  EXPECT_GT(won, 0);
  // The first start after the kill must find the raid paid, and the second must not pay it again.
  // The Continue button was never tapped.
  for (int twice = 0; twice < 2; ++twice) {
    Start();
    EXPECT_EQ(Own("coins"), before + won);
  }
}

}  // namespace
}  // namespace Larderlux
