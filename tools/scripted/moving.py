"""A player moves: he installs the game anew, loses his save, and goes on on another device. All that
he owns must be the same each time, and the first device must double nothing when it comes back."""

import collections
import pathlib
import re
import shutil
import sqlite3
import tempfile

ADDRESS = "ann@mail.example"
TIME_OF_DAY = re.compile(r"(\d{4}-\d\d-\d\d|\d\d/\d\d/\d{4})[T ][\d:.]+Z?")
SIGNS = {"iap_buyers", "imported_user", "old_support_id", "times_told"}  # of the move itself
# Points on their way to the club, and the number under which it counts them once.
UNDER_WAY = {"PP_iuon213-xzc", "leagues_points_report"}
# What others have in mind: events as they are announced, and rivals, who change their plans.
OF_OTHERS = {"GameEventsDataV2", "LDQ_OffensiveActions"}
OFFERED = {"ltbtotal"}  # how often an offer was about to come
PASSING = {"devices", "deeds", "left_games", "logins", "newcomers"}  # notes of the moves themselves
FOUND_ANEW = re.compile(r'"alternateLineWord":-?\d+,')  # whenever he looks at the board


def settle(player):
    player.do("until Play")
    for command in ("idle", "wait 2", "idle", "leave", "wait 1", "idle"):  # who leaves tells the server
        player.do(command)


def owned(player):
    """By name: what the save holds, and how many records the server has under the player's id. Of
    times only the day counts: many are those of the last look."""
    things = {record["key"]: FOUND_ANEW.sub("", TIME_OF_DAY.sub(r"\1", str(record["value"])))
              for record in player.do("save").records}
    own_id = player.record()["id"]
    with sqlite3.connect(f"file:{player.data.name}/server/server.db?mode=ro", uri=True) as server:
        for (table,) in server.execute("SELECT name FROM sqlite_master WHERE type = 'table'").fetchall():
            count = sum(own_id in row for row in server.execute(f"SELECT * FROM {table}"))
            if count and table not in PASSING:
                things["server: " + table] = count
    return things


def differing(before, after):
    return {name for name in before.keys() | after.keys() if before.get(name) != after.get(name)}


def move(player, times):
    """What he owned at first, and a line for each thing that was not the same after a move."""
    faults, home = [], player.device
    save = pathlib.Path(home, player.game, "settings.db")

    def start():
        player.start()
        settle(player)
        return owned(player)

    before = start()
    first = before
    if not player.do("account " + ADDRESS).ok:
        return first, ["cannot sign in"]
    settle(player)
    before = owned(player)
    # With each start, such as the time of the last one.
    changing = SIGNS | UNDER_WAY | OF_OTHERS | OFFERED
    for _ in range(2):
        player.stop()
        after = start()
        changing |= differing(before, after)
        before = after

    def compare(when):
        nonlocal before
        after = owned(player)
        for name in sorted(differing(before, after) - changing):
            faults.append(f"{when}: {name} was {before.get(name)!r:.100}, is {after.get(name)!r:.100}")
        before = after

    for turn in range(1, times + 1):
        for what, left in (("a new installation", None), ("a damaged save", "no save at all")):
            player.stop()
            shutil.rmtree(save.parent)
            if left:
                save.parent.mkdir()
                save.write_text(left)
            start()
            compare(f"{what}, {turn}")
        player.stop()
        with tempfile.TemporaryDirectory() as other:
            player.device = other
            start()
            if not player.do("account " + ADDRESS).ok:
                faults.append("cannot sign in on another device")
            settle(player)
            compare(f"another device, {turn}")
            player.play(30)
            settle(player)
            before = owned(player)
            player.stop()
        player.device = home
        start()
        compare(f"the first device again, {turn}")
    player.stop()
    player.errors = [error for error in player.errors if "settings.db" not in error]
    return first, faults


def kinds(things):
    """The table in short: how many things of each kind."""
    counts = collections.Counter("server" if name.startswith("server: ") else "save" for name in things)
    return ", ".join(f"{count} in the {kind}" for kind, count in sorted(counts.items()))
