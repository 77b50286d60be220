// The samples that the builder computes.
#include "builder/content/sound/Synth.h"
#include "engine/audio/Mixer.h"

#include <gmock/gmock.h>

namespace {
using namespace builder::sound;

// A held note that goes on beyond the end of the piece.
Piece PieceWithLongNote(bool loops)
{
    constexpr int32_t Frames = 20 * FramesPerBlock;
    return {.parts = {{.instrument = {.wave = Shape::Triangle, .sustain = 1, .echo = 0.3},
                       .notes = {{.at = 0, .length = Frames, .pitch = 69},
                                 {.at = Frames / 2.0, .length = Frames, .pitch = 57}}}},
            .frames = Frames,
            .echoFrames = Frames / 7.0,
            .loops = loops};
}
} // namespace

TEST(Music, GoesOnOverTheSeamOfALoopInItsFile)
{
    const std::vector<Frame> rendered = Render(PieceWithLongNote(true));
    const std::string file = CompressedWaveFile(rendered);
    const auto decoded = engine::AudioClip::Samples::Decode(file);
    ASSERT_TRUE(decoded);
    ASSERT_EQ(decoded->frames.size(), rendered.size()) << "a gap in every round";
    EXPECT_EQ(decoded->rate, SampleRate);
    EXPECT_NEAR(engine::AudioClip::Samples::SecondsOf(file), decoded->Seconds(), 1e-3);

    double error = 0;
    double power = 0;
    float largestStep = 0;
    for (size_t i = 0; i < rendered.size(); ++i) {
        error += std::pow(decoded->frames[i].right - rendered[i].right, 2);
        power += std::pow(rendered[i].right, 2);
        if (i > 0)
            largestStep = std::max(largestStep, std::abs(decoded->frames[i].left - decoded->frames[i - 1].left));
    }
    EXPECT_LT(error, power / 1000) << "the compression is heard";
    EXPECT_LE(std::abs(decoded->frames.front().left - decoded->frames.back().left), largestStep);
}

TEST(Music, FadesOutWhenItIsPlayedOnce)
{
    const std::vector<Frame> rendered = Render(PieceWithLongNote(false));
    EXPECT_NEAR(rendered.back().left, 0, 1e-3);
    EXPECT_NEAR(rendered.back().right, 0, 1e-3);
}
