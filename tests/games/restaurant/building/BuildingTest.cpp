/*
 * Tests the restaurant's rooms, both as bare pictures and as played screens. The tests of layout
 * and movement call StartRules, put rooms under the test's root with Show and measure objects,
 * people and marks in the room's own coordinates. Those of buying, damage and moving on use
 * Arrive, which starts the game, sets the player's state by command and enters the restaurant,
 * where taps and waits follow. Many waits are timed to catch an animation half way, so their
 * lengths and order matter.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSave.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/building/LDQMapListPopup.h"
#include "games/restaurant/building/LDQRestaurantContent.h"
#include "games/restaurant/building/LDQRestaurantObject.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/building/Person.h"
#include "games/restaurant/building/RaidXSpotButton.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "social/clubs/LeaguesManager.h"
#include "tests/games/restaurant/LarderluxTest.h"
#include "tests/support/PlayedTest.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <cmath>
#include <map>
#include <numbers>
#include <set>

namespace Larderlux {
namespace {

constexpr int kLayouts = 18;
constexpr Rect kWinTag{287, 651, 227, 99};  // "WIN X2", which hangs below REVENGE

class BuildingTest : public LarderluxTest {
 protected:
  LDQRestaurantContent& Show(int level, const Map& map) {
    return *Restaurant().ShowRestaurant(level, map, root_);
  }

  // `state`: members for the command "restaurant". Without spins played there is no daily bonus.
  void Arrive(std::string_view state) {
    // The command runs before Enter, so the restaurant opens with this state already set. `state`
    // lands behind a comma and therefore needs at least one member and no outer braces.
    Start();
    Do(Concat(R"(restaurant {"taught": true, "spun": 0, )", state, "}"));
    Enter(SceneType::Special);
    Wait(1.5);
  }

  // Whether the picture covers that place in the room. A person without one fills his rectangle.
  bool Covers(const SceneObject* shown, const SceneObject* room, Vec2 place) {
    // The cheap test of the rectangle comes first. After it a missing Image counts as covering,
    // while an Image without a sprite covers nothing.
    const Rect around = RectIn(room, shown);
    if (!around.Contains(place)) return false;
    const auto* const image = shown->Get<Image>();
    if (!image || !image->sprite()) return !image;
    const Sprite& sprite = *image->sprite();
    Picture& page = pages_[sprite.texture->path()];
    if (page.empty()) page = Picture::Load(sprite.texture->path()).value();
    // Places count from the bottom of the rectangle but rows of the page from the top, hence the 1
    // -. In a rectangle 200 high, a place 50 above the lower edge gives down = 0.75. The sprite's
    // uv turns both fractions into a pixel of the page, and only alpha above 140 covers, so faint
    // edges do not.
    const float right = (place.x - around.x) / around.w, down = 1 - (place.y - around.y) / around.h;
    return page.At(static_cast<int>((sprite.uv.x + right * sprite.uv.w) * page.width()),
                   static_cast<int>((sprite.uv.y + down * sprite.uv.h) * page.height()))
               .a > 140;
  }
  std::map<std::string, Picture> pages_;  // that were looked at so far

  // Points all over a round target.
  static std::vector<Vec2> PointsAround(Vec2 middle, float radius) {
    std::vector<Vec2> points{middle};
    // Three rings of twelve points, 30 degrees apart, follow the middle, 37 points in all. i / 12
    // is a whole-number division that picks the ring: with a radius of 62, i = 13 lies on the
    // second, 62 * 2 / 3 = 41.3 from the middle.
    for (int i = 0; i < 36; ++i) {
      const float angle = std::numbers::pi_v<float> * static_cast<float>(i) / 6;
      points.push_back(middle + Vec2{std::cos(angle), std::sin(angle)} *
                                    (radius * static_cast<float>(i / 12 + 1) / 3));
    }
    return points;
  }

  static bool LooksStartled(const SceneObject* person) {
    return Sprites::NameOf(person->Get<Image>()->sprite()).ends_with("-startled");
  }

  // The tint is compared exactly, so a picture that is still on its way to its normal colour does
  // not count as seen yet.
  static bool Seen(const LDQRestaurantObject* item) {
    return item->object()->Find("Picture")->Get<Image>()->tint() == item->colorNormalObj;
  }
};

TEST_F(BuildingTest, EveryLayoutHasTwentyFivePicturesOfItsOwnAndTheyRepeat) {
  StartRules();
  std::set<const void*> pictures;
  for (int level = 1; level <= kLayouts; ++level) {
    const auto& shown = Show(level, LDQGameEconHelper::CreateCompletedMap(5));
    EXPECT_EQ(Restaurant().GetRestaurantLayout(level + 2 * kLayouts)->ForestId(), level);
    EXPECT_EQ(shown.customers.size(), 5u);
    for (const LDQRestaurantObject* item : shown.objects) {
      // The set keeps addresses of sprites, so one that is used twice, in this room or another,
      // counts once and the total falls short of 25 * 18 = 450.
      pictures.insert(&*item->object()->Find("Picture")->Get<Image>()->sprite());
      EXPECT_LT(std::abs(item->object()->position().x), 490) << item->object()->Path();
    }
    const auto spots = shown.PickRaidSpotButtons();
    EXPECT_EQ(std::set(spots.begin(), spots.end()).size(), 4u);
    EXPECT_FALSE(spots[0]->object()->active());
  }
  EXPECT_EQ(pictures.size(), 25u * kLayouts);
  EXPECT_EQ(Restaurant().GetRestaurantLayout(0)->ForestId(), kLayouts);
  EXPECT_TRUE(Logged("loading last forest as a failsafe"));
}

// In all rooms, whatever is built there: the target, what a blow leaves, and the raiders' dishes.
TEST_F(BuildingTest, NothingIsAimedAtPeopleAndNoDamageHidesThem) {
  StartRules();
  Map map = LDQGameEconHelper::CreateCompletedMap(5);
  // Each piece is damaged so that its broken image, plume and soot are there to be measured.
  for (MapItem& item : map.area[0]) item.status = MapItem::kDamaged;
  // It goes through the levels of all rounds and not just the 18 layouts, because cooks and guests
  // change when a room comes again.
  for (int level = 1; level <= std::ssize(LDQGameEcon::LevelDefs()); ++level) {
    const auto& shown = Show(level, map);
    const SceneObject* const room = shown.room;
    const auto people = room->GetAllBelow<Person>(true);
    EXPECT_GE(people.size(), 7u) << level;
    // Climbs to the ancestor that lies directly in the room, because only indexes of siblings can
    // be compared. The part has to be somewhere below the room.
    const auto order = [&](const SceneObject* part) {
      while (part->parent() != room) part = part->parent();
      return part->index();
    };
    const auto apart = [](const Rect& from, Vec2 at, const Component* what, float radius) {
      const Rect around{at.x - radius, at.y - radius, 2 * radius, 2 * radius};
      EXPECT_FALSE(from.Overlaps(around))
          << what->object()->Path() << " at " << at.x << ' ' << at.y;
    };
    for (const Person* const person : people) {
      EXPECT_EQ(person->object()->rotation(), 0) << person->object()->Path();
      for (const LDQRestaurantObject* const item : shown.objects) {
        const Vec2 target = PlaceIn(room, item->AttackTransform());
        for (const Vec2 point : PointsAround(target, 62))
          EXPECT_FALSE(Covers(person->object(), room, point))
              << item->object()->Path() << " on " << person->name();
        EXPECT_TRUE(std::abs(target.x) < 475 && target.y > -663) << item->object()->Path();
        EXPECT_GT(Distance(kWinTag, target), 50) << item->object()->Path();
        const Vec2 off = item->brokenImage->position() - target;
        EXPECT_LT(std::hypot(off.x, off.y), 1) << "the damage is not where the blow fell";
        for (const SceneObject* const smoke : {item->plume.get(), item->soot.get()}) {
          const Rect own = smoke->rect();
          const Vec2 at = smoke->position();
          // Smoke may share a place with a person if it is drawn behind him: it must be the room's
          // own child, with a lower index than the branch that holds the person.
          if (person->Figure(room).Overlaps({at.x + own.x, at.y + own.y, own.w, own.h}))
            EXPECT_TRUE(smoke->parent() == room && smoke->index() < order(person->object()));
        }
      }
    }
    std::vector<Vec2> dishes;
    for (const RaidXSpotButton* const dish : shown.PickRaidSpotButtons()) {
      const Vec2 at = dish->object()->position();
      for (const Person* const person : people) apart(person->Face(room), at, dish, 65);
      EXPECT_LT(std::abs(at.x), 440) << "it is cut off in " << level;
      EXPECT_LT(at.y, 396) << "its prize covers it in " << level;
      for (const Vec2 other : dishes)
        EXPECT_GE(std::hypot(other.x - at.x, other.y - at.y), 219) << "over another in " << level;
      dishes.push_back(at);
    }
    // Startling comes last, because people who jump aside would no longer be at the places
    // measured above.
    for (Person* const person : people) person->Startle({}, room);
    Frames(1);
    for (const Person* const person : people) {
      const auto* const image = person->object()->Get<Image>();  // animals keep their one face
      if (image && Sprites::NameOf(image->sprite()).find("/people/") != std::string::npos)
        EXPECT_TRUE(LooksStartled(person->object())) << person->object()->Path();
    }
  }
}

// Or at least on what was added to it later: the counter's front, the dishes on a table.
TEST_F(BuildingTest, ABlowFallsOnWhatIsHit) {
  StartRules();
  // Levels 5 to 22 meet each of the 18 layouts once, as 19 to 22 repeat 1 to 4.
  for (int level = 5; level < 5 + kLayouts; ++level) {
    // Drops the pages of the level before, so that no more than one level's are held at a time.
    pages_.clear();
    const auto& shown = Show(level, LDQGameEconHelper::CreateCompletedMap(level));
    auto pictures = shown.room->GetAllBelow<Image>();
    std::erase_if(pictures, [](const Image* image) { return image->name() == "Clutter"; });
    for (size_t i = 0; i < shown.objects.size(); ++i) {
      const LDQRestaurantObject* const aimedAt = shown.objects[i];
      const Vec2 target = PlaceIn(shown.room, aimedAt->AttackTransform());
      for (size_t before = 0; before < i; ++before)
        EXPECT_GE(target.DistanceTo(PlaceIn(shown.room, shown.objects[before]->AttackTransform())),
                  100)
            << aimedAt->name() << " covers " << shown.objects[before]->name() << " in " << level;
      if (!aimedAt->GetPerson())
        EXPECT_LT(Distance(RectIn(shown.room, aimedAt->object()->Find("Picture")), target), 100)
            << aimedAt->name() << " in " << level;
      int hits = 0;
      for (const Vec2 point : PointsAround(target, 50)) {
        // The list is searched from its end, where the pictures drawn last stand, so the first
        // that covers the point is the one the player sees there.
        const auto top = std::find_if(pictures.rbegin(), pictures.rend(), [&](const Image* image) {
          return Covers(image->object(), shown.room, point);
        });
        const auto isHit = [&](const LDQRestaurantObject* item) {
          return top != pictures.rend() && (*top)->object()->parent() == item->object();
        };
        // The object's whole stage counts as hit, five neighbours at a time: for i = 17 it starts
        // at 17 / 5 * 5 = 15 and ends with 19. The number of objects must therefore be a multiple
        // of five.
        const auto stage = shown.objects.begin() + static_cast<std::ptrdiff_t>(i / 5 * 5);
        hits += std::any_of(stage, stage + 5, isHit);
      }
      EXPECT_GE(hits, 9) << aimedAt->name() << " in " << level;
    }
  }
}

TEST_F(BuildingTest, WhoStandsJumpsAsideAndWhoSitsKeepsHisSeat) {
  StartRules();
  auto& shown = Show(5, LDQGameEconHelper::CreateCompletedMap(5));
  const SceneObject *const standing = shown.customers[0]->object(),
                           *const sitting = shown.customers[3]->object()->Find("Right");
  const Vec2 stood = standing->position(), sat = sitting->position();
  // objects[17] takes the blow. Both people are looked at 0.2 seconds later for their faces and at
  // 0.5 for their places, while the jump is still going on.
  shown.StartlePeople(shown.objects[17]);
  Wait(0.2);
  EXPECT_TRUE(LooksStartled(standing) && LooksStartled(sitting));
  Wait(0.3);
  EXPECT_GT(standing->position().DistanceTo(stood), 20);
  EXPECT_LT(sitting->position().DistanceTo(sat), 10);
  Wait(2);
  // Exact equality is meant: a jump has to end on the very place where it began, or people would
  // drift a little with each blow.
  EXPECT_EQ(standing->position(), stood);
  EXPECT_EQ(sitting->position(), sat);

  auto& club = Show(14, LDQGameEconHelper::CreateCompletedMap(14));
  const SceneObject* const singer = club.customers[0]->object();
  const Vec2 stage = singer->position();
  club.StartlePeople(club.objects[17]);
  Wait(0.5);
  EXPECT_TRUE(LooksStartled(singer));
  EXPECT_LT(singer->position().DistanceTo(stage), 10);
}

TEST_F(BuildingTest, PeopleStayStartledUntilAllIsRepaired) {
  StartRules();
  Map map = LDQGameEconHelper::CreateCompletedMap(5);
  map.area[0][10].status = map.area[0][17].status = MapItem::kDamaged;
  auto& shown = Show(5, map);
  const SceneObject* const cook = shown.objects[12]->object()->Find("Picture");
  // Pieces 10 and 17 are both broken. Repairing 10 leaves one, so two seconds later the cook still
  // looks startled, and only with 17 does he calm down.
  shown.StartlePeople(shown.objects[10]);
  shown.FixTree(10);
  Wait(2);
  EXPECT_TRUE(LooksStartled(cook));
  shown.FixTree(17);
  Wait(2);
  EXPECT_FALSE(LooksStartled(cook));
}

TEST_F(BuildingTest, ARoomThatComesAgainHasAnotherLightCookAndGuests) {
  StartRules();
  std::map<int, std::set<std::string>> lights, cooks, guests;
  const int last = static_cast<int>(LDQGameEcon::LevelDefs().size());
  for (int level = 1; level <= last; ++level) {
    const auto& shown = Show(level, LDQGameEconHelper::CreateCompletedMap(5));
    const auto nameOf = [](const SceneObject* who) {
      return Sprites::NameOf(who->Get<Image>()->sprite());
    };
    const int room = shown.ForestId();
    lights[room].insert(ToText(shown.objects[0]->object()->Find("Picture")->Get<Image>()->tint()));
    cooks[room].insert(nameOf(shown.objects[12]->object()->Find("Picture")));
    guests[room].insert(nameOf(shown.customers[1]->object()));
  }
  for (int room = 1; room <= kLayouts; ++room) {
    // How often the room occurs. With 40 levels, room 4 would come (40 - 4) / 18 + 1 = 3 times, as
    // 4, 22 and 40, and room 5 twice. The sets drop duplicates, so a full size means that no round
    // looks like another.
    const size_t times = (last - room) / kLayouts + 1;
    EXPECT_EQ(lights[room].size(), times) << room;
    EXPECT_EQ(cooks[room].size(), times) << room;
    EXPECT_EQ(guests[room].size(), times) << room;
  }
}

TEST_F(BuildingTest, ASmallRestaurantShowsItsMapAndBuildsOneThingAfterAnother) {
  StartRules();
  Map map = LDQGameEconHelper::CreateFTUXDummyMap(1, 13);
  map.area[0][3].status = MapItem::kDamaged;
  auto& shown = Show(1, map);
  ASSERT_EQ(shown.objects.size(), 20u);
  EXPECT_EQ(shown.customers.size(), 4u);
  // 13 pieces make two full stages of five, and the three left over bring no customer yet. The
  // room has 20 pieces, so asking for a fifth customer still gives 20.
  EXPECT_EQ(shown.NumCustomerStagesActive, 2);
  EXPECT_EQ(shown.TotalObjectsToGetCustomer(3), 15);
  EXPECT_EQ(shown.TotalObjectsToGetCustomer(5), 20);
  EXPECT_TRUE(shown.objects[3]->brokenImage->active());

  // Pieces 13 and 14 and the repair are ordered in the same moment. At 0.8 seconds only the damage
  // is gone, at 1.8 both pieces are seen, and by 3.4 the third customer, earned with the 15th
  // piece, is fully visible.
  shown.AddGrowth(1);
  shown.AddGrowth(1);
  shown.FixTree(3);
  Wait(0.8);
  EXPECT_FALSE(Seen(shown.objects[13]) || Seen(shown.objects[14]));
  EXPECT_FALSE(shown.objects[3]->brokenImage->active());
  Wait(1);
  EXPECT_TRUE(Seen(shown.objects[13]) && Seen(shown.objects[14]));
  EXPECT_EQ(shown.customers[2]->alpha(), 0);
  Wait(1.6);
  EXPECT_EQ(shown.customers[2]->alpha(), 1);
  EXPECT_FALSE(Seen(shown.objects[15]));
}

TEST_F(BuildingTest, ADoubleTapBuysOnceAndStarsWaitForTheCustomer) {
  Arrive(R"("level": 2, "built": 3, "coins": 90000000)");
  EXPECT_EQ(Text("NextGuest"), "3/5");
  Tap("Build");
  // The second tap goes to the button's place at once, while the first purchase is still being
  // shown. Had it bought too, the count would have passed 4/5.
  Tap(LDQRestaurantUI::Instance()->buyBtn->worldPosition());
  Wait(3);
  EXPECT_EQ(Text("NextGuest"), "4/5");
  EXPECT_EQ(Me().restaurantMapData.StarCollected, 4);
  Tap("BuildHere");
  Wait(1.85);
  // The fifth piece fills the stage. The count stands at 5/5 for a while, and two seconds later it
  // is back at 0/5 and the bar shows all the stars he owns.
  EXPECT_EQ(Text("NextGuest"), "5/5");
  Wait(2);
  EXPECT_EQ(Text("NextGuest"), "0/5");
  EXPECT_EQ(Text("Stars"), Concat(Me().stars()));
  EXPECT_EQ(Restaurant().CurrentRestaurantStage(), 5);
}

TEST_F(BuildingTest, AQuickPurchaseAfterTheCustomerLeavesItsStarInTheBar) {
  Arrive(R"("level": 2, "built": 4, "coins": 90000000)");
  const int before = Me().stars();
  Tap("Build");
  Wait(2.55);
  // The first tap bought the fifth piece and with it the customer. After this one he owns two more
  // stars, yet 1.5 seconds later the bar shows only one more.
  Tap("Build");
  Wait(1.5);
  EXPECT_EQ(Me().stars(), before + 2);
  EXPECT_EQ(Text("Stars"), Concat(before + 1));
}

TEST_F(BuildingTest, TheClubsHearOfEachStar) {
  StartServer();
  Arrive(R"("level": 2, "built": 3, "coins": 90000000)");
  for (int stars = 0; stars < 2; ++stars) {  // the first report may also tell of the level
    Tap("Build");
    Wait(3);
    Do("idle");
  }
  const int me = KVQ::Social::Leagues::LeaguesManager::DAO()->MyId;
  const Json told = server().LastBody(Concat("/api/league/memberships/", me));
  EXPECT_EQ(told["golden_currency"].Int(), Me().stars());
}

TEST_F(BuildingTest, DamageIsFixedBeforeAnythingIsBought) {
  Arrive(R"("level": 2, "built": 8, "coins": 90000000)");
  Do(R"(restaurant {"damaged": [2, 6]})");
  EXPECT_FALSE(Sees("Build"));
  EXPECT_EQ(Text("Fix/Badge"), "2");
  Tap("FixHere");
  Tap("Fix");
  EXPECT_FALSE(Restaurant().CurrentForestContainsDamagedTrees());

  Wait(3);
  Do(R"(restaurant {"coins": 5})");
  Tap("Build");
  EXPECT_TRUE(Until([] { return Sees("LDQNotEnoughCoinsPopup"); }));
  EXPECT_EQ(Restaurant().CurrentRestaurantStage(), 8);
}

TEST_F(BuildingTest, NoMarkerCoversAFace) {
  constexpr float kRound = 17;  // at the corners there is nothing of either
  Arrive(R"("level": 1)");
  const LDQRestaurantUI& screen = *LDQRestaurantUI::Instance();
  for (int level = 1; level <= kLayouts; ++level)
    for (const char* const state :
         {R"("built": 12)", R"("built": 16)", R"("built": 19, "damaged": [14])"}) {
      Do(Concat(R"(restaurant {"level": )", level, ", ", state, "}"));
      const bool fixes = screen.fixButtonSmall->object()->active();
      const Button& marker = fixes ? *screen.fixButtonSmall : *screen.buyButtonSmall;
      const SceneObject* const room =
          screen.forestContentParent->GetAllBelow<LDQRestaurantContent>().back()->room;
      for (const Rect& face : PeopleIn(room, true)) {
        const Vec2 at = room->ToWorld(face.position());
        // Only the corner of the face is turned into world units, while its width and height stay
        // those of the room. The check therefore counts on a room shown at its own size.
        EXPECT_FALSE(marker.object()->worldRect().Overlaps(
            {at.x + kRound, at.y + kRound, face.w - 2 * kRound, face.h - 2 * kRound}))
            << marker.name() << " in " << level << " with " << state;
      }
    }
}

// Tables and what lies on them stand left and right of guests.
TEST_F(BuildingTest, TheMarkerPointsAtWhatIsBuiltAndNotAtAFace) {
  Arrive(R"("level": 1)");
  const LDQRestaurantUI& screen = *LDQRestaurantUI::Instance();
  for (int level = 1; level <= kLayouts; ++level)
    for (const int built : {13, 15, 18}) {
      Do(Concat(R"(restaurant {"level": )", level, R"(, "built": )", built, "}"));
      const SceneObject* const tip = screen.buyButtonSmall->object()->Find("Tip");
      const SceneObject* const room =
          screen.forestContentParent->GetAllBelow<LDQRestaurantContent>().back()->room;
      // The tip points 45 degrees behind its rotation. At a rotation of -45 the angle is -90, and
      // the place looked at lies 50 units straight below the tip.
      const float angle = (tip->rotation() - 45) * std::numbers::pi_v<float> / 180;
      const Vec2 shown =
          room->FromWorld(tip->worldPosition()) + Vec2{std::cos(angle), std::sin(angle)} * 50;
      for (const Rect& face : PeopleIn(room, true))
        EXPECT_FALSE(face.Contains(shown)) << level << " with " << built;
    }
}

TEST_F(BuildingTest, AnAttackIsToldAtWhicheverButtonComesNext) {
  Arrive(R"("level": 7, "built": 24, "coins": 90000000)");
  const auto toldAt = [this](std::string_view button, std::string_view broken) {
    Do("intruder attack");
    // Coins are counted after the attack, so that equal numbers mean the tap neither bought nor
    // repaired anything but only brought up the news.
    const int64_t coins = Coins();
    Tap(button);
    Tap("\"Urghhhh…OK\"");
    Wait(1);
    EXPECT_EQ(Coins(), coins) << button;
    EXPECT_EQ(Text("Fix/Badge"), broken) << button;
    EXPECT_TRUE(Does("tap Top/Menu") && Does("wait 1") && Does("tap Card/Close")) << button;
  };
  toldAt("Build", "1");
  toldAt("Fix", "2");
}

TEST_F(BuildingTest, AFinishedRestaurantIsSafeUntilThePlayerMovesOn) {
  Arrive(R"("level": 7, "built": 24, "coins": 90000000, "spins": 100)");
  Tap("Build");
  Do("until NextRestaurant");
  // The 25th piece has been bought and the next level waits. An attack now and two days away must
  // leave the old room whole, and entering it again moves the player on to level 8.
  Do("intruder attack");
  Enter(SceneType::Game);
  Do("leave +2d");
  EXPECT_FALSE(Restaurant().CurrentForestContainsDamagedTrees());
  Enter(SceneType::Special);
  EXPECT_TRUE(Until([] { return Me().level() == 8; }));
  Do("until LDQForestChestButtonPopup");

  const int last = static_cast<int>(LDQGameEcon::LevelDefs().size());
  // The last level is full too but has none after it, so here the attack does its damage.
  Do(Concat(R"(restaurant {"built": 25, "level": )", last, "}"));  // nothing waits there
  Do("intruder attack");
  EXPECT_TRUE(Restaurant().CurrentForestContainsDamagedTrees());
}

TEST_F(BuildingTest, NoWindowHidesTheCelebration) {
  Arrive(R"("level": 8, "built": 24, "coins": 900000000)");
  const LDQFrontUIController& front = *LDQRestaurantUI::Instance()->frontUI;
  Tap("Building/Build");
  // The buttons are tapped by place and not by name, so the tap falls there whether or not they
  // are hidden.
  for (const SceneObject* const button :
       {front.settingButton.get(), front.statViewAddButton.get(), front.StarCurrency->object()}) {
    Tap(button->worldPosition());
    Wait(0.5);
    EXPECT_FALSE(WGWindowManager::Instance()->HasQueuedWindows()) << button->name();
  }
  Tap("NextRestaurant");
  Do("until LDQForestChestButtonPopup");
  Do("gone LDQForestChestButtonPopup");
  Tap("Top/Menu");
}

TEST_F(BuildingTest, NewsDuringTheLastBuildLeavesNoDeadButtons) {
  Arrive(R"("level": 8, "built": 24, "coins": 900000000)");
  Tap("Building/Build");
  Wait(0.1);
  // The news arrives 0.1 seconds after the tap, in the middle of the last build. It must not bring
  // the menu back before the move to the next restaurant.
  LDQRaidAttackManager::Instance()->ShowPlayerData();
  Wait(2);
  EXPECT_FALSE(Sees("Top/Menu"));
  Tap("NextRestaurant");
  Do("until LDQForestChestButtonPopup");
  Do("gone LDQForestChestButtonPopup");
  Tap("Top/Menu");
}

TEST_F(BuildingTest, TheLastRestaurantStaysComplete) {
  const int last = static_cast<int>(LDQGameEcon::LevelDefs().size());
  Arrive(Concat(R"("built": 24, "coins": 900000000000, "level": )", last));
  ASSERT_TRUE(GetTo("tap Build"));
  Tap("LDQNoMoreRestaurantPopup/Card/Okay");
  EXPECT_TRUE(Until([] { return !LDQRestaurantUI::Instance(); }));
  Enter(SceneType::Special);
  Wait(3);
  EXPECT_TRUE(Sees("Congratulations"));
  EXPECT_FALSE(Sees("NextRestaurant") || LDQMapListPopup::Instance());
  EXPECT_EQ(Me().level(), last);
}

TEST_F(BuildingTest, AChestThatWasOpenedButNotPaidComesAgain) {
  Arrive(R"("level": 7, "built": 25, "spins": 100)");
  EXPECT_TRUE(Until([] { return Me().level() == 8; }));
  Tap("Chest");
  // Half a second is enough to open the chest but not to be paid, so the restart finds 100 spins.
  Wait(0.5);
  Restart();
  EXPECT_EQ(Me().spins, 100);
  Enter(SceneType::Special);
  EXPECT_TRUE(Until([] { return LDQSlotUIManager::Instance() != nullptr; }));
  EXPECT_TRUE(StartPopups::IsPlayerBusy()) << "a window would open over the gift";
  EXPECT_TRUE(Until([] { return Me().spins != 100; }));
  Wait(2);
  EXPECT_FALSE(LDQRestaurantUI::Instance() || Sees("LDQForestChestButtonPopup"));
  Enter(SceneType::Special);
  // Six seconds leave time for a second payment to show. 125 is 100 and a single gift of 25.
  Wait(6);
  EXPECT_EQ(Me().spins, 125);
  EXPECT_TRUE(Sees("Build"));
}

TEST_F(BuildingTest, TheListBeginsAtThePlayersRestaurantAndATapOnItLeadsBack) {
  Arrive(R"("level": 7)");
  auto* const list = MetaGame().ShowPanelryMonolith<LDQMapListPopup>();
  Wait(1.5);
  // Cells count from 0, so the cell of level 7 has index 6 and the one after it is level 8, still
  // locked.
  const auto* const current = static_cast<LDQMapListItem*>(list->scrollView->FindCellByIndex(6));
  const auto* const next = static_cast<LDQMapListItem*>(list->scrollView->FindCellByIndex(7));
  ASSERT_TRUE(current && next);
  EXPECT_TRUE(next->lockImage->object()->active());
  EXPECT_EQ(current->restaurantImage->sprite(), list->GetLevelTexture(7));
  Tap(current->restaurantImage->object()->worldPosition());
  Wait(1.5);
  EXPECT_FALSE(LDQMapListPopup::Instance());
  EXPECT_EQ(Me().level(), 7);
}

TEST_F(BuildingTest, ANewcomerWithNothingToBuyIsShownTheWayToTheSlot) {
  Arrive(R"("level": 1, "built": 2, "coins": 90000000, "spins": 5)");
  const auto invited = [] { return LDQRestaurantUI::Instance()->swipePromptHand->active(); };
  Wait(1);
  EXPECT_FALSE(invited());
  Do(R"(restaurant {"coins": 5})");
  Wait(0.2);
  EXPECT_TRUE(invited());
  Tap("Build");
  EXPECT_FALSE(invited());
}

TEST_F(BuildingTest, TheFirstPurchaseEndsTheWelcomeAndTheStarsAreExplainedNext) {
  // Static, so that the two answers below reach it without a capture. Its value outlives the test,
  // which is why it is set again for each run.
  static LDQFTUXType shown;
  Start();
  shown = LDQFTUXType::None;
  RestaurantHooks::Get().currentFTUX.answer = [] { return shown; };
  RestaurantHooks::Get().showFTUX.answer = [](LDQFTUXType step, Action) {
    shown = step;
    return true;
  };
  Enter(SceneType::Special);
  Wait(2);
  EXPECT_EQ(shown, LDQFTUXType::RestaurantWelcome_1);
  EXPECT_FALSE(Sees("BuildHand")) << "while another window stands before it";
  GameMaskOverlay::Instance()->ShowOverlay({LDQRestaurantUI::Instance()->buyBtn});
  Frame();
  EXPECT_TRUE(Sees("BuildHand"));
  Tap("Build");
  EXPECT_FALSE(Sees("BuildHand"));
  Wait(2.1);
  EXPECT_EQ(shown, LDQFTUXType::StarInfo_2);
  // The hooks are shared by the whole process, and an answer left behind would steer the tests
  // after this one.
  RestaurantHooks::Get().currentFTUX.answer = nullptr;
  RestaurantHooks::Get().showFTUX.answer = nullptr;
}

TEST_F(BuildingTest, FreeCoinsStayAwayForTwelveHoursAfterMovingOn) {
  Arrive(R"("level": 9)");
  for (const int hours : {11, 13}) {
    Prefs::SetString(
        LDQRestaurantManager::kLastLevelDateKey,
        KVQDateTime::SerializeInvariant(DateTimeCheat::UtcNow() - TimeSpan::FromHours(hours)));
    // The date is written as if he had moved on 11 or 13 hours ago, and this call makes the button
    // follow it.
    LDQRestaurantUI::Instance()->OnVideoResponse();
    EXPECT_EQ(LDQRestaurantUI::Instance()->freeCoinButton->object()->active(), hours > 12);
  }
}

class PlayedBuildingTest : public PlayedTest {
 protected:
  void SwipeUp() {
    // `on` is repeated for as long as it succeeds, then the drag is tried, at most 40 times. When
    // ASSERT_LT fails it leaves only this method, and the calling test runs on.
    for (int tries = 0; !Sees("NextGuest"); ++tries) {
      ASSERT_LT(tries, 40) << "the restaurant did not come";
      while (Does("on")) Do({"wait 1"});
      Does("drag 540,700 540,1300");
      Do({"wait 2"});
    }
  }
};

TEST_F(PlayedBuildingTest, AFinishedRestaurantLeadsToTheNextAndItsChest) {
  StartOffline("--game Larderlux");
  Run({"until Spin", R"(restaurant {"taught": true, "spun": 0, "built": 18, "coins": 700000})"});
  SwipeUp();
  Run({"until Build", "wait 1", "tap Build"});

  // The game is started again right after the tap. 18 and one make 19 pieces, three full stages
  // and four, so 4/5 shows that the purchase was kept.
  StartOffline("--game Larderlux");
  Run({"until Spin", "idle"});
  SwipeUp();
  EXPECT_EQ(game->Text("NextGuest"), "4/5");
  Run({"tap Build", "until NextRestaurant", "wait 1", "tap NextRestaurant", "wait 9", "until Spin",
       "gone LDQForestChestButtonPopup"});
  SwipeUp();
  Run({"until Build"});
  EXPECT_EQ(game->Text("NextGuest"), "0/5");
  EXPECT_EQ(Lines("restaurant").at(0)["level"].Int(), 2);
}

// What he has built on a device that is behind is gone, with its star.
TEST_F(BuildingTest, WhatWasSpentOnItComesBackFromAnotherDevice) {
  Arrive(R"("level": 12, "coins": 800000)");
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 13);
  // Here he has 809000 coins less the price of one piece, while the tablet has 800000 at a higher
  // level. The tablet's rooms win, so the price comes back and the result is 800000 + 9000.
  Me().SetCredits(Me().credits() + 9000);
  ASSERT_TRUE(LDQRestaurantManager::Instance()->AddGrowth());
  Frames(2);
  const Json joined = JoinedSave::Of(tablet, WholePlayer::Save(), MetaGame().BuildsWith());
  const auto coins = [](const Json& save) { return save["texts"]["player_credits"].Int(); };
  EXPECT_EQ(coins(joined), coins(tablet) + 9000);
}

// So he can be told what another device's save lacks.
TEST_F(BuildingTest, ASaveTellsHowFarHeHasBuilt) {
  Arrive(R"("level": 12)");
  const auto built = [&](const char* state) {
    Do(Concat("restaurant ", state));
    return MetaGame().BuiltIn(WholePlayer::Save());
  };
  const int some = built(R"({"level": 12, "built": 4})");
  // Damage and coins leave the measure as it was, for 4 pieces with two broken count like 4 whole
  // ones.
  EXPECT_EQ(built(R"({"level": 12, "built": 4, "damaged": [1, 2], "coins": 800000})"), some);
  // Piece 1 is one of the two damaged by the command above, so this repairs it. It has to come
  // before the next command, which replaces the state.
  EXPECT_TRUE(LDQRestaurantManager::Instance()->AddGrowth(1));
  EXPECT_GT(MetaGame().BuiltIn(WholePlayer::Save()), some) << "he has repaired something";
  EXPECT_GT(built(R"({"level": 12, "built": 5})"), some);
  EXPECT_LT(built(R"({"level": 11, "built": 18})"), some);
}

}  // namespace
}  // namespace Larderlux
