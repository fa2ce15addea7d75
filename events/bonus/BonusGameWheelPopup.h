#pragma once
// A wheel whose wedges hold coins and golden currency by turns. The prize is the player's as soon
// as SPIN is pressed; the turning and COLLECT only show it.

#include "engine/data/Names.h"
#include "engine/data/Random.h"
#include "engine/ui/Sprites.h"
#include "events/bonus/BonusGamePopup.h"

class BonusGameWheelWedge;

class BonusGameWheelPopup : public BonusGamePopup {
 public:
  enum class AwardType { None, Coin, GoldenCurrency };
  struct WheelPrizeData {
    AwardType prizeType = AwardType::None;
    int prizeAmount = 0;
  };

  Ref<Label> descriptionLabel;
  Ref<Button> buttonSpin, buttonCollect, buttonClose;  // the last is never shown
  Ref<SceneObject> spinContainer;
  Ref<SceneObject> pointer;                      // each passing wedge flicks it
  std::vector<Ref<BonusGameWheelWedge>> wedges;  // clockwise, from the pointer
  Ref<CurrencyCollectAnimationInstantiator> goldenCurrencyAnimControl;
  SpriteRef spriteIconGoldenCurrency;  // none: that of the game
  SpriteRef spriteIconCoin;
  int minSpinCount = 3, maxSpinCount = 5;  // whole turns
  float spinDuration = 4;
  float pullbackDegree = 15;

  std::vector<WheelPrizeData> prizeList;  // one for each wedge
  int prizeIndex = 0;                     // the winner

  BonusGameWheelPopup();
  void Init();
  void Spin();
  void OnSpinComplete();
  void Collect();
  void CloseProperly();
  const SpriteRef& GetAwardIcon(AwardType type) const;
  template <class T>
  static std::vector<T> ShuffleAwardArray(std::vector<T> awards) {
    Random().Shuffle(awards);
    return awards;
  }

  // For the debug panel; on test devices only.
  static AwardType QAHACK_ForceAwardType();
  static void SetQAHACK_ForceAwardType(AwardType type);
  static AwardType& qaHackFlagAwardType;

  void OnStart() override { Init(); }

 private:
  void Turn();
  void FlickPointer();

  int wheelOffset = 0;  // the wedge at which it last stopped
  int wedgesPassed_ = 0;
};
ENUM_NAMES(BonusGameWheelPopup::AwardType, None, Coin, GoldenCurrency)
