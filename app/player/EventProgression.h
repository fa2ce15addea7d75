#pragma once
// The bases of what features keep of a player's progress: an EventProgression is one JSON text
// under a settings key of its own. A record names its members once, with their stored names:
//
//   struct LanternsProgress : EventProgression {
//     int run = 0, lit = 0;
//     std::string_view Key() const override { return "lanterns_prg"; }
//   };
//
//   DESCRIBE(LanternsProgress) {
//     FIELDS(run);
//     Field("lit_lanterns", &LanternsProgress::lit).Mark("least", "0");
//   }
//
// What is absent, damaged or out of bounds when it is loaded leaves the member as it was. For what
// else members can be, see EncodableModel.h.

#include "app/support/EncodableModel.h"

#include <string_view>

class EventProgression : public EncodableModel {
 public:
  virtual std::string_view Key() const { return {}; }
  virtual bool IsEnciphered() const { return false; }  // for what is worth coins, as in CKeystash

  virtual void LoadFromJSON();
  virtual void SaveToJSON();
  virtual void Delete();
};

// Each member under a settings key of its own: truth values and enumerations marked "number" as
// whole numbers, too. New records are rather an EventProgression.
class Progression : public EncodableModel {
 public:
  virtual void Load();
  virtual void Save();
  virtual void Delete();
};
