#pragma once
// A row in the list of a season: a tier between its free reward and that of the plus pass. The
// first row of the list is the header instead.

#include "engine/ui/Sprites.h"
#include "engine/ui/controls/RecyclingList.h"
#include "events/season/SeasonPassEcon.h"

class SeasonPassEventPopup;
struct TierData;

class SeasonPassTierUI : public Component, public ListRow {
 public:
  // The order of `rewardSprites`.
  enum RewardIcons {
    apple_1,
    apple_2,
    chest_bronze,
    chest_gold,
    chest_silver,
    coin_1,
    coin_2,
    coin_3,
    coin_4,
    gem_1,
    gem_2,
    petCard_1,
    petCard_2,
    petCard_3,
    petFood
  };
  static RewardIcons GetTierIcon(SeasonItem item, int amount, bool isPass);

  Ref<Image> tierIcon;
  Ref<Label> tierText;
  Ref<SceneObject> freeTierGO;   // stands for the number of tier 0
  Ref<SceneObject> reachedRail;  // the lit part of the line through the tiers
  std::vector<SpriteRef> tierIconTextures, rewardSprites;
  SceneObject* chestTooltip = nullptr;  // a template

  Ref<Button> passClaimBtn, freeClaimBtn;
  Ref<Image> passIcon, freeIcon;  // each with a button, for the tooltip of a chest
  Ref<Label> passAmountTxt, freeAmountTxt;
  Ref<SceneObject> passCollectedIcon, freeCollectedIcon;
  Ref<SceneObject> lockIcon;  // until the pass is held

  void ScrollCellIndex(int index) override;
  void OnCreated() override;

 private:
  struct Side {
    Button* claim;
    Image* icon;
    Label* amount;
    SceneObject* collected;
  };
  Side SideOf(bool isPass) const;
  SeasonPassEventPopup* SeasonPopupParent() const;

  void Clear();
  void SetHeaderTier();
  void SetupTierAward(const TierData& data);
  void ShowSide(bool isPass, bool claimable, bool collected);
  void SetFreeTier(bool isFirst);
  void AddTierDivider();
  void OnClickFreeClaimBtn() { OnClickClaim(false); }
  void OnClickPassClaimBtn() { OnClickClaim(true); }
  void OnClickClaim(bool isPass);
  void onClickImage(bool isPass);
  void DestroyTooltip();

  int tierIndex = 0;
  SeasonPassEcon::Tier tier;
  Ref<SceneObject> tooltip, tierHeader, tierDivider;
};
