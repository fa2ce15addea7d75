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
//     Field("run", &LanternsProgress::run).Mark("run");
//     Field("lit_lanterns", &LanternsProgress::lit).Mark("least", "0");
//   }
//
// What is absent, damaged or out of bounds when it is loaded leaves the member as it was. That of
// an event marks the member that holds the id of its run, or with "timestamp" the server's stamp:
// LoadFor goes by it. For what else members can be, see EncodableModel.h.

#include "app/player/RunId.h"
#include "app/support/EncodableModel.h"

#include <string>
#include <string_view>
#include <vector>

class EventProgression : public EncodableModel {
 public:
  virtual std::string_view Key() const { return {}; }
  virtual bool IsEnciphered() const { return false; }  // for what is worth coins, as in CKeystash

  // Goes on with what is kept of that run. False when there is nothing, or only another run's: then
  // a record that is new stays so, and is that run's from now on.
  bool LoadFor(const RunId& run);
  virtual void LoadFromJSON() { Decode(Stored(), TemplateModel::Keystash); }
  virtual void SaveToJSON();
  virtual void Delete();

  // What LoadFor does, for an event that keeps no record: these settings are those of the run
  // `last`, and from now on of `next`.
  using Keys = std::vector<std::string>;
  static void ChangeRun(const Keys& keys, std::string_view last, std::string_view next);

 protected:
  virtual Json Stored() const;
  virtual Keys OwnKeys() const { return {std::string(Key())}; }
  // The run has other settings, too, whose keys begin so.
  virtual std::string_view OtherKeys() const { return {}; }
  virtual void TakeRun(const RunId& run);
  virtual std::string RunOf(const Json& stored) const;  // empty: none
};

// What a component keeps without a record: those of its own members that are marked "kept".
class OwnProgression : public EventProgression {
 public:
  struct Place {
    std::string_view key, run = "id";  // the name of the run's id there
    bool isEnciphered = true;
  };
  OwnProgression(Component& owner, const Place& place) : owner_(owner), place_(place) {}

  std::string_view Key() const override { return place_.key; }
  bool IsEnciphered() const override { return place_.isEnciphered; }
  Json Encode(TemplateModel = TemplateModel::Keystash) const override {
    return EncodeKept(owner_, Json().Set(place_.run, run_));
  }
  bool Decode(const Json& map, TemplateModel = TemplateModel::Keystash) override {
    return DecodeKept(map, owner_), true;
  }

 protected:
  void TakeRun(const RunId& run) override { run_ = run.id; }
  std::string RunOf(const Json& stored) const override { return stored[place_.run].Text(); }

 private:
  Component& owner_;
  const Place place_;
  int run_ = 0;
};

// Each member under a settings key of its own: truth values and enumerations marked "number" as
// whole numbers, too. New records are rather an EventProgression.
class Progression : public EventProgression {
 public:
  virtual void Load() { Decode(Stored(), TemplateModel::Keystash); }
  virtual void Save();
  void LoadFromJSON() override { Load(); }
  void SaveToJSON() override { Save(); }

 protected:
  Json Stored() const override;
  Keys OwnKeys() const override;
};
