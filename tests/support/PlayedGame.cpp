/*
 * Plays the game as a program of its own, steered through two pipes: commands go to its standard
 * input, one per line, and answers come back from its standard output. Do writes a command and has
 * Answer read up to the closing "ok" or "error" line, and Does, Ask, Text and Number build on
 * that. Commands and answers must therefore stay in step, one answer read for each command. Kill
 * and KillAtOnce end the process, after which Do gives an empty answer.
 */
#include "tests/support/PlayedGame.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GetOn.h"
#include "tests/support/TestFolder.h"

#include <chrono>
#include <csignal>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

PlayedGame::PlayedGame(const std::string& data, const std::string& options, bool picturesMatter) {
  int in[2], out[2];
  if (pipe(in) != 0 || pipe(out) != 0) return;
  // The "exec" puts the game in the shell's place under the same process id, so that the signal in
  // KillAtOnce reaches the game and not a shell around it. The text is made before vfork, as the
  // child borrows the test's memory.
  const std::string command =
      Concat(picturesMatter ? "SDL_VIDEODRIVER=offscreen SDL_RENDER_DRIVER=opengl"
                            : "SDL_VIDEODRIVER=dummy SDL_RENDER_DRIVER=software",
             " exec ", BuiltProgram("game"), " --headless --fast --seed 1 --drive - --data ", data,
             " ", options, " 2>/dev/null");
  process_ = vfork();  // a copy of all memory would cost more than the start
  if (process_ == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);  // also when the test crashes
    dup2(in[0], STDIN_FILENO);
    dup2(out[1], STDOUT_FILENO);
    // The copies on standard input and output are enough. If the game kept the writing end of its
    // own commands, it would never see them end.
    for (const int end : {in[0], in[1], out[0], out[1]}) close(end);
    execl("/bin/sh", "sh", "-c", command.c_str(), nullptr);
    _exit(127);
  }
  close(in[0]);
  close(out[1]);
  commands_ = in[1];
  answers_ = fdopen(out[0], "r");
  std::signal(SIGPIPE, SIG_IGN);  // a game that ended answers nothing, that is all
}

// The game does it itself, as soon as the disk has what it was given. One that hangs is helped.
void PlayedGame::Kill() {
  constexpr int kPatience = 60'000;  // milliseconds
  constexpr std::string_view kCommand = "kill\n";
  if (process_ > 0 && write(commands_, kCommand.data(), kCommand.size()) > 0) {
    // No events are asked for, but poll still reports a hang-up, which comes when the game ends
    // and its output closes. So this waits for the end, for a minute at most.
    pollfd ended{.fd = fileno(answers_), .events = 0, .revents = 0};
    poll(&ended, 1, kPatience);
  }
  KillAtOnce();
}

void PlayedGame::KillAtOnce() {
  if (process_ <= 0) return;
  kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
  // Marks the game as gone: a second kill does nothing, and the pipes are not closed twice.
  process_ = 0;
  close(commands_);
  std::fclose(answers_);
}

bool PlayedGame::GetPast(const std::string& command) {
  return ::GetPast([this](const std::string& one) { return Does(one); }, command);
}

Json PlayedGame::Ask(const std::string& command) {
  const std::string answer = Do(command);
  // Only the first line is parsed; the "ok" line after it is no JSON.
  return Json::Parse(answer.substr(0, answer.find('\n'))).value();
}

// Ends with a line "ok ..." or "error ...".
std::string PlayedGame::Answer() {
  std::string answer;
  char part[4096];
  // A line longer than the buffer comes in several parts, and is judged once its line break is
  // there. For an answer of "{}" and then "ok", line moves from 0 to 3, so the second check sees
  // just the "ok" line.
  for (size_t line = 0; process_ > 0 && std::fgets(part, sizeof(part), answers_);) {
    answer += part;
    if (answer.back() != '\n') continue;
    const std::string_view last = std::string_view(answer).substr(line);
    if (last.starts_with("ok") || last.starts_with("error")) return answer;
    line = answer.size();
  }
  return "";
}

std::string PlayedGame::Do(const std::string& command) {
  const std::string line = command + "\n";
  if (process_ <= 0 || write(commands_, line.data(), line.size()) < 0) return "";
  return Answer();
}

bool PlayedGame::Does(const std::string& command) {
  // The line break put in front lets an answer that is nothing but "ok" match too, while an "ok"
  // in the middle of a line does not.
  return Contains("\n" + Do(command), "\nok");
}

// The answer is not read, so the kill can fall in the middle of the command's work; the delay
// chooses how far it gets.
void PlayedGame::DoAndKill(const std::string& command, int afterMilliseconds) {
  const std::string line = command + "\n";
  if (write(commands_, line.data(), line.size()) > 0)
    std::this_thread::sleep_for(std::chrono::milliseconds(afterMilliseconds));
  KillAtOnce();
}

std::string PlayedGame::Text(std::string_view name) {
  std::vector<std::string> texts;
  for (const std::string& line : Split(Do("tree"), "\n")) {
    const Json object = Json::Parse(line).value_or(Json());
    // Slashes on both sides compare whole parts of the path: "Goal" fits "Root/Goal/Bar", and so
    // what lies below it, but not "Root/Goals".
    if (object.Has("text") && Contains(object["path"].Text() + "/", Concat("/", name, "/")))
      texts.push_back(object["text"].Text());
  }
  return Join(texts, " ");
}

int PlayedGame::Number(std::string_view name) {
  std::string digits = Text(name);
  // Everything but digits goes, so "1,250" is read as 1250, but "0/12" as 012 and a minus sign is
  // lost. It suits texts that hold a single number.
  std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
  int number = -1;
  FromText(digits, number);
  return number;
}
