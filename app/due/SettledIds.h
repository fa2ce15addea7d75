#pragma once
// The ids of what has been settled: awards received, links followed, payments honoured. Each counts
// once, however often it is told. A list has a key of the settings, and forgets its oldest.
//
//   const SettledIds received("awards_received");
//   if (received.Add(award.id)) Give(award);

#include "engine/data/Json.h"

#include <string>
#include <string_view>

class SettledIds {
 public:
  explicit SettledIds(std::string_view key, size_t most = 200) : key_(key), most_(most) {}

  bool Add(std::string_view id) const;  // false: it is there already
  bool Has(std::string_view id) const;
  void Forget(std::string_view id) const;
  Json All() const;

 private:
  std::string key_;
  size_t most_;
};
