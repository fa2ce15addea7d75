#pragma once
// A book as every screen shows it: bound in the colour of its rarity, with its picture and a star
// for each step of rarity. The cover takes the size of the object around it.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"
#include "features/library/BookInfo.h"

class UIGradient;

// The parts of "features/library/cover".
class LibraryBookCover : public Component {
 public:
  Ref<Label> titleText, authorText;
  Ref<Image> bookImage, picture;
  Ref<SceneObject> contents, hidden;
  std::vector<Ref<SceneObject>> stars;
  std::vector<SpriteRef> raritySprites;
  std::vector<Ref<UIGradient>> rarityGradients;

  void OnLateUpdate() override;
};

class LibraryBookDisplay : public Component {
 public:
  Ref<LibraryBookCover> cover;
  Ref<Label> collectionText;  // optional

  void Setup(const BookInfo& book);
  void ShowFace(bool known);  // else it is wrapped up
  const BookInfo* GetBookInfo() const { return book_; }
  const std::vector<Ref<SceneObject>>& GetStarObjects() const { return cover->stars; }

 private:
  const BookInfo* book_ = nullptr;
};

// On a shelf, with its copies and what they score.
class LibraryBookDisplay_Collection : public LibraryBookDisplay {
 public:
  Ref<SceneObject> countBadge;
  Ref<Label> countText, scoreText;

  void Setup(const BookInfo& book, int bookCount);
};
