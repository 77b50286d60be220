// The step that reads music/ and renders each piece. docs/content.md describes the notation.
#include "builder/content/Steps.h"
#include "builder/content/sound/Synth.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include <fmt/format.h>

namespace builder {
namespace {
using namespace sound;

const std::string InstrumentsFile = "music/Instruments.json";

// --- Notes and chords ---

std::vector<std::string_view> Split(std::string_view text, char separator)
{
    std::vector<std::string_view> parts;
    for (size_t end = 0; end != text.npos; text.remove_prefix(end == text.npos ? 0 : end + 1)) {
        end = text.find(separator);
        std::string_view part = text.substr(0, end);
        while (part.starts_with(' '))
            part.remove_prefix(1);
        while (part.ends_with(' '))
            part.remove_suffix(1);
        if (!part.empty())
            parts.push_back(part);
    }
    return parts;
}

// Reads a letter with its sharp or flat off the front, as semitones above c.
std::optional<int32_t> ReadPitchClass(std::string_view& text)
{
    constexpr int32_t Semitones[] = {9, 11, 0, 2, 4, 5, 7}; // a to g
    const char letter = text.empty() ? ' ' : static_cast<char>(text[0] | 0x20);
    if (letter < 'a' || letter > 'g')
        return {};
    int32_t pitch = Semitones[letter - 'a'];
    text.remove_prefix(1);
    if (text.starts_with('#') || text.starts_with('b')) {
        pitch += text[0] == '#' ? 1 : -1;
        text.remove_prefix(1);
    }
    return pitch;
}

// "c4" is 60.
std::optional<int32_t> ReadNote(std::string_view text)
{
    const std::optional<int32_t> pitchClass = ReadPitchClass(text);
    if (!pitchClass || text.size() != 1 || text[0] < '0' || text[0] > '9')
        return {};
    return *pitchClass + 12 * (text[0] - '0' + 1);
}

struct Chord {
    int32_t root = 0;

    // The semitones of the degrees 1 to 7 above the root.
    std::array<int32_t, 7> degrees{};
};

Chord ReadChord(std::string_view text, const std::string& origin)
{
    using Degrees = std::array<int32_t, 7>;
    static const std::map<std::string_view, Degrees> Kinds = {
        {"", {0, 2, 4, 5, 7, 9, 11}},    {"m", {0, 2, 3, 5, 7, 9, 10}},    {"7", {0, 2, 4, 5, 7, 9, 10}},
        {"sus", {0, 2, 5, 5, 7, 9, 10}}, {"sus2", {0, 2, 2, 5, 7, 9, 10}}, {"dim", {0, 2, 3, 5, 6, 8, 9}},
        {"aug", {0, 2, 4, 5, 8, 9, 10}},
    };
    std::string_view rest = text;
    const std::optional<int32_t> root = ReadPitchClass(rest);
    const auto kind = Kinds.find(rest);
    if (!root || kind == Kinds.end())
        throw ContentError(origin, fmt::format("{} is no chord", text));
    return {.root = *root, .degrees = kind->second};
}

// Moves a pitch by octaves to the first place at or above `from`.
int32_t PitchFrom(int32_t from, int32_t pitch)
{
    return from + ((pitch - from) % 12 + 12) % 12;
}

std::optional<int32_t> ReadDegree(std::string_view text, const Chord& chord, const Instrument& instrument)
{
    int32_t degree = 0;
    for (const char digit : text) {
        if (digit < '0' || digit > '9')
            return {};
        degree = degree * 10 + digit - '0';
    }
    if (degree < 1 || degree > 22)
        return {};
    const int32_t interval = chord.degrees[(degree - 1) % 7] + 12 * ((degree - 1) / 7);
    if (instrument.isClose)
        return PitchFrom(instrument.from, chord.root + interval);
    return PitchFrom(instrument.from, chord.root) + interval;
}

// --- Instruments ---

Instrument ReadInstrument(Json json, const Json& known, const std::string& origin)
{
    if (json.contains("like")) {
        Json merged = known.at(json["like"].get<std::string>());
        json.erase("like");
        merged.merge_patch(json);
        json = std::move(merged);
    }
    CheckMembers(json,
                 {"wave", "duty", "attack", "decay", "sustain", "release", "volume", "pan", "detune", "vibrato",
                  "cutoff", "sweep", "echo", "from", "close", "kit"},
                 origin);
    Instrument instrument{.wave = ReadShape(json.value("wave", "square"), origin)};
    const std::pair<const char*, double Instrument::*> numbers[] = {
        {"duty", &Instrument::duty},       {"attack", &Instrument::attack},   {"decay", &Instrument::decay},
        {"sustain", &Instrument::sustain}, {"release", &Instrument::release}, {"volume", &Instrument::volume},
        {"pan", &Instrument::pan},         {"detune", &Instrument::detune},   {"vibrato", &Instrument::vibrato},
        {"cutoff", &Instrument::cutoff},   {"sweep", &Instrument::sweep},     {"echo", &Instrument::echo},
    };
    for (const auto& [name, member] : numbers)
        instrument.*member = json.value(name, instrument.*member);
    instrument.isClose = json.value("close", false);
    const std::string from = json.value("from", "c3");
    const std::optional<int32_t> lowest = ReadNote(from);
    if (!lowest)
        throw ContentError(origin, fmt::format("{} is no note", from));
    instrument.from = *lowest;
    const Json kit = json.value("kit", Json::object());
    for (const auto& [letter, sound] : kit.items())
        instrument.kit[letter.at(0)] = ReadTones(sound, origin + ", " + letter);
    return instrument;
}

// --- The piece ---

struct Bar {
    double start = 0;  // frames
    double length = 0; // frames
    std::vector<Chord> chords;
};

// Collects the notes of one instrument, bar by bar.
class PartReader {
public:
    explicit PartReader(Instrument instrument) : part{.instrument = std::move(instrument)} {}

    // The tokens of `text` share the bar evenly.
    void Read(std::string_view text, const Bar& bar, const std::string& origin)
    {
        const std::vector<std::string_view> tokens = Split(text, ' ');
        const double length = bar.length / tokens.size();
        for (size_t i = 0; i < tokens.size(); ++i) {
            if (tokens[i] == "-")
                Prolong(length);
            else if (tokens[i] == ".")
                m_soundingCount = 0;
            else
                Begin(tokens[i], bar.start + i * length, length, bar.chords[i * bar.chords.size() / tokens.size()],
                      origin);
        }
    }

    // In a bar without a text, the instrument is silent.
    void Pause() { m_soundingCount = 0; }

    Part part;

private:
    void Prolong(double length)
    {
        for (Note& note : std::span(part.notes).last(m_soundingCount))
            note.length += length;
    }

    void Begin(std::string_view token, double at, double length, const Chord& chord, const std::string& origin)
    {
        constexpr float Quiet = 0.5f;
        const bool isQuiet = token.ends_with('?');
        if (isQuiet)
            token.remove_suffix(1);
        const std::vector<std::string_view> names = Split(token, '+');
        for (const std::string_view name : names)
            part.notes.push_back(
                {.at = at, .length = length, .pitch = ReadPitch(name, chord, origin), .volume = isQuiet ? Quiet : 1});
        m_soundingCount = names.size();
    }

    int32_t ReadPitch(std::string_view name, const Chord& chord, const std::string& origin) const
    {
        const Instrument& instrument = part.instrument;
        std::optional<int32_t> pitch;
        if (!instrument.kit.empty())
            pitch = name.size() == 1 && instrument.kit.contains(name[0]) ? std::optional(name[0]) : std::nullopt;
        else if (pitch = ReadNote(name); !pitch)
            pitch = ReadDegree(name, chord, instrument);
        if (!pitch)
            throw ContentError(origin, fmt::format("{} is no note, degree or drum", name));
        return *pitch;
    }

    // How many notes a "-" prolongs.
    size_t m_soundingCount = 0;
};

std::vector<Bar> ReadBars(const Json& section, double start, double length, const std::string& origin)
{
    std::vector<Bar> bars;
    const std::string chords = section.at("chords");
    for (const std::string_view text : Split(chords, '|')) {
        Bar& bar = bars.emplace_back(Bar{.start = start + bars.size() * length, .length = length});
        for (const std::string_view chord : Split(text, ' '))
            bar.chords.push_back(ReadChord(chord, origin));
    }
    return bars;
}

// A part with fewer bars than the section begins again.
void ReadPart(PartReader& reader, const Json& section, const std::string& name, const std::vector<Bar>& bars,
              const std::string& origin)
{
    const std::string text = section.value(name, "");
    const std::vector<std::string_view> texts = Split(text, '|');
    for (size_t i = 0; i < bars.size(); ++i) {
        if (texts.empty())
            reader.Pause();
        else
            reader.Read(texts[i % texts.size()], bars[i], fmt::format("{}, {}, bar {}", origin, name, i + 1));
    }
}

Json ReadSections(const Json& json, const std::map<std::string, PartReader>& readers, const std::string& origin)
{
    Json sections = Json::object();
    for (const auto& [name, own] : json.items()) {
        Json section = own.contains("like") ? sections.at(own["like"].get<std::string>()) : Json::object();
        section.merge_patch(own);
        section.erase("like");
        for (const auto& [part, text] : section.items())
            if (part != "chords" && !readers.contains(part))
                throw ContentError(origin, fmt::format("{} plays {}, which is no instrument", name, part));
        sections[name] = std::move(section);
    }
    return sections;
}

Piece ReadPiece(const Json& json, const Json& instruments, const std::string& origin)
{
    CheckMembers(json, {"path", "beatsPerMinute", "beats", "loops", "instruments", "sections", "order"}, origin);
    std::map<std::string, PartReader> readers;
    for (const auto& [name, instrument] : json.at("instruments").items())
        readers.emplace(name, ReadInstrument(instrument, instruments, origin + ", " + name));
    const Json sections = ReadSections(json.at("sections"), readers, origin);

    Piece piece{.loops = json.value("loops", true)};
    int32_t barCount = 0;
    for (const Json& name : json.at("order"))
        barCount += std::ranges::count(sections.at(name.get<std::string>()).at("chords").get<std::string>(), '|') + 1;

    // The tempo gives way a little, so that the piece is a whole number of blocks.
    const int32_t beats = json.value("beats", 4);
    const double beat = SampleRate * 60 / json.at("beatsPerMinute").get<double>();
    piece.frames = static_cast<int32_t>(std::lround(barCount * beats * beat / FramesPerBlock)) * FramesPerBlock;
    const double barLength = double(piece.frames) / barCount;
    piece.echoFrames = barLength / beats * 0.75;

    double start = 0;
    for (const Json& name : json.at("order")) {
        const Json& section = sections.at(name.get<std::string>());
        const std::string place = fmt::format("{}, {}", origin, name.get<std::string>());
        const std::vector<Bar> bars = ReadBars(section, start, barLength, place);
        for (auto& [part, reader] : readers)
            ReadPart(reader, section, part, bars, place);
        start += bars.size() * barLength;
    }
    for (auto& [name, reader] : readers)
        piece.parts.push_back(std::move(reader.part));
    return piece;
}
} // namespace

void AddMusic(Draft& draft)
{
    const Json instruments = draft.ReadJsonFile(InstrumentsFile);
    for (const std::string& file : draft.FilesBelow("music")) {
        if (file == InstrumentsFile)
            continue;
        AtPlace(file, [&] {
            const Json json = draft.ReadJsonFile(file);
            const Piece piece = ReadPiece(json, instruments, file);
            draft.AddFile(
                json.at("path").get<std::string>() + ".wav", [piece] { return CompressedWaveFile(Render(piece)); },
                file);
        });
    }
}
} // namespace builder
