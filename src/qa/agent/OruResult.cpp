#include "qa/agent/OruResult.h"

const OruResult OruResult::SUCCESS{.result = true};
const OruResult OruResult::FAIL{.result = false};

OruResultBuilder OruResultBuilder::Builder(bool result, std::string message)
{
    OruResultBuilder builder;
    builder.m_result = {.result = result, .message = std::move(message)};
    return builder;
}

// --- Nothing calls these yet ---

OruResultBuilder& OruResultBuilder::Put(std::string key, std::string value)
{
    if (std::ranges::any_of(m_result.dict, [&](const auto& entry) { return entry.first == key; }))
        throw std::invalid_argument("the result already has the key " + key);
    m_result.dict.emplace_back(std::move(key), std::move(value));
    return *this;
}

OruResultBuilder& OruResultBuilder::Add(std::string value)
{
    m_result.list.push_back(std::move(value));
    return *this;
}
