/*
 * Shows a bubble of text next to a target, fades it in, and destroys itself after fading out. Show
 * gets a copy from the placement manager, ShowToolTip fills both bubbles, and PlaceToolTip
 * measures them, hangs the tooltip on the target and lets StandOn lay out one side. Unless it
 * belongs to a lesson, Stay then waits for a free view, lets KeepOffButtons try other sides, and
 * dismisses it once something covers the target. StandOn works from size_, away_ and viewport_, so
 * PlaceToolTip has to set them first; each late update corrects the box again.
 */
#include "ui/popups/DynamicToolTip.h"

#include "common/Extensions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"
#include "ui/windows/OneAtATime.h"

#include <algorithm>
#include <climits>
#include <utility>

DESCRIBE(ToolTipBubble, Component) {
  REQUIRED(box, pick, text);
  FIELDS(gotItGroup, gotItButton);
}
DESCRIBE(DynamicToolTip, Component) {
  REQUIRED(top, bottom);
}

static constexpr float kFadeIn = 0.1f, kFadeOut = 0.2f;

void DynamicToolTip::OnCreated() {
  for (const Ref<ToolTipBubble>& bubble : {top, bottom})
    if (bubble->gotItButton)
      bubble->gotItButton->clicked.Add(this, &DynamicToolTip::HandleGotItClicked);
}

DynamicToolTip* DynamicToolTip::Show(SceneObject* target, const ToolTipSettings& settings) {
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  if (!placement) return nullptr;
  auto* const tip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none);
  if (tip) tip->ShowToolTip(target, settings);
  return tip;
}

void DynamicToolTip::ShowToolTip(SceneObject* target, const ToolTipSettings& settings) {
  constexpr int kAboveAll = 90;
  // Both bubbles are filled, because KeepOffButtons may still change from one to the other.
  for (const Ref<ToolTipBubble>& bubble : {top, bottom}) {
    bubble->text->SetText(settings.text);
    if (settings.maxFontSize != -1) bubble->text->SetSize(float(settings.maxFontSize));
    bubble->pick->SetActive(settings.showPick);
    if (bubble->gotItGroup) bubble->gotItGroup->SetActive(settings.showGotItButton);
  }
  GotItButtonAction = settings.gotItCallback;
  // Comes after the text and its font size, from which SizeOf measures a tooltip in one line.
  PlaceToolTip(target, settings);

  GetOrAdd<Canvas>()->SetOrder(kAboveAll);
  // Invisible at first, so that the sides tried in Stay are not seen.
  GetOrAdd<FadeGroup>()->SetAlpha(0);
  object()->SetActive(true);
  // A callback overrides the duration: with 3.5 seconds and a callback, the tooltip still stays
  // until it is dismissed.
  const float seconds = settings.gotItCallback ? 0 : settings.displayDuration;
  // A lesson's tooltip skips Stay: it appears at once, keeps the side PlaceToolTip chose, and does
  // not go away when something covers the target.
  if (!settings.ofALesson) return void(StartRoutine(Stay(seconds)));
  Tween::Alpha(object(), 1, kFadeIn);
  if (seconds > 0) FadeOut(seconds);
}

Routine DynamicToolTip::Stay(float seconds) {
  // The parent is the target since PlaceToolTip.
  const auto isCovered = [this] { return OneAtATime::IsCovered(object()->parent()); };
  co_await While(isCovered);
  // Done after the wait, as the hit tests would otherwise find what covers the target instead of
  // the buttons around it.
  KeepOffButtons();
  Tween::Alpha(object(), 1, kFadeIn);
  if (seconds > 0) FadeOut(seconds);
  // A timed fade may already be pending here; Dismiss replaces it with one that starts at once.
  co_await Until(isCovered);
  Dismiss();
}

// ---- its place ----

static Vec2 SizeOf(const ToolTipBubble& bubble, const ToolTipSettings& settings) {
  const Vec2 usual = bubble.box->size();
  if (settings.inOneLine) {
    // The box keeps its margins around the text. A box of 300 x 100 with a text field of 260 x 70
    // and a text that wants 400 x 30 becomes 440 x 60.
    const Vec2 line = bubble.text->wantedSize() + usual - bubble.text->object()->size();
    return {std::min(line.x, Screen::visible().w * 0.95f), line.y};
  }
  return {settings.width > 0 ? settings.width : usual.x,
          settings.height > 0 ? settings.height : usual.y};
}

// It is as large on a board that has been scaled to fit.
void DynamicToolTip::PlaceToolTip(SceneObject* target, const ToolTipSettings& settings) {
  size_ = SizeOf(*top, settings);
  // Read before StandOn, which moves this same object.
  away_ = top->object()->anchored();
  // The upper edge the bubble would have. Target at 300, away 50, height 120 and offset 10 give
  // 480, which has to lie under the top of the screen. With a viewport this is not asked, since
  // the box is clamped into it later.
  const float above = target->worldPosition().y + away_.y + size_.y + settings.offset.y;
  const bool onTop = settings.topToolTip && (settings.viewport || above < Screen::visible().top());
  // StandOn mirrors away_ for a bubble below, so the sign is turned here and a positive offset
  // raises the bubble on either side: with away 50 and offset 10, its near edge is at 60 above or
  // at -40 below.
  away_ += Vec2{settings.offset.x, onTop ? settings.offset.y : -settings.offset.y};
  object()->SetParent(target, false);
  ResetLocal(object());
  // Undoes the scale inherited from the target: at half size the length is 0.5 and the tooltip is
  // scaled by 2. A length of zero is left alone, as it can't be divided by.
  if (const Vec2 across = target->ToWorld({1, 0}) - target->ToWorld({0, 0}); across.Length() > 0)
    object()->SetScale(1 / across.Length());
  viewport_ = settings.viewport;
  StandOn(onTop ? Side::Above : Side::Below);
}

// The tail stays on the target. Beside it the bubble is as far from its edge as it would be above,
// and has room between the rails of the lobby.
void DynamicToolTip::StandOn(Side side) {
  constexpr float kWidestBeside = 580;
  side_ = side;
  const bool below = side == Side::Below, beside = IsBeside();
  top->object()->SetActive(!below);
  bottom->object()->SetActive(below);
  const ToolTipBubble& bubble = below ? *bottom : *top;
  // size_ itself stays as it is, so going back from beside to above or below restores the full
  // width.
  bubble.box->SetSize({beside ? std::min(size_.x, kWidestBeside) : size_.x, size_.y});
  const Vec2 half = bubble.box->size() / 2, target = object()->parent()->size() / 2;
  if (beside) {
    const float right = side == Side::Right ? 1 : -1;
    // away_.y - target.y is the gap above the target. With a target of half size 100 x 40, away 50
    // and a bubble 200 in half width, the gap is 10 and the middle stands at 100 + 10 + 200 = 310.
    bubble.object()->SetAnchored({right * (target.x + away_.y - target.y + half.x), 0});
    bubble.pick->SetAnchored({-right * half.x, 0});
    bubble.pick->SetRotation(-right * 90);
  } else {
    const float up = below ? -1 : 1;
    bubble.object()->SetAnchored({away_.x, up * (away_.y + half.y)});
    bubble.pick->SetAnchored({0, -up * half.y});
    bubble.pick->SetRotation(below ? 180 : 0);
  }
  // Makes KeepOffTheEdges work again for the new side, though the target has not moved; it would
  // return early otherwise.
  across_ = -1;
  KeepOffTheEdges();
}

// In how many places of the bubble a finger may want another button than the target.
static int CountCovered(const Rect& place, const SceneObject* target) {
  // Counts points of a grid, not buttons, so a button under more of the bubble weighs more.
  constexpr int kColumns = 16, kRows = 5;
  constexpr float kRim = 2;
  int covered = 0;
  for (int i = 0; i < kColumns * kRows; ++i) {
    // Runs from 0 to 1 both ways, so the outer points lie on the rim: i = 17 is column 1 of row 1,
    // at 1/15 and 1/4.
    const Vec2 part{float(i % kColumns) / (kColumns - 1), float(i / kColumns) / (kRows - 1)};
    const Graphic* const hit = Screen::Hit({place.x + kRim + part.x * (place.w - 2 * kRim),
                                            place.y + kRim + part.y * (place.h - 2 * kRim)});
    const Control* const button = hit ? hit->object()->GetAbove<Control>() : nullptr;
    const SceneObject* const other = button && button->answers() ? button->object() : nullptr;
    // Buttons inside the target, or around it, belong to it and don't count.
    covered += other && other != target && !other->IsBelow(target) && !target->IsBelow(other);
  }
  return covered;
}

void DynamicToolTip::KeepOffButtons() {
  if (viewport_) return;
  const auto covered = [this] {
    const Rect place = (side_ == Side::Below ? bottom : top)->box->worldRect();
    const Rect screen = Screen::visible();
    const bool leaves = place.left() < screen.left() || place.right() > screen.right();
    // A bubble beside the target that sticks out of the screen loses to any other count. Above and
    // below are not tested for this, as KeepOffTheEdges shifts those sideways.
    return IsBeside() && leaves ? INT_MAX : CountCovered(place, object()->parent());
  };
  Side best = side_;
  int fewest = covered();
  for (const Side side : {Side::Above, Side::Below, Side::Right, Side::Left}) {
    if (fewest == 0) break;
    StandOn(side);
    // On a tie the earlier side wins. With Above 12, Below 5, Right off the screen and Left 5,
    // Below is best, and as Left was the last one tried, StandOn has to go back.
    if (const int here = covered(); here < fewest) best = side, fewest = here;
  }
  if (side_ != best) StandOn(best);
}

// Again when the screen has changed its shape, or the target its place.
void DynamicToolTip::KeepOffTheEdges() {
  const Rect screen = Screen::visible();
  const float across = (object()->worldPosition().x - screen.left()) / screen.w;
  if (std::exchange(across_, across) == across) return;
  SceneObject& box = *(side_ == Side::Below ? bottom : top)->box;
  // Shifts the box toward the middle of the screen, the more the nearer the target is to an edge:
  // at 0.1 with a width of 400 it moves 0.4 * 0.9 * 400 = 144 to the right.
  box.SetPosition({IsBeside() ? 0 : (0.5f - across) * 0.9f * box.width(), 0});
  if (!viewport_) return;
  const Vec2 place = box.worldPosition();
  // The limits are fractions of the screen: minX 0.2 on a width of 1000 is 200 from the left edge.
  box.SetWorldPosition({std::clamp(place.x, screen.left() + viewport_->minX * screen.w,
                                   screen.left() + viewport_->maxX * screen.w),
                        std::clamp(place.y, screen.bottom() + viewport_->minY * screen.h,
                                   screen.bottom() + viewport_->maxY * screen.h)});
}

void DynamicToolTip::StandOver(SceneObject& bubble, SceneObject& pick, const SceneObject& target,
                               float air, const Rect& room) {
  const Rect box = bubble.worldRect(), place = target.worldRect();
  const float half = box.w / 2, middle = place.centre().x;
  // In a room from 0 to 500, a bubble 200 wide for a target at 450 stands at 400. If the room is
  // narrower than the bubble, the left edge wins.
  const float x = std::max(room.left() + half, std::min(middle, room.right() - half));
  const bool below = place.top() + air + box.h > room.top();
  bubble.SetWorldPosition({x, below ? place.bottom() - air - box.h : place.top() + air});
  // The tail goes to the edge that faces the target, and is flipped when that is the upper one.
  pick.SetAnchor({0.5f, below ? 1.0f : 0.0f});
  pick.SetScale({1, below ? -1.0f : 1.0f});
  pick.SetWorldPosition({middle, pick.worldPosition().y});
}

// ---- its end ----

void DynamicToolTip::Dismiss() {
  // Also drops a fade-out that still waits for its delay, and a fade-in that would work against
  // the new one.
  Tween::KillAll(object());
  FadeOut(0);
}

void DynamicToolTip::FadeOut(float delay) {
  Tween::Alpha(object(), 0, kFadeOut).SetDelay(delay).OnComplete(this, &DynamicToolTip::DestroyMe);
}

void DynamicToolTip::DestroyMe() {
  // Told before the object is destroyed, so the listener can still reach the tooltip.
  onDestroyAction();
  object()->Destroy();
}
