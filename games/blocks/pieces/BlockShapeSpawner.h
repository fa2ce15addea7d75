#pragma once
// The tray under the board. It deals three pieces whenever all three slots are empty, keeps the
// level told what they hold, and after every move tells each piece whether it fits, or would if it
// were turned.

#include "app/KestrelSingleton.h"
#include "common/RandomSet.h"
#include "games/blocks/levelfile/Level.h"
#include "games/blocks/pieces/ShapeBlockList.h"
#include "games/blocks/pieces/ShapeInfo.h"

#include <map>

namespace Tessarock {

// A slot of the tray, for the trash can to point at.
class BlockSpawnerNode : public Component {
 public:
  int spawnerId = 0;

  bool ContainsShape() const { return GetShape() != nullptr; }  // Nothing calls this yet.
  ShapeInfo* GetShape() const;
};

class BlockShapeSpawner : public KestrelSingleton<BlockShapeSpawner> {
 public:
  static constexpr int kSlots = 3;
  // So often each is drawn before any comes once more.
  static constexpr int RANDOM_PICKLIMIT_PER_SHAPE = 3, RANDOM_PICKLIMIT_PER_COLOR = 3;

  std::vector<Ref<SceneObject>> ShapeContainers;
  std::vector<Ref<Image>> rotateShapeIcon;
  std::array<Ref<ShapeInfo>, kSlots> spawnedShapes;  // none in an empty slot

  void Init(std::vector<ShapeInfoData> shapesData);  // the pieces come at the end of the frame
  void FillShapeContainer(bool skipAutosave = false);
  // The next pieces are paid for, so they fit if any do; and they come at once if none here does.
  void MakeTrashHelp();
  bool AnyPieceWouldFit() const;  // of all that may be dealt here
  std::vector<int> GetRandomShapeIds(bool isEasyMode, int qty);
  std::vector<BlockColorType> GetRandomColorTypes(int qty);
  ShapeInfo* CreateShapeWithID(SceneObject* shapeContainer, int shapeID,
                               const BlockColor& shapeColor);
  bool DoesShapeIdExists(int shapeId) const;
  void ResetShapeBlockRandomPool();
  void ResetShapeColorRandomPool();

  void CheckIfAvailableShapesArePlaceable();
  void ToggleRotationIcon(int iconIndex, bool isVisible);
  // These two tell of the last check.
  SceneObject* AnyUnplaceablePieces() const;  // the first that fits in no heading, or none
  bool IsAllPiecesUnplaceable() const;
  bool IsStuck() const;     // right now it holds pieces, and none of them fits
  bool IsChecking() const;  // pieces are still to come, or to be checked

  void DestroyShape(int containerIndex);
  void DestroyShapes();
  void RegenerateNewShapes();  // for testers
  void SetInteractable(bool interactable);

  void OnStart() override;

 private:
  void InitKestrelSingleton() override;
  Routine Open(std::vector<ShapeInfoData> shapesData);
  bool CanRestore(const std::vector<ShapeInfoData>& shapesData) const;
  void Restore(const std::vector<ShapeInfoData>& shapesData);
  void Deal();
  void ResetGifts();
  int DrawShape();
  bool IsEmpty() const;
  ShapeInfo* Pattern(int id) const;
  void FollowSlots();

  std::array<Tween, kSlots> rotationIconSeq;
  std::map<int, int> shapeBlockPickCounter;
  std::map<BlockColorType, int> shapeColorPickCounter;
  const ShapeBlockList* activeShapeBlockModule = nullptr;
  std::vector<int> shapeBlockRandomPool;
  std::vector<BlockColorType> shapeColorRandomPool;
  RandomSet powerupAPChanceRandomSet;  // 0, or the PowerUpType of a gift
  RoutineHandle opening_;
  Tween check_;
  bool promised_ = false;
};

}  // namespace Tessarock
