"""Follows a script: lines for the game's driver, and these:

    reach NAME      plays on until it is in sight
    later NAME      comes back day after day until it is in sight, for what takes turns with others
    daily NAME      plays a little each day until it is in sight, for what comes in levels
    go NAME         taps it, once it has got past whatever lies over it
    home            closes all windows, and leaves the level
    play SECONDS    plays on
    times N LINE    follows that line so often
    again           ends the game and starts it anew
"""

import re


class Wrong(Exception):
    pass


class Reached(Exception):
    pass


class Follower:
    VERBS = ("reach", "later", "daily", "go", "home", "play", "times", "again")

    def __init__(self, player):
        self.player = player

    def follow(self, line):
        verb, _, rest = line.partition(" ")
        if verb in self.VERBS:
            getattr(self, verb)(*([rest] if rest else []))
        else:
            self.do(line)

    def do(self, command):
        answer = self.player.do(command)
        if not answer.ok:
            raise Wrong(f"{command}: {answer.text}")
        return answer

    def reach(self, name):
        self._repeat(self.player.step, 2000, name)

    def later(self, name):
        def come_back():
            self.player.go_home()
            self.do("leave +1d")
            self.do("wait 2")

        self._repeat(come_back, 30, name)

    def daily(self, name):
        def play():
            self.do("leave +1d")
            self.player.play(40)

        self._repeat(play, 30, name)

    def _repeat(self, action, times, name):
        wanted = re.compile(rf"(^|/){name}(\[\d+\])?(/|$)")
        do = self.player.do

        def watch(command):  # he would tap away what stands for a moment only
            answer = do(command)
            if command == "tree" and any(wanted.search(thing["path"]) for thing in answer.records):
                raise Reached
            return answer

        self.player.do = watch
        try:
            for _ in range(times):
                action()
            raise Wrong(f"{name} does not come; {self.player.screen} is in sight")
        except Reached:
            pass
        finally:
            self.player.do = do

    def go(self, name):
        for _ in range(60):
            answer = self.player.do("tap " + name)
            if answer.ok:
                return
            if "MaskOverlay" in answer.text:  # a lesson to follow
                self.player.step()
            elif self.player.sees_window():
                self.player.get_on()
            self.player.do("wait 1")
        raise Wrong(f"tap {name}: {answer.text}")

    def home(self):
        self.player.go_home()

    def play(self, seconds):
        self.player.play(float(seconds))

    def times(self, rest):
        count, _, line = rest.partition(" ")
        for _ in range(int(count)):
            self.follow(line)

    def again(self):
        self.player.stop()
        self.start()

    def start(self):
        self.player.start()
        self.player.do("wait 3")
