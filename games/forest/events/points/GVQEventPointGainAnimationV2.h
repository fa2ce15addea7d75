#pragma once
// Shows the points that a level's chests brought an event: its symbol grows, then up to ten fly
// onto its counter. Open it and set it up in one frame. The level does not end while it is there.

#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"

class EventButtonPanel;
class WGEventButtonV2;

enum class GVQEventPointType { ATTACK_MADNESS, RAID_MADNESS, ISLAND_PARADISE };

class GVQEventPointGainAnimationV2 : public Component {
 public:
  static inline bool& IsActive = PerWorld(false);

  Ref<EventButtonPanel> eventButtonPanel;
  SpriteRef iconAttackMadness, iconRaidMadness, iconIslandParadise;
  Ref<Image> largePointImage, moldkitPointImage;
  Ref<SceneObject> symbolMoldkit, symbolParent, centralSymbolTransform, glow;
  Ref<Label> symbolCountText;
  Ease easeX = Ease::kInSine;
  Curve curveY;
  float duration = 0.6f, symbolInterval = 0.12f;  // seconds: of a flight, between two
  float symbolScale = 3;

  void Setup(GVQEventPointType type, int points, int initialPoints, Action onComplete);

  void OnEnabled() override;
  void OnDisabled() override { IsActive = false; }

 private:
  Routine Play();
  bool FindCounter();
  void Count();
  Routine FlySymbols();
  Tween Fly(SceneObject* symbol);
  void Complete();

  int currentPoints = 0, pendingPoints = 0;
  GVQEventPointType eventPointType = GVQEventPointType::ATTACK_MADNESS;
  Ref<WGEventButtonV2> progress;  // goes when its event ends
  Vec2 target, originalCentralSymbolPos;
  float landingScale_ = 1;
  Action onComplete;
};
