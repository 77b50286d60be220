/*
 * Turns a clip's JSON into a new AnimationClip whose times are in seconds. ReadClip reads the
 * plain members first, because tracks and events both divide their frames by the rate. It then
 * passes each named key list to ReadTrack and the events to ReadEvents. Keys and events that don't
 * fit are told to the reader and left out, while the rest still loads.
 */
#include "engine/animation/AnimationClip.h"

#include "engine/assets/AssetReaders.h"
#include "engine/base/FieldsJson.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {
using ClipTrack = AnimationClip::Track;
using internal::JsonReader;
using Inside = JsonReader::Inside;

// The members of a clip's file, except its events.
struct ClipFile {
    float frames = 0; // the clip's length
    float rate = 30;  // frames per second
    bool loop = false;

    // Each track's name, with its keys. A key lists its frame and then the value.
    std::vector<internal::Named<std::vector<std::vector<float>>>> keys;
    FIELDS(ClipFile, frames, rate, loop, keys)
};

// An event, except the argument of its call.
struct EventFile {
    float frame = 0;
    std::string call;
    FIELDS(EventFile, frame, call)
};

// Creates the track that a name such as "Bip001 Spine", "Translate:position" or "Flash:Image.color.a" stands for. Any
// other colon belongs to the name of the bone.
ClipTrack TrackOf(const std::string& name)
{
    // The last colon splits the name, so "A:B:position" moves the object "A:B".
    const size_t colon = name.rfind(':');
    if (colon == std::string::npos)
        return {.object = name};
    const std::string object = name.substr(0, colon), what = name.substr(colon + 1);
    if (what == "position")
        return {.what = ClipTrack::What::Position, .object = object};
    if (what == "scale")
        return {.what = ClipTrack::What::Scale, .object = object};
    if (what.find('.') != std::string::npos)
        return {.what = ClipTrack::What::Number, .object = object, .number = what};
    return {.object = name};
}

ClipTrack ReadTrack(JsonReader& reader, const std::string& name, const std::vector<std::vector<float>>& keys,
                    float rate)
{
    ClipTrack track = TrackOf(name);
    // A frame and one number, or a frame and three.
    const size_t keyLength = track.what == ClipTrack::What::Number ? 2 : 4;
    for (size_t i = 0; i < keys.size(); ++i) {
        const Inside list(reader, "keys"), bone(reader, name), entry(reader, i);
        std::vector<float> key = keys[i];
        if (key.size() != keyLength) {
            reader.Tell(fmt::format("a key has {} numbers, not {}", keyLength, key.size()));
            continue;
        }
        // Pads a two-number key with zeros, so that key[2] and key[3] exist. At rate 30, {15, 0.5}
        // becomes time 0.5 with the values {0.5, 0, 0}.
        key.resize(4);
        track.keys.push_back({key[0] / rate, {key[1], key[2], key[3]}});
    }
    // Keys may stand in any order in the file; those with equal times keep their file order.
    std::ranges::stable_sort(track.keys, {}, &ClipTrack::Key::time);
    return track;
}

std::vector<AnimationClip::Event> ReadEvents(JsonReader& reader, const Json& json, float rate)
{
    std::vector<AnimationClip::Event> events;
    for (size_t i = 0; i < json.size(); ++i) {
        const Inside list(reader, "events"), entry(reader, i);
        EventFile event;
        std::optional<Value> argument;
        // An entry that is no object leaves `call` empty, so the check below tells it and drops
        // it.
        if (json.is_array() && json[i].is_object())
            argument = reader.ReadCall(event, json[i]);
        if (event.call.empty())
            reader.Tell("an event calls nothing");
        else
            events.push_back({event.frame / rate, event.call, argument.value_or(Value())});
    }
    std::ranges::stable_sort(events, {}, &AnimationClip::Event::time);
    return events;
}

Asset* ReadClip(JsonReader& reader, const Json& json)
{
    ClipFile file;
    // The events are taken out of a copy, since ClipFile has no field for them and `json` is still
    // needed below.
    Json members = json;
    members.erase("events");
    reader.Read(file, members);
    // The rate divides every time below, so zero or less falls back to 30.
    if (file.rate <= 0) {
        reader.Tell("rate: it must be above 0");
        file.rate = 30;
    }
    auto* clip = new AnimationClip;
    // 45 frames at rate 30 last 1.5 seconds.
    clip->length = file.frames / file.rate;
    clip->frameRate = file.rate;
    clip->loop = file.loop;
    for (const auto& [name, keys] : file.keys) {
        ClipTrack track = ReadTrack(reader, name, keys, file.rate);
        // A track left without keys is dropped.
        if (!track.keys.empty())
            clip->tracks.push_back(std::move(track));
    }
    if (json.contains("events"))
        clip->events = ReadEvents(reader, json["events"], file.rate);
    return clip;
}

const bool s_readsAnimationClip = internal::ReadsJson("frames", ReadClip);
} // namespace
} // namespace engine
