#pragma once
// Keys, spins and the like, each of which brings something by chance when it is used. His devices
// know each one by an id, so what it brings comes once, though he uses it on two.
//
//   keys = Chances::Keep("keys", keys);  // when the record is read, and whenever they change
//   ...
//   const SameDraw draw(Chances::Next("keys"));
//   const Ledger::Once once(Chances::Next("keys"));

#include "engine/data/Json.h"

class Chances {
 public:
  // So many are in the record: how many of them he has not used on another device. The first go
  // first. New ones are others on each device, unless they come by an id (Ledger::Once), or it is
  // known what they are `of`.
  static int Keep(std::string_view what, int count, std::string_view of = {});
  static std::string Next(std::string_view what);  // the id of the first

  // For a record that the server has, too.
  static Json Ids(std::string_view what);
  static void Take(std::string_view what, const Json& ids);
};
