/*
 * Each time it is enabled, takes the number of words from the board and the extra words from the
 * flow, writes both texts and starts the routine that lands the stars. If board or flow is gone,
 * texts and stars stay as they are.
 */
#include "words/completion/LevelPraise.h"

#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/audio/Play.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(LevelPraise, Component) {
  REQUIRED(praise, found, stars);
}

// Each once in as many levels, and then in another order.
static std::string Praise(int level) {
  std::vector<std::string> words = {
      Localization::Localize("praise_marvelous", "Marvelous!"),
      Localization::Localize("praise_well_done", "Well done!"),
      Localization::Localize("praise_wonderful", "Wonderful!"),
      Localization::Localize("praise_brilliant", "Brilliant!"),
      Localization::Localize("praise_splendid", "Splendid!"),
  };
  const size_t number = static_cast<size_t>(level), count = words.size();
  // The quotient seeds the order and the remainder picks from it: levels 10 to 14 share seed 2 and
  // take places 0 to 4, so level 12 gets the third word of that order.
  StableRandom(number / count).Shuffle(words);
  return words[number % count];
}

static std::string Found(size_t words, int extraWords) {
  // No, one and several extra words have separate texts, so each can be translated as a whole.
  if (extraWords == 0)
    return Format(Localization::Localize("found_all_words", "You found all {0} words"), words);
  return Format(extraWords == 1
                    ? Localization::Localize("found_all_words_and_extra",
                                             "You found all {0} words and {1} extra word")
                    : Localization::Localize("found_all_words_and_extras",
                                             "You found all {0} words and {1} extra words"),
                words, extraWords);
}

void LevelPraise::OnEnabled() {
  const MainController* const flow = MainController::instance();
  const WordRegion* const board = WordRegion::instance();
  if (flow && board) Show(board->lines.size(), flow->ExtraWordsFound());
}

void LevelPraise::Show(size_t words, int extraWords) {
  praise->SetText(Praise(PlayingLevel::GetCurrentPlayerLevelNumber()));
  found->SetText(Found(words, extraWords));
  StartRoutine(LandStars());
}

Routine LevelPraise::LandStars() {
  // All start empty, also when the popup appears again, and fill one by one.
  for (const Ref<SceneObject>& star : stars) star->Find("Full")->SetActive(false);
  co_await Seconds(0.3);
  for (size_t i = 0; i < stars.size(); ++i) {
    constexpr float kLanding = 0.28f;
    SceneObject* const full = stars[i]->Find("Full");
    full->SetActive(true);
    // Shrinks from 2.4 times its size and speeds up towards the end, like something falling. The
    // alpha takes half as long, so the star is solid before it lands.
    Tween::Scale(full, 1, kLanding).From(2.4f).SetEase(Ease::kInQuad);
    Tween::Alpha(full, 1, kLanding / 2).From(0);
    // Sound, punch and sparks wait for the landing. The next star starts right after it, so three
    // stars are down after 0.3 + 3 × 0.28 = 1.14 s.
    co_await Seconds(kLanding);
    PlaySound("StarLanding", static_cast<int>(i));
    Tween::PunchScale(stars[i], {0.14f, 0.14f}, 0.3f, 2);
    if (Particles* const sparks = stars[i]->GetBelow<Particles>(true)) sparks->Play();
  }
}
