#include "peers/content/sound/Synth.h"

#include "engine/audio/SoftClip.h"
#include "peers/content/sound/Filter.h"

#include <algorithm>
#include <cmath>

namespace peers::sound {
namespace {
constexpr int32_t FramesPerControl = 32; // between two changes of a note's pitch and brightness

// One wave of a note. The steps of square and saw are rounded, or their overtones would fold back as false notes.
class Oscillator {
public:
    explicit Oscillator(const Instrument& instrument) : m_shape(instrument.wave), m_duty(float(instrument.duty)) {}

    void SetPitch(double hz) { m_step = static_cast<float>(hz / SampleRate); }

    float Next()
    {
        m_phase += m_step;
        if (m_phase >= 1)
            m_phase -= 1;
        switch (m_shape) {
        case Shape::Sine: return std::sin(2 * std::numbers::pi_v<float> * m_phase);
        case Shape::Triangle: return 1 - 4 * std::abs(m_phase - 0.5f);
        case Shape::Saw: return 2 * m_phase - 1 - Rounding(m_phase);
        case Shape::Noise: return m_noise.Next();
        case Shape::Square: break;
        }
        const float fall = m_phase < m_duty ? m_phase - m_duty + 1 : m_phase - m_duty;
        const float wave = (m_phase < m_duty ? 1.0f : -1.0f) + Rounding(m_phase) - Rounding(fall);
        return wave - (2 * m_duty - 1); // without a constant part
    }

private:
    // The difference between a step by 2 at phase 0 and its rounded form.
    float Rounding(float phase) const
    {
        if (phase < m_step) {
            const float t = phase / m_step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - m_step) {
            const float t = (phase - 1) / m_step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    Shape m_shape;
    float m_duty = 0.5f;
    float m_phase = 0;
    float m_step = 0;
    Noise m_noise;
};

double PitchToHz(double semitones)
{
    return 440 * std::exp2((semitones - 69) / 12);
}

// Falls to nothing, or from one volume to another, by a factor in each frame.
class Envelope {
public:
    Envelope(const Instrument& instrument, int32_t length)
        : m_attack(std::clamp(static_cast<int32_t>(instrument.attack * SampleRate), 1, std::max(length, 1))),
          m_length(length), m_sustain(float(instrument.sustain)), m_fall(FactorFor(instrument.decay)),
          m_release(FactorFor(instrument.release))
    {}

    float At(int32_t frame)
    {
        m_isFalling = frame >= m_attack;
        if (!m_isFalling)
            m_level = float(frame) / m_attack;
        else if (frame < m_length)
            m_level = m_sustain + (m_level - m_sustain) * m_fall;
        else
            m_level *= m_release;
        return m_level;
    }

    bool IsFalling() const { return m_isFalling; }

private:
    // A twentieth is left after `seconds`.
    static float FactorFor(double seconds) { return float(std::exp(-3 / std::max(seconds * SampleRate, 1.0))); }

    int32_t m_attack;
    int32_t m_length;
    float m_sustain;
    float m_fall;
    float m_release;
    float m_level = 0;
    bool m_isFalling = false;
};

std::vector<Frame> RenderDrum(const Instrument& kit, char letter)
{
    std::vector<Frame> frames;
    for (const float sample : Render(kit.kit.at(letter)))
        frames.push_back({sample, sample});
    return frames;
}

std::vector<Frame> RenderNote(const Instrument& instrument, int32_t pitch, int32_t length)
{
    if (!instrument.kit.empty())
        return RenderDrum(instrument, static_cast<char>(pitch));

    constexpr float Inaudible = 0.001f;
    std::vector<Frame> frames(length + static_cast<int32_t>(2.5 * instrument.release * SampleRate) + FramesPerControl);
    const bool isWide = instrument.detune > 0;
    Oscillator left(instrument);
    Oscillator right(instrument);
    Filter leftFilter;
    Filter rightFilter;
    Envelope envelope(instrument, length);
    for (int32_t i = 0; i < std::ssize(frames); ++i) {
        if (i % FramesPerControl == 0) {
            const double seconds = double(i) / SampleRate;
            const double swell = std::clamp(seconds * 4 - 0.6, 0.0, 1.0);
            const double bend = instrument.vibrato / 100 * swell * std::sin(seconds * 35);
            left.SetPitch(PitchToHz(pitch + bend - instrument.detune / 200));
            right.SetPitch(PitchToHz(pitch + bend + instrument.detune / 200));
            if (instrument.cutoff > 0) {
                const double octaves = instrument.sweep * std::exp(-3 * seconds / instrument.decay);
                const auto hz = float(std::min(instrument.cutoff * std::exp2(octaves), SampleRate * 0.45));
                leftFilter.Tune(hz, 1.2f);
                rightFilter.Tune(hz, 1.2f);
            }
        }
        const float level = envelope.At(i);
        if (level < Inaudible && envelope.IsFalling()) {
            frames.resize(i);
            break;
        }
        Frame& frame = frames[i];
        frame.left = left.Next();
        if (instrument.cutoff > 0)
            frame.left = leftFilter.Low(frame.left);
        frame.right = frame.left;
        if (isWide) {
            frame.right = right.Next();
            if (instrument.cutoff > 0)
                frame.right = rightFilter.Low(frame.right);
        }
        frame.left *= level;
        frame.right *= level;
    }
    return frames;
}

// Adds `sound` at a place of the piece. What doesn't fit goes on at the beginning of a loop, and is lost otherwise.
void Mix(std::vector<Frame>& piece, std::span<const Frame> sound, size_t at, Frame volume, bool loops)
{
    while (!sound.empty() && at < piece.size()) {
        const size_t count = std::min(sound.size(), piece.size() - at);
        for (size_t i = 0; i < count; ++i) {
            piece[at + i].left += sound[i].left * volume.left;
            piece[at + i].right += sound[i].right * volume.right;
        }
        sound = sound.subspan(count);
        at = loops ? 0 : piece.size();
    }
}

void MixPart(const Part& part, const Piece& piece, std::vector<Frame>& dry, std::vector<Frame>& echoed)
{
    // Most notes of a piece occur several times.
    std::map<std::pair<int32_t, int32_t>, std::vector<Frame>> rendered;
    const Instrument& instrument = part.instrument;
    const auto side = [&](double pan) { return float(instrument.volume * std::sqrt((1 + pan) / 2)); };
    const Frame sides = {side(-instrument.pan), side(instrument.pan)};
    for (const Note& note : part.notes) {
        const auto length = static_cast<int32_t>(note.length);
        std::vector<Frame>& sound = rendered[{note.pitch, length}];
        if (sound.empty())
            sound = RenderNote(instrument, note.pitch, length);
        const Frame volume = {sides.left * note.volume, sides.right * note.volume};
        Mix(dry, sound, static_cast<size_t>(note.at), volume, piece.loops);
        if (instrument.echo > 0)
            Mix(echoed, sound, static_cast<size_t>(note.at),
                {volume.left * float(instrument.echo), volume.right * float(instrument.echo)}, piece.loops);
    }
}

// Repeats the sound ever more quietly, and changes the side each time.
void MixEchoes(const Piece& piece, std::span<const Frame> echoed, std::vector<Frame>& dry)
{
    constexpr float Repeat = 0.45f;
    const auto delay = static_cast<size_t>(piece.echoFrames);
    if (delay == 0 || delay >= dry.size())
        return;
    std::vector<Frame> wet(dry.size());

    // In a loop, the second pass adds what the end of the first leaves to the beginning.
    for (int32_t pass = 0; pass < (piece.loops ? 2 : 1); ++pass) {
        for (size_t i = 0; i < wet.size(); ++i) {
            if (i < delay && !piece.loops)
                continue;
            const size_t from = i < delay ? i + wet.size() - delay : i - delay;
            wet[i] = {echoed[from].right + wet[from].right * Repeat, echoed[from].left + wet[from].left * Repeat};
        }
    }
    Mix(dry, wet, 0, {1, 1}, false);
}

// Brings the piece to a common loudness, and rounds off what stands out.
void Master(std::vector<Frame>& frames)
{
    constexpr float Loudness = 0.07f; // root mean square
    constexpr float Knee = 0.17f;
    constexpr float Ceiling = 0.3f;

    double power = 0;
    for (const Frame& frame : frames)
        power += frame.left * frame.left + frame.right * frame.right;
    const auto gain = static_cast<float>(Loudness / std::sqrt(power / (2 * frames.size()) + 1e-12));
    for (Frame& frame : frames)
        frame = {engine::SoftClip(frame.left * gain, Knee, Ceiling),
                 engine::SoftClip(frame.right * gain, Knee, Ceiling)};
}

void FadeOut(std::vector<Frame>& frames)
{
    const size_t count = std::min<size_t>(SampleRate / 4, frames.size());
    for (size_t i = 0; i < count; ++i) {
        Frame& frame = frames[frames.size() - 1 - i];
        frame.left *= float(i) / count;
        frame.right *= float(i) / count;
    }
}
} // namespace

std::vector<Frame> Render(const Piece& piece)
{
    std::vector<Frame> dry(piece.frames);
    std::vector<Frame> echoed(piece.frames);
    for (const Part& part : piece.parts)
        MixPart(part, piece, dry, echoed);
    MixEchoes(piece, echoed, dry);
    Master(dry);
    if (!piece.loops)
        FadeOut(dry);
    return dry;
}
} // namespace peers::sound
