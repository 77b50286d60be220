#!/usr/bin/env python3
"""Sorts the tags in the files of content/texts, within each part of a file. With --check it only names the first tag
of each part that stands in the wrong place, and fails if there is any."""
import pathlib
import re
import sys

PARTS = re.compile(r'^(  "\w+": \{\n)(.*?)(?=^  \})', re.MULTILINE | re.DOTALL)


def sort_lines(lines):
    return sorted((line.removesuffix(",") for line in lines), key=lambda line: line.split('"')[1])


def sort_part(part):
    return part[1] + ",\n".join(sort_lines(part[2].splitlines())) + "\n"


faults = []
for path in sorted((pathlib.Path(__file__).resolve().parent.parent / "content/texts").glob("[!.]*.json")):
    text = path.read_text()
    if "--check" not in sys.argv:
        path.write_text(PARTS.sub(sort_part, text))
        continue
    for part in PARTS.finditer(text):
        lines = part[2].splitlines()
        wrong = [line for line, right in zip(lines, sort_lines(lines)) if line.removesuffix(",") != right]
        faults += [f"content/texts/{path.name}: not in sorted order: {line.strip()}" for line in wrong[:1]]
sys.exit("\n".join(faults) or None)
