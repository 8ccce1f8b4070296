#!/usr/bin/env python3
"""Makes ../cg_tide_returns.mp4: water comes up over the shore of art/scenes/battle_shore.svg. Needs numpy and ffmpeg."""
import subprocess
import sys
from pathlib import Path
import numpy as np

STORIES = Path(__file__).resolve().parent.parent
WIDTH, HEIGHT, RATE, SECONDS = 1280, 720, 24, 3
HORIZON = 372
RAW = ["-f", "rawvideo", "-pix_fmt", "rgb24"]


def run(*command, **more): return subprocess.run(command, check=True, stdout=subprocess.PIPE, **more).stdout


drawn = run("rsvg-convert", "--unlimited", "-z", str(HEIGHT / 1080), STORIES.parent / "art/scenes/battle_shore.svg")
pixels = run("ffmpeg", "-loglevel", "error", "-i", "-", "-vf", f"crop={WIDTH}:{HEIGHT}", *RAW, "-", input=drawn) # it is drawn past the edges
still = np.frombuffer(pixels, np.uint8).reshape(HEIGHT, WIDTH, 3).astype(np.float32)
x, y = np.arange(WIDTH, dtype=np.float32), np.arange(HEIGHT, dtype=np.float32)[:, None]
dice = np.random.default_rng(17)
glints = [(dice.normal(245, 150), dice.uniform(0, 1), dice.uniform(8, 60), dice.uniform(0, 6.28)) for _ in range(260)]

film = subprocess.Popen(["ffmpeg", "-y", "-loglevel", "error", *RAW, "-s", f"{WIDTH}x{HEIGHT}", "-r", str(RATE), "-i", "-",
                         "-c:v", "libx264", "-crf", "23", "-preset", "slow", "-pix_fmt", "yuv420p", "-movflags", "+faststart",
                         STORIES / "cg_tide_returns.mp4"], stdin=subprocess.PIPE)
for frame in range(RATE * SECONDS):
    time = frame / RATE
    part = min(1, time / (SECONDS - 0.4))
    risen = part * part * (3 - 2 * part)
    # The front of the water: two long waves, flatter the higher it stands.
    front = HEIGHT + 30 - risen * (HEIGHT + 30 - HORIZON - 20) + (14 * np.sin(x / 170 + time * 1.7) + 7 * np.sin(x / 61 - time * 2.6)) * (1 - 0.75 * risen)
    depth = (y - front) / (HEIGHT - HORIZON)
    wet = np.clip((y - front) / 3, 0, 1)

    # What it mirrors is what stands above it, stretched and trembling.
    tremble = np.clip(x[None, :] + 7 * np.sin(y / 9 + time * 4) * (0.3 + np.clip(depth, 0, 1)), 0, WIDTH - 1).astype(int)
    mirrored = np.clip(HORIZON - (y - HORIZON) * 0.95, 0, HEIGHT - 1).astype(int)
    image = still[np.broadcast_to(mirrored, (HEIGHT, WIDTH)), tremble]
    shade = np.clip(depth, 0, 1)[..., None]
    water = np.array([46, 40, 108], np.float32) * (1 - shade) + np.array([20, 17, 43], np.float32) * shade
    water = water * 0.62 + image * 0.38 * (1 - 0.6 * shade)
    picture = still * (1 - wet[..., None]) + water * wet[..., None]

    # Moonlight on the water, and the pale line where it begins.
    for gx, gy, length, phase in glints:
        row = int(HORIZON + 24 + gy * (HEIGHT - HORIZON - 30))
        size = length * (0.5 + gy) * (0.6 + 0.4 * np.sin(time * 3 + phase))
        left, right = int(max(0, gx - size / 2)), int(min(WIDTH, gx + size / 2))
        if right - left < 3 or row < front[min(WIDTH - 1, max(0, int(gx)))] + 6: continue
        picture[row:row + 2, left:right] = picture[row:row + 2, left:right] * 0.35 + np.array([255, 227, 161], np.float32) * 0.65
    line = np.clip(1 - np.abs(y - front - 2) / 2.2, 0, 1)[..., None]
    picture = picture * (1 - 0.8 * line) + np.array([255, 244, 220], np.float32) * 0.8 * line
    second = np.clip(1 - np.abs(y - front - 16 - 5 * np.sin(x / 80 + time)) / 1.6, 0, 1)[..., None]
    picture = picture * (1 - 0.3 * second) + np.array([155, 224, 250], np.float32) * 0.3 * second
    film.stdin.write(np.clip(picture, 0, 255).astype(np.uint8).tobytes())
film.stdin.close()
sys.exit(film.wait())
