#include "engine/system/Application.h"

#include <gtest/gtest.h>

// Whatever a test leaves behind, the next one begins with a fresh program.
struct FreshStart : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Application::Reset(); }
};

#ifdef __SANITIZE_ADDRESS__
// The graphics driver keeps a few blocks in statics of its own. If it were unloaded, they would count as leaked.
extern "C" int dlclose(void*)
{
    return 0;
}
#endif

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    const int result = RUN_ALL_TESTS();
    Application::Reset(); // what is still there after it has leaked
    return result;
}
