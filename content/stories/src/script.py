"""Reads a story's script and tells what the story player shows, line by line. README.md describes the script."""
import re

BACKS = {"fade": 3, "rise": 1, "drop": 6, "shake": 2}            # func_bg.effect
AIRS = {"motes": 1, "petals": 3, "still": 9}                     # func_bg.full_screen_effects
SIGNS = ["sweat", "anger", "wonder", "ask", "dots", "idea"]      # img_role_exp_special
NO_SIGN = 99
BETWEEN = 320                                                    # from one place to the next
HEAD = "190~800"                                                 # where a sign stands, from between the feet
PICTURES = {"cg": (3, "cg_image_id", "img_cg"), "puppet": (1, "type_kavro", "res_cg_kavro"), "film": (2, "type_anim", "res_cg_anim")}
LEFT, RIGHT, PORTRAIT = 1, 2, 3                                  # func_dialog_box.name_box_po
FADE_IN, FADE_OUT, TURN, SIGN, SHAKE, JUMP = 10, 11, 8, 5, 2, 4  # func_role.effect
MOST = 46                                                        # characters of a line that the box shows


class Script:
    def __init__(self, section, people, text, asset):
        self.section, self.people, self.text, self.asset = section, people, text, asset
        self.tables = {t: [] for t in ("dia_session", "func_bg", "func_cg", "func_dialog_box", "func_role")}
        self.lines, self.labels = [], {}         # what was told, and before which line a label stands
        self.stage, self.turned = {}, set()      # who stands where, and who looks to the left
        self.signed, self.backdrop = [], 0       # over whose head a sign hangs; the last picture
        self.todo = {}                           # what changes with the next line
        self.at = 0                              # the line of the script

    def fail(self, words): raise SystemExit(f"{self.section:02}.story:{self.at}: {words}")

    def read(self, script):
        """The rows of the section, by table."""
        for self.at, line in enumerate(map(str.strip, script.splitlines()), 1):
            if line: self.take(line)
        for at, line in enumerate(self.lines, 1):
            following = at + 1 if at < len(self.lines) else "end"
            options = line["options"]
            self.tables["dia_session"].append(dict(
                index=at, next_index=self.target(options[0][1] if options else line["next"] or following), section_id=self.section,
                role_or_cg=line["shows"], Options="&".join(words for words, _ in options),
                nexts="&".join(str(self.target(label) or -1) for _, label in options)))
        return self.tables

    def target(self, label):
        if isinstance(label, int): return label
        if label == "end": return 0
        if label not in self.labels: raise SystemExit(f"{self.section:02}.story: there is no #{label} to go to")
        return self.labels[label]

    def take(self, line):
        if line.startswith("= "): self.text(70500 + self.section, f"section_{self.section}", line[2:])
        elif re.fullmatch(r"#[a-z0-9_]+", line): self.labels[line[1:]] = len(self.lines) + 1
        elif line.startswith("=> "): self.lines[-1]["next"] = line[3:]
        elif line.startswith("* "):
            words, arrow, label = line[2:].rpartition(" -> ")
            if not arrow: self.fail("where does this choice lead? * WORDS -> LABEL")
            self.lines[-1]["options"].append((words, label))
        elif line[0] == "+": self.todo.setdefault("enter", []).append(line[1:].split())
        elif line[0] == "-": self.todo.setdefault("leave", []).append(line[1:])
        elif line[0] == "@": self.prepare(*line[1:].split())
        else: self.say(line)

    def prepare(self, word, *rest):
        if word == "clear": self.todo.setdefault("leave", []).extend(self.stage)
        elif word == "stage": self.todo["stage"] = True
        elif word in ("sound", "voice"): self.todo[word] = rest[0]
        elif word == "bg" or word in PICTURES:
            self.todo[word] = rest[0]
            for more in rest[1:]:
                key, _, value = more.partition("=")
                if value: self.todo[key] = value
                elif key in BACKS: self.todo["back"] = BACKS[key]
                elif key in AIRS: self.todo["air"] = AIRS[key]
                else: self.fail(f"what is {more}?")
            if word == "film": self.add("", [], "")     # a film is a line of its own
        else: self.fail(f"what is @{word}?")

    def say(self, line):
        said = re.match(r"([^：{「」。，]{0,6})((?:\{\w+\})*)：(.*)$", line)
        if said and (said[1] in self.people or not said[1]): self.add(said[1], re.findall(r"\w+", said[2]), said[3])
        elif said and (len(said[1]) < 3 or said[2]): self.fail(f"who is {said[1]}?")
        else: self.add("", [], line)

    def add(self, who, marks, words):
        """One line, with all that changes before it."""
        todo, self.todo = self.todo, {}
        at = len(self.lines) + 1
        here = dict(section_id=self.section, session_id=at)
        self.add_back(todo, here)
        for kind in todo.keys() & PICTURES.keys():
            effect, column, table = PICTURES[kind]
            self.tables["func_cg"].append(dict(here, effect_type=effect) | {column: self.asset(table, todo[kind])})
        is_hidden = bool(todo.keys() & PICTURES.keys())
        acts = self.add_roles(todo, here, who, marks, is_hidden)
        if is_hidden and acts: self.fail("nobody moves behind a picture")
        if words: self.add_words(todo, here, who, marks, words)
        self.lines.append(dict(next=None, options=[], shows=2 if is_hidden else 3 if "stage" in todo else 1 if acts else 0))

    def add_back(self, todo, here):
        """The backdrop's row also carries music, sounds and what is in the air; without its picture it would be blank."""
        if not todo.keys() & {"bg", "music", "sound", "air", "title"}: return
        if "bg" in todo: self.backdrop = self.asset("img_bg", todo["bg"])
        name = f"title_{self.section}_{here['session_id']}"
        self.tables["func_bg"].append(dict(
            here, bg_img_id=self.backdrop, music_id=self.asset("sod_bg_music", todo["music"]) if "music" in todo else 0,
            sound_id=self.asset("sod_bg_effect", todo["sound"]) if "sound" in todo else 0, full_screen_effects=todo.get("air", 0),
            effect=todo.get("back", 9 if "bg" in todo else 0),
            title=self.text(70600 + self.section, name, todo["title"]) if "title" in todo else ""))

    def add_roles(self, todo, here, who, marks, is_hidden):
        """Whoever enters, leaves, moves or shows a sign has one row, with all that he does."""
        acts = {name: [FADE_OUT] for name in todo.get("leave", [])}
        for name, place in todo.get("enter", []):
            self.stage[name] = float(place)
            acts.setdefault(name, []).append(FADE_IN)
            if (self.stage[name] > 4) != (name in self.turned):
                acts[name].insert(0, TURN)
                self.turned ^= {name}
        sign = next((mark for mark in marks if mark in SIGNS), None) if who in self.stage else None
        for name in [] if is_hidden else self.signed:
            if name in self.stage and not (name == who and sign): acts.setdefault(name, []).append(SIGN)
        if sign: acts.setdefault(who, []).append(SIGN)
        if who in self.stage:
            acts.setdefault(who, []).extend(code for mark, code in (("shake", SHAKE), ("jump", JUMP)) if mark in marks)
        acts = {name: codes for name, codes in acts.items() if codes}
        for name, codes in acts.items():
            place = round(self.stage[name])
            row = dict(here, photo_id=self.people[name]["role"], starting_point=place,
                       photo_size="{0}~{0}".format(self.people[name].get("size", 1)), effect="&".join(map(str, codes)),
                       next_anchor_private_position=f"{round((self.stage[name] - place) * BETWEEN)}~0", moving_time=0, alpha_value=1, alpha_changer_time=0.5)
            if SHAKE in codes: row |= dict(lift_value=14, right_value=14, lift_right_time=1)
            if JUMP in codes: row |= dict(up_value=40, down_value=0, up_down_time=1.2)
            if SIGN in codes:
                row |= dict(emoticon_id=SIGNS.index(sign) + 1 if name == who and sign else NO_SIGN, emoticon_position=self.people[name].get("sign", HEAD),
                            emoticon_scale="1~1")
            self.tables["func_role"].append(row)
        for name in todo.get("leave", []): del self.stage[name]
        if sign: self.signed = [who]
        elif not is_hidden: self.signed = []
        return acts

    def add_words(self, todo, here, who, marks, words):
        if len(words.replace("#n", "")) > MOST: self.fail(f"{len(words)} characters are too many")
        person, at = self.people.get(who, {}), here["session_id"]
        is_seen = who in self.stage
        if is_seen: plate = RIGHT if self.stage[who] > 4 else LEFT
        elif "role" in person: plate = PORTRAIT
        else: plate = 0 if not who else LEFT if person["name"] == "#myname" else RIGHT
        shakes = "shake" in marks
        self.tables["func_dialog_box"].append(dict(
            here, box_img_id=1, name_box_po=plate, speaker_id=person.get("role", 0), speaker_name=person.get("name", ""),
            avatar_id=person["role"] if plate == PORTRAIT else 0,
            conversation_content=self.text(71000 + self.section * 100 + at, f"story_{self.section}_{at}", words),
            content_size=3 if "big" in marks else 1, effect=2 if shakes and not is_seen else 0, amplitude_time=1 if shakes else 0,
            dubbing=self.asset("sod_dialog_dubbing", todo["voice"]) if "voice" in todo else 0))
