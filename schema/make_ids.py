#!/usr/bin/env python3
"""Makes core/ids.h, core/ids.cpp and core/ids/SUBJECT.h from the files SUBJECT.txt: make_ids.py SUBJECTS FOLDER

A file that didn't change keeps its time, so that a new member rebuilds only what includes its subject."""
import re
import sys
from pathlib import Path

# Precompiled, so it names the enumerations but not their members.
NAMES = """\
#pragma once
// Made from schema/ids. Their members are in core/ids/SUBJECT.h.
// In a class that has one of these: `using TimeType = ids::Timer_TimeType;`
#include "engine/base/Fields.h"

namespace ids {{
// Members of a set of bits combine; Has tells whether one of `flags` is in `set`.
template <class E> inline constexpr bool IsFlags = false;
template <class E> requires IsFlags<E> constexpr E operator|(E a, E b) {{ return E(int32_t(a) | int32_t(b)); }}
template <class E> requires IsFlags<E> constexpr E operator&(E a, E b) {{ return E(int32_t(a) & int32_t(b)); }}
template <class E> requires IsFlags<E> constexpr E operator~(E a) {{ return E(~int32_t(a)); }}
template <class E> requires IsFlags<E> constexpr E& operator|=(E& a, E b) {{ return a = a | b; }}
template <class E> requires IsFlags<E> constexpr E& operator&=(E& a, E b) {{ return a = a & b; }}
template <class E> requires IsFlags<E> constexpr bool Has(E set, E flags) {{ return (set & flags) != E{{}}; }}

{names}}} // namespace ids
using namespace ids;
"""

MEMBERS = """\
#pragma once
// Made from schema/ids/{subject}.txt.
#include "core/ids.h"

namespace ids {{
{enums}}} // namespace ids
"""

SOURCE = """\
// Made from schema/ids.
{includes}
namespace ids {{
{names}}} // namespace ids
"""


def read(path):
    """Yields (name, type, members, is a set of bits) of each enumeration."""
    for block in path.read_text().split("\n\n"):
        head = re.search(r"^enum ([\w:]+) : (\w+)$", block, re.MULTILINE)
        if head:
            members = re.findall(r"^  (\w+) = (-?\d+)$", block, re.MULTILINE)
            if len({value for _, value in members}) < len(members) and "  # repeats a value" not in block:
                sys.exit(f"{path}: two members of {head[1]} have the same value, and no comment says so")
            yield head[1].replace("::", "_"), head[2], members, "  # bit flags" in block


def name(name, base, _, is_flags):
    flags = f"template <> inline constexpr bool IsFlags<{name}> = true;\n" if is_flags else ""
    return f"enum class {name} : {base}_t;\nstd::span<const EnumName> NamesOf({name});\n{flags}\n"


def define(name, base, members, _):
    lines = "".join(f"    {member} = {value},\n" for member, value in members)
    return f"enum class {name} : {base}_t {{\n{lines}}};\n\n"


def list_names(name, members):
    rows = "".join(f'        {{"{member}", int32_t({name}::{member})}},\n' for member, _ in members)
    return (f"std::span<const EnumName> NamesOf({name})\n{{\n"
            f"    static constexpr EnumName names[] = {{\n{rows}    }};\n    return names;\n}}\n")


def write(path, text):
    if not path.exists() or path.read_text() != text:
        path.write_text(text)


def main(subjects, folder):
    subjects = {path.stem: list(read(path)) for path in sorted(Path(subjects).glob("[!.]*.txt"))}
    ids = [each for enums in subjects.values() for each in enums]
    folder = Path(folder)
    (folder / "ids").mkdir(parents=True, exist_ok=True)
    write(folder / "ids.h", NAMES.format(names="".join(name(*each) for each in ids)))
    for subject, enums in subjects.items():
        write(folder / f"ids/{subject}.h", MEMBERS.format(subject=subject, enums="".join(define(*each) for each in enums)))
    write(folder / "ids.cpp", SOURCE.format(includes="".join(f'#include "core/ids/{subject}.h"\n' for subject in subjects),
                                            names="".join(list_names(name, members) for name, _, members, _ in ids)))


main(*sys.argv[1:])
