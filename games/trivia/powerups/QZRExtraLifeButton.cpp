#include "games/trivia/powerups/QZRExtraLifeButton.h"

#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "net/ServerHandler.h"

using This = QZRExtraLifeButton;
static const auto described =
    Describe<This, FrameSkipper>("QZRExtraLifeButton")
        .Required("freeLifeCooldownOverlay", &This::freeLifeCooldownOverlay)
        .Required("labelOverlayObject", &This::labelOverlayObject)
        .Required("timeRemainingText", &This::timeRemainingText);

std::string This::TimeUntilFreeLife() {
  return GenericStringExtentions::ToString(QZRDataParser::Progress().freeLifeAvailableAt() -
                                           ServerHandler::ServerTime());
}

bool This::VideosEarnLives() {
  return QZREcon::Get().bonusRewardedLivesEnabled &&
         AdsManager::Instance()->VideoEnabledAndUnlocked();
}

Event<>& This::onClick() {
  return Get<Button>()->clicked;
}

void This::OnEnabled() {
  framesToSkip = 10;
  Init();
}

void This::UpdateCoolDown() {
  const QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  const bool hasLife = progress.freeLifeAvailable();
  const bool available = hasLife || VideosEarnLives();
  timeRemainingText->SetText(hasLife     ? ToText(progress.TotalFreeLivesAvailable())
                             : available ? Localization::Localize("free_upper", "FREE")
                                         : TimeUntilFreeLife());
  freeLifeCooldownOverlay->SetActive(available);
  labelOverlayObject->SetActive(!available);
  if (std::exchange(available_, available) != available) ExtraLifeStateChange(available);
}
