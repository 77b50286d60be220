#pragma once
#include <string>
#include <utility>
#include <vector>

// What a synchronous test action answers.
struct OruResult {
    bool result = true;
    std::string message;
    std::vector<std::pair<std::string, std::string>> dict;
    std::vector<std::string> list;

    static const OruResult SUCCESS;
    static const OruResult FAIL;
};

// Builds a result in one expression: `OruResultBuilder::Builder("done").Put("gold", "5").Build()`.
class OruResultBuilder {
public:
    static OruResultBuilder Builder(bool result = true, std::string message = {});

    static OruResultBuilder Builder(std::string message) { return Builder(true, std::move(message)); }

    // Without this form, a literal would be taken for the flag.
    static OruResultBuilder Builder(const char* message) { return Builder(true, message); }

    OruResult Build() const { return m_result; }

    // Nothing calls these yet.

    OruResultBuilder& Add(std::string value);

    // Throws std::invalid_argument for a key that is already there.
    OruResultBuilder& Put(std::string key, std::string value);

    static OruResult SetTrueResult() { return OruResult::SUCCESS; }

    static OruResult SetFalseResult() { return OruResult::FAIL; }

private:
    OruResult m_result;
};
