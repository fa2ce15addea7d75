#pragma once
// All that the trivia game remembers of the player's quizzes, for each language by itself: progress
// in every subcategory, the offer on the table, free lives and totals. It also hands out the next
// unseen question. The question bank owns it; reach it with QZRDataParser::Progress().

#include "engine/data/DateTime.h"
#include "games/trivia/bank/QZRSubCategoryProgress.h"
#include "games/trivia/bank/QuestionData.h"

class QZRDataParser;

class QZRPlayerPersistenceManager {
 public:
  using Names = std::vector<std::string>;

  explicit QZRPlayerPersistenceManager(QZRDataParser& parser);

  void LoadProgress();  // that of the current language
  void SaveProgress();
  bool IsOfCurrentLanguage() const;

  // ---- questions ----
  // Stays good until the progress is loaded again.
  QZRSubCategoryProgress& GetSubCatProgress(const std::string& subCategory);
  // The next unseen one of that difficulty, else of a harder one, else of an easier one; when all
  // are seen they begin again. None only when the subcategory has no question at all.
  std::optional<QuestionData> GetQuestion(const QZRSubCategoryData& myData,
                                          const std::string& subCat, int desiredDifficulty,
                                          bool& completedThisDifficulty);
  void ResetSubCat(const std::string& subcat);  // crowns and rank, too
  int GetCrownsCollected() const;

  // ---- the offer; each setter saves ----
  const Names& getCurrentAvailableCategories() const { return availableCategories; }
  void SetCurrentAvailableCategories(Names offer);
  const Names& getOmittedCateogries() const { return omittedCategories; }
  void SetOmittedCateogries(Names omitted);
  int getLastRerollLevel() const { return lastRerollLevel; }
  void SetLastRerollLevel(int level);
  const Names& earlyUnlockedCategories() const { return _earlyUnlockedCategories; }
  void UnlockCategoryEarly(const std::string& cat);

  // ---- free lives: one that comes back with time, and any number of extra ones ----
  int freeLifeCoolDownMinutes() const;
  DateTime freeLifeAvailableAt();  // by the server's clock, as are all times here
  bool freeLifeAvailable();
  int TotalFreeLivesAvailable() { return (freeLifeAvailable() ? 1 : 0) + extraFreeLives; }
  void UseFreeLife(DateTime usedAtTime);
  void AddFreeLife(bool addExtraLife);
  void Hack_SendExtraLifeNotif() const;

  // Who changes these saves.
  int totalSeenQuestions = 0;
  int totalCorrectQuestions = 0;
  int currentStreak = 0;  // only carried along: the streak that counts is QZRStreakManager's
  int extraFreeLives = 0;

 private:
  std::optional<int> DifficultyWithUnseen(const QZRSubCategoryData& myData,
                                          const std::string& subCat, int desired);
  void AnnounceFreeLife(DateTime usedAtTime) const;

  QZRDataParser& myParser;
  // Both as they were when it was loaded, so that no language is ever saved under another's key.
  std::string key_;
  Names savedNames_;

  std::map<std::string, QZRSubCategoryProgress> catProgress;
  Names availableCategories;
  Names omittedCategories;  // kept out of the roll after a reroll; not saved
  Names _earlyUnlockedCategories;
  int lastRerollLevel = -1;
  DateTime lastFreeLifeUsed;
};
