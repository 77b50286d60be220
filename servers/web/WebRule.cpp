#include "servers/web/WebRule.h"

#include "servers/Backend.h"

namespace servers {
std::string ServerText(const Call& call, const std::string& tag)
{
    const auto& textsByLanguage = call.backend.Content().serverTexts;
    const std::string& name = call.account.language;

    // Only traditional Chinese has another name in the content than in the client.
    const auto found = textsByLanguage.find(name == "tc" ? "zh_tw" : name);
    const auto& texts = found == textsByLanguage.end() ? textsByLanguage.at("en") : found->second;
    const auto text = texts.find(tag);
    return text == texts.end() ? "" : text->second;
}

static std::map<std::string, WebRule>& WebRulesByPath()
{
    static std::map<std::string, WebRule> rules;
    return rules;
}

bool AddWebRules(std::initializer_list<WebRule> rules)
{
    for (const WebRule& rule : rules)
        if (!WebRulesByPath().emplace(rule.path, rule).second)
            throw std::logic_error("the web API has two rules for " + rule.path);
    return true;
}

const WebRule* FindWebRule(const std::string& path)
{
    const auto found = WebRulesByPath().find(path);
    return found == WebRulesByPath().end() ? nullptr : &found->second;
}
} // namespace servers
