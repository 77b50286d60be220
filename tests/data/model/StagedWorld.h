#pragma once
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"

#include <gtest/gtest.h>

// A test that decides the texts and the server's time. Tags that it doesn't list stand for themselves.
class StagedWorld : public testing::Test {
protected:
    StagedWorld()
    {
        StringFormatter::ByTag = [this](std::string_view tag) {
            const auto text = m_texts.find(std::string(tag));
            return text != m_texts.end() ? text->second : std::string(tag);
        };
        DateTimeExts::ServerTimeNow = [this] { return DateTimeExts::ToDateTime(m_now); };
    }

    ~StagedWorld() override
    {
        StringFormatter::ByTag = m_byTagBefore;
        DateTimeExts::ServerTimeNow = m_clockBefore;
    }

    std::map<std::string, std::string> m_texts;
    int64_t m_now = 1'700'000'000'000; // ms since 1970

private:
    std::function<std::string(std::string_view)> m_byTagBefore = StringFormatter::ByTag;
    std::function<DateTime()> m_clockBefore = DateTimeExts::ServerTimeNow;
};
