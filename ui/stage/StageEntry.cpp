/*
 * Draws one entry from a copy of what its EntrySource tells. StagePlace calls Ask() on its entries
 * first, which fills state_, and then Show(), which sets labels, bar and lock from that copy;
 * locked() reads it too. While the entry is locked, its lock takes the taps and passes them to the
 * source, which by default answers with ShowToolTip().
 */
#include "ui/stage/StageEntry.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/draw/GreySprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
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

DESCRIBE(StageEntry, Component) {
  REQUIRED(picture, lock);
  FIELDS(group, overflowsToMenu, disc, title, badge, tag, barText, barFill);
}
DESCRIBE(EntrySource, Component) {}

void EntrySource::OnClickLocked() {
  Get<StageEntry>()->ShowToolTip(StageEntry::UnlockText(State().unlockLevel));
}

void StageEntry::OnStart() {
  if (auto* const source = Get<EntrySource>())
    lock->clicked.Add(source, &EntrySource::OnClickLocked);
}

// Check() comes first, as it may change what State() then tells. Without a source the entry keeps
// its default state: wanted, without a badge, and open from level 0.
void StageEntry::Ask() {
  auto* const source = Get<EntrySource>();
  if (!source) return;
  source->Check();
  state_ = source->State();
}

// What the source says about the lock wins. Only if it says nothing does the level decide: with
// unlockLevel 5, level 4 is locked and level 5 is open.
bool StageEntry::locked() const {
  return state_.locked.value_or(MetaGame().PlayerLevel() < state_.unlockLevel);
}

const SpriteRef& StageEntry::ownPicture() const {
  return coloured_ ? coloured_ : picture->sprite();
}

// ---- its look ----

static void Tell(Label* label, const std::string& text) {
  // Switches the label's parent, so that whatever the text stands on goes away with an empty text.
  if (!label) return;
  label->object()->parent()->SetActive(!text.empty());
  label->SetText(text);
}

// Hides through the Canvas and not with SetActive, because StagePlace passes over inactive
// children and would not ask this entry again.
void StageEntry::Show(bool hasPlace) {
  auto* const canvas = GetOrAdd<Canvas>();
  // Must be tested before SetVisible below. Show() runs at every refresh, and the entry should pop
  // up only when it comes into view.
  if (hasPlace && !canvas->visible())
    Tween::Scale(object(), 1, 0.25f).From(0.6f).SetEase(Ease::kOutBack);
  canvas->SetVisible(hasPlace);
  GetOrAdd<LayoutItem>()->SetIgnore(!hasPlace);
  if (!hasPlace) return;
  // A locked entry shows an empty state, so badge, tag and bar stay away until it opens.
  const EntryState shown = locked() ? EntryState() : state_;
  Tell(badge, shown.badge);
  Tell(tag, shown.note.empty() && shown.timeLeft ? ClockText::Short(*shown.timeLeft) : shown.note);
  if (barText) barText->SetText(shown.progressText);
  if (barFill) {
    // The fill spans this share of its parent: 0.4 ends at 40 percent of the width, 1.7 is cut to
    // the full width. At 0 the empty bar stays and only the fill goes; without progress the whole
    // bar goes.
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
  // The lock object itself remembers what was shown last. Without this return, a second pass while
  // locked would take the grey sprite for the coloured one and lose the original.
  if (closed == lock->object()->active()) return;
  lock->object()->SetActive(closed);
  if (auto* const from = lock->object()->GetBelow<Label>())
    from->SetText(UnlockText(state_.unlockLevel));
  if (title) title->SetColor(title->color().WithAlpha(closed ? kPale : 1));
  if (disc) disc->SetColor(closed ? kLockedDisc : Color());
  // Emptying coloured_ makes ownPicture() read the picture again.
  if (!closed) return picture->SetSprite(std::exchange(coloured_, nullptr));
  coloured_ = picture->sprite();
  picture->SetSprite(GreySprite(coloured_));
}

std::string StageEntry::UnlockText(int level) {
  return Format(Localization::Localize("unlock_tooltip", "Unlocks at level {0}"), level);
}

// In one line, as there is no more room between the dock and the cards above it. The tail lies on a
// large entry, and outside of a small one.
void StageEntry::ShowToolTip(std::string text) {
  constexpr float kAir = 4, kSmall = 94;
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  if (toolTip_ || !placement) return;
  auto* const tip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none);
  if (!tip) return;
  toolTip_ = tip->object();
  std::ranges::replace(text, '\n', ' ');
  // Towards the middle of the screen, where there is room.
  const bool above = object()->worldRect().centre().y < Screen::visible().centre().y;
  const float usuallyAway = tip->top->object()->anchored().y;
  // Measured from the entry's centre: a height of 120 gives 94 + 4 = 98, a height of 240 gives 120
  // + 4 = 124. The distance the tip's top already has is taken off.
  const float away = std::max(object()->height() / 2, kSmall) + kAir - usuallyAway;
  tip->ShowToolTip(object(), {.text = text,
                              .topToolTip = above,
                              .displayDuration = 3.5f,
                              .inOneLine = true,
                              .offset = {0, above ? away : -away},
                              .maxFontSize = 34});
}
