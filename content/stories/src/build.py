#!/usr/bin/env python3
"""Makes the tables of the stories from their scripts: python3 build.py, or build.py --check to see whether they agree.

Words are written in traditional characters. Those of new lines are simplified by opencc; lines that stand keep what
languageCN says.
"""
import subprocess
import sys
from pathlib import Path

sys.dont_write_bytecode = True
from script import Script

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent.parent
TABLES = CONTENT / "tables"
# Who may speak: a picture of img_role, a name from the language tables, how large, and where a sign hangs if elsewhere.
PEOPLE = {name: dict(role=i, name=(50000 if i < 9 else 60000) + i) for i, name in enumerate(
    "螢 硝石 瀾生 潮音 茶婆 鷺 晨鐘 影娘 星籌 一豆 文鰩 落槌 阿渡 聽木 鐵鳶 丹頂".split(), 1)} | {
    "我": dict(name="#myname"), "夫人": dict(role=201, name=60221, size=0.78, sign="250~980"),
    "門房": dict(role=202, name=60222, size=0.95, sign="280~860"),
    "霧娘": dict(role=107, name=60207), "學徒": dict(role=111, name=70031, size=0.85), "師父": dict(role=101, name=70032),
    "影子": dict(role=203, name=70033), "門裡的聲音": dict(name=70041), "守門人": dict(name=70042),
    "老先生": dict(name=70043), "門裡的人": dict(name=70044)}
# Where the texts of all stories lie, and what the converter can't know of the mainland's words.
TEXTS = range(70500, 70700), range(71000, 73000)
MAINLAND = {"帐": "账", "擡": "抬", "牠": "它", "想像": "想象", "一只茶壶": "一把茶壶", "身分": "身份",
            "「": "“", "」": "”"}


class Output:
    """What is to be written, by file."""

    def __init__(self): self.files = {}

    def lines(self, file): return self.files.get(file, file.read_text(encoding="utf-8") if file.exists() else "").splitlines()

    def write(self, file, lines): self.files[file] = "".join(line + "\n" for line in lines)

    def changed(self): return [f for f, text in self.files.items() if not f.exists() or f.read_text(encoding="utf-8") != text]


def rows_of(table, rows, output):
    """The rows as they stand in a file, with the columns of the table's first line."""
    columns = output.lines(TABLES / f"{table}.csv")[0].split(",")
    for number, row in enumerate(rows, 1):
        cells = [str(number if column in ("Uid", "Id") else row.get(column, "")) for column in columns]
        if any("," in cell for cell in cells): sys.exit(f"{table}: a comma in {','.join(cells)}")
        yield ",".join(cells)


def number_of(table, name, output):
    """The Id under which a table names an asset; a new name gets a row."""
    file = TABLES / f"{table}.csv"
    lines = output.lines(file)
    rows = [line.split(",") for line in lines[4:]]
    for row in rows:
        if row[2] == name: return int(row[1])
    number = max((int(row[1]) for row in rows), default=0) + 1
    output.write(file, lines + [f"{number},{number},{name},,"])
    return number


def simplified(words):
    try:
        plain = subprocess.run(["opencc", "-c", "tw2sp"], input=words, capture_output=True, text=True, check=True).stdout
    except FileNotFoundError:
        sys.exit(f"opencc is needed for new words: {words}")
    for wrong, right in MAINLAND.items(): plain = plain.replace(wrong, right)
    return plain


def write_texts(texts, output):
    """Puts the texts of all stories into both language tables, in the place of those that were there."""
    files = {language: TABLES / f"language{language}.csv" for language in ("TW", "CN")}
    lines = {language: output.lines(file) for language, file in files.items()}
    old = {language: {int(row.split(",")[1]): row for row in lines[language][4:]} for language in files}
    for number, (name, words) in texts.items():
        if number in old["TW"] and number in old["CN"] and old["TW"][number].split(",")[5] == words: continue
        for language, text in ("TW", words), ("CN", simplified(words)):
            old[language][number] = f"{number},{number},{name},,,{text}"
    for language, file in files.items():
        stay = [row for number, row in sorted(old[language].items())
                if number in texts or not any(number in numbers for numbers in TEXTS)]
        output.write(file, lines[language][:4] + stay)


def main():
    output, texts, whole = Output(), {}, {}

    def text(number, name, words):
        texts[number] = name, words
        return number

    for file in sorted(HERE.glob("*.story")):
        section = int(file.stem)
        script = Script(section, PEOPLE, text, lambda table, name: number_of(table, name, output))
        for table, rows in script.read(file.read_text(encoding="utf-8")).items():
            output.write(CONTENT / f"stories/{table}{section}.csv", rows_of(table, rows, output))
            whole.setdefault(table, []).extend(rows)
    for table, rows in whole.items():
        output.write(TABLES / f"{table}.csv", output.lines(TABLES / f"{table}.csv")[:4] + list(rows_of(table, rows, output)))
    write_texts(texts, output)

    changed = output.changed()
    if sys.argv[1:] == ["--check"]:
        for file in changed: print(f"{file.relative_to(CONTENT.parent)} is not what the scripts in {HERE.relative_to(CONTENT.parent)} say")
        sys.exit(1 if changed else 0)
    for file in changed: file.write_text(output.files[file], encoding="utf-8")
    print(f"{len(changed)} files changed")


main()
