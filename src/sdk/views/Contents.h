#pragma once
#include "sdk/bridge/Result.h"

#include <vector>

namespace VelquorS {
// A page of the publisher's web views: its name on the wire, and the data that pick its variant.
struct Contents {
    static constexpr const char* KEY_TYPE = "type";
    static constexpr const char* KEY_PARAM = "param";

    struct Notice {
        static Contents Intro() { return OfType("Notice", "intro"); }

        static Contents InGame() { return OfType("Notice", "ingame"); }
    };

    struct ChannelConnect {
        static Contents Default() { return OfType("ChannelConnect", "default"); }

        static Contents Guest() { return OfType("ChannelConnect", "guest"); }

        static Contents Link() { return OfType("ChannelConnect", "link"); }
    };

    struct CustomerSupport {
        static Contents Home() { return OfType("CustomerSupport", "home"); }

        static Contents Faq() { return OfType("CustomerSupport", "faq"); }

        static Contents Inquiry() { return OfType("CustomerSupport", "inquiry"); }

        static Contents Guide() { return OfType("CustomerSupport", "guide"); }

        static Contents InquiryHistory() { return OfType("CustomerSupport", "inquiryHistory"); }
    };

    struct Forum {
        static Contents Official() { return OfType("Forum", "official", std::nullopt); }

        static Contents Guild(std::string guildId) { return OfType("Forum", "guild", std::move(guildId)); }

        static Contents Intro() { return OfType("Forum", "intro", std::nullopt); }
    };

    struct Promotion {
        static Contents Main() { return OfType("Promotion", "main"); }

        static Contents Event() { return OfType("Promotion", "event"); }

        static Contents Etc() { return OfType("Promotion", "etc"); }

        static Contents Location(int32_t location) { return OfType("Promotion", "location", std::to_string(location)); }

        // Nothing calls this yet.
        static Contents Monitoring() { return OfType("Promotion", "monitoring"); }
    };

    static Contents CommonWebView(std::string url) { return {"CommonWebView", {{KEY_PARAM, std::move(url)}}}; }

    static Contents GameGuide(MaybeText menuId) { return {"GameGuide", {{KEY_PARAM, std::move(menuId)}}}; }

    static Contents Coupon() { return {"Coupon", {}}; }

    static Contents SelfCertification() { return {"SelfCertification", {}}; }

    static Contents OfType(std::string page, std::string type)
    {
        return {std::move(page), {{KEY_TYPE, std::move(type)}}};
    }

    static Contents OfType(std::string page, std::string type, MaybeText param)
    {
        return {std::move(page), {{KEY_TYPE, std::move(type)}, {KEY_PARAM, std::move(param)}}};
    }

    std::string Name;
    std::vector<std::pair<std::string, MaybeText>> data;
};
} // namespace VelquorS
