// Builds the content once for all test programs that ctest runs: write_test_content FILE
#include "tests/TestContent.h"

#include <exception>

#include <fmt/format.h>

int main(int count, char** arguments)
{
    if (count != 2) {
        fmt::print(stderr, "write_test_content FILE\n");
        return 2;
    }
    try {
        WriteTestContent(arguments[1]);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
}
