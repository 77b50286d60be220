"""Reads lines such as "Ash Bolt 104 93" and writes them as the table "Who beats whom" of docs/content.md."""
import re
import sys

PAGE = "docs/content.md"
fighters = sys.argv[1:]
wins = {}
for line in sys.stdin:
    if match := re.fullmatch(r"(\w+) (\w+) (\d+) (\d+)\n", line):
        one, other, won, lost = match.groups()
        decided = int(won) + int(lost)
        if one not in fighters or not decided:
            sys.exit(f"no result: {line}")
        wins[one, other] = 100 * int(won) / decided
        wins[other, one] = 100 - wins[one, other]
    else:
        print(line, end="", file=sys.stderr)

rows = [["", *fighters], ["---"] + ["--:"] * len(fighters)]
for one in fighters:
    rows.append([one] + [f"{wins[one, other]:.0f} %" if (one, other) in wins else "" for other in fighters])
table = "".join(f"| {' | '.join(row)} |\n" for row in rows)
print(table)

with open(PAGE) as page:
    text = page.read()
changed, count = re.subn(r"(## Who beats whom\n\n(?:[^|\n][^\n]*\n|\n)*)(?:\|[^\n]*\n)+", lambda m: m[1] + table, text)
if not count:
    sys.exit(f"{PAGE} has no table below 'Who beats whom'")
with open(PAGE, "w") as page:
    page.write(changed)
