#pragma once
#include "builder/content/sound/Tone.h"

#include <map>

namespace builder::sound {
// An instrument of the music.
struct Instrument {
    Shape wave = Shape::Square;
    double duty = 0.5; // the high part of a square wave's period

    // The envelope: seconds to the full volume, seconds of the fall to `sustain`, and seconds after the note's end.
    double attack = 0.005;
    double decay = 0.2;
    double sustain = 0.6;
    double release = 0.08;

    double volume = 0.3;
    double pan = 0; // -1 is left and 1 is right

    // Two waves play this many hundredths of a semitone apart, one on each side.
    double detune = 0;

    double vibrato = 0; // hundredths of a semitone

    // Softens the wave above this pitch. A note begins `sweep` octaves brighter, and loses them in its decay.
    double cutoff = 0;
    double sweep = 0;

    // The share that is repeated by the echo.
    double echo = 0;

    // Degrees of a chord are played from this note on. With `close`, all of them lie in the octave above it.
    int32_t from = 48;
    bool isClose = false;

    // A drum kit plays these sounds by their letters, in place of notes.
    std::map<char, std::vector<Tone>> kit;
};

struct Note {
    double at = 0;     // in frames of the piece
    double length = 0; // frames
    int32_t pitch = 0; // in semitones, where 60 is c4; or the letter of a drum
    float volume = 1;

    friend auto operator<=>(const Note&, const Note&) = default;
};

struct Part {
    Instrument instrument;
    std::vector<Note> notes;
};

struct Piece {
    std::vector<Part> parts;
    int32_t frames = 0;
    double echoFrames = 0; // from one echo to the next

    // What sounds beyond a loop's end is heard at its beginning.
    bool loops = true;
};

// All pieces come out equally loud.
std::vector<Frame> Render(const Piece& piece);
} // namespace builder::sound
