/*
 * Makes the clubs and people that a game's leagues start with. The constructor goes from the
 * bottom tier up, drafts each club by its running number and fills it through AddPerson, except
 * the first ones, whose people come from People::Seeded. Rosters are gathered last, from the club
 * noted in each person. Places count from 0 and ids from 1, for clubs and memberships alike.
 */
#include "server/clubs/Crowd.h"

#include "server/clubs/ClubTalk.h"

#include <cmath>

namespace {

constexpr std::string_view kFirstClubs[] = {
    "Night Owls",     "Tea and Tiles",   "The Bookworms",  "Vowel Movers",   "Sunday Solvers",
    "Lucky Letters",  "Coffee Break",    "Quiet Corner",   "The Regulars",   "Porch Puzzlers",
    "Early Birds",    "Pencil Pushers",  "Last Minute",    "Happy Campers",  "Brain Gardeners",
    "Couch Club",     "The Long Shots",  "Rainy Day Gang", "Second Guess",   "Bus Stop Brains",
    "Jolly Jumblers", "Slow and Steady", "Cozy Kitchen",   "One More Round", "Fresh Start",
    "Wild Guessers"};
constexpr std::string_view kLooks[] = {"Amber",  "Bold",   "Cosmic", "Dapper", "Eager",  "Flying",
                                       "Golden", "Hidden", "Iron",   "Merry",  "Nimble", "Polar",
                                       "Royal",  "Silver", "Velvet", "Witty"};
constexpr std::string_view kBands[] = {"Badgers",  "Comets",   "Dragons", "Foxes",  "Herons",
                                       "Lanterns", "Otters",   "Poets",   "Ravens", "Riddlers",
                                       "Scribes",  "Thinkers", "Voyagers"};
constexpr int64_t kRequirements[] = {0, 0, 500, 1000, 2500, 5000, 10000, 25000};  // by two tiers

constexpr std::string_view kCrowdIdPrefix = "member-";
constexpr int kUnattached = 200;

// Two go up from each group, and whoever is twelfth or worse goes down. With these sizes as many
// come into each tier as leave it.
int ClubsIn(int tier) {
  // The 26 at the bottom form two groups of 13 and send four up. The 15 above them send four down,
  // the 12th to the 15th, and two up; a tier of 13 sends two each way.
  return tier == Club::kBottomTier       ? std::size(kFirstClubs)
         : tier == Club::kBottomTier - 1 ? 15
                                         : 13;
}

}  // namespace

Club Crowd::Draft(int number) {
  const int later = number - static_cast<int>(std::size(kFirstClubs));
  Club club;
  // The lengths of the two lists have no common divisor, so all pairs come up.
  club.name =
      later < 0 ? std::string(kFirstClubs[number])
                : Concat(kLooks[later % std::size(kLooks)], " ", kBands[later % std::size(kBands)]);
  club.motto = ClubTalk::Motto(number * 5);
  club.crest = number * 7 % kCrests;
  return club;
}

Crowd::Crowd(ServerCall& call) : people(People::Seeded(call)) {
  for (int tier = Club::kBottomTier; tier >= Club::kTopTier; --tier) {
    const int height = Club::kBottomTier - tier;
    for (int place = 0; place < ClubsIn(tier); ++place) {
      const int number = static_cast<int>(clubs.size());
      Club& club = clubs.emplace_back(Draft(number));
      club.id = number + 1;
      club.tier = tier;
      club.group = height == 0 ? place % 2 : 0;
      club.closed = number % 6 == 5;
      club.requirement = number % 8 == 3 && height == 0 ? 500 : kRequirements[(height + 1) / 2];
      if (number < People::kClubs) continue;
      const int size = height == 0 ? 5 : 9 + 2 * height + number % 4;
      for (int seat = 0; seat < size; ++seat) AddPerson(number, 1 + 0.04 * height);
    }
  }
  for (int i = 0; i < kUnattached; ++i) AddPerson(Person::kNoClub, 1);

  rosters.resize(clubs.size());
  for (int id = 1; const Person& person : people)
    (person.club == Person::kNoClub ? unattached : rosters[person.club]).push_back(id++);
}

void Crowd::AddPerson(int club, double keenness) {
  const int number = static_cast<int>(people.size());
  // Seeded by the place, so the same place throws the same dice each time. Portrait, pace and
  // level draw in this order; another throw in between would change those after it.
  StableRandom dice(number);
  Person& person = people.emplace_back();
  person.id = Concat(kCrowdIdPrefix, number);
  person.name = People::Name(number * 37);
  person.avatar = People::Portrait(number * 37, dice);
  person.club = club;
  person.worth = people.front().worth;
  // The power pulls the throws to the slow end: 0.5 gives 0.5 + 17.5 * 0.177, about 3.6, while the
  // highest comes near 18.
  person.pace = keenness * (0.5 + 17.5 * std::pow(dice.FloatBelowOne(), 2.5));
  person.level = 6 + static_cast<int>(person.pace * dice.FromTo(5, 120) * keenness);
}

int Crowd::MembershipOf(const std::string& person) const {
  // A -1 turns into a huge size_t and fails the test of the size. The whole id is compared as
  // well, so another id that happens to end in such a number gives 0.
  const size_t number = Json(person.substr(person.rfind('-') + 1)).Int(-1);
  return number < people.size() && people[number].id == person ? static_cast<int>(number) + 1 : 0;
}
