/*
 * Runs the window from a finished level to the next. ShowWithEffects chooses the panel; OnEnabled
 * fills the book or pack display and the parts of features, and WaitAndPlayAnim sets them going
 * 0.1 s later. Whether a panel closes the window or it closes by itself, OnClosed hands back to
 * the flow once, and chapterClear_ helps to choose the way on. While another window takes its
 * place, the close callback is removed, and it is put back on return.
 */
#include "words/completion/LevelCompletePopup.h"

#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/WGWindowManager.h"
#include "words/completion/ChapterBookLevelCompleteDisplay.h"
#include "words/completion/ChapterReward.h"
#include "words/completion/CompletionPart.h"
#include "words/completion/Fades.h"
#include "words/completion/WGChapterClearPopup.h"
#include "words/completion/WGLevelClearPopup.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(LevelCompletePopup, Component) {
  REQUIRED(levelClearPopup, title, rootCanvasGroup, allUpperUI, allLowerUI);
  FIELDS(chapterClearPopup, chapterBookLevelComplete, categoryInfoDisplayContainer);
}

static const Answer shown(kWordGames, FlowHooks::Get().showLevelComplete, [] {
  auto* const popup = MetaGame().ShowPanelryMonolith<LevelCompletePopup>();
  if (popup) popup->ShowWithEffects();
  // False when no popup came, since then no closing window will hand back.
  return popup != nullptr;
});

// ---- opening ----

// The window may still wait for its turn, and if it is closed before that, the game goes on, too.
void LevelCompletePopup::ShowWithEffects() {
  GetOrAdd<KVQWindow>()->Action_OnClose = {this, &LevelCompletePopup::OnClosed};
  // Kept for a window that closes by itself; a panel that closes it passes its own value to
  // HandleWindowClose.
  chapterClear_ = ChapterReward::ChapterEnded();
  SetTitle(chapterClear_ ? Localization::Localize("chapter_complete_upper", "CHAPTER COMPLETE")
                         : Localization::Localize("level_complete_upper", "LEVEL COMPLETE"));
  chapterClearPopup->Setup(chapterClear_, chapterClear_ && !ChapterReward::HasOwnReward());
  levelClearPopup->Setup(!chapterClear_);
}

void LevelCompletePopup::SetTitle(std::string_view text) {
  title->SetText(text);
}

void LevelCompletePopup::OnCreated() {
  levelClearPopup->levelCompletePopup = this;
  if (chapterClearPopup) chapterClearPopup->levelCompletePopup = this;  // some games have none
  if (chapterBookLevelComplete) chapterBookLevelComplete->levelCompletePopupParent = this;
  // OnEnabled and WaitAndPlayAnim search the popup for each CompletionPart, so what features bring
  // must be in place by then.
  StagePart::AddAll(*object());
}

void LevelCompletePopup::OnEnabled() {
  const bool pack = PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks;
  if (categoryInfoDisplayContainer) categoryInfoDisplayContainer->SetActive(pack);
  if (chapterBookLevelComplete) {
    // The book stands for normal progress only, so after a level of a pack it is switched off and
    // not filled.
    chapterBookLevelComplete->object()->SetActive(!pack);
    if (!pack) chapterBookLevelComplete->Display(MetaGame().PlayerLevel(), 0.1f);
  }
  for (CompletionPart* const part : object()->GetAllBelow<CompletionPart>()) part->Setup(*this);
  After(0.1f, "play", {this, &LevelCompletePopup::WaitAndPlayAnim});
}

void LevelCompletePopup::WaitAndPlayAnim() {
  for (CompletionPart* const part : object()->GetAllBelow<CompletionPart>()) part->Play();
  chapterClearPopup->PlayStartAnims();
  levelClearPopup->PlayStartAnims();
}

// ---- closing ----

void LevelCompletePopup::HandleWindowClose(bool chapterClear) {
  // Set before the window closes, because HandBack reads it.
  chapterClear_ = chapterClear;
  KVQWindow::CloseWindow(object());
  OnClosed();  // the next level loads while this leaves
}

void LevelCompletePopup::OnClosed() {
  MainController* const flow = MainController::instance();
  // HandleWindowClose calls this directly, and the window's own callback may call it too. The
  // first call sets the flag and later ones do nothing, so the flow moves on by one level, not
  // two.
  if (!std::exchange(handedBack_, true) && flow) HandBack(*flow);
}

void LevelCompletePopup::HandBack(MainController& flow) {
  const auto* const packs = LevelHooks::Get().categoryPacks();
  // A finished pack is asked about first: chapterClear_ can be true for it as well and would lead
  // to OnChapterClearClosed.
  if (packs && BehaviorHooks::Get().playingCategoryPack() && packs->packComplete()) {
    flow.OnCategoryPackCompletedClosed();
  } else if (chapterClear_) {
    flow.OnChapterClearClosed();
  } else {
    flow.OnLevelClearClosed();
  }
}

// ---- giving way to another window ----

Component* LevelCompletePopup::OpenStackingMonolith(std::string_view window) {
  // If no other window comes, this one has to return by itself; otherwise the player would see
  // neither, and the flow would never get control back.
  HideSelfAndDontDestroy();
  Component* const other = MetaGame().ShowNext(window);
  if (other)
    other->GetOrAdd<KVQWindow>()->Action_OnClose = {this, &LevelCompletePopup::RestoreHiddenSelf};
  else
    RestoreHiddenSelf();
  return other;
}

void LevelCompletePopup::HideSelfAndDontDestroy() {
  // Hiding must not count as closing: with the callback in place, OnClosed would hand back and the
  // next level would load behind the other window.
  Get<KVQWindow>()->Action_OnClose = {};
  KVQWindow::CloseWindow(object(), true, true);
}

void LevelCompletePopup::RestoreHiddenSelf() {
  // Put off to the end of the frame, so that the window now closing can finish its callback first.
  DelayedCallEndOfFrame(WGWindowManager::Instance(),
                        {this, [this] {
                           WindowRoutes::Windows().Show(Type::OfComponent(*this).name(), true,
                                                        WindowRoutes::kMain);
                           // Undoes the hiding: the next close is a real one again and reaches
                           // OnClosed.
                           Get<KVQWindow>()->dontDestroyOnDisable = false;
                           Get<KVQWindow>()->Action_OnClose = {this, &LevelCompletePopup::OnClosed};
                         }});
}

// ---- the halves of the card ----

void LevelCompletePopup::HideUpperUI(float fadeOutDuration, float delay) {
  FadeOut(allUpperUI, fadeOutDuration, delay);
}
void LevelCompletePopup::ShowUpperUI(float fadeInDuration, float delay) {
  FadeIn(allUpperUI, fadeInDuration, delay);
}
void LevelCompletePopup::HideLowerUI(float fadeOutDuration, float delay) {
  FadeOut(allLowerUI, fadeOutDuration, delay);
}
void LevelCompletePopup::ShowLowerUI(float fadeInDuration, float delay) {
  FadeIn(allLowerUI, fadeInDuration, delay);
}

void LevelCompletePopup::GrowCard(SceneObject* line, float height) {
  // Only ever grows: if the parent is 500 high and 620 is asked for, the line gains 120; if the
  // parent is high enough already, nothing changes.
  const float missing = height - line->parent()->height();
  if (missing > 0) Tween::Size(line, line->size() + Vec2{0, missing}, 0.5f);
}
