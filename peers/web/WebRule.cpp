#include "peers/web/WebRule.h"

namespace peers {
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
} // namespace peers
