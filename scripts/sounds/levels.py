"""How loud a sound is for ears, and its picture."""
import numpy

RATE = 44100


def weighted(sound):
    """As ears hear it, after ITU-R BS.1770: little bass, a bit more treble."""
    spectrum = numpy.fft.rfft(sound, axis=0)
    z = numpy.exp(-2j * numpy.pi * numpy.arange(len(spectrum)) / len(sound))
    shelf = (1.5308412 - 2.6509799 * z + 1.1690790 * z**2) / (1 - 1.6636551 * z + 0.7125954 * z**2)
    highpass = (1 - 2 * z + z**2) / (1 - 1.9891697 * z + 0.9891990 * z**2)
    return numpy.fft.irfft(spectrum * (shelf * highpass)[:, None], len(sound), axis=0)


def blocks(sound, seconds):
    """The loudness of pieces that overlap by three quarters, in LUFS."""
    size = round(seconds * RATE)
    if len(sound) < size:
        sound = numpy.concatenate([sound, numpy.zeros((size - len(sound), sound.shape[1]))])
    power = numpy.concatenate([[0], numpy.cumsum((weighted(sound)**2).sum(axis=1))])
    starts = numpy.arange(0, len(sound) - size + 1, size // 4)
    return -0.691 + 10 * numpy.log10((power[starts + size] - power[starts]) / size + 1e-12)


def loudness(sound):
    """Of a whole piece, without its silences."""
    loud = blocks(sound, 0.4)
    mean = lambda kept: 10 * numpy.log10(numpy.mean(10 ** (kept / 10)))
    return mean(loud[loud > mean(loud[loud > -70]) - 10])


def spectrogram(sound, height=160):
    """Rows from 60 Hz to 16 kHz in even steps for the ear, columns of 23 ms, from 0 to 255 over 80 decibels."""
    mono, size = sound.mean(axis=1), 4096
    mono = numpy.concatenate([mono, numpy.zeros(size)])
    frames = numpy.lib.stride_tricks.sliding_window_view(mono, size)[::1024] * numpy.hanning(size)
    power = 20 * numpy.log10(numpy.abs(numpy.fft.rfft(frames, axis=1)) + 1e-6)
    rows = (numpy.geomspace(16000, 60, height) * size / RATE).round().astype(int)
    return numpy.clip((power[:, rows].T + 40) * 255 / 80, 0, 255).astype(numpy.uint8)
