#pragma once
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <stdexcept>
#include <string>

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

// A child process that answers one question after the other. Make it before the program has started any thread.
class ForkedProcess {
public:
    using Serve = std::function<std::string(std::string_view question)>;

    // `makeServer` and what it returns run in the child.
    explicit ForkedProcess(const std::function<Serve()>& makeServer)
    {
        int ends[2];
        std::fflush(nullptr);
        if (socketpair(AF_UNIX, SOCK_SEQPACKET, 0, ends) != 0 || (m_child = fork()) < 0)
            throw std::runtime_error("no process can be started");
        m_socket = ends[m_child == 0];
        close(ends[m_child != 0]);
        if (m_child == 0)
            std::exit(RunChild(makeServer));
    }

    ForkedProcess(const ForkedProcess&) = delete;

    ~ForkedProcess() { Finish(); }

    // A message is never empty, because an empty one stands for the end.
    void Send(std::string_view message) const { send(m_socket, message.data(), message.size(), MSG_NOSIGNAL); }

    // Returns an empty text when the other process has ended.
    std::string Receive() const
    {
        std::string message(std::max<ssize_t>(recv(m_socket, nullptr, 0, MSG_PEEK | MSG_TRUNC), 0), '\0');
        recv(m_socket, message.data(), message.size(), 0);
        return message;
    }

    // Lets the child end, and tells whether it did so without a fault.
    bool Finish()
    {
        if (m_socket >= 0) {
            shutdown(m_socket, SHUT_RDWR);
            close(std::exchange(m_socket, -1));
            waitpid(m_child, &m_status, 0);
        }
        return m_status == 0;
    }

private:
    // No exception may carry the child back into the parent's code.
    int RunChild(const std::function<Serve()>& makeServer) const
    {
        try {
            const Serve serve = makeServer();
            for (std::string question = Receive(); !question.empty(); question = Receive())
                Send(serve(question));
            return 0;
        } catch (const std::exception& error) {
            std::fprintf(stderr, "the child process failed: %s\n", error.what());
            return 1;
        }
    }

    pid_t m_child = 0;
    int m_socket = -1;
    int m_status = 0;
};
