#pragma once
// An attack: a target on everything that a rival has built, and a mallet that draws lightning. The
// tap decides and books the outcome; the rest is show. Until then the player may choose another
// rival, for revenge.

#include "app/KestrelSingleton.h"
#include "events/points/AttackStartLightning.h"
#include "games/restaurant/rivals/screens/RivalScreen.h"

namespace Larderlux {

class LDQRestaurantObject;

// The bolt that ends in an explosion.
class LDQAttackExplosionEffects : public AttackStartLightning {
 public:
  Ref<SceneObject> explosion;

  // The bolt comes from where it strikes nobody on its way, and the explosion reaches no face.
  void SparePeople(const SceneObject* room);
  void OnEnabled() override;

 protected:
  void OnStruck() override { explosion->SetActive(true); }
};

class LDQAttackScreenMain : public KestrelSingleton<LDQAttackScreenMain>, public RivalScreen {
 public:
  enum class AttackOpponentType { Random, Revenge, Friend };

  Ref<Button> buttonRevenge;
  Ref<SceneObject> topUI, RevengeBtnGo;  // for the tutorial to point at
  Ref<Label> restaurantLabel;
  Ref<SceneObject> targetContainer;
  SceneObject* moldkitTarget = nullptr;
  Ref<SceneObject> bottomUIScale, hammerTransform, attackBg, blockShield;
  Ref<AttackStartLightning> attackStartLightning;
  Ref<LDQAttackExplosionEffects> attackExplosionEffects;
  Ref<SceneObject> successGroup, blockedGroup, successPicture, blockedPicture;
  Ref<Label> successMessageOpponent, successMessageCoins, blockedMessageOpponent,
      blockedMessageCoins;

  // Nothing calls this yet.
  const UserRestaurantProfile& CurrentOponent() const { return opponent; }
  bool IsCurrentOpponent(const UserRestaurantProfile& profile) const {
    return profile.serverId == opponent.serverId;
  }
  // Without a target: this screen's random rival. The targets wait for ShowAttackSpots.
  void ShowUserRestaurant(const UserRestaurantProfile* target, AttackOpponentType type);
  void ShowAttackSpots(float delay);
  void OnAttackSpotClicked(int spotId);
  void OnRevengeButtonClicked();

  bool over() const override { return attacked_ || buttonAttackSpots.empty(); }
  void OnEnabled() override;
  void OnStart() override;

 private:
  Routine ShowStartUI();
  void ShowTopUI();
  void HideTopUI();
  void Clear();
  void InitializeAttackSpots();
  void CheckShowFtux();
  void EndAttack(int restaurantId);
  Routine Strike(Ref<LDQRestaurantObject> attacked);
  void ShowResultScreen();

  AttackOpponentType opponentType = AttackOpponentType::Random;
  std::vector<Ref<Button>> buttonAttackSpots;
  std::vector<Tween> buttonAttackSpotsIdleSeq;
  std::optional<UserRestaurantProfile> initialRandomOpponent;
  bool attacked_ = false, isSuccessful = false;
  Decimal rawCoinsRewarded;  // before the bet is multiplied in
  bool isFirstAttackFTUX = false, isSecondAttackFTUX = false;
};

}  // namespace Larderlux

ENUM_NAMES(Larderlux::LDQAttackScreenMain::AttackOpponentType, Random, Revenge, Friend)
