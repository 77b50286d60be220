#!/usr/bin/env python3
"""Fails when a header includes a folder that comes later in the order, when engine or core include the game, and when
anything includes what is unused. Only tests may.

Sources of the game may include any folder: web calls, for example, apply their replies to the managers.

Also fails when code that only shows the fight gets hold of something that could change it."""
import pathlib
import re
import sys

FOLDERS = ["engine", "core", "sdk", "app", "data", "assets", "net", "battle", "economy", "lobby", "modes", "platform",
           "startup", "qa"]

# Nothing that runs includes this one.
UNUSED = "unused"

# What surrounds the game on a desktop. Only these and the main program include them, in this order.
SURROUNDINGS = ["builder", "servers", "phone", "bots"]

ENGINE_FOLDERS = ["base", "math", "system", "scene", "services", "assets", "physics", "graphics", "text", "audio",
                  "animation", "ui", "templates", "display"]

# Their sources keep to the order too. The first two link without the game.
LIBRARIES = ["engine", "core", *SURROUNDINGS]

# These only show the fight. The player's own way into it is battle/ui/input.
SHOWING = ["app/sound", "battle/entities/visuals", "battle/ui/cameras", "battle/ui/hud", "battle/ui/pad",
           "battle/ui/results"]

# They see the fight's classes as const, which passes on to all parts of a fighter (battle/entities/base/Part.h).
FIGHT = "|".join(["Actor", "BaseEntity", "Battle", "Character", "CharacterBattleController", "InGameManager", "Movement",
                  "MovingEntity", "MovingWallCenterPosition", "NetCodeBase", "Pet", "Projectile", "Skill",
                  "SkillImpactInfo", "Team"])
WAYS_IN = {
    rf"(?<!const )(?<![\w:])(?:::)?(?:{FIGHT})[*&>]": "use a pointer or reference to const",
    r"\b(?:InGameManager::Instance|NetCodeManager::GetService)\b": "use View()",
    r"\b(?:const_cast|WithoutConst)\b": "what is const stays const",
    r"\b(?:ActorMessage|TelegramMessage::Actor)::": "only the fight sends messages to fighters",
    r"\b(?:GameDefine::(?:Left|Right)RestrictPosition|Movement::\w+) =[^=]": "the fight reads this",
}

project = pathlib.Path(__file__).resolve().parent.parent
sources = project / "src"


def comes_later(order, included, folder):
    return included in order and folder in order and order.index(included) > order.index(folder)


def ways_into_the_fight(text):
    text = re.sub(r'//[^\n]*|"(?:\\.|[^"\\\n])*"', "", text)
    for way, advice in WAYS_IN.items():
        for found in re.finditer(way, text):
            yield text.count("\n", 0, found.start()) + 1, found[0].strip(), advice


def is_allowed(file, included):
    if UNUSED in (file[0], included[0]):
        return file[0] == UNUSED
    if included[0] in SURROUNDINGS and file[0] in FOLDERS:
        return False
    is_header = file[-1].endswith(".h")
    if (is_header or file[0] in LIBRARIES) and comes_later(FOLDERS + SURROUNDINGS, included[0], file[0]):
        return False
    return not (is_header and file[0] == included[0] == "engine" and comes_later(ENGINE_FOLDERS, included[1], file[1]))


faults = [f"src/{folder.name} has no place in the order of the folders"
          for folder in sorted(sources.iterdir()) if folder.is_dir() and folder.name not in [*FOLDERS, UNUSED]]
folders = [sources, *(project / name for name in SURROUNDINGS)]
for path in sorted(path for folder in folders for path in folder.rglob("[!.]*.[hc]*")):
    file = path.relative_to(sources if path.is_relative_to(sources) else project)
    text = path.read_text()
    if file.parent.as_posix().startswith(tuple(SHOWING)):
        faults += [f"src/{file}:{line} could change the fight by `{way}`: {advice}"
                   for line, way, advice in ways_into_the_fight(text)]
    if file.parts[0] == UNUSED and "\nREGISTER(" in text:
        faults.append(f"{path.relative_to(project)} must not register a component: content may name it, so it may be in use")
    for included in re.findall(r'^\s*#\s*include "([^"]+)"', text, re.MULTILINE):
        if not is_allowed(file.parts, included.split("/")):
            faults.append(f"{path.relative_to(project)} must not include {included}")
sys.exit("\n".join(faults) or None)
