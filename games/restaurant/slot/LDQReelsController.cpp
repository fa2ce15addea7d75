/*
 * Builds the strips that the three reels scroll through and draws each symbol by its place and
 * speed. When a spin starts, the old grid is kept, the new one is read from LDQManager, and each
 * reel runs from one to the other through random fillers. Every stop is reported to
 * LDQSlotUIManager, whose notices in turn move spinStatus along. Strip entries come from a pool
 * and return to it once a symbol item has taken their name.
 */
#include "games/restaurant/slot/LDQReelsController.h"

#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "games/restaurant/LDQBehaviors.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"

#include <algorithm>
#include <cmath>

namespace Larderlux {

DESCRIBE(LDQReelsController, ALDQUIController) {
  REQUIRED(reels, reelsRoot);
}
DESCRIBE(LDQReelSymbolItem, Component) {
  REQUIRED(symbol);
}

// Starts as NON, so ReelsIdle() is false and no spin can begin until OnCreated sets IDLE.
LDQReelsController::ReelsStatus& LDQReelsController::spinStatus = PerWorld(NON);

// ---- a symbol ----

void LDQReelSymbolItem::SetUp(const ScrollerIteamData& itemData) {
  const auto& entry = dynamic_cast<const LDQSymbolItemData&>(itemData);
  symbolName_ = entry.symbol;
  const std::string sprite = LDQManager::GetSymbolSprite(symbolName_);
  symbol->SetSprite(sprite.empty() ? SpriteRef() : Sprites::Get(sprite));
  wentRound_ = true;
  // The name has been copied, so the entry can go back for reuse. shared_from_this needs an entry
  // owned by a shared_ptr, which holds for those the pool makes.
  object()->GetAbove<LDQReelsController>()->RecycleLDQSymbolItemData(
      std::const_pointer_cast<LDQSymbolItemData>(entry.shared_from_this()));
}

// The smear is full at 24 item heights a second. With a height of 100, a move of 20 in 1/60 s is
// 1200 a second out of 2400, so it is 0.5.
void LDQReelSymbolItem::OnLateUpdate() {
  const float y = object()->position().y, pitch = object()->height();
  const bool runs = object()->GetAbove<Scroller>()->isScrolling();
  // The way of one that went round tells nothing; it goes on as fast as it was.
  if (!runs)
    smear_ = 0;
  else if (!wentRound_ && Time::delta() > 0)
    smear_ = std::min(std::abs(y - lastY_) / Time::delta() / (24 * pitch), 1.f);
  wentRound_ = false;
  lastY_ = y;

  // Full size on the payline, 0.8 one item height away, and never below 0.7, which is reached at
  // one and a half.
  const float size = 1 - 0.2f * std::min(std::abs(y) / pitch, 1.5f);
  object()->SetScale({size * (1 - 0.12f * smear_), size * (1 + 0.7f * smear_)});
  symbol->SetAlpha(1 - 0.4f * smear_);
}

// ---- the reels ----

void LDQReelsController::OnCreated() {
  ALDQUIController::OnCreated();
  spinStatus = IDLE;
}

void LDQReelsController::OnStart() {
  GetRealData();
  SetPreviousReelData();
  for (Scroller* const reel : reels) reel->Init();
  InitReelSymbols();
  // The reels drop in only when the player comes straight from the Bootstrap scene; otherwise they
  // are simply there.
  if (LDQMetaGameBehavior::Get().LastSceneType != SceneType::Bootstrap) return;
  reelsRoot->SetPosition({0, 731});
  Tween::MoveY(reelsRoot, 0, 0.5f).SetEase(Ease::kOutBounce);
}

void LDQReelsController::GetRealData() {
  ReelData = LDQManager::Instance()->ReelData();
}

void LDQReelsController::InitReelSymbols() {
  for (int reel = 0; reel < kReels; ++reel) {
    Scroller::Strip strip;
    AppendRows(strip, ReelData[reel]);
    reels[reel]->InitScrollerIteam(strip);
  }
}

// The item nearest to y = 0 counts. The reel must already hold items, since the result of the
// search is dereferenced directly.
LDQReelSymbolItem* LDQReelsController::OnPayline(int reel) const {
  const auto distance = [](const auto& item) { return std::abs(item->object()->position().y); };
  return static_cast<LDQReelSymbolItem*>(
      std::ranges::min_element(reels[reel]->ScrollingItems, {}, distance)->get());
}

void LDQReelsController::OnSpinStarted() {
  spinStatus = SPIN;
  // The order matters: GetRealData overwrites ReelData, and the strip has to begin with the rows
  // still on view.
  SetPreviousReelData();
  GetRealData();
  StartRoutine(ActualSpinStart());
}

Routine LDQReelsController::ActualSpinStart() {
  for (int reel = 0; reel < kReels; ++reel) {
    StartReel(reel);
    co_await Seconds(0.05);
  }
}

void LDQReelsController::StartReel(int reel) {
  const bool anticipation = reel == kReels - 1 && Anticipates();
  const int fewest = anticipation ? 90 : 70;
  Scroller::Strip strip;
  // Old rows first and result rows last: the run begins without a jump and ends on the result.
  AppendRows(strip, previousReelData[reel]);
  for (int fillers = 0; fillers < Random().FromTo(fewest, fewest + 9); ++fillers)
    strip.push_back(GetLDQSymbolItemDataObject(LDQSymbol::GetRandomSymbol()));
  AppendRows(strip, ReelData[reel]);

  // Scrolling by all but the last five entries leaves just the result in view: 5 old rows, 70
  // fillers and 5 new ones make 80, so 75 steps. It is counted before the strip is moved away.
  const int scrollCount = static_cast<int>(strip.size()) - kRows;
  // The reels take 0.7, 0.8 and 0.9 s, or 1.6 s for the last when the first two agree. As they
  // also start in turn, the last one stops last, and LDQSlotUIManager::ReelStoped counts on that.
  const float seconds = 0.7f + 0.1f * static_cast<float>(reel) + (anticipation ? 0.7f : 0);
  reels[reel]->SetData(std::move(strip), true, -1, -1);
  reels[reel]->StartSpin(scrollCount, seconds,
                         [reel] { LDQSlotUIManager::Instance()->ReelStoped(reel); });
}

// ---- the pool of entries ----

void LDQReelsController::AppendRows(Scroller::Strip& strip,
                                    const std::array<std::string, kRows>& rows) {
  for (const std::string& symbol : rows) strip.push_back(GetLDQSymbolItemDataObject(symbol));
}

LDQReelsController::Entry LDQReelsController::GetLDQSymbolItemDataObject(std::string_view symbol) {
  // The pool grows by one entry, and only when none is free.
  if (LDQSymbolItemDataArray.empty())
    LDQSymbolItemDataArray.push_back(std::make_shared<LDQSymbolItemData>());
  Entry entry = std::move(LDQSymbolItemDataArray.front());
  LDQSymbolItemDataArray.pop_front();
  entry->symbol = symbol;
  return entry;
}

void LDQReelsController::RecycleLDQSymbolItemData(Entry itemData) {
  LDQSymbolItemDataArray.push_back(std::move(itemData));
}

}  // namespace Larderlux
