#include "assets/ParallelFileWriter.h"
#include "tests/engine/TestFolder.h"

#include <gtest/gtest.h>

TEST(ParallelFileWriter, StoresEveryFileAndNamesTheOneThatFailed)
{
    constexpr size_t Count = 40;
    constexpr size_t Blocked = 21;
    const TestFolder folder;
    const auto pathOf = [&](size_t index) { return folder.path + "/" + std::to_string(index); };
    Files::Write(pathOf(Blocked) + "/makes a folder of it", "");

    ParallelFileWriter writer;
    for (size_t i = 0; i < Count; ++i)
        writer.Write(pathOf(i), std::string(i, 'x'));
    const std::vector<FileError> results = writer.Finish();

    ASSERT_EQ(results.size(), Count);
    for (size_t i = 0; i < Count; ++i) {
        EXPECT_EQ(results[i] == FileError::None, i != Blocked) << i;
        EXPECT_EQ(Files::Size(pathOf(i)), i == Blocked ? -1 : int64_t(i));
    }
}
