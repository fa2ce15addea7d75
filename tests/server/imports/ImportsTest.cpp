// Two devices of one person: the second one goes on with the progress of the first.

#include "tests/server/ServerTest.h"

class ImportsTest : public ServerTest {
 protected:
  ImportsTest() {
    Files::Write(folder_ + "/settings/players.json",
                 R"({"marta@example.com": {"support": "M-1", "level": 120, "credits": 5}})");
  }
  std::string Player(const std::string& device, int level) {
    const std::string id = Register(device);
    devices_[id] = device;
    Update(id, Format(R"({"credits": "7.5", "level": "{0}"})", level));
    return id;
  }
  Json Import(const std::string& method, const std::string& player, const std::string& step,
              const Json& body = {}) {
    const Json answer = AskJson(method, Concat("/api/imports/", player, "/", step), body);
    if (answer.Has("progression"))
      shown_[player + body["login"].Text()] = answer["progression"]["player"];
    return answer;
  }
  // On his first device, or on another one.
  static std::string LoginOn(const std::string& device) {
    return device.empty() ? "" : "on-" + device;
  }
  Json Verify(const std::string& player, const std::string& address, const std::string& code,
              const std::string& device = {}) {
    return Import("PUT", player, "verification",
                  Json().Set("email", address).Set("code", code).Set("login", LoginOn(device)));
  }
  std::string LastCode() {
    const Json mails = AskJson("GET", "/local/mails");
    return mails[mails.size() - 1]["code"].Text();
  }
  Json Login(const std::string& player, const std::string& address,
             const std::string& device = {}) {
    login_[player] = LoginOn(device);
    const Json answer =
        Import("POST", player, "login", Json().Set("email", address).Set("login", login_[player]));
    EXPECT_EQ(answer["status"].Text(), "email_confirmation");
    return Verify(player, address, LastCode(), device);
  }
  // For the login there, or for the last one.
  Json Decide(const std::string& player, int import, const std::string& device = {}) {
    const std::string login = device.empty() ? login_[player] : "on-" + device;
    return Import("PUT", player, "login",
                  Json()
                      .Set("import", import)
                      .Set("shown", shown_[player + login])
                      .Set("login", login)
                      .Set("device", device.empty() ? devices_[player] : device));
  }
  // He signs in on the tablet, too, and taps KEEP THIS GAME there. The phone lies in a drawer.
  void GiveUpThePhones(const std::string& phone, const std::string& tablet,
                       const std::string& address = "ann@example.com") {
    for (const std::string& player : {phone, tablet}) Login(player, address);
    Decide(tablet, 0);
    AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
  }
  // What a game hears that believes to be signed in with that address.
  Json SignedInAs(const std::string& player, const std::string& address) {
    const Json user = Json().Set("email", address).Set("verified_email", "True");
    return AskJson("PUT", "/api/users/" + player,
                   Json().Set("user", user).Set("device", devices_[player]))["signed_in_as"];
  }

 private:
  std::map<std::string, std::string> devices_;  // of each player, the first one
  std::map<std::string, std::string> login_;    // of each player, the name of the last one
  std::map<std::string, Json> shown_;           // by player and login
};

TEST_F(ImportsTest, TheSecondDeviceGoesOnWithTheProgressOfTheFirst) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  const Json first = Login(phone, "ann@example.com");
  EXPECT_EQ(first["status"].Text(), "new_user");
  EXPECT_TRUE(first["verified"].Bool());

  const Json second = Login(tablet, "Ann@example.com");
  ASSERT_EQ(second["status"].Text(), "progression");
  EXPECT_EQ(second["progression"]["level"].Int(), 50);
  EXPECT_EQ(second["progression"]["coins"].Text(), "7.5");
  EXPECT_GT(second["progression"]["last_played"].Long(), 0);
  const Json imported = Decide(tablet, 1);
  EXPECT_EQ(imported["status"].Text(), "imported");
  EXPECT_EQ(imported["user"]["id"].Text(), phone) << "with all that is kept under that id";
  EXPECT_EQ(imported["user"]["level"].Int(), 50);
  EXPECT_EQ(Login(phone, "ann@example.com")["status"].Text(), "new_user");
}

TEST_F(ImportsTest, WhoHasSignedOutIsOut) {
  const std::string ann = Player("phone", 50);
  Login(ann, "ann@example.com", "phone");
  Import("DELETE", ann, "login");
  const Json offer = Login(ann, "carl@example.com", "phone");
  ASSERT_EQ(offer["status"].Text(), "progression");
  EXPECT_TRUE(offer["progression"]["is_new"].Bool());
  EXPECT_TRUE(Decide(ann, 1)["begins_anew"].Bool());
  const std::string carl = Register("phone");
  EXPECT_NE(carl, ann);
  Update(carl, R"({"level": 2})");
  const std::string tablet = Player("tablet", 1);
  EXPECT_EQ(Login(tablet, "carl@example.com")["progression"]["level"].Int(), 2);
  EXPECT_EQ(Login(tablet, "ann@example.com")["progression"]["level"].Int(), 50);

  Login(ann, "dora@example.com", "phone");
  EXPECT_EQ(Decide(ann, 0)["status"].Text(), "new_user") << "or both play it";
  EXPECT_EQ(SignedInAs(ann, "ann@example.com"), Json());
  EXPECT_EQ(SignedInAs(ann, "dora@example.com"), Json());
}

TEST_F(ImportsTest, WhoHasSignedOutIsOutWithEitherKindOfAccount) {
  const auto signIn = [&](const std::string& kind, const std::string& player,
                          const std::string& device) {
    const Json apple = Json().Set("apple_user_id", "apple of " + device).Set("device", device);
    return kind == "apple" ? Import("POST", player, "login", apple)
                           : Login(player, device + "@example.com", device);
  };
  for (const auto& [first, second] : {std::pair("apple", "email"), std::pair("email", "apple")}) {
    const std::string player = Player(first, 50);
    EXPECT_EQ(signIn(first, player, first)["status"].Text(), "new_user");
    Import("DELETE", player, "login");
    EXPECT_TRUE(signIn(second, player, first)["progression"]["shares"].Bool()) << second;
  }
}

TEST_F(ImportsTest, AnAnswerThatGotLostIsAskedForAgain) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Login(phone, "ann@example.com", "phone");
  Login(tablet, "ben@example.com", "tablet");
  Login(tablet, "ann@example.com", "tablet");
  for (const char* answer : {"lost", "heard"})
    EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), phone) << answer;
  EXPECT_EQ(SignedInAs(tablet, "ann@example.com"), Json("ben@example.com")) << "on his laptop";
}

TEST_F(ImportsTest, WhoHeardNoAnswerMayChooseOtherwise) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Login(phone, "ann@example.com", "phone");
  Login(tablet, "ann@example.com", "tablet");
  Decide(tablet, 0);
  EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), phone);
  EXPECT_EQ(Decide(tablet, 0)["given_up"].Has(phone), true);

  Login(tablet, "ben@example.com", "tablet");
  EXPECT_EQ(Decide(tablet, 0)["status"].Text(), "new_user") << "in which both play";
  EXPECT_TRUE(Decide(tablet, 1)["begins_anew"].Bool());
}

TEST_F(ImportsTest, WhoWasShownAGameThatItsOwnerHasGivenUpSinceChoosesAnew) {
  const std::string laptop = Player("laptop", 60), phone = Player("phone", 40),
                    tablet = Player("tablet", 50);
  Login(laptop, "ann@example.com");
  Login(phone, "ann@example.com");
  std::string shown = Login(tablet, "ann@example.com")["progression"]["player"].Text();
  EXPECT_EQ(shown, laptop);
  Decide(phone, 0);
  const auto choose = [&](int import) {
    return Import("PUT", tablet, "login", Json().Set("import", import).Set("shown", shown));
  };
  for (const int import : {0, 1}) EXPECT_EQ(choose(import)["progression"]["level"].Int(), 40);
  shown = phone;
  for (const char* answer : {"lost", "heard"})
    EXPECT_EQ(choose(1)["user"]["id"].Text(), phone) << answer;
}

TEST_F(ImportsTest, WhoHeardNotThatHeBeginsAnewDoesSo) {
  const std::string ann = Player("phone", 50);
  Login(ann, "ann@example.com", "phone");
  Import("DELETE", ann, "login");
  Login(ann, "carl@example.com", "phone");
  for (const char* answer : {"lost", "heard"})
    EXPECT_TRUE(Decide(ann, 1)["begins_anew"].Bool()) << answer;
  Import("DELETE", ann, "login?login=on-phone");
  Login(ann, "carl@example.com", "phone");
  EXPECT_TRUE(Decide(ann, 1)["begins_anew"].Bool())
      << "nobody has played the game that waits there";

  Login(ann, "dora@example.com", "phone");
  const std::string tablet = Player("tablet", 3);
  Login(tablet, "ann@example.com");
  Decide(tablet, 0);
  const Json begun = Decide(ann, 1);
  EXPECT_TRUE(begun["begins_anew"].Bool()) << "nobody's game by now";
  EXPECT_EQ(begun["keeps_purchases"], Json(false)) << "as he can't come back for them";

  const std::string laptop = Player("laptop", 50);
  Login(laptop, "eve@example.com", "laptop");
  Login(laptop, "fay@example.com", "laptop");
  Decide(laptop, 0);  // he hears nothing of it
  Login(tablet, "eve@example.com");
  Decide(tablet, 0);
  EXPECT_TRUE(Decide(laptop, 1)["begins_anew"].Bool()) << "after all";
}

// Ann's phone and Carl's tablet play one game, and she leaves it to him.
TEST_F(ImportsTest, WhoWasShownAGameThatItsOwnerHasLeftSinceChoosesAnew) {
  const std::string ann = Player("phone", 50), guest = Player("laptop", 80),
                    other = Player("pad", 9);
  Login(ann, "ann@example.com", "phone");
  Login(ann, "carl@example.com", "phone");
  Decide(ann, 0);
  for (const std::string& player : {guest, other})
    EXPECT_EQ(Login(player, "carl@example.com")["progression"]["player"].Text(), ann);
  Decide(ann, 1);
  const Json offer = Decide(guest, 1)["progression"];
  EXPECT_TRUE(offer["is_new"].Bool());
  EXPECT_FALSE(offer["shares"].Bool());
  EXPECT_EQ(Decide(other, 0)["status"].Text(), "new_user") << "nothing else is to be had";
}

TEST_F(ImportsTest, WhileNoNewcomerIsAdmittedATestPlayerWaits) {
  const std::string phone = Player("phone", 50);
  Login(phone, "marta@example.com");
  for (int newcomer = 0; newcomer < 100; ++newcomer)
    Ask("POST", "/api/users", Json().Set("device", newcomer));
  const Json choice = Json().Set("import", 1);
  EXPECT_EQ(Ask("PUT", Concat("/api/imports/", phone, "/login"), choice).status, 503);
}

// Ann, Bob and Carl have an address each, the guest has none, and each has a phone and a ticket.
// "ann keeps bob" is on Ann's phone, with Bob's address.
class BuyersTest : public ImportsTest {
 protected:
  void Begin() {
    ++story_;
    for (const std::string name : {"ann", "bob", "carl", "guest"}) {
      games_[name] = played_[name] = Player(Here(name), 50);
      if (name != "guest") Login(games_[name], Here(name), Here(name));
      Do(name + " orders");
      Pay(name, name, name);
    }
  }
  // "ann orders, bob pays ann": a ticket in the game on Ann's phone, at the store of Bob's.
  void Do(const std::string& step) {
    const std::vector<std::string> words = Split(step, " ");
    std::string& player = played_[words[0]];
    if (words[1] == "orders") {
      ordered_[words[0]] = Update(player, "{}")["buyers"][size_t{0}];
      return;
    }
    if (words[1] == "pays") return Pay(words[0], words[2], "late");
    if (words[1] == "copies") {  // his phone was set up from the backup of hers
      for (const std::string& name : {words[2], words[0]})
        AskJson("PUT", "/api/users/" + played_[name],
                Json().Set("device", Here(words[2])).Set("device_mark", name).Set("user", Json()));
      return;
    }
    Login(player, Here(words[2]), Here(words[0]));
    const Json answer = Decide(player, words[1] == "loads" ? 1 : 0, Here(words[0]));
    EXPECT_TRUE(answer["success"].Bool()) << step;
    player = answer["user"]["id"].Text(player);
    AskJson("PUT", "/api/users/" + player,
            Json().Set("device", Here(words[0])).Set("user", Json()));
  }
  void Pay(const std::string& phone, const std::string& orderer, const std::string& order) {
    AskJson("POST", "/local/subscriptions",
            Parse(R"({"sku": "golden", "start_at": 1000})")
                .Set("player", ordered_[orderer])
                .Set("device", Here(phone))
                .Set("order", Here(order)));
  }
  // In whose games each of the tickets is: "ann+bob bob".
  std::string Owners(const std::string& orders) {
    std::vector<std::string> all;
    for (const std::string& order : Split(orders, " ")) {
      std::vector<std::string> owners;
      for (const auto& [name, id] : games_) {
        const Json state =
            AskJson("GET", Concat("/api/subscriptions/", id, "?orders=", Here(order)));
        if (state["anothers"].size() == 0) owners.push_back(name);
      }
      all.push_back(Join(owners, "+"));
    }
    return Join(all, " ");
  }
  // Whose orders are still his.
  std::string Before(const std::string& player) {
    const Json buyers = Update(games_[player], "{}")["buyers"];
    std::string names;
    for (const auto& [name, id] : games_)
      if (name != player && std::ranges::count(buyers, Json(id)))
        names += Concat(names.empty() ? "" : " ", name);
    return names;
  }

 private:
  std::string Here(const std::string& name) const { return Concat(name, story_); }

  int story_ = 0;
  std::map<std::string, std::string> games_, played_;
  std::map<std::string, Json> ordered_;
};

TEST_F(BuyersTest, WhatWasBoughtThereIsHisWhoHasTheAccount) {
  struct Story {
    std::string steps, owners, beforeAnn, beforeBob;
  };
  const Story stories[] = {
      // Whoever plays on, on the phone that pays for a ticket, has it as well.
      {"guest loads ann", "ann bob carl ann", "guest", ""},
      {"bob keeps ann", "ann+bob bob carl guest", "", "ann"},
      {"bob keeps ann, bob copies ann", "ann+bob bob carl guest", "", "ann"},
      {"bob keeps ann, bob loads ann", "ann bob carl guest", "", ""},
      {"bob keeps ann, ann keeps ann", "ann bob carl guest", "", ""},
      // What an account has brought goes on with it.
      {"guest loads ann, bob keeps ann", "ann+bob bob carl bob", "", "ann guest"},
      {"guest loads ann, bob keeps ann, ann keeps ann", "ann bob carl ann", "guest", ""},
      {"guest keeps ann, carl keeps ann, ann keeps ann", "ann bob carl ann+guest", "guest", ""},
      {"carl keeps ann, bob keeps ann", "ann+bob bob carl guest", "", "ann"},
      // What came before went with her address, and comes back with it.
      {"bob keeps ann, ann keeps dora", "ann+bob bob carl guest", "", "ann"},
      {"bob keeps ann, ann keeps dora, ann keeps ann", "ann bob carl guest", "", ""},
      {"bob keeps ann, ann keeps ann, ann keeps dora, bob keeps ann", "ann bob carl guest", "", ""},
  };
  for (const auto& [steps, owners, beforeAnn, beforeBob] : stories) {
    Begin();
    for (const std::string& step : Split(steps, ", ")) Do(step);
    EXPECT_EQ(Owners("ann bob carl guest"), owners) << steps;
    EXPECT_EQ(Before("ann"), beforeAnn) << steps;
    EXPECT_EQ(Before("bob"), beforeBob) << steps;
  }
}

TEST_F(BuyersTest, ATicketThatIsPaidLateIsHisToo) {
  const std::pair<std::string, std::string> stories[] = {
      {"guest loads ann, guest pays guest", "ann"},
      {"guest loads ann, bob keeps ann, guest pays guest", "bob"},
      {"guest loads ann, bob keeps ann, guest pays guest, ann keeps ann", "ann"},
      {"bob keeps ann, bob pays ann", "bob"},      // with her store account, on her new phone
      {"bob keeps ann, ann pays ann", "ann+bob"},  // while her child plays on with the old one
      {"bob keeps ann, ann loads carl, ann pays ann", "bob"},
      {"bob keeps ann, ann keeps dora, ann pays ann, ann loads bob", "bob"},
      // What the child has ordered goes with the child.
      {"bob keeps ann, ann orders, ann pays ann", "ann"},
      {"ann keeps bob, ann orders, ann pays ann, bob keeps bob", "ann"},
      {"bob keeps ann, ann orders, ann loads carl, ann pays ann", "carl"},
      {"bob keeps ann, ann orders, ann loads carl, bob loads carl, ann pays ann", "carl"},
      {"bob keeps ann, ann orders, ann loads carl, guest keeps carl, ann pays ann", "guest"},
  };
  for (const auto& [steps, owner] : stories) {
    Begin();
    for (const std::string& step : Split(steps, ", ")) {
      Do(step);
      Owners("late");  // they all ask at each time
    }
    EXPECT_EQ(Owners("late"), owner) << steps;
  }
}

TEST_F(ImportsTest, WhoHasGivenUpTheFurtherGameIsAskedAgain) {
  for (const bool playsOn : {false, true}) {
    const std::string address = Concat("ann", playsOn, "@example.com");
    const std::string phone = Player(Concat("phone", playsOn), 300),
                      tablet = Player(Concat("tablet", playsOn), 3);
    GiveUpThePhones(phone, tablet, address);
    if (playsOn) Update(phone, "{}");
    const Json again = Login(tablet, address);
    if (playsOn) {
      EXPECT_EQ(again["status"].Text(), "new_user") << "a child, on her old phone";
      continue;
    }
    EXPECT_EQ(again["progression"]["level"].Int(), 300);
    EXPECT_TRUE(Login(tablet, "bob@example.com")["progression"]["is_new"].Bool());
    Decide(tablet, 0);
    EXPECT_EQ(Login(tablet, "bob@example.com")["status"].Text(), "new_user") << "he shares it";
    Login(tablet, address);
    EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), phone);
    EXPECT_EQ(Login(phone, address)["status"].Text(), "new_user");
  }
}

TEST_F(ImportsTest, WhoComesBackToTheFurtherGameBringsWhatHeHasBoughtSince) {
  const std::string phone = Player("phone", 300), tablet = Player("tablet", 3);
  GiveUpThePhones(phone, tablet);
  Login(tablet, "ann@example.com");
  EXPECT_EQ(Decide(tablet, 1)["keeps_purchases"], Json(false));
}

TEST_F(ImportsTest, AGuestWhoHasLeftTheFurtherGameIsAskedAgain) {
  const std::string tablet = Player("tablet", 60), guest = Player("phone", 501),
                    begun = Player("new phone", 61);
  Login(tablet, "ann@example.com");
  for (const std::string& player : {guest, begun}) {
    Login(player, "ann@example.com");
    EXPECT_EQ(Decide(player, 1)["user"]["id"].Text(), tablet);
  }
  AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
  EXPECT_EQ(Login(tablet, "ann@example.com")["progression"]["level"].Int(), 501);
  EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), guest);
  EXPECT_EQ(Login(guest, "ann@example.com")["status"].Text(), "new_user");
}

TEST_F(ImportsTest, AfterTwoWrongTapsTheFurthestGameIsStillOffered) {
  for (const bool isOpenedMeanwhile : {false, true}) {
    const std::string address = Concat("ann", isOpenedMeanwhile, "@example.com");
    const auto player = [&](const char* device, int level) {
      return Player(Concat(device, isOpenedMeanwhile), level);
    };
    const std::string phone = player("phone", 501), tablet = player("tablet", 5),
                      laptop = player("laptop", 3);
    Login(phone, address);
    for (const std::string& wrong : {tablet, laptop}) {
      Login(wrong, address);
      Decide(wrong, 0);
    }
    AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
    EXPECT_EQ(Login(laptop, address)["progression"]["level"].Int(), 501);
    AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
    if (isOpenedMeanwhile) Update(phone, "{}");
    EXPECT_EQ(Decide(laptop, 1)["user"]["id"].Text(), phone) << "what he was shown he may have";
    EXPECT_EQ(Login(phone, address)["status"].Text(), "new_user");
  }
}

TEST_F(ImportsTest, OnTheSameLevelTheRichestGameIsMissed) {
  const auto has = [&](const std::string& player, int coins) {
    Update(player, Format(R"({"credits": "{0}", "level": 50})", coins));
  };
  struct Story {
    int phone, tablet, laptop, loads, later;
    std::string offered;
  };
  int number = 0;
  for (const Story& story : {
           Story{900, 500, 2000, 0, 2000, ""},
           Story{900, 500, 2000, 0, 7, ""},    // he has spent them
           Story{900, 500, 100, 0, 1000, ""},  // or has won some
           Story{900, 500, 100, 0, 100, "900"},
           Story{900, 1000, 100, 0, 100, "1000"},
           Story{5, 900, 2000, 1, 5, "2000"},
       }) {
    const std::string ann = Concat("ann", ++number, "@example.com");
    std::string game;
    for (const int coins : {story.phone, story.tablet, story.laptop}) {
      const std::string player = game = Player(Concat(ann, coins), 50);
      has(player, coins);
      if (Login(player, ann)["status"].Text() == "progression")
        game = Decide(player, story.loads)["user"]["id"].Text(player);
    }
    AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
    has(game, story.later);
    EXPECT_EQ(Login(game, ann)["progression"]["coins"].Text(), story.offered) << number;
  }
}

TEST_F(ImportsTest, HeIsToldWhoseTheTwoGamesAre) {
  const std::string phone = Player("phone", 501), tablet = Player("tablet", 5),
                    laptop = Player("laptop", 3);
  const auto told = [&](const std::string& player, const std::string& device) {
    const Json found = Login(player, "ann@example.com", device)["progression"];
    return std::tuple(found["level"].Int(), found["left"].Bool(), found["stays"].Bool(),
                      found["shares"].Bool());
  };
  Login(phone, "ann@example.com");
  Login(tablet, "bob@example.com", "tablet");
  EXPECT_EQ(told(tablet, "tablet"), std::tuple(501, false, false, true));
  Decide(tablet, 0);
  AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
  EXPECT_EQ(told(tablet, "tablet"), std::tuple(501, true, false, true));
  EXPECT_EQ(told(laptop, "laptop"), std::tuple(5, false, true, false));
}

TEST_F(ImportsTest, UntilHisSavesAreJoinedTheAccountLeadsToTheSameGame) {
  const std::string phone = Player("phone", 501), tablet = Player("tablet", 5);
  GiveUpThePhones(phone, tablet);
  const auto save = [](const char* name) {
    const char* copy = R"({"whole": {"player_level": 5, "player_client_created": 1}})";
    return Json().Set("save", Json().Set("name", name).Set("copy", copy));
  };
  AskJson("PUT", "/api/users/" + tablet, save("of another device"));
  Login(tablet, "ann@example.com");
  const Json loads = save("his").Set("import", 1).Set("shown", phone);
  EXPECT_TRUE(Import("PUT", tablet, "login", loads).Has("join_first"));
  EXPECT_EQ(SignedInAs(tablet, "ann@example.com"), Json());
}

TEST_F(ImportsTest, WhatWentToAnotherAccountIsNotGivenUpOnceMore) {
  const std::string phone = Player("phone", 40), tablet = Player("tablet", 50),
                    laptop = Player("laptop", 90), other = Player("other", 45);
  Login(phone, "ann@example.com");
  Login(phone, "bob@example.com");
  Decide(phone, 0);
  Login(tablet, "ann@example.com");
  Decide(tablet, 0);
  Login(laptop, "ann@example.com");
  Decide(laptop, 1);
  Login(other, "bob@example.com");
  EXPECT_TRUE(Decide(other, 0)["given_up"].Has(phone));
  AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
  EXPECT_EQ(Login(tablet, "ann@example.com")["progression"]["level"].Int(), 90);
  EXPECT_FALSE(Decide(tablet, 0)["given_up"].Has(phone));
}

TEST_F(ImportsTest, WhoeverPlaysOnInAGameThatWasGivenUpHearsOfIt) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Login(phone, "ann@example.com", "phone");
  EXPECT_EQ(SignedInAs(phone, "ann@example.com"), Json());
  Login(tablet, "ann@example.com", "tablet");
  for (const char* answer : {"lost", "heard"})
    EXPECT_EQ(Decide(tablet, 0)["given_up"].Has(phone), true) << answer;
  EXPECT_EQ(SignedInAs(phone, "ann@example.com"), Json(""));
  EXPECT_EQ(SignedInAs(tablet, "bob@example.com"), Json("ann@example.com"));
}

TEST_F(ImportsTest, WhoseGameKeepsAnotherAccountHearsThatThisOneLeadsElsewhere) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Import("POST", phone, "login", Json().Set("apple_user_id", "ann").Set("device", "phone"));
  Login(phone, "ann@example.com", "phone");
  EXPECT_EQ(Decide(phone, 0)["status"].Text(), "new_user");
  Login(tablet, "ann@example.com");
  EXPECT_EQ(Decide(tablet, 0)["status"].Text(), "new_user");
  EXPECT_EQ(SignedInAs(phone, "ann@example.com"), Json(""));
}

// Ann's phone and tablet play the same game.
TEST_F(ImportsTest, WhoSignsInOnOneDeviceChoosesForNoOther) {
  const std::string ann = Player("phone", 50), carl = Player("laptop", 30);
  Login(ann, "ann@example.com", "phone");
  Login(carl, "carl@example.com", "laptop");
  Login(ann, "carl@example.com", "tablet");
  Import("DELETE", ann, "login?login=on-phone");
  Login(ann, "bob@example.com", "phone");
  EXPECT_EQ(Decide(ann, 1, "tablet")["user"]["level"].Int(), 30);
  EXPECT_TRUE(Decide(ann, 1, "phone")["begins_anew"].Bool());
}

TEST_F(ImportsTest, ResultsOfHisChallengesFollowHimIntoTheOtherGame) {
  const std::string tablet = Player("tablet", 50), guest = Player("phone", 3);
  const auto results = [&](const std::string& player) {
    return AskJson("GET", "/api/challenges?user_id=" + player)["unrewarded_challenges"].size();
  };
  // He challenges that friend, who answers when it is called.
  const auto challenge = [&](const std::string& friendly) {
    const Json sent =
        AskJson("POST", "/api/challenges",
                Json().Set("user_id", guest).Set("level_data", "quiz").Set("score", 9));
    return [=, this] {
      AskJson("PUT", "/api/challenges/" + sent["unique_id"].Text(),
              Json().Set("user_id", friendly).Set("score", 1));
    };
  };
  const auto answerEarly = challenge(Register("friend")), answerLate = challenge(Register("other"));
  answerEarly();
  AskJson("POST", "/local/clock", Parse(R"({"pass": 10})"));
  Update(guest, "{}");
  EXPECT_EQ(results(guest), 1u);
  Login(tablet, "ann@example.com");
  Login(guest, "ann@example.com");
  Decide(guest, 1);
  EXPECT_EQ(results(tablet), 0u) << "he has heard of it";
  AskJson("POST", "/local/clock", Parse(R"({"pass": 10})"));
  answerLate();
  EXPECT_EQ(results(tablet), 1u);
}

TEST_F(ImportsTest, SupportsAwardsAndInvitedFriendsFollowHimIntoTheOtherGame) {
  const Json save = Parse(R"({"name": "1", "copy": "{\"whole\": {\"player_level\": 9,)"
                          R"( \"player_client_created\": 1}}"})");
  for (const int import : {0, 1}) {
    const std::string address = Concat("ann", import, "@example.com");
    const std::string phone = Player(Concat("phone", import), 50),
                      tablet = Player(Concat("tablet", import), 3),
                      friendly = Register(Concat("friend", import));
    const std::string& left = import == 1 ? tablet : phone;
    const std::string& goesOn = import == 1 ? phone : tablet;
    AskJson("POST", "/local/users/" + left,
            Parse(R"({"awards": [{"id": "had", "kind": "gems", "amount": 5},)"
                  R"( {"kind": "level", "amount": 99}, {"kind": "credits", "amount": 777}]})"));
    AskJson("PUT", "/api/users/" + left,
            Json().Set("save", save).Set("awards_received", Json().Add("had")));
    const Json profile = AskJson("POST", "/api/word/profiles", Json().Set("id", left))["profile"];
    AskJson("POST", "/api/recruits", Json().Set("id", friendly).Set("amb_code", profile["m_id"]));
    Login(phone, address);
    Login(tablet, address);
    Decide(tablet, import);
    const Json awards = Update(goesOn, "{}")["user"]["awards"];
    ASSERT_EQ(awards.size(), 2u) << import;
    EXPECT_EQ(awards[0]["id"].Text(), "had");
    EXPECT_EQ(awards[1]["amount"].Int(), 777);
    const Json invited = AskJson("POST", "/api/word/profiles", Json().Set("id", goesOn));
    EXPECT_EQ(invited["invites"].size(), 1u) << import;
  }
}

TEST_F(ImportsTest, AnAwardForAGameThatWasGivenUpGoesToWhoHasLeftIt) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Login(phone, "ann@example.com");
  Login(tablet, "ann@example.com");
  Decide(tablet, 1);
  const auto give = [&](int amount) {
    AskJson("POST", "/local/users/" + tablet,
            Json().Set("awards", Json().Add(Json().Set("kind", "credits").Set("amount", amount))));
  };
  give(777);
  EXPECT_EQ(Update(phone, "{}")["user"]["awards"][0]["amount"].Int(), 777);

  AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
  Update(tablet, "{}");  // somebody plays on there
  give(100);
  EXPECT_EQ(Update(tablet, "{}")["user"]["awards"][0]["amount"].Int(), 100);
  EXPECT_EQ(Update(phone, "{}")["user"]["awards"].size(), 1u);
}

TEST_F(ImportsTest, AwardsComeWithTheNextSynchronisation) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  AskJson("POST", "/local/users/" + phone,
          Parse(R"({"awards": [{"kind": "credits", "amount": 100}]})"));
  Login(phone, "ann@example.com");
  Login(tablet, "ann@example.com");
  const Json imported = Decide(tablet, 1);
  ASSERT_EQ(imported["status"].Text(), "imported");
  EXPECT_FALSE(imported["user"].Has("awards")) << "before the save is there that knows them";
  EXPECT_EQ(Update(phone, "{}")["user"]["awards"].size(), 1u);
}

TEST_F(ImportsTest, ARecordThatCannotBeRightReplacesNobody) {
  const std::string phone = Player("phone", 50), tablet = Player("tablet", 3);
  Login(phone, "ann@example.com");
  AskJson("POST", "/local/users/" + phone, Parse(R"({"level": 2147483647})"));
  Login(tablet, "ann@example.com");
  EXPECT_FALSE(Decide(tablet, 1)["success"].Bool());
  EXPECT_EQ(AskJson("GET", "/local/users/" + tablet)["level"].Int(), 3);
}

TEST_F(ImportsTest, OffersTheTestPlayers) {
  const std::string phone = Player("phone", 2);
  EXPECT_EQ(Login(phone, "marta@example.com")["progression"]["level"].Int(), 120);
  EXPECT_EQ(Decide(phone, 0)["status"].Text(), "new_user");
  EXPECT_EQ(Import("DELETE", phone, "login")["status"].Text(), "logout");
}

TEST_F(ImportsTest, OnlyWhoConfirmedAnAddressGetsItsProgress) {
  const std::string thief = Player("thief", 2), marta = "marta@example.com";
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  Import("POST", thief, "login", Json().Set("email", marta));
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  for (const char* const code : {"", "00000"})
    EXPECT_FALSE(Verify(thief, marta, code)["success"].Bool());
  EXPECT_FALSE(Decide(thief, 1)["success"].Bool());
  const Json nobody = Import("POST", "nobody", "login", Json().Set("email", "a@b.de"));
  EXPECT_FALSE(nobody["success"].Bool());
}

TEST_F(ImportsTest, AnAddressIsNoAppleAccount) {
  Login(Player("phone", 50), "ann@example.com");
  const std::string thief = Player("thief", 2);
  for (const char* address : {"ann@example.com", "marta@example.com"}) {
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
  for (int guess = 0; guess < 5; ++guess) Verify(thief, marta, ToText(guess));
  EXPECT_FALSE(Verify(thief, marta, first)["success"].Bool());
  EXPECT_FALSE(Verify(thief, marta, newCode())["success"].Bool()) << "nor by asking for more";

  const std::string owner = Player("tablet", 2);
  EXPECT_TRUE(Login(owner, marta)["success"].Bool()) << "whoever else guesses";

  AskJson("POST", "/local/clock", Parse(R"({"pass": 1000})"));
  const std::string later = newCode();
  Verify(thief, marta, "typo");
  EXPECT_TRUE(Verify(thief, marta, later)["success"].Bool());
}

TEST_F(ImportsTest, ManyWhoGuessTogetherLockNobodyOut) {
  const std::string ann = "ann@example.com", phone = Player("phone", 50);
  Login(phone, ann);
  std::string thief;
  for (int guesses = 0; guesses < 50; ++guesses) {
    if (guesses % 5 == 0) {
      thief = Register(Concat("thief ", guesses));
      Import("POST", thief, "login", Json().Set("email", ann));
    }
    Verify(thief, ann, "wrong");
  }
  EXPECT_TRUE(Login(phone, ann)["verified"].Bool()) << "on the owner's device";

  const std::string tablet = Player("tablet", 3);
  const Json first = Login(tablet, ann);
  EXPECT_EQ(first["status"].Text(), "email_confirmation") << "one right code can be luck";
  EXPECT_FALSE(Decide(tablet, 1)["success"].Bool());
  Verify(tablet, ann, "wrong");
  EXPECT_FALSE(Verify(tablet, ann, LastCode())["verified"].Bool()) << "not in a row";
  EXPECT_TRUE(Verify(tablet, ann, LastCode())["verified"].Bool());
  EXPECT_EQ(Decide(tablet, 1)["user"]["id"].Text(), phone);
}

TEST_F(ImportsTest, WhatWasBoughtStaysWithWhoCanSignInAgain) {
  Login(Player("phone", 50), "ann@example.com");
  const std::string tablet = Player("tablet", 3), laptop = Player("laptop", 4);
  Login(tablet, "ben@example.com");
  for (const std::string& player : {tablet, laptop}) {
    Login(player, "ann@example.com");
    EXPECT_EQ(Decide(player, 1)["keeps_purchases"], Json(player == tablet));
  }
}

TEST_F(ImportsTest, WhoLeavesHisAccountFindsItAsHeLeftIt) {
  const std::string phone = Player("phone", 50);
  Login(phone, "ann@example.com");
  const std::string tablet = Player("tablet", 3), pack = R"({"token": {"credits": 850}})";
  Login(tablet, "ben@example.com");
  Login(tablet, "ann@example.com");
  const Json copy = Json()
                        .Set("whole", Parse(R"({"player_level": 9, "player_client_created": 1})"))
                        .Set("texts", Json().Set("iap_receipts", pack));
  const Json save = Json().Set("name", "tablet 1").Set("copy", copy.Write());
  const Json ann =
      Import("PUT", tablet, "login", Json().Set("import", 1).Set("shown", phone).Set("save", save));
  EXPECT_TRUE(ann["keeps_purchases"].Bool());

  const std::string laptop = Player("laptop", 1);
  Login(laptop, "ben@example.com");
  EXPECT_EQ(Decide(laptop, 1)["save"]["copy"].Text(), copy.Write());
}
