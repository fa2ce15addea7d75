/*
 * Holds the two fixed tables of zoo tiles and chooses which monthly tile to offer. The choice
 * starts at the place that belongs to the month and walks once round the table, past what is owned
 * and past the last one offered. Results are pointers into the tables, which live as long as the
 * program, so callers can keep them and compare them by address.
 */
#include "features/daily/zoo/ZooTile.h"

#include "engine/data/DateTime.h"
#include "engine/data/Text.h"
#include "words/levels/Lists.h"

std::string ZooTile::ToString() const {
  return Format("name: {0}, requiredStars: {1}, funFact: {2}", name, requiredStars, funFact);
}

// The order is by rising stars, and a new tile has to keep it. The size stands in the type here
// and in the header, so both change with the table.
constinit const std::array<ZooTile, 23> ZooTilePool::LifetimeZooTiles = {{
    {"Sheep", 1, "A sheep's wool never stops growing."},
    {"Sloth", 5, "Sloths can take a week to digest their food."},
    {"Chinchilla", 10, "Chinchillas bathe in volcanic ash to keep their fur clean."},
    {"Penguin", 15, "Penguins give their mates a rock or pebble as a gift."},
    {"Wolf", 25, "Wolves live in packs of up to 20."},
    {"Ostrich", 50, "Ostriches can run faster than most horses."},
    {"Crocodile", 75,
     "Crocodiles do not have sweat glands and release heat through their mouths. They often sleep "
     "with their mouths open and may pant like a dog."},
    {"Zebra", 100, "Every zebra has a unique pattern of black and white stripes."},
    {"Kangaroo", 125, "Kangaroos cannot walk backwards."},
    {"Gorilla", 150,
     "Gorillas have unique noseprints, much like human fingerprints, which can be used to identify "
     "individuals."},
    {"Giraffe", 175, "Baby giraffes can stand up and even run within an hour of being born."},
    {"Koala", 200, "Koalas can sleep up to 20 hours a day."},
    {"Owl", 250, "Owls can rotate their necks 270 degrees."},
    {"Hippo", 300, "Hippos can't swim."},
    {"Tiger", 350, "The tiger is the biggest species of the cat family."},
    {"Rhino", 400,
     "Rhino horns are made of keratin, the same substance that makes up human nails and hair."},
    {"Elephant", 450, "Elephants can't jump."},
    {"Lion", 500, "A lion’s roar can be heard from as far as 5 miles away."},
    {"Skunk", 600, "The smell of a skunk can be detected by a human a mile away."},
    {"Hummingbird", 750, "Hummingbirds beat their wings 60 to 80 times per second."},
    {"Dolphin", 1000, "Dolphins have names for one other."},
    {"Sea Otter", 1500,
     "Sea otters hold each other's paws when they sleep so they don't drift apart."},
    {"Bear", 2000,
     "Bears can be found in almost all areas within the temperate zones of the earth."},
}};

// The position counts here: ForMonth turns a month into an index, so inserting or moving a tile
// changes what the later months start from.
constinit const std::array<ZooTile, 18> ZooTilePool::MonthlyZooTiles = {{
    {"Monkey", 100, "Groups of monkeys are known as a ‘tribe’."},
    {"Rabbit", 100, "Rabbits purr when they’re content."},
    {"Ant", 100, "For every human in the world there are one million ants."},
    {"Snake", 100, "Snakes can open their mouths up to 150 degrees."},
    {"Beaver", 100, "The large front teeth of the beaver never stop growing."},
    {"Snail", 100, "A snail can sleep for three years."},
    {"Flamingo", 100, "A group of flamingos is called a \"flamboyance.\""},
    {"Woodpecker", 100, "A woodpecker can peck 20 times per second."},
    {"Horse", 100, "Horses were domesticated by humans more than 3000 years ago."},
    {"Lizard", 100, "Lizards can detach their tails if caught by predators."},
    {"Fox", 100, "Arctic Foxes don't shiver until -70° celsius."},
    {"Moose", 100, "Moose lose their antlers once a year."},
    {"Pig", 100, "Pigs don't sweat."},
    {"Goat", 100, "Goats were the first animals domesticated by man in 10,000 B.C."},
    {"Rooster", 100, "Roosters love to crow at any time of day, not just sunrise."},
    {"Bat", 100, "Bats are the only mammals that can fly."},
    {"Squirrel", 100,
     "Millions of trees grow every year thanks to squirrel's forgetting where they put their "
     "nuts."},
    {"Rat", 100, "Rats can laugh."},
}};

// The name must match exactly, capitals included.
const ZooTile* ZooTilePool::Monthly(std::string_view name) {
  for (const ZooTile& tile : MonthlyZooTiles)
    if (tile.name == name) return &tile;
  return nullptr;
}

const ZooTile* ZooTilePool::ForMonth(DateTime month, const std::vector<const ZooTile*>& owned,
                                     std::string_view last) {
  const int count = std::ssize(MonthlyZooTiles);
  // November 2019 gives 12 * 0 + 11 - 11 = 0, January 2020 gives 12 + 1 - 11 = 2, and April 2021
  // gives 17, the last place.
  int first = (month.year() - 2019) * 12 + month.month() - 11;  // months since the first tile
  // Months before or after the table start from the first tile. This also keeps the index below
  // from being negative.
  if (first < 0 || first >= count) first = 0;
  for (int i = 0; i < count; ++i) {
    // The remainder wraps the walk: from place 16 of 18 it goes 16, 17, 0, 1 and so on, and meets
    // each tile once.
    const ZooTile& tile = MonthlyZooTiles[(first + i) % count];
    // Owned tiles are looked up by pointer, so the list has to point into this table and not at
    // copies.
    if (!Holds(owned, &tile) && tile.name != last) return &tile;
  }
  // Here each tile is either owned or the last one. If the last one is not owned, it is offered
  // again. A name that is not in the table gives null, as does a last tile that is owned.
  const ZooTile* const again = Monthly(last);
  return Holds(owned, again) ? nullptr : again;
}
