#pragma once
// An expert's card and its rows of stars, as the collection, the profile, gifts and the list of
// advisers show them.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class QZRExpert;
class QZRExpertProgressData;
struct ExpertLevelReq;
struct QZRCategoryProficiencies;

class QZRExpertProficiencyDisplay : public Component {
 public:
  Ref<Image> categoryIcon;
  Ref<Label> categoryName;  // optional
  std::vector<Ref<SceneObject>> starBackgrounds, stars;

  void DisplayProf(const QZRCategoryProficiencies& prof);
  void UpdateProf(const QZRCategoryProficiencies& prof);  // new stars pop in
};

// Name, lock, level, cards and upgrade mark are optional.
class QZRExpertDisplay : public Component {
 public:
  static constexpr Color barBlue{70 / 255.f, 160 / 255.f, 1, 1};
  static constexpr Color barPink{248 / 255.f, 86 / 255.f, 1, 1};

  Ref<Image> background, portrait, lockImage, fillBar;
  Ref<Label> nameText, levelText, cardsText;
  std::vector<Ref<QZRExpertProficiencyDisplay>> proficiencyDisplays;
  Ref<SceneObject> upgradeMark;
  SpriteRef commonBG, uncommonBG, rareBG, epicBG;
  Ref<SceneObject> levelUpBar;

  // Without progress: an expert that the player has yet to find.
  void Init(const QZRExpert& me, const QZRExpertProgressData* progress, bool upgraded,
            bool showName);
  // The progress counts the new card already.
  void AnimateCardProgress(const QZRExpert& me, const QZRExpertProgressData* progress);

 private:
  void ShowLook(const QZRExpert& me, bool locked);
  void ShowNumbers(int level, int cards, const ExpertLevelReq* req);
  Routine RevealUpgradeMark();
};

// Nothing uses this yet. Only a face and a name, which its template gives.
class QZRExpertCardDisplay : public Component {
 public:
  Ref<Image> portrait;
  Ref<Label> nameText;

  void DisplayExpert(const QZRExpert&) {}
};
