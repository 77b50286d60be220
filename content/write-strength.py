"""Reads lines such as "tapper 300 41 2 57": of 100 rounds against opponents for that rating, a player of that kind has
won 41, drawn 2 and lost 57. Plays the matches of 100 such players by these chances, and writes the table "How strong
the opponents are" of docs/content.md."""
import random
import re
import sys

PAGE = "docs/content.md"
PLAYERS = 100
MATCHES = 200

# What the rating gains and loses, as in servers/game/.
WIN = 30
LOSS = -20

KINDS = {"tapper": 'walks in and taps "Attack"', "planner": "plays by the plans"}


def chances_at(measured, rating):
    """Returns the chances to win and to draw a round, between the two nearest ratings that were measured."""
    ratings = sorted(measured)
    below = max(r for r in ratings if r <= rating)
    above = min((r for r in ratings if r > rating), default=below)
    share = (rating - below) / (above - below) if above > below else 0
    return [a + share * (b - a) for a, b in zip(measured[below], measured[above])]


def play_match(dice, win, draw):
    """Returns 1, 0 or -1. Both sides win a drawn round, and two wins decide. After two draws one more round follows."""
    own = other = 0
    had_extra_round = False
    while True:
        chance = dice.random()
        own += chance < win + draw
        other += chance >= win
        if max(own, other) >= 2:
            if own != other or had_extra_round:
                return (own > other) - (own < other)
            had_extra_round = True


def play_career(dice, measured):
    """Returns the results of a new player's matches, and the rating after each."""
    rating = 0
    results, ratings = [], []
    for _ in range(MATCHES):
        result = play_match(dice, *chances_at(measured, rating))
        rating = max(rating + {1: WIN, 0: 0, -1: LOSS}[result], 0)
        results.append(result)
        ratings.append(rating)
    return results, ratings


def mean(numbers):
    numbers = list(numbers)
    return sum(numbers) / len(numbers)


measured = {kind: {} for kind in KINDS}
for line in sys.stdin:
    if match := re.fullmatch(r"(\w+) (\d+) (\d+) (\d+) (\d+)\n", line):
        kind, rating, *counts = match.groups()
        won, drawn, lost = map(int, counts)
        played = won + drawn + lost
        measured[kind][int(rating)] = (won / played, drawn / played)
    else:
        print(line, end="", file=sys.stderr)

rows = [["Who", "Wins of the first 10", "Wins of matches 101 to 200", "Rating after 10, 100, 200"], ["---"] + ["--:"] * 3]
for kind, name in KINDS.items():
    for rating, (win, draw) in sorted(measured[kind].items()):
        print(f"{kind:8} {rating:5}  wins {100 * win:3.0f} %, draws {100 * draw:2.0f} % of the rounds", file=sys.stderr)
    dice = random.Random(1)
    careers = [play_career(dice, measured[kind]) for _ in range(PLAYERS)]
    first = mean(results[:10].count(1) for results, _ in careers)
    later = mean(results[100:].count(1) for results, _ in careers)
    ratings = [f"{mean(ratings[count - 1] for _, ratings in careers):.0f}" for count in (10, 100, 200)]
    rows.append([name, f"{first:.1f}", f"{later:.0f} %", ", ".join(ratings)])
table = "".join(f"| {' | '.join(row)} |\n" for row in rows)
print(table)

with open(PAGE) as page:
    text = page.read()
changed, count = re.subn(
    r"(## How strong the opponents are\n\n(?:[^|\n][^\n]*\n|\n)*)(?:\|[^\n]*\n)+", lambda m: m[1] + table, text
)
if not count:
    sys.exit(f"{PAGE} has no table below 'How strong the opponents are'")
with open(PAGE, "w") as page:
    page.write(changed)
