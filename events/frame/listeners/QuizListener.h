#pragma once
// What happens in the trivia game, for events that derive from this beside WGEventHandler.

#include <memory>
#include <vector>

class QZRCategorySelectionInfo;
class QZRQuizProgress;
class QZRSubCategoryData;
class WGWindow;

class QuizListener {
 public:
  using Categories = std::vector<std::shared_ptr<QZRCategorySelectionInfo>>;

  virtual Categories GetEventsRegisteredCategories(Categories categories) { return categories; }
  virtual void OnCategorySelected(QZRCategorySelectionInfo&) {}
  virtual void OnCategoryComplete() {}
  virtual std::shared_ptr<QZRQuizProgress> GetCustomQuizLevel(QZRSubCategoryData&) { return {}; }
  virtual WGWindow* showPreQuestionWindow(QZRQuizProgress&) { return nullptr; }

 protected:
  ~QuizListener() = default;
};
