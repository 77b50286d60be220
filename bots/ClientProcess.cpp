#include "bots/ClientProcess.h"

#include <csignal>
#include <stdexcept>

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace bots {
ClientProcess::ClientProcess(std::vector<std::string> words, ClientProcessOptions options)
{
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);
    const pid_t parent = getpid();

    // A plain fork would copy the tables of all memory, and hold up the game that runs in this process. Until execv the
    // child uses this process's memory, so it only makes system calls.
    m_id = vfork();
    if (m_id < 0)
        throw std::runtime_error("no process can be started for a client");
    if (m_id > 0)
        return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (getppid() != parent)
        _exit(127);
    [[maybe_unused]] const int priority = nice(options.niceness);
    if (!options.output.empty()) {
        const int output = open(options.output.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
        const int nothing = open("/dev/null", O_RDONLY);
        dup2(nothing, STDIN_FILENO);
        dup2(output, STDOUT_FILENO);
        dup2(output, STDERR_FILENO);
    }
    close_range(STDERR_FILENO + 1, ~0u, 0);
    execv(arguments[0], arguments.data());
    _exit(127);
}

ClientProcess::~ClientProcess()
{
    if (!IsRunning())
        return;
    kill(m_id, SIGKILL);
    waitpid(m_id, nullptr, 0);
}

bool ClientProcess::IsRunning()
{
    if (int status = 0; !m_status && waitpid(m_id, &status, WNOHANG) == m_id)
        m_status = status;
    return !m_status;
}
} // namespace bots
