#pragma once
// Another device of his, on which he has got further from here, and which has not heard of what he
// does here next:
//
//   const OtherDevice tablet;
//   Tap("Hint");
//   EXPECT_EQ(tablet.Gems(), 100);

#include "app/App.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/WholePlayer.h"

// As on a device that has stayed there, and heard of nothing since.
inline void GoBackTo(const Json& save) {
  const Json had = Ledger::Had();
  for (const auto& [id, amounts] : had.Members()) Prefs::DeleteKey(Concat(Ledger::kHad, id));
  WholePlayer::PutBack(save);
}

class OtherDevice {
 public:
  OtherDevice() {
    Ledger::WriteLine();
    save_ = WholePlayer::Save();
    save_.Edit("whole").Set("player_level", 999);
    save_.Edit("texts").Set("save_deeds_device", "tablet");
  }

  // The server tells this one of it.
  void IsHeardOf() const {
    const Json save = Json().Set("name", "tablet").Set("copy", save_.Write());
    WholePlayer::ComesBack(
        Json().Set("user", Json().Set("id", App::Player()->id)).Set("save", save));
  }

  // As soon as both saves are joined.
  int Gems() const {
    Ledger::WriteLine();
    return JoinedSave::Of(save_, WholePlayer::Save())["whole"]["player_gems"].Int();
  }

 private:
  Json save_;
};
