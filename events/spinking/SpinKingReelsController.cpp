#include "events/spinking/SpinKingReelsController.h"

#include "common/RandomSet.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "events/spinking/WGSpinKingSlotPopup.h"

DESCRIBE(SpinKingReelsController, Component) {
  REQUIRED(reels);
}
DESCRIBE(SpinKingReelSymbolItem, Component) {
  REQUIRED(symbol);
}

void SpinKingReelSymbolItem::SetUp(const ScrollerIteamData& data) {
  const auto& shown = static_cast<const SpinKingSymbolItemData&>(data);
  const WGSpinKingSlotPopup& popup = *WGSpinKingSlotPopup::Instance();
  SymbolType = shown.symbol;
  symbol->SetSprite(popup.GetSymbolSprite(SymbolType));
  popup.ReelController->RecycleLDQSymbolItemData(shown);
}

std::shared_ptr<SpinKingSymbolItemData> SpinKingReelsController::GetLDQSymbolItemDataObject() {
  if (SymbolItemDataArray.empty()) return std::make_shared<SpinKingSymbolItemData>();
  const auto data = SymbolItemDataArray.front();
  SymbolItemDataArray.pop();
  data->pooled = false;
  return data;
}

void SpinKingReelsController::RecycleLDQSymbolItemData(const SpinKingSymbolItemData& data) {
  const auto own = std::const_pointer_cast<SpinKingSymbolItemData>(data.shared_from_this());
  if (!std::exchange(own->pooled, true)) SymbolItemDataArray.push(own);
}

void SpinKingReelsController::Append(Scroller::Strip& strip,
                                     SpinKingSlotMachine::SpinKingSymbol symbol) {
  const auto data = GetLDQSymbolItemDataObject();
  data->symbol = symbol;
  strip.push_back(data);
}

void SpinKingReelsController::OnStart() {
  previousReelData = ReelData = SpinKingSlotMachine::ReelData;
  for (int reel = 0; reel < SpinKingSlotMachine::NumberOfReel; ++reel) {
    Scroller::Strip strip;
    for (const auto symbol : ReelData[reel]) Append(strip, symbol);
    reels[reel]->Init();
    reels[reel]->InitScrollerIteam(strip);
  }
}

void SpinKingReelsController::StartSpin() {
  previousReelData = std::exchange(ReelData, SpinKingSlotMachine::ReelData);
  StartRoutine(SpinReels());
}

// The last reel takes its time when the first two agree.
Routine SpinKingReelsController::SpinReels() {
  for (int reel = 0; reel < SpinKingSlotMachine::NumberOfReel; ++reel) {
    const bool anticipation = reel == 2 && ReelData[0][SpinKingSlotMachine::middleRow] ==
                                               ReelData[1][SpinKingSlotMachine::middleRow];
    const int fewest = anticipation ? 90 : 70;
    Scroller::Strip strip;
    for (const auto symbol : previousReelData[reel]) Append(strip, symbol);
    for (int i = 0; i < RandomSet::singleInRange(fewest, fewest + 9); ++i)
      Append(strip, SpinKingSlotMachine::GetRandomSymbol());
    for (const auto symbol : ReelData[reel]) Append(strip, symbol);
    reels[reel]->SetData(strip, true);
    reels[reel]->StartSpin(static_cast<int>(strip.size()) - SpinKingSlotMachine::NumberOfRow,
                           0.7f + 0.1f * reel + (anticipation ? 0.7f : 0),
                           {this, [this, reel] { OnSpinReelStop(reel); }});
    co_await Seconds(0.05f);
  }
}

void SpinKingReelsController::PopSymbols(SpinKingSlotMachine::SpinKingSymbol symbol) {
  for (const Scroller* const reel : reels) {
    const auto* const item = dynamic_cast<SpinKingReelSymbolItem*>(
        reel->ScrollingItemsList()[SpinKingSlotMachine::middleRow].get());
    if (item->SymbolType == symbol) Tween::PunchScale(item->object(), {0.35f, 0.35f}, 0.9f, 3);
  }
}
