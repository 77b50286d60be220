#pragma once
#include <cstdint>
#include <optional>

// Times the login's wait for the lobby server, and tells the scene when that has lasted too long.
class Controller_Title {
public:
    static constexpr int32_t TimeOutSeconds = 3;

    void StartTCPConnectWait();

    void EndTCPConnectWait() { m_TCPwaitStartTime.reset(); }

    void Update();

private:
    // Real seconds. Is empty while no wait runs.
    std::optional<double> m_TCPwaitStartTime;
};
