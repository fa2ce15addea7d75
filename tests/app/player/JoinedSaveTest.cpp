// Two saves of one player become one: which one counts, and what comes along from the other.

#include "app/player/JoinedSave.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"

#include <gtest/gtest.h>

// As the features say, which are not here.
static const JoinedSetting books("player_library_books"), shelter("pwq_shelter_data"), room("room");
// No test uses these by name. Constructing them tells JoinedSave how to join their keys; the
// wallpaper is one member of "room", whose other members don't follow the choice.
static const Choice language("lastLanguageChange", "Language"),
    wallpaper("lastWallpaperChange", "room", {"wallpaper"});

// A misprint in a test's JSON is reported with its text, and the test goes on with an empty value.
static Json Parse(std::string_view text) {
  std::string error;
  const auto json = Json::Parse(text, &error);
  EXPECT_TRUE(json) << error << ": " << text;
  return json.value_or(Json());
}

// By kind of value; texts that hold JSON are written as such. What has an id is written in one
// here.
static Json Save(std::string_view whole, std::string_view texts = "{}",
                 std::string_view secrets = "{}") {
  // Turns readable JSON into the form of a save, in which each setting is a text of its own.
  const auto written = [](std::string_view values) {
    Json all = Json::EmptyObject();
    const Json read = Parse(values);
    // Texts stay as they are; an object such as {"a": 2} becomes the text of that JSON. The ids
    // are left out here, as they get keys of their own below.
    for (const auto& [key, value] : read.Members())
      if (key != "balances_by_id")
        all.Set(key, value.kind() == Json::Kind::Text ? value : Json(value.Write()));
    // The id "there" becomes the key "~had there" with the text [0,{"player_credits":500}]. The
    // first number is the time at which he had it, the same for all here.
    for (const auto& [id, amounts] : read["balances_by_id"].Members())
      all.Set(Concat(Ledger::kHad, id), Json().Add(0).Add(amounts).Write());
    return all;
  };
  // Both saves get the same player_id, so they count as one player's unless a test blanks it.
  return Json()
      .Set("whole", Parse(whole))
      .Set("texts", written(texts).Set("player_id", "ann"))
      .Set("secrets", written(secrets));
}

// As that device has it, where he was never told before. All that was added says by whom.
static Json Played(int level, std::string_view device, int deeds, std::string_view texts) {
  Json values = Parse(texts);
  for (const char* key : {"balances_by_device", "balances_by_id", "iap_receipts"}) {
    // Held apart from values, which the loop edits while it goes through the members.
    const Json all = values[key];
    for (const auto& [name, added] : all.Members())
      if (!added.Has("by"))
        values.Edit(key).Edit(name).Set(
            "by", Json().Add(key == std::string("balances_by_device") ? name : device).Add(0));
  }
  Json save = Save(Json().Set("player_level", level).Write(), values.Write());
  // Names this device as the only one that has done anything in this save. A test in which the
  // save came from another device has to replace deeds_by_device.
  save.Edit("texts")
      .Set("save_deeds_device", device)
      .Set("deeds_by_device", Json().Set(device, deeds).Write());
  return save;
}

// {device: {balance: amount}}
static Json Brought(const Json& joined) {
  Json brought = Parse(joined["texts"][JoinedSave::kBrought].Text());
  // Who made each note is dropped, so that tests can compare the amounts alone.
  for (const char* device : {"watch", "phone", "tablet"})
    if (brought.Has(device)) brought.Edit(device).Remove("by");
  return brought;
}

TEST(JoinedSaveTest, TheSaveInWhichMoreWasDoneCounts) {
  // The first difference decides, in this order: whether the level was set back, the level, the
  // deeds, the blows. So level 6 with 1 deed is ahead of level 5 with 900, and 8 deeds with no
  // blow are ahead of 7 with 9. If all are equal, the device decides: the other's save goes first
  // if it was last played on "b", but not if it is from "a" as well.
  const struct {
    const char *when, *own, *other, *device;
    bool isBehind;
  } cases[] = {
      {"a level more", R"({"player_level": 6, "save_deeds": 1})",
       R"({"player_level": 5, "save_deeds": 900})", "b", false},
      {"more was done in the level", R"({"player_level": 5, "save_deeds": 7})",
       R"({"player_level": 5, "save_deeds": 8})", "b", true},
      {"his level was set back", R"({"player_level": 2, "save_set_back": 1})",
       R"({"player_level": 5, "save_deeds": 7})", "b", false},
      {"more has befallen him", R"({"player_level": 5, "save_deeds": 7, "save_blows": 2})",
       R"({"player_level": 5, "save_deeds": 7, "save_blows": 3})", "b", true},
      {"he has done more than that", R"({"player_level": 5, "save_deeds": 8})",
       R"({"player_level": 5, "save_deeds": 7, "save_blows": 9})", "b", false},
      {"as much on both: who came first", R"({"player_level": 5})", R"({"player_level": 5})", "b",
       true},
      {"nothing since, but settings", R"({"player_level": 5})", R"({"player_level": 5})", "a",
       false},
  };
  for (const auto& [when, own, other, device, isBehind] : cases) {
    const Json here = Save(own, R"({"save_deeds_device": "a"})"),
               there = Save(other, Json().Set("save_deeds_device", device).Write());
    EXPECT_EQ(JoinedSave::IsBehind(here, there), isBehind) << when;
  }
  // A blank player_id marks someone who has just begun on this device. His level 9 stands, and the
  // word that only the other save has is taken along.
  Json newcomer = Save(R"({"player_level": 9})");
  newcomer.Edit("texts").Set("player_id", " ");
  const Json back = JoinedSave::Of(newcomer, Save(R"({"player_level": 3, "word": 1})"));
  EXPECT_EQ(back["whole"], Parse(R"({"player_level": 9, "word": 1})")) << "he began anew";
}

// In each, the first save counts. What doesn't change may be left out of `joined`.
TEST(JoinedSaveTest, WhatComesAlong) {
  // Only what this save has not heard of is added. In the first case that is 1000 - 320 = 680;
  // line a has count 2 there against 3 here and adds nothing. A line known in part adds the
  // difference, 150 - 100 = 50. The sum stops at 0, as with 100 - 150. Of the named prizes a|4|1
  // is new to a save whose line a has count 3 and brings 50, while a|3|1 is not.
  const struct {
    const char *what, *own, *other, *joined;
    // Set if credits are among the balances that he builds with. Then the -50 is left out and the
    // 30 is added, which makes 130 and not 80.
    bool builds = false;
  } cases[] = {
      {"gains and expenses of the other device",
       R"({"player_credits": "1000", "balances_by_device": {"a": {"player_credits": 100, "count": 3}}})",
       R"({"player_credits": "650", "balances_by_device": {"a": {"player_credits": 70, "count": 2},
           "b": {"player_credits": -320, "count": 9}}})",
       R"({"player_credits": "680", "balances_by_device": {"a": {"player_credits": 100, "count": 3},
           "b": {"player_credits": -320, "count": 9}}})"},
      {"only what is new of a line",
       R"({"player_credits": "1000", "balances_by_device": {"b": {"player_credits": 100, "count": 3}}})",
       R"({"player_credits": "650", "balances_by_device": {"b": {"player_credits": 150, "count": 4}}})",
       R"({"player_credits": "1050", "balances_by_device": {"b": {"player_credits": 150, "count": 4}}})"},
      {"never less than nothing", R"({"player_credits": "100"})",
       R"({"balances_by_device": {"b": {"player_credits": -150, "count": 1}}})",
       R"({"player_credits": "0",
           "balances_by_device": {"b": {"player_credits": -150, "count": 1}}})"},
      {"of what becomes buildings only gains", R"({"player_credits": "100"})",
       R"({"balances_by_device": {"b": {"player_credits": -50, "count": 1},
                                  "c": {"player_credits": 30, "count": 1}}})",
       R"({"player_credits": "130",
           "balances_by_device": {"b": {"player_credits": -50, "count": 1},
                                  "c": {"player_credits": 30, "count": 1}}})",
       true},
      {"the balance from before there were lines", R"({"player_credits": "100"})",
       R"({"player_credits": "5000"})", R"({"player_credits": "100"})"},
      {"a prize that was taken there, once",
       R"({"player_credits": "100", "balances_by_id": {"both": {"player_credits": 10}}})",
       R"({"balances_by_id": {"both": {"player_credits": 10}, "there": {"player_credits": 500}}})",
       R"({"player_credits": "600", "won_and_taken": ["there"],
           "balances_by_id": {"both": {"player_credits": 10}, "there": {"player_credits": 500}}})"},
      {"none that was had here so long ago that there is only a mark",
       R"({"player_credits": "100", "~marks e2": "e23456789abce244f187f696"})",
       R"({"balances_by_id": {"there": {"player_credits": 500}}})",
       R"({"player_credits": "100", "~marks e2": "e23456789abce244f187f696"})"},
      {"what has a name, unless this save has heard of it",
       R"({"player_credits": "100", "balances_by_device": {"a": {"count": 3}}})",
       R"({"balances_by_id": {"a|3|1": {"player_credits": 500}, "a|4|1": {"player_credits": 50}}})",
       R"({"player_credits": "150", "balances_by_device": {"a": {"count": 3}},
           "balances_by_id": {"a|4|1": {"player_credits": 50}}})"},
      {"purchases, to be given", R"({"iap_granted": ["1"], "iap_receipts": {"1": {"id": "x"}}})",
       R"({"iap_granted": ["1", "2", "0"], "iap_receipts": {"1": {"id": "x"}, "2": {"id": "y"}},
           "iap_came_along": {"3": {"id": "z"}}})",
       R"({"iap_granted": ["1", "2", "0"], "iap_receipts": {"1": {"id": "x"}},
           "iap_came_along": {"2": {"id": "y"}, "3": {"id": "z"}}})"},
      {"time without ads by its receipts", R"({"no_ads_end": "2027-01-05T12:00:00Z"})",
       R"({"no_ads_end": "2027-01-06T12:00:00Z", "iap_receipts": {"no ads 1": "a month"}})",
       R"({"no_ads_end": "2027-01-05T12:00:00Z", "iap_came_along": {"no ads 1": "a month"}})"},
      {"awards that nobody has taken",
       R"({"awards_received": ["1"], "awards_available": [{"id": "1"}, {"id": "link"}]})",
       R"({"awards_received": ["1", "2"], "awards_available": [{"id": "2"}, {"id": "link"}],
           "balances_by_id": {"award 1": {}}})",
       R"({"awards_received": ["1", "2"], "awards_available": [{"id": "link"}, {"id": "2"}],
           "won_and_taken": ["award 1"], "balances_by_id": {"award 1": {}}})"},
      {"books, each the fuller one", R"({"player_library_books": {"a": 2, "b": 1}})",
       R"({"player_library_books": {"b": 3, "c": 1}})",
       R"({"player_library_books": {"a": 2, "b": 3, "c": 1}})"},
      {"the animals of the shelter, by their type",
       R"({"pwq_shelter_data": [{"type": 3, "amount": 1}, {"type": 5, "amount": 4}]})",
       R"({"pwq_shelter_data": [{"type": 5, "amount": 2}, {"type": 3, "amount": 2},
                                {"type": 9, "amount": 1}]})",
       R"({"pwq_shelter_data": [{"type": 3, "amount": 2}, {"type": 5, "amount": 4},
                                {"type": 9, "amount": 1}]})"},
      {"what is half done stays as it stands here", R"({"puzzle": "ab"})", R"({"puzzle": "abc"})",
       R"({"puzzle": "ab"})"},
  };
  constexpr std::string_view kCoins[] = {"player_credits"};
  for (const auto& [what, own, other, joined, builds] : cases) {
    // The names passed along are the balances of which only gains are taken over.
    const JoinedSave::Names with = builds ? JoinedSave::Names(kCoins) : JoinedSave::Names();
    const Json here = Save(R"({"player_level": 2})", own),
               there = Save(R"({"player_level": 1})", other);
    const Json both = JoinedSave::Of(here, there, with);
    // The note of what each device has brought is left out of the expected saves; the tests
    // further down look at it.
    Json withoutNote = both;
    withoutNote.Edit("texts").Remove(JoinedSave::kBrought);
    EXPECT_EQ(withoutNote, Save(R"({"player_level": 2})", joined)) << what;
    // Both devices must reach the same save by themselves, whichever of the two they hold as their
    // own.
    EXPECT_EQ(JoinedSave::Of(there, here, with), both) << what << ", on the other device";
    // Joining again must add nothing. Saves meet many times, and without this each meeting would
    // pay the same gains once more.
    for (const Json& again : {here, there})
      EXPECT_EQ(JoinedSave::Of(both, again, with), both) << what;
  }
}

// An address that is verified belongs to a sign-in and stays on its device, even where the other
// save counts. One that isn't verified is just something he has told, and comes along.
TEST(JoinedSaveTest, EachDeviceIsSignedInForItself) {
  const Json out = Save(R"({"player_level": 2})",
                        R"({"player_email": "", "verified_email": "False"})"),
             in = Save(R"({"player_level": 1})",
                       R"({"player_email": "ann", "verified_email": "True"})");
  // The order matters here, unlike in most of these tests: the first save is the one on this
  // device.
  const auto email = [](const Json& own, const Json& other) {
    return JoinedSave::Of(own, other)["texts"]["player_email"].Text();
  };
  EXPECT_EQ(email(out, in), "");
  EXPECT_EQ(email(in, out), "ann");
  // With a blank player_id there is no sign-in state of his own to keep, so the address comes from
  // the other save.
  Json anew = out;
  anew.Edit("texts").Set("player_id", " ");
  EXPECT_EQ(email(anew, in), "ann");
  const Json noted = Save(R"({"player_level": 3})", R"({"player_email": "for news"})");
  EXPECT_EQ(email(out, noted), "for news") << "and signed in on neither";
  // The save that counts has an empty address, and still the one that he has given elsewhere is
  // not lost.
  const Json further = Save(R"({"player_level": 4})", R"({"player_email": ""})");
  EXPECT_EQ(email(further, noted), "for news") << "which he has given on one";
}

// Those of longest ago are put away first.
TEST(JoinedSaveTest, WhatComesAlongKeepsItsTime) {
  const auto save = [](int level, const char* texts) {
    return Save(Json().Set("player_level", level).Write(), texts);
  };
  // Each text is a time and what was had then. For b the times are 10 and 20, and only the later
  // one tells of the gems; the joined entry keeps the earlier time, 10, together with the 5 gems.
  const Json here = save(2, R"({"~had a": [30, {}], "~had b": [10, {}]})"),
             there = save(1, R"({"~had b": [20, {"player_gems": 5}], "~had c": [5, {}]})"),
             joined = JoinedSave::Of(here, there)["texts"];
  EXPECT_EQ(joined["~had a"].Text(), "[30,{}]");
  EXPECT_EQ(joined["~had b"].Text(), R"([10,{"player_gems":5}])");
  EXPECT_EQ(joined["~had c"].Text(), "[5,{}]");
}

// So it is in the copies that a server has of former builds.
TEST(JoinedSaveTest, ASaveMayHaveAllIdsInOneText) {
  Json there = Save(R"({"player_level": 1})");
  // In this form the ids and their amounts are one object, and the marks are one text without
  // anything between them. Here b is written before a on purpose, so that the order of the ids
  // can't pass for that of the alphabet.
  there.Edit("texts")
      .Set("balances_by_id", R"({"b": {"player_credits": 5}, "a": {"player_credits": 2}})")
      .Set("marks_of_ids", Ledger::MarkOf("c") + Ledger::MarkOf("d"));
  const Json here = Save(R"({"player_level": 2})", R"({"player_credits": "100"})"),
             joined = JoinedSave::Of(here, there)["texts"];
  // Both prizes are new to the save that counts: 100 + 5 + 2 = 107. They have moved to keys of
  // their own by then.
  EXPECT_EQ(joined["player_credits"].Int(), 107);
  // The texts begin with the time, so the smaller one is the earlier: b, which was written first.
  EXPECT_LT(joined["~had b"].Text(), joined["~had a"].Text()) << "and in that order";
  // Now the old form is on the side that is ahead. Its mark of d is enough to know that d was had,
  // so only e comes as new.
  const Json ahead = JoinedSave::Of(there, Save("{}", R"({"balances_by_id": {"d": {}, "e": {}}})"));
  EXPECT_TRUE(ahead["texts"].Has("~had e"));
  EXPECT_FALSE(ahead["texts"].Has("~had d")) << "he had it long ago";
}

TEST(JoinedSaveTest, TheGameSpeaksTheLanguageThatHeHasChosenLast) {
  // The language is kept among the texts and the time of its choice among the secrets, so the two
  // have to be brought together when saves are joined.
  const auto save = [](int level, const char* language, const char* day) {
    return Save(Format(R"({"player_level": {0}})", level), Json().Set("Language", language).Write(),
                Json().Set("lastLanguageChange", Concat("2027-03-0", day, "T09:00:00Z")).Write());
  };
  // The first save is furthest but has no time of a choice. Its "en" therefore gives way to any
  // language that was chosen, even on a device that is behind.
  const Json never = Save(R"({"player_level": 3})", R"({"Language": "en"})"),
             german = save(2, "de", "1"), french = save(1, "fr", "2");
  // French was chosen a day after German and wins, though its save has level 1 against 2.
  EXPECT_EQ(JoinedSave::Of(german, french)["texts"]["Language"].Text(), "fr");
  EXPECT_EQ(JoinedSave::Of(french, german)["texts"]["Language"].Text(), "fr");
  const Json joined = JoinedSave::Of(never, german);
  EXPECT_EQ(joined["texts"]["Language"].Text(), "de");
  // The time of the choice must have come along with the language, or joining with the save that
  // has none could turn it back.
  EXPECT_EQ(JoinedSave::Of(joined, never), joined);
}

TEST(JoinedSaveTest, WhatHeHasChosenMayBeAPartOfASetting) {
  // Without a second there is no time of a choice at all, which is not the same as an early one.
  // The time is written in another form here than in the test of languages, and has to be
  // understood too.
  const auto save = [](int level, std::string_view room, const char* second) {
    return Save(
        Format(R"({"player_level": {0}})", level), Json().Set("room", room).Write(),
        second ? Format(R"({"lastWallpaperChange": "03/01/2027 09:00:0{0}"})", second) : "{}");
  };
  constexpr std::string_view kRed = R"({"wallpaper":2,"chairs":1})",
                             kBlue = R"({"wallpaper":9,"chairs":3})";
  // The later choice wins, whichever save it is in; at the same second, or with no time on either
  // side, the save that is ahead keeps its own, 2. The chairs are 3 in every case: they are joined
  // as the rest of the room is, by the higher number, and don't follow the wallpaper.
  const struct {
    const char *ahead, *behind;
    int wallpaper;
  } cases[] = {{"1", "2", 9},     {"2", "1", 2},     {"1", "1", 2},
               {"1", nullptr, 2}, {nullptr, "1", 9}, {nullptr, nullptr, 2}};
  for (const auto& [ahead, behind, wallpaper] : cases)
    EXPECT_EQ(JoinedSave::Of(save(2, kRed, ahead), save(1, kBlue, behind))["texts"]["room"].Text(),
              Format(R"({"wallpaper":{0},"chairs":3})", wallpaper));
}

TEST(JoinedSaveTest, NameAndPictureAreEachAsTheyWereChangedLast) {
  // The name is kept among the texts and the picture in the whole save, so both places are
  // covered.
  const auto save = [](int level, const char* name, int picture, std::string_view changes) {
    return Save(Format(R"({"player_level": {0}, "player_profile_avatar_id": {1}})", level, picture),
                Json().Set("player_profile_name", name).Write(), changes);
  };
  // The name was changed at half a second past nine, and renamed is half a second later. If
  // fractions were rounded up, the two would be equal and the name of the save that is ahead would
  // stay.
  const char *const never = "{}", *const yesterday = R"({"lastNameChange": "2027-03-01T09:00:00.5Z",
                                           "lastAvatarChange": "2027-03-01T09:00:00Z"})",
                    *const renamed = R"({"lastNameChange": "2027-03-01T09:00:01Z"})",
                    *const newPicture = R"({"lastAvatarChange": "2027-03-02T09:00:00Z"})";
  // Name and picture are decided apart. With yesterday ahead and renamed behind, the name is the
  // newer "Bea", but the picture stays 1, since the other save has no change of it. The other way
  // round it is "Ann" with picture 2.
  const struct {
    const char *ahead, *behind, *name;
    int picture;
  } cases[] = {
      {never, never, "Ann", 1},        {yesterday, never, "Ann", 1},
      {never, yesterday, "Bea", 2},    {yesterday, yesterday, "Ann", 1},
      {yesterday, renamed, "Bea", 1},  {renamed, yesterday, "Ann", 2},
      {renamed, newPicture, "Ann", 2},
  };
  for (const auto& [ahead, behind, name, picture] : cases) {
    const Json own = save(2, "Ann", 1, ahead), other = save(1, "Bea", 2, behind),
               both = JoinedSave::Of(own, other);
    EXPECT_EQ(both["texts"]["player_profile_name"].Text(), name) << ahead << behind;
    EXPECT_EQ(both["whole"]["player_profile_avatar_id"].Int(), picture) << ahead << behind;
    // The result has to carry the times too, so that neither the order nor another meeting changes
    // it.
    EXPECT_EQ(JoinedSave::Of(other, own), both);
    EXPECT_EQ(JoinedSave::Of(both, other), both);
  }
}

TEST(JoinedSaveTest, PrizesAndOrdersThatWaitComeAlong) {
  // This save has had what order 1 brought. That order is still open in the other save and must
  // not come back as an open one.
  const char *const settled = R"({"balances_by_id": {"order 1": {}}})", *const none = "{}";
  const Json here = Save(R"({"player_level": 2})", settled, R"({"orders_open": [{"id": "2"}],
      "won_and_not_taken": [{"id": "chest", "name": ""}, {"id": "run 7", "once": "run 7"}]})"),
             there =
                 Save(R"({"player_level": 1})", none, R"({"orders_open": [{"id": "1"}, {"id": "3"}],
      "won_and_not_taken": [{"id": "chest", "name": ""}, {"id": "run 7", "once": "run 7"},
                            {"id": "run 8", "once": "run 8", "offered_until": 99},
                            {"id": "race", "once": "race", "offered_until": 99, "open_until": 66},
                            {"id": "chest", "name": "won 1"}, {"id": "gift", "name": "won 2"}]})");
  const Json both = JoinedSave::Of(here, there);
  // Order 3 is unknown here and joins 2; order 1 is settled and is dropped.
  EXPECT_EQ(Parse(both["secrets"]["orders_open"].Text()), Parse(R"([{"id": "2"}, {"id": "3"}])"));
  // A chest without a name can't be told from the one that waits here, so it stays single, and so
  // does run 7 by its "once". The others come along. An offer gets an id that ends in "left" and a
  // new end: 66 for the race, which is its open_until, and 0 for run 8, which has none. The named
  // chest gets another id as well, because "chest" is in use here, while the gift keeps its own.
  EXPECT_EQ(Parse(both["secrets"]["won_and_not_taken"].Text()),
            Parse(R"([{"id": "chest", "name": ""}, {"id": "run 7", "once": "run 7"},
                      {"id": "run 8 left", "once": "run 8", "offered_until": 0},
                      {"id": "race left", "once": "race", "offered_until": 66, "open_until": 66},
                      {"id": "won 1 left", "name": "won 1", "offered_until": 0},
                      {"id": "gift", "name": "won 2"}])"));
  // The new ids must not hide that these prizes have come along already.
  EXPECT_EQ(JoinedSave::Of(both, there), both);
}

// He has won it on the phone, whose line tells who has heard of it, and takes it on the tablet.
TEST(JoinedSaveTest, APrizeWithANameIsHadOnceHoweverLateTheSavesMeet) {
  // The name begins with the device and a count of its line. The phone's line below is at 5, so
  // that save has heard of prize 3.
  const char *const waits = R"({"won_and_not_taken": [{"id": "chest", "name": "phone|3|1"}]})",
                    *const none = R"({"won_and_not_taken": []})",
                    *const had = R"({"balances_by_id": {"phone|3|1": {"player_credits": 50}}})";
  // The phone is further and its save counts in each case. The cases differ only in whether the
  // prize still waits there and in what the tablet knows of it.
  const auto joinedCoins = [](std::string_view phoneWaits, const Json& tablet) {
    const Json phone = Save(
        R"({"player_level": 2})",
        R"({"player_credits": "100", "balances_by_device": {"phone": {"count": 5}}})", phoneWaits);
    const Json both = JoinedSave::Of(phone, tablet);
    // In none of the cases may the prize still wait after the join, or it could be taken twice.
    EXPECT_EQ(both["secrets"]["won_and_not_taken"].Text(), "[]");
    return both["texts"]["player_credits"].Int();
  };
  const Json tookIt = Save(R"({"player_level": 1})", had, none),
             hasIt = Save(R"({"player_level": 1})", "{}", waits);
  // It waits on the phone, so it was not had there; the tablet has taken it, and its 50 are added:
  // 100 + 50 = 150.
  EXPECT_EQ(joinedCoins(waits, tookIt), 150);
  // The phone has heard of the prize and it no longer waits there, so it was had and is already in
  // the 100. The tablet's 50 must not be added again.
  EXPECT_EQ(joinedCoins(none, tookIt), 100) << "he has had it on the phone, years ago";
  // The tablet still lets it wait, but for the same reason it is dropped without paying.
  EXPECT_EQ(joinedCoins(none, hasIt), 100);
}

// In a contest he got further on the phone than on the tablet. Whichever save counts, and whether
// he takes the prize before they meet or after, he wins what it is worth on the phone, once.
TEST(JoinedSaveTest, AContestPaysWhatIsWonWhereHeGotFurther) {
  // A save in which the contest's prize either waits, with its things, or was had, with its entry
  // among the ids. Both go by the same "run result", which is how they are known as one prize.
  const auto save = [](int level, const char* device, const char* coins, const char* things,
                       const char* ids = "{}") {
    Json save =
        Played(level, device, 5,
               Json().Set("player_credits", coins).Set("balances_by_id", Parse(ids)).Write());
    const Json prize = Json().Set("id", "run").Set("once", "run result").Set("offered_until", 99);
    save.Edit("secrets").Set(
        "won_and_not_taken",
        *things ? Json().Add(Json(prize).Set("things", Parse(things))).Write() : "[]");
    return save;
  };
  // The little prize is worth more gems when had, 7 against 5, so the two can't be ranked by a
  // single balance.
  constexpr const char *kLittle = R"([["credits", "50"]])",
                       *kMuch = R"([["credits", "500"], ["gems_won", "5"]])",
                       *kHadLittle = R"({"run result": {"player_credits": 50, "player_gems": 7}})",
                       *kHadMuch = R"({"run result": {"player_credits": 500, "player_gems": 5}})";
  // The credits that he can still collect from the prizes that wait.
  const auto waiting = [](const Json& save) {
    Decimal coins;
    for (const Json& prize : Parse(save["secrets"]["won_and_not_taken"].Text()))
      for (const Json& thing : prize["things"])
        if (thing[size_t{0}].Text() == "credits") coins += thing[size_t{1}].Decimal();
    return coins.ToInt();
  };
  // Without the prize he has 10 credits on either device, so the total to reach is 10 + 500 = 510.
  const Json phone = save(2, "phone", "10", kMuch),
             tookMuch = save(2, "phone", "510", "", kHadMuch);
  // The phone has level 2. So the tablet's save is behind with level 1 and counts with level 3,
  // though it is passed second in both.
  for (const int level : {1, 3}) {
    const Json tablet = save(level, "tablet", "10", kLittle),
               tookLittle = save(level, "tablet", "60", "", kHadLittle);
    const struct {
      const Json &tablet, &phone;
      // If he took the 50 on the tablet, he has 60 and the prize is still worth 500 - 50 = 450. If
      // he took the 500 on the phone, nothing waits. What he is told of depends on which save
      // counts: with the tablet ahead at 60, the phone brings the missing 450.
      int coins, waits, brought;  // what he is told on the device that is behind
    } cases[] = {
        {tablet, phone, 10, 500, 0},
        {tookLittle, phone, 60, 450, level == 1 ? 50 : 0},
        {tablet, tookMuch, 510, 0, level == 1 ? 0 : 500},
        {tookLittle, tookMuch, 510, 0, level == 1 ? 0 : 450},
    };
    // Within this loop, tablet and phone are those of the case and hide the saves with the same
    // names outside.
    for (const auto& [tablet, phone, coins, waits, brought] : cases) {
      const Json both = JoinedSave::Of(phone, tablet);
      EXPECT_EQ(both["texts"]["player_credits"].Int(), coins);
      EXPECT_EQ(waiting(both), waits);
      const Json told = both["texts"].Has(JoinedSave::kBrought) ? Brought(both) : Json();
      // The device that is behind is the one that has brought something, so its name depends on
      // the level.
      EXPECT_EQ(told[level == 1 ? "tablet" : "phone"]["player_credits"].Int(), brought);
      for (const Json& again : {tablet, phone}) EXPECT_EQ(JoinedSave::Of(both, again), both);
      // Whatever happened before, once the phone's taken prize is known, coins and waiting credits
      // together make 510: the prize was paid in full and once.
      const Json all = JoinedSave::Of(both, tookMuch);
      EXPECT_EQ(all["texts"]["player_credits"].Int() + waiting(all), 510);
    }
  }
}

// Of a ladder on which he has got further there, the event here knows nothing.
TEST(JoinedSaveTest, StepsThatNobodyHasTakenComeAlongUnlessTheyWaitHereOrWereHad) {
  const auto waits = [](std::string_view steps) {
    // The ladder as a whole has neither a name nor a "once"; each step has its own, so they are
    // compared step by step.
    return Concat(R"({"won_and_not_taken": [{"id": "run", "name": "", "once": "", "steps": )",
                  steps, R"(, "offered_until": 99}]})");
  };
  const Json here = Save(R"({"player_level": 2})", R"({"balances_by_id": {"run 0": {}}})",
                         waits(R"([{"once": "run 1"}])"));
  // Run 0 was had here and run 1 waits here, so the first ladder brings nothing. Of the second,
  // run 2 is new.
  for (const auto& [steps, comeAlong] : {std::pair(R"([{"once": "run 0"}, {"once": "run 1"}])", 0u),
                                         {R"([{"once": "run 1"}, {"once": "run 2"}])", 1u}}) {
    const Json there = Save(R"({"player_level": 1})", "{}", waits(steps));
    const Json both = JoinedSave::Of(here, there);
    // One entry waits here from the start, hence 1 + comeAlong.
    EXPECT_EQ(Parse(both["secrets"]["won_and_not_taken"].Text()).size(), 1 + comeAlong) << steps;
    EXPECT_EQ(JoinedSave::Of(both, there), both) << steps;
  }
}

// The phone has joined the watch's before the tablet, which is furthest, hears of either.
TEST(JoinedSaveTest, EachDeviceHasBroughtWhatWasDoneThere) {
  // What was won is told in three places: the lines, the prizes by id and the receipts of
  // purchases. All of them have to end up in what a device has brought.
  const Json watch = Played(1, "watch", 5, R"({"player_credits": "140", "player_gems": "5",
      "balances_by_device": {"watch": {"player_credits": 30, "player_gems": -2, "count": 1}},
      "balances_by_id": {"rank of Pets": {"player_credits": 10}}})"),
             phone = Played(2, "phone", 5, R"({"player_credits": "100", "player_gems": "7",
      "iap_receipts": {"1": {"rewards": {"credits": "500", "golden_currency": "3"}}}})"),
             tablet = Played(3, "tablet", 5, R"({"player_credits": "100", "player_gems": "7"})");
  const Json both = JoinedSave::Of(phone, watch), all = JoinedSave::Of(tablet, both);
  const Json brought = Brought(all);
  // The line's 30 and the 10 of the prize make 40 credits. An expense is told as well, the 2 gems.
  // The balance of 140 itself plays no part.
  EXPECT_EQ(brought["watch"], Json().Set("player_credits", 40).Set("player_gems", -2));
  // The receipt names its rewards in other words than the balances: credits become player_credits,
  // and golden_currency becomes player_stars.
  EXPECT_EQ(brought["phone"], Json().Set("player_credits", 500).Set("player_stars", 3));
  for (const Json& again : {watch, phone, both}) EXPECT_EQ(JoinedSave::Of(all, again), all);
  // For a balance that he builds with expenses are not taken over, so the -2 is not told either.
  constexpr std::string_view kGems[] = {"player_gems"};  // that he has built with there
  EXPECT_EQ(Brought(JoinedSave::Of(phone, watch, kGems))["watch"],
            Json().Set("player_credits", 40));
}

// He has used 10 spins on the phone, was told there of another device, and has won 9 since.
TEST(JoinedSaveTest, HeIsToldOfTheSpinsThatCome) {
  constexpr std::string_view kSpins[] = {"ldq_spins"};
  Json tablet = Played(2, "tablet", 5, "{}");
  tablet.Edit("whole").Set("ldq_spins", 40);
  // The line stands at -1 in all and stood at -10 when he was last told, so he has won -1 + 10 = 9
  // since.
  const Json phone = Played(1, "phone", 5, R"({"balances_by_device": {"phone": {"ldq_spins": -1,
      "count": 2, "by": ["phone", 1], "before": {"ldq_spins": -10}}}})");
  const Json joined = JoinedSave::Of(tablet, phone, kSpins);
  // Passed as a name in kSpins, the balance takes over gains only: 40 + 9 = 49. The 10 used before
  // are not taken off here.
  EXPECT_EQ(joined["whole"]["ldq_spins"].Int(), 49);
  EXPECT_EQ(Brought(joined)["phone"], Json().Set("ldq_spins", 9));
}

// On the tablet he has used 40 since they met, of which some have recharged there; he was told
// there of another device meanwhile.
TEST(JoinedSaveTest, SpinsAreUsedOnceAndEachDeviceRechargesItsOwn) {
  struct Case {
    int here, recharged, left;
  };
  // Taken off is what was used less what was recharged there: 45 - (40 - 30) = 35. If more was
  // recharged than used, as with 60, nothing is added, so 45 stays 45. And 25 - 40 stops at 0.
  for (const auto& [here, recharged, left] :
       {Case{45, 0, 5}, {45, 30, 35}, {45, 60, 45}, {25, 0, 0}, {0, 30, 0}}) {
    Json phone = Played(2, "phone", 5, "{}");
    phone.Edit("whole").Set("ldq_spins", here);
    // The line as it was when he was told. All the recharging falls into that time, while most of
    // the use came after it, so the two parts must not be settled each for itself.
    const Json before = Json().Set("ldq_spins", -5).Set("ldq_spins_recharged", recharged),
               line = Json()
                          .Set("ldq_spins", -40)
                          .Set("ldq_spins_recharged", recharged)
                          .Set("count", 1)
                          .Set("by", Json().Add("tablet").Add(1))
                          .Set("before", before),
               lines = Json().Set("balances_by_device", Json().Set("tablet", line)),
               tablet = Played(1, "tablet", 5, lines.Write()),
               joined = JoinedSave::Of(phone, tablet);
    EXPECT_EQ(joined["whole"]["ldq_spins"].Int(), left) << here << " " << recharged;
    // Recharging concerns the tablet alone; only its line tells of it, and it must not become a
    // balance of the joined save.
    EXPECT_FALSE(joined["whole"].Has("ldq_spins_recharged"));
    EXPECT_EQ(JoinedSave::Of(joined, tablet), joined);
  }
}

// The phone, which is further, joins the tablet's twice. Other saves still tell of the first time.
TEST(JoinedSaveTest, WhatADeviceHasSpentSinceItHasNotBrought) {
  // The tablet wins 500, and then its line falls to 140, so 360 were spent after the first
  // meeting. The higher count, 2 against 1, shows which line is newer.
  const Json phone = Played(2, "phone", 5, R"({"player_credits": "100"})"),
             won = Played(1, "tablet", 1, R"({"player_credits": "600",
                 "balances_by_device": {"tablet": {"player_credits": 500, "count": 1}}})"),
             spent = Played(1, "tablet", 2, R"({"player_credits": "240",
                 "balances_by_device": {"tablet": {"player_credits": 140, "count": 2}}})");
  const Json first = JoinedSave::Of(phone, won), second = JoinedSave::Of(first, spent);
  EXPECT_EQ(Brought(first), Json().Set("tablet", Json().Set("player_credits", 500)));
  // The note is replaced, not added to: neither 500 nor 640, but the 140 that are left of it.
  EXPECT_EQ(Brought(second), Json().Set("tablet", Json().Set("player_credits", 140)));
  // Two of these saves still tell of the 500, and the third has met the phone's by itself. None
  // may bring the old amount back.
  for (const Json& again : {first, won, JoinedSave::Of(spent, phone)})
    EXPECT_EQ(JoinedSave::Of(second, again), second);
  EXPECT_EQ(JoinedSave::Of(first, second), second);
}

// The phone has taken over the tablet's save and played on there. So nobody has joined that one
// yet.
TEST(JoinedSaveTest, WhatATakenOverSaveHoldsWasBroughtByWhomItCameFrom) {
  // The phone's balance is 100 + 45 + 4 = 149, and the 45 are on the tablet's line. Its deeds name
  // only the phone, so the lines must tell from whom each part came; all 49 put down to the phone
  // would be wrong.
  const Json watch = Played(3, "watch", 1, R"({"player_credits": "100"})"),
             phone = Played(2, "phone", 1, R"({"player_credits": "149", "balances_by_device":
                 {"tablet": {"player_credits": 45, "count": 1},
                  "phone": {"player_credits": 4, "count": 1}}})");
  EXPECT_EQ(Brought(JoinedSave::Of(watch, phone)),
            Json()
                .Set("tablet", Json().Set("player_credits", 45))
                .Set("phone", Json().Set("player_credits", 4)));
}

// The tablet was further when it joined the phone's save, and the phone is further now.
TEST(JoinedSaveTest, WhoGoesOnInTurnsHasBroughtWhatEachHasWon) {
  const std::string onPhone = R"("a": {"player_stars": 30})",
                    onTablet = R"("b": {"player_stars": 100})";
  // The level also serves as the number of deeds. The ids are put in as pieces of JSON, so the
  // caller writes the key and its quotes too.
  const auto won = [](int level, const char* device, int stars, const std::string& ids) {
    return Played(
        level, device, level,
        "{\"player_stars\": " + std::to_string(stars) + ", \"balances_by_id\": {" + ids + "}}");
  };
  const Json tablet = JoinedSave::Of(won(3, "tablet", 100, onTablet), won(2, "phone", 30, onPhone));
  EXPECT_EQ(Brought(tablet)["phone"], Json().Set("player_stars", 30));
  // The phone's own save still has just its 30 stars, while the tablet's holds both prizes by now.
  const Json phone = JoinedSave::Of(won(4, "phone", 30, onPhone), tablet);
  // 30 + 100 = 130. The phone's prize comes back to it within the tablet's save, and is known by
  // its id and not added a second time.
  EXPECT_EQ(phone["texts"]["player_stars"].Int(), 130);
  EXPECT_EQ(Brought(phone)["tablet"], Json().Set("player_stars", 100));
}

// The phone's save took the place of the tablet's, which had won 15 stars. The watch, which is
// furthest, has heard of neither.
TEST(JoinedSaveTest, WhatHeWasToldHeIsNotToldAgain) {
  // The phone's save holds the tablet's first 15 stars and the note that they were told. In "by"
  // the number after the device tells the time before that, 0, from the time after it, 1.
  const Json watch = Played(7, "watch", 5, R"({"player_stars": 80})"),
             phone = Played(4, "phone", 5, R"({"player_stars": 25,
      "balances_by_device": {"phone": {"player_stars": 10, "count": 1},
                             "tablet": {"player_stars": 15, "count": 3}},
      "brought_by_device": {"tablet": {"player_stars": 15, "by": ["tablet", 0]}}})"),
             tablet = Played(3, "tablet", 5, R"({"player_stars": 35,
      "balances_by_device": {"tablet": {"player_stars": 35, "count": 4, "by": ["tablet", 1],
                                        "before": {"player_stars": 15}}},
      "balances_by_id": {"rank of Pets": {"player_stars": 2, "by": ["tablet", 0]},
                         "rank of Food": {"player_stars": 4, "by": ["tablet", 1]}}})");
  const Json both = JoinedSave::Of(phone, tablet), all = JoinedSave::Of(watch, both);
  // The line has risen from 15 to 35 since, which is 20, and the rank of Food adds 4. The 2 for
  // Pets were won before he was told and are left out, so 24 are told.
  EXPECT_EQ(Brought(both), Json().Set("tablet", Json().Set("player_stars", 24)));
  // The watch hears of the phone's 10 for the first time. Joining once more with either save must
  // not bring the tablet's first 15 back into the note.
  for (const Json& joined : {all, JoinedSave::Of(phone, all), JoinedSave::Of(tablet, all)})
    EXPECT_EQ(Brought(joined), Json()
                                   .Set("tablet", Json().Set("player_stars", 24))
                                   .Set("phone", Json().Set("player_stars", 10)));
}

// The tablet has taken over the watch's save and got furthest. The phone has joined that one, too.
TEST(JoinedSaveTest, WhatASaveHasComeFromWasNotBroughtIntoIt) {
  // Each save has 1 deed by its own device; only the level says which is furthest.
  const auto won = [](int level, const char* device, int stars, const std::string& lines) {
    return Played(level, device, 1,
                  Json()
                      .Set("player_stars", stars)
                      .Set("balances_by_device", Parse("{" + lines + "}"))
                      .Write());
  };
  const std::string onWatch = R"("watch": {"player_stars": 15, "count": 1})";
  const Json watch = won(1, "watch", 15, onWatch),
             phone = won(2, "phone", 10, R"("phone": {"player_stars": 10, "count": 1})");
  Json tablet = won(3, "tablet", 15, onWatch);
  // Replaces what Played has written, which names the tablet alone. With the watch in it, the save
  // tells that it has come from the watch's.
  tablet.Edit("texts").Set("deeds_by_device", R"({"watch": 1, "tablet": 1})");
  const Json both = JoinedSave::Of(phone, watch), all = JoinedSave::Of(tablet, both);
  EXPECT_EQ(Brought(both), Json().Set("watch", Json().Set("player_stars", 15)));
  // The phone brings just its own 10. Its save also holds a note of the watch's 15, but the tablet
  // has had those from the start.
  EXPECT_EQ(Brought(all), Json().Set("phone", Json().Set("player_stars", 10)));
  for (const Json& again : {watch, phone, both}) EXPECT_EQ(JoinedSave::Of(all, again), all);
}
