#!/usr/bin/env python3
"""Looks in the pages and comments for names between backticks that nothing in the project has any more. Words in capitals,
such as NAME, stand for anything."""
import re
import subprocess
import sys
from pathlib import Path

PROJECT = Path(__file__).resolve().parent.parent
COMMENT = r"(?<!:)//.*"
# Examples in quotes, colours, options of the build, the environment, functions of OpenGL.
NO_NAMES = r'"[^"]*"|#[0-9A-F]+|-D\w+|GAME_\w+|gl[A-Z]\w+'

files = subprocess.run(["git", "ls-files"], cwd=PROJECT, capture_output=True, text=True, check=True).stdout.splitlines()
texts = {}
for file in files:
    try: texts[file] = (PROJECT / file).read_text(encoding="utf-8")
    except (UnicodeDecodeError, FileNotFoundError, IsADirectoryError): continue

sources = {file: text for file, text in texts.items() if file.endswith((".h", ".cpp", ".inl"))}
pages = {file: text for file, text in texts.items() if file.endswith(".md")}
known = "\n".join(files + [re.sub(COMMENT, "", text) if file in sources else text
                           for file, text in texts.items() if file not in pages and not file.endswith(".svg")])


def said(file, text):
    """The words between backticks, each with its line."""
    for number, line in enumerate(re.sub(r"```.*?```", lambda code: "\n" * code[0].count("\n"), text, flags=re.S).splitlines(), 1):
        if file in sources: line = "".join(re.findall(COMMENT, line))
        for quoted in re.findall(r"`([^`]+)`", line):
            for name in re.findall(r"\w*[a-z]\w*", re.sub(NO_NAMES, "", quoted)): yield number, name


faults = [f"{file}:{line}: nothing is called {name}"
          for file, text in {**pages, **sources}.items() for line, name in said(file, text)
          if re.search(r"[A-Z_]", name) and any(part not in known for part in re.split("[A-Z]{5,}", name))]
if faults: sys.exit("\n".join(faults) + "\nPages: see above.")
