#include "engine/AnimationClip.h"
#include "engine/Internal.h"
#include "engine/Log.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {
using Track = AnimationClip::Track;
using Problems = std::vector<std::string>;

// The members of a clip's file beside its keys and events.
struct ClipFile {
    float frames = 0, rate = 30;
    bool loop = false;
    FIELDS(ClipFile, frames, rate, loop)
};
struct EventFile {
    float frame = 0;
    std::string call;
    FIELDS(EventFile, frame, call)
};

Json Without(const Json& json, std::initializer_list<const char*> members)
{
    Json rest = json;
    if (rest.is_object())
        for (const char* member : members) rest.erase(member);
    return rest;
}
const Json& Member(const Json& json, const char* name)
{
    static const Json none;
    const auto found = json.find(name);
    return found == json.end() ? none : *found;
}

Value ArgumentOf(const Json& json)
{
    if (json.is_boolean()) return json.get<bool>();
    if (json.is_number_integer()) return json.get<int32_t>();
    if (json.is_number()) return json.get<float>();
    if (json.is_string()) return json.get<std::string>();       // also a number with a fraction: the method converts it
    return {};
}

// "Bip001 Spine", "Translate:position", "Flash:Image.color.a". Other colons belong to the bone's name.
Track TrackOf(const std::string& name)
{
    const size_t colon = name.rfind(':');
    if (colon == std::string::npos) return {.object = name};
    const std::string object = name.substr(0, colon), what = name.substr(colon + 1);
    if (what == "position") return {.what = Track::What::Position, .object = object};
    if (what == "scale") return {.what = Track::What::Scale, .object = object};
    if (what.find('.') != std::string::npos) return {.what = Track::What::Number, .object = object, .number = what};
    return {.object = name};
}

void ReadKeys(const Json& json, float rate, std::vector<Track>& tracks, Problems& problems)
{
    for (const auto& [name, keys] : json.items()) {
        Track track = TrackOf(name);
        const size_t width = track.what == Track::What::Number ? 2 : 4;
        std::vector<std::vector<float>> rows;
        ReadJson(rows, keys, &problems);
        for (std::vector<float>& row : rows) {
            if (row.size() != width) {
                problems.push_back(fmt::format("{}: a key has {} numbers, not {}", name, width, row.size()));
                continue;
            }
            row.resize(4);
            track.keys.push_back({row[0] / rate, {row[1], row[2], row[3]}});
        }
        std::stable_sort(track.keys.begin(), track.keys.end(), [](const auto& a, const auto& b) { return a.time < b.time; });
        if (!track.keys.empty()) tracks.push_back(std::move(track));
    }
}

void ReadEvents(const Json& json, float rate, std::vector<AnimationClip::Event>& events, Problems& problems)
{
    for (const Json& each : json) {
        EventFile event;
        ReadJson(event, Without(each, {"argument"}), &problems);
        if (event.call.empty()) problems.push_back("an event calls nothing");
        else events.push_back({event.frame / rate, event.call, ArgumentOf(Member(each, "argument"))});
    }
    std::stable_sort(events.begin(), events.end(), [](const auto& a, const auto& b) { return a.time < b.time; });
}

Asset* ReadClip(const Json& json, const std::string& path)
{
    Problems problems;
    ClipFile file;
    ReadJson(file, Without(json, {"keys", "events"}), &problems);
    if (file.rate <= 0) {
        problems.push_back("the rate must be above 0");
        file.rate = 30;
    }
    auto* clip = new AnimationClip;
    clip->length = file.frames / file.rate;
    clip->frameRate = file.rate;
    clip->loop = file.loop;
    ReadKeys(Member(json, "keys"), file.rate, clip->tracks, problems);
    ReadEvents(Member(json, "events"), file.rate, clip->events, problems);
    for (const std::string& problem : problems) Log::Warning("{}: {}", path, problem);
    return clip;
}
const bool reads = internal::ReadsJson("frames", ReadClip);
}
}
