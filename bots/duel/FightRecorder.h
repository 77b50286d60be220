#pragma once
#include <array>
#include <memory>
#include <string>

namespace bots {
// Writes down the state of every certain frame of the online rounds that this program fights, for as long as it lives.
// Each round has a file of its own below the data folder. Two clients that agree write the same.
//
// A frame is certain once the inputs of both players have arrived, so that no rollback changes it any more.
class FightRecorder {
public:
    explicit FightRecorder(std::string dataFolder);
    FightRecorder(const FightRecorder&) = delete;
    ~FightRecorder();

private:
    struct Recording;

    std::shared_ptr<Recording> m_recording;
};

// Names the first value that differs in what two clients have recorded of their match, such as
// "round 2, frame 812: left.moveController.velocity.x 1.25 / 1.26". Returns an empty text when there is none.
std::string FirstDifference(const std::string& dataFolderOne, const std::string& dataFolderTwo, int32_t rounds);

// Counts the blows that the left and the right fighter have guarded in a round, as a client has recorded it. Leaves out
// what comes after the end frame: there each client plays a few frames more, and not equally many.
std::array<int32_t, 2> CountGuardedBlows(const std::string& dataFolder, int32_t round, int32_t endFrame);
} // namespace bots
