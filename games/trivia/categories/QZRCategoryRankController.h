#pragma once
// Each subcategory has a rank that rises with the right answers in it, and each rank pays coins.

#include <string>

struct QZRSubCategoryProgress;

class QZRCategoryRankController {
 public:
  // Counts one right answer. A rank that it reaches is paid at once; its popup only shows that.
  static void ProcessCategoryRank(const std::string& categoryName,
                                  QZRSubCategoryProgress& subcategoryProgress);
  // 0 to 1, towards the next rank.
  static float GetCategoryProcess(const QZRSubCategoryProgress& subcategoryProgress);
  static void CollectReward(int reward);
};
