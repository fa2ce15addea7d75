/*
 * Builds an expert from one line of tab-separated text and turns its English names into sprite
 * paths and localization keys. SetupExpert creates the proficiencies, whose current stars begin at
 * the starting number; Serialize and Deserialize carry a single proficiency through a save as JSON
 * text. The English names serve both as keys and as fallback texts, so renaming an expert or a
 * subcategory also changes the lookups built from it.
 */
#include "games/trivia/experts/QZRExpert.h"

#include "common/Localization.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/ui/Sprites.h"
#include "games/trivia/econ/QZREcon.h"

#include <algorithm>

// Spaces become underscores and letters lower case, so "Old Owl" gives "old_owl"; punctuation
// stays.
static std::string Slug(std::string_view name) {
  std::string slug = ToLower(name);
  std::ranges::replace(slug, ' ', '_');
  return slug;
}

// ---- a proficiency ----

QZRCategoryProficiencies::QZRCategoryProficiencies(std::string_view subCategory,
                                                   std::string_view maximum,
                                                   std::string_view starting)
    : subCat(subCategory),
      defaultPotential(Json(starting).Int()),
      maxPotential(Json(maximum).Int()),
      currentPotential(defaultPotential) {}

std::string QZRCategoryProficiencies::GetLocalizedName() const {
  const std::string key = "experts_subject_" + Slug(subCat);
  return Localization::Localize(key, subCat);
}

// The starting stars are not written, so a proficiency read into a fresh object has a
// defaultPotential of 0.
std::string QZRCategoryProficiencies::Serialize() const {
  return Json()
      .Set("c", ToText(currentPotential))
      .Set("sc", subCat)
      .Set("mp", ToText(maxPotential))
      .Write();
}

bool QZRCategoryProficiencies::Deserialize(std::string_view text) {
  const Json stored = Json::Parse(text).value_or(Json());
  // An object that lacks a key fails here without a log. Other unusable text falls through to the
  // -1 defaults below and ends in the warning. Zero stars are valid.
  if (stored.IsObject() && !(stored.Has("c") && stored.Has("sc") && stored.Has("mp"))) return false;
  subCat = stored["sc"].Text();
  currentPotential = stored["c"].Int(-1);
  maxPotential = stored["mp"].Int(-1);
  if (currentPotential >= 0 && maxPotential >= 0) return true;
  Log::Warning("broken prof data");
  return false;
}

const QZRCategoryProficiencies* Proficiencies::In(std::string_view subCat) const {
  const auto found = std::ranges::find(*this, subCat, &QZRCategoryProficiencies::subCat);
  return found == end() ? nullptr : &*found;
}

// ---- an expert ----

SpriteRef QZRExpert::mySprite() const {
  return Sprites::Get("games/trivia/experts/portraits/" + Slug(expertName));
}

std::string QZRExpert::GetLocalizedName() const {
  const std::string key = "experts_" + Slug(expertName);
  return Localization::Localize(key, ToUpper(expertName));
}

static bool IsSubCategory(std::string_view name) {
  const QZREcon::UnlockLevels& all = QZREcon::DefaultCategoryUnlockLevels();
  return std::ranges::find(all, name, &QZREcon::UnlockLevel::subCategory) != all.end();
}

// On failure the name and rarity may be set already, so the caller has to drop the object.
bool QZRExpert::SetupExpert(std::string_view text) {
  const std::vector<std::string> fields = Split(text, "\t");
  if (fields.size() < 4 || fields[0].empty()) return false;
  expertName = fields[0];
  // An unknown rarity is logged but does not reject the expert.
  if (!FromText(fields[1], rarity)) Log::Error(fields[1], " is not defined\n", text);
  if (!FromText(fields[2], totalPotential) || !FromText(fields[3], totalDefault)) return false;
  myProfs.clear();
  // Proficiencies come in threes from field 4 on. Ten fields give groups at 4 and 7; with nine,
  // the second is incomplete and is dropped. A group whose subcategory the economy does not list
  // is skipped too.
  for (size_t i = 4; i + 2 < fields.size(); ++i)
    if (IsSubCategory(fields[i])) myProfs.emplace_back(fields[i], fields[i + 1], fields[i + 2]);
  return true;
}

std::string QZRCategoryExpertEcon::GetLocalizedName() const {
  // This title was localized when the section was made.
  if (upgradeOnlyEcon) return Category;
  const std::string key = "category_" + ToLower(Category);
  return Localization::Localize(key, ToUpper(Category));
}
