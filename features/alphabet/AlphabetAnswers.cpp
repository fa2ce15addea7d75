// Where the alphabet joins the rest of the game: board, level's end, popups, tracking, bundles.

#include "app/Features.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetEcon.h"
#include "features/alphabet/WGAlphabetCollectionBoxPopup.h"
#include "ui/windows/StartPopups.h"
#include "words/board/BoardHooks.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/hints/HintHooks.h"

namespace {

// None unless the level in play may have a tile.
Alphabet2Manager* InPlay() {
  // IsAvailable comes first because it also makes sure that there is an instance, which the next
  // test uses.
  const bool plays = Alphabet2Manager::IsAvailable() &&
                     Alphabet2Manager::Instance()->hasDataLoaded() &&
                     Alphabet2Manager::canAddGameplayTile();
  return plays ? Alphabet2Manager::Instance() : nullptr;
}

const Feature alphabet(kAlphabetGames, "alphabet",
                       [] {
                         // Without a manager or a supported language the level is -1 instead of
                         // the unlock level.
                         const bool has =
                             Alphabet2Manager::Instance() && Alphabet2Manager::LanguageSupported();
                         return has ? AlphabetEcon::Get().ab_unlockLevel : -1;
                       },
                       {.order = 60,
                        .name = LocalizedText("alphabet_entry", "Alphabet"),
                        .soon = {"feat_unlk1_pnl",
                                 LocalizedText("notif_teaser_1",
                                               "Keep playing! ABC Collections unlock soon!")}});

// The server's copy of the player comes with a level, and may bring another collection.
const Step restored(kAlphabetGames, PlayerHooks::Get().propertyChanged, 0,
                    [](std::string_view what) {
                      if (what == "Level" && Alphabet2Manager::Instance())
                        Alphabet2Manager::Instance()->FollowLanguage();
                    });

// ---- the level ----

const Step loads(kAlphabetGames, FlowHooks::Get().boardLoads, 0, [](WordRegion& board) {
  // The listeners must be on the board before it finishes loading, since the tile is placed from
  // its load-complete action.
  if (InPlay()) InPlay()->WatchBoard(board);
});
// Levels outside InPlay, such as daily challenges, are not counted and bring the next tile no
// closer.
const Step completed(kAlphabetGames, FlowHooks::Get().levelCompleted, 0, [](MainController&) {
  if (InPlay()) InPlay()->OnLevelComplete();
});
// Its line is taken even before the tile is put back.
const Step occupies(kAlphabetGames, BoardHooks::Get().occupiedLines, 10,
                    [](const WordRegionBase&, std::vector<int>& lines) {
                      // Both tests are needed: a tile may be pending for another level or mode,
                      // and its line number must not block a line here.
                      const Alphabet2Manager* const alphabet = InPlay();
                      if (alphabet && alphabet->GetAbWordIndex() >= 0 &&
                          alphabet->IsCurrentLevelWithTile())
                        lines.push_back(alphabet->GetAbWordIndex());
                    });
// Goes by the object and not by its cell, so it also holds while the tile is on its way to the
// flyout.
const Answer onBoard(kAlphabetGames, BoardHooks::Get().letterTileOnBoard,
                     [] { return InPlay() && InPlay()->currentAlphabetTileObject; });

const DriverCommand tile("tile", "", "the word that carries the letter tile",
                         [](Driver&, const std::string&) {
                           // The tile is checked first because without one GetAbWordIndex returns
                           // -1, which is no index into the lines.
                           if (!InPlay() || !InPlay()->GetLetterTransform())
                             return DriverAnswer::Error("no tile on the board");
                           return DriverAnswer::Ok(
                               WordRegion::instance()->lines[InPlay()->GetAbWordIndex()]->answer);
                         });

const StartPopup box(kAlphabetGames, 90, [](Arrival& arrival) {
  const Alphabet2Manager* const alphabet = InPlay();
  // A kept box is shown on any arrival, a box filled by tiles only on arriving in the game.
  if (alphabet && (alphabet->HasKeptBox() || (arrival.inGame && alphabet->IsCollectionBoxFull())))
    MetaGame().ShowPanelryMonolith<WGAlphabetCollectionBoxPopup>();
});

// ---- a tile for a video ----

struct VideoTile : HintHooks::FreeTile {
  // Each call makes a new random draw, so two calls in a row can differ; ask once and keep the
  // answer.
  bool offered() const override { return InPlay() && InPlay()->ShouldShowPostLevelAd(); }
  // The letter goes into the box and is saved here; show and collect concern the display alone.
  // The instance is used untested because freeTile below hands this object out only when there is
  // one.
  void grant() const override { Alphabet2Manager::Instance()->GrantVideoRewardTile(); }
  SceneObject* show(SceneObject& place) const override {
    return Resources::Make("features/alphabet/videoTile", &place);
  }
  void collect(SceneObject& tile) const override {
    // Set before the flyout opens, as this field holds the tile until it has flown in.
    Alphabet2Manager::Instance()->currentAlphabetTileObject = &tile;
    Alphabet2Manager::Instance()->CollectCurrentVideoRewardTile();
  }
} const videoTile;

const Answer freeTile(kAlphabetGames, HintHooks::Get().freeTile,
                      []() -> const HintHooks::FreeTile* {
                        // The object is a static, so the pointer stays valid and the caller must
                        // not delete it.
                        return Alphabet2Manager::Instance() ? &videoTile : nullptr;
                      });

// ---- bundles ----

const Answer roll(kAlphabetGames, LimitedTimeBundlesManager::RollLettersForRarity(),
                  [](std::string_view name, int count) {
                    // The rarity arrives as text; a name that matches no LetterRarity gives an
                    // empty list, as does a missing manager.
                    const auto rarity = ValueOf<LetterRarity>(name);
                    if (!rarity || !Alphabet2Manager::Instance()) return Alphabet2Manager::Texts();
                    return Alphabet2Manager::Instance()->RollLettersForRarity(*rarity, count);
                  });

const Step bought(kAlphabetGames, LimitedTimeBundlesManager::LettersBought(), 0,
                  [](const Alphabet2Manager::Texts& letters) {
                    // The letters are kept before the popup opens, so they are already stored when
                    // it is shown; a box still kept at a later arrival is offered again by the
                    // start popup above.
                    Alphabet2Manager::Instance()->KeepBox(letters);
                    MetaGame().ShowPanelryMonolith<WGAlphabetCollectionBoxPopup>();
                  });

// ---- tracking ----

const Step startFacts(kAlphabetGames, FlowHooks::Get().levelStartFacts, 40, [](Json& facts) {
  // Goes by the level and not by a pending letter, so it remains true when the tile of this level
  // has already been collected.
  if (const Alphabet2Manager* const alphabet = Alphabet2Manager::Instance())
    facts.Set("Alphabet Tile Available", alphabet->IsCurrentLevelWithTile());
});
const Step endFacts(kAlphabetGames, FlowHooks::Get().levelCompleteFacts, 40, [](Json& facts) {
  const Alphabet2Manager* const alphabet = Alphabet2Manager::Instance();
  // AddToBox empties the pending letter on collecting, so GetAbWordIndex could not tell a
  // collected tile from none. The stored level can, and the collected flag then says whether the
  // tile was won or left on the board.
  if (!alphabet || !alphabet->IsCurrentLevelWithTile()) return;
  const Json tile = alphabet->GetLevelTracking();
  facts.Set("Alphabet Tile Earned", tile["collected"]);
  facts.Set("Alphabet Tile Rarity", tile["rarity"]);
});
// Unlike the fact at the level's start, this one asks for a tile still pending, so it turns false
// once the letter is in the box.
const Step spent(kAlphabetGames, BehaviorHooks::Get().coinsSpent, 0, [](Json& facts) {
  if (Alphabet2Manager::IsAvailable())  // the name ends in a blank
    facts.Set("Alphabet Tile Available ", Alphabet2Manager::Instance()->GetAbWordIndex() >= 0);
});

}  // namespace
