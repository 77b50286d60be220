#include "builder/content/sound/Synth.h"

#include "builder/content/sound/Filter.h"
#include "engine/audio/SoftClip.h"

#include <algorithm>
#include <cmath>

namespace builder::sound {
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

// The factor that leaves a twentieth after `seconds`.
float FallIn(double seconds)
{
    return float(std::exp(-3 / std::max(seconds * SampleRate, 1.0)));
}

void RenderDrum(const Instrument& kit, char letter, std::vector<Frame>& frames)
{
    for (const float sample : Render(kit.kit.at(letter)))
        frames.push_back({sample, sample});
}

// Renders a note that is held for so many frames. A note that dies away by itself may come out shorter.
void RenderNote(const Instrument& instrument, int32_t pitch, int32_t length, std::vector<Frame>& frames)
{
    constexpr float Inaudible = 0.001f;
    const auto attack = static_cast<int32_t>(std::max(instrument.attack * SampleRate, 1.0));
    const auto sustain = static_cast<float>(instrument.sustain);
    const float fall = FallIn(instrument.decay);
    const bool isWide = instrument.detune > 0;
    const bool isFiltered = instrument.cutoff > 0;
    frames.reserve(length);
    Oscillator left(instrument);
    Oscillator right(instrument);
    Filter leftFilter;
    Filter rightFilter;
    float level = 0;
    for (int32_t i = 0; i < length && (i <= attack || level > Inaudible); ++i) {
        if (i % FramesPerControl == 0) {
            const double seconds = double(i) / SampleRate;
            const double swell = std::clamp(seconds * 4 - 0.6, 0.0, 1.0);
            const double bend = instrument.vibrato / 100 * swell * std::sin(seconds * 35);
            left.SetPitch(PitchToHz(pitch + bend - instrument.detune / 200));
            right.SetPitch(PitchToHz(pitch + bend + instrument.detune / 200));
            if (isFiltered) {
                const double octaves = instrument.sweep * std::exp(-3 * seconds / instrument.decay);
                const auto hz = float(std::min(instrument.cutoff * std::exp2(octaves), SampleRate * 0.45));
                leftFilter.Tune(hz, 1.2f);
                rightFilter.Tune(hz, 1.2f);
            }
        }
        level = i < attack ? float(i) / attack : sustain + (level - sustain) * fall;
        Frame frame;
        frame.left = isFiltered ? leftFilter.Low(left.Next()) : left.Next();
        frame.right = frame.left;
        if (isWide)
            frame.right = isFiltered ? rightFilter.Low(right.Next()) : right.Next();
        frames.push_back({frame.left * level, frame.right * level});
    }
}

// Adds `sound` at a place of the piece. What doesn't fit goes on at the beginning of a loop, and is lost otherwise.
void Mix(std::vector<Frame>& piece, std::span<const Frame> sound, size_t at, Frame volume, bool loops)
{
    if (loops)
        at %= piece.size();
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

// Plays the notes of one part. Each pitch is rendered once, as long as its longest note, and fades out wherever a note
// ends.
class PartMixer {
public:
    PartMixer(const Part& part, const Piece& piece, std::vector<Frame>& dry, std::vector<Frame>& echoed)
        : m_instrument(part.instrument), m_loops(piece.loops), m_dry(dry), m_echoed(echoed),
          m_release(FallIn(m_instrument.release)), m_releaseFrames(int32_t(2 * m_instrument.release * SampleRate))
    {
        std::map<int32_t, int32_t> lengths;
        for (const Note& note : part.notes)
            lengths[note.pitch] = std::max(lengths[note.pitch], static_cast<int32_t>(note.length));
        for (const auto& [pitch, length] : lengths) {
            m_sound.clear();
            if (IsKit())
                RenderDrum(m_instrument, static_cast<char>(pitch), m_sound);
            else
                RenderNote(m_instrument, pitch, length + m_releaseFrames, m_sound);
            for (const Note& note : part.notes)
                if (note.pitch == pitch)
                    Play(note);
        }
    }

private:
    bool IsKit() const { return !m_instrument.kit.empty(); }

    void Play(const Note& note)
    {
        const std::span<const Frame> sound = m_sound;
        const auto at = static_cast<size_t>(note.at);
        const size_t held = IsKit() ? sound.size() : std::min(static_cast<size_t>(note.length), sound.size());
        Add(sound.first(held), at, note.volume);

        const std::span<const Frame> rest = sound.subspan(held);
        const std::span<const Frame> end = rest.first(std::min<size_t>(m_releaseFrames, rest.size()));
        m_end.assign(end.begin(), end.end());
        float level = 1;
        for (Frame& frame : m_end) {
            level *= m_release;
            frame = {frame.left * level, frame.right * level};
        }
        Add(m_end, at + held, note.volume);
    }

    void Add(std::span<const Frame> sound, size_t at, float volume)
    {
        const auto side = [&](double pan) { return float(volume * m_instrument.volume * std::sqrt((1 + pan) / 2)); };
        const Frame sides = {side(-m_instrument.pan), side(m_instrument.pan)};
        const auto echo = static_cast<float>(m_instrument.echo);
        Mix(m_dry, sound, at, sides, m_loops);
        if (echo > 0)
            Mix(m_echoed, sound, at, {sides.left * echo, sides.right * echo}, m_loops);
    }

    const Instrument& m_instrument;
    bool m_loops;
    std::vector<Frame>& m_dry;
    std::vector<Frame>& m_echoed;
    float m_release;
    int32_t m_releaseFrames;

    // The pitch that is being played, and the end of a note.
    std::vector<Frame> m_sound;
    std::vector<Frame> m_end;
};

// Adds `sound` with its sides exchanged.
void MixCrossed(std::span<Frame> target, std::span<const Frame> sound, float volume)
{
    const size_t count = std::min(target.size(), sound.size());
    for (size_t i = 0; i < count; ++i) {
        target[i].left += sound[i].right * volume;
        target[i].right += sound[i].left * volume;
    }
}

// Repeats `echoed` ever more quietly, and changes the side each time. Works in place: memory that is touched for the
// first time costs more than the sums.
void MixEchoes(const Piece& piece, std::span<Frame> echoed, std::span<Frame> dry)
{
    constexpr float Repeat = 0.45f;
    constexpr float Inaudible = 0.01f;
    const auto delay = static_cast<size_t>(piece.echoFrames);
    if (delay == 0 || delay >= dry.size())
        return;
    for (size_t at = delay; at < echoed.size(); at += delay)
        MixCrossed(echoed.subspan(at), echoed.subspan(at - delay, delay), Repeat);

    // The end of a loop echoes at its beginning.
    if (piece.loops) {
        std::vector<Frame> end(echoed.end() - delay, echoed.end());
        float volume = Repeat;
        for (size_t at = 0; at < echoed.size() && volume > Inaudible; at += delay, volume *= Repeat) {
            MixCrossed(echoed.subspan(at), end, volume);
            for (Frame& frame : end)
                std::swap(frame.left, frame.right);
        }
        MixCrossed(dry, echoed.last(delay), 1);
    }
    MixCrossed(dry.subspan(delay), echoed, 1);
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
        PartMixer(part, piece, dry, echoed);
    MixEchoes(piece, echoed, dry);
    Master(dry);
    if (!piece.loops)
        FadeOut(dry);
    return dry;
}
} // namespace builder::sound
