#include "app/settings/LanguageManager.h"
#include "core/ids/settings.h"
#include "data/tables/events/QuestProto.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/texts/ProhibitedNameTable.h"
#include "data/tables/texts/ProhibitedWordsTable.h"
#include "data/tables/texts/ServerErrorMessageTable.h"
#include "data/tables/texts/StringTable.h"

#include <gtest/gtest.h>

using namespace TableData;

TEST(StringTable, UnderlinedSpansAreCapitalsInEnglishOnly)
{
    struct Case {
        const char* stored;
        const char* english;
        const char* japanese;
    };

    const Case cases[] = {
        {"A <u>bc</u> d", "A BC d", "A bc d"}, {"<u>x</u><u>é</u>", "XÉ", "xé"},    {"<u>abc", "ABC", "abc"},
        {"<u></u>abc", "abc", "abc"},          {"<u>a<u>b</u>c</u>", "abc", "abc"}, {"a</u><u>b</u>", "ab", "ab"},
        {"<u>a\\nb</u>", "A\nB", "a\nb"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.stored);
        LanguageManager::SetLanguageType(LanguageManager_eLanguage::en);
        StringTable::SetRows({{"Tag", c.stored}});
        EXPECT_EQ(StringTable::ByTag("Tag"), c.english);
        EXPECT_EQ(StringTable::ByTagOrDefault("Tag"), c.stored);
        LanguageManager::SetLanguageType(LanguageManager_eLanguage::ja);
        StringTable::SetRows({{"Tag", c.stored}});
        EXPECT_EQ(StringTable::ByTag("Tag"), c.japanese);
    }
}

TEST(StringTable, TheFirstTextOfATagStays)
{
    // The hash can't tell "@" from "`".
    StringTable::SetRows({{"Lobby.Title.Name", "first"}, {"LOBBY.title.NAME", "second"}, {"a@", "at"}, {"a`", "tick"}});
    const std::string& held = StringTable::ByTag(" lobby.TITLE.name\t");
    EXPECT_EQ(held, "first");
    EXPECT_EQ(StringTable::ByTag("a`"), "tick");
    EXPECT_EQ(StringTable::ByTagOrDefault("Unknown"), "Unknown");

    for (int32_t i = 0; i < 1000; ++i)
        StringTable::AddData({"Tag" + std::to_string(i), std::to_string(i)});
    for (int32_t i = 0; i < 1000; ++i)
        ASSERT_EQ(StringTable::ByTag("tag" + std::to_string(i)), std::to_string(i));
    StringTable::DataPurge();
    EXPECT_EQ(StringTable::ByTag("Tag1"), "");
    EXPECT_EQ(held, "first") << "a text outlives growth and purge";
}

TEST(ServerErrorMessageTable, ACodeWithoutATextGetsTheGeneralOne)
{
    StringTable::SetRows({{"Known", "Full ({0})"}, {"System.ClientCode.NetworkErrorCode21.Name", "Error {0}"}});
    ServerErrorMessageTable::SetRows({{1, "Known"}, {2, "Unknown"}, {3, ""}});
    EXPECT_EQ(ServerErrorMessageTable::GetMessage(1), "Full (1)");
    EXPECT_EQ(ServerErrorMessageTable::GetMessage(2), "Error 2");
    EXPECT_EQ(ServerErrorMessageTable::GetMessage(3), "");
    EXPECT_EQ(ServerErrorMessageTable::GetMessage(4), "");
}

TEST(ProhibitedNameTable, TestsEachWordOfAName)
{
    ProhibitedNameTable::SetRows({{1, "äb", ""}, {2, "", "cd"}});
    EXPECT_TRUE(ProhibitedNameTable::IncludeWordSame("xxÄByy zz"));
    EXPECT_FALSE(ProhibitedNameTable::IncludeWordSame("ä b"));
    EXPECT_TRUE(ProhibitedNameTable::EqualsWordExact("zz  CD"));
    EXPECT_FALSE(ProhibitedNameTable::EqualsWordExact("cde  "));
    EXPECT_EQ(ProhibitedNameTable::TextSanitize("\u0E48a b\u3000c\r\n", false), "\u0E48abc");
}

TEST(ProhibitedWordsTable, NamesTheFirstRuleThatANameBreaks)
{
    using enum LanguageManager_eLanguage;

    struct Case {
        LanguageManager_eLanguage language;
        const char* name;
        std::string error;
    };

    const Case cases[] = {
        {ko, "", "empty"},
        {ko, "가", "short"},
        {ko, "가가가가가가가가가가가가", ""},
        {ko, "가가가가가가가가가가가가가", "long"},
        {ko, "xaBx", "word"},
        {ko, "xx!", "word"},
        {ja, "xx!", ""},
        {ja, "a!B", "word"},
        {ja, "x x", "blank"},
        {ja, "!\u0E48x", "word"},
    };
    StringTable::SetRows({{"System.IDCreate.NicknameMsg.Name", "empty"},
                          {"System.IDCreate.NicknameErrorMsgShortNick.Name", "short"},
                          {"System.IDCreate.NicknameErrorMsgLongNick.Name", "long"},
                          {"System.IDCreate.NicknameErrorMsgNGWordNick.Name", "word"},
                          {"System.IDCreate.NicknameErrorMsgContainBlank.Name", "blank"}});
    ProhibitedWordsTable::SetRows({{1, "ab"}, {2, ""}});
    ProhibitedWordsTable::SetAllowedCharacters("x가 aB\u0E48");
    std::string error;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        LanguageManager::SetLanguageType(c.language);
        EXPECT_EQ(ProhibitedWordsTable::CheckName(c.name, error), c.error.empty());
        EXPECT_EQ(error, c.error);
    }
    StringTable::DataPurge();
    EXPECT_FALSE(ProhibitedWordsTable::CheckName("aB", error)) << "also when the message has no text";
}

TEST(ContentTexts, AnItemNamesItsFighter)
{
    StringTable::SetRows({{"Card", "Card of {CharacterName}"}, {"Fighter", "Ash"}});
    CharacterTable::SetRows({{.characterIndex = 1, .characterNameTag = "Fighter"}});
    ItemProto item;
    item.itemNameTag = "Card";
    item.characterIndex = 1;
    EXPECT_EQ(item.name(), "Card of Ash");
}

TEST(ContentTexts, TheTermsOfAQuestPickItsNumbers)
{
    struct Case {
        int32_t terms;
        const char* tag;
        const char* name;
    };

    const Case cases[] = {{1, "One", "<40>"},       {16, "One", "<30>"},      {64, "One", "<10>"},
                          {1402, "Two", "<20 10>"}, {3602, "Two", "<40 10>"}, {2004, "One", "<40>!"}};
    StringTable::SetRows({{"One", "<{0}>"},
                          {"Two", "<{0} {1}>"},
                          {"System.Quest.EpicMission.NoClearTicket", "!"},
                          {"System.Quest.EventMissionBoard.Daily", "Daily"}});
    QuestProto quest{.completeTermsTypeValue1 = 10,
                     .completeTermsTypeValue2 = 20,
                     .completeTermsTypeValue3 = 30,
                     .completeTermsTypeValue4 = 40,
                     .passEXP = "1;10,x;20,3"};
    for (const Case& c : cases) {
        quest.completeTermsType = c.terms;
        quest.questNameTag = c.tag;
        EXPECT_EQ(quest.Name(), c.name) << c.terms;
    }
    quest.questType = 12;
    EXPECT_EQ(quest.Name(), "Daily <40>!");
    EXPECT_EQ(quest.PassPoint(), (std::vector<std::pair<int32_t, int32_t>>{{1, 10}, {0, 20}}));
}
