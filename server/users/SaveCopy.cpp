#include "server/users/SaveCopy.h"

#include "server/users/Users.h"

#include <algorithm>

// Where the game keeps them (app/due/).
static constexpr std::string_view kGiven = "iap_granted", kReceipts = "iap_receipts",
                                  kDue = "iap_came_along", kAwards = "awards_received";

static constexpr size_t kLongest = 900'000;      // bytes
static constexpr int64_t kMostCommas = 100'000;  // reading costs time with every value

static bool Contains(const Json& list, std::string_view text) {
  return std::ranges::find(list, Json(text)) != list.end();
}

SaveCopy::SaveCopy(const std::string& text) {
  if (text.size() <= kLongest && std::ranges::count(text, ',') <= kMostCommas)
    save_ = Json::Parse(text).value_or(Json());
}

int SaveCopy::level() const {
  const Json& numbers = save_["whole"];
  const bool hasBegun = numbers["player_client_created"].Int() > 0;
  return hasBegun ? Users::LevelOf(Json().Set("level", numbers["player_level"])) : 0;
}

Json SaveCopy::Part(std::string_view key) const {
  return Json::Parse(save_["texts"][key].Text()).value_or(Json());
}

Json SaveCopy::Due() const {
  return Part(kDue);
}

Json SaveCopy::Bought() const {
  Json all = Part(kReceipts);
  const Json due = Due();
  for (const auto& [token, goods] : due.Members()) all.Set(token, goods);
  return all;
}

void SaveCopy::BringAlong(const SaveCopy& other) {
  const Json bought = other.Bought(), given = Part(kGiven);
  Json due = Due();
  for (const auto& [token, goods] : bought.Members())
    if (!Contains(given, token)) due.Set(token, goods);
  if (due.size() > 0) save_.Edit("texts").Set(kDue, due.Write());
}

bool SaveCopy::HasAward(std::string_view id) const {
  return Contains(Part(kAwards), id);
}
