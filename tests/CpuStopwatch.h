#pragma once
#include <ctime>

// Measures the processor time of this program, which other load on the machine does not lengthen. It serves to tell
// work that grows with its input from work that grows with the square: choose the input so that the two lie far apart.
class CpuStopwatch {
public:
    double Seconds() const { return static_cast<double>(std::clock() - m_start) / CLOCKS_PER_SEC; }

private:
    std::clock_t m_start = std::clock();
};
