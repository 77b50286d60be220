#include "builder/content/Pages.h"

#include "builder/content/Draft.h"

#include <fmt/format.h>

namespace builder {
namespace {
std::string FillInTags(std::string page, const std::map<std::string, std::string>& texts, const std::string& file)
{
    for (size_t begin = 0; (begin = page.find('{', begin)) != page.npos;) {
        const size_t end = std::min(page.find('}', begin), page.size());
        const std::string tag = page.substr(begin + 1, end - begin - 1);
        const auto text = texts.find(tag);
        if (text == texts.end())
            throw ContentError(file, fmt::format("there is no text {}", tag));
        page.replace(begin, end + 1 - begin, text->second);
        begin += text->second.size();
    }
    return page;
}
} // namespace

FileMap PageFiles(const Draft& draft)
{
    FileMap files;
    for (const std::string& file : draft.FilesBelow("pages")) {
        const std::string page = draft.Read(file);
        if (!file.ends_with(".html")) {
            files[file] = page;
            continue;
        }
        files[file] = FillInTags(page, draft.serverTexts, file);
        for (const auto& [language, translation] : draft.translations)
            files[TranslatedPage(file, language)] =
                FillInTags(page, draft.Translated(draft.serverTexts, language), file);
    }
    return files;
}

std::string TranslatedPage(std::string page, const std::string& language)
{
    return page.insert(std::min(page.rfind('.'), page.size()), '.' + language);
}
} // namespace builder
