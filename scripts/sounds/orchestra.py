"""Plays notes with FluidSynth and the FluidR3 sound font (Debian: fluidsynth, fluid-soundfont-gm)."""
import ctypes
import ctypes.util
import re

import numpy

RATE = 44100
FONT = b"/usr/share/sounds/sf2/FluidR3_GM.sf2"

# The names that scores use, with bank and program.
INSTRUMENTS = {
    "piano": 0, "celesta": 8, "glockenspiel": 9, "musicbox": 10, "vibraphone": 11, "marimba": 12, "xylophone": 13,
    "bells": 14, "dulcimer": 15, "organ": 19, "reedorgan": 20, "accordion": 21, "harmonica": 22, "guitar": 24,
    "bass": 32, "violin": 40, "viola": 41, "cello": 42, "contrabass": 43, "tremolo": 44, "pizzicato": 45, "harp": 46,
    "timpani": 47, "strings": 48, "slowstrings": 49, "choir": 52, "voice": 53, "trumpet": 56, "trombone": 57,
    "tuba": 58, "mutedtrumpet": 59, "horn": 60, "brass": 61, "sax": 66, "oboe": 68, "englishhorn": 69, "bassoon": 70,
    "clarinet": 71, "piccolo": 72, "flute": 73, "recorder": 74, "panflute": 75, "bottle": 76, "whistle": 78,
    "ocarina": 79, "kalimba": 108, "bagpipe": 109, "fiddle": 110, "tinkle": 112, "agogo": 113, "steeldrum": 114,
    "woodblock": 115, "taiko": 116, "tom": 117, "cymbal": 119, "fret": 120, "breath": 121, "steam": 122, "bird": 123,
    "gun": 127, "kit": (128, 0), "brushes": (128, 40), "orchestra": (128, 48)}
# What the kits strike.
DRUMS = {
    "kick": 36, "stick": 37, "snare": 38, "clap": 39, "low": 41, "hat": 42, "floor": 43, "pedal": 44, "mid": 45,
    "open": 46, "high": 50, "crash": 49, "ride": 51, "china": 52, "ridebell": 53, "tambourine": 54, "splash": 55,
    "cowbell": 56, "ratchet": 85, "bongo": 60, "conga": 64, "timbale": 65, "agogo": 67, "shaker": 70, "guiro": 73,
    "scrape": 74, "claves": 75, "wood": 76, "lowwood": 77, "muted": 80, "triangle": 81}
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "dim": (0, 3, 6), "sus4": (0, 5, 7), "sus2": (0, 2, 7), "add9": (0, 2, 4, 7), "6": (0, 4, 7, 9),
          "m6": (0, 3, 7, 9), "5": (0, 7)}


def pitch_class(name):
    return (STEPS[name[0]] + name.count("#") - name.count("b")) % 12


def pitch(name):
    """C4 is the middle of a piano, 60. Drums have names."""
    if name in DRUMS:
        return DRUMS[name]
    letter, octave = re.fullmatch(r"([A-G][#b]?)(-?\d)", name).groups()
    return 12 * (int(octave) + 1) + STEPS[letter[0]] + letter.count("#") - letter.count("b")


class Chord:
    """Its tones are named in two ways. 1, 3, 5 and 7 are what they are in the chord and 0 is its bass; a, b, c, d ...
    go upwards from the lowest one that the voice may play."""

    def __init__(self, name):
        name, _, bass = name.partition("/")
        root, kind = re.fullmatch(r"([A-G][#b]?)(.*)", name).groups()
        self.tones = [(pitch_class(root) + step) % 12 for step in CHORDS[kind]]
        self.bass = pitch_class(bass or root)

    def pitch(self, tone, lowest):
        above = lambda wanted: lowest + (wanted - lowest) % 12
        if tone == "0":
            return above(self.bass)
        if tone == "8":
            return above(self.bass) + 12
        if tone.isdigit():
            return above(self.tones[{"1": 0, "3": -2 if len(self.tones) == 3 else 1, "5": 2 if len(self.tones) > 2 else 1,
                                     "7": -1}[tone]])
        close = sorted(above(wanted) for wanted in self.tones)
        octave, index = divmod(ord(tone) - ord("a"), len(close))
        return close[index] + 12 * octave


def unfold(text):
    """[C4 D4]x3 stands for three times the same."""
    while match := re.search(r"\[([^\[\]]*)\]x(\d+)", text):
        text = text[:match.start()] + " ".join([match[1]] * int(match[2])) + text[match.end():]
    return text.split()


NOTE = re.compile(r"(?P<tones>[^/!>]+)(>(?P<slide>[^/!]+))?(/(?P<length>[\d.]+))?(!(?P<force>\d+))?")


def read_notes(text, bar=None, chords=None, lowest=48):
    """Notes as (start, length, pitches, slide, force), and the length of all of them. A length and a force hold until
    the next one: C4/1 D4 E4+G4/2!90 _/1 C4>C5/3"""
    notes, now, length, force = [], 0.0, 1.0, 80
    for word in unfold(text):
        if word == "|":
            if bar and abs(now / bar - round(now / bar)) > 1e-3:
                raise ValueError(f"a bar ends after {now % bar:g} beats: {text}")
            continue
        found = NOTE.fullmatch(word)
        length, force = float(found["length"] or length), int(found["force"] or force)
        if found["tones"] != "_":
            def tone(name):
                if not re.fullmatch(r"[0-9]|[a-i]", name):
                    return pitch(name)
                return next(chord for start, chord in reversed(chords) if start <= now + 1e-6).pitch(name, lowest)
            pitches = [tone(name) for name in found["tones"].split("+")]
            notes.append((now, length, pitches, found["slide"] and pitch(found["slide"]), force))
        now += length
    return notes, now


class Orchestra:
    """One player for each voice. Times are seconds."""

    def __init__(self, reverb=0.5):
        self.fluid = fluid = ctypes.CDLL(ctypes.util.find_library("fluidsynth"))
        fluid.new_fluid_settings.restype = fluid.new_fluid_synth.restype = ctypes.c_void_p
        settings = ctypes.c_void_p(fluid.new_fluid_settings())
        for name, value in {"synth.sample-rate": RATE, "synth.gain": 0.4, "synth.reverb.room-size": 0.65,
                            "synth.reverb.damp": 0.4, "synth.reverb.level": reverb, "synth.reverb.width": 0.9}.items():
            fluid.fluid_settings_setnum(settings, name.encode(), ctypes.c_double(value))
        for name, value in {"synth.midi-channels": 32, "synth.polyphony": 512, "synth.chorus.active": 0}.items():
            fluid.fluid_settings_setint(settings, name.encode(), value)
        self.synth = ctypes.c_void_p(fluid.new_fluid_synth(settings))
        self.font = fluid.fluid_synth_sfload(self.synth, FONT, 1)
        if self.font < 0:
            raise SystemExit(f"{FONT.decode()} is missing: apt-get install fluid-soundfont-gm")

    def play(self, voices, length, loops=False):
        """Voices are (instrument, volume, pan, notes). What loops is played twice: the second time begins with what
        still rings from the first. It begins as a third time would, so that the end leads into it without a click."""
        fluid, synth = self.fluid, self.synth
        fluid.fluid_synth_system_reset(synth)
        events = []
        for channel, (instrument, volume, pan, notes) in enumerate(voices):
            bank, program = INSTRUMENTS[instrument] if instrument in ("kit", "brushes", "orchestra") else (
                0, INSTRUMENTS[instrument])
            fluid.fluid_synth_program_select(synth, channel, self.font, bank, program)
            fluid.fluid_synth_pitch_wheel_sens(synth, channel, 24)
            fluid.fluid_synth_cc(synth, channel, 7, volume)
            fluid.fluid_synth_cc(synth, channel, 10, 64 + pan)
            for start, lasts, pitches, slide, force in notes:
                for tone in pitches:
                    events.append((start, 1, fluid.fluid_synth_noteon, (channel, tone, force)))
                    events.append((start + lasts, 0, fluid.fluid_synth_noteoff, (channel, tone)))
                if slide is not None:
                    for step in range(41):
                        bend = 8192 + int((slide - pitches[0]) * step / 40 * 8191 / 24)
                        events.append((start + lasts * step / 40, 2, fluid.fluid_synth_pitch_bend, (channel, bend)))
                    events.append((start + lasts + 0.02, 0, fluid.fluid_synth_pitch_bend, (channel, 8192)))
        if loops:
            events = [(start % length + turn * length, *rest) for start, *rest in events for turn in (0, 1, 2)]
        events.sort(key=lambda event: event[:2])
        once, seam = round(length * RATE), RATE // 25
        total = 2 * once + seam if loops else once
        sound = numpy.zeros((total, 2), numpy.float32)
        at = 0
        for start, _, call, values in [*events, (total / RATE, 0, None, ())]:
            until = min(round(start * RATE), total)
            if until > at:
                place = sound[at:].ctypes.data_as(ctypes.c_void_p)
                fluid.fluid_synth_write_float(synth, until - at, place, 0, 2, place, 1, 2)
                at = until
            if call:
                call(synth, *values)
        if not loops:
            return sound
        part = numpy.linspace(0, 1, seam, dtype=numpy.float32)[:, None]
        sound[once:once + seam] = part * sound[once:once + seam] + (1 - part) * sound[2 * once:]
        return sound[once:2 * once]
