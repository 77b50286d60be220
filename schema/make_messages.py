#!/usr/bin/env python3
"""Writes the headers of web messages from web.txt: make_messages.py [FILE...]

Only for families that are new: the headers are edited by hand. Without names it writes those that have no header yet.
"""
import re
import sys
from itertools import groupby
from pathlib import Path

SCHEMA = Path(__file__).parent
MESSAGES = SCHEMA.parent / "src/net/web/messages"
PLAIN = {"int32": "int32_t", "int64": "int64_t", "bool": "bool", "float": "float", "decimal": "core::Decimal",
         "string": "std::string", "bytes": "std::string"}
INITIAL = {"int32": " = 0", "int64": " = 0", "bool": " = false", "float": " = 0"}
BASES = {"request": "WEBRequestBase", "reply": "WEBResponseBase"}
WIDTH = 130
COMMENTS = 52


class Message:
    """A class with its members (number, name, type, comment) and the classes inside it."""

    def __init__(self, kind, name, lines):
        self.kind, self.name = kind, name
        self.members = re.findall(r"^  (?:(\d+) )?(\w+) ([\w:<>]+\??)(?:  # (.*))?$", "\n".join(lines), re.MULTILINE)
        self.inner = []

    @property
    def short(self):
        return self.name.split("::")[-1]

    @property
    def space(self):
        return self.name.rpartition("::")[0]

    def used(self):
        """The classes that must be known before this one."""
        own = {re.sub(r"^list<|>$|\?$", "", type) for _, _, type, _ in self.members} - PLAIN.keys()
        return own.union(*(message.used() for message in self.inner)) - {message.name for message in self.inner}


class Block:
    """What belongs to one call, or one record."""

    def __init__(self, about, messages):
        self.about, self.messages = about, messages

    @property
    def names(self):
        return {each.name for message in self.messages for each in [message] + message.inner}

    def used(self):
        return set().union(*(message.used() for message in self.messages)) - self.names


def read(path):
    """The blocks of each file. A class whose name begins with that of another stands inside it."""
    files, known = {}, {}
    for text in path.read_text().split("\n\n")[1:]:
        if text.startswith("file "):
            blocks = files[text[5:].strip()] = []
            continue
        about = re.match(r"# (.*)\n", text)
        messages = []
        for part in re.split(r"\n(?=request|reply|record)", text[about.end():] if about else text):
            kind, name = part.split("\n")[0].split()
            message = known[name] = Message(kind, name, part.split("\n")[1:])
            (known[message.space].inner if message.space in known else messages).append(message)
        if messages:
            blocks.append(Block(about and about[1], messages))
    return files


def in_order(things, used, names):
    """Each after those that it uses, else as they stand."""
    done = []

    def add(thing):
        if thing in done:
            return
        for other in things:
            if other is not thing and used(thing) & names(other):
                add(other)
        done.append(thing)

    for thing in things:
        add(thing)
    return done


def spell(type, message):
    """A type as it reads inside the message: as short as no member hides it."""
    if inner := re.match(r"list<(.*)>$", type):
        return f"std::vector<{spell(inner[1], message)}>"
    if type.endswith("?"):
        return f"std::optional<{spell(type[:-1], message)}>"
    if type in PLAIN:
        return PLAIN[type]
    space, _, short = type.rpartition("::")
    hidden = short in {name for _, name, _, _ in message.members}
    if space and space in message.space:
        return f"{space.split('::')[-1]}::{short}" if hidden else short
    return f"::{type}" if hidden and not space else type.replace("TAV::Vyr::Api::Protocol::", "api::")     # see CommonRecords.h


def declare(message, indent):
    """Neighbours of one plain type share a line."""
    lines = []
    for (type, comment), group in groupby(message.members, lambda member: (member[2], member[3])):
        entries = [name + INITIAL.get(type, "") for _, name, _, _ in group]
        start = f"{indent}{spell(type, message)} "
        line = start + entries[0]
        for entry in entries[1:]:
            if type in PLAIN and len(f"{line}, {entry}; // {comment}") <= WIDTH:
                line += f", {entry}"
            else:
                lines.append((line + ";", comment))
                line = start + entry
        lines.append((line + ";", comment))
    column = max([COMMENTS] + [-(-(len(line) + 1) // 4) * 4 for line, comment in lines if comment])
    return [f"{line:{column}}// {comment}" if comment else line for line, comment in lines]


def list_fields(message, indent):
    base = BASES.get(message.kind)
    lines = [f"{indent}FIELDS_OF({message.short}, {base}," if base else f"{indent}FIELDS({message.short},"]
    for number, name, *_ in message.members:
        entry = f" ({number}, {name})," if number else f" {name},"
        if len(lines[-1] + entry) > WIDTH:
            lines.append(indent + " " * (9 if base else 6))
        lines[-1] += entry
    lines[-1] = lines[-1][:-1] + ")"
    return lines


def define(message, indent=""):
    base = f" : WEBAPI::{BASES[message.kind]}" if message.kind in BASES else ""
    inside = indent + "    "
    lines = []
    for inner in in_order(message.inner, Message.used, lambda inner: {inner.name}):
        lines += define(inner, inside) + [""]
    if message.members:
        lines += declare(message, inside)
    if message.members or base:
        lines += list_fields(message, inside)
    while lines and not lines[-1]:
        lines.pop()
    return [f"{indent}struct {message.short}{base} {{"] + lines + [f"{indent}}};"]


def header(blocks, homes, name):
    messages = [message for block in blocks for message in block.messages]
    files = {homes[type] for message in messages for type in message.used()}
    files |= {"MessageBase" for message in messages if message.kind in BASES}
    includes = [f"net/web/messages/{file}.h" for file in sorted(files - {name})] or ["core/math/Decimal.h", "engine/Fields.h"]
    lines = ["#pragma once"] + [f'#include "{include}"' for include in includes] + [""]
    classes = []
    for block in in_order(blocks, Block.used, lambda block: block.names):
        for message in block.messages:
            about = [f"// {block.about}"] if block.about and message is block.messages[0] else []
            end = [""] if message is block.messages[-1] else []
            classes.append((message.space, about + define(message) + end))
    for space, group in groupby(classes, lambda each: each[0]):
        inside = [line for _, text in group for line in text]
        lines += [f"namespace {space} {{"] + inside[:-1 if not inside[-1] else None] + ["}", ""] if space else inside
    return "\n".join(lines)


def main(wanted):
    MESSAGES.mkdir(parents=True, exist_ok=True)
    files = read(SCHEMA / "web.txt")
    homes = {name: file for file, blocks in files.items() for block in blocks for name in block.names}
    for name, blocks in files.items():
        path = MESSAGES / f"{name}.h"
        if name in wanted or not wanted and not path.exists():
            path.write_text(header(blocks, homes, name))


main(sys.argv[1:])
