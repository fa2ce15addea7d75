#include "ui/stage/StageEntry.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/draw/GreySprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LayoutItem.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"

#include <algorithm>
#include <utility>

static const auto described = Describe<StageEntry, Component>("StageEntry")
                                  .Field("group", &StageEntry::group)
                                  .Field("overflowsToMenu", &StageEntry::overflowsToMenu)
                                  .Required("picture", &StageEntry::picture)
                                  .Required("lock", &StageEntry::lock)
                                  .Field("disc", &StageEntry::disc)
                                  .Field("title", &StageEntry::title)
                                  .Field("badge", &StageEntry::badge)
                                  .Field("tag", &StageEntry::tag)
                                  .Field("barText", &StageEntry::barText)
                                  .Field("barFill", &StageEntry::barFill);
static const auto describedSource = Describe<EntrySource, Component>("EntrySource");

void StageEntry::OnStart() {
  lock->clicked.Add(this, &StageEntry::TellLevel);
}

void StageEntry::Ask() {
  if (const auto* const source = Get<EntrySource>()) state_ = source->State();
}

bool StageEntry::locked() const {
  return MetaGame().PlayerLevel() < state_.unlockLevel;
}

const SpriteRef& StageEntry::ownPicture() const {
  return coloured_ ? coloured_ : picture->sprite();
}

// ---- its look ----

// The two largest units: "2d 4h", "3h 12m", "5m 9s".
static std::string Short(TimeSpan left) {
  left = std::max(left, TimeSpan());
  if (left.days() > 0)
    return Format(Localization::Localize("days_hours_#", "{0}d {1}h"), left.days(), left.hours());
  if (left.hours() > 0) return Format("{0}h {1}m", left.hours(), left.minutes());
  return Format("{0}m {1}s", left.minutes(), left.seconds());
}

static void Tell(Label* label, const std::string& text) {
  if (!label) return;
  label->object()->parent()->SetActive(!text.empty());
  label->SetText(text);
}

void StageEntry::Show(bool hasPlace) {
  GetOrAdd<Canvas>()->SetVisible(hasPlace);
  GetOrAdd<LayoutItem>()->SetIgnore(!hasPlace);
  if (!hasPlace) return;
  const EntryState shown = locked() ? EntryState() : state_;
  Tell(badge, shown.badge);
  Tell(tag, shown.note.empty() && shown.timeLeft ? Short(*shown.timeLeft) : shown.note);
  if (barText) barText->SetText(shown.progressText);
  if (barFill) {
    const float done = std::clamp(shown.progress.value_or(0), 0.f, 1.f);
    barFill->parent()->SetActive(shown.progress.has_value());
    barFill->SetActive(done > 0);
    barFill->SetAnchors({0, 0}, {done, 1});
  }
  ShowLock();
}

void StageEntry::ShowLock() {
  constexpr float kPale = 0.7f;
  constexpr Color kLockedDisc{0.17f, 0.3f, 0.48f, 0.8f};
  const bool closed = locked();
  if (closed == lock->object()->active()) return;
  lock->object()->SetActive(closed);
  if (title) title->SetColor(title->color().WithAlpha(closed ? kPale : 1));
  if (disc) disc->SetColor(closed ? kLockedDisc : Color());
  if (!closed) return picture->SetSprite(std::exchange(coloured_, nullptr));
  coloured_ = picture->sprite();
  picture->SetSprite(GreySprite(coloured_));
}

void StageEntry::TellLevel() {
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  if (toolTip_ || !placement) return;
  auto* const tip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none);
  if (!tip) return;
  toolTip_ = tip->object();
  const std::string text = Localization::Localize("unlocks_at_level_#", "Unlocks at level {0}");
  // Towards the middle of the screen, where there is room.
  const bool above = object()->worldRect().centre().y < Screen::visible().centre().y;
  tip->ShowToolTip(lock->object(), {.text = Format(text, state_.unlockLevel),
                                    .topToolTip = above,
                                    .displayDuration = 2.5f,
                                    .width = 300,
                                    .height = 130,
                                    .offset = {0, above ? 10.f : -30.f},
                                    .maxFontSize = 34});
}
