#pragma once
// How the game looks: which templates, colours and text styles its screens take. A theme is an
// object in the template "ui/themes/UIThemes", where the first one is what new players see; its
// name is also that of the folders and scenes made for it. ThemesHandler knows the one in force.

#include "engine/data/Geometry.h"
#include "engine/data/Names.h"
#include "engine/scene/Component.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class ThemeTextSettings;

enum class Themes { None, Skeuomorphic, Neon, Photoreal, Linear, Flat, Burlwood, Slabwise };
ENUM_NAMES(Themes, None, Skeuomorphic, Neon, Photoreal, Linear, Flat, Burlwood, Slabwise)

// What the word board takes from the theme. Stands beside UITheme.
class ThemeSettings : public Component {
 public:
  Color lineDragColor, tileHighlightColor;
  SceneObject* cellTile = nullptr;    // template of a place in the crossword
  SceneObject* LetterTile = nullptr;  // of a letter to swipe
};

class UITheme : public Component {
 public:
  Themes themeType = Themes::None;

  const ThemeSettings& themeSettings() const;
  std::vector<ThemeTextSettings*> themeTextSettings() const;  // Nothing calls this yet.

  // Pieces of the Word IQ and category screens.
  SceneObject* wordIQCell = nullptr;
  SceneObject* wordIQNewWordTag = nullptr;
  SceneObject* wordIQMilestoneColorableSprite = nullptr;
  SceneObject* wordIQMilestoneMasterSprite = nullptr;
  SceneObject* categoryLetterCell = nullptr;

  // ---- templates ----
  // To be copied; none, with an error in the log, when the theme has no such one.
  SceneObject* GridCoinCollectAnimation() { return Moldkit("GridCoinCollectAnimation"); }
  SceneObject* AnimatedCoin() { return Moldkit("AnimatedCoin"); }
  SceneObject* CoinsGainedAnimContents() { return Moldkit("Anim_Coins"); }

  // Nothing calls these yet. Of each currency: its counter, that in a corner, and what flies to it.
  SceneObject* StatViewMoldkit() { return Moldkit("StatView_Coins"); }
  SceneObject* StatViewMoldkit_anchored() { return Moldkit("StatView_Coins_anchored"); }
  SceneObject* CoinCurrencyStatViewMoldkit() { return Moldkit("StatView_Coins_Particles"); }
  SceneObject* CoinCurrencyStatViewMoldkit_anchored() {
    return Moldkit("StatView_Coins_Particles_anchored");
  }
  SceneObject* CoinCurrencyParticleSystem() { return Moldkit("Anim_Coins_Particles"); }
  SceneObject* GoldenCurrencyStatViewMoldkit() { return Moldkit("StatView_GoldCurrency"); }
  SceneObject* GoldenCurrencyStatViewMoldkit_anchored() {
    return Moldkit("StatView_GoldCurrency_anchored");
  }
  SceneObject* GoldCurrencyParticleSystem() { return Moldkit("Anim_GoldCurrency_Particles"); }
  SceneObject* GemCurrencyStatViewMoldkit() { return Moldkit("StatView_Gems"); }
  SceneObject* GemCurrencyStatViewMoldkit_anchored() { return Moldkit("StatView_Gems_anchored"); }
  SceneObject* GemCurrencyParticleSystem() { return Moldkit("Anim_Gems_Particles"); }
  SceneObject* PetsFoodStatViewMoldkit() { return Moldkit("StatView_PetFood"); }
  SceneObject* PetsFoodStatViewMoldkit_anchored() { return Moldkit("StatView_PetFood_anchored"); }
  SceneObject* PetsFoodCurrencyParticleSystem() { return Moldkit("Anim_PetFood_Particles"); }
  SceneObject* SpinCurrencyStatViewMoldkit() { return Moldkit("StatView_Spins"); }
  SceneObject* SpinCurrencyStatViewMoldkit_anchored() { return Moldkit("StatView_Spins_anchored"); }
  SceneObject* SpinCurrencyParticleSystem() { return Moldkit("Anim_Spins_Particles"); }
  SceneObject* StreakStatViewMoldkit() { return Moldkit("StatView_Streak"); }
  SceneObject* StreakStatViewMoldkit_anchored() { return Moldkit("StatView_Streak_anchored"); }
  SceneObject* DiceRollStatViewMoldkit() { return Moldkit("StatView_DiceRoll"); }
  SceneObject* DiceRollStatViewMoldkit_anchored() { return Moldkit("StatView_DiceRoll_anchored"); }
  SceneObject* DiceRollCurrencyParticleSystem() { return Moldkit("Anim_DiceRoll_Particles"); }
  SceneObject* PetsCardStatViewMoldkit() { return Moldkit("StatView_PetsCard"); }
  SceneObject* PetCardsStatViewMoldkit_anchored() { return Moldkit("StatView_PetsCard_anchored"); }
  SceneObject* PetsCardCurrencyParticleSystem() { return Moldkit("Anim_PetsCard_Particles"); }

  // Nothing calls this yet.
  SceneObject* WordIQNewWordAnswered() { return Moldkit("WordIQLineAnim", "WordIQ"); }

 private:
  SceneObject* Moldkit(std::string_view name, std::string_view feature = "StatViews");

  std::map<std::string, SceneObject*, std::less<>> moldkits_;  // those found
};

// The themes of a game, part of its configuration.
class UIThemes {
 public:
  std::vector<UITheme*> themes;  // of the template; never copied

  UITheme* Find(Themes type) const;  // none when the game lacks it
};
