"""A player made of a script: starts the real program with a server beside it, and plays by what is
in sight, as somebody would who takes what is given and wants to get on. For `tools/life`,
`tools/gallery`, `tools/poster`, `tools/thrice` and `tools/whatif`."""

import collections
import datetime
import json
import os
import pathlib
import random
import re
import subprocess
import tempfile

ROOT = pathlib.Path(__file__).resolve().parents[2]
BUILD = ROOT / os.environ.get("BUILD", "build")
GAMES = ["Lexomire", "Pocketril", "Tilewhirl", "Groveline", "Quizline",
         "Saywheel", "Pairsnap", "Timberlyn", "Pawlexa", "Larderlux"]
LANGUAGES = {"Lexomire": ["en", "es", "fr", "de"], "Saywheel": ["en", "es", "fr", "de"],
             "Groveline": ["en", "es"], "Quizline": ["en", "es"]}  # where not English alone
FIRST_DAY = "2027-03-01T09:00:00Z"
PLAYED_BY_TAPS = {"Groveline": re.compile("MysteryChest|RaidAttack")}  # chests, raids, attacks
THINKING = {"Pairsnap": 1.5, "Larderlux": 1}  # seconds between moves, where not 4

# What he likes to tap, best first, by a button's name or its text.
LIKED = [re.compile(pattern, re.I) for pattern in (
    r"collect(?!ion)|claim|giftbox|(?<!chapter\s)rewards?$|addtopiggy|^meet|^submit|^star5$",
    r"^(continue|next|ok|got it|accept|agree|choose|first|box2|piggy\d|grow$|chest\d*$)"
    r"|tap (to|here)",
    r"^(play(?!time|er)|bet$|start|retry|try again|resume|let's)",
    r"^(close|no ?thanks|later|not now|cancel|skip)",
    r"^(back|home|leaveclubs|give ?up)",
)]
NEVER = re.compile(r"\d[.,]\d\d\b|quit|exit|delete|reset|log ?out|leave ?club\b|language|price", re.I)
VIDEO = re.compile(r"video|watch|free coins|^DoubleCoins|^ExtraCard", re.I)
HELP = re.compile(r"^(Hint|Mega|Picker|Power|FiftyFifty|Reroll|AskExpert|Shuffle|ExtraTime)", re.I)

# How he goes wrong, in words. A pattern stands for something of that name in sight.
MISTAKES = {
    "Tilewhirl": (r"drag {/Tile\d\d$} {/Tile\d\d$} {/Tile\d\d$}",),
    "Quizline": ("answer wrong",),
    "Saywheel": ("tap {/(Key[A-Z]|GiveUp)$}",),
    "Pairsnap": (*3 * [r"tap {/Tile\d+$}"], r"tap {/Tile\d+$}; wait 60"),  # the clock runs
    "Timberlyn": (*39 * [r"drag {/Piece\d$} {/Cell-\d-\d$}"], "blunder"),  # that loses the level
    "Pawlexa": (*5 * ["tap {/Columns/.*/Tile}"], "tap {/PowerUps/Retry$}"),
    "Larderlux": (),  # luck is all there is
}
SWIPE = ("drag {/Centre/Letter[^/]+$} {/Centre/Letter[^/]+$} {/Centre/Letter[^/]+$}",)

Answer = collections.namedtuple("Answer", "ok text records")
Button = collections.namedtuple("Button", "path name text")


class Stuck(Exception):
    pass


def build():
    subprocess.run([ROOT / "tools/build", "game", "", "game", "game-server"], check=True, stdout=2)


def games(names):
    for name in set(names) - set(GAMES):
        raise SystemExit(f"There is no game {name}, but: {' '.join(GAMES)}")
    return names or GAMES


class Player:
    """One device with one game on it. Use it in a `with`."""

    def __init__(self, game, fast=True, language="en", seed=1):
        self.game, self.seed, self.build = game, seed, BUILD
        self.options = ["--game", game, "--headless", "--drive", "-"] + ["--fast"] * fast
        self.environment = dict(os.environ, LANG=language, LC_ALL="", LANGUAGE="")
        self.program, self.starts = None, 0
        self.wakes = FIRST_DAY  # what the clock says at the next start; None: it has gone on
        self.errors = []
        self.advanced = False  # whether he skips the easy levels when he may
        self.slips = 0  # the share of his moves that go wrong
        self.helped = 0  # the share for which he takes help, as long as he can pay
        self.videos = 0  # how many more he likes to watch
        self.random = random.Random(seed)
        self.taps = 0  # on what had to be tapped
        self._uncounted = 0
        self.breaks = []  # taps and seconds from a level's last move, or a spin, to the next one
        self.first_move = None  # since he was last on his way to play
        self._last_move = None  # the level that it left, and taps and seconds by then
        self._pause = 1  # seconds between two looks; he is quick to get on after a level
        self._hesitated = 0  # seconds, while all that he could tap would lead away
        self._too_little = -1  # the coins with which he was refused help
        self.on_screen = lambda name: None  # called whenever he looks and sees another one
        self._screen = None  # its name
        self._tried = collections.Counter()  # taps by path, since his last move
        self._idle_steps = 0  # seconds since his last move, as long as he looks for one

    def __enter__(self):
        self.data = tempfile.TemporaryDirectory()
        self.device = self.data.name  # another folder is another device
        os.mkdir(self.data.name + "/server")
        self.server = subprocess.Popen(
            [BUILD / "server/game-server", "--data", self.data.name + "/server",
             "--seed", str(self.seed)], text=True,
            stdin=subprocess.DEVNULL, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)
        self.url = self.server.stdout.readline().strip()
        return self

    def __exit__(self, *_):
        for process in filter(None, (self.program, self.server)):
            process.kill()
            process.wait()
        self.data.cleanup()

    # ---- the program ----

    def start(self):
        clock = ["--clock", self.wakes] if self.wakes else []
        self.wakes = None
        self.starts += 1
        self.program = subprocess.Popen(
            [self.build / "game", *self.options, *clock, "--server", self.url, "--data", self.device,
             "--seed", str(self.seed * 1000 + self.starts)], text=True, env=self.environment,
            stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)

    def stop(self, how="quit", days=0):
        """So many days pass until the next start."""
        self.errors += [line["error"] for line in self.do("errors").records]
        if days:
            wakes = self.device_time() + datetime.timedelta(days=days)
            self.wakes = wakes.isoformat(timespec="seconds") + "Z"
        self.program.communicate(how + "\n")

    def do(self, command):
        self.program.stdin.write(command + "\n")
        self.program.stdin.flush()
        records = []
        for line in self.program.stdout:
            if line.startswith("{"):
                records.append(line)
            elif line.startswith(("ok", "error")):
                self.taps += line.startswith("ok") and bool(re.match(r"tap \D", command))
                return Answer(line.startswith("ok"), line.partition(" ")[2].strip(),
                              json.loads(f"[{','.join(records)}]"))
        raise Stuck(f"the program ended at '{command}' with {self.program.wait()}")

    def device_time(self):
        text = self.do("clock").records[0]["device"]
        return datetime.datetime.fromisoformat(text.rstrip("Z")[:23])

    def now(self):
        """Seconds on the device's clock, but for what only this script needed to do."""
        return self.device_time().timestamp() - self._uncounted

    def uncounted(self, *commands):
        before = self.now()
        for command in commands:
            self.do(command)
        self._uncounted += self.now() - before

    def record(self):
        return self.do("player").records[0]

    def megabytes(self):
        status = pathlib.Path(f"/proc/{self.program.pid}/status").read_text()
        return int(re.search(r"VmRSS:\s*(\d+)", status)[1]) / 1024

    # ---- looking ----

    def look(self):
        """The buttons that a finger can reach."""
        things = self.do("tree").records
        buttons = []
        for at, thing in enumerate(things):
            if not thing["touch"]:
                continue
            path, texts = thing["path"], [thing.get("text", "")]
            for below in things[at + 1:]:
                if not below["path"].startswith(path + "/"):
                    break
                texts.append(below.get("text", ""))
            buttons.append(Button(path, path.rpartition("/")[2], " ".join(texts).strip()))
        screen = self._name_of(things)
        if screen != self._screen:
            self._screen = screen
            self.on_screen(screen)
        return buttons

    def sees_window(self):
        return any("/Windows/" in thing["path"] for thing in self.do("tree").records)

    @staticmethod
    def _name_of(things):
        paths = [re.sub(r"\[\d+\]", "", thing["path"]) for thing in things]
        if any(path.startswith("Ads/AdCard/") for path in paths):
            return "Ads"
        windows = {m[1] for path in paths if (m := re.search(r"/Windows/([^/]+)", path))}
        scenes = {path.partition("/")[0] for path, thing in zip(paths, things) if thing["touch"]}
        return "+".join(sorted(windows or scenes - {"Ads"})) or "Between"  # a banner is no screen

    @property
    def screen(self):
        return self._screen

    def is_home(self):
        return "Lobby" in self.screen or self.screen == "Slot"

    # ---- playing ----

    def tap(self, button):
        self._tried[button.path] += 1
        return self.do("tap " + button.path).ok

    def tap_first(self, pattern):
        """The path of the first button with such a name or text, when there is one to tap."""
        for button in self.look():
            label = f"{button.name} {button.text}"  # a whole list has a long one
            if len(label) < 80 and re.search(pattern, label, re.I) and self.tap(button):
                for command in ("idle", "wait 1.5"):
                    self.do(command)
                return button.path
        return None

    def close_windows(self):
        for _ in range(60):
            if not self.sees_window():
                self.do("wait 1.5")  # the next may be on its way
                self.tap_first(r"^Upgrade.*unlock")  # a pet that he was led to
                if not self.sees_window() and not self.tap_first(r"^Close|^LeaveClubs"):
                    return
            self.get_on()
            self.do("wait 1")

    def go_home(self):
        """To the lobby, with no window open."""
        for turn in range(8):
            self.close_windows()
            if self.is_home():
                return
            if not self.tap_first(r"^(Back|Home|Leave)\b"):
                if not self.tap_first(r"^(Menu|Pause|ToForest)"):
                    if turn % 2:
                        self.play(15)  # a raid ends only with its booty
                    else:
                        self.do("wait 4")  # the cheers after an answer end by themselves
                self.tap_first(r"^(Home|Leave|Quit)\b")
        raise Stuck("no way home from " + self.screen)

    def get_on(self):
        """One tap towards play. What has not helped comes last the next time."""
        def liking(button):
            rank = next((rank for rank, liked in enumerate(LIKED)
                         if liked.search(button.name) or liked.search(button.text)), 2 * len(LIKED))
            return rank + 3 * self._tried[button.path]

        buttons = [b for b in self.look() if not NEVER.search(b.name + " " + b.text)]
        video = next((b for b in buttons if VIDEO.search(f"{b.name} {b.text[:60]}")), None)
        if video and self.videos <= 0 and len(buttons) > 1:
            buttons.remove(video)
        best = min(buttons, key=liking, default=None)
        if self.screen == "Ads":
            self.do("tap CloseAd" if self.random.random() < 0.2 else "wait 5")
        elif "AdvancedPlayer" in self.screen:
            self.do("tap Skip" if self.advanced else "key Back")
        elif video and self.videos > 0 and self.tap(video):
            self.videos -= 1
        elif "FreeHint" in self.screen and self._idle_steps > 8 \
                and self.do("tap Watch").ok:  # he is short of an entry fee
            self._tried.clear()
            self._idle_steps = 0
        elif best and (self._hesitated > 2 or liking(best) < 2 * len(LIKED)
                       and not LIKED[-1].search(best.name)):
            self._hesitated = 0
            self.tap(best)
        elif best:  # what he came for may still be fading in, so he doesn't leave at once
            self._hesitated += self._pause
        elif self._idle_steps % 10 == 4:
            self.do("wait 1.5")  # from the lobby, which may still be fading in, it ends the game
            if not self.look():
                self.do("key Back")
        elif self._idle_steps % 2 == 1:  # some things end sooner at a touch
            self.do("tap 540,960")

    def slip(self):
        """Makes a mistake, when it is time for one and the level is in sight."""
        def thing(pattern):
            paths = [seen["path"] for seen in self.do("tree").records]
            return self.random.choice([p for p in paths if re.search(pattern[1], p)] or ["nothing"])

        mistakes = MISTAKES.get(self.game, SWIPE)
        if self.random.random() >= self.slips or not mistakes:
            return False
        mistake = re.sub("{(.*?)}", thing, self.random.choice(mistakes))
        return all(self.do(command).ok for command in mistake.split("; "))

    def take_help(self):
        """Pays for a hint or the like, when he would rather not think and has the coins."""
        if self.random.random() >= self.helped or self.sees_window():
            return False
        coins = self.record()["credits"]
        offers = [button for button in self.look() if HELP.search(button.name)]
        if coins <= self._too_little or not offers or not self.tap(self.random.choice(offers)):
            return False
        self.do("wait 1")
        self.look()
        refused = re.search("Store|Sale|OutOf|Shop", self.screen)
        self._too_little = coins if refused else -1
        return not refused

    def step(self):
        """A move if there is one to make, else a tap. True when it was a move."""
        self.look()
        if "WGChallengeFlyout" in self.screen:  # a goal is met, or near; that goes by itself
            if self.first_move:
                self.do("tap Complete/Box")
            self.do("wait 1")
            return False
        level, taps, seconds = self.record()["level"], self.taps, self.now()
        # A solver waits a while for what covers the level; only a quiz is a window itself.
        covered = self.game != "Quizline" and (
            self.sees_window() or self.screen == "Between" and self._idle_steps < 3)
        moved = not covered and (self.slip() or self.take_help() or self.do("solve 1").ok)
        if moved:
            if self._last_move and (self._last_move[0] != level or self.game == "Larderlux"):
                self.breaks.append((taps - self._last_move[1], seconds - self._last_move[2]))
            self.first_move = self.first_move or seconds
            self._last_move = level, self.taps, self.now()
            self._tried.clear()
            self._idle_steps = 0
            self.think(level)
        else:
            by_taps = PLAYED_BY_TAPS.get(self.game)
            if moved := bool(by_taps and by_taps.search(self.screen)):
                self.first_move = self.first_move or seconds
            self._idle_steps += self._pause
            self.get_on()
            self.do(f"wait {self._pause}")
        return moved

    def think(self, level):
        """About the next move, unless the level is over."""
        screen, left = self.screen, THINKING.get(self.game, 4)
        self._pause = 1
        while left > 0:
            self.do(f"wait {min(left, 1)}")
            left -= 1
            self.look()
            if self.screen != screen or self.record()["level"] != level:
                self._pause = 0.25
                return

    def play(self, seconds, patience=150):
        """False when no move came of so many taps in a row: out of lives, or lost."""
        end, self._idle_steps = self.now() + seconds, 0
        while self.now() < end:
            self.step()
            if self._idle_steps > patience:
                return False
        return True

    def reach_play(self):
        self._idle_steps, self._pause, self._last_move = 0, 0.25, None
        self.first_move = None
        while not self.step():
            if self._idle_steps > 150:
                raise Stuck("no way to play from " + self.screen)
