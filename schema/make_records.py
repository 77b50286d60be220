#!/usr/bin/env python3
"""Writes a header for each record of tables.txt: make_records.py [RECORD...]

Only for records that are new: the headers are edited by hand. Without names it writes those that have no header yet.
"""
import re
import sys
from pathlib import Path

SCHEMA = Path(__file__).parent
RECORDS = SCHEMA.parent / "src/data/tables/records"
PLAIN = {"int32": "int32_t", "int64": "int64_t", "bool": "bool", "float": "float", "string": "std::string"}
INITIAL = {"int32": " = 0", "int64": " = 0", "bool": " = false", "float": " = 0", "string": ""}
NAMES = """\
#pragma once
// The names of all table records: rows are held and handed on by pointer.

namespace TAV::Table::Protocol {{
{names}}}
using namespace TAV::Table::Protocol;
"""
WIDTH = 130
COMMENTS = 52


def read(path):
    """Yields (about, name, key, fields); a field is (number, name, type, comment)."""
    for block in path.read_text().split("\n\n")[1:]:
        about, name, key = re.match(r"# (.*)\nrecord (\w+)(?: by (\w+))?", block).groups()
        yield about, name, key, re.findall(r"^  (\d+) (\w+) ([\w:]+)(?:  # (.*))?$", block, re.MULTILINE)


def declare(fields):
    """One line for each member: types and comments stand in columns."""
    types = [PLAIN.get(type, type.replace("::", "_")) for _, _, type, _ in fields]
    widest = max(len(type) for type in types)
    lines = [f"    {type:{widest}} {name}{INITIAL.get(base, '{}')};" for type, (_, name, base, _) in zip(types, fields)]
    comments = [comment for *_, comment in fields]
    column = max([COMMENTS] + [-(-(len(line) + 1) // 4) * 4 for line, comment in zip(lines, comments) if comment])
    return [f"{line:{column}}// {comment}" if comment else line for line, comment in zip(lines, comments)]


def list_fields(name, fields):
    lines = [f"    FIELDS({name},"]
    for number, member, *_ in fields:
        entry = f" ({number}, {member}),"
        if len(lines[-1] + entry) > WIDTH:
            lines.append(" " * 10)
        lines[-1] += entry
    return "\n".join(lines)[:-1] + ")"


def header(about, name, key, fields):
    include = "engine/Fields.h" if all(type in PLAIN for _, _, type, _ in fields) else "core/ids.h"
    members = "\n".join(declare(fields))
    index = f"\n    int32_t index() const {{ return {key}; }}\n" if key else ""
    return (f'#pragma once\n#include "{include}"\n\nnamespace TAV::Table::Protocol {{\n// {about}\nstruct {name} {{\n'
            f"{members}\n{index}\n{list_fields(name, fields)}\n}};\n}}\n")


def main(wanted):
    RECORDS.mkdir(parents=True, exist_ok=True)
    records = list(read(SCHEMA / "tables.txt"))
    names = "".join(f"struct {name};\n" for _, name, _, _ in records)
    (RECORDS.parent / "Fwd.h").write_text(NAMES.format(names=names))
    for record in records:
        path = RECORDS / f"{record[1]}.h"
        if record[1] in wanted or not wanted and not path.exists():
            path.write_text(header(*record))


main(sys.argv[1:])
