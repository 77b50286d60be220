#include "engine/Application.h"

#include <gtest/gtest.h>

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    const int result = RUN_ALL_TESTS();
    Application::Reset();                           // what is still there after it has leaked
    return result;
}
