#pragma once
// The board of a picture-pair level on the screen: it makes the tiles, takes the taps, and shows
// one after the other what a match has changed at once: line, removal, slide, reshuffle. It tells
// PSQGameplayController when it stands and when it is cleared.

#include "app/KestrelSingleton.h"
#include "games/pairs/board/PSQGridTile.h"
#include "games/pairs/board/PairBoard.h"
#include "games/pairs/play/PSQFTUXWindow.h"

class FrameSkipper;

namespace KVQ::Pairsnap {

class PSQLineDrawer;

class PSQBoardController : public KestrelSingleton<PSQBoardController>, public PairBoard {
 public:
  static constexpr float TILES_SPEED = 5;
  static constexpr float SHUFFLE_DELAY = 0.4f, InitialAnimDuration = 0.3f, DelayDelta = 0.05f;

  SceneObject* tileMoldkit = nullptr;
  SceneObject* ftuxIndicator = nullptr;  // the hand on a free hint; optional
  Ref<SceneObject> gameBoardRoot;        // of the tiles
  Ref<SceneObject> boardSize;            // the room for the board
  Ref<SceneObject> tray, sockets;        // what the tiles lie on: its rim, and a hollow for each
  Ref<SceneObject> slideMark;            // arrows, drawn as if all slid up
  SpriteRef turningArrow;                // of a side that changes with each match
  Ref<PSQLineDrawer> lineDrawer;
  Vec2 tileSize{140, 140};  // from cell to cell

  std::vector<Ref<PSQGridTile>> tiles;  // as in the level, removed ones too

  void LoadLevel(PSQLevel& level);
  bool opened() const { return opened_; }  // all tiles have come
  bool IsReady() const { return opened_ && !IsLocked(); }
  PSQGridTile* TileAt(GridPos cell) const;
  PSQGridTile* selected() const { return tile_a; }

  void SelectTile(PSQGridTile* tile);
  void ValidatePairPath(PSQGridTile* tile1, PSQGridTile* tile2);
  // Listeners hear of a match when it has been shown, but not of one that needed a reshuffle.
  void addOnValidMatchSubmittedAction(const Action& callback);
  void Hack_GrantMatch();

  // ---- what the player has paid for ----
  void ShufflePowerUp();
  void ShowHint(bool isFtux);
  void RemindOfHint();  // its pair jumps
  void NoBombs();
  void UpdateImageSet();

  // ---- places on the screen ----
  std::vector<Vec2> GetPathPositions(const std::vector<GridPos>& path) const;
  Vec2 GetWordPosition(const PSQGridTile* tile) const;
  PSQGridTile* FirstTileFor(PSQFTUXWindow::Type type) const;  // with that timed object
  // Over the board, or over such a tile; false when there is none.
  bool SetBoardMask(SceneObject* transform, PSQFTUXWindow::Type type) const;

  void OnResized() override { FitBoard(); }

 private:
  void InitKestrelSingleton() override;
  Vec2 NodePosition(GridPos cell) const { return nodesPositions[cell.y * Width + cell.x]; }
  int IndexOf(const PSQGridTile* tile) const { return tilesIndex[tile->Location()]; }
  void PlaceTimedObjects();
  void CalculateNodesPositions();
  void FitBoard();
  void MarkSlide();
  void ResetTiles();
  void MoveHint();
  void Refuse(PSQGridTile* tile1, PSQGridTile* tile2, float volume);
  void OnRemoveTilesFinish();
  void TakeEarlyTaps();
  void UpdateTilesTimer();
  static void ProgressiveMatchSound();

  Routine LoadTiles();
  Routine InitialBoardAnimation();
  Routine SetTilesPositions(bool shuffle, bool setActive);
  Routine StartRemovingTiles(Ref<PSQGridTile> tileA, Ref<PSQGridTile> tileB);
  Routine MoveTiles();

  std::vector<Vec2> nodesPositions;      // of each cell, below the root
  Ref<PSQGridTile> tile_a;               // tapped first
  std::vector<Ref<PSQGridTile>> early_;  // tapped before a slide had ended
  Ref<FrameSkipper> frameSkipper;
  Event<> OnValidMatchSubmitted;
  bool opened_ = false;
  int matches_ = 0;  // a quick player makes the next while the last still leaves
  RoutineHandle shuffling_;
};

}  // namespace KVQ::Pairsnap
