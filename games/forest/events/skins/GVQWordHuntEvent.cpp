/*
 * Marks the hunted words on the board and carries their marks to the level's counter as they are
 * found. The count on the buttons is held in caches apart from the real points, so that a number
 * changes when its icon lands and not when the word is solved. A solved line or an extra word
 * makes icons, FlyToCounter moves them, and CountFoundWords then renews the level's cache and the
 * display. Where no counter is on show, the count is made at once. In the daily challenge the
 * board methods leave early.
 */
#include "games/forest/events/skins/GVQWordHuntEvent.h"

#include "app/InPlaceOf.h"
#include "app/NotificationCenter.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/panel/EventButtonPanel.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "games/forest/ForestHooks.h"
#include "ui/audio/Play.h"
#include "words/board/BoardHooks.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/input/TextPreview.h"

#include <algorithm>

DESCRIBE(GVQWordHuntEvent, WordHuntEvent) {}
static const InPlaceOf<WordHuntEvent, GVQWordHuntEvent> wordHuntEventSkin(Groveline::kForestGame);

static bool InDailyChallenge() {
  return PlayerHooks::Get().playingDailyChallenge();
}

// The picture on the level's counter; none while the hunt has no place there.
static const SceneObject* CounterIcon() {
  // Panels of other contexts are passed over, since only the one in the level can be a target.
  // Callers must expect null and then count without a flight.
  for (const EventButtonPanel* const panel : Scenes::FindAll<EventButtonPanel>())
    if (panel->displayContext == DisplayContext::Game)
      if (const WGEventButtonV2* const counter =
              panel->GetEventButton(GVQWordHuntEvent::WORD_HUNT_EVENT_ID))
        return counter->icon->object();
  return nullptr;
}

static SceneObject* AboveTheBoard(const Image* icon) {
  constexpr int kBelowWindows = 4;
  // The icon gets a Canvas of its own because the order is set on a canvas; that lets it be drawn
  // above the board it is a child of.
  icon->object()->Add<Canvas>()->SetOrder(kBelowWindows);
  return icon->object();
}

// ---- on the board ----

// Two things on one cell could not be told apart. Who comes first has the line.
static const Step hunted(Groveline::kForestGame, BoardHooks::Get().occupiedLines, 50,
                         [](const WordRegionBase& board, std::vector<int>& taken) {
                           // The line's index is added for each active mark, so a line with three
                           // marks stands in the list three times.
                           for (int i = 0; i < std::ssize(board.lines); ++i)
                             for (const Cell* const cell : board.lines[i]->cells)
                               if (const Image* const mark = cell->DynamicImage();
                                   mark && mark->object()->active())
                                 taken.push_back(i);
                         });

void GVQWordHuntEvent::OnGameSceneInit() {
  if (InDailyChallenge()) return;
  WordHuntEvent::OnGameSceneInit();
  // Holds the total from the start of the level. Points won during play do not change it, so the
  // card can still start from the old number.
  cacheOverallWordFound = PointsCollected();
  const WordRegion* const board = WordRegion::instance();
  if (!board || !IsLevelContainEventWord()) return;
  // Only lines still open are marked, and among them only those whose event word has not been
  // collected before.
  for (LineWord* const line : board->getAvailableLineWords())
    if (const auto word = EventWordContainedInWord(line->answer); word && !IsCollected(*word))
      DecorateSelectedTiles(*line, *word);
  ShowProgress();  // brings the counter
}

void GVQWordHuntEvent::OnHintIncompleteWord(Word word, Cell& hintedCell) {
  if (!InDailyChallenge()) WordHuntEvent::OnHintIncompleteWord(word, hintedCell);
}

void GVQWordHuntEvent::OnValidWordSubmission(Word word, bool isExtraWord) {
  if (!InDailyChallenge()) WordHuntEvent::OnValidWordSubmission(word, isExtraWord);
}

void GVQWordHuntEvent::PostValidWordSubmission() {
  // A completed event has no progress left to show, but the notice for the tooltip goes out in
  // either case.
  if (!eventComplete()) UpdateProgress();
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, SHOW_WORD_FOUND_TOOLTIP);
}

void GVQWordHuntEvent::ColorAllVisibleTiles(LineWord& wordLine, Word eventWord) {
  // Taken before the base call, so that nothing it does to the cells can change the answer.
  const bool complete = std::ranges::all_of(wordLine.cells, [](Cell* c) { return c->isShown; });
  WordHuntEvent::ColorAllVisibleTiles(wordLine, eventWord);
  std::vector<Ref<SceneObject>> icons;
  for (Cell* const cell : wordLine.cells) {
    if (!cell->isShown || !Contains(eventWord, cell->letter)) continue;
    cell->HideDynamicImage();
    // On a line that is only partly shown, as after a hint, the mark under the letter goes away
    // but nothing flies yet.
    if (!complete) continue;
    // The flying icon takes the size of the mark it replaces, or of the whole cell if that has no
    // mark.
    const SceneObject* const mark =
        cell->DynamicImage() ? cell->DynamicImage()->object() : cell->object();
    icons.emplace_back(AboveTheBoard(CreateIconObject(cell->object()->worldPosition(), mark->size(),
                                                      WordRegion::instance()->object())));
  }
  if (complete) FlyToCounter(icons);
}

void GVQWordHuntEvent::HighlightEventExtraWordFound(Word) {
  const SceneObject* const counter = CounterIcon();
  const TextPreview* const preview = TextPreview::instance();
  // An extra word has no cells on the board, so its icon starts from the text preview. Without a
  // start or a target the word is counted straight away.
  if (!counter || !preview) return CountFoundWords();
  SceneObject* const icon = AboveTheBoard(CreateIconObject(
      preview->content->worldPosition(), counter->size() * 1.5f, WordRegion::instance()->object()));
  Tween::Alpha(icon, 1, 0.1f).From(0).SetEase(Ease::kLinear);
  // The flight begins only when the icon has finished rising. As a single icon it then waits 0.6 +
  // 0.15 = 0.75 seconds before it leaves.
  Tween::MoveY(icon, icon->position().y + 120, 0.2f)
      .SetEase(Ease::kLinear)
      .OnComplete(this, [this, icon] { FlyToCounter({icon}); });
}

// The others gather on the first, which then flies for all.
void GVQWordHuntEvent::FlyToCounter(const std::vector<Ref<SceneObject>>& icons) {
  constexpr float kFlight = 0.6f, kInterval = 0.15f;
  const SceneObject* const counter = CounterIcon();
  // With no target the icons are removed here, since no sequence will do it, and the count must
  // not wait for a landing.
  if (!counter) {
    for (SceneObject* const icon : icons) icon->Destroy();
    return CountFoundWords();
  }
  PlaySound(GeneralClip::LevelComplete);
  const Vec2 target = counter->worldPosition();
  for (int index = 0; SceneObject* const icon : icons) {
    Sequence flight(icon);
    // The first icon has to outwait the others. With three icons the last one leaves at 0.3 and
    // arrives at 0.9 seconds, and the first sets off at 0.6 + 0.15 * 3 = 1.05. A change to either
    // constant keeps this gap of one interval.
    if (index == 0)
      flight.Wait(kFlight + kInterval * icons.size())
          .Append(Tween::WorldX(icon, target.x, kFlight).SetEase(Ease::kOutSine))
          .Join(Tween::WorldY(icon, target.y, kFlight).SetEase(Ease::kInCirc))
          .Join(Tween::Size(icon, counter->size(), kFlight))
          .Call(this, &GVQWordHuntEvent::CountFoundWords);
    else
      flight.Wait(kInterval * index)
          .Append(
              Tween::MoveWorld(icon, icons[0]->worldPosition(), kFlight).SetEase(Ease::kLinear));
    // Added last, so for the first icon it runs after the count. Each icon removes itself at the
    // end of its own sequence.
    flight.Call([icon] {
      PlaySound("Dig");
      icon->Destroy();
    });
    ++index;
  }
}

void GVQWordHuntEvent::CountFoundWords() {
  // The number is read anew from the solved words and not raised by one, so calling this twice for
  // one word does no harm.
  cacheCurrLevelWordFound = static_cast<int>(GetEventWordsSolvedInLevel().size());
  UpdateProgress();
}

// The card must know of a word that is still in the air.
void GVQWordHuntEvent::OnLevelComplete(int levelsProgressed) {
  WordHuntEvent::OnLevelComplete(levelsProgressed);
  cacheCurrLevelWordFound = static_cast<int>(GetEventWordsSolvedInLevel().size());
}

// Words of a level that was left never reach a card.
void GVQWordHuntEvent::OnMenuLoaded() {
  WordHuntEvent::OnMenuLoaded();
  // With no words listed, GetGameButtonText falls back from the level's count to the total.
  currLevelEventWordsTotal.clear();
  cacheOverallWordFound = PointsCollected();
  ShowProgress();
}

// ---- on buttons ----

std::string GVQWordHuntEvent::GetMainMenuButtonText() {
  // The prize is named only when the shown total has caught up with the points; until then the
  // older count stays.
  if (cacheOverallWordFound == PointsCollected() && IsRewardReadyToCollect())
    return Localization::Localize("reward_upper", "REWARD");
  if (PointsCollected() == 0) return GetEventDisplayName();
  return Format("{0}/{1}", cacheOverallWordFound, cacheOverallWordTotal);
}

std::string GVQWordHuntEvent::GetGameButtonText() {
  const auto words = static_cast<int>(currLevelEventWordsTotal.size());
  if (words == 0) return Format("{0}/{1}", cacheOverallWordFound, cacheOverallWordTotal);
  // The found number is capped at the words the level has: 4 found of 3 reads 3/3.
  return Format("{0}/{1}", std::min(cacheCurrLevelWordFound, words), words);
}

bool GVQWordHuntEvent::ShowEventUI(LayoutType layoutType, DisplayContext context) {
  return !InDailyChallenge() && WordHuntEvent::ShowEventUI(layoutType, context);
}
