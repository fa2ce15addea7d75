/*
 * Plays the gain of event points: a symbol grows in the middle, then symbols fly to the event's
 * button while its number counts up. Setup stores the amounts and the callback and blocks the end
 * of the level; OnEnabled starts Play, which waits for the end of the frame so that Setup can come
 * after the window is shown. Count and FlySymbols run side by side and are matched through
 * duration and symbolInterval. Every way out of Play goes through Complete, so the callback runs
 * even when nothing can be shown.
 */
#include "games/forest/events/points/GVQEventPointGainAnimationV2.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/EventHooks.h"
#include "events/frame/panel/EventButtonPanel.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "events/points/PointEventHooks.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/chests/GVQMysteryChestDisplay.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/WordRegion.h"

#include <cmath>

using enum GVQEventPointType;
using Groveline::kForestGame;
DESCRIBE(GVQEventPointGainAnimationV2, Component) {
  REQUIRED(eventButtonPanel, largePointImage, moldkitPointImage, symbolMoldkit, symbolParent,
           centralSymbolTransform, glow, symbolCountText);
  FIELDS(iconAttackMadness, iconRaidMadness, iconIslandParadise, easeX, curveY, duration,
         symbolInterval, symbolScale);
}

// Limits the symbols that fly, not the points: a gain of 25 sends 10 symbols and still counts up
// by 25.
static constexpr int kMostSymbols = 10;
// Indexed by the point type, in the same order as the sprites in Play. A new type needs an entry
// in both.
static constexpr std::string_view kEventOfType[] = {"AttackMadness", "RaidMadness",
                                                    "IslandParadiseSymbol"};

static const Answer shown(kForestGame, PointEventHooks::Get().showChestGain,
                          [](const PointGain& gain) -> SceneObject* {
                            auto* const window =
                                MetaGame().ShowPanelryMonolith<GVQEventPointGainAnimationV2>();
                            if (!window) return nullptr;
                            // Any event other than this one gets the attack symbol.
                            const bool raid = gain.handler->EventType() == "RaidMadness";
                            window->Setup(raid ? RAID_MADNESS : ATTACK_MADNESS, gain.points,
                                          gain.from, gain.onComplete);
                            return window->object();
                          });
static const Step showing(kForestGame, EventHooks::Get().pointGains, 0, [](bool& shows) {
  // Sets the answer outright, replacing what an earlier step may have put there.
  shows = GVQEventPointGainAnimationV2::IsActive || Groveline::GVQMysteryChestDisplay::Instance();
});

// The blocker goes with the window, and leaves that of another event's gain alone.
void GVQEventPointGainAnimationV2::Setup(GVQEventPointType type, int points, int initialPoints,
                                         Action then) {
  eventPointType = type;
  pendingPoints = points;
  // The number the counter starts from, before the gain: 5 with 12 pending counts from 5 to 17.
  currentPoints = initialPoints;
  onComplete = std::move(then);
  if (WordRegion* const board = WordRegion::instance())
    board->AddLevelCompleteBlocker(LevelCompleteBlockerType::EVENT_POINT_GAIN_V2, this);
}

void GVQEventPointGainAnimationV2::OnEnabled() {
  IsActive = true;
  // Text and symbol start at nothing and grow in Play, while the glow starts at full size and
  // shrinks away.
  symbolCountText->object()->SetScale(0);
  centralSymbolTransform->SetScale(0);
  glow->SetScale(1);
  StartRoutine(Play());
}

Routine GVQEventPointGainAnimationV2::Play() {
  co_await EndOfFrame();
  // FindCounter also prepares the panel and sets progress, which the steps below rely on.
  if (pendingPoints < 1 || !FindCounter()) co_return Complete();
  const SpriteRef symbols[] = {iconAttackMadness, iconRaidMadness, iconIslandParadise};
  for (Image* const image : {largePointImage.get(), moldkitPointImage.get()})
    image->SetSprite(symbols[static_cast<int>(eventPointType)]);
  symbolCountText->SetText(Concat("+", pendingPoints));

  PlaySound("Get Reward");
  const Tween grow = Sequence(this)
                         .Append(Tween::Scale(centralSymbolTransform, symbolScale, 1))
                         .Join(Tween::Scale(symbolCountText->object(), 1, 1))
                         .Append(Tween::Scale(glow, 0, 0.5f));
  co_await grow;
  // Tested again, since the button may have gone during the 1.5 seconds of growing.
  if (progress) {
    // Not awaited: the number has to run while the symbols are in the air.
    Count();
    co_await FlySymbols();
  }
  Complete();
}

// An event without a slot in the panel has none.
bool GVQEventPointGainAnimationV2::FindCounter() {
  progress = eventButtonPanel->GetEventButton(kEventOfType[static_cast<int>(eventPointType)]);
  if (!progress) return false;
  // Hides the other buttons through their alpha, so the one that receives the points stands alone.
  // Slots in the list may be null.
  for (WGEventButtonV2* const button : eventButtonPanel->ButtonList())
    if (button) button->canvasGroup->SetAlpha(button == progress.get() ? 1 : 0);
  progress->buttonLabel->SetText(ToText(currentPoints));
  return true;
}

void GVQEventPointGainAnimationV2::Count() {
  const auto show = [this](float share) {
    // The button can disappear between two updates, so it is tested at each. With 5 points before
    // and 25 pending, half way gives 5 + 13 = 18, as 12.5 rounds up.
    if (progress)
      progress->buttonLabel->SetText(
          ToText(currentPoints + std::lround(static_cast<double>(share) * pendingPoints)));
  };
  // The delay is the flight time of a symbol, so the number starts to move when the first one
  // lands. It then runs for one interval per symbol: 4 symbols at 0.2 seconds take 0.8.
  Tween::Number(this, 0, 1, symbolInterval * std::min(pendingPoints, kMostSymbols), show)
      .SetEase(Ease::kLinear)
      .SetDelay(duration);
}

Routine GVQEventPointGainAnimationV2::FlySymbols() {
  const SceneObject* const icon = progress->icon->object();
  target = icon->worldPosition();
  // Makes a landing symbol as wide as the icon appears in the scaled panel: an icon of 60 at panel
  // scale 0.5 and a symbol of 120 give 60 * 0.5 / 120 = 0.25.
  landingScale_ =
      icon->width() * eventButtonPanel->object()->scale().x / moldkitPointImage->object()->width();
  originalCentralSymbolPos = centralSymbolTransform->worldPosition();
  // Starts at 1 because the central symbol itself flies last: 3 points make 2 copies, and a single
  // point makes none.
  for (int flown = 1; flown < std::min(pendingPoints, kMostSymbols); ++flown) {
    SceneObject* const copy = SceneObject::Copy(symbolMoldkit, symbolParent);
    copy->SetActive(true);
    copy->SetWorldPosition(originalCentralSymbolPos);
    copy->SetScale(symbolScale);
    // Copies are not awaited and overlap in the air, so each removes itself on landing.
    Fly(copy).OnComplete(copy, [copy] { copy->Destroy(); });
    co_await Seconds(symbolInterval);
  }
  co_await Fly(centralSymbolTransform);
  Tween::Scale(symbolCountText->object(), 0, 0.3f);
  // Hidden before it is moved back to the middle, so the jump is not seen.
  centralSymbolTransform->SetScale(0);
  centralSymbolTransform->SetWorldPosition(originalCentralSymbolPos);
  // The count runs on for one interval after the last landing, and this pause gives it time to be
  // read.
  co_await Seconds(0.5);
}

Tween GVQEventPointGainAnimationV2::Fly(SceneObject* symbol) {
  return Sequence(this)
      .Append(Tween::WorldX(symbol, target.x, duration).SetEase(easeX))
      .Join(Tween::WorldY(symbol, target.y, duration).SetEase(curveY))
      .Join(Tween::Scale(symbol, landingScale_, duration))
      .Call(this, [this] {
        if (progress && progress->efxUpdate) progress->efxUpdate->Play();
        PlaySound("Plop");
      });
}

void GVQEventPointGainAnimationV2::Complete() {
  // Emptied before it is called, so the callback cannot run twice even if it leads back here. It
  // runs before the window closes, while the level is still blocked, so it can add a block of its
  // own without a gap.
  Guard::Call(std::exchange(onComplete, nullptr));
  KVQWindow::CloseWindow(object());
}
