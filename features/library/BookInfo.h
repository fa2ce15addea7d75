#pragma once
// A book of the catalogue, and what its rarity means for score, price and luck.

#include "engine/data/Names.h"

#include <string>
#include <vector>

enum class BookRarity { Common, Uncommon, Rare, SuperRare };
ENUM_NAMES(BookRarity, Common, Uncommon, Rare, SuperRare)

// As the catalogue writes it.
enum class BookRarityShorthand { C, U, R, SR };
ENUM_NAMES(BookRarityShorthand, C, U, R, SR)

struct BookInfo {
  std::string SKU;  // its key in saves and on the server
  std::string Title, Author;
  BookRarity Rarity = BookRarity::Common;
  std::string Collection;

  std::string TitleAndAuthor() const;  // for tracking
  std::string TitleKey() const;        // of its title in the player's language
  std::string ShownTitle() const;      // these two in the player's language
  std::string ShownAuthor() const;
  std::string Cover() const;  // the sprite, named after the title
  friend std::string ToText(const BookInfo& book);
};

// Entries of the catalogue, one for each copy.
using Books = std::vector<const BookInfo*>;

struct BookEconInfo {
  BookRarity Rarity;
  int LibraryValue;  // score for each copy
  int GoldenAppleCost;
  int FreeBookChance;  // percent, in every draw
};

std::string CollectionTitle(const std::string& collection);  // in the player's language
