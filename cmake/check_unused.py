#!/usr/bin/env python3
"""Fails when a function stands on the wrong side of the words "Nothing calls these yet" or "Only tests call these": below
them although the client needs it, or above them although it doesn't. Builds the client, and looks at what the linker has
kept of it.

    cmake/check_unused.py [PRESET]

The preset is `quick` or `sanitize`, the first if none is named. An optimised program doesn't tell, because many functions
vanish in their callers.

All overloads of a name count as one function, also those of another class with the same name. Operators, functions outside
of classes and those that a header defines aren't looked at."""
import collections
import dataclasses
import os
import pathlib
import re
import subprocess
import sys

WORDS = re.compile(r"// (?:--- )?(?:Nothing calls these yet|Only tests call these)\b")
OWN_WORDS = re.compile(r"[Nn]othing calls|[Oo]nly tests call")
DEFINITION = re.compile(r"(?!\s|using )(?:(?:<.*?>|[^()=;<])*[\s&*])?((?:\w+::)+~?\w+)\(")
CLASS = re.compile(r"(?:template <.*> )?(?:class|struct) (?:\w+\(.*?\) )?(\w+)[^;]*$")
DECLARATION = re.compile(r"(?!using |friend |return )(?:<.*?>|[^()=<])*?(?<!\w)(~?\w+)\(")

Function = collections.namedtuple("Function", "place class_name name is_below")


class Program:
    """Tells which functions the linker has kept."""

    def __init__(self, file):
        listing = subprocess.run(["nm", "--demangle", "--defined-only", file], check=True, capture_output=True, text=True)
        self.names = set()
        self.classes_with_virtual_functions = set()
        for symbol in re.findall(r"^\w+ [TtWVd] (.+)", listing.stdout, re.MULTILINE):
            # Without the arguments of templates and functions.
            while symbol != (shorter := re.sub(r"<[^<>]*>|\([^()]*\)|\[[^[\]]*\]", "", symbol)):
                symbol = shorter
            name = symbol.removesuffix(" const").split(" ")[-1].split("::")
            if symbol.startswith("vtable for "):
                self.classes_with_virtual_functions.add(name[-1])
            else:
                self.names.add("::".join(name[-2:]))

    def needs(self, function):
        return f"{function.class_name}::{function.name}" in self.names

    def makes(self, class_name):
        """The address sanitizer keeps the virtual functions of all classes, also of those that are never made."""
        return class_name not in self.classes_with_virtual_functions or f"{class_name}::{class_name}" in self.names


def definitions(path, lines):
    is_below = False
    for number, line in enumerate(lines, 1):
        if line.startswith(("// --- ", "} // namespace ")):  # an unnamed namespace stands within a part
            is_below = bool(WORDS.match(line))
        elif (found := DEFINITION.match(line)) and not line.endswith(";"):
            yield Function(f"{path}:{number}", *found[1].split("::")[-2:], is_below)


@dataclasses.dataclass
class Scope:
    """A class in a header, and what holds at the present line."""

    name: str
    indentation: int
    is_public: bool
    is_below: bool = False


def declarations(path, lines):
    """Yields the public functions of classes. A function's own comment may have the words too."""
    scopes = []
    comment = ""
    for number, line in enumerate(lines, 1):
        text = line.strip()
        indentation = len(line) - len(line.lstrip())
        scope = scopes[-1] if scopes else None
        if text.startswith("//"):
            comment += text[2:]
            if scope and (text.startswith("// --- ") or WORDS.match(text)):
                scope.is_below = bool(WORDS.match(text))
            continue
        if found := CLASS.match(text):
            scopes.append(Scope(found[1], indentation, is_public="struct " in text))
        elif scope and indentation == scope.indentation and text.startswith("}"):
            scopes.pop()
        elif scope and text in ("public:", "protected:", "private:"):
            scope.is_public = text == "public:"
            scope.is_below = False
        elif scope and scope.is_public and indentation == scope.indentation + 4:
            if found := DECLARATION.match(text):
                is_below = scope.is_below or bool(OWN_WORDS.search(comment))
                yield Function(f"{path}:{number}", scope.name, found[1], is_below)
        comment = ""


def functions(pattern, reader):
    for path in sorted(pathlib.Path("src").rglob(pattern)):
        if path.parts[1] != "unused":
            yield from reader(path, path.read_text().split("\n"))


os.chdir(pathlib.Path(__file__).resolve().parent.parent)
preset = sys.argv[1] if len(sys.argv) > 1 else "quick"
subprocess.run(["bash", "-euo", "pipefail", "-c", 'source cmake/prepare.sh; build "$0" client', preset], check=True)
program = Program(f"build/{preset}/client")

defined = list(functions("*.cpp", definitions))
declared = list(functions("*.h", declarations))

# Where nothing of a class is needed, the comment above the class says so.
used_classes = {function.class_name for function in declared if program.needs(function)}
names = {(function.class_name, function.name) for function in defined}
declared = [function for function in declared
            if function.class_name in used_classes and (function.class_name, function.name) in names]

faults = []
for function in defined + declared:
    name = f"{function.place} {function.class_name}::{function.name}"
    if not function.is_below and not program.needs(function):
        faults.append(f"{name} stands above the words, but the client doesn't need it")
    elif function.is_below and program.needs(function) and program.makes(function.class_name):
        faults.append(f"{name} stands below the words, but the client needs it")
sys.exit("\n".join(faults) or None)
