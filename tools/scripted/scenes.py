"""The scenes of tools/scenes/: how to reach every window and every moment of the games."""

import collections

from . import player as scripted

SCENES = scripted.ROOT / "tools/scenes"

Scene = collections.namedtuple("Scene", "place game where lines")


def read(wanted=()):
    """Those of these games and folders, or all."""
    games = [name for name in wanted if name in scripted.GAMES]
    places = [name for name in wanted if name not in games]
    found = []
    for file in sorted(SCENES.rglob("*.txt")):
        place = str(file.relative_to(SCENES).with_suffix(""))
        if places and not any(f"{place}/".startswith(f"{folder.strip('/')}/") for folder in places):
            continue
        for line in file.read_text().splitlines():
            if not line.strip() or line.startswith("#"):
                continue
            if not line.startswith(" "):
                game, _, where = line.strip().partition(" ")
                found.append(Scene(place, game, where, []))
            else:
                found[-1].lines.append(line.strip())
    return [scene for scene in found if not games or scene.game in games]


def language(scene, usual="en"):
    """Of the phone: the usual one if the scene goes in it, with its country if it needs one."""
    if scene.where.isupper():
        return f"{usual}_{scene.where}"
    spoken = scene.where.split() if scene.where.islower() else []
    return usual if usual in spoken or not spoken else spoken[0]


def luck(scene):
    return int(scene.where) if scene.where.isdigit() else 1
