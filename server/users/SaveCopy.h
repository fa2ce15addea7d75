#pragma once
// A copy of a player's save, as far as the server understands it: whether a game can begin with it,
// and what has come into it from outside, by id. Everything else in it is the game's business.

#include "engine/data/Json.h"

#include <string>
#include <string_view>

class SaveCopy {
 public:
  SaveCopy() = default;
  explicit SaveCopy(const std::string& text);  // as the game sent it

  bool playable() const { return level() > 0; }
  int level() const;  // 0 when no game can begin with it

  // Purchases for money, by the store's tokens.
  Json Bought() const;  // {token: goods}, of the last ones
  Json Due() const;     // those that are still to be given there, in the same form
  // What the other one has of them, and this one lacks, is due here.
  void BringAlong(const SaveCopy& other);

  bool HasAward(std::string_view id) const;

  std::string Write() const { return save_.Write(); }

 private:
  Json Part(std::string_view key) const;

  Json save_;
};
