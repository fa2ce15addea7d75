#pragma once
// The book shop: the pack, the day's eight books and the time until the next ones. It gives way to
// the help, the store and the opening of a pack, and comes back after each.

#include "app/timing/FrameSkipper.h"
#include "features/library/shop/ShopCards.h"

class TheLibraryAcquireBooksPopup : public FrameSkipper {
 public:
  SceneObject *packCardMoldkit = nullptr, *bookCardMoldkit = nullptr;
  Ref<SceneObject> packsGroup, gemsView;
  Ref<ScrollView> scrollView;
  Ref<FadeGroup> contentGroup, notEnoughApples;
  Ref<Label> countdownText;

  void Setup(const Books& books);
  void RefreshItems(const Books& books);
  void ShowScroll();

  void OnBookDisplayClicked(const BookInfo& book, LibraryBookDisplay_AcquireBooks& card);
  void OnBookPackDisplayClicked(LibraryBookDisplay_AcquireBookPack& card);
  void OnPurchasedBookDisplayClicked(const BookInfo& book, LibraryBookDisplay_AcquireBooks& card);
  void OnClick_GemsStore();
  void OnClick_Info();
  void Close();

  void OnEnabled() override;

 protected:
  void UpdateLogic() override;

 private:
  bool Leaving() const;
  Routine ShowNotEnoughApples();

  bool showingNotEnoughApples = false;
};
