#include "engine/text/LineBreaks.h"

#include <string>

#include <gtest/gtest.h>

TEST(LineBreaks, FollowTheCustomsOfEachScript)
{
    struct Case {
        const char* what;

        // A new line may begin at each bar.
        const char* text;
    };

    const Case cases[] = {
        {"English: at spaces and after hyphens", "Don’t |auto-|guard |3,000.5 |“big” |hits, |ok?"},
        {"a name with two spaces", "Player  |1"},
        {"a figure keeps its signs", "HP |+20% |for |$5 |(x3)"},
        {"Russian: a dash begins no line", "Три |кнопки — |ваши |навыки."},
        {"French: signs and quotation marks stay with their words", "Succès |« Premiers |pas » |d’« Ash » : |obtenu !"},
        {"German: so does an ellipsis", "Warte |auf |den |Server …"},
        {"Chinese: between words, and closing marks stay", "選擇|三名|鬥士，|準備|好了嗎？"},
        {"and opening marks stay with what follows", "按|「開始」|獲得|1,000點。"},
        {"quotation marks need no spaces", "他說：|“出發|吧！”|共|三次"},
        {"Japanese: between phrases", "キャラクターを|選ぶ。"},
        {"and endings stay with their word", "ボックスを|開けましょう。|もう一度お試しください。"},
        {"so do particles, and the parts of a compound", "Mikaが|超必殺技を|使いました。"},
        {"also without an ending", "ブラックダイヤ|交換所"},
        {"Thai: between words, which no spaces separate", "เลือก|จอย|สาม|ตัว"},
        {"a noun stays with the prefix that makes it one", "ความชำนาญ|ของ|นักสู้|และ|ผู้เล่น"},
        {"a loan word keeps its syllables", "แรงก์|และ|แอ็กชัน"},
        {"Korean: at spaces alone", "세 |명의 |파이터를 |선택하세요. |레벨10 |달성!"},
        {"a particle after a foreign word", "HP가 |100이 |되면"},
        {"or after a quoted one", "‘받기’를 |누르세요."},
        {"nothing", ""},
        {"broken UTF-8", "a\xff |\xe6\x97"},
    };
    for (const Case& c : cases) {
        std::string text = c.text;
        std::erase(text, '|');
        std::string marked = text;
        size_t marks = 0;
        for (const size_t place : engine::FindLineBreaks(text))
            marked.insert(place + marks++, "|");
        EXPECT_EQ(marked, c.text) << c.what;
    }
}
