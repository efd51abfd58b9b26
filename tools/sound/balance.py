#!/usr/bin/python3
"""Balances all sounds in content/: each is measured as the ear weighs it, and told by a tag how loud the game is to play it.
The samples stay as they are, unless an effect starts late or breaks off, or a loop clicks at its seam: that is mended.
Run it after adding or changing a sound; with --list it only shows what it would do.

Needs (Debian): apt install python3-numpy python3-scipy vorbis-tools
"""
import re
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor

import numpy as np

import dsp

TAG = "REPLAYGAIN_TRACK_GAIN"
HIGHEST_PEAK = -2
LOOPS = r"music|ambience|_loop|steps_"

# The first that fits a file's path counts. Loudness is in LUFS, from and to; what lies between is left alone.
KINDS = [
    (dsp.loudness, r"music", (-23, -23)),
    (dsp.loudness, r"ambience", (-30, -30)),
    (dsp.loudness, r"tune_loop", (-26, -26)),
    (dsp.loudness, r"sting", (-21, -21)),
    (dsp.loudest, r"voice_", (-24, -24)),
    (dsp.loudest, r"steps_cat", (-35, -35)),
    (dsp.loudest, r"steps_(run|hurry)", (-28, -28)),
    (dsp.loudest, r"steps_", (-30, -30)),
    (dsp.loudest, r"piano/", (-23, -23)),
    (dsp.loudest, r"ui_focus", (-33, -33)),
    (dsp.loudest, r"_loop", (-31, -27)),
    (dsp.loudest, r"horn_long|thursday/strike", (-19, -19)),
    (dsp.loudest, r"", (-29, -22)),
]


def balance(file):
    name = file.relative_to(dsp.CONTENT).as_posix()
    measure, _, (low, high) = next(kind for kind in KINDS if re.search(kind[1], name))
    tags = subprocess.run(["vorbiscomment", "-R", "-l", file], check=True, capture_output=True, text=True).stdout.splitlines()
    x, loops = dsp.load(file), re.search(LOOPS, name)
    cleaned = dsp.clean(x, loops)
    mended = cleaned is not x
    if mended and "--list" not in sys.argv:
        (dsp.close if loops else dsp.encode)(cleaned, file, 3)
    x = cleaned
    level, peak = measure(x), dsp.true_peak(x)
    gain = round(float(min(np.clip(level, low, high) - level, HIGHEST_PEAK - peak)), 1)
    gain = 0.0 if abs(gain) < 0.3 else gain
    wanted = [tag for tag in tags if not tag.startswith(TAG)] + ([f"{TAG}={gain:+} dB"] if gain else [])
    if "--list" not in sys.argv and (mended or wanted != tags):
        subprocess.run(["vorbiscomment", "-R", "-w", file], check=True, input="".join(tag + "\n" for tag in wanted), text=True)
    return f"{name:45}{len(x) / dsp.RATE:7.2f} s {level:6.1f} LUFS {gain:+6.1f} dB, peak {peak + gain:6.1f}" + ", ends mended" * mended


with ThreadPoolExecutor() as pool:
    print(*pool.map(balance, sorted(dsp.CONTENT.rglob("*.ogg"))), sep="\n")
