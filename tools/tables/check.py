#!/usr/bin/env python3
"""Looks for mistakes in the config tables: cells of the wrong kind, ids and names that lead nowhere, words that say other
numbers than the rules. Needs a build, which lists the names."""
import json
import re
import sys
from pathlib import Path

PROJECT = Path(__file__).resolve().parent.parent.parent
TABLES, STORIES, PRACTICE = PROJECT / "content/tables", PROJECT / "content/stories", PROJECT / "practice/data"
FIRST = ["int Uid", "int Id", "string E_name", "string C_name", "string Desc"]
RANGES = {"int": (-2**31, 2**31), "uint": (0, 2**32), "long": (-2**63, 2**63)}
# What code names itself, and no table: the jump to the level map, "no sound", the player's name.
KNOWN = {"client_window": {"1"}, "audio": {"1"}, "text": {"#myname"}}
# Where the ids in the practice server's lists lead.
MEMBERS = {"currency": "client_currency", "item": "item", "hero": "character", "heroes": "character", "enemy": "enemyarmy"}
faults = []


def fault(*words): faults.append(" ".join(map(str, words)))


def schema():
    """The columns of each table, each with its kind."""
    tables = {}
    for line in (PROJECT / "client/tables/tables.schema").read_text().splitlines():
        if not line or line[0] == "#": continue
        name, columns = line.split(":", 1)
        own = (group.split() for group in columns.split(",") if group.strip())
        tables[name.split("(")[0]] = [c.split() for c in FIRST] + [(kind, column) for kind, *names in own for column in names]
    return tables


def fits(kind, cell):
    if kind.startswith("List~"): return cell == "" or all(element and fits(kind[5:], element) for element in cell.split("&"))
    if kind == "string" or cell == "": return True
    if kind == "bool": return cell in ("True", "False")
    if kind == "float": return re.fullmatch(r"-?\d+(\.\d{1,5})?", cell) is not None
    if kind[:3] == "Vec": return len(cell.split("~")) == int(kind[3]) and all(part and fits("float", part) for part in cell.split("~"))
    return re.fullmatch(r"-?\d+", cell) is not None and RANGES[kind][0] <= int(cell) < RANGES[kind][1]


def read(file, columns, header=4):
    """The rows of a file, each with its place under the name "at"."""
    lines = file.read_text(encoding="utf-8").split("\n")
    if header:
        if lines[0] != ",".join(c for _, c in columns): fault(file.name, "has other columns than tables.schema")
        if lines[2] != ",".join(kind for kind, _ in columns): fault(file.name, "has other types than tables.schema")
    if lines.pop() != "" or "" in lines or "\r" in lines[0]: fault(file.name, "has an empty line, none at its end, or carriage returns")
    for number, line in enumerate(lines[header:], header + 1):
        if line.startswith(",") or not line: continue
        at, cells = f"{file.name}:{number}", line.split(",")
        if len(cells) != len(columns):
            fault(at, f"{len(cells)} cells instead of {len(columns)}: an ASCII comma in a text?")
            continue
        for (kind, column), cell in zip(columns, cells):
            if not fits(kind, cell): fault(at, f'{column} is no {kind}: "{cell}"')
        yield {column: cell for (_, column), cell in zip(columns, cells)} | {"at": at}


def read_all():
    columns, tables = schema(), {}
    for file in sorted(TABLES.glob("*.csv")):
        if file.stem not in columns:
            fault(file.name, "is not in tables.schema")
            continue
        tables[file.stem] = rows = list(read(file, columns[file.stem]))
        ids = set()
        for row in rows:
            if row["Id"] in ids: fault(row["at"], "has the Id of another row")
            ids.add(row["Id"])
    return columns, tables


def elements(cell): return [element for element in re.split(r"[&|]", cell) if element not in ("", "0", "-1")]


def references(columns):
    """Table, column, the column that decides and where its values lead; that one is None where all lead to one target."""
    for line in (PROJECT / "tools/tables/references.txt").read_text().splitlines():
        if not line or line[0] == "#": continue
        fields, target = line.split(" > ")
        fields, _, kind = fields.partition(" by ")
        first, *more = fields.split()
        table, first = first.split(".")
        for column in [first, *(name[1:] for name in more), *filter(None, [kind])]:
            if column not in (c for _, c in columns[table]): sys.exit(f"references.txt: {table} has no column {column}")
        for column in [first, *(name[1:] for name in more)]:
            yield table, column, kind, dict(t.split() for t in target.split(", ")) if kind else target


def numbers_of(words): return set(re.findall(r"(\d+)%", words))


def check_skills(tables, texts):
    """The percentages in a skill's words are those of its rules."""
    for row in tables["skillconfig"]:
        amounts = {part.split("~")[1] for part in row["effectIds"].split("&")}
        for language, words in texts.items():
            wrong = numbers_of(words.get(row["skilldesclangid"], "")) - amounts
            if wrong: fault(row["at"], f"text {row['skilldesclangid']} of {language} says {', '.join(sorted(wrong))}%, the rules {row['effectIds']}")


def check_practice(value, at, lead):
    """Every id in a list of the practice server, wherever it stands."""
    if isinstance(value, list):
        for element in value: check_practice(element, at, lead)
    if not isinstance(value, dict): return
    for name, inside in value.items():
        if name not in MEMBERS or isinstance(inside, dict) and not all(key.isdigit() for key in inside): check_practice(inside, at, lead)
        else:
            for number in inside if isinstance(inside, (dict, list)) else [inside]: lead(at, name, MEMBERS[name], str(number))


def main():
    columns, tables = read_all()
    names = {name.lower(): (path, files) for name, path, files in (
        line.split("\t") for line in (PROJECT / "build/content/ResourcesManifest.txt").read_text().splitlines()[1:])}
    practice = {file.stem: json.loads(file.read_text(encoding="utf-8")) for file in PRACTICE.glob("*.json")}
    texts = {language: {row["Id"]: row["text"] for row in tables[language]} for language in ("languageTW", "languageCN")}
    targets = {name: {row["Id"] for row in rows} for name, rows in tables.items()} | {
        "text": texts["languageTW"].keys() & texts["languageCN"].keys(), "reward": practice["rewards"].keys(),
        "level": practice["lineups"]["levels"].keys(), "floor": practice["lineups"]["tower"].keys(),
        "clip": json.loads((PROJECT / "content/art/heroes/clips.json").read_text())["clips"].keys()}

    def lead(at, column, target, value):
        if target == "name" and value.lower() in names or value in targets.get(target, ()) or value in KNOWN.get(target, ()): return
        fault(at, f"{column}: {target} has no {value}")

    for table, column, kind, target in references(columns):
        for row in tables.get(table, []):
            for value in elements(row[column]):
                if not kind: lead(row["at"], column, target, value)
                elif row[kind] in target: lead(row["at"], column, target[row[kind]], value)
                else: fault(row["at"], f"{kind} is {row[kind]}, which leads nowhere")
    for row in tables["client_atlas"]:
        path, _ = names.get(row["icon_name"].lower(), ("", ""))
        if path and path != row["atlas_path"]: fault(row["at"], f"{row['icon_name']} lies in {path}, not in {row['atlas_path']}")
    for file, lists in practice.items(): check_practice(lists, f"practice/data/{file}.json", lead)
    check_skills(tables, texts)

    print("\n".join(faults + [f"{len(tables)} tables, {sum(map(len, tables.values()))} rows, {len(faults)} faults"]))
    sys.exit(1 if faults else 0)


main()
