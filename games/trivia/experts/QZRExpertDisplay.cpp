/*
 * Fills an expert's card from the shipped expert and, if there is one, the player's progress, and
 * animates the changes. Init sets the whole card: look, numbers, bar, upgrade mark and rows of
 * stars. AnimateCardProgress then replays the gain of one card on the bar, and UpdateProf pops in
 * stars that were not lit before. Both animations start from what is on the card already, so Init
 * or DisplayProf has to come first.
 */
#include "games/trivia/experts/QZRExpertDisplay.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "ui/audio/WGSFXController.h"

#include <algorithm>

DESCRIBE(QZRExpertProficiencyDisplay, Component) {
  REQUIRED(categoryIcon, starBackgrounds, stars);
  FIELDS(categoryName);
}
// The objects listed as required are used below without a null test. A new use of the lock, a text
// or the upgrade mark has to test it first, as the others do.
DESCRIBE(QZRExpertDisplay, Component) {
  REQUIRED(background, portrait, fillBar, proficiencyDisplays, levelUpBar);
  FIELDS(lockImage, nameText, levelText, cardsText, upgradeMark, commonBG, uncommonBG, rareBG,
         epicBG);
}
DESCRIBE(QZRExpertCardDisplay, Component) {
  FIELDS(portrait, nameText);
}

// Without a sound controller the animation simply runs silent.
static void Pop(SceneObject* where) {
  if (auto* const effects = WGSFXController::Instance()) effects->PlaySFX(SFXType::SmallPop, where);
}

// ---- a row of stars ----

void QZRExpertProficiencyDisplay::DisplayProf(const QZRCategoryProficiencies& prof) {
  categoryIcon->SetSprite(QZRUtils::Instance()->GetCategoryIcon(prof.subCat));
  if (categoryName) categoryName->SetText(prof.GetLocalizedName());
  for (int i = 0; i < std::ssize(starBackgrounds); ++i)
    starBackgrounds[i]->SetActive(i < prof.maxPotential);
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < prof.currentPotential);
}

// Compares with the stars now lit, so the row must have shown this same proficiency before. With
// two lit and currentPotential at 3, only the third pops in. It never puts out a star and leaves
// the icon and name alone.
void QZRExpertProficiencyDisplay::UpdateProf(const QZRCategoryProficiencies& prof) {
  for (int i = 0; i < std::min<int>(prof.currentPotential, std::ssize(stars)); ++i) {
    if (stars[i]->active()) continue;
    stars[i]->SetActive(true);
    Tween::Scale(stars[i], 1, 0.4f).From(Vec2{2.5f, 2.5f}).SetEase(Ease::kOutBack);
    Pop(stars[i]);
  }
}

// ---- the card ----

static const ExpertLevelReq* NextLevel(const QZRExpert& me, const QZRExpertProgressData* progress) {
  return QZRExpertsController::Instance()->getEcon().getReqFromExpert(me, progress);
}

static float Share(int cards, const ExpertLevelReq& req) {
  return static_cast<float>(cards) / static_cast<float>(req.cardsNeeded);
}

void QZRExpertDisplay::Init(const QZRExpert& me, const QZRExpertProgressData* progress,
                            bool upgraded, bool showName) {
  if (nameText) {
    nameText->object()->SetActive(showName);
    nameText->SetText(me.GetLocalizedName());
  }
  // Progress alone does not unlock an expert: one with cards but not yet unlocked still looks
  // locked.
  ShowLook(me, !progress || !progress->unlocked);

  const ExpertLevelReq* const req = NextLevel(me, progress);
  const int cards = progress ? progress->cardsOwned : 0;
  // Having no next level counts as full once there are cards, which is also what makes *req valid
  // below. With 5 needed, 3 cards fill 0.6 in blue, and 5 fill the bar in pink and show the mark.
  // At the top level any spare cards give a full pink bar without the mark.
  const bool full = cards > 0 && (!req || cards >= req->cardsNeeded);
  ShowNumbers(progress ? progress->level() : me.totalDefault, cards, req);
  fillBar->SetFill(full ? 1 : cards > 0 ? Share(cards, *req) : 0);
  fillBar->SetColor(full ? barPink : barBlue);
  if (upgradeMark) upgradeMark->SetActive(full && req);

  const Proficiencies& profs = progress ? progress->proficiencies : me.myProfs;
  for (size_t i = 0; i < proficiencyDisplays.size(); ++i) {
    QZRExpertProficiencyDisplay& row = *proficiencyDisplays[i];
    // Spare rows are hidden; proficiencies beyond the last row are not shown.
    row.object()->SetActive(i < profs.size());
    if (i < profs.size())
      progress&& upgraded ? row.UpdateProf(profs[i]) : row.DisplayProf(profs[i]);
  }
}

void QZRExpertDisplay::ShowLook(const QZRExpert& me, bool locked) {
  using enum QZRExpertRarites;
  constexpr float kGrey = 100 / 255.f;
  portrait->SetSprite(me.mySprite());
  background->SetSprite(me.rarity == Epic       ? epicBG
                        : me.rarity == Rare     ? rareBG
                        : me.rarity == Uncommon ? uncommonBG
                                                : commonBG);
  // The scale is set for the other rarities as well, because a card can be filled again.
  background->object()->SetScale(me.rarity == Epic ? 1.25f : 1);  // it has a halo
  for (Image* const picture : {background, portrait, lockImage})
    if (picture) picture->SetColor(locked ? Color{kGrey, kGrey, kGrey, 1} : Color{1, 1, 1, 1});
  if (lockImage) lockImage->object()->SetActive(locked);
  levelUpBar->SetActive(!locked);
}

void QZRExpertDisplay::ShowNumbers(int level, int cards, const ExpertLevelReq* req) {
  if (levelText) levelText->SetText(ToText(level));
  if (cardsText) cardsText->SetText(req ? Format("{0}/{1}", cards, req->cardsNeeded) : "MAX");
}

void QZRExpertDisplay::AnimateCardProgress(const QZRExpert& me,
                                           const QZRExpertProgressData* progress) {
  if (!progress) return;
  const ExpertLevelReq* const req = NextLevel(me, progress);
  const int cards = progress->cardsOwned;
  ShowNumbers(progress->level(), cards, req);
  // Beyond the needed number the bar was full before this card, so there is nothing to animate.
  if (!req || cards > req->cardsNeeded) return;
  fillBar->SetColor(barBlue);
  // Starts one card back: the fourth card of 5 moves the bar from 0.6 to 0.8.
  fillBar->SetFill(Share(std::max(0, cards - 1), *req));
  Tween::Fill(fillBar->object(), Share(cards, *req), 0.5f);
  if (cards == req->cardsNeeded && upgradeMark) StartRoutine(RevealUpgradeMark());
}

// Changes the alpha only, so it counts on Init having activated the mark. The wait lets the bar,
// which takes 0.5 seconds, come close to its end before the mark fades in.
Routine QZRExpertDisplay::RevealUpgradeMark() {
  upgradeMark->GetOrAdd<FadeGroup>()->SetAlpha(0);
  co_await Seconds(0.4);
  co_await Tween::Alpha(upgradeMark, 1, 0.2f);
  Pop(upgradeMark);
}
