#pragma once
#include <optional>
#include <string>
#include <vector>

#include <sys/types.h>

namespace bots {
struct ClientProcessOptions {
    // The file that takes what the client prints. Without one, it prints where this process does.
    std::string output;

    // How far the client stands back behind this process where processors are short. The most is 19.
    int32_t niceness = 0;
};

// A client that runs in a process of its own. It ends with this object, and with the thread that has started it. It
// inherits no open file or socket.
class ClientProcess {
public:
    // Starts the program words[0] with the other words as its arguments. Throws std::runtime_error when no process can
    // be started.
    explicit ClientProcess(std::vector<std::string> words, ClientProcessOptions options = {});

    ClientProcess(const ClientProcess&) = delete;
    ~ClientProcess();

    bool IsRunning();

    // Whether the client has ended with an error.
    bool HasFailed() { return !IsRunning() && *m_status != 0; }

private:
    pid_t m_id = 0;
    std::optional<int> m_status;
};
} // namespace bots
