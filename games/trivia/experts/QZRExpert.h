#pragma once
// An expert as the game ships it: a character who knows some subcategories, each with so many
// stars. What a player has made of one is a QZRExpertProgressData.

#include "engine/draw/Sprite.h"
#include "games/trivia/econ/QuizTerms.h"

#include <string>
#include <string_view>
#include <vector>

enum class QZRExpertOutcomes {
  Remove1,  // rules out one wrong answer
  Remove2,  // leaves the right one and another
  GiveAnswer,
};

struct QZRCategoryProficiencies {
  QZRCategoryProficiencies() = default;
  QZRCategoryProficiencies(std::string_view subCategory, std::string_view maximum,
                           std::string_view starting);

  std::string subCat;                                                // in English
  int defaultPotential = 0, maxPotential = 0, currentPotential = 0;  // stars

  std::string GetLocalizedName() const;
  std::string Serialize() const;
  bool Deserialize(std::string_view text);
};

struct Proficiencies : std::vector<QZRCategoryProficiencies> {
  const QZRCategoryProficiencies* In(std::string_view subCat) const;  // none: not of this subject
};

class QZRExpert {
 public:
  std::string expertName;  // its key everywhere, also in saves
  QZRExpertRarites rarity{};
  int totalPotential = 0;
  int totalDefault = 0;  // its level when it is found
  Proficiencies myProfs;

  SpriteRef mySprite() const;
  std::string GetLocalizedName() const;
  // From fields between tabs: name, rarity, both totals, then subcategory, most and first stars of
  // each proficiency.
  bool SetupExpert(std::string_view text);
};

// A section of the collection.
struct QZRCategoryExpertEcon {
  std::string Category;
  std::vector<const QZRExpert*> experts = {};
  bool upgradeOnlyEcon = false;  // made for the moment, of those that are ready

  std::string GetLocalizedName() const;
};
