// What is won, paid for or settled, through kills.

#include "app/due/Paid.h"
#include "app/due/SettledIds.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/GameInPlay.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "tests/support/GameTest.h"
#include "tests/support/OtherDevice.h"

using DueTest = GameTest;

static Player& Me() {
  return *App::Player();
}

TEST_F(DueTest, AnIdCountsOnceUntilItIsForgotten) {
  // There is room for three ids. The second try with "a" does not renew it, so "d" pushes out "a"
  // as the oldest and "b" stays.
  const SettledIds ids("test_ids", 3);
  for (const char* id : {"a", "b", "c"}) EXPECT_TRUE(ids.Add(id));
  EXPECT_FALSE(ids.Add("a"));
  Kill();
  EXPECT_TRUE(ids.Has("a"));
  EXPECT_TRUE(ids.Add("d"));
  EXPECT_FALSE(ids.Has("a"));
  EXPECT_TRUE(ids.Has("b"));
}

TEST_F(DueTest, APriceIsTakenWholeOrNotAtAll) {
  // Functions and not values, since each balance is read again after every step.
  const std::pair<CurrencyType, std::function<Decimal()>> balances[] = {
      {CurrencyType::credits, [] { return Me().credits(); }},
      {CurrencyType::gems, [] { return Me().gems(); }},
      {CurrencyType::goldenCurrency, [] { return Me().stars(); }}};
  Me().SetCredits(5);
  Me().AddGems(5 - Me().gems(), "Test");
  Me().SetStars(5);
  for (const auto& [currency, balance] : balances) {
    EXPECT_FALSE((Price{6, currency}.Charge()));
    // A price below zero has to be refused, or charging it would add to the balance.
    EXPECT_FALSE((Price{-1, currency}.Charge()));
    EXPECT_EQ(balance(), 5);
    const Price price{5, currency};
    EXPECT_TRUE(price.Charge());
    EXPECT_EQ(balance(), 0);
    // The way through text must keep both amount and currency, or the 5 would not come back to the
    // same balance.
    Price::Decode(price.Encode()).Refund();
    EXPECT_EQ(balance(), 5);
  }
  EXPECT_TRUE(Logged("-1"));
}

TEST_F(DueTest, WhatIsPaidForStaysUntilThePlayerHasHadIt) {
  Me().SetCredits(120);
  const Price price{100, CurrencyType::credits, "Test"};
  const Paid first("first"), second("second");
  EXPECT_TRUE(first.Buy(price));
  // 20 are left of the 120, too few for a second price of 100.
  EXPECT_FALSE(second.Buy(price));
  Kill();
  // What is held counts as bought, so this succeeds and takes nothing: the balance stays at 20.
  EXPECT_TRUE(first.Buy(price)) << "it is his";
  EXPECT_EQ(Me().credits(), 20);
  first.Had();
  Kill();
  EXPECT_FALSE(first.held());

  // Brings the balance back to 120, so that the second can be paid for and 20 are left again.
  price.Refund();
  EXPECT_TRUE(second.Buy(price));
  EXPECT_EQ(Me().credits(), 20);
}

static int moonstonesGiven = 0;
// Registered for one game only. In the others a prize of moonstones cannot be given, which several
// tests below use to leave a rest waiting.
static const Rewards::Kind moonstones(Games{GameId::Pocketril}, "moonstones",
                                      [](const Decimal& amount, const Rewards::Reason&) {
                                        moonstonesGiven += amount.ToInt();
                                      },
                                      {"", ""});

// As when the save comes from a newer version of the game, and later goes back to it.
TEST_F(DueTest, WhatAGameCannotGiveWaitsForOneThatCan) {
  WonPrize prize{.id = "chest", .wonIn = "TREASURE"};
  for (const char* type : {"moonstones", "credits"}) prize.Add(type, 5);
  Winnings::Keep(prize);
  const Decimal before = Me().credits();
  // Gives the credits and keeps the moonstones, which are not listed as abandoned because this
  // game can do nothing with them.
  TakeWon();
  EXPECT_EQ(Me().credits(), before + 5);
  EXPECT_TRUE(Winnings::Abandoned().empty());

  constexpr std::string_view kWon = "won_and_not_taken";
  const std::string left = CKeystash::GetString(kWon);
  Choose(GameId::Pocketril);
  // The stored text is carried over by hand, as the other version of the game would find it in the
  // save.
  CKeystash::SetString(kWon, left);
  const Decimal there = Me().credits();
  // The second time must find nothing: 5 moonstones and not 10, and no credits, as those were
  // given before.
  for (int times = 0; times < 2; ++times) TakeWon();
  EXPECT_EQ(moonstonesGiven, 5);
  EXPECT_EQ(Me().credits(), there);
}

// The save of another device may bring it along before the run ends here, or after it was taken.
TEST_F(DueTest, WhatIsLeftOfARunComesOnce) {
  WonPrize prize{.id = "run 7", .wonIn = "SEASON"};
  // Ends the run once more with the prize as it is now and tells how many prizes are then offered.
  // While closed, the prize is kept but not handed over.
  const auto end = [&](bool whileClosed = false) {
    Winnings::Keep(prize);
    if (!whileClosed) Winnings::HandOver(prize.id);
    return Winnings::Abandoned().size();
  };
  prize.AddStep({.things = {{"credits", 50}}, .once = "run 7 1"});
  EXPECT_EQ(end(), 1u);
  // Keeping the same run again must not make a second prize of it.
  EXPECT_EQ(end(), 1u);
  EXPECT_TRUE(Winnings::Knows("run 7 1"));
  EXPECT_TRUE(Winnings::Give(Winnings::Abandoned()[0].id));
  // Giving a step writes its once-name to the ledger; from then on that step is left out whenever
  // the run is kept again.
  EXPECT_TRUE(Ledger::Has("run 7 1"));
  EXPECT_EQ(end(), 0u);
  EXPECT_EQ(end(true), 0u);
  prize.AddStep({.things = {{"credits", 50}}, .once = "run 7 2"});
  EXPECT_EQ(end(true), 1u) << "the run went on, or did so on the other device";
  // Only the second step is left: 50 and not 100.
  EXPECT_EQ(Winnings::Abandoned()[0].AmountOf("credits"), 50);
}

// A closed chest lies on two devices. One opens it by its own window, and wins another one; on the
// other one more was done.
TEST_F(DueTest, WhatWaitsOnTwoDevicesIsHadOnce) {
  const auto keep = [](const char* id) { Winnings::Keep({.id = id, .things = {{"credits", 50}}}); };
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  keep("chest");
  Wait(0.1);
  Json tablet = WholePlayer::Save();
  // The higher level makes the tablet's save the one that counts when both are joined; the other
  // one only adds what it has had or paid. The tests below use the same trick.
  tablet.Edit("whole").Set("player_level", 9);
  {
    // What is given while this lives is entered as the contents of the chest, so it has to end
    // before the 7 credits that do not belong to it.
    const Winnings::Taking chest("chest");
    Rewards::Give("credits", 50, {"Chest"});
  }
  Rewards::Give("credits", 7, {"Something Else"});
  Ledger::WriteLine();
  keep("late chest");

  const Json joined = JoinedSave::Of(tablet, WholePlayer::Save());
  // The tablet's 100, the 50 of the chest opened here and the 7 beside it. The chest must then be
  // gone from what waits, or its 50 would come again.
  EXPECT_EQ(joined["texts"]["player_credits"].Text(), "157");
  const Json waits = Json::Parse(joined["secrets"]["won_and_not_taken"].Text()).value();
  ASSERT_EQ(waits.size(), 1u);
  EXPECT_EQ(waits[size_t{0}]["id"].Text(), "late chest");
  const Json had = Ledger::Had();
  ASSERT_EQ(had.Members().size(), 1u) << "opened on both, it would still have come once";
  EXPECT_EQ(had.Members()[0].value["player_credits"].Int(), 50);
}

// He does the same on two devices that have heard nothing of each other since.
static size_t WaitAfterBoth(const std::function<void()>& done) {
  CKeystash::SetJson(Winnings::kWaiting, CKeystash::GetJson(Winnings::kWaiting));
  const Json before = WholePlayer::Save();
  done();
  const Json phone = WholePlayer::Save();
  // Both devices have to start from the same save, so the first one's deed is undone before it is
  // done again.
  GoBackTo(before);
  done();
  const Json joined = JoinedSave::Of(phone, WholePlayer::Save());
  // If the joined save took the two rests for different prizes, there would be two here.
  return Json::Parse(joined["secrets"][Winnings::kWaiting].Text()).value().size();
}

TEST_F(DueTest, WhatIsLeftOfAPrizeIsTheSameOnBothDevices) {
  // The credits can be given in this game and the moonstones cannot, so each device is left with
  // the same rest.
  Winnings::Keep({.id = "chest", .things = {{"credits", 50}, {"moonstones", 5}}});
  EXPECT_EQ(WaitAfterBoth([] { Winnings::Give("chest"); }), 1u);
}

TEST_F(DueTest, WhatAnEventStillOwesIsTheSameOnBothDevices) {
  WonPrize event{.id = "event", .things = {{"credits", 50}, {"gems_won", 5}}};
  Winnings::Keep(event);
  event.things.erase(event.things.begin());  // he has had that
  EXPECT_EQ(WaitAfterBoth([&] { Winnings::Keep(event); }), 1u);
}

TEST_F(DueTest, WhatIsPlayedOneByOneIsAsManyOnBothDevices) {
  Winnings::Keep({.id = "cards", .things = {{"moonstones", 5}}});
  // One of the five is taken and noted as had on each device. Both must arrive at the same rest
  // under the same name.
  const auto play = [] { Ledger::NoteHad(Winnings::TakeOne("cards", "moonstones")); };
  EXPECT_EQ(WaitAfterBoth(play), 1u);
}

// He has paid on the phone, and on the tablet more was done.
TEST_F(DueTest, APriceComesBackUnlessHeHasHadWhatItBought) {
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  Json tablet;
  // Takes the present state as the tablet's and puts it ahead, so from here on the tablet counts.
  const auto playOnTablet = [&] {
    Ledger::WriteLine();
    tablet = WholePlayer::Save();
    tablet.Edit("whole").Set("player_level", 9);
  };
  // The coins after joining with the tablet ahead. The ledger's line is written first, so that the
  // save tells of the latest payments.
  const auto left = [&] {
    Ledger::WriteLine();
    return JoinedSave::Of(tablet, WholePlayer::Save())["texts"]["player_credits"].Text();
  };
  playOnTablet();
  const Paid look("look");
  EXPECT_FALSE(look.Buy({101}));
  EXPECT_TRUE(look.Buy({40}));
  EXPECT_EQ(Me().credits(), 60);
  // Here 60 are left, but the tablet leads and he has not had what he paid for, so the 40 do not
  // count there.
  EXPECT_EQ(left(), "100");
  look.Begin();
  EXPECT_EQ(left(), "100");
  // Only the end settles the price, not the beginning: now the 40 are gone in the joined save,
  // too.
  look.End();
  EXPECT_EQ(left(), "60");

  look.Buy({10});
  // This save already has the payment in it, at 50, so having the thing later must not take the 10
  // twice.
  playOnTablet();  // where it is held, too
  EXPECT_EQ(left(), "50");
  look.Had();
  EXPECT_EQ(left(), "50");
  const Json joined = JoinedSave::Of(tablet, WholePlayer::Save());
  WholePlayer::PutBack(joined, [](std::string_view key) {
    return key == Paid::kOpen || key.starts_with(Ledger::kHad);
  });
  // Nothing comes back, since the joined save knows that he has had what it bought.
  look.GiveBack({10});
  EXPECT_EQ(Me().credits(), 50) << "he has had it here";

  const Paid hint("hint");
  look.Buy({10});
  // Moves the payment on to the hint. Having had the look then settles nothing, and the 10 go from
  // 50 to 40 only once the hint is had.
  look.GoesInto(hint);
  look.Had();
  EXPECT_EQ(left(), "50") << "it buys a hint, which he has not had";
  hint.Had();
  EXPECT_EQ(left(), "40");
}

// The save that counts knows of the payment, whatever has become of it on the other device.
TEST_F(DueTest, APriceStaysPaidThoughItHasComeBackOnAnotherDevice) {
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  const Json tablet = WholePlayer::Save();
  // The first save is taken by value, as it is changed here to be the one that leads.
  const auto joined = [](Json ahead, const Json& other) {
    ahead.Edit("whole").Set("player_level", 9);
    return JoinedSave::Of(ahead, other);
  };
  const auto coins = [](const Json& save) { return save["texts"]["player_credits"].Text(); };
  const Paid look("look");
  look.Buy({40});
  Ledger::WriteLine();
  const Json phone = WholePlayer::Save(), without = joined(tablet, phone);
  EXPECT_EQ(coins(without), "100");
  // Now the phone leads. Its payment stands, though the other save was joined with the 40 back in
  // it.
  const Json goesOn = joined(phone, without);
  EXPECT_EQ(coins(goesOn), "60");

  look.Had();
  const Json had = WholePlayer::Save();
  EXPECT_EQ(coins(joined(had, without)), "60");
  WholePlayer::PutBack(goesOn);
  // The payment is still open in the save put back, so 60 and 40 make 100 again.
  look.GiveBack({40});
  EXPECT_EQ(Me().credits(), 100) << "he had not had it here";
  const Json back = WholePlayer::Save();
  // Once he has had it on one device the price stays paid, whichever of the two saves leads.
  EXPECT_EQ(coins(joined(had, back)), "60");
  EXPECT_EQ(coins(joined(back, had)), "60");
}

// On the tablet he is further, so the level that it helps in is gone with this save.
TEST_F(DueTest, HelpInALevelComesBackUntilHeHasWonThatLevel) {
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 9);
  const auto left = [&tablet] {
    Ledger::WriteLine();
    return JoinedSave::Of(tablet, WholePlayer::Save())["texts"]["player_credits"].Text();
  };
  const GameInPlay level("level");
  // Bound to the level, so the price is settled by how that level goes and not when it is charged.
  const Price hint{.amount = 30, .helpsIn = level.Key()};
  for (int hints = 0; hints < 2; ++hints) EXPECT_TRUE(hint.Charge());
  // Two hints cost 60 here, but the level is still open and the tablet's 100 stand.
  EXPECT_EQ(left(), "100");
  level.End();
  EXPECT_EQ(left(), "40");
  // Charged after the end, so it is open again by itself and the 40 do not change yet.
  EXPECT_TRUE(hint.Charge());
  EXPECT_EQ(left(), "40");
  // 25 of the open 30 are settled: 40 - 25 = 15.
  Paid(level.Key()).HasWon({25});
  EXPECT_EQ(left(), "15") << "as much stays paid as it has won";
  // 25 and 25 would be 50, but the hint has cost only 30: 40 - 30 = 10.
  Paid(level.Key()).HasWon({25});
  EXPECT_EQ(left(), "10") << "and no more than it has cost";
}

// He has won that level on the tablet meanwhile, with the first hint.
TEST_F(DueTest, WhatHelpHasWonIsTakenOffTheLatest) {
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  const GameInPlay level("level");
  const Price hint{.amount = 30, .helpsIn = level.Key()};
  EXPECT_TRUE(hint.Charge());
  Ledger::WriteLine();
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 9);
  // Without its open payments the tablet has settled the first hint, and its 70 already bear that
  // price.
  tablet.Edit("texts").Remove(Paid::kOpen);
  EXPECT_TRUE(hint.Charge());
  Paid(level.Key()).HasWon({25});
  Ledger::WriteLine();
  const Json joined = JoinedSave::Of(tablet, WholePlayer::Save());
  // The 25 are taken off the second hint: 70 - 25 = 45. Taken off the first, which the tablet has
  // already borne, they would change nothing.
  EXPECT_EQ(joined["texts"]["player_credits"].Text(), "45");
}

TEST_F(DueTest, WhatTheEndOfALevelReachesOnTwoDevicesPaysOnce) {
  Json saves[2];
  for (Json& save : saves) {
    // The second turn must not find the first one's prize, as it plays the part of another device.
    Prefs::DeleteKey(Winnings::kWaiting);
    // The same name in both turns lets the prizes be known as one; without it each device would
    // bring its own.
    const Ledger::Once level("level 1");
    Winnings::Earn({.id = "goal", .things = {{"credits", 25}}});
    save = WholePlayer::Save();
  }
  const Json joined = JoinedSave::Of(saves[0], saves[1]);
  EXPECT_EQ(Json::Parse(joined["secrets"][Winnings::kWaiting].Text()).value().size(), 1u);
}

// The tablet is further, and heard of the payment before he had what it bought.
TEST_F(DueTest, APriceThatHasComeBackIsTakenWhenHeHasHadWhatItBought) {
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 9);
  const Json drawer = tablet;
  // Joins the phone into the tablet and goes on with the result. Joining either of the two saves
  // once more must change nothing, as a device may send the same save again.
  const auto expectLeft = [&tablet](const char* coins) {
    Ledger::WriteLine();
    const Json before = tablet, phone = WholePlayer::Save();
    tablet = JoinedSave::Of(before, phone);
    for (const Json& again : {before, phone}) EXPECT_EQ(JoinedSave::Of(tablet, again), tablet);
    EXPECT_EQ(tablet["texts"]["player_credits"].Text(), coins);
  };
  const Paid hint("hint");
  // Only notes what the hint has cost; the line below takes the coins.
  hint.HasCost({40});
  Price{40}.Charge();
  expectLeft("100");
  const Json heard = tablet;
  // 25 of the 40 have been earned back by winning, so they are paid for good: 100 - 25 = 75. The
  // end settles the other 15, which makes 60.
  hint.HasWon({25});
  expectLeft("75");
  hint.End();
  expectLeft("60");
  // Older saves that turn up late must not bring the coins back.
  for (const Json& late : {heard, drawer}) EXPECT_EQ(JoinedSave::Of(tablet, late), tablet);
}

// Another device may bring it when it comes out of a drawer. Of the oldest ids a mark is left;
// those that a device has named say themselves who knows of them.
TEST_F(DueTest, WhatWasHadIsNeverForgotten) {
  { const Ledger::Once begins; }
  Price{40}.Refund();
  // Named before the line is written, so the save has told of it; the next name comes after the
  // line and nobody has heard of it.
  const std::string known = Ledger::NewName();
  Ledger::WriteLine();
  const std::string unheardOf = Ledger::NewName();
  for (const std::string& id : {known, unheardOf, std::string("gift")}) Ledger::NoteHad(id);
  Wait(2);
  // Starts at 3 because three ids are noted above, so that there are exactly kAtATime more than
  // kLatest.
  for (int i = 3; i < Ledger::kLatest + Ledger::kAtATime; ++i) Ledger::NoteHad(Concat("later ", i));
  Ledger::PutAwayOldest();
  const Json had = Ledger::Had();
  EXPECT_EQ(had.size(), Ledger::kLatest);
  for (const std::string& id : {known, unheardOf, std::string("gift")}) {
    EXPECT_FALSE(had.Has(id)) << id;
    // All three have left the list. The mark still answers for the gift and the unheard-of name,
    // but not for the known one.
    EXPECT_EQ(Ledger::Has(id), id != known) << id;
  }
  EXPECT_TRUE(Ledger::Has("later 3"));
  // A mark must not match an id that is only the beginning of another.
  EXPECT_FALSE(Ledger::Has("later"));
}

// He pays for what makes a prize grow that waits, and takes the smaller one on the tablet.
TEST_F(DueTest, APrizeThatGrowsTakesNoPriceAlong) {
  Me().SetCredits(100);
  { const Ledger::Once begins; }
  Winnings::Keep({.id = "chest", .things = {{"credits", 50}}});
  Wait(0.1);
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 9);
  Price{30}.Charge();
  Winnings::Keep({.id = "chest", .things = {{"credits", 60}}});
  Wait(0.1);
  // 100 - 30 = 70: the price counts at once, though the larger prize it made is still waiting and
  // the tablet has the one of 50.
  EXPECT_EQ(JoinedSave::Of(tablet, WholePlayer::Save())["texts"]["player_credits"].Text(), "70");
}

// A prize may lead to a level's end, which saves, and is told what others have sent.
TEST_F(DueTest, WhatComesInTheMiddleOfAPrizeTakesNothingFromIt) {
  const auto give = [](int coins) { Rewards::Give("credits", coins, {"Prize"}); };
  Me().SetCredits(100);
  Wait(0.1);
  {
    const Ledger::Once prize("prize");
    give(50);
    {
      const Ledger::Once award("award");
      give(7);
    }
    // The 5 given while this lives are not entered with the prize, which stays at 50 instead of
    // 55. The award before it has an entry of its own.
    const Deeds::TimePasses noDeed;
    give(5);
  }
  const Json had = Ledger::Had();
  EXPECT_EQ(had["prize"]["player_credits"].Int(), 50);
  EXPECT_EQ(had["award"]["player_credits"].Int(), 7);
}

// As when a level's end brings an event's prize, too, which the event then no longer owes.
TEST_F(DueTest, WhatComesBesideAPrizeIsNoPartOfIt) {
  Me().SetCredits(100);
  const WonPrize prize{.id = "run 7", .things = {{"credits", 50}}, .once = "run 7 1"};
  Winnings::Keep(prize);
  Winnings::Pay(prize);
  Rewards::Give("credits", 7, {"Level"});
  Ledger::WriteLine();
  // The 7 come after the prize was paid and must stay out of its entry, or it would say 57.
  EXPECT_EQ(Ledger::Had()[prize.once]["player_credits"].Int(), 50);
}

TEST_F(DueTest, APrizeIsGivenOnceWhoeverOffersIt) {
  const auto abandoned = [] { return Winnings::Abandoned().size(); };
  SceneObject* const window = SceneObject::Make("Window");
  WonPrize prize{.id = "chest", .wonIn = "TREASURE"};
  prize.Add("credits", 50);
  // Added to the 50 of the same type: 75 are paid out below.
  prize.Add("credits", 25);
  prize.Add("gems", 0);
  // As long as the window lives it offers the prize itself, so the prize is not abandoned before
  // the window is destroyed.
  Winnings::Keep(prize, window);
  // Keeping gives the prize a name, which this copy needs to equal the stored one.
  prize.name = Winnings::NameOf("chest");
  EXPECT_EQ(Winnings::Find("chest"), prize);
  EXPECT_EQ(abandoned(), 0u);
  window->DestroyNow();
  EXPECT_EQ(abandoned(), 1u);

  const Decimal before = Me().credits();
  Kill();
  EXPECT_EQ(abandoned(), 1u);
  EXPECT_TRUE(Winnings::Give("chest"));
  EXPECT_FALSE(Winnings::Give("chest"));
  Kill();
  EXPECT_FALSE(Winnings::Give("chest"));
  EXPECT_EQ(Me().credits(), before + 75);

  prize.offeredUntil = DateTimeCheat::UtcNow() + TimeSpan::FromSeconds(2);
  Winnings::Keep(prize);
  EXPECT_EQ(abandoned(), 0u) << "its event comes back";
  Wait(3);
  EXPECT_EQ(abandoned(), 1u);
  // Handed over as a whole prize and not by its id, each call adds one more: 1 + 2 = 3.
  Winnings::HandOver(prize);
  Winnings::HandOver(prize);
  EXPECT_EQ(abandoned(), 3u);
  Do("clock device -45d");
  // With the clock set back, the kept prize is offered by its event again and drops out. The two
  // handed over stay, whatever the date says.
  EXPECT_EQ(abandoned(), 2u) << "handed over while the date was ahead";
}
