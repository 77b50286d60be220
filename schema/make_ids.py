#!/usr/bin/env python3
"""Makes core/ids.h and core/ids.cpp from enums.txt: make_ids.py ENUMS FOLDER"""
import re
import sys
from pathlib import Path

HEADER = """\
#pragma once
// Made from schema/enums.txt. In a class that has one of these: `using TimeType = ids::Timer_TimeType;`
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

{enums}}}
using namespace ids;
"""

SOURCE = """\
// Made from schema/enums.txt.
#include "core/ids.h"

namespace ids {{
{names}}}
"""


def read(path):
    """Yields (name, type, members, is a set of bits) of each enumeration."""
    for block in Path(path).read_text().split("\n\n"):
        head = re.search(r"^enum ([\w:]+) : (\w+)$", block, re.MULTILINE)
        if head:
            members = re.findall(r"^  (\w+) = (-?\d+)$", block, re.MULTILINE)
            yield head[1].replace("::", "_"), head[2], members, "  # bit flags" in block


def declare(name, base, members, is_flags):
    lines = "".join(f"    {member} = {value},\n" for member, value in members)
    flags = f"template <> inline constexpr bool IsFlags<{name}> = true;\n" if is_flags else ""
    return f"enum class {name} : {base}_t {{\n{lines}}};\nstd::span<const EnumName> NamesOf({name});\n{flags}\n"


def list_names(name, members):
    rows = "".join(f'        {{"{member}", int32_t({name}::{member})}},\n' for member, _ in members)
    return (f"std::span<const EnumName> NamesOf({name})\n{{\n"
            f"    static constexpr EnumName names[] = {{\n{rows}    }};\n    return names;\n}}\n")


def main(enums, folder):
    ids = list(read(enums))
    folder = Path(folder)
    folder.mkdir(parents=True, exist_ok=True)
    (folder / "ids.h").write_text(HEADER.format(enums="".join(declare(*each) for each in ids)))
    (folder / "ids.cpp").write_text(SOURCE.format(names="".join(list_names(name, members) for name, _, members, _ in ids)))


main(*sys.argv[1:])
