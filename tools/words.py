#!/usr/bin/env python3
"""Looks for texts in the code that players would see only in simplified Chinese. They have to go through `Translate`, which tips
and questions do by themselves, and to stand in the table languageCN."""
import re
import subprocess
import sys
from pathlib import Path

PROJECT = Path(__file__).resolve().parent.parent
# What translates, or is handed on to it a line later.
TRANSLATED = r"\b(Translate|ShowTip|ShowMessageBox|Ask|OP_CARD_PROMPT|show|note)\b"
# Developers read it, or nobody: log, failures, facts about the device, keys.
UNSAID = r"\b(Log::|LogAboutStored|throw|GameInfoCollecter|GameDataMonitor|Relay|describ|want|choose|constexpr)\b"
DEVELOPERS = ("client/console/", "client/replay/", "client/data/", "client/net/", "game/devtools/",
              "game/notices/AnnouncementWindow.cpp")


def texts(language):
    rows = (PROJECT / f"content/tables/language{language}.csv").read_text(encoding="utf-8").splitlines()[4:]
    return {row.split(",")[-1].replace("#n", "\\n") for row in rows}


known = texts("CN")
simplified = {sign for sign in set("".join(known)) - set("".join(texts("TW"))) if sign >= "一"}
faults = []
files = subprocess.run(["git", "ls-files", "client/*.cpp", "client/*.h", "game/*.cpp", "game/*.h"],
                       cwd=PROJECT, capture_output=True, text=True, check=True).stdout.split()
for file in files:
    if file.startswith(DEVELOPERS): continue
    source = re.sub(r"//.*", "", (PROJECT / file).read_text(encoding="utf-8"))
    for literal in re.finditer(r'"((?:[^"\\\n]|\\.)*)"', source):
        words, before = literal[1], re.split(r"[;{}]\s", source[: literal.start()])[-1]
        if not simplified & set(words) or re.search(UNSAID, before): continue
        place = f"{file}:{source.count(chr(10), 0, literal.start()) + 1}"
        if not re.search(TRANSLATED, before): faults.append(f'{place}: "{words}" is not translated')
        elif words not in known: faults.append(f'{place}: "{words}" is missing in languageCN')
if faults: sys.exit("\n".join(faults) + "\nWords: see above.")
