"""A player whose game can go on twice from where it is. What happens to one copy, to its folder or
to its server, the other never hears of."""

import contextlib
import os
import pathlib
import shutil
import signal
import subprocess
import tempfile
import time

from . import player as scripted


class Forked:
    """The part of a subprocess that a player needs, for one that another game has started."""

    def __init__(self, pid, folder):
        self.pid = pid
        self.stdin = open(folder + ".in", "w")
        self.stdout = open(folder + ".out")
        self.stdout.readline()  # "ok 0", where the first one says who this is

    def poll(self):
        try:
            os.kill(self.pid, 0)
        except ProcessLookupError:
            return 0
        return None

    def wait(self):
        while self.poll() is None:
            time.sleep(0.002)
        return 0

    def kill(self):
        with contextlib.suppress(ProcessLookupError):  # it may end at this moment
            os.kill(self.pid, signal.SIGKILL)


class Branch(scripted.Player):
    """Only what is drawn on request is drawn, in software: no other thread may be at work when the
    game is copied."""

    def __init__(self, game, language="en", luck=1):
        super().__init__(game, language=language, seed=luck)
        self.sight = None  # the last answer to `tree`, as long as it holds
        self.pace = 16  # on the way to a place, where some things stand for a moment only
        self.environment.update(SDL_VIDEODRIVER="dummy", SDL_RENDER_DRIVER="software")

    def __enter__(self):
        self.data = tempfile.TemporaryDirectory()
        self.folder = self.data.name
        self.device = self.folder + "/device"
        os.makedirs(self.folder + "/server")
        os.mkdir(self.device)
        self.serve("--seed", str(self.seed))
        return self

    def serve(self, *options):
        self.server = subprocess.Popen(
            [scripted.BUILD / "server/game-server", "--data", self.folder + "/server", *options],
            text=True, stdin=subprocess.DEVNULL, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)
        self.url = self.server.stdout.readline().strip()

    def back_up_server(self):
        shutil.rmtree(self.folder + "/backup", ignore_errors=True)
        shutil.copytree(self.folder + "/server", self.folder + "/backup")

    def set_server_back(self):
        port = self.url.rpartition(":")[2]
        self.server.kill()
        self.server.wait()
        shutil.rmtree(self.folder + "/server")
        shutil.copytree(self.folder + "/backup", self.folder + "/server")
        self.serve("--port", port)

    def start(self):
        if self.program:
            self.end()
        super().start()
        self.do("size 216 384")  # a large picture takes as long as minutes of play
        self.do(f"pace {self.pace}")

    def do(self, command):
        """Time stands still between two commands, so he need not look again after a mere question."""
        if command == "tree" and self.sight:
            return self.sight
        try:
            answer = super().do(command)
        except OSError as gone:
            raise scripted.Stuck(f"the program has ended before '{command}'") from gone
        if command == "tree":
            self.sight = answer
        elif command not in ("player", "clock"):
            self.sight = None
        return answer

    def end(self):
        """Between two frames, with what the last one has saved."""
        with contextlib.suppress(scripted.Stuck):
            self.do("kill")
        self.give_up()

    def give_up(self):
        self.program.kill()
        self.program.wait()
        for pipe in (self.program.stdin, self.program.stdout):
            with contextlib.suppress(OSError):  # of what it has not read any more
                pipe.close()
        self.program = None

    def __exit__(self, *_):
        if self.program:
            self.give_up()
        self.server.kill()
        self.server.wait()
        self.server.stdout.close()
        self.data.cleanup()

    @contextlib.contextmanager
    def copied(self):
        """The other one, for so long."""
        other = self.branch()
        try:
            yield other
        finally:
            other.__exit__()

    def branch(self):
        """The other one. Whoever asks for it ends it."""
        self.do("idle")  # else its server would not know what this one has just heard
        other = type(self)(self.game, "en", self.seed)
        other.environment = self.environment
        other.starts, other.wakes = self.starts, None
        other.data = tempfile.TemporaryDirectory(prefix="branch-", dir=pathlib.Path(self.folder).parent)
        other.folder = other.data.name
        other.device = other.folder + "/device"
        for folder in ("/server", "/backup"):
            if os.path.exists(self.folder + folder):
                shutil.copytree(self.folder + folder, other.folder + folder)
        other.serve()
        for end in (".in", ".out"):
            os.mkfifo(other.device + end)
        answer = self.do(f"branch {other.device} {other.url}")
        if not answer.ok:
            raise scripted.Stuck("no branch: " + answer.text)
        other.program = Forked(int(answer.text), other.device)
        other.pace = 50  # most of the work goes with the frames
        other.do("pace 50")
        return other
