#!/usr/bin/env python3
"""Makes ../DrawCardOne.mp4 and ../DrawCardTen.mp4: stars leave the bottle, meet before the moon of story_sea.svg and
open the sky. Needs numpy and ffmpeg."""
import subprocess
from pathlib import Path
import numpy as np

HERE = Path(__file__).resolve().parent
WIDTH, HEIGHT, RATE, SECONDS = 1280, 720, 24, 3
BOTTLE, SKY = np.array([640, 390]), np.array([640, 250]) # where stars come from, and where they meet
MEET = 1.25                                              # seconds
GOLD, PALE, NIGHT = (np.array(color, np.float32) for color in ([255, 198, 90], [255, 244, 220], [11, 9, 32]))
RAW = ["-f", "rawvideo", "-pix_fmt", "rgb24"]


def run(*command, **more): return subprocess.run(command, check=True, stdout=subprocess.PIPE, **more).stdout


def smooth(part):
    part = np.clip(part, 0, 1)
    return part * part * (3 - 2 * part)


drawn = run("rsvg-convert", "--unlimited", "-z", str(HEIGHT / 1080), HERE.parent.parent / "art/scenes/still/story_sea.svg")
pixels = run("ffmpeg", "-loglevel", "error", "-i", "-", "-vf", f"crop={WIDTH}:{HEIGHT}", *RAW, "-", input=drawn)
still = np.frombuffer(pixels, np.uint8).reshape(HEIGHT, WIDTH, 3).astype(np.float32)
x, y = np.arange(WIDTH, dtype=np.float32)[None, :], np.arange(HEIGHT, dtype=np.float32)[:, None]
far = np.hypot(x - SKY[0], (y - SKY[1]) * 1.15)
angle = np.arctan2(y - SKY[1], x - SKY[0])

veil = np.interp(np.hypot(x / WIDTH - 0.5, y / HEIGHT - 0.5) / 0.72, [0, 0.55, 1], [0.62, 0.74, 0.88]).astype(np.float32)[..., None]


def light(picture, amount, color): picture += np.clip(amount, 0, 1)[..., None] * (color - picture * 0.35)


def glow(picture, place, size, strength, color=GOLD):
    """Only where it can be seen."""
    left, right = (int(np.clip(place[0] + side * size * 3, 0, WIDTH)) for side in (-1, 1))
    top, bottom = (int(np.clip(place[1] + side * size * 3, 0, HEIGHT)) for side in (-1, 1))
    if right <= left or bottom <= top: return
    away = ((x[:, left:right] - place[0]) ** 2 + (y[top:bottom] - place[1]) ** 2) / size ** 2
    light(picture[top:bottom, left:right], strength * np.exp(-away), color)


def way(star, count, part):
    """Out to its own side, and in again to the others."""
    side = 0 if count == 1 else (star / (count - 1) - 0.5) * 2
    out = np.array([side * 560, -190 + 130 * side * side])
    return BOTTLE + (SKY - BOTTLE) * part + out * np.sin(part * np.pi) * (1 if count > 1 else 0.3)


def film(name, count):
    dice = np.random.default_rng(count)
    sparks = [(dice.uniform(0, 2 * np.pi), dice.uniform(120, 620), dice.uniform(1.5, 4), dice.uniform(0.5, 1)) for _ in range(30 + 9 * count)]
    rays = 9 if count == 1 else 14
    out = subprocess.Popen(["ffmpeg", "-y", "-loglevel", "error", *RAW, "-s", f"{WIDTH}x{HEIGHT}", "-r", str(RATE), "-i", "-",
                            "-c:v", "libx264", "-crf", "24", "-preset", "slow", "-pix_fmt", "yuv420p", "-movflags", "+faststart",
                            HERE.parent / f"{name}.mp4"], stdin=subprocess.PIPE)
    for frame in range(RATE * SECONDS):
        time = frame / RATE
        after = time - MEET
        dark = veil * (1 - smooth(time / 0.6)) # as ShowCardWindow is before
        picture = still * (1 - dark) + NIGHT * dark
        glow(picture, BOTTLE, 150 + 60 * time, 0.5 * smooth(time / 0.3) * (1 - smooth((time - 0.5) / 0.6)), PALE)
        for star in range(count):
            start = 0.1 + 0.035 * (star if count > 1 else 0)
            part = smooth((time - start) / (MEET - start))
            if part <= 0 or after > 0: continue
            for step in range(14): # with what it leaves behind
                past = part - step * 0.018
                if past > 0: glow(picture, way(star, count, past), 15 - step * 0.8, 0.85 - step * 0.055, PALE if step < 3 else GOLD)
            glow(picture, way(star, count, part), 46, 0.5)
        if after > 0:
            calm = smooth(after / 1.4)
            beam = (0.5 + 0.5 * np.cos(angle * rays + time * 0.5)) ** 3 + 0.5 * (0.5 + 0.5 * np.cos(angle * (rays - 4) - time * 0.35)) ** 4
            light(picture, beam * np.exp(-far / (520 + 260 * min(after, 1))) * (0.85 - 0.5 * calm) * smooth(after / 0.12), GOLD)
            light(picture, np.exp(-((far - after * 900) / (26 + 60 * after)) ** 2) * (0.8 - after), PALE) # a ring that opens
            light(picture, np.exp(-(far / (230 + 120 * calm)) ** 2) * (0.8 - 0.45 * calm), GOLD)
            for direction, reach, size, strength in sparks:
                flown = 1 - np.exp(-after * 2.4)
                place = SKY + np.array([np.cos(direction), np.sin(direction) * 0.8]) * reach * flown + [0, 70 * after * after]
                glow(picture, place, size, strength * (1 - smooth((after - 0.5) / 1.2)), PALE)
            light(picture, np.full((HEIGHT, WIDTH), 0.7 * (1 - smooth(after / 0.35)), np.float32), PALE)
        out.stdin.write(np.clip(picture, 0, 255).astype(np.uint8).tobytes())
    out.stdin.close()
    if out.wait(): raise SystemExit(f"{name}: ffmpeg has failed")


film("DrawCardOne", 1)
film("DrawCardTen", 10)
