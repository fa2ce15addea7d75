#pragma once
// Keeps a card for each bundle in a container, in the store or in the bundles' popup, and shows
// those that are on sale. It also knows what follows once a purchase has been shown.

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

class LimitedTimeBundlePackDisplay;
class LimitedTimeBundlesPopup;

class LimitedTimeBundlesPackDisplayManager : public Component {
 public:
  std::vector<std::string> alphabetLetters;  // rolled for the last purchase

  void CreatePackItems(SceneObject* container, LimitedTimeBundlesPopup* popup);  // none: the store
  void RefreshPackItems();
  void PrepareBundlePurchaseSuccess(std::vector<std::string> letters);

 private:
  void LeaveAtEnd(DateTime end);
  void OnStorePurchaseFinished();
  void PostAnimationLogic();

  Ref<SceneObject> itemContainer;
  Ref<LimitedTimeBundlesPopup> myPopup;
  std::vector<Ref<LimitedTimeBundlePackDisplay>> packDisplays;  // as BundlePackagesKeys
};
