"""Turns the tables of art/sound/ into Ogg files. docs/art.md tells how to write them."""

import functools
import pathlib
import re
import subprocess
import zlib

import numpy as np

RATE = 44100
SEMITONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
PEAK = -3      # dB, never passed
LOUDNESS = -13  # dB, of the loudest moment
MOMENT = 0.1    # seconds
ROOM = {"wet": 0.1, "seconds": 0.45}


def recipes(folder):
    """Path in Resources -> everything that its sound depends on, as text."""
    code = zlib.crc32(pathlib.Path(__file__).read_bytes())
    voices = {line.split()[0]: line for line in _lines(folder / "voices.txt")}
    found, path = {}, None
    for line in _lines(folder / "effects.txt") + _lines(folder / "music.txt"):
        if line[0] == "[":
            path = f"Music/{line[1:line.index(']')]}.ogg"
            assert path not in found, f"{path} is there twice"
            found[path] = [f"code {code}", line]
        else:
            found[path] += [voices[line.split()[1]], line]
    return {path: "\n".join(lines) for path, lines in found.items()}


def make(recipe, target):
    """Plays a recipe into an Ogg file."""
    _, head, *lines = recipe.split("\n")
    options = _options(head)
    unit, length = options.get("unit", 1), options.get("loop", 0)
    notes = []  # first sample, left and right loudness, wave
    for voice, line in zip(lines[::2], lines[1::2]):
        notes += _notes(_voice(voice), line, unit)
    # Sounds that don't loop get room for their echo, up to a length that is quick to work on.
    last = max(at + len(wave) for at, _, wave in notes) + round(ROOM["seconds"] * RATE)
    end = round(length * unit * RATE) or 1 << last.bit_length()
    mix = np.zeros((2, end))
    for at, sides, wave in notes:
        while len(wave):  # what still sounds at the end of a loop goes on at its start
            part = wave[:end - at]
            mix[0, at:at + len(part)] += sides[0] * part
            mix[1, at:at + len(part)] += sides[1] * part
            at, wave = 0, wave[len(part):]
    mix = _finished(mix if length else mix.mean(0, keepdims=True)) * _ratio(options.get("db", 0))
    if not length:
        mix = _trimmed(mix)
    _encode(mix, target)


def _lines(path):
    lines = map(str.strip, path.read_text(encoding="utf-8").splitlines())
    return [line for line in lines if line and line[0] != "#"]


def _options(line):
    return {key: float(value) for key, value in re.findall(r"(\w+)=(\S+)", line)}


def _ratio(decibels):
    return 10 ** (decibels / 20)


def _pitch(name):
    letter, sharp, octave = re.fullmatch(r"([A-G])(#?)(\d)", name).groups()
    return 440 * 2 ** (int(octave) - 4 + (SEMITONES[letter] + len(sharp) - 9) / 12)


def _voice(line):
    _, attack, glide, *partials = line.split()
    rows = [re.fullmatch(r"(.+?):(.+?):(.+?)(?:~(.+))?", part).groups("0") for part in partials]
    return float(attack) / 1000, tuple(map(float, glide.split(":"))), [tuple(map(float, row)) for row in rows]


def _notes(voice, line, unit):
    """The notes of `STARTS VOICE NOTES... [step= swing= vol= pan= glide=]`."""
    starts, _, *words = line.split()
    options = _options(line)
    step, swing, pan = options.get("step", 0.125), options.get("swing", 0), options.get("pan", 0)
    sides = np.array([1 - pan, 1 + pan]) * options.get("vol", 1)
    waves, notes = {}, []
    for i, word in enumerate(word for word in words if "=" not in word and word != "|"):
        for name in word.rstrip("!").split("+"):
            if name == ".":
                continue
            if name not in waves:
                waves[name] = _wave(voice, _pitch(name))
            loud = sides * (1 if word[-1] == "!" else 0.75)
            for start in starts.split(","):
                seconds = (float(start) + (i + i % 2 * swing) * step) * unit
                notes.append((round(seconds * RATE), loud, waves[name]))
    return notes


def _wave(voice, pitch):
    attack, (bend, bend_time), partials = voice
    time = np.arange(round((attack + max(row[2] for row in partials)) * RATE)) / RATE
    # The pitch starts at `bend` times its value and settles.
    phase = 2 * np.pi * pitch * (time + (bend - 1) * bend_time * (1 - np.exp(-time / bend_time)))
    wave = np.zeros_like(time)
    for i, (ratio, level, decay, width) in enumerate(partials):
        if pitch * ratio > 14000:
            continue
        body = np.sin(ratio * phase)
        if width:
            body *= _noise(width, i)[:len(time)]
        wave += level * body * _ratio(-60 / decay * np.maximum(time - attack, 0))
    edge = round(attack * RATE)
    wave[:edge] *= np.sin(np.linspace(0, np.pi / 2, edge)) ** 2
    wave[-200:] *= np.linspace(1, 0, 200)
    return wave


@functools.cache
def _noise(width, seed):
    """Noise below `width` Hz; times a sine it is a band of noise about the sine's pitch."""
    length = 1 << 17
    spectrum = np.fft.rfft(np.random.default_rng(seed).standard_normal(length))
    spectrum /= 1 + (np.fft.rfftfreq(length, 1 / RATE) / width) ** 4
    noise = np.fft.irfft(spectrum, length)
    return noise / noise.std()


def _finished(mix):
    """With a little echo, without what phones can't play, as loud as all others."""
    length = mix.shape[1]
    time = np.arange(min(length, round(ROOM["seconds"] * RATE))) / RATE
    echo = np.random.default_rng(7).standard_normal((len(mix), len(time))) * _ratio(-60 / ROOM["seconds"] * time)
    echo *= ROOM["wet"] / np.sqrt((echo ** 2).sum(1, keepdims=True))
    frequency = np.fft.rfftfreq(length, 1 / RATE)
    dull = 1 / (1 + 1j * frequency / 3500) ** 2
    spectrum = np.fft.rfft(mix) * (1 + np.fft.rfft(echo, length) * dull) * (frequency / (frequency - 45j)) ** 2
    mix = np.fft.irfft(spectrum, length)

    # A small loudspeaker gives little below 300 Hz: that doesn't count.
    heard = np.fft.irfft(spectrum * frequency / (frequency - 300j), length)
    power = np.cumsum((heard ** 2).mean(0))
    window = round(MOMENT * RATE)
    loudest = np.sqrt((power[window:] - power[:-window]).max() / window)
    return mix * min(_ratio(LOUDNESS) / loudest, _ratio(PEAK) / abs(mix).max())


def _trimmed(mix):
    """Ends a sound where nothing is heard any more."""
    end = np.flatnonzero(abs(mix).max(0) > _ratio(-62))[-1] + 1
    mix = mix[:, :end]
    mix[:, -1500:] *= np.linspace(1, 0, 1500)
    return mix


def _encode(mix, target):
    samples = np.round(mix.T * 32767).astype("<i2").tobytes()
    subprocess.run(["oggenc", "-Q", "-r", "-R", str(RATE), "-C", str(len(mix)), "-q", "2", "--serial", "1",
                    "-o", target, "-"], input=samples, check=True)
