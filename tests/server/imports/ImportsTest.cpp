// Two devices of one person: the second one goes on with the progress of the first. And two people
// with one device, on which each has a game of his own.

#include "tests/server/ServerTest.h"

// Keeps in devices_ from which device a player acts, so that a test names a device just where it
// differs. Login goes the whole way through mail and code, and its answer tells whether another
// game is offered; Decide then takes that game or refuses it. SignOut leads a device away to a
// copy with an id of its own.
class ImportsTest : public ServerTest {
 protected:
  // folder_ belongs to the base class, which is constructed first, so it can be used here.
  // OffersTheTestPlayers expects this level and these credits back.
  ImportsTest() {
    Files::Write(folder_ + "/settings/players.json",
                 R"({"marta@example.com": {"support": "M-1", "level": 120, "credits": 5}})");
  }
  // The device is noted under the id because Import looks it up there. The level is saved through
  // Has, so the game counts as one that has been played.
  std::string Player(const std::string& device, int level) {
    const std::string id = Register(device);
    devices_[id] = device;
    Has(id, level);
    return id;
  }
  // Saves with deeds 1, where SignOut saves with 0. That tells a game somebody has played from an
  // untouched copy: at the next login the player of the first is asked, while the second gives way
  // without a question.
  Json Has(const std::string& player, int level, const Json& coins = "7.5",
           const Json& user = Json::EmptyObject()) {
    return Update(
        player,
        Json(user).Set("credits", coins).Set("level", ToText(level)).Set("deeds", 1).Write());
  }
  // On his own device, or on another one.
  Json Import(const std::string& method, const std::string& player, const std::string& step,
              const Json& body = {}, const std::string& device = {}) {
    // An empty device stands for the one in devices_. For an id that isn't there the lookup would
    // add an empty text, so a test with an unknown player has to name the device itself.
    return AskJson(method, Concat("/api/imports/", player, "/", step),
                   Json(body).Set("device_secret", device.empty() ? devices_[player] : device));
  }
  Json Verify(const std::string& player, const std::string& address, const std::string& code,
              const std::string& device = {}) {
    return Import("PUT", player, "verification", Json().Set("email", address).Set("code", code),
                  device);
  }
  // Takes the last mail in the list, whoever it was for. So it must be called after the login that
  // it belongs to and before another one sends a mail, and there must be a mail at all.
  std::string LastCode() {
    const Json mails = AskJson("GET", "/local/mails");
    return mails[mails.size() - 1]["code"].Text();
  }
  // Returns the answer to the code, not the one to the address. Its status is "new_user" when
  // there is nothing to choose, "progression" when a game is offered, and "email_confirmation"
  // when one code isn't enough.
  Json Login(const std::string& player, const std::string& address,
             const std::string& device = {}) {
    const Json answer = Import("POST", player, "login", Json().Set("email", address), device);
    EXPECT_EQ(answer["status"].Text(), "email_confirmation");
    return Verify(player, address, LastCode(), device);
  }
  // With import 1 the device goes over to the game that was offered; with 0 it keeps its own, and
  // the account leads there from now on. It needs a confirmed login from the same device.
  Json Decide(const std::string& player, int import, const std::string& device = {}) {
    return Import("PUT", player, "login", Json().Set("import", import), device);
  }
  Json LoginAndLoad(const std::string& player, const std::string& address) {
    Login(player, address);
    return Decide(player, 1);
  }
  // The device goes on with the copy, whose player is returned.
  std::string SignOut(const std::string& player) {
    // The DELETE names no device. It is the save below, with the device's secret, that ties the
    // device to the copy, so a test that signs out elsewhere changes devices_[player] first.
    const Json answer = AskJson("DELETE", Concat("/api/imports/", player, "/login?copy=whole"));
    const std::string copy = answer["user"]["id"].Text();
    devices_[copy] = devices_[player];
    // Deeds 0 says that nothing has been done in the copy yet. With 1 the next login would ask
    // which game to keep instead of leading straight back.
    AskJson(
        "PUT", "/api/users/" + copy,
        Json().Set("device_secret", devices_[copy]).Set("user", Record(player).Set("deeds", 0)));
    return copy;
  }
  // Takes over just the level and the credits, so nothing else from the server's own record gets
  // into the copy's save.
  Json Record(const std::string& player) {
    const Json record = AskJson("GET", "/local/users/" + player);
    return Json().Set("level", record["level"]).Set("credits", record["credits"]);
  }
  void Pass(int seconds) { AskJson("POST", "/local/clock", Json().Set("pass", seconds)); }
  // What a game hears that believes to be signed in with that address.
  Json SignedInAs(const std::string& player, const std::string& address) {
    // The answer is null when the server has nothing to correct, and an empty object when the
    // account no longer leads to this game. A save that names no address hears the address
    // instead.
    const Json user = Json().Set("email", address).Set("verified_email", "True");
    return Update(player, user.Write())["signed_in_as"];
  }

  // Tests overwrite an entry to let a player act from another device from then on.
  std::map<std::string, std::string> devices_;  // of each player, the first one
};

TEST_F(ImportsTest, TheSecondDeviceGoesOnWithTheProgressOfTheFirst) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  const Json first = Login(phone, "ann@example.com");
  EXPECT_EQ(first["status"].Text(), "new_user");
  EXPECT_TRUE(first["verified"].Bool());

  // The address differs from the first one in a capital letter, so a game is offered here only if
  // case doesn't count.
  const Json second = Login(tablet, "Ann@example.com");
  ASSERT_EQ(second["status"].Text(), "progression");
  EXPECT_EQ(second["progression"]["level"].Int(), 50);
  EXPECT_EQ(second["progression"]["coins"].Text(), "7.5");
  EXPECT_GT(second["progression"]["last_played"].Long(), 0);
  EXPECT_FALSE(Contains(second.Write(), phone)) << "whoever has the id is that player";
  // The same choice is sent twice, because a device that missed the first answer asks again. The
  // second answer must be the same import and no refusal.
  for (const char* answer : {"lost", "heard"}) {
    const Json imported = Decide(tablet, 1);
    EXPECT_EQ(imported["status"].Text(), "imported") << answer;
    EXPECT_EQ(imported["user"]["id"].Text(), phone) << "with all that is kept under that id";
    EXPECT_EQ(imported["user"]["level"].Int(), 50);
    EXPECT_EQ(imported["keeps_purchases"], Json(false)) << "what he bought there comes along";
  }
  // The account still leads to the phone's game after the import, and the tablet's game on level 3
  // is nothing to offer to a player on level 50.
  EXPECT_EQ(Login(phone, "ann@example.com")["status"].Text(), "new_user");
}

// ---- signing out ----

TEST_F(ImportsTest, WhoSignsOutHasPartedFromTheCopyThatHeLeaves) {
  const std::string ann = Player("old phone", 50);
  Login(ann, "ann@example.com");
  // From here on "old phone" belongs to the copy, while the account stays with ann. Neither may
  // learn of the other: the copy's answers don't contain her id, and the old id hears nothing new.
  const std::string buyer = SignOut(ann);
  EXPECT_NE(buyer, ann);
  EXPECT_EQ(Register("old phone"), buyer) << "also when the game is installed anew";
  EXPECT_EQ(SignedInAs(ann, "ann@example.com"), Json()) << "on her other devices";
  EXPECT_FALSE(Update(buyer, "{}").Has("signed_in_as"));
  EXPECT_FALSE(Contains(Update(buyer, "{}").Write(), ann));

  EXPECT_EQ(Login(buyer, "bob@example.com")["status"].Text(), "new_user");
  Has(buyer, 51);
  // Two fresh devices, one for each account, show that the games stay apart: bob's address leads
  // to the copy and ann's to the game it was taken from.
  const std::string tablet = Player("tablet", 1), laptop = Player("laptop", 1);
  EXPECT_EQ(LoginAndLoad(tablet, "bob@example.com")["user"]["id"].Text(), buyer);
  EXPECT_EQ(LoginAndLoad(laptop, "ann@example.com")["user"]["id"].Text(), ann);
}

TEST_F(ImportsTest, WhoSignsInAgainBeforeHeHasPlayedIsBack) {
  const std::string ann = Player("phone", 50);
  Login(ann, "ann@example.com");
  // Both copies come from the same game and start with deeds 0. The first signs in untouched and
  // gets ann's id at once; the second is saved with deeds 1 before its login and is therefore
  // asked.
  const std::string copy = SignOut(ann), later = SignOut(ann);
  EXPECT_EQ(Login(copy, "ann@example.com")["user"]["id"].Text(), ann) << "without a question";
  EXPECT_EQ(AskJson("PUT", "/api/users/" + ann, On("phone").Set("user", Json()))["buyers"],
            Json().Add(copy))
      << "with what he has ordered meanwhile";
  Has(later, 50, "3");
  EXPECT_EQ(Login(later, "ann@example.com")["status"].Text(), "progression") << "he has built";
}

TEST_F(ImportsTest, AGameIsCopiedWholeTwiceAMonth) {
  const std::string ann = Player("phone", 50);
  Login(ann, "ann@example.com");
  // Plays on in the copy as soon as there is one, which the three calls with a lost answer below
  // don't do. A refused copy has no id, hence the check.
  const auto copy = [this](const std::string& player, const char* how) {
    const Json answer = AskJson("DELETE", Concat("/api/imports/", player, "/login?copy=", how));
    if (answer["user"].Has("id")) Has(answer["user"]["id"].Text(), 50);
    return answer;
  };
  // These copies are never played and must not use up the limit. Otherwise ann would be refused at
  // the next line already.
  for (int lost = 0; lost < 3; ++lost)  // answers
    AskJson("DELETE", Concat("/api/imports/", ann, "/login?copy=whole"));
  // Ann has now used one of her two. The copy starts with one used as well, so its own copy is the
  // second and the next is refused. What the copy does isn't charged to ann, who still has her
  // second one.
  const std::string first = copy(ann, "whole")["user"]["id"].Text();
  EXPECT_TRUE(copy(first, "whole")["success"].Bool()) << "which counts as one of the two";
  EXPECT_TRUE(copy(first, "whole")["copied_often"].Bool());
  EXPECT_TRUE(copy(ann, "whole")["success"].Bool());
  EXPECT_TRUE(copy(ann, "whole")["copied_often"].Bool());
  // The limit is on whole copies, so a poor one is still made while a whole one is refused.
  EXPECT_TRUE(copy(ann, "poor")["user"].Has("id"));
  // Thirty days and a minute, so that the earlier copies lie outside the month.
  Pass(30 * 86400 + 60);
  EXPECT_TRUE(copy(ann, "whole")["success"].Bool());
}

// ---- a choice belongs to its login ----

TEST_F(ImportsTest, ALoginOpensNothingOnceItIsOver) {
  const std::string carl = Player("his phone", 60);
  Login(carl, "carl@example.com");
  const std::string tablet = Player("her tablet", 30);
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"chosen", [&] { EXPECT_EQ(Decide(tablet, 0)["status"].Text(), "new_user"); }},
      {"declined", [&] { AskJson("DELETE", Concat("/api/imports/", tablet, "/login")); }},
      {"too late", [&] { Pass(15 * 60 + 1); }},
      {"on another device", [&] { devices_[tablet] = "another one"; }},
  };
  // In the first round the tablet keeps its own game, so the account leads to the tablet. That is
  // why carl is offered a game at the start of the second round and must choose 0 to get the
  // account back. The other three ends leave the account with him.
  for (const auto& [how, end] : ends) {
    EXPECT_EQ(Login(carl, "carl@example.com")["status"].Text(),
              how == ends[1].first ? "progression" : "new_user");
    Decide(carl, 0);
    EXPECT_EQ(Login(tablet, "carl@example.com")["progression"]["level"].Int(), 60) << how;
    end();
    for (const int import : {0, 1}) EXPECT_FALSE(Decide(tablet, import)["success"].Bool()) << how;
  }
}

// All three sign in while the account leads to the laptop, so the tablet is shown level 60. Then
// the phone keeps its own game and the account leads to level 40. The tablet's first choice isn't
// carried out but answered with the new offer; the second one takes it.
TEST_F(ImportsTest, WhoWasShownAGameThatItsOwnerHasLeftSinceChoosesAnew) {
  const std::string laptop = Player("laptop", 60), phone = Player("phone", 40),
                    tablet = Player("tablet", 50);
  for (const std::string& player : {laptop, phone, tablet}) Login(player, "ann@example.com");
  Decide(phone, 0);
  EXPECT_EQ(Decide(tablet, 1)["progression"]["level"].Int(), 40);
  EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), phone);
}

// Ann's phone and tablet play the same game.
TEST_F(ImportsTest, WhoSignsInOnOneDeviceChoosesForNoOther) {
  const std::string ann = Player("phone", 50), carl = Player("laptop", 30), bob = Player("pad", 20);
  Login(carl, "carl@example.com");
  Login(bob, "bob@example.com");
  // One player has two logins open, one for each device. The later login on the phone must not
  // replace the one on the tablet, so the tablet gets carl's level 30 and the phone bob's level
  // 20.
  Login(ann, "carl@example.com", "tablet");
  Login(ann, "bob@example.com", "phone");
  EXPECT_EQ(Decide(ann, 1, "tablet")["user"]["level"].Int(), 30);
  EXPECT_EQ(Decide(ann, 1, "phone")["user"]["level"].Int(), 20);
}

TEST_F(ImportsTest, AGameHasOneAccountThatAllItsDevicesHearOf) {
  const std::string ann = Player("phone", 50);
  Login(ann, "ann@example.com");
  EXPECT_EQ(SignedInAs(ann, "ann@example.com"), Json());
  EXPECT_EQ(Update(ann, "{}")["signed_in_as"]["email"].Text(), "ann@example.com");
  // A game that already has an account takes no second one, be it another address or an Apple
  // account.
  for (const char* another : {R"({"email": "child@example.com"})", R"({"apple_user_id": "ann"})"})
    EXPECT_FALSE(Import("POST", ann, "login", Parse(another))["success"].Bool());

  const std::string tablet = Player("tablet", 3);
  Login(tablet, "ann@example.com");
  // By keeping its own game the tablet takes the account away from ann's. Her next save then hears
  // an empty object, which differs from the null above that meant all was well.
  Decide(tablet, 0);
  EXPECT_EQ(SignedInAs(ann, "ann@example.com"), Json::EmptyObject()) << "it leads elsewhere";
}

// ---- games that were left ----

TEST_F(ImportsTest, WhatWasLeftWithAnAccountIsOfferedUnlessSomebodyPlaysOn) {
  // The flag is part of the address and of the device names, so the second round meets no players
  // of the first.
  for (const bool playsOn : {false, true}) {
    const std::string address = Concat("ann", playsOn, "@example.com");
    const auto player = [&](const char* device, int level) {
      return Player(Concat(device, playsOn), level);
    };
    const std::string phone = player("phone", 501), tablet = player("tablet", 5),
                      laptop = player("laptop", 3), other = player("other", 1);
    // The account leads to the phone, then to the tablet and at last to the laptop, as each keeps
    // its own game. Two games are left behind, on levels 501 and 5.
    Login(phone, address);
    for (const std::string& wrong : {tablet, laptop}) {
      Login(wrong, address);
      Decide(wrong, 0);
    }
    Pass(1000);
    // A save after the phone's game was left means that somebody still plays it. It is then no
    // longer offered, and the tablet's level 5 is the best that remains.
    if (playsOn) Update(phone, "{}");
    const Json again = Login(laptop, address)["progression"];
    EXPECT_EQ(again["level"].Int(), playsOn ? 5 : 501);
    EXPECT_TRUE(again["left"].Bool());
    // On a new device first comes what the account leads to.
    EXPECT_EQ(Login(other, address)["progression"]["level"].Int(), 3);
    // Taking the laptop's game brings the next offer along, the same one the laptop was given. So
    // the device can go on to the game that was left without signing in again.
    const Json next = Decide(other, 1);
    EXPECT_EQ(next["user"]["id"].Text(), laptop);
    EXPECT_EQ(next["progression"], again);
    EXPECT_EQ(Decide(laptop, 1, devices_[other])["user"]["id"].Text(), playsOn ? tablet : phone);
  }
}

// A sister plays as a guest, and then her brother signs in.
TEST_F(ImportsTest, WhatAGuestHasLeftIsOfferedThereToWhoeverSignsInNext) {
  const std::string carl = Player("his phone", 60);
  Login(carl, "carl@example.com");
  const std::string sister = Player("tablet", 30), elsewhere = Player("her phone", 5);
  LoginAndLoad(sister, "carl@example.com");
  // Carl's game was loaded on the tablet, so the sign-out has to happen there. The copy then sits
  // on the device where the sister's game on level 30 was left.
  devices_[carl] = "tablet";
  const std::string copy = SignOut(carl);
  Pass(1000);
  EXPECT_EQ(Login(elsewhere, "ann@example.com")["status"].Text(), "new_user") << "not elsewhere";
  EXPECT_EQ(Login(copy, "carl@example.com")["progression"], Json()) << "his own is further";
  EXPECT_EQ(Login(copy, "dora@example.com")["progression"]["level"].Int(), 30);
  Has(copy, 61);
  EXPECT_EQ(Login(copy, "dora@example.com")["progression"]["level"].Int(), 30) << "it's no one's";
  // Until now the guest's game was offered at each login of dora, even with the copy on level 61.
  // Keeping the copy settles the question, and the offer doesn't come again.
  Decide(copy, 0);
  EXPECT_EQ(Login(copy, "dora@example.com")["status"].Text(), "new_user") << "now it is hers";
}

// The guest's level 80 is above carl's 60, so it is the place alone that keeps it from being
// offered on his phone. On the tablet it is still offered after 35 days.
TEST_F(ImportsTest, AGuestsGameIsOfferedOnlyWhereItWasPlayed) {
  const std::string carl = Player("his phone", 60), sister = Player("tablet", 80);
  Login(carl, "carl@example.com");
  LoginAndLoad(sister, "carl@example.com");
  Pass(35 * 86400);
  const Json back = Login(SignOut(carl), "carl@example.com");
  EXPECT_EQ(back["user"]["id"].Text(), carl);
  EXPECT_FALSE(back.Has("progression"));
  devices_[carl] = "tablet";
  EXPECT_EQ(Login(SignOut(carl), "ann@example.com")["progression"]["level"].Int(), 80);
}

// The tablet is ten levels further, yet the phone's game is offered because 9.99 was paid there
// and nothing on the tablet. Once the tablet has paid the same, the level decides again and there
// is no offer.
TEST_F(ImportsTest, AGameInWhichMoreWasPaidIsOfferedHoweverFarItIs) {
  const std::string phone = Player("phone", 40), tablet = Player("tablet", 50);
  Has(phone, 40, "7.5", Json().Set("total_purchase", "9.99"));
  Login(phone, "ann@example.com");
  Login(tablet, "ann@example.com");
  Decide(tablet, 0);
  const auto offered = [&] { return Login(tablet, "ann@example.com")["progression"]["level"]; };
  EXPECT_EQ(offered().Int(), 40);
  Has(tablet, 50, "7.5", Json().Set("total_purchase", "9.99"));
  EXPECT_EQ(offered(), Json());
}

TEST_F(ImportsTest, OnTheSameLevelTheRichestGameIsMissed) {
  // The first three numbers are the coins of three games on level 50, which sign in to one account
  // in turn. loads is the choice each makes when it is offered a game, later the coins of the last
  // game at its final login, and offered the coins expected then, empty for no offer.
  struct Story {
    int phone, tablet, laptop, loads, later;
    std::string offered;
  };
  int number = 0;
  for (const Story& story : {
           Story{900, 500, 2000, 0, 2000, ""},
           Story{900, 500, 100, 0, 1000, ""},  // he has won some
           Story{900, 500, 100, 0, 100, "900"}, Story{900, 1000, 100, 0, 100, "1000"},
           Story{5, 900, 2000, 1, 5, ""},  // guests played those, on other devices
       }) {
    const std::string ann = Concat("ann", ++number, "@example.com");
    std::string game;
    for (const int coins : {story.phone, story.tablet, story.laptop}) {
      // game follows where the last device ends up: its own player, or the one it has loaded. When
      // the choice answers no id, Text falls back to the player himself.
      const std::string player = game = Player(Concat(ann, coins), 50);
      Has(player, 50, coins);
      if (Login(player, ann)["status"].Text() == "progression")
        game = Decide(player, story.loads)["user"]["id"].Text(player);
    }
    Pass(1000);
    // With 900, 500 and 100 coins, a last game that has grown to 1000 misses nothing, but one
    // still at 100 is offered the 900. In the last story the others loaded the phone's game, so
    // their 900 and 2000 belong to guests elsewhere.
    Has(game, 50, story.later);
    EXPECT_EQ(Login(game, ann)["progression"]["coins"].Text(), story.offered) << number;
  }
}

TEST_F(ImportsTest, WhatAGuestHasOrderedGoesWithHim) {
  const std::string ann = Player("phone", 50), guest = Player("tablet", 3);
  Login(ann, "ann@example.com");
  // Each order starts at the server's present time. The passes of 100 seconds below keep it
  // clearly before or after the moment at which the guest's game is played on.
  const auto pay = [&](const char* order) {
    AskJson("POST", "/local/subscriptions",
            Json()
                .Set("player", guest)
                .Set("device", "tablet")
                .Set("order", order)
                .Set("sku", "golden")
                .Set("start_at", AskJson("GET", "/local/clock")["seconds"]));
  };
  // The server lists the orders that belong to somebody else, so an empty list means that the
  // player has this one.
  const auto has = [&](const std::string& player, const char* order) {
    const std::string path = Concat("/api/subscriptions/", player, "?orders=", order);
    return AskJson("GET", path)["anothers"].size() == 0;
  };
  pay("before");
  EXPECT_FALSE(has(ann, "before"));
  LoginAndLoad(guest, "ann@example.com");
  const auto buyers = [&](const char* device) {
    return AskJson("PUT", "/api/users/" + ann, On(device).Set("user", Json()))["buyers"];
  };
  EXPECT_EQ(buyers("tablet"), Json().Add(guest)) << "what its store reports late, too";
  EXPECT_EQ(buyers("phone"), Json::EmptyArray()) << "whoever has the id is that player";
  Pass(100);
  pay("late");
  Pass(100);
  // This save marks the end of what goes to ann. The order "late" came before it and is hers too;
  // "anothers" comes after it and stays with the guest, who keeps all three.
  Update(guest, "{}");
  EXPECT_EQ(buyers("tablet"), Json::EmptyArray()) << "somebody plays on there";
  Pass(100);
  pay("anothers");
  for (const auto& [order, isHers] :
       {std::pair("before", true), {"late", true}, {"anothers", false}}) {
    EXPECT_EQ(has(ann, order), isHers) << order;
    EXPECT_TRUE(has(guest, order)) << order;
  }
}

TEST_F(ImportsTest, WhatAGuestHasPaidForGoesAlongOnce) {
  const std::string ann = Player("phone", 50), guest = Player("tablet", 60);
  Login(ann, "ann@example.com");
  EXPECT_FALSE(LoginAndLoad(guest, "ann@example.com")["purchases_went_along"].Bool());
  // Ann signs out on the guest's device, so the copy is offered the guest's level 60 there. What
  // was bought in it had gone to ann's game already, and the answer must say so when it is loaded
  // again.
  devices_[ann] = "tablet";
  const Json back = LoginAndLoad(SignOut(ann), "bob@example.com");
  EXPECT_EQ(back["user"]["id"].Text(), guest);
  EXPECT_TRUE(back["purchases_went_along"].Bool());
}

TEST_F(ImportsTest, WhoGoesBackToHisOwnGameTakesNothingFromTheOneThatHadAnAccount) {
  const std::string ann = Player("phone", 50), guest = Player("tablet", 60);
  Login(ann, "ann@example.com");
  EXPECT_FALSE(LoginAndLoad(guest, "ann@example.com")["keeps_purchases"].Bool());
  // Here the device goes back by signing in, without a sign-out. The guest's game on the tablet is
  // further than ann's, so it is offered and takes over the account, as the last line shows.
  Login(ann, "ann@example.com", "tablet");
  for (const char* answer : {"lost", "heard"})
    EXPECT_TRUE(Decide(ann, 1, "tablet")["keeps_purchases"].Bool()) << answer;
  EXPECT_EQ(SignedInAs(guest, "ann@example.com"), Json());
}

TEST_F(ImportsTest, NobodyIsInvitedByHimself) {
  const std::string ann = Player("phone", 50);
  Login(ann, "ann@example.com");
  const std::string copy = SignOut(ann);
  const auto invites = [this](const std::string& inviter, const std::string& player) {
    const Json profile =
        AskJson("POST", "/api/word/profiles", Json().Set("id", inviter))["profile"];
    const Json code = Json().Set("id", player).Set("amb_code", profile["m_id"]);
    return AskJson("POST", "/api/recruits", code)["success"].Bool();
  };
  // The first round is without an account and the second with one of the copy's own. An account
  // doesn't make the copy a stranger to ann, in either direction.
  for (const char* address : {"", "bob@example.com"}) {
    if (*address) Login(copy, address);
    EXPECT_FALSE(invites(ann, copy)) << address;
    EXPECT_FALSE(invites(copy, ann)) << address;
  }
  // The copy can invite somebody else, so the refusals above are not due to a bad code.
  EXPECT_TRUE(invites(copy, Player("tablet", 1)));
}

// The award waits on the server while the import answers without it, and the first save afterwards
// brings it exactly once in the list.
TEST_F(ImportsTest, AwardsComeWithTheNextSynchronisation) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  AskJson("POST", "/local/users/" + phone,
          Parse(R"({"awards": [{"kind": "credits", "amount": 100}]})"));
  Login(phone, "ann@example.com");
  const Json imported = LoginAndLoad(tablet, "ann@example.com");
  ASSERT_EQ(imported["status"].Text(), "imported");
  EXPECT_FALSE(imported["user"].Has("awards")) << "before the save is there that knows them";
  EXPECT_EQ(Update(phone, "{}")["user"]["awards"].size(), 1u);
}

TEST_F(ImportsTest, ARecordThatCannotBeRightReplacesNobody) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Login(phone, "ann@example.com");
  // The largest level that fits into 32 bits. The import has to fail as a whole, and the tablet's
  // record stays on level 3.
  AskJson("POST", "/local/users/" + phone, Parse(R"({"level": 2147483647})"));
  EXPECT_FALSE(LoginAndLoad(tablet, "ann@example.com")["success"].Bool());
  EXPECT_EQ(AskJson("GET", "/local/users/" + tablet)["level"].Int(), 3);
}

TEST_F(ImportsTest, OffersTheTestPlayers) {
  const std::string phone = Player("phone", 2);
  EXPECT_EQ(Login(phone, "marta@example.com")["progression"]["level"].Int(), 120);
  EXPECT_EQ(Decide(phone, 1)["user"]["credits"].Int(), 5);
}

// ---- proofs ----

TEST_F(ImportsTest, OnlyWhoConfirmedAnAddressGetsItsProgress) {
  // The choice is tried after each stage short of a proof: without a login, with an address that
  // wasn't confirmed, and after wrong codes.
  const std::string thief = Player("thief", 2), marta = "marta@example.com";
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  Import("POST", thief, "login", Json().Set("email", marta));
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  for (const char* const code : {"", "00000"})
    EXPECT_FALSE(Verify(thief, marta, code)["success"].Bool());
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  const Json nobody = Import("POST", "nobody", "login", Json().Set("email", "a@b.de"), "phone");
  EXPECT_FALSE(nobody["success"].Bool());
}

TEST_F(ImportsTest, AnAddressIsNoAppleAccount) {
  Login(Player("phone", 50), "ann@example.com");
  for (const char* address : {"ann@example.com", "marta@example.com"}) {
    const std::string thief = Player(Concat("thief of ", address), 2);
    // The text of an address is sent as an Apple id, which needs no code here. If both kinds of
    // account shared their keys, this would open the progress of ann or marta.
    const Json answer = Import("POST", thief, "login", Json().Set("apple_user_id", address));
    EXPECT_EQ(answer["status"].Text(), "new_user");
    EXPECT_FALSE(Decide(thief, 1)["user"].Has("level")) << "nobody's progress";
  }
  EXPECT_EQ(Login(Player("tablet", 1), "ann@example.com")["progression"]["level"].Int(), 50);
}

TEST_F(ImportsTest, CodesCannotBeGuessedThrough) {
  const std::string thief = Player("thief", 2), marta = "marta@example.com";
  const auto newCode = [&] {
    Import("POST", thief, "login", Json().Set("email", marta));
    return LastCode();
  };
  const std::string first = newCode();
  // Four wrong codes cost nothing and the fifth brings a wait of 15 minutes. During it the right
  // code and a new login are refused as well, also for another id on the same device.
  for (int guess = 0; guess < 5; ++guess)
    EXPECT_EQ(Verify(thief, marta, ToText(guess))["wait"].Int(), guess < 4 ? 0 : 15) << "minutes";
  EXPECT_FALSE(Verify(thief, marta, first)["success"].Bool());
  EXPECT_EQ(Import("POST", thief, "login", Json().Set("email", marta))["wait"].Int(), 15);
  devices_["another"] = "thief";
  EXPECT_FALSE(Verify("another", marta, first)["success"].Bool()) << "nor under another name";

  // The lock is on the guessing device and not on the address, so the owner can still sign in from
  // her tablet.
  const std::string owner = Player("tablet", 2);
  EXPECT_TRUE(Login(owner, marta)["success"].Bool()) << "whoever else guesses";

  // 1000 seconds are more than the 15 minutes, which are 900. After that a single typo does no
  // harm again.
  Pass(1000);
  const std::string later = newCode();
  Verify(thief, marta, "typo");
  EXPECT_TRUE(Verify(thief, marta, later)["success"].Bool());
}

TEST_F(ImportsTest, ManyWhoGuessTogetherLockNobodyOut) {
  const std::string ann = "ann@example.com", phone = Player("phone", 50);
  Login(phone, ann);
  std::string thief;
  // Ten devices with five guesses each, since a device that has used up its five would only be
  // told to wait.
  for (int guesses = 0; guesses < 50; ++guesses) {
    if (guesses % 5 == 0) {
      thief = Player(Concat("thief ", guesses), 1);
      Import("POST", thief, "login", Json().Set("email", ann));
    }
    Verify(thief, ann, "wrong");
  }
  EXPECT_TRUE(Login(phone, ann)["verified"].Bool()) << "on the owner's device";

  // After so many guesses a device new to this account needs two right codes in a row. The wrong
  // one between them starts the count anew, so the next right code is a first one again and the
  // one after it confirms.
  const std::string tablet = Player("tablet", 3);
  const Json first = Login(tablet, ann);
  EXPECT_EQ(first["status"].Text(), "email_confirmation") << "one right code can be luck";
  EXPECT_FALSE(Decide(tablet, 1)["success"].Bool());
  Verify(tablet, ann, "wrong");
  EXPECT_FALSE(Verify(tablet, ann, LastCode())["verified"].Bool()) << "not in a row";
  EXPECT_TRUE(Verify(tablet, ann, LastCode())["verified"].Bool());
  EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), phone);
}
