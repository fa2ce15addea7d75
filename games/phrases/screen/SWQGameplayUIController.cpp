/*
 * Connects the game scene's screen to the gameplay controller: button taps become calls on the
 * controller, and its events come back here to change the panels. StartGameplay sets the screen up
 * for a level and UpdateGameplayState repeats the parts that follow the state. The tutorial_ flag,
 * set at the start of a level, steers many of the other methods, because a tutorial uncovers the
 * controls step by step. A submitted answer goes through OnAnswerSubmitted to
 * ProcessLevelComplete; after a wrong one, GuessAgain restores the input that
 * OnIncorrectAnswerSubmitted took away.
 */
#include "games/phrases/screen/SWQGameplayUIController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WordGameEventsController.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "games/phrases/screen/SWQAnswerDisplay.h"
#include "games/phrases/screen/SWQIncorrectGuessDisplay.h"
#include "games/phrases/screen/SWQKeyboard.h"
#include "games/phrases/screen/SWQLevelFailDisplay.h"
#include "games/phrases/screen/SWQPowerupButton.h"
#include "games/phrases/screen/SWQTokenDisplay.h"
#include "social/clubs/LeaguesManager.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

DESCRIBE(SWQGameplayUIController, Component) {
  REQUIRED(topBarCanvasGroup, topBarButtonsGroup, solveRowCanvasGroup, levelName, keyBoard,
           answerDisplay, tokenDisplay, incorrectGuessDisplay, levelFailDisplay, leaguesButton,
           eventsButton, removeAdsButton, freeGemsButton, buttonSolve, buttonExitSolve, solveText,
           buttonPowerupHint, buttonPowerupRemove, ootSolveButtonHighlight, banner,
           solveButtonTutorial, bannerText, tutorialText);
  // Ties the notification that OnStart observes to the method that redoes the texts.
  Function(Localization::ON_LOCALIZE, &SWQGameplayUIController::OnLocalize);
}

// What cannot be seen takes no taps.
static void Show(FadeGroup& group, bool shown) {
  group.SetAlpha(shown ? 1 : 0);
  group.SetBlocksInput(shown);
}

void SWQGameplayUIController::OnStart() {
  // Without a controller nothing is connected, so the handlers below can use Instance() without a
  // test.
  if (!SWQGameplayController::Instance()) return;
  SWQGameplayController::Instance()->OnSolveModeToggled.Add(
      this, &SWQGameplayUIController::OnSolveModeToggled);
  SWQGameplayController::Instance()->OnAnswerSubmitted.Add(
      this, &SWQGameplayUIController::OnAnswerSubmitted);
  SWQGameplayController::Instance()->OnOutOfTokens.Add(this,
                                                       &SWQGameplayUIController::OnOutOfTokens);
  // A window may have changed what the top buttons depend on, such as whether ads are removed.
  WGWindowManager::Instance()->onWindowClosed.Add(this, [this] { ToggleTopUI(); });
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  buttonSolve->clicked.Add(this, &SWQGameplayUIController::OnButtonSolveClicked);
  // Leaving by this button throws away the letters typed in solve mode.
  buttonExitSolve->clicked.Add(this,
                               [] { SWQGameplayController::Instance()->SolveModeExit(true); });
}

void SWQGameplayUIController::StartGameplay(const SWQGameplayState& newState) {
  // Set before anything else, since the calls below read it. A level that is already solved or
  // lost gets no tutorial, even if it is one of the tutorial levels.
  tutorial_ = SWQGameplayController::Instance()->IsOpen() &&
              SWQGameplayController::Instance()->IsTutorialLevel();
  keyBoard->UpdateKeyboard(newState);
  answerDisplay->Setup(newState);
  tokenDisplay->Setup(newState.tokensRemaining);
  OnLocalize();
  // Returns before the normal top buttons and power-ups are set up, as the tutorial decides for
  // itself what can be seen.
  if (tutorial_) return ShowTutorial();
  HideTutorialText();
  ToggleTopUI();
  buttonPowerupHint->Initialize();
  buttonPowerupRemove->Initialize();
}

void SWQGameplayUIController::UpdateGameplayState(const SWQGameplayState& updatedState) {
  keyBoard->UpdateKeyboard(updatedState);
  answerDisplay->UpdateState(updatedState);
  tokenDisplay->UpdateState(updatedState);
  buttonPowerupRemove->Allow();
  // A typed or removed letter can fill or open the last blank, so the button is judged again after
  // each change.
  AllowSolve();
}

void SWQGameplayUIController::OnLocalize() {
  const bool daily = SWQGameplayController::currentGameplayMode == SWQGameplayMode::qotd;
  // Once every slot is confirmed the player's level has already moved on, while the screen still
  // shows the solved phrase. A player level of 13 is then shown as LEVEL 12.
  const int level = MetaGame().PlayerLevel() -
                    (SWQGameplayController::Instance()->currentGame.AllConfirmed() ? 1 : 0);
  levelName->SetText(daily ? "DAILY PHRASES"
                           : Concat(Localization::Localize("level_upper", "LEVEL"), " ", level));
  // One button does both jobs, so its text depends on the mode; this is why OnSolveModeToggled
  // calls OnLocalize too.
  solveText->SetText(SWQGameplayController::Instance()->IsSolveModeOn()
                         ? Localization::Localize("submit_upper", "SUBMIT")
                         : Localization::Localize("swq_solve_upper", "SOLVE"));
  tokenDisplay->ShowCosts();
}

void SWQGameplayUIController::ToggleTopUI() {
  // This also runs whenever a window closes, which must not bring back buttons that the tutorial
  // keeps hidden.
  if (tutorial_) return;
  const Player& player = *App::Player();
  leaguesButton->SetActive(KVQ::Social::Leagues::LeaguesManager::IsAvailable());
  eventsButton->SetActive(WordGameEventsController::EventsEnabled());
  removeAdsButton->SetActive(!player.RemovedAds() && player.level() >= 2 &&
                             AdsManager::ShowAdsControlButtons(false));
  freeGemsButton->SetActive(
      GameEcon::IsEnabledAndLevelMet(player.level(), SWQEcon::Get().freeHintPopupLevel));
  for (const SWQPowerupButton* const help : {buttonPowerupHint.get(), buttonPowerupRemove.get()})
    help->object()->SetActive(help->Unlocked());
}

// ---- tutorials ----

void SWQGameplayUIController::ShowTutorial() {
  bannerText->SetText(Localization::Localize("how_to_play_upper", "HOW TO PLAY"));
  banner->SetActive(true);
  // The solve row stays hidden until ShowSolveButtonTutorial brings it in.
  Show(*solveRowCanvasGroup, false);
  // The keyboard tutorial hides the whole top bar and ends here; the token tutorial below hides
  // only the buttons in it and explains the prices.
  if (SWQGameplayController::Instance()->IsKeyboardTutorial())
    return Show(*topBarCanvasGroup, false);

  const SWQEcon& econ = SWQEcon::Get();
  Show(*topBarButtonsGroup, false);
  // The inner calls put the numbers into the translated sentences, and the outer one joins these
  // as two lines. The costs come from SWQEcon, so the text follows the prices in force.
  UpdateTutorialText(Format(
      "{0}\n{1}",
      Format(Localization::Localize("SWQ_FTUX2_ln1", "Begin each level with {0} Tokens."),
             econ.DefaultTokens()),
      Format(Localization::Localize("SWQ_FTUX2_ln2", "Consonants cost {0}. Vowels cost {1}."),
             econ.consonantCost, econ.VowelCost())));

  // A resumed level may be past that, with no tokens left to get there again.
  const SWQGameplayState& game = SWQGameplayController::Instance()->currentGame;
  if (!game.lettersPurchased.empty()) ShowSolveButtonTutorial();
}

void SWQGameplayUIController::UpdateTutorialText(std::string_view text) {
  tutorialText->SetText(text);
  tutorialText->object()->parent()->SetActive(true);
}

void SWQGameplayUIController::HideTutorialText() {
  tutorialText->object()->parent()->SetActive(false);
}

// Second step of the token tutorial: the explanation gives way to the solve row and its pointer.
// It is reached when the tokens run out, or at once on a resumed level with purchases.
void SWQGameplayUIController::ShowSolveButtonTutorial() {
  HideTutorialText();
  freeGemsButton->SetActive(false);
  buttonPowerupHint->object()->SetActive(false);
  buttonPowerupRemove->object()->SetActive(false);
  Show(*solveRowCanvasGroup, true);
  solveButtonTutorial->SetActive(true);
}

void SWQGameplayUIController::OnOutOfTokens() {
  // In a tutorial, running out is the cue for the next step and not a warning.
  if (tutorial_) return ShowSolveButtonTutorial();
  tokenDisplay->ShowOutOfTokens();
  SceneObject* const highlight = ootSolveButtonHighlight->object();
  // The event can come more than once; an earlier pulse left running would fight the new one over
  // the same alpha.
  solveButtonHighlightTween.Kill();
  ootSolveButtonHighlight->SetAlpha(0);
  highlight->SetActive(true);
  // The highlight swings between clear and 0.35, taking 0.85 seconds each way.
  solveButtonHighlightTween =
      Tween::Alpha(highlight, 0.35f, 0.85f).SetLoops(-1, Loop::kBackAndForth);
}

// ---- solve mode ----

// An answer with blanks can only be wrong, so it can't be submitted.
void SWQGameplayUIController::AllowSolve() {
  const SWQGameplayController& level = *SWQGameplayController::Instance();
  // Outside solve mode the button only enters that mode, so blanks don't matter there. With three
  // blanks left in solve mode, it stays off after two typed letters and comes on with the third.
  const bool allowed =
      !level.IsSolveModeOn() || level.currentGame.First(SWQLetterSlotState::Blank) < 0;
  buttonSolve->SetInteractable(allowed);
  solveText->SetColor(Color{1, 1, 1, allowed ? 1 : 0.4f});
}

void SWQGameplayUIController::OnButtonSolveClicked() {
  if (SWQGameplayController::Instance()->IsSolveModeOn()) {
    // False asks for the callback on a wrong answer as well, which OnAnswerSubmitted needs to end
    // the attempt.
    SWQGameplayController::Instance()->CheckAnswer(false);
    return;
  }
  // Unconfirmed letters already on the board are kept on entering.
  SWQGameplayController::Instance()->SolveModeEnter(false);
}

void SWQGameplayUIController::OnSolveModeToggled(bool isOn) {
  GameMaskOverlay& overlay = *GameMaskOverlay::Instance();
  buttonExitSolve->object()->SetActive(isOn);
  // In a tutorial the pointer comes back when the player leaves solve mode, unless the board
  // already shows the right answer and there is nothing left to solve.
  solveButtonTutorial->SetActive(
      tutorial_ && !isOn &&
      !SWQGameplayController::Instance()->currentGame.IsCurrentDisplayCorrectAnswer());
  OnLocalize();
  // Entering the mode can switch the button off at once, as blanks count only from now on.
  AllowSolve();
  if (!isOn) {
    overlay.SetOptions({}, 0.15f, 0);
    return overlay.CloseOverlay(true);
  }
  buttonPowerupHint->DismissTip();
  buttonPowerupRemove->DismissTip();
  overlay.SetBlockRaycasts(true);
  overlay.SetInteractable(true);
  overlay.SetOptions(Color{0, 0, 0, 0.75f}, 0.15f, 0.15f);
  // The board, the keyboard and the two solve buttons are named here to stay in use; the rest of
  // the screen lies behind the dark mask.
  overlay.ShowOverlay({answerDisplay->object(), keyBoard->object(), buttonSolve->object(),
                       buttonExitSolve->object()});
}

// ---- answers ----

void SWQGameplayUIController::OnAnswerSubmitted(bool isCorrect) {
  // Keeps the top bar from being tapped while the result plays out. After a wrong answer
  // GuessAgain turns it on again.
  topBarCanvasGroup->SetBlocksInput(false);
  solveButtonTutorial->SetActive(false);
  if (!isCorrect) {
    PlaySound("PhraseWrong");
    // A wrong answer is handled at once, while a right one waits for its animation.
    return SWQGameplayController::Instance()->ProcessLevelComplete(false);
  }
  HideTutorialText();
  PlaySound("CorrectAnswer");
  answerDisplay->DoLevelCompleteAnimation();
  // Leaves time for the board's jump of 0.5 seconds before the level is completed. Real time keeps
  // the wait the same if the game's speed changes.
  Tween::Delay(this, 0.55f, [] {
    SWQGameplayController::Instance()->ProcessLevelComplete(true);
  }).InRealTime();
}

void SWQGameplayUIController::OnIncorrectAnswerSubmitted() {
  // Only the input is taken; both groups stay visible behind the message until GuessAgain gives it
  // back.
  solveRowCanvasGroup->SetTakesInput(false);
  topBarCanvasGroup->SetTakesInput(false);
  answerDisplay->DoLevelFailAnimation();
  incorrectGuessDisplay->Show();
}

void SWQGameplayUIController::GuessAgain() {
  SWQGameplayState& game = SWQGameplayController::Instance()->currentGame;
  // The attempt is counted and the verdict cleared before the letters are reset at the end, so
  // that a save made by the reset holds both.
  ++game.retryAttempts;
  game.judgedWrong = false;
  incorrectGuessDisplay->Hide();
  // The top bar is transparent in the keyboard tutorial and must then go on letting taps through,
  // so its alpha decides.
  topBarCanvasGroup->SetBlocksInput(topBarCanvasGroup->alpha() > 0);
  topBarCanvasGroup->SetTakesInput(true);
  solveRowCanvasGroup->SetTakesInput(true);
  // Takes the typed letters off the board; confirmed ones stay for the next try.
  SWQGameplayController::Instance()->ResetAnyUnconfirmedLetters();
}

// ---- giving up ----

void SWQGameplayUIController::AbortLevel() {
  // A daily phrase waits as it stands: there is nothing to lose.
  if (SWQGameplayController::currentGameplayMode == SWQGameplayMode::qotd) {
    // Tracked as a quit, but without GiveUp, so the phrase is not marked as lost.
    SWQGameplayController::Instance()->TrackLevelComplete(false, "Quit");
    return MetaGame().LoadScene(SceneType::Lobby, false);
  }
  auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>();
  // If the popup can't be shown, the level simply goes on.
  if (!message) return;
  const WGMessagePopup::Answer no([] { return true; });
  const WGMessagePopup::Answer yes(this, [this] {
    // Asked again at the moment of the answer, because the level may have ended while the message
    // was up; a solved level must not turn into a failed one.
    if (SWQGameplayController::Instance()->IsOpen()) ShowLevelFail("Quit");
    return true;
  });
  // The back key gives the first answer.
  message->SetupMessage(
      Localization::Localize("are_you_sure", "Are You Sure?"),
      Localization::Localize("swq_quit_popup_body",
                             "Are you sure you want to abandon your progress?"),
      {true, true},
      {Localization::Localize("no_upper", "NO"), Localization::Localize("yes_upper", "YES")}, false,
      {no, yes});
}

void SWQGameplayUIController::ShowLevelFail(std::string_view failReason) {
  // Stars earned during the level are paid even when it is lost.
  Rewards::Give("golden_won", SWQGameplayController::Instance()->currentGame.starsEarned,
                {"Gameplay"});
  // The reward and the tracking come before GiveUp, while the level they report on still stands.
  SWQGameplayController::Instance()->TrackLevelComplete(false, failReason);
  SWQGameplayController::Instance()->GiveUp();
  topBarCanvasGroup->SetTakesInput(false);
  HideTutorialText();
  solveButtonTutorial->SetActive(false);
  levelFailDisplay->Show();
  // Sent after the reward, so that whoever listens reads a balance that includes the stars.
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}
