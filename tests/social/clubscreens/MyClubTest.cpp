// The club's own page: chat, race track, contributions, the multiplier and the turn of a season.

#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubscreens/giving/WGClubMultiplierPopup.h"
#include "social/clubscreens/myclub/LeaguesUIChatView.h"
#include "social/clubscreens/myclub/LeaguesUIClubRacerItem.h"
#include "social/clubscreens/myclub/LeaguesUI_MyClubDetails.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/clubscreens/seasons/SeasonRules.h"
#include "tests/social/clubscreens/ClubScreensTest.h"

namespace {

// Starts each test as a plain member on the page of club 1 and follows what happens there:
// messages, the race, payments and the end of a season. Server faults go through FailNext(), which
// also tells the destructor to expect a status 500 in the log. Without it, such an entry fails the
// test, and with it, a missing entry does. Many tests write into the shared club data and send the
// matching notice, so that the views redraw from values the test knows.
class MyClubTest : public ClubScreensTest {
 protected:
  MyClubTest() { OpenAsMember(); }
  ~MyClubTest() override { EXPECT_EQ(Logged("WebException: 500"), fails_); }

  // Returns without waiting for the answer, so a test can act while the message is still on its
  // way.
  void Say(const std::string& text) {
    Tap("Say");
    Do("type " + text);
    Do("key Return");
  }
  void FailNext(std::string_view request) {
    server().Next(Concat(R"({"status": 500, "path": "/api/league/clubs/1/)", request, "\"}"));
    fails_ = true;
  }
  // Replaces the whole conversation and sends its notice, so the views redraw without asking the
  // server.
  static void SetChat(Conversation chat) {
    Clubs()->MyGuild()->chat = std::move(chat);
    Notify(LeaguesNotifyType::OnMyGuildChatUpdate);
  }

  bool fails_ = false;
};

TEST_F(MyClubTest, WhatOthersWriteShowsAsTheyTypedIt) {
  // An entry is a name, a colon and the text, while one that begins with a bar is news of the
  // club. The others try markup, a bar and a line break within a message, and an entry with
  // neither form.
  SetChat({"Eve:<size=900>big", "<b>Bo:a|b\nc</color>", "| Ann joined ", "no separator"});
  const std::string wall = Find<LeaguesUIChatView>()->FormatChatMessages();
  EXPECT_THAT(wall, HasSubstr("<i><b>Ann joined</b></i>"));
  EXPECT_THAT(wall, HasSubstr("a|b c"));
  // Each letter is there, the brackets too, and none has grown.
  const Label& label = *Find<LeaguesUIChatView>()->chatTextBlock;
  const Vec2 hostile = label.wantedSize();
  // The same letters with round brackets serve as the measure. An equal height shows that neither
  // the size tag nor the line break took effect. The widths may differ a little, as the two kinds
  // of bracket are not equally wide.
  SetChat({"Eve:(size=900)big", "(b)Bo:a|b c(/color)", "| Ann joined ", "no separator"});
  EXPECT_EQ(hostile.y, label.wantedSize().y);
  EXPECT_NEAR(hostile.x, label.wantedSize().x, 60);
}

TEST_F(MyClubTest, WhatOthersWriteIsNoDeedOfHimWhoTouchesTheScreenJustThen) {
  const int deeds = Prefs::GetInt("save_deeds");
  // The finger goes down before the message comes and up after it. The message is noted as seen,
  // but the count of the player's own deeds must not move.
  Feed(RawInput::kDown, {5, 5});
  SetChat({"Eve:hello"});
  Lift({5, 5});
  EXPECT_EQ(Prefs::GetString("leagues_last_message_seen"), "Eve:hello");
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds);
}

TEST_F(MyClubTest, OnlyFailedMessagesAreSentAgain) {
  // Nothing is left once the tags are gone, so nothing is sent.
  Say("<b></b>");
  Settle();
  EXPECT_EQ(RequestsTo("POST /api/league/clubs/1/chat"), 0);

  FailNext("chat");
  // The tags and the bar are taken out, but "<2 and 3>" is no tag and must stay as typed.
  Say("one <i>of</i>| two, 1<2 and 3>2");
  Settle();
  EXPECT_THAT(Text("Wall"), HasSubstr("one of two, 1<2 and 3>2"));
  Notify(LeaguesNotifyType::OnMyGuildChatUpdate);  // a refresh leaves the offer standing
  Say("three");
  // The retry must send only the message that failed. "three" is still under way and would
  // otherwise arrive twice.
  Find<LeaguesUIChatView>()->OnRetryMessage();  // while that one is on its way
  Settle();
  EXPECT_FALSE(Sees("Retry"));
  Clubs()->GetGuildChat();  // the two answers may have overtaken each other
  Settle();
  // Compared without blanks. Each message must be there exactly once, neither lost nor doubled.
  for (const char* message : {":oneof", ":three"})
    EXPECT_EQ(std::ranges::count_if(Clubs()->MyGuild()->chat,
                                    [&](const std::string& entry) {
                                      return Contains(Replace(entry, " ", ""), message);
                                    }),
              1);
  EXPECT_THAT(Find<LeaguesUIChatView>()->FormatChatMessages(), Not(HasSubstr("8FA6B8")));
}

TEST_F(MyClubTest, TheBadgeCountsFromTheLastEntrySeen) {
  SetChat({"A:ok", "B:hm", "A:ok"});
  Tap("MembersTab");
  EXPECT_FALSE(Sees("Unread"));
  // The last entry seen, "A:ok", occurs twice. Counted from its last occurrence, two entries are
  // new; counted from its first, it would be four.
  SetChat({"A:ok", "B:hm", "A:ok", "C:one", "C:two"});
  EXPECT_EQ(Text("Unread"), "2");
  Tap("ChatTab");
  EXPECT_FALSE(Sees("Unread"));
}

TEST_F(MyClubTest, WhoAsksToJoinIsInTheListOnceHeIsCounted) {
  const auto fetched = [this] { return RequestsTo(Concat("GET /api/league/clubs/", kNightOwls)); };
  const auto before = fetched();
  // The profile counts a request that the club's list does not hold yet, so the club has to be
  // fetched again. Two notices in a row must lead to one fetch only.
  Clubs()->MyProfile()->requestsToAnswer = 1;
  for (int updates = 0; updates < 2; ++updates) Notify(LeaguesNotifyType::OnMyProfileUpdate);
  EXPECT_TRUE(Sees("MembersTab/Requests"));
  Do("idle");
  EXPECT_EQ(fetched(), before + 1);
}

TEST_F(MyClubTest, OnTheTrackNoClubStandsOnAnother) {
  auto* const details = Find<LeaguesUI_MyClubDetails>();
  const auto clubs = Clubs()->GuildsInMyTier();
  // Spaces the clubs evenly and returns how many stand on the track. With 13 clubs and a gap of
  // 100 the first gets 1200 points and the last 0. All multipliers are set to 1.
  const auto race = [&](int tier, int gap) {
    for (int i = 0; i < std::ssize(clubs); ++i) {
      clubs[i]->LeaguePoints = (std::ssize(clubs) - 1 - i) * gap;
      clubs[i]->LeaguePointsMultiplier = 1;
    }
    Clubs()->MyGuild()->tier = tier;
    Notify(LeaguesNotifyType::OnGuildListUpdate);
    Wait(1);
    return Scenes::FindAll<LeaguesUIClubRacerItem>().size();
  };
  ASSERT_EQ(clubs.size(), 13u);
  EXPECT_EQ(race(7, 100), 13u);
  // Thirteen evenly spaced clubs leave twelve gaps, so one step is a twelfth of the track.
  const float step = details->raceTrack->width() / 12;
  EXPECT_NEAR(details->greenZone->width(), step - 5, 0.1);
  EXPECT_NEAR(details->redZone->width(), step + 5, 0.1);
  // The others have at most 1100 points against 9000, so drawn to scale they would crowd together
  // at the start.
  clubs[0]->LeaguePoints = 9000;  // and all others far behind
  Notify(LeaguesNotifyType::OnGuildListUpdate);
  Wait(1);
  std::vector<float> places;
  for (const LeaguesUIClubRacerItem* racer : Scenes::FindAll<LeaguesUIClubRacerItem>())
    places.push_back(racer->object()->position().x);
  std::ranges::sort(places);
  ASSERT_EQ(places.size(), 13u);
  // Neighbours may be close, but any two clubs with one between them must be more than 80 apart.
  for (size_t i = 2; i < places.size(); ++i) EXPECT_GT(places[i] - places[i - 2], 80) << i;
  // Tier 1 has none above it, so only the zone for going down remains.
  race(1, 100);
  EXPECT_FALSE(Sees("GreenZone"));
  EXPECT_TRUE(Sees("RedZone"));
  // When nobody has points, only the first club and the player's own are shown, which is a single
  // racer if they are the same.
  EXPECT_EQ(race(7, 0), clubs[0]->ServerId == kNightOwls ? 1u : 2u);
  EXPECT_FALSE(Sees("RedZone"));
}

TEST_F(MyClubTest, AContributionIsChargedOnceAndARefusedOneNever) {
  Tap("Contribute");
  // The first attempt fails on the server, and the coins must be untouched afterwards.
  FailNext("coins");
  Tap("Give");
  Settle();
  Tap("LeaguesError_Window/Card/Answers/First");
  Settle();
  EXPECT_EQ(coins(), kCoins);

  Tap("Choice3");
  Tap("Give");
  // The second half of a double tap. The two requests counted below are the refused one and the
  // paid one, so this tap must not add a third.
  Does("tap Give");
  Settle();
  Wait(3);
  EXPECT_EQ(coins(), kCoins - 250);
  EXPECT_EQ(Text("Balance"), "4,750");
  EXPECT_THAT(Text("Cooldown"), testing::StartsWith("23:59:"));
  EXPECT_EQ(RequestsTo("/coins"), 2);
}

TEST_F(MyClubTest, TheContributionComesBackAfterTheStore) {
  // Too little for the contribution, so the tap leads to the store. After the way back the window
  // must open again by itself, with nothing sent.
  App::Player()->SetCredits(100);
  Tap("Contribute");
  Tap("Give");
  Do("gone MyClub");
  Settle();
  Do("key Back");
  Do("until MyClub");
  Settle();
  if (!Sees("Give")) Tap("Close");  // the offer of a video
  Do("until Give");
  EXPECT_EQ(RequestsTo("/coins"), 0);
}

TEST_F(MyClubTest, TheTicketIsOfferedAndThenShownAsActive) {
  EXPECT_TRUE(Sees("Ticket/Label/Offer"));
  Do("pay buy");
  Tap("Ticket");
  Tap("Subscribe");
  Tap("Collect");
  Do("until Ticket/Label/Held");
  EXPECT_FALSE(Sees("Ticket/Label/Offer"));
}

TEST_F(MyClubTest, TheMultipliersPricesGrowWithItsSquare) {
  Tap("Multiplier");
  FailNext("points_multiplier");
  Tap("Increase3");
  Settle();
  Tap("LeaguesError_Window/Card/Answers/First");
  Settle();
  EXPECT_EQ(coins(), kCoins);

  Tap("Increase3");
  // Waits for the payment to be booked, so the second tap comes right after it, when the buttons
  // are most easily hit twice.
  Until([] { return coins() < kCoins; });
  Wait(0.1);
  Does("tap Increase3");  // the second tap of a double one
  Settle();
  Settle();
  EXPECT_EQ(coins(), kCoins - 50);
  EXPECT_EQ(Text("Current"), "x1.5");
  // At x1.5 the square is 2.25, so a price of 10 at x1 would come to 22.5, shown as 23.
  EXPECT_EQ(Text("Increase1/Price"), "23");

  auto* const popup = Find<WGClubMultiplierPopup>();
  // This button adds 0.5, as the x1.5 above shows, and 998.5 + 0.5 is exactly 999, which is still
  // allowed. The next larger step is not.
  Clubs()->MyGuild()->LeaguePointsMultiplier = Decimal("998.5");
  popup->UpdateMultiplierCosts();
  // Switching the buttons back on must not open the one that would go too far.
  popup->ToggleButtonsInteractable(true);
  EXPECT_TRUE(popup->multiplierButtons[2]->interactable());
  EXPECT_FALSE(popup->multiplierButtons[3]->interactable());
}

TEST_F(MyClubTest, AnUnansweredPaymentIsToldInItsWindowAndNothingIsSoldMeanwhile) {
  const std::tuple<std::string, std::string, std::string, int> payments[] = {
      {"Multiplier", "points_multiplier", "Increase4", 100}, {"Contribute", "coins", "Give", 150}};
  for (const auto& [window, path, button, price] : payments) {
    const Decimal before = coins();
    Tap(window);
    // The body breaks off after its first bracket, so the answer cannot be read and the game does
    // not know at once whether the payment went through.
    server().Next(Concat(R"({"body": "{", "path": "/api/league/clubs/1/)", path, "\"}"));
    Tap(button);
    Settle();
    EXPECT_TRUE(Sees("Unanswered")) << window;
    // While the question is open, another tap must buy nothing: the coins fall by one price only.
    Does("tap " + button);
    Settle();
    EXPECT_EQ(coins(), before - price);
    Wait(16);
    Settle();
    EXPECT_FALSE(Sees("Unanswered")) << window;
    // The increase has brought the multiplier from 1 to 2, so the price of 100 has grown by 2
    // squared to 400.
    if (button == "Increase4") EXPECT_EQ(Text("Increase4/Price"), "400");
    Tap("Card/Close");
    Settle();
  }
}

TEST_F(MyClubTest, TheRewardsGoRoundTheTiers) {
  Tap("Race");
  Tap("Prizes");
  Settle();
  EXPECT_EQ(Text("Shown"), "BRONZE VI");
  EXPECT_EQ(Text("First/Tier"), "BRONZE V");
  EXPECT_EQ(Text("Last/Tier"), "BRONZE VI");
  EXPECT_FALSE(Sees("Last/Down"));
  EXPECT_EQ(Text("Last/Amount"),
            ToText(LeaguesEconomy::GetSeasonRewardForTier(15).GetCategory4Reward()));
  // One step back from the lowest tier goes round to the highest, where nobody can go up. Its
  // neighbour above is then the lowest tier again.
  Tap("Previous");
  EXPECT_EQ(Text("Shown"), "MASTER I");
  EXPECT_EQ(Text("TierAbove"), "BRONZE VI");
  EXPECT_EQ(Text("Last/Tier"), "DIAMOND I");
  EXPECT_FALSE(Sees("First/Up"));
  EXPECT_TRUE(Sees("Last/Down"));
}

TEST_F(MyClubTest, ASeasonEndsWithItsRewardAndTheNextBegins) {
  // Passes the end of the season, which the fixture's clock has less than two days ahead.
  Do("clock +3d");
  Wait(31);
  Do("until FinalRanking");
  Settle();
  const Decimal reward = SeasonRules::Reward(Clubs()->LastSeasonRank, Clubs()->LastSeasonTier);
  ASSERT_GT(reward, 1);
  EXPECT_EQ(Text("Won"), AmountText(reward));
  EXPECT_TRUE(Sees("\"YOUR CLUB\""));
  // Set by hand, so that the promotion is shown wherever the club really finished. The flag must
  // be cleared once the new season has begun.
  Clubs()->SeasonPromotion = true;
  Tap("Collect");
  EXPECT_EQ(coins(), kCoins + reward);
  Do("until Promoted");
  EXPECT_TRUE(Sees("Valuable/Rows/Member"));
  Tap("Begin");
  // Long enough for further refreshes, none of which may bring the result back or pay it again.
  Wait(120);
  EXPECT_FALSE(Sees("SeasonResult_Window"));
  EXPECT_FALSE(Clubs()->SeasonPromotion);
  EXPECT_EQ(coins(), kCoins + reward);
}

TEST_F(MyClubTest, TheLobbyShowsWhatIsLeftAfterAMultiplier) {
  Tap("Multiplier");
  Tap("Increase4");
  Settle();
  Tap("WGClubMultiplierPopup/Card/Close");
  Settle();
  Tap("LeaveClubs");
  Wait(3);
  EXPECT_EQ(Text("Coins/Counter/Label"), AmountText(kCoins - 100));
}

TEST_F(MyClubTest, APromotionShowsTheNewTierWhicheverAnswerBringsIt) {
  // Enough points to carry the club into the places that go up.
  LeaguesManager::ContributePointsFromWinnings(500'000, {}, false, true);
  Settle();
  Do("clock +3d");
  // The chat's answer is the first to bring news of the season's end. The new tier must be known
  // from it, not only from the club's own data.
  Clubs()->GetGuildChat();  // long before the club is due to be fetched
  Do("until FinalRanking");
  Settle();
  Tap("Collect");
  Do("until Promoted");
  Wait(1);
  EXPECT_THAT(Text("SeasonBegin_Window"), testing::ContainsRegex("BRONZE V([^I]|$)"));
  EXPECT_EQ(Clubs()->GuildsInMyTier().at(0)->tier, 14);
}

TEST_F(MyClubTest, RanksAndTheClubsNewsAreInThePlayersLanguage) {
  const std::string rank = AmountText(Clubs()->MyGuild()->rank);
  Localization::instance()->SetCurrentLanguage("de");
  Notify(LeaguesNotifyType::OnMyGuildUpdate);
  EXPECT_THAT(Text("Details"), HasSubstr(" - " + rank + "."));
  const LeaguesUIChatView& chat = *Find<LeaguesUIChatView>();
  EXPECT_THAT(chat.FormatChatMessages(), HasSubstr(" ist dem Club beigetreten"));
  EXPECT_THAT(chat.FormatLogMessages(), HasSubstr(" ist dem Club beigetreten"));

  // Names in the news may look like a placeholder or like another piece of news and must come
  // through untouched. An unknown sentence stays as it is, and so does a player's message that
  // merely reads like news.
  const std::pair<const char*, const char*> cases[] = {
      {"|{1} was removed by Bo", "{1} wurde von Bo entfernt"},
      {"|The club finished the season in place 2 and moved up!", "Platz 2 und steigt auf!"},
      {"|The club is now called Al left the club", "heißt jetzt Al left the club"},
      {"|Something new", "Something new"},
      {"Bo: Al left the club", "Al left the club"}};
  for (const auto& [entry, shown] : cases) {
    SetChat({entry});
    EXPECT_THAT(chat.FormatChatMessages(), HasSubstr(shown));
  }
}

TEST_F(MyClubTest, ASeasonsRewardOutlivesAKillWhileItsCoinsFly) {
  Do("clock +3d");
  Wait(31);
  Tap("Collect");
  // Read right after the tap: the reward must already be booked while the coins are still flying,
  // or the restart would lose it.
  const Decimal paid = coins();
  ASSERT_GT(paid, kCoins);
  Restart();
  Settle();
  OpenClubs();
  Wait(60);
  EXPECT_FALSE(Sees("SeasonResult_Window"));
  EXPECT_EQ(coins(), paid);
}

TEST_F(MyClubTest, WhoWasRemovedAfterTheSeasonHasWonAllTheSame) {
  Clubs()->SeasonRewardAmount = 20;
  // The player belongs to no club any more when the season's end is announced, yet the 20 coins
  // are his.
  Clubs()->MyProfile()->GuildServerId = -1;
  LeaguesManager::Instance()->OnGuildStatusChanged(GuildStateChange::seasonRollover);
  Tap("Collect");
  EXPECT_EQ(coins(), kCoins + 20);
}

TEST_F(MyClubTest, ASeasonsPrizeThatWasLeftWaitsAtTheDoor) {
  Do("clock +3d");
  Wait(31);
  Do("until SeasonResult_Window");
  LeaguesUIManager::LeaveLeaguesScene();  // as a link does
  Wait(3);
  ASSERT_FALSE(Sees("SeasonResult_Window"));
  Clubs()->RemoveGuildMember(Clubs()->MyProfile());
  Settle();
  ASSERT_FALSE(Clubs()->MyGuild());
  // The destructor still expects no status 500 in the log, since FailNext() was not used.
  server().Next(R"({"path": "/api/league", "status": 500, "times": 1000})");  // nobody need say so
  OpenClubs();
  Tap("Collect");
  EXPECT_GT(coins(), kCoins);
}

TEST_F(MyClubTest, TheTeaserOfASeasonTakesNoCoin) {
  // A negative amount stands for the teaser. Added like a reward it would take a coin, leaving
  // 4999 instead of 5000.
  Clubs()->SeasonRewardAmount = -1;
  LeaguesManager::Instance()->OnGuildStatusChanged(GuildStateChange::seasonRollover);
  Tap("Collect");
  Do("until Begin");
  EXPECT_EQ(coins(), kCoins);
}

}  // namespace
