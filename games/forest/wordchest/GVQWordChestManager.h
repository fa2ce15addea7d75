#pragma once
// Gives the player a word chest of one of three grades. The chest is only kept in the record: no
// word counts towards it, and its display stays out of sight.

#include "app/KestrelSingleton.h"
#include "games/forest/model/GVQGameEcon.h"

namespace Groveline {

class GVQWordChestManager : public KestrelSingleton<GVQWordChestManager> {
 public:
  GVQWordChestType CurrentWordChestType() const;
  int CurrentWordsRequired() const;   // Nothing calls this yet.
  int CurrentWordsCompleted() const;  // Nothing calls this yet.

  void Init();  // for a player who never had one
  void InitNewRandomData();
  void InitNewData(GVQWordChestType type);

 protected:
  void InitKestrelSingleton() override { Init(); }
};

class GVQWordChestDisplay : public Component {
 public:
  void OnStart() override { object()->SetActive(false); }
};

}  // namespace Groveline
