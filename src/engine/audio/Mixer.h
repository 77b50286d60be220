#pragma once
#include "engine/audio/Audio.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {
// A decoded sound, as stereo frames of floats.
struct AudioClip::Samples {
    // Decodes the bytes of a WAV file. Returns null when they can't be read or hold no sound.
    static std::shared_ptr<const Samples> Decode(std::string_view wave);

    // Returns how long the sound of a WAV file lasts, as its head says, without decoding it. Returns 0 when there is
    // none.
    static double SecondsOf(std::string_view wave);

    double Seconds() const { return double(frames.size()) / rate; }

    struct Frame {
        float left = 0;
        float right = 0;
    };

    std::vector<Frame> frames;
    int32_t rate = 48000; // frames per second
};

// The audio device and the voices that it plays. The game uses AudioSource, which drives the mixer.
// Call it from the main thread; the mixing itself runs on the device's thread.
// A voice is known by a number that is never reused. Calls with 0, or with a voice that has ended, do nothing.
struct Mixer {
    // How a voice plays. A pitch of 0 holds the voice where it is.
    struct Sound {
        float volume = 1;
        float pitch = 1;
        bool loops = false;
    };

    // Opens the system's default device, and returns whether a device is open. Without a window none opens.
    static bool Open();

    // The voices are kept, and go on when a device is opened again.
    static void Close();

    static bool IsOpen();

    // Whether a device is open and still asks for sound. A paused one needn't.
    static bool IsPlaying();

    // Pauses or resumes all sound. A device that is opened meanwhile stays silent too.
    static void Pause(bool paused);

    // Starts a voice `seconds` into the samples, and returns its number. Returns 0 when all 64 voices are taken.
    static uint64_t Start(std::shared_ptr<const AudioClip::Samples> samples, double seconds, Sound sound);

    static void Change(uint64_t voice, Sound sound);
    static void Seek(uint64_t voice, double seconds);
    static void End(uint64_t voice);

    // Frees the voices that have ended, and their samples, for reuse. The device's thread never frees anything, so
    // this must be called every frame.
    static void ReleaseEndedVoices();

    // Ends and frees all voices.
    static void Silence();

    // Whether `id` is SDL's number for the open device.
    static bool IsDevice(uint32_t id);
};
} // namespace engine
