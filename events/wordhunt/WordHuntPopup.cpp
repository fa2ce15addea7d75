/*
 * Shows the hunt's words as rows of tiles, with the task and prize, or with the collect view once
 * all words are found. OnStart closes the window if there is no hunt or its prize is already
 * taken; otherwise BuildUI reads everything from WordHuntEvent. The window keeps no progress of
 * its own, so BuildUI can run again whenever the hunt has changed. Collecting is handed back to
 * the event.
 */
#include "events/wordhunt/WordHuntPopup.h"

#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/BonusGameEcon.h"
#include "events/wordhunt/WordHuntEvent.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

#include <algorithm>

DESCRIBE(WordHuntPopup, GoalPopup) {
  REQUIRED(displayWordParent, cellMoldkit, lineWordMoldkit, themeText);
  FIELDS(cellSizeSmall, cellSizeLarge);
}

void WordHuntPopup::OnStart() {
  WordHuntEvent* const hunt = WordHuntEvent::Instance;
  !hunt || hunt->EventCompleted() ? Close() : Init();
}

void WordHuntPopup::Init() {
  BuildUI();
  UpdateFeaturePoint();
}

// In scenes other than the lobby and the game, the last access point stays as it was.
void WordHuntPopup::UpdateFeaturePoint() {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  const SceneType scene = SceneDictator::GetActiveSceneType();
  auto& point = AmplitudePluginHelper::lastFeatureAccessPoint;
  if (scene == SceneType::Lobby) point = wh_lobby_event_button;
  if (scene == SceneType::Game) point = wh_gameplay_event_button;
}

static std::string Task(const WordHuntEvent& hunt) {
  const BonusGameEcon& econ = BonusGameEcon::Get();
  switch (hunt.myReward) {
    case GameEventRewardType::BonusSlots:
      return Localization::Localize("word_hunt_event_bonus_slots_desc",
                                    "Find all words on the list for a chance to earn up to 900 "
                                    "Coins and #currency on the Bonus Spinner!");
    case GameEventRewardType::BonusWheel:
      // {0} takes the coins and {1} the currency, so translations must keep these numbers but may
      // change their order.
      return Format(Localization::Localize("word_hunt_event_bonus_wheel_desc",
                                           "Find all words on the list for a chance to earn up to "
                                           "{0} Coins or {1} #currency on the Bonus Wheel!"),
                    econ.maxBonusGameWheelAwardCoins(),
                    econ.maxBonusGameWheelAwardGoldenCurrency());
    default:
      return Concat("Find every word while playing to earn ", hunt.rewardCoins(), " Coins");
  }
}

void WordHuntPopup::BuildUI() {
  // Needs a running hunt, since the instance is dereferenced unchecked; OnStart has tested this
  // before the first call.
  WordHuntEvent& hunt = *WordHuntEvent::Instance;
  themeText->SetText(hunt.eventTheme());
  themeText->object()->SetActive(hunt.hasTheme());
  if (hunt.IsRewardReadyToCollect())
    ShowCollectView("All words found!", hunt.Prize());
  else
    ShowInfoView(Task(hunt), hunt.Prize());
  ShowWords(hunt, hunt.Prize().isBonusGame() ? cellSizeSmall : cellSizeLarge);
}

// In two columns, each as wide as its longest word; a long list is scaled down to fit.
void WordHuntPopup::ShowWords(const WordHuntEvent& hunt, float cellSize) {
  constexpr float kRowGap = 12, kColumnGap = 50;
  while (SceneObject* const old = displayWordParent->child(0)) old->Destroy();
  WordHuntEvent::Words words = hunt.getCurrentWordList();
  // Shorter words come first and equal lengths go by alphabet: DOG, PIG, RAT, then GOAT. This puts
  // the longer words in the second column.
  std::ranges::sort(words, {},
                    [](const std::string& word) { return std::pair(word.size(), word); });

  // Up to four words stay in one column. Beyond that the first column takes the odd one: 5 words
  // give 3 and 2, 12 give 6 and 6.
  const size_t rows = words.size() > 4 ? (words.size() + 1) / 2 : words.size();
  const float step = cellSize + kRowGap;
  SceneObject* const list = SceneObject::Make("List", displayWordParent);
  float left = 0, right = 0;
  for (size_t i = 0; i < words.size(); ++i) {
    // Here right is still the edge of the widest word in the first column. With a single column, i
    // never reaches rows.
    if (i == rows) left = right + kColumnGap;
    auto* const line = SceneObject::Copy(lineWordMoldkit, list)->Get<LineWord>();
    line->answer = ToUpper(words[i]);
    line->cellSize = cellSize;
    line->SetLineWidth();
    // The answer and cell size must be set before this, and the colouring must follow it, because
    // it goes over the built cells.
    line->Build(cellMoldkit, false);
    for (Cell* const cell : line->cells) cell->SetNewBackgroundAndColor(hunt.TileColor());
    for (Image* const place : line->object()->GetAllBelow<Image>())
      place->SetTint(hunt.TileColor());
    // One '1' for each cell marks the whole word as found, so TIGER gets "11111". The lookup uses
    // the word as listed, not the upper-cased answer.
    if (hunt.IsCollected(words[i])) line->SetProgress(std::string(line->cells.size(), '1'));
    line->object()->SetName(words[i]);
    line->object()->SetAnchor({0, 1});
    line->object()->SetAnchored({left, -cellSize - step * static_cast<float>(i % rows)});
    right = std::max(right, left + line->lineWidth);
  }
  // The last row has no gap below it. With cells of 60 and 6 rows, the step is 72 and the height
  // 72 * 6 - 12 = 420.
  const Vec2 size{right, step * static_cast<float>(rows) - kRowGap};
  const Vec2 room = displayWordParent->size();
  list->SetSize(size);
  // The tighter direction decides, and 1 is the limit, so a short list is not enlarged. A height
  // of 420 in a room of 300 gives about 0.71.
  list->SetScale(std::min({1.f, room.x / size.x, room.y / size.y}));
}

void WordHuntPopup::CollectButtonClick() {
  Collect({WordHuntEvent::Instance.get(), &WordHuntEvent::CollectReward});
}
