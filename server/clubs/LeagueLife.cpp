// What seeded people do in clubs beside earning points: they talk, give coins, knock at doors, let
// others in and found clubs. It is written down only where a real player is there to see it.

#include "server/clubs/ClubTalk.h"
#include "server/clubs/League.h"

#include <algorithm>

namespace {

// Plays out, in order of time, what seeded members have done since a club was last brought up to
// date. Each sitting of a member and each visit by a stranger becomes a deed with a moment, and
// now_ is moved to that moment while the deed is carried out, so that whatever it calls sees the
// league's clock there. Points kept by club hold for one moment only and are cleared when the
// clock has moved on. Dice are made from ids and times, not from a running generator. Replies to a
// real player are written with a time some seconds ahead.
constexpr int64_t kHour = 60 * 60;
constexpr int64_t kLookBack = 2 * League::kDay;  // of the chat that a newcomer finds
constexpr int64_t kTimeToAnswer = 60;            // of a seeded leader who is asked
constexpr int kMostWaiting = 3, kMostFounded = 4;

// When somebody comes by a club that has room: two soon after its founding, then every five hours.
std::vector<int64_t> Visits(const Club& club, int64_t from, int64_t to) {
  // Gives the moments after from and up to and including to, so a visit on the border between two
  // calls counts once.
  std::vector<int64_t> times{club.founded + 5 * 60, club.founded + 40 * 60};
  constexpr int64_t kEvery = 5 * kHour;
  // Skips the visits long past instead of walking through them all. With from twelve hours after
  // the founding, 12 / 5 gives 2: the loop starts at hour 10, which is dropped below, and goes on
  // with 15. At least 1, or the founding itself would be a visit.
  const int64_t first = std::max<int64_t>((from - club.founded) / kEvery, 1);
  for (int64_t at = club.founded + first * kEvery; at <= to; at += kEvery) times.push_back(at);
  std::erase_if(times, [&](int64_t at) { return at <= from || at > to; });
  return times;
}

// Takes the list by value, because the roster it is given is shared and must keep its players.
std::vector<Member*> SeededAmong(std::vector<Member*> members) {
  std::erase_if(members, [](const Member* member) { return !member->seeded; });
  return members;
}

// Whether somebody has just said that to all.
bool Holds(const Json& wall, int line) {
  // Only the end of each entry is compared, so what stands before it does not matter.
  return std::ranges::any_of(
      wall, [&](const Json& said) { return said.Text().ends_with(ClubTalk::Entry("", line)); });
}

}  // namespace

// Of all clubs whose players are there: one that they have deserted stands still, so that it does
// not use up the crowd.
void League::LiveUntil(int64_t time) {
  for (auto& [id, club] : clubs)
    if (std::ranges::any_of(Roster(club), [&](const Member* member) {
          // Measured against the club's own clock, not the present. Lived until day 10, a club
          // goes on if a player joined or earned on day 3 or later. A club left standing is taken
          // up again once a player earns.
          return !member->seeded &&
                 std::max(member->joined, member->earnedAt) + kWeek >= club.livedUntil;
        }))
      Live(club, time);
  // Needed even after the loop, since a club without deeds leaves the clock alone, and the
  // requests are judged by it.
  now_ = time;
  points_.clear();
  AnswerRequests();
}

void League::Live(Club& club, int64_t until) {
  // After more than a week's gap only the last two days are played. Until day 30, a club that
  // stopped at day 20 starts from day 28, one that stopped at day 24 from there.
  const int64_t from = club.livedUntil < until - kWeek ? until - kLookBack : club.livedUntil;
  // Sorted by time, with room for several deeds at one moment. Inserting does not disturb a walk
  // through it, so someone who joins halfway can have his sittings added and they still get their
  // turn.
  std::multimap<int64_t, Member*> deeds;  // nobody: a visit
  for (const int64_t at : Visits(club, from, until)) deeds.emplace(at, nullptr);
  const auto addSittings = [&](Member& member, int64_t after) {
    for (const DateTime at : member.seeded->Sittings(DateTime::FromUnixSeconds(after),
                                                     DateTime::FromUnixSeconds(until)))
      deeds.emplace(at.unixSeconds(), &member);
  };
  // Nobody acts in the club before having joined it.
  for (Member* member : SeededAmong(Roster(club)))
    addSittings(*member, std::max(from, member->joined));
  if (deeds.empty()) return;  // and nothing has to be written

  for (const auto& [at, member] : deeds) {
    // Has to come before the deed, which takes its time and its dice from the clock.
    now_ = at;
    if (member)
      SitDown(*member, club);
    else if (Member* const newcomer = Knock(club))
      addSittings(*newcomer, at);
  }
  now_ = club.livedUntil = until;
  points_.clear();
  Save(club);
}

void League::SitDown(Member& member, Club& club) {
  StableRandom dice = People::Dice(Concat(member.id, " ", now_));
  // A gift needs a club below the top level and enough time since the member's last one.
  const bool mayGive = economy.LevelAt(club.coins) < economy.TopLevel() &&
                       now_ - member.gaveAt >= economy.secondsBetweenGifts();
  // The chance is drawn before mayGive is looked at, so that roll is used up whether or not a gift
  // is possible.
  if (dice.Chance(0.05) && mayGive) Give(member, economy.Gift(dice.Below(4)));

  // About nine lines a day, however large the club.
  const bool talks = dice.Chance(std::min(0.5, 3.0 / Roster(club).size()));
  // Lines older than four days before the real time of the call are not written, though the gift
  // above still counts. The call's time is needed here because now_ is the moment of the deed.
  if (!talks || now_ < call.now.unixSeconds() - 2 * kLookBack) return;
  // Whole hours, so the number stays the same within an hour and moves on by 7 with the next.
  int line = ClubTalk::Line(ClubTalk::kEveryDay, now_ / kHour * 7);
  if (now_ > StartOf(season_) + kDay && dice.Chance(0.15)) {
    // The standings have to be those of this moment, not of an earlier deed.
    points_.clear();
    const std::vector<Club*> standings = Standings(club.tier, club.group);
    // Counted from 0: places 0 and 1 are the top, 2 to 6 the middle, the rest the bottom.
    const auto place = std::ranges::find(standings, &club) - standings.begin();
    line = ClubTalk::Line(place < 2   ? ClubTalk::kAtTheTop
                          : place < 7 ? ClubTalk::kInTheMiddle
                                      : ClubTalk::kAtTheBottom,
                          dice);
  }
  // If the line is on the wall already, up to nine everyday ones are tried instead, also in place
  // of a line about the standings. If the last of them is there too, the member says nothing.
  const Json wall = Read(club, kChat);
  for (int other = 1; other < 10 && Holds(wall, line); ++other)
    line = ClubTalk::Line(ClubTalk::kEveryDay, now_ / kHour * 7 + other);
  if (!Holds(wall, line)) Write(club, kChat, now_, ClubTalk::Entry(member.name, line));
}

// A visitor joins at once if the club is open or its leader is seeded. Where a real player leads a
// closed club, he only asks, and null is returned because he has no sittings there yet.
Member* League::Knock(Club& club) {
  StableRandom dice = People::Dice(Concat("visit ", club.id, " ", now_));
  Member* const visitor = AnyUnattached(dice, club.requirement);
  if (!visitor || !HasSeatFor(*visitor, club) || !HasRealMembers(club)) return nullptr;
  const auto isNamesake = [&](const Member* one) { return one->name == visitor->name; };
  if (std::ranges::any_of(Roster(club), isNamesake)) return nullptr;
  if (!club.closed || LeaderOf(club)->seeded) {
    Join(*visitor, club);
    return visitor;
  }
  // Requests by players count as well: with two waiting a third is added, with three none.
  if (RequestsForGame(club).size() < kMostWaiting)
    AddRequest(club.id, visitor->id, ClubRequest::kAsked);
  return nullptr;
}

// Eight draws at most, so null means that none of them fitted, not that nobody is left. The club
// is checked because a person from this list may have joined one since.
Member* League::AnyUnattached(StableRandom& dice, int64_t leastGolden) {
  for (int tries = 0; tries < 8; ++tries) {
    Member* const member = FindMember(dice.Pick(crowd.unattached));
    if (member->club == Club::kNone && GoldenOf(*member) >= leastGolden &&
        !FindRequest(member->id, ClubRequest::kAsked))
      return member;
  }
  return nullptr;
}

void League::AnswerRequests() {
  // Goes through a copy, as joining and dropping change the list of requests.
  for (const ClubRequest& request : std::vector(requests)) {
    // A request made at second 100 is answered from second 160 on.
    if (request.kind != ClubRequest::kAsked || now_ < request.at + kTimeToAnswer) continue;
    Club* const club = FindClub(request.club);
    // Where a real player leads, the request is left for him.
    if (!club || !LeaderOf(*club)->seeded) continue;
    Member& sender = *FindMember(request.member);
    HasSeatFor(sender, *club) ? Join(sender, *club) : DropRequests(sender.id, club->id);
  }
}

void League::FoundSeededClub() {
  // Tries the drafts that follow those of the crowd until one has a name not in use. With 40 clubs
  // in the crowd these are 40 to 43; when all four names are taken, no club is founded.
  int number = static_cast<int>(crowd.clubs.size());
  const auto taken = [&](const auto& one) { return one.second.name == Crowd::Draft(number).name; };
  while (std::ranges::any_of(clubs, taken)) ++number;
  if (number >= std::ssize(crowd.clubs) + kMostFounded) return;
  StableRandom dice(season_);
  Member* const founder = AnyUnattached(dice, 0);
  if (!founder) return;
  Club& club = Found(Crowd::Draft(number), *founder);
  // Six tries, each of which may find nobody, so the club starts with one to seven members.
  for (int friends = 0; friends < 6; ++friends)
    if (Member* const member = AnyUnattached(dice, 0)) Join(*member, club);
}

// ---- towards a real player ----

void League::Greet(const Member& newcomer) {
  // The newcomer must have joined already, as at() throws for an unknown club.
  const Club& club = clubs.at(newcomer.club);
  StableRandom dice = People::Dice(Concat("welcome ", newcomer.id, " ", now_));
  const std::vector<Member*> hosts = SeededAmong(Roster(club));
  if (hosts.empty()) return;
  const int64_t at = now_ + dice.FromTo(5, 20);
  if (!newcomer.seeded) {
    const int line = ClubTalk::Line(ClubTalk::kWelcome, dice);
    return Write(club, kChat, at, ClubTalk::Entry(dice.Pick(hosts)->name, line, newcomer.name));
  }
  // A seeded newcomer speaks for himself, and keeps silent if the same line is on the wall.
  const int line = ClubTalk::Line(ClubTalk::kArrival, dice);
  if (!Holds(Read(club, kChat), line)) Write(club, kChat, at, ClubTalk::Entry(newcomer.name, line));
}

void League::ReplyTo(const Member& sender, std::string_view message) {
  const Club& club = clubs.at(sender.club);
  const std::vector<Member*> others = SeededAmong(Roster(club));
  // A chat line with a time still ahead is an answer on its way, so several messages in a row do
  // not each get one.
  const auto coming = call.database.Run(
      "SELECT 1 FROM club_lines WHERE game = ? AND club = ? AND wall = ? AND at > ?", call.game,
      club.id, int{kChat}, now_);
  if (others.empty() || !coming.empty()) return;

  StableRandom dice = People::Dice(Concat(message, now_));
  // The space at the end lets a bare "hi" match "hi ", while "history" does not.
  const std::string text = ToLower(message) + " ";
  constexpr std::string_view kGreetings[] = {"hi ",   "hi!",  "hi,",   "hey",    "hello",
                                             "hallo", "hola", "salut", "bonjour"};
  constexpr size_t kMostOfAGreeting = 20;  // "Hi, how are you?"; more has a question of its own
  // "Hi, how are you?" has 17 characters with the added space and counts as a greeting; "Hi, when
  // does the season end?" has 30 and counts as a question.
  const bool asks = Contains(text, "?");
  const bool greets =
      !(asks && text.size() > kMostOfAGreeting) &&
      std::ranges::any_of(kGreetings, [&](auto word) { return text.starts_with(word); });
  // Greetings and questions get past this for certain, other messages four times in ten.
  if (!greets && !asks && dice.Chance(0.6)) return;
  const int line = ClubTalk::Line(greets ? ClubTalk::kHello
                                  : asks ? ClubTalk::kAnswer
                                         : ClubTalk::kNod,
                                  dice);
  Write(club, kChat, now_ + dice.FromTo(10, 25),
        ClubTalk::Entry(dice.Pick(others)->name, line, sender.name));
}

void League::InviteNewcomer(const Member& member) {
  const auto bySeeded = [&](const ClubRequest& request) {
    return request.member == member.id && request.kind != ClubRequest::kAsked &&
           LeaderOf(clubs.at(request.club))->seeded;
  };
  // An invitation from this season is left as it is; one from an earlier season makes room for a
  // new one.
  if (const auto last = std::ranges::find_if(requests, bySeeded); last != requests.end()) {
    if (last->at >= StartOf(season_)) return;
    DropRequests(member.id, last->club);
  }
  // Only clubs with a seeded leader and a free seat in the bottom tier, and none that the member
  // has asked already. If there is none, no invitation is made.
  std::vector<int> hosts;
  for (const auto& [id, club] : clubs)
    if (club.tier == Club::kBottomTier && FreeSeats(club) > 0 && LeaderOf(club)->seeded &&
        !FindRequest(member.id, ClubRequest::kAsked, id))
      hosts.push_back(id);
  if (!hosts.empty())
    AddRequest(StableRandom(member.id + season_).Pick(hosts), member.id, ClubRequest::kInvited);
}
