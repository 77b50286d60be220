#include "assets/BundleLists.h"

#include <gtest/gtest.h>

using namespace std::literals;

TEST(RemoteBundleList, ReadsEveryKindOfLineAndDropsNamesThatLeaveTheFolder)
{
    const auto read = SnapshotInfo::Parse("\xEF\xBB\xBFone:aa:1\r\nbare\rhalf:bb\n\none:cc:1024:more\n"
                                          "../up:dd:1\n/root:dd:1\na\\b:dd:1\nnul\0:dd:1\na..b:ee:2"sv);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->list, (std::vector<std::string>{"one", "bare", "half", "", "one", "a..b"}));
    ASSERT_EQ(read->bundleInfo.size(), 2u);
    EXPECT_EQ(read->bundleInfo.at("one").hash, "cc");
    EXPECT_EQ(read->bundleInfo.at("one").size, 1024);

    for (const char* unreadable : {"a:h:", "a:h:1x", "a:h:2147483648"})
        EXPECT_FALSE(SnapshotInfo::Parse(unreadable)) << unreadable;
}

TEST(LocalBundleList, KeepsTheEntriesBeforeADamagedOne)
{
    const std::string first = "\1\0\0\0a\2\0\0\0hh"s;
    LocalBundleList list{{{"a", "hh"}, {std::string(1025, 'x'), "too long"}}};
    EXPECT_EQ(list.Write(), first);

    const std::pair<const char*, std::string> damages[] = {
        {"cut short", "\1\0\0\0b\2\0\0\0h"s},
        {"negative length", "\xFF\xFF\xFF\xFF"s},
        {"too long", "\1\4\0\0"s + std::string(1025, 'b') + "\0\0\0\0"s},
        {"the same name, up to its zero byte", "\3\0\0\0a\0z\0\0\0\0"s},
    };
    for (const auto& [what, damage] : damages) {
        EXPECT_FALSE(list.Read(first + damage)) << what;
        EXPECT_EQ(list.Write(), first) << what;
    }
    EXPECT_TRUE(list.Read(""));
    EXPECT_TRUE(list.hashes.empty());
}
