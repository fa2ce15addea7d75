"""A player who takes all that he is offered and knows what he owns; and his guide, who leads him to
a place and lets things come between. The guide knows the lines of follower.py, and these:

    see NAME        waits until it is in sight
    win             a level is won
    buy OUTCOME     the first thing in sight that costs money, with an outcome of `pay`
    back            the back key, which may lead out of the game
    kill            the game is killed, and started anew
    kill_offline    the same, and there is no network
    speak LANGUAGE  the phone is turned to it, and the game started anew
    next_run        the events that began on the way begin once more
    elsewhere       he signs in, and wins a level on another device
    backup          the server is as it was when he last went to the lobby
    older           he opens the last version of the game, and then today's
    at_last LINE    that line is followed once all events are over
"""

import collections
import contextlib
import json
import os
import re
import threading

from . import moving, player as scripted
from .branch import Branch
from .follower import Follower, Wrong

# What he is given on a screen that is no window, and how he gets on there without paying.
# The lobby's way to play, which may say CONTINUE, is none of these.
GIVEN = r"\b(collect|claim)\b|^(?!Play )\D*\b(next ?forest|continue|next)\b\D*$"
TURNS = "Events/Next"  # goes round the events on the lobby's card, for ever
CLOSE = r"^Close"  # first: a menu left open in the lobby also has a way out of the game
AWAY = r"^(Back|Home|Leave|Quit)\b|^Leave(?-i:[A-Z])"  # LeaveClubs
TIME = re.compile(r"\d{4}-\d\d-\d\d([T ][\d:.]+Z?)?|\d\d/\d\d/\d{4}( [\d:]+)?|\b1[678]\d{8}\b")
# What he is given each day anew, or for a video or his praise, what luck puts into a level, what
# waits in its place until he comes for it, and what he wins against rivals, who differ by the day.
ANY_TIME = re.compile("Daily|.* Goal:|ad_seen|Rate Bonus|Forest Completed|FriendInviter"
                      "|Return Game Gift|Challenge Word|Category Pack Complete|Friend Challenge"
                      "|Leagues Season Reward|Tournament Reward")
# What quick answers bring more of.
BY_SPEED = re.compile("QZR Quiz Complete")
# Those that a level had left when it was won; no purse holds them.
STARS_LEFT = "Gameplay: Golden Currency"
PURSES = {"coins": "player_credits", "Gems": "player_gems", "Golden Currency": "player_stars",
          "Stars": "player_stars"}
MOVES = "moves to win"  # more of them: the level in play is lost, with the help that he paid for
LEFT = re.compile(r"\d:\d\d|\d ?[dhms]\b")  # 9:59, 2d 3h
RANK = re.compile(r"\b\d+(st|nd|rd|th)\b")  # among rivals, who play on by the minute
STAKES = re.compile("ExtraTime|NoBombs|Bet$")  # goes on with a lost level, or bets on a quiz
PRICE = re.compile(r"\d[.,]99\b")


class Unfit(Exception):
    """That can't come between here."""


class Guide(Follower):
    VERBS = ("see", "win", "buy", "back", "kill", "kill_offline", "speak", "next_run", "elsewhere",
             "backup", "older", "at_last", *Follower.VERBS)

    def __init__(self, player):
        super().__init__(player)
        self.last = []

    def follow(self, line):
        super().follow(line)
        if re.match(r"event [A-Z]", line):
            self.player.events.append(line)

    def home(self):
        super().home()
        self.do("idle")
        self.player.back_up_server()

    def see(self, name):
        self.do("until " + name.partition(" ")[0])
        self.player.do("wait 1.2")

    def reach(self, name):
        super().reach(name)
        self.see(name)

    def later(self, name):
        super().later(name)
        self.see(name)

    def daily(self, name):
        super().daily(name)
        self.see(name)

    def win(self):
        self.player.win(self.player.goal)
        self.player.goal += 1  # he goes on from there as others do, who win one, too

    def buy(self, outcome):
        prices = [button for button in self.player.look() if PRICE.search(button.text[:80])]
        if not prices:
            raise Unfit
        self.do("pay " + outcome)
        self.player.tap(prices[0])
        self.do("wait 3")

    def back(self):
        self.player.gains()
        try:
            self.do("key Back")
            self.do("wait 1")
        except scripted.Stuck:
            self.start()

    def kill(self):
        self.player.gains()
        self.player.end()
        self.start()

    def kill_offline(self):
        self.player.gains()
        self.player.start()
        self.do("offline on")
        self.do("wait 3")

    def again(self):
        """As a phone ends a game: it is left first."""
        self.do("idle")
        self.do("leave")
        self.kill()

    def speak(self, language):
        self.player.environment = dict(self.player.environment, LANG=language)
        self.again()

    def next_run(self):
        for line in self.player.events:
            self.do(line)

    def elsewhere(self):
        player = self.player

        def sign_in():
            if not player.do(f"account {moving.ADDRESS}").ok:
                raise Unfit
            self.do("wait 3")

        def leave():  # that tells the server
            for command in ("idle", "leave", "wait 1", "idle", "leave"):
                self.do(command)

        sign_in()
        player.gains()
        leave()
        here, player.device = player.device, player.folder + "/tablet"
        self.start()
        sign_in()
        self.win()
        player.gains()
        leave()
        player.device = here
        self.start()

    def backup(self):
        self.player.set_server_back()

    def older(self):
        player = self.player
        if not Owner.before:
            raise Unfit
        player.gains()
        today, player.build = player.build, Owner.before
        self.start()
        player.rest()
        player.build = today
        self.again()

    def at_last(self, line):
        self.last.append(line)

    def much_later(self):
        """When all events are over, and whatever waits in one for him to come is handed over."""
        self.do('server POST /local/calendar {"running": false}')
        self.do("leave +40d")
        self.kill()
        for line in self.last:
            self.follow(line)
            self.do("wait 3")


def flat(path, value):
    """Each single value, whatever it is wrapped in."""
    if isinstance(value, str) and value[:1] in ("[", "{"):
        with contextlib.suppress(ValueError):
            value = json.loads(value)
    if isinstance(value, (dict, list)):
        for key, inner in value.items() if isinstance(value, dict) else enumerate(value):
            yield from flat(f"{path}.{key}", inner)
    else:
        yield path, TIME.sub("#", str(value))


class Owner(Branch):
    """What he does is the same in all copies, wherever they stand."""

    PATIENCE = 240  # seconds, for one way
    before = None  # the build folder of the last version, if there is one
    comes_with = None  # the same, for an update on the way

    def __init__(self, *given):
        super().__init__(*given)
        self.won = collections.defaultdict(list)  # by source, until now
        self.events = []  # the lines that began them
        self.in_sight = set()  # what the lobby said of events before they ended
        self.goal = 0  # the level that he is to reach
        self.moves = 0  # that it took him
        self._hurries = False

    @contextlib.contextmanager
    def in_time(self):
        """A game that hangs is ended."""
        timer = threading.Timer(self.PATIENCE, lambda: self.program and self.program.kill())
        timer.start()
        try:
            yield
        finally:
            timer.cancel()

    def arrive(self):
        self.do("idle")
        if not os.path.exists(self.folder + "/backup"):
            self.back_up_server()
        self.gains()
        self.won.clear()
        self.errors.clear()
        self.goal = self.record()["level"] + 1

    def branch(self):
        other = super().branch()
        other.goal, other.events = self.goal, list(self.events)
        other.won.update((source, list(amounts)) for source, amounts in self.won.items())
        return other

    def gains(self):
        """Notes what he has won since the last time, before the game forgets it."""
        for event in ("Free Coins", "NonCoin Award"):
            for gain in self.do("tracked " + event).records:
                facts = gain["properties"]
                amount = facts.get("Amount Collected") or facts.get("Amount") or 1
                self.won[f"{facts['Source']}: {facts.get('Type', 'coins')}"].append(float(amount))
        self.errors += [line["error"] for line in self.do("errors").records]

    def take(self, taken):
        """All that is offered in the windows and on the screen."""
        def goes_on():
            # A mini-game that is over would begin anew.
            answer = self.do("tap MinigamesGameOver_Window/Card/Home")
            answer = answer if answer.ok else self.do("on")
            taken[answer.text] += answer.ok
            if taken[answer.text] > 2 and self.sees_window():  # a picture can be looked at for ever
                self.do("key Back")
                self.do("wait 1")
                self.tap_first(r"^Close")
            return answer.ok

        for _ in range(60):
            if goes_on():
                self.do("wait 1")
            elif not (tapped := self.tap_first(GIVEN)) or tapped.endswith(TURNS):
                self.do("wait 1.5")
                if not goes_on():
                    return

    def visit_event(self, taken):
        """One that has a prize ready or is full, by the lobby's card. False if there is none."""
        for _ in range(4):
            seen = {thing["path"].rpartition("Cards/Events/")[2]: thing.get("text", "")
                    for thing in self.do("tree").records if "Cards/Events/" in thing["path"]}
            event = seen.get("Event/Lines/Name")
            done, _, goal = re.sub(r"[^\d/]", "", seen.get("Event/Lines/Bar/Label", "")).partition("/")
            ready = "Badge/Label" in seen or done and goal and int(done) >= int(goal)
            if ready and taken[event] < 2 and self.do("tap Events/Event").ok:
                taken[event] += 1  # a full piggy bank stays full, as he buys nothing
                self.do("wait 1.5")
                return True
            if not self.do("tap Events/Next").ok:
                return False
        return False

    def rest(self):
        """Takes what he is offered, until he stands in the lobby and nothing more comes. He makes no move
        in a level, as another copy might not make it; but a newcomer gets to the lobby only by winning
        one, which all copies do."""
        taken = collections.Counter()
        for turn in range(16):
            if turn % 8 == 7 and "Lobby" not in self.screen:
                self.win(self.goal)
            self.take(taken)
            self.look()
            if "Lobby" in self.screen or self.screen == "Slot":
                if not self.visit_event(taken):
                    return
            elif self.screen == "Restaurant":  # he swipes back to the slot machine
                self.do("key Back")
                self.do("wait 1")
            elif not self.tap_first(CLOSE) and not self.tap_first(AWAY):
                if self.tap_first(r"^(Menu|Pause|ToForest)"):
                    self.tap_first(AWAY)
                else:
                    self.do("wait 4")
        self.go_home()

    def see_events(self):
        """What the lobby tells of them, but for the time that is left. They take turns on its card."""
        for _ in range(8):
            self.do("wait 1")
            for thing in self.do("tree").records:
                text = re.sub(r"(?<=\d),(?=\d)", "", thing.get("text", ""))  # 2,000
                if "Event" in thing["path"] and text and not LEFT.search(text):
                    self.in_sight.add(RANK.sub("#th", re.sub(r"\s+", " ", text)))
            self.do("tap Events/Next")

    def look(self):
        """While he only wants to win, he pays for nothing: other copies have left that level behind, or
        have refused the offer."""
        return [button for button in super().look()
                if not (self._hurries and STAKES.match(button.name))]

    def think(self, level):
        """While he only wants to win, he sees all moves at once."""
        if not self._hurries:
            return super().think(level)
        self.moves += 1
        self.do("wait 1")
        self._pause = 1 if self.record()["level"] == level else 0.25

    def get_on(self):
        """Out of lives, he waits for new ones: one copy would buy some, and another would not."""
        if self._hurries and "OutOfLives" in self.screen:
            self.uncounted("leave +5h")
        else:
            super().get_on()

    def win(self, goal):
        """The slot machine has no levels to win, but spins."""
        if self.game == "Larderlux":
            self.take(collections.Counter())  # the solver knows only its own windows
            return self.do("solve 5")
        end = self.now() + 600
        self._idle_steps, self._hurries = 0, True
        while self.record()["level"] < goal and self.now() < end and self._idle_steps < 40:
            if self.step():
                self._idle_steps = 0  # chests that a level holds may each lead to an attack or a raid
        self._hurries = False

    def goes_on(self, between, seed):
        """What a copy of him owns in the end."""
        with self.copied() as other:
            try:
                with other.in_time():
                    other.seed = seed  # of each new start
                    guide = Guide(other)
                    for part in (lambda: [guide.follow(line) for line in between], other.rest,
                                 lambda: other.win(other.goal), other.rest, other.see_events,
                                 guide.much_later, other.rest):
                        other.do(f"seed {seed}")  # one copy may have used up more luck by now
                        part()
                    other.gains()
                    return other.owned()
            except (Wrong, scripted.Stuck) as stuck:
                return {"dead end": str(stuck)}

    def owned(self):
        things = {}
        for record in self.do("save").records:
            things.update(flat(record["key"], record["value"]))
        for purse in PURSES.values():
            things[purse] = float(things.get(purse, 0))
        # What rivals have stolen is luck, and what they have damaged: a star each.
        for lost in ("gvq_raid_account.settled.acorns",
                     "ldq_frst_mapdata.NumOfBrokenRestaurantItems"):
            things["player_stars"] += float(things.get(lost, 0))
        self.won.pop(STARS_LEFT, None)
        for source, amounts in self.won.items():
            purse = PURSES.get(source.rpartition(": ")[2])
            if purse and (ANY_TIME.match(source) or BY_SPEED.match(source)):
                things[purse] -= sum(amounts)
            if BY_SPEED.match(source):
                amounts = [1] * len(amounts)
            if not ANY_TIME.match(source):
                things["won, how often: " + source] = len(amounts)
                things["won: " + source] = sum(amounts)
        things[MOVES] = self.moves
        for text in self.in_sight:
            things["in the lobby: " + text] = True
        for error in self.errors:
            things["error: " + re.sub(r"\d+", "#", error)] = True
        return things
