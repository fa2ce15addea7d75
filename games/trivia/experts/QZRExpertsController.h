#pragma once
// The one owner of the player's experts. It deals their cards for gifts, raises their levels, and
// rolls how good their advice is. Every change is saved at once.

#include "app/KestrelSingleton.h"
#include "app/econ/GiftRewards.h"
#include "games/trivia/experts/QZRExpertEcon.h"
#include "games/trivia/experts/QZRExpertProgressData.h"

class QZRExpertsController : public KestrelSingleton<QZRExpertsController> {
 public:
  using Experts = std::vector<const QZRExpert*>;
  using Records = std::deque<std::pair<std::string, QZRExpertProgressData>>;  // as they came

  static constexpr std::string_view expertsDataKey = "ExpertsData";
  static constexpr std::string_view unreadableDataKey = "ExpertsData_unreadable";

  const QZRExpertEcon& getEcon() const { return myEcon; }
  const Records& getProgress() const { return myExperts; }
  const QZRExpert* getExpertBaseData(std::string_view name) const;
  QZRExpertProgressData* ProgressOf(std::string_view name);  // none: the player lacks that one
  QZRExpertProgressData* ProgressOf(const QZRExpert& exp) { return ProgressOf(exp.expertName); }

  void Init();
  void LoadData();
  void SaveData() const;

  // ---- cards ----
  void AddNewExpertProgress(std::string_view name, bool save, bool autoUnlock);
  void AddNewExpertCard(std::string_view name);  // Nothing calls this yet.
  // One entry for each card. With `cardsToPull` 0 the source's chances say how many.
  Experts DetermineExpertCards(GiftRewardSource source, bool& expertNowReadyToUpgrade,
                               int cardsToPull = 0);

  // ---- levels ----
  bool IsReadyToUpgrade(const QZRExpert& exp);  // by its cards
  bool AnyExpertReadyToUpgrade() { return !GetAllExpertsReadyToUpgrade().empty(); }
  static bool UpgradeWaits() { return Instance() && Instance()->AnyExpertReadyToUpgrade(); }
  Experts GetAllExpertsReadyToUpgrade();
  bool UpgradeExpert(std::string_view name);

  // ---- advice ----
  bool AskExpert(const QZRExpert& exp, std::string_view subCat, QZRExpertOutcomes& outcome);
  Experts GetExpertsWithProf(std::string_view subcat) const;
  // Under which experts know the subcategory of a quiz, be it regional or translated.
  static std::string GetOverridenCategoryName(std::string_view baseName);

 protected:
  void InitKestrelSingleton() override { Init(); }

 private:
  const QZRExpert* DrawExpert() const;
  bool AddCard(const QZRExpert& exp);  // whether it was the one that made it ready

  QZRExpertEcon myEcon;
  bool initd = false;
  std::map<std::string, const QZRExpert*, std::less<>> expertBaseData;
  Records myExperts;
};

inline QZRExpertsController& Experts() {
  return *QZRExpertsController::Instance();
}
