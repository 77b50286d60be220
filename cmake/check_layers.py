#!/usr/bin/env python3
"""Fails when a header includes a folder that comes later in the order, or when engine or core include the game.

Sources of the game may include any folder: web calls, for example, apply their replies to the managers."""
import pathlib
import re
import sys

FOLDERS = ["engine", "core", "sdk", "app", "data", "assets", "net", "battle", "economy", "lobby", "modes", "platform",
           "startup", "qa"]
ENGINE_FOLDERS = ["base", "math", "system", "scene", "services", "assets", "physics", "graphics", "text", "audio",
                  "animation", "ui", "templates", "display"]

# These link without the game, so their sources keep to the order too.
LIBRARIES = ["engine", "core"]

sources = pathlib.Path(__file__).resolve().parent.parent / "src"


def comes_later(order, included, folder):
    return included in order and folder in order and order.index(included) > order.index(folder)


def is_allowed(file, included):
    is_header = file[-1].endswith(".h")
    if (is_header or file[0] in LIBRARIES) and comes_later(FOLDERS, included[0], file[0]):
        return False
    return not (is_header and file[0] == included[0] == "engine" and comes_later(ENGINE_FOLDERS, included[1], file[1]))


faults = [f"src/{folder.name} has no place in the order of the folders"
          for folder in sorted(sources.iterdir()) if folder.is_dir() and folder.name not in FOLDERS]
for path in sorted(sources.rglob("*.[hc]*")):
    file = path.relative_to(sources)
    for included in re.findall(r'^\s*#\s*include "([^"]+)"', path.read_text(), re.MULTILINE):
        if not is_allowed(file.parts, included.split("/")):
            faults.append(f"src/{file} must not include {included}")
sys.exit("\n".join(faults) or None)
