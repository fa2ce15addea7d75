/*
 * Keeps the button's label and overlays in step with the free lives. All updates go through
 * UpdateCoolDown: at once when the button is enabled, then from UpdateLogic. The last result stays
 * in available_, so listeners hear of changes alone.
 */
#include "games/trivia/powerups/QZRExtraLifeButton.h"

#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "net/ServerHandler.h"

DESCRIBE(QZRExtraLifeButton, FrameSkipper) {
  REQUIRED(freeLifeCooldownOverlay, labelOverlayObject, timeRemainingText);
}

std::string QZRExtraLifeButton::TimeUntilFreeLife() {
  return GenericStringExtentions::ToString(QZRDataParser::Progress().freeLifeAvailableAt() -
                                           ServerHandler::ServerTime());
}

bool QZRExtraLifeButton::VideosEarnLives() {
  return QZREcon::Get().bonusRewardedLivesEnabled &&
         AdsManager::Instance()->VideoEnabledAndUnlocked();
}

Event<>& QZRExtraLifeButton::onClick() {
  return Get<Button>()->clicked;
}

void QZRExtraLifeButton::OnEnabled() {
  framesToSkip = 10;
  Init();
}

void QZRExtraLifeButton::UpdateCoolDown() {
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  const bool hasLife = progress.freeLifeAvailable();
  const bool available = hasLife || VideosEarnLives();
  // Three cases: with two lives it reads "2", with none but videos on offer "FREE", and otherwise
  // the time until the next life.
  timeRemainingText->SetText(hasLife     ? ToText(progress.TotalFreeLivesAvailable())
                             : available ? Localization::Localize("free_upper", "FREE")
                                         : TimeUntilFreeLife());
  freeLifeCooldownOverlay->SetActive(available);
  labelOverlayObject->SetActive(!available);
  // Stores the new state and compares it with the old in one step. The state starts as false, so a
  // first update without a life raises no event.
  if (std::exchange(available_, available) != available) ExtraLifeStateChange(available);
}
