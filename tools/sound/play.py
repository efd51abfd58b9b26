#!/usr/bin/python3
"""Plays a score of the folder scores/, and writes the file of content/ that it names. Then run balance.py.

usage: tools/sound/play.py NAME...
Needs (Debian): apt install abcmidi fluidsynth musescore-general-soundfont vorbis-tools python3-numpy python3-scipy python3-mido

The score says how to mix in comment lines:
  %loop bars=36            length; a sting says %once seconds=6 instead; %loop_tune bars=11 is for one file alone
  %out file=audio/music_title.ogg room=1.6
  %part 2 clarinet level=-3 pan=-0.2 wet=0.2 breath=1 file=tune
Levels are in LU against the other parts and are measured, not guessed, so nobody has to hear them.
Parts with file=X may have a length of their own.
A place may have the tune of another in a colour of its own:
  %like quay
  %program 3 11            its third voice, played by a vibraphone
  %key D                   all of it in another key, without the flats"""
import re
import subprocess
import sys
import tempfile
import warnings
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import mido
import numpy as np
from scipy.io import wavfile
from scipy.signal import fftconvolve

import dsp

FONT = "/usr/share/sounds/sf3/MuseScore_General_Full.sf3"
SCORES = Path(__file__).resolve().parent / "scores"
warnings.filterwarnings("ignore", category=wavfile.WavFileWarning)


def settings(line):
    return {k: (float(v) if re.fullmatch(r"-?[\d.]+", v) else v) for k, v in re.findall(r"(\w+)=(\S+)", line)}


def human(events, part, feel, tempo, tpb, name):
    """Turns exact notes into played ones: a little late or early, never twice equally loud; winds swell."""
    r, out = dsp.chance(name), []
    second = tpb * 1e6 / tempo
    loose = part.get("loose", 0.006)
    for i, (start, end, note, vel) in enumerate(events):
        shift = float(np.clip(r.normal(0, loose), -2 * loose, 2 * loose))
        if feel.get("waltz") and (start // tpb) % 3 == 1 and start % tpb == 0:
            shift -= feel["waltz"]
        a = max(0, start + int(shift * second))
        slur = part.get("breath") and i + 1 < len(events) and events[i + 1][0] == end and events[i + 1][2] != note
        b = max(a + 10, end + int(shift * second) + int(second * (0.018 if slur else -0.01)))
        v = int(np.clip(vel * (1 + r.normal(0, 0.05)), 1, 127))
        out += [(a, 2, mido.Message("note_on", note=note, velocity=v)), (b, 1, mido.Message("note_off", note=note))]
        if part.get("breath"):
            long = end - start > tpb * 0.9
            for u in np.linspace(0, 1, 9):
                cc = 104 + (16 * np.sin(np.pi * u ** 0.7) - 14 * u if long else 0)
                if part.get("die") and end == events[-1][1]:
                    cc = 112 - 100 * u ** 1.3
                out.append((a + int((b - a) * u * 0.96), 0, mido.Message("control_change", control=11, value=int(cc))))
    return sorted(out, key=lambda e: (e[0], e[1]))


def synth(program, events, tempo, tpb, seconds, path):
    """Plays (tick, order, message) through the sound font, without effects."""
    mid, track = mido.MidiFile(ticks_per_beat=tpb), mido.MidiTrack()
    mid.tracks.append(track)
    track.append(mido.MetaMessage("set_tempo", tempo=tempo))
    track.append(mido.Message("program_change", program=program))
    now = 0
    for tick, _, message in events:
        track.append(message.copy(time=tick - now))
        now = tick
    end = int(seconds * tpb * 1e6 / tempo)
    track.append(mido.Message("control_change", control=3, value=0, time=max(0, end - now)))
    mid.save(path + ".mid")
    subprocess.run(["fluidsynth", "-ni", "-q", "-R", "0", "-C", "0", "-g", "0.5", "-r", str(dsp.RATE),
                    "-O", "float", "-T", "wav", "-F", path + ".wav", FONT, path + ".mid"],
                   check=True, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
    return wavfile.read(path + ".wav")[1].mean(1).astype(float)


def render(channel, program, events, part, feel, tempo, tpb, seconds, folder, name):
    """One part alone. Sound fonts play some notes louder than others: each is measured first and evened out."""
    path = f"{folder}/{channel}"
    pitches = sorted({e[2] for e in events})
    test = [(i * 960 + at, 0, mido.Message(kind, note=n, velocity=80))
            for i, n in enumerate(pitches) for at, kind in ((0, "note_on"), (400, "note_off"))]
    x = synth(program, test, 500000, 480, len(pitches) + 1, path)
    loud = np.array([dsp.loudest(x[i * dsp.RATE:(i + 1) * dsp.RATE]) for i in range(len(pitches))])
    fix = dict(zip(pitches, 10 ** (np.clip(np.median(loud) - loud, -9, 9) * 0.8 / 40)))
    events = [(a, b, n, v * fix[n]) for a, b, n, v in events]
    return synth(program, human(events, part, feel, tempo, tpb, f"{name}{channel}"), tempo, tpb, seconds, path)


def read(name):
    text = (SCORES / f"{name}.abc").read_text(encoding="utf-8")
    if like := re.search(r"^%like (\w+)$", text, re.M):
        tune = read(like[1])
        for voice, program in re.findall(r"^%program (\d+) (\d+)$", text, re.M):
            tune = re.sub(rf"(%%MIDI channel {voice}\n%%MIDI program) \d+", rf"\1 {program}", tune)
        if key := re.search(r"^%key (\w+)$", text, re.M):
            tune = re.sub(r"^K:.*$", f"K:{key[1]}", tune, flags=re.M).replace("_B", "B")
        text += tune  # the first %out counts
    return text


def play(name):
    text = read(name)
    line = lambda word: settings((re.findall(rf"^%{word} (.*)$", text, re.M) or [""])[0])
    out, loop, once = line("out"), line("loop"), line("once")
    parts = {int(n): {"name": who, **settings(rest)}
             for n, who, rest in re.findall(r"^%part (\d+) (\w+)(.*)$", text, re.M)}
    with tempfile.TemporaryDirectory() as folder:
        mid, abc = f"{folder}/score.mid", Path(folder, "score.abc")
        abc.write_text(text, encoding="utf-8")
        log = subprocess.run(["abc2midi", abc, "-o", mid],
                             capture_output=True, text=True).stdout
        for wrong in re.findall(r"^.*(?:Error|Warning).*$", log, re.M):
            if not ("quarter notes long" in wrong and "%loop_" in text):  # there the lengths differ on purpose
                print(name, wrong)
        score, tempo = mido.MidiFile(mid), 500000
        beats = int(re.search(r"^M:(\d+)/4", text, re.M).group(1))
        notes, program = {}, {}
        for track in score.tracks:
            now, on = 0, {}
            for m in track:
                now += m.time
                if m.type == "set_tempo":
                    tempo = m.tempo
                elif m.type == "program_change":
                    program[m.channel + 1] = m.program
                elif m.type == "note_on" and m.velocity:
                    on.setdefault((m.channel, m.note), []).append((now, m.velocity))
                elif m.type in ("note_off", "note_on") and on.get((m.channel, m.note)):
                    start, vel = on[m.channel, m.note].pop(0)
                    notes.setdefault(m.channel + 1, []).append((start, now, m.note, vel))
        tpb = score.ticks_per_beat
        lengths = {f: int(round(line("loop_" + f).get("bars", loop.get("bars", 0)) * beats * tempo / 1e6 * dsp.RATE))
                   or int(once["seconds"] * dsp.RATE) for f in {p.get("file", "") for p in parts.values()}}
        with ThreadPoolExecutor() as pool:
            jobs = {c: pool.submit(render, c, program.get(c, 0), sorted(notes[c]), p, out, tempo, tpb,
                                   lengths[p.get("file", "")] / dsp.RATE + 4, folder, name) for c, p in parts.items()}
            dry = {c: j.result() for c, j in jobs.items()}
    air = dsp.room(name, out.get("room", 1.2))
    files = {}
    for c, p in parts.items():
        n = lengths[p.get("file", "")]
        x = np.roll(dsp.fold(dry[c], n), 960) if loop else np.pad(dry[c], (0, n))[:n]
        x = dsp.pan(x, p.get("pan", 0))
        x *= 10 ** ((p.get("level", 0) - 24 - dsp.loudness(x)) / 20)
        wet = p.get("wet", 0.2)
        x = x + wet * (dsp.ring(x, air) if loop else fftconvolve(x, air, axes=0)[:n])
        files[p.get("file", "")] = files.get(p.get("file", ""), 0) + x
    whole = sum(np.resize(x, (max(map(len, files.values())), 2)) for x in files.values())
    if "places" in loop:  # a tune shorter than its bed enters at these bars, so that the two keep meeting anew
        bar = len(files["bed"]) / loop["bars"]
        whole = np.tile(files["bed"], (int(loop["rounds"]), 1))
        for at in str(loop["places"]).split(","):
            spot = whole[round(int(at) * bar):][:len(files["tune"])]
            spot += files["tune"][:len(spot)]
    x = dsp.limit(whole * 10 ** ((out["loudness"] - dsp.loudness(whole)) / 20), -2.5)
    if not loop:
        x[-4800:] *= np.linspace(1, 0, 4800)[:, None] ** 2
    (dsp.close if loop else dsp.encode)(x, dsp.CONTENT / out["file"], out.get("quality", 2))


for score in sys.argv[1:]:
    play(score)
    print("played", score)
