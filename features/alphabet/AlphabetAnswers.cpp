// Where the alphabet joins the rest of the game: board, level's end, popups, tracking, bundles.

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/WGAlphabetCollectionBoxPopup.h"
#include "ui/stage/StageHooks.h"
#include "ui/windows/StartPopups.h"
#include "words/board/BoardHooks.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/hints/HintHooks.h"

namespace {

using Manager = Alphabet2Manager;

// None unless the level in play may have a tile.
Manager* InPlay() {
  const bool plays = Manager::IsAvailable() && Manager::Instance()->hasDataLoaded() &&
                     Manager::canAddGameplayTile();
  return plays ? Manager::Instance() : nullptr;
}

const Answer available(kWordGames, BehaviorHooks::Get().alphabetAvailable, &Manager::IsAvailable);
const Answer toCome(kWordGames, StageHooks::Get().hasAlphabet,
                    [] { return Manager::Instance() && Manager::LanguageSupported(); });

// The server's copy of the player comes with a level, and may bring another collection.
const Step restored(kWordGames, PlayerHooks::Get().propertyChanged, 0, [](std::string_view what) {
  if (what == "Level" && Manager::Instance()) Manager::Instance()->FollowLanguage();
});

// ---- the level ----

const Step loads(kWordGames, FlowHooks::Get().boardLoads, 0, [](WordRegion& board) {
  if (InPlay()) InPlay()->WatchBoard(board);
});
const Step completed(kWordGames, FlowHooks::Get().levelCompleted, 0, [](MainController&) {
  if (InPlay()) InPlay()->OnLevelComplete();
});
// Its line is taken even before the tile is put back.
const Step occupies(kWordGames, BoardHooks::Get().occupiedLines, BoardHooks::kAlphabet,
                    [](const WordRegionBase&, std::vector<int>& lines) {
                      const Manager* const alphabet = InPlay();
                      if (alphabet && alphabet->GetAbWordIndex() >= 0 &&
                          alphabet->IsCurrentLevelWithTile())
                        lines.push_back(alphabet->GetAbWordIndex());
                    });
const Answer onBoard(kWordGames, BoardHooks::Get().letterTileOnBoard,
                     [] { return InPlay() && InPlay()->currentAlphabetTileObject; });

const DriverCommand tile("tile", "", "the word that carries the letter tile",
                         [](Driver&, const std::string&) {
                           if (!InPlay() || !InPlay()->GetLetterTransform())
                             return DriverAnswer::Error("no tile on the board");
                           return DriverAnswer::Ok(
                               WordRegion::instance()->lines[InPlay()->GetAbWordIndex()]->answer);
                         });

const StartPopup box(kWordGames, StartPopups::AlphabetTiles, [](Arrival& arrival) {
  const Manager* const alphabet = InPlay();
  if (alphabet && (alphabet->HasKeptBox() || (arrival.inGame && alphabet->IsCollectionBoxFull())))
    MetaGame().ShowPanelryMonolith<WGAlphabetCollectionBoxPopup>(false);
});

// ---- a tile for a video ----

struct VideoTile : HintHooks::FreeTile {
  bool offered() const override { return InPlay() && InPlay()->ShouldShowPostLevelAd(); }
  void grant() const override { Manager::Instance()->GrantVideoRewardTile(); }
  SceneObject* show(SceneObject& place) const override {
    return Resources::Make("features/alphabet/videoTile", &place);
  }
  void collect(SceneObject& tile) const override {
    Manager::Instance()->currentAlphabetTileObject = &tile;
    Manager::Instance()->CollectCurrentVideoRewardTile();
  }
} const videoTile;

const Answer freeTile(kWordGames, HintHooks::Get().freeTile, []() -> const HintHooks::FreeTile* {
  return Manager::Instance() ? &videoTile : nullptr;
});

// ---- bundles ----

const Answer roll(kWordGames, LimitedTimeBundlesManager::RollLettersForRarity(),
                  [](std::string_view name, int count) {
                    const auto rarity = ValueOf<LetterRarity>(name);
                    if (!rarity || !Manager::Instance()) return Manager::Texts();
                    return Manager::Instance()->RollLettersForRarity(*rarity, count);
                  });
const Step bought(kWordGames, LimitedTimeBundlesManager::LettersBought(), 0,
                  [](const Manager::Texts& letters) {
                    Manager::Instance()->KeepBox(letters);
                    MetaGame().ShowPanelryMonolith<WGAlphabetCollectionBoxPopup>(false);
                  });

// ---- tracking ----

const Step startFacts(kWordGames, FlowHooks::Get().levelStartFacts, FlowHooks::kAlphabet,
                      [](Json& facts) {
                        if (const Manager* const alphabet = Manager::Instance())
                          facts.Set("Alphabet Tile Available", alphabet->IsCurrentLevelWithTile());
                      });
const Step endFacts(kWordGames, FlowHooks::Get().levelCompleteFacts, FlowHooks::kAlphabet,
                    [](Json& facts) {
                      const Manager* const alphabet = Manager::Instance();
                      if (!alphabet || !alphabet->IsCurrentLevelWithTile()) return;
                      const Json tile = alphabet->GetLevelTracking();
                      facts.Set("Alphabet Tile Earned", tile["collected"]);
                      facts.Set("Alphabet Tile Rarity", tile["rarity"]);
                    });
const Step spent(kWordGames, BehaviorHooks::Get().coinsSpent, 0, [](Json& facts) {
  if (Manager::IsAvailable())  // the name ends in a blank
    facts.Set("Alphabet Tile Available ", Manager::Instance()->GetAbWordIndex() >= 0);
});

}  // namespace
