#pragma once
// Puts the spin piece on the board of each level, and keeps the tag on the event's button in step
// with the bank. It stands beside the handler; the piece moves by itself, as a CellThing.

#include "engine/scene/Component.h"

class CellThing;

class SpinKingEventButtonTag : public Component {
 public:
  Ref<SceneObject> obtained_ring, no_new_spins_ring, max_tag;

  Routine ShowObtainedRing();
};

class SpinKingEventUIController : public Component {
 public:
  void UpdateSpinCollectionUI();
  int spinWordIndex() const;  // -1 without a piece

  void OnUpdate() override;

 private:
  void InitializeSpinPiece();
  void CollectSpinPiece();
  void FixStarredCoinUI();

  Ref<CellThing> spinPiece;
  Ref<SpinKingEventButtonTag> eventBtnTag;
};
