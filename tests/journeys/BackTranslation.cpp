#include "tests/journeys/BackTranslation.h"

#include "builder/content/Draft.h"
#include "builder/content/Steps.h"
#include "core/text/NumberSeparators.h"

#include <optional>
#include <regex>

namespace {
struct Pair {
    std::string english;
    std::string translated;

    // The numbers of the placeholders in the translated text, in their order, and the words between them.
    std::vector<std::string> numbers;
    std::vector<std::string> words;
};

const std::regex Placeholder(R"(\{(\d+)[^}]*\})");

Pair MakePair(const std::string& english, const std::string& translated)
{
    Pair pair{english, translated};
    size_t end = 0;
    for (std::sregex_iterator each(translated.begin(), translated.end(), Placeholder), none; each != none; ++each) {
        pair.numbers.push_back((*each)[1]);
        pair.words.push_back(translated.substr(end, each->position() - end));
        end = each->position() + each->length();
    }
    pair.words.push_back(translated.substr(end));
    return pair;
}

std::vector<Pair> ReadPairs(const std::string& language)
{
    const builder::Draft draft = builder::ReadContent("content");
    std::vector<Pair> pairs;
    for (const auto& [tag, translated] : draft.translations.at(language))
        pairs.push_back(MakePair(*draft.FindText(tag), translated));
    return pairs;
}

// Returns what stands in the placeholders' places, or nothing when the text has other words.
std::optional<std::vector<std::string>> ValuesIn(const std::string& shown, const Pair& pair)
{
    if (!shown.starts_with(pair.words.front()))
        return {};
    std::vector<std::string> values;
    size_t at = pair.words.front().size();
    for (size_t i = 1; i < pair.words.size(); ++i) {
        const std::string& word = pair.words[i];
        const bool isLast = i + 1 == pair.words.size();
        const size_t next = isLast && shown.ends_with(word) ? shown.size() - word.size() : shown.find(word, at + 1);
        if (next == shown.npos || next < at)
            return {};
        values.push_back(shown.substr(at, next - at));
        at = next + word.size();
    }
    return at == shown.size() ? std::optional(values) : std::nullopt;
}

// Gives each number the separators that it has in English.
std::string WithEnglishNumbers(const std::string& shown, const core::NumberSeparators& separators)
{
    const auto isDigit = [&](size_t at) { return at < shown.size() && shown[at] >= '0' && shown[at] <= '9'; };
    std::string english;
    for (size_t at = 0; at < shown.size();) {
        const bool isBehindDigit = at > 0 && isDigit(at - 1);
        if (isBehindDigit && shown.substr(at).starts_with(separators.group) && isDigit(at + separators.group.size())) {
            english += ',';
            at += separators.group.size();
            continue;
        }
        english += isBehindDigit && shown[at] == separators.decimal && isDigit(at + 1) ? '.' : shown[at];
        ++at;
    }
    return english;
}
} // namespace

std::vector<std::string> EnglishOf(const std::string& shown, const std::string& language)
{
    struct Translation {
        std::vector<Pair> pairs;
        std::map<std::string, std::vector<std::string>> known;
    };

    static std::map<std::string, Translation> translations;

    if (!translations.contains(language))
        translations[language].pairs = ReadPairs(language);
    auto& [pairs, known] = translations[language];
    const auto [found, isNew] = known.try_emplace(shown);
    if (!isNew)
        return found->second;

    std::vector<std::string> originals;
    for (const Pair& pair : pairs) {
        const auto values = ValuesIn(shown, pair);
        const bool hasWords = std::ranges::any_of(pair.words, [](const std::string& word) { return word.size() > 1; });
        if (!values || !hasWords)
            continue;
        std::string english = pair.english;
        for (size_t i = 0; i < values->size(); ++i) {
            // A value may be a translated text itself, such as the name of a currency.
            const std::string inner = EnglishOf(values->at(i), language).front();
            const std::regex place(R"(\{)" + pair.numbers[i] + R"([^}]*\})");
            english = std::regex_replace(english, place, inner);
        }
        originals.push_back(std::move(english));
    }
    originals.push_back(WithEnglishNumbers(shown, core::NumberSeparators::Of(language)));
    return known[shown] = originals;
}
