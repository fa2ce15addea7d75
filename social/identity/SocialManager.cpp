/*
 * Decides which name and picture stand for the player. A named club profile goes first; otherwise
 * the stored values are used, and made up and saved the first time they are needed. Both getters
 * follow the same path, so name and picture come from the same source. The random makers keep no
 * state and can serve for others too.
 */
#include "social/identity/SocialManager.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"

namespace KVQ::Social {

// Any of these may stand before any of the nouns, so each has to fit them all. Both lists may grow
// or shrink freely, as the pick goes by their size and names are saved as text, not by index.
static constexpr std::string_view _Adjectives[] = {
    "Clever",   "Charming", "Lucky",   "Blessed",  "Upscale", "Opulent",   "Likable",   "Sweet",
    "Alluring", "Magnetic", "Golden",  "Elite",    "Brainy",  "Brilliant", "Handsome",  "Pretty",
    "Foxy",     "Savvy",    "Pro",     "Wise",     "Witty",   "Smart",     "Sprightly", "Slick",
    "Cunning",  "Subtle",   "Bright",  "Crazy",    "Cuddly",  "Racy",      "Spicy",     "Slinky",
    "Warm",     "Cool",     "Smooth",  "Smarmy",   "Wintry",  "Tranquil",  "Dreamy",    "Liberal",
    "Carefree", "Sparkly",  "Exotic",  "Tender",   "Wild",    "Daring",    "Loving",    "Poetic",
    "Gentle",   "Romantic", "Ardent",  "Sultry",   "Fervent", "Devout",    "Pious",     "Hearty",
    "Eager",    "Fiery",    "Wishful", "Heated",   "Zealous", "Fierce",    "Strong",    "Powerful",
    "Earnest",  "Keen",     "Bold",    "Stormy",   "Untamed", "Mighty",    "Neon",      "Flying",
    "Tricky",   "Sturdy",   "Zen",     "Rosy",     "Flowery", "Major",     "Cosmic",    "Blazing",
    "Mega",     "Delicate", "Elegant", "Fragile",  "Rare",    "Soft",      "Profound",  "Flawless",
    "Fine",     "Great",    "Grand",   "Superior", "Lovely",  "Ornate",    "Dapper",    "Stylish",
    "Noble",    "Chic",     "Classy",  "Jazzy",    "Nifty",   "Trendy",    "Dashing",   "Ritzy",
    "Sassy",    "Showy"};
static constexpr std::string_view _Nouns[] = {
    "Gambler", "Cowgirl",  "Cowboy",    "Mistress", "Master",  "Captain", "Momma",   "Papa",
    "Alien",   "Artist",   "Guru",      "Maestro",  "Savant",  "Maven",   "Mermaid", "Merman",
    "Angel",   "Wrangler", "Officer",   "King",     "Queen",   "Soldier", "Winner",  "Coach",
    "Viking",  "Elf",      "Lioness",   "Puma",     "Warrior", "Ruler",   "Chief",   "Highroller",
    "Biker",   "Gangster", "Princess",  "Prince",   "Jester",  "Joker",   "Pioneer", "Goddess",
    "Mayor",   "Player",   "Aardvark",  "Alpaca",   "Llama",   "Badger",  "Dolphin", "Unicorn",
    "Koala",   "Coyote",   "Falcon",    "Goose",    "Jackal",  "Jaguar",  "Magpie",  "Panther",
    "Wizard",  "Raven",    "Seahorse",  "Swan",     "Bandit",  "Heiress", "Prodigy", "Egghead",
    "Celeb",   "Hotshot",  "Superstar", "Aviator",  "Magnate", "Bigwig",  "Hero",    "Daredevil",
    "Heroine", "Pirate",   "Outlaw",    "Pilgrim",  "Settler", "Jewel",   "Duke",    "Baron",
    "Dame",    "Lady",     "Knight",    "Admiral",  "Deacon",  "Diva",    "Mystic",  "Saint",
    "Sister",  "Prophet",  "Lotus",     "Pharaoh",  "Turtle",  "Bunny",   "Mogul",   "Tycoon",
    "Empress", "Czar",     "Butterfly", "Ladybug"};

// Marks a name that was not chosen yet, in the club profile as well as in the stored properties. A
// made-up name has two words, so it can't be mistaken for this one.
static constexpr std::string_view kNoName = "Player";
// Outside the range of the random numbers, which start at 0, so a picture that was drawn is not
// drawn again.
static constexpr int kNoAvatar = -1;

// Needs a current player with properties. It is looked up at each call, so the values are those of
// whoever is the player now.
static PlayerProperties& Stored() {
  return *App::Player()->properties;
}

// Nothing when the clubs have no answer or still hold the placeholder name. The club's picture is
// then passed over as well, even if it has one.
static std::optional<SocialManager::Identity> ChosenInClub() {
  const auto profile = SocialManager::ClubProfile()();
  return profile && profile->name != kNoName ? profile : std::nullopt;
}

// May write: the first call without a club name draws one and saves it, and later calls return the
// same. The stored name stays untouched while the club's is in use, and shows again if that goes.
std::string SocialManager::ProfileName() {
  if (const auto profile = ChosenInClub()) return profile->name;
  if (Stored().profile_name == kNoName) ResetProfileName();
  return Stored().profile_name;
}

int SocialManager::AvatarID() {
  if (const auto profile = ChosenInClub()) return profile->AvatarId;
  if (Stored().profile_avatar_id == kNoAvatar) ResetProfileAvatar();
  return Stored().profile_avatar_id;
}

// Draws a new name even if there is one already. While a named club profile exists, ProfileName
// goes on returning the club's.
void SocialManager::ResetProfileName() {
  Stored().profile_name = GetRandomProfileName();
  Stored().Save(true);
}

void SocialManager::ResetProfileAvatar() {
  Stored().profile_avatar_id = GetRandomAvatarID();
  Stored().Save(true);
}

std::string SocialManager::GetRandomProfileName() {
  const std::string_view adjective = _Adjectives[Random().Below(std::size(_Adjectives))];
  return Format("{0} {1}", adjective, _Nouns[Random().Below(std::size(_Nouns))]);
}

// Gives 0 to 24. AvatarConfig needs at least MAX_AVATARS pictures for this, since it answers a
// number beyond its list with a random picture, which could differ from call to call.
int SocialManager::GetRandomAvatarID() {
  return Random().Below(MAX_AVATARS);
}

}  // namespace KVQ::Social
