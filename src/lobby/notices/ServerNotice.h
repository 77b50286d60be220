#pragma once

namespace TAV::C2S::Protocol {
class Response_SN_Notice_List;
}

// Keeps the operator's notices, and queues each for display when it is due. The UIManager owns the one instance.
class ServerNotice {
public:
    void UpdateServerNotice(const TAV::C2S::Protocol::Response_SN_Notice_List& notices);
};
