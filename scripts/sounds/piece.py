"""Reads a piece of music.

    key Starmap_Music        the name of its file
    tempo 84                 beats in a minute
    bar 3                    beats in a bar
    voice tune flute 100 -20 from C4      instrument, volume, pan, and the lowest note for tones of chords
    section A
    chords F | Dm | Bb,C     one bar each; a comma divides a bar
    tune C5/1 D5 E5 | F5/3 | ...
    bass 0/1 5 5             a line that is shorter than the section begins again
    section A2 like A        all of A, and other lines in the place of some
    play A A2 B A
"""
import random

from orchestra import Chord, pitch, read_notes


class Piece:
    def __init__(self, path):
        self.reverb, self.bar = 0.6, 4
        players, sections, order, now = {}, {}, [], None
        for line in open(path):
            word, _, rest = line.strip().partition(" ")
            words = rest.split()
            if not word or word == "#":
                continue
            if word == "key":
                self.key = rest
            elif word == "tempo":
                self.beat = 60 / float(rest)
            elif word in ("bar", "reverb"):
                setattr(self, word, float(rest))
            elif word == "voice":
                lowest = pitch(words[words.index("from") + 1]) if "from" in words else 48
                players[words[0]] = (words[1], int(words[2]), int(words[3]), lowest)
            elif word == "section":
                now = sections[words[0]] = dict(sections[words[2]]) if "like" in words else {}
            elif word == "play":
                order = words
            elif word == "chords" or word in players:
                now[word] = rest
            else:
                raise ValueError(f"nobody knows the word {word}")
        self.perform(players, sections, order)

    def perform(self, players, sections, order):
        notes, start, chance = {name: [] for name in players}, 0.0, random.Random(1)
        for section in (sections[name] for name in order):
            bars = [bar.strip() for bar in section["chords"].split("|")]
            chords = [(self.bar * (index + part / len(bar.split(","))), Chord(name.strip()))
                      for index, bar in enumerate(bars) for part, name in enumerate(bar.split(","))]
            length = self.bar * len(bars)
            for name, line in section.items():
                if name == "chords":
                    continue
                once = read_notes(line, self.bar, chords, players[name][3])[1]
                times = round(length / once)
                if abs(times * once - length) > 1e-3:
                    raise ValueError(f"{name} has {once / self.bar:g} of {len(bars)} bars")
                played, _ = read_notes(" ".join([line] * times), self.bar, chords, players[name][3])
                for at, lasts, pitches, slide, force in played:
                    # Nobody plays like a clock.
                    force = min(127, max(1, force + chance.randint(-4, 4) + (5 if at % self.bar < 0.01 else 0)))
                    late = chance.uniform(0, 0.012)
                    notes[name].append(((start + at) * self.beat + late, lasts * self.beat * 0.96, pitches, slide, force))
            start += length
        self.length = start * self.beat
        self.voices = [(*players[name][:3], played) for name, played in notes.items()]
