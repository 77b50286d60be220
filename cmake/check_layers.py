#!/usr/bin/env python3
"""Fails when a header of the engine includes one of a higher folder, or when engine or core include the game."""
import pathlib
import re
import sys

ENGINE_FOLDERS = ["base", "math", "system", "scene", "services", "assets", "physics", "graphics", "audio", "animation",
                  "ui", "templates", "display"]
MAY_INCLUDE = {"engine": {"engine"}, "core": {"engine", "core"}}

sources = pathlib.Path(__file__).resolve().parent.parent / "src"


def is_allowed(file, included):
    if included[0] not in MAY_INCLUDE[file[0]]:
        return False
    is_engine_header = file[0] == "engine" and file[-1].endswith(".h") and file[1] in ENGINE_FOLDERS
    return not is_engine_header or ENGINE_FOLDERS.index(included[1]) <= ENGINE_FOLDERS.index(file[1])


faults = []
for library in MAY_INCLUDE:
    for path in sorted((sources / library).rglob("*.[hc]*")):
        file = path.relative_to(sources)
        for included in re.findall(r'^#include "([^"]+)"', path.read_text(), re.MULTILINE):
            if not is_allowed(file.parts, included.split("/")):
                faults.append(f"src/{file} must not include {included}")
sys.exit("\n".join(faults) or None)
