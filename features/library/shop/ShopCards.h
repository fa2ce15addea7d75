#pragma once
// The cards of the book shop: one for each book on offer, and one for the pack.

#include "features/library/screens/LibraryBookDisplay.h"

class LibraryBookDisplay_AcquireBooks : public LibraryBookDisplay {
 public:
  using Click = Callback<void(const BookInfo&, LibraryBookDisplay_AcquireBooks&)>;

  Ref<SceneObject> newTag;
  Ref<Button> buyButton, boughtButton;
  Ref<Label> priceText, progressText;

  void Setup(const BookInfo& info, bool isNew, bool isPurchased, Click onBookClicked,
             Click onBookAlreadyPurchasedClicked);
  void Celebrate();  // it has just been bought

  void OnCreated() override;

 private:
  void ShowPrice();

  Click onBuy_, onBought_;
};

class LibraryBookDisplay_AcquireBookPack : public Component {
 public:
  using Click = Callback<void(LibraryBookDisplay_AcquireBookPack&)>;

  Ref<Label> titleText, descriptionText, costText;
  Ref<Button> buyButton;
  int PackSize = 0;

  void Setup(std::string_view title, std::string_view description, int packSize, Click onClick);

  void OnCreated() override;

 private:
  void ShowPrice();

  Click onClick_;
};
