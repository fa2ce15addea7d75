/*
 * Keeps what the screens need to show about the last completed level and puts scores into text.
 * Gameplay passes in new words during a level, of which the extra ones go to the feedback banner,
 * and at its end the total with the gains, from which the score before the level is worked out.
 */
#include "features/wordiq/WordIQManagerUI.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "common/AmountText.h"
#include "engine/ui/graphics/Image.h"
#include "features/wordiq/WordIQFeedbackWord.h"
#include "features/wordiq/WordIQManager.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/themes/ThemesHandler.h"

#include <cmath>

DESCRIBE(WordIQManagerUI, Component) {}
static const GameManager<WordIQManagerUI> wordIQManagerUIManager(kWordGames, "WordIQUI", 61);

void WordIQManagerUI::NewWordFound(const std::string& word, bool isExtra) {
  if (isExtra) WordIQFeedbackWord::Instance()->ShowIQWord(word);
}

void WordIQManagerUI::HandleLevelCompleted(float iqPointsTotal, IQGains iqPointsGainedLastLevel,
                                           Words newWordsFoundLastLevel) {
  gained_ = iqPointsGainedLastLevel;
  newWords_ = std::move(newWordsFoundLastLevel);
  // The total already includes the gains. With the default milestones, a total of 101.02 after a
  // gain of 0.05 started at 100.97, so the rank rose from 0 to 1 and is tracked.
  atStart_ = iqPointsTotal - gained_->Total();
  gainsAreFresh_ = true;

  const WordIQManager& iq = *WordIQManager::Instance();
  if (iq.GetMilestone(atStart_) != iq.PlayerMilestone())
    App::Tracker()->track(Concat(Events::IQ_MILESTONE, "_", iq.PlayerMilestone()));
}

bool WordIQManagerUI::GainsAreFresh() const {
  return gainsAreFresh_ && !PlayerHooks::Get().playingDailyChallenge();
}

std::string WordIQManagerUI::FormatPoints(float points) {
  // Rounding down never shows a milestone before it is reached: 100.999 becomes 100.99. The sign
  // is written separately, because -0.50 has a whole part of 0 that would lose it.
  const int64_t hundredths = std::llround(std::floor(points * 100)), size = std::abs(hundredths);
  return Concat(hundredths < 0 ? "-" : "", size / 100,
                MetaGame().GetCurrentLanguage() == "en" ? "." : ",",
                TwoDigits(static_cast<int>(size % 100)));
}

SpriteRef WordIQManagerUI::MilestoneColorableSprite() {
  const ThemesHandler* const themes = App::ThemesHandler();
  const SceneObject* const own =
      themes ? themes->CurrentTheme()->wordIQMilestoneColorableSprite : nullptr;
  const Image* const image = own ? own->Get<Image>() : nullptr;
  return image ? image->sprite() : nullptr;
}
