#pragma once
// What makes sounds heard: the audio device and the voices that it mixes on a thread of its own. Silent while none is
// open.
#include "engine/audio/Audio.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {
struct AudioClip::Samples {
    static std::shared_ptr<const Samples> Decode(std::string_view wave); // null when it can't be read

    double Seconds() const { return double(frames.size()) / rate; }

    struct Frame {
        float left = 0, right = 0;
    };

    std::vector<Frame> frames;
    int32_t rate = 48000;
};

// Called on the main thread. A voice is named by a number, which is harmless once it has ended.
struct Mixer {
    struct Sound {
        float volume = 1, pitch = 1;
        bool loops = false;
    };

    static bool Open(); // on the usual device; what plays goes on there. Only beside a window
    static void Close();
    static bool IsOpen();
    static void Pause(bool paused);
    // 0: too many play.
    static uint64_t Start(std::shared_ptr<const AudioClip::Samples> samples, double seconds, Sound sound);
    static void Change(uint64_t voice, Sound sound);
    static void Move(uint64_t voice, double seconds);
    static void End(uint64_t voice);
    static void Tidy();                // lets go of the sounds that have ended
    static void Silence();             // ends all voices
    static bool IsDevice(uint32_t id); // whether it is the open one
};
} // namespace engine
