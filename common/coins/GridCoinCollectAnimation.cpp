/*
 * Builds copies of a coin in nested grids and plays them as a chain. Play picks how many to show,
 * Reset gathers them into an unseen heap, and Show fades it in and spreads it; from there the end
 * of one tween starts the next stage, Hop and then Fly. The grids place the coins until Hop turns
 * them off, so that tweens can move them; Reset turns them on again. Each landing comes back
 * through OnCoinDeposited, which fires the event others wait for.
 */
#include "common/coins/GridCoinCollectAnimation.h"

#include "common/coins/PlayerCoinAddedBalance.h"
#include "common/controls/WidgetSounds.h"
#include "common/resources/GameSpecificUI.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/layout/Grid.h"

const bool GridCoinCollectAnimation::described_ = [] {
  using This = GridCoinCollectAnimation;
  Describe<This, Component>("GridCoinCollectAnimation")
      .Field("playOnEnable", &This::playOnEnable)
      .Field("maxCoins", &This::maxCoins_)
      .Field("coinsPerRow", &This::coinsPerRow)
      .Field("verticalAlignment", &This::verticalAlignment)
      .Field("horizontalSpacing", &This::horizontalSpacing)
      .Field("verticalSpacing", &This::verticalSpacing)
      .Field("jumpInterval", &This::jumpInterval)
      .Field("jumpDuration", &This::jumpDuration)
      .Field("flyToBalanceDuration", &This::flyToBalanceDuration)
      .Field("coinExpansionEnabled", &This::coinExpansionEnabled_)
      .Field("AnimatedCoinMoldkitOverride", &This::AnimatedCoinMoldkitOverride)
      .Field("collectTarget", &This::collectTarget)
      .Field("playerCoinAddedBalance", &This::playerCoinAddedBalance)
      .Field("whenToCount", &This::whenToCount);
  return true;
}();

// ---- the coins and their places ----

void GridCoinCollectAnimation::SetMaxCoins(int coins) {
  if (initialized_)
    return Log::Warning("Cannot modify number of max coins after initalization...yet");
  maxCoins_ = coins;
}

void GridCoinCollectAnimation::Initialize() {
  // Marked as done even if no coin is found below: coins_ then stays empty, and each Play ends at
  // its check for zero coins.
  if (std::exchange(initialized_, true)) return;
  const GameSpecificUI* const ui = GameSpecificUI::currentGame();
  const SceneObject* moldkit = ui ? ui->AnimatedCoin() : nullptr;
  if (moldkit) coinSize_ = moldkit->size();
  if (AnimatedCoinMoldkitOverride) moldkit = AnimatedCoinMoldkitOverride;
  if (!moldkit) return Log::Error(object()->Path(), " has no coin to animate");

  // One column whose cells are the rows, each a grid of its own. With 10 per row, 12 coins need
  // (12 - 1) / 10 + 1 = 2 rows.
  rowsGrid_ = MakeGrid(object(), 1, verticalAlignment);
  for (int i = 0; i < GetNumberOfRowsForCoinCount(maxCoins_); ++i) {
    SceneObject* const row = SceneObject::Make(Concat("Coin Row ", i), object());
    childGrids_.push_back(MakeGrid(row, coinsPerRow, LayoutAlign::MiddleCentre));
  }
  for (int i = 0; i < maxCoins_; ++i) {
    SceneObject* const row = childGrids_[size_t(GetRowForCoin(i))]->object();
    if (auto* coin = SceneObject::Copy(moldkit, row)->Get<AnimatedCoin>()) coins_.push_back(coin);
  }
}

Grid* GridCoinCollectAnimation::MakeGrid(SceneObject* object, int columns,
                                         LayoutAlign align) const {
  Grid* const grid = object->GetOrAdd<Grid>();
  grid->SetCell(coinSize_);
  grid->SetColumns(columns);
  grid->SetAlign(align);
  return grid;
}

void GridCoinCollectAnimation::SetGridsEnabled(bool state) {
  rowsGrid_->SetEnabled(state);
  for (const Ref<Grid>& grid : childGrids_) grid->SetEnabled(state);
}

float GridCoinCollectAnimation::coinsHorizontalSpacing() const {
  return childGrids_[0]->spacing().x;
}
// A heap near the edge of the screen spreads to the side that has room.
void GridCoinCollectAnimation::SetCoinsHorizontalSpacing(float spacing) {
  for (const Ref<Grid>& grid : childGrids_) grid->SetSpacing({spacing, grid->spacing().y});
  const int longest = std::min(numberOfCoinsToShow_, coinsPerRow);
  constexpr float kRim = 20;
  // Half the longest row plus a rim. Ten coins 130 wide at a spacing of -52 take 130 + 9 * 78 =
  // 832, which gives 416 + 20 = 436.
  const float half = (coinSize_.x + float(longest - 1) * (coinSize_.x + spacing)) / 2 + kRim;
  const Rect screen = Screen::visible();
  const float x = object()->worldPosition().x;
  // Positive pushes right, negative left. With the screen's left edge at 0 and x at 300, that row
  // lacks 436 - 300 = 136. In a centred grid padding moves the content by half of it, so 272 is
  // set on the left.
  const float aside =
      std::max(screen.left() + half - x, 0.f) - std::max(x + half - screen.right(), 0.f);
  rowsGrid_->SetPadding({.left = 2 * std::max(aside, 0.f), .right = 2 * std::max(-aside, 0.f)});
}
float GridCoinCollectAnimation::coinsVerticalSpacing() const {
  return rowsGrid_->spacing().y;
}
void GridCoinCollectAnimation::SetCoinsVerticalSpacing(float spacing) {
  rowsGrid_->SetSpacing({rowsGrid_->spacing().x, spacing});
}

// ---- a play: show, hop, fly ----

void GridCoinCollectAnimation::Reset() {
  Tween::KillAll(this);
  isAnimating_ = false;
  GetOrAdd<FadeGroup>()->SetAlpha(0);
  // Before Initialize there are no grids either, and the setters below need them.
  if (coins_.empty()) return;
  // A spacing of minus the coin's size puts all cells on one spot, which makes the heap. The
  // padding set along with it depends on numberOfCoinsToShow_, so Play sets that first.
  SetCoinsHorizontalSpacing(-coinSize_.x);
  SetCoinsVerticalSpacing(-coinSize_.y);
  for (int i = 0; i < static_cast<int>(coins_.size()); ++i) {
    coins_[size_t(i)]->Reset(this);
    coins_[size_t(i)]->object()->SetActive(i < numberOfCoinsToShow_);
  }
  for (int i = 0; i < static_cast<int>(childGrids_.size()); ++i)
    childGrids_[size_t(i)]->object()->SetActive(i <
                                                GetNumberOfRowsForCoinCount(numberOfCoinsToShow_));
  SetGridsEnabled(true);
}

void GridCoinCollectAnimation::Play(int coinsCount) {
  Initialize();
  const int all = static_cast<int>(coins_.size());
  numberOfCoinsToShow_ = coinsCount < 0 ? all : std::min(coinsCount, all);
  if (numberOfCoinsToShow_ == 0) {
    Log::Error("GridCoinCollectAnimation: Wants to animate zero coins. Something went wrong.");
    return OnCoinDepositSpecialAction(false);
  }
  Reset();
  isAnimating_ = true;
  Show();
}

void GridCoinCollectAnimation::Show() {
  using This = GridCoinCollectAnimation;
  const bool spreads = coinExpansionEnabled_;
  // Without expansion both spacings run from minus the coin's size to the same value, so the heap
  // stays and only 0.1 seconds pass.
  const Vec2 spacing = spreads ? Vec2{horizontalSpacing, verticalSpacing} : coinSize_;
  const auto change = [this](auto get, auto set, float to, float seconds) {
    return Tween::Value(
        this, [this, get] { return (this->*get)(); }, {this, set}, to, seconds);
  };
  Tween across = change(&This::coinsHorizontalSpacing, &This::SetCoinsHorizontalSpacing, -spacing.x,
                        spreads ? 0.28f : 0.1f);
  across.OnComplete(this, &This::Hop);
  Sequence(this)
      .Append(Tween::Alpha(object(), 1, 0.2f))
      .Append(across)
      .Join(change(&This::coinsVerticalSpacing, &This::SetCoinsVerticalSpacing, -spacing.y,
                   spreads ? 0.33f : 0.1f));
}

// Up and down again after a pause. The ease runs over both, so the later ones hop quicker.
static Tween HopAfter(float pause, float seconds, SceneObject* coin) {
  constexpr float kHeight = 20;
  const Vec2 rest = coin->position();
  const auto step = [coin, rest, seconds](float time) {
    const float part = std::max(time, 0.f) / seconds;
    coin->SetPosition(rest + Vec2{0, kHeight * 4 * part * (1 - part)});
  };
  // With a pause of 0.3 and a hop of 0.33, the value runs from -0.3 to 0.33 in 0.63 seconds. Eased
  // in, it passes 0 after about 0.43, which leaves about 0.2 for the hop. The first coin has no
  // pause and takes the full 0.33.
  return Tween::Number(coin, -pause, seconds, pause + seconds, step).SetEase(Ease::kInQuad);
}

void GridCoinCollectAnimation::Hop() {
  // The spread must be laid out before the grids go off, since HopAfter takes each coin's place at
  // that moment as its point of rest.
  Layout::Now(object());
  SetGridsEnabled(false);
  Sequence hops(this);
  hops.OnComplete(this, &GridCoinCollectAnimation::Fly);
  // This also keeps HopAfter from dividing by a jumpDuration of 0.
  if (jumpDuration <= 0 || jumpInterval <= 0) return;
  for (int i = 0; i < numberOfCoinsToShow_; ++i) {
    AnimatedCoin& coin = *coins_[size_t(i)];
    const float pause = static_cast<float>(i) * jumpInterval;
    // Coin 3 sparkles 0.3 + 0.33 * 0.36 = 0.419 seconds after this call, by a timer of its own and
    // not by the tween.
    const float sparkle = pause + jumpDuration * 0.36f;
    hops.Insert(0, HopAfter(pause, jumpDuration, coin.object()));
    coin.PlaySparkle(sparkle);
    if (playerCoinAddedBalance && whenToCount == BalanceCountOptions::OnJump)
      playerCoinAddedBalance->Add(1, sparkle);
  }
}

void GridCoinCollectAnimation::Fly() {
  constexpr float kInterval = 0.06f;
  const SceneObject* const target = collectTarget ? collectTarget.get() : object();
  // Coins shrink but do not grow: a target 60 high gives 60 / 127 = 0.47, one 200 high gives 1.
  const float size = std::min(target->height() / coinSize_.y, 1.f);  // as large as the counter's
  if (numberOfCoinsToShow_ > 0) WidgetSounds::Get().coinsFly.Run();
  Sequence flights(this);
  flights.OnComplete(this, &GridCoinCollectAnimation::FinishedAnimation);
  for (int i = 0; i < numberOfCoinsToShow_; ++i) {
    SceneObject* const coin = coins_[size_t(i)]->object();
    // The same column of all rows leaves together.
    const float leaves = static_cast<float>(coin->index()) * kInterval;
    // Both tweens of a coin start together. In a row of ten the last leaves at 9 * 0.06 = 0.54
    // seconds and lands 0.25 later.
    flights.Insert(leaves, Tween::Scale(coin, size, flyToBalanceDuration).SetEase(Ease::kInQuad));
    flights.Insert(leaves, Tween::MoveWorld(coin, target->worldPosition(), flyToBalanceDuration)
                               .SetEase(Ease::kInQuad)
                               .OnComplete(coins_[size_t(i)].get(), &AnimatedCoin::HideCoin));
  }
}

void GridCoinCollectAnimation::OnSparkle() {
  if (AllowSound()) WidgetSounds::Get().coinSparkles.Run();
}

void GridCoinCollectAnimation::OnCoinDeposited() {
  if (playerCoinAddedBalance && whenToCount == BalanceCountOptions::OnDeposit)
    playerCoinAddedBalance->Add(1);
  OnCoinDepositSpecialAction(false);
  WidgetSounds::Get().coinLands.Run(AllowSound());
}

bool GridCoinCollectAnimation::AllowSound() {
  constexpr double kInterval = 0.05;
  // Sparkles and landings share this limit: coins of one column that land at once give one sound,
  // while columns 0.06 seconds apart can both be heard.
  if (Time::realNow() <= soundTimer_) return false;
  soundTimer_ = Time::realNow() + kInterval;
  return true;
}

void GridCoinCollectAnimation::OnDisabled() {
  Tween::KillAll(this);
  // Cleared before the call, so the event comes once, and not at all if the play had ended or
  // Reset had stopped it.
  if (std::exchange(isAnimating_, false)) OnCoinDepositSpecialAction(false);
}
