"""Loudness, rooms, loops, reading and writing Ogg files. All sound is a float array at 48 kHz."""
import subprocess
import tempfile
import zlib
from pathlib import Path

import numpy as np
from scipy.io import wavfile
from scipy.ndimage import minimum_filter1d, uniform_filter1d
from scipy.signal import lfilter, resample_poly

CONTENT = Path(__file__).resolve().parents[2] / "content"
RATE = 48000


def chance(name):
    """A random generator that gives the same numbers for the same name on every machine."""
    return np.random.default_rng(zlib.crc32(name.encode()))


def weighted(x):
    """The ear's weighting of ITU-R BS.1770 (K curve), coefficients for 48 kHz."""
    x = lfilter([1.53512485958697, -2.69169618940638, 1.19839281085285],
                [1, -1.69065929318241, 0.73248077421585], x, axis=0)
    return lfilter([1, -2, 1], [1, -1.99004745483398, 0.99007225036621], x, axis=0)


def blocks(x):
    """Loudness of every 0.4 s window, one each 0.1 s; short sounds are padded with silence."""
    x = x.reshape(len(x), -1)
    pad = np.zeros((RATE * 4 // 10, x.shape[1]))
    power = (weighted(np.vstack([pad, x, pad])) ** 2).sum(1)
    total = np.concatenate([[0], np.cumsum(power)])
    size, step = RATE * 4 // 10, RATE // 10
    mean = (total[size::step] - total[:-size:step]) / size
    return -0.691 + 10 * np.log10(mean + 1e-12)


def loudness(x):
    """Gated loudness in LUFS: for music and ambiences."""
    b = blocks(x)
    b = b[b > -70]
    if not len(b):
        return -99.0
    mean = lambda v: 10 * np.log10(np.mean(10 ** (v / 10)))
    return float(mean(b[b > mean(b) - 10]))


def loudest(x):
    """Loudest 0.4 s in LUFS: for effects."""
    return float(blocks(x).max())


def true_peak(x):
    return float(20 * np.log10(np.abs(resample_poly(x, 4, 1, axis=0)).max() + 1e-9))


def room(name, seconds, bright=5000.0, gap=0.012):
    """A stereo room made of noise: the highs die first, nothing below 180 Hz."""
    r, n = chance(name), int(seconds * RATE)
    t = np.arange(n) / RATE
    ir = np.zeros((n, 2))
    for low, high in ((180, 700), (700, 2200), (2200, bright)):
        shape = np.fft.rfft(r.normal(size=(n, 2)), axis=0)
        f = np.fft.rfftfreq(n, 1 / RATE)[:, None]
        band = np.fft.irfft(shape * ((f > low) & (f < high)), n, axis=0)
        ir += band * np.exp(-6.9 * t / (seconds * (500 / high) ** 0.25))[:, None]
    ir /= np.sqrt((ir ** 2).sum(0))
    return np.vstack([np.zeros((int(gap * RATE), 2)), ir])


def ring(x, ir):
    """Reverb on a loop: what rings past the end rings on at the start."""
    n = len(x)
    return np.fft.irfft(np.fft.rfft(x, axis=0) * np.fft.rfft(ir, n, axis=0), n, axis=0)


def fold(x, n):
    """Cut a recording to n samples and lay its tail over the start: a loop without a seam."""
    out = np.zeros((n,) + x.shape[1:])
    for i in range(0, len(x), n):
        part = x[i:i + n]
        out[:len(part)] += part
    return out


def clean(x, loops):
    """The same sound with clean ends, or x itself if it has them: an effect starts at once and fades out, and a loop meets its start."""
    level = np.abs(x.reshape(len(x), -1)).max(1)
    column = (lambda ramp: ramp) if x.ndim == 1 else (lambda ramp: ramp[:, None])
    if loops:
        n = RATE // 100
        near = np.concatenate([x[-n:], x[:n]])
        if np.abs(x[0] - x[-1]).max() <= max(0.002, np.percentile(np.abs(np.diff(near, axis=0)), 99)):
            return x
        turn = np.linspace(0, np.pi / 2, n)
        return np.concatenate([x[:n] * column(np.sin(turn)) + x[-n:] * column(np.cos(turn)), x[n:-n]])
    start = int(np.argmax(level > level.max() / 100))
    if start > RATE // 25:
        x = x[start - RATE // 200:]
    if level[-RATE // 250:].max() > level.max() / 50:
        n = min(len(x) // 4, RATE * 3 // 20)
        x = np.concatenate([x[:-n], x[-n:] * column(0.5 + 0.5 * np.cos(np.linspace(0, np.pi, n)))])
    return x


def pan(x, where):
    """Mono to stereo; where is -1 (left) to 1 (right)."""
    a = (where + 1) * np.pi / 4
    return np.stack([x * np.cos(a), x * np.sin(a)], 1) * np.sqrt(2)


def limit(x, top):
    """Lower short peaks smoothly, so that the true peak stays under top (dBFS)."""
    ceiling = 10 ** (top / 20)
    level = np.abs(x.reshape(len(x), -1)).max(1)
    need = np.minimum(1, ceiling / np.maximum(level, 1e-9))
    if need.min() == 1:
        return x
    gain = uniform_filter1d(minimum_filter1d(need, 481, mode="wrap"), 241, mode="wrap")
    return x * (gain if x.ndim == 1 else gain[:, None])


def encode(x, path, quality):
    with tempfile.TemporaryDirectory() as d:
        wavfile.write(f"{d}/a.wav", RATE, x.astype(np.float32))
        subprocess.run(["oggenc", "-Q", "-q", str(quality), "--serial", "1", "-o", path, f"{d}/a.wav"],
                       check=True, stderr=subprocess.DEVNULL)


def close(x, path, quality):
    """Encodes a loop. The codec moves its two ends apart a little, so they are bent towards each other until they meet."""
    want, best, n = x[0] - x[-1], None, 480
    bend = 0.5 + 0.5 * np.cos(np.pi * np.arange(n) / n)
    bend = bend if x.ndim == 1 else bend[:, None]
    for _ in range(6):
        encode(x, path, quality)
        y = load(path)
        gap = y[0] - y[-1] - want
        if best is None or np.abs(gap).max() < best[0]:
            best = np.abs(gap).max(), x.copy()
        if best[0] < 0.0004:
            break
        x = x.copy()
        x[:n] -= gap / 2 * bend
        x[-n:] += gap / 2 * bend[::-1]
    encode(best[1], path, quality)


def load(path):
    """Decode an Ogg file, exactly as long as it says."""
    with tempfile.TemporaryDirectory() as d:
        subprocess.run(["oggdec", "-Q", "-b", "16", "-o", f"{d}/a.wav", path], check=True)
        rate, x = wavfile.read(f"{d}/a.wav")
        return x / 32768.0 if rate == RATE else resample_poly(x / 32768.0, RATE, rate, axis=0)
